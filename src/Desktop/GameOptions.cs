namespace Harbinet.Desktop;

/// <param name="Server">Null for the home server.</param>
sealed record GameOptions(string? Profile = null, string? Server = null, string? Link = null)
{
    public const string Help = """
        Opens Zivazo. All windows on this machine can play each other.

          --profile NAME     keeps this player's account and settings apart
          --server ADDRESS   plays on a server that somebody runs: HOST or HOST:PORT
          --link LINK        opens an invitation
          --help
        """;

    /// <summary>Whoever hands the game to friends can name the server in a file beside it, so that nobody has to type anything.</summary>
    public static string? ServerNamedIn(string folder)
    {
        // Windows hides the last ending of a file's name, and whoever types it there gets it twice.
        var file = Array.Find([Path.Combine(folder, "server.txt"), Path.Combine(folder, "server.txt.txt")], File.Exists);
        return file is not null && File.ReadAllText(file).Trim() is { Length: > 0 } address ? address : null;
    }

    public static GameOptions Parse(ReadOnlySpan<string> args)
    {
        var options = new GameOptions();
        for (; args.Length > 0; args = args[2..])
        {
            options = args switch
            {
                ["--profile", var name, ..] => options with { Profile = name },
                ["--server", var address, ..] => options with { Server = address },
                ["--link", var link, ..] => options with { Link = link },
                _ => throw new StartException($"Zivazo can't make sense of \"{string.Join(' ', args)}\": see --help."),
            };
        }

        return options;
    }
}
