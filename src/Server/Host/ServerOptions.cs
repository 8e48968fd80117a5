namespace Harbinet.Server.Host;

/// <param name="IsHome">Started by a game: on loopback, silent, and gone soon after its last player.</param>
/// <param name="Address">Overrides the settings.</param>
sealed record ServerOptions(string Folder, bool IsHome = false, string? Address = null, double LingerSeconds = 15)
{
    public static readonly string Help = $"""
        Runs a Zivazo server for others, who join with: {StartCommand.Play} --server ADDRESS

          --data FOLDER     where its accounts, settings.json and log lie
          --port NUMBER     listens there on all networks (the settings say 7350 at first)
          --address URL     listens there only, such as http://127.0.0.1:7350
          --help

        Ctrl+C stops it.

        With a command it doesn't serve, but looks after the players of such a server, running or not: {StartCommand.Serve} [--data FOLDER] COMMAND.
        PLAYER is an id, or a name that only one player has.

        """;

    /// <summary>What to do in place of serving; empty to serve.</summary>
    public string[] Command { get; init; } = [];

    public bool WantsHelp { get; init; }

    /// <summary>Nobody looks after it.</summary>
    public bool IsOnItsOwn => IsHome || Folder == UserFolder.HomeServer;

    public ServerSettings DefaultSettings => IsOnItsOwn ? ServerSettings.ForHome() : new();

    public static ServerOptions Parse(ReadOnlySpan<string> args)
    {
        var options = new ServerOptions(Path.Combine(UserFolder.Path, ".public-server"));
        for (; args.Length > 0; args = args[(args[0] == "--home" ? 1 : 2)..])
        {
            if (args[0] is "--help" or "-h")
                return options with { WantsHelp = true };
            if (!args[0].StartsWith('-'))
                return options with { Command = args.ToArray() };
            options = args switch
            {
                ["--home", ..] => options with { IsHome = true },
                ["--data", var folder, ..] => options with { Folder = Path.GetFullPath(folder) },
                ["--address", var address, ..] => options with { Address = address },
                ["--port", var number, ..] when ushort.TryParse(number, out var port) => options with { Address = $"http://*:{port}" },
                ["--linger", var number, ..] when ushort.TryParse(number, out var seconds) => options with { LingerSeconds = seconds },
                _ => throw new ServerStartException($"The server can't make sense of \"{string.Join(' ', args)}\": see --help."),
            };
        }

        return options;
    }
}
