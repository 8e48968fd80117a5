using System.Globalization;
using System.Text;
using Harbinet.Players;

namespace Harbinet.Server;

/// <summary>The commands of all features, for whoever runs the server.</summary>
sealed class CommandTable(GameServer server)
{
    readonly SortedDictionary<string, (string Usage, string Does, Func<CommandLine, string> Run)> commands = new(StringComparer.Ordinal);

    /// <summary>A line for each command.</summary>
    public string Help
    {
        get
        {
            var width = commands.Values.Max(command => command.Usage.Length) + 3;
            return string.Join('\n', commands.Values.Select(command => $"  {command.Usage.PadRight(width)}{command.Does}"));
        }
    }

    public void Add(string name, string parameters, string does, Func<CommandLine, string> run)
    {
        if (!commands.TryAdd(name, ($"{name} {parameters}".TrimEnd(), does, run)))
            throw new InvalidOperationException($"Two features have a command \"{name}\".");
    }

    /// <exception cref="CallFailed">There is no such command, or it can't be carried out.</exception>
    public string Run(CommandRequest request)
    {
        if (!commands.TryGetValue(request.words.FirstOrDefault() ?? "", out var command))
            throw new CallFailed($"There is no command \"{request.words.FirstOrDefault()}\": see {StartCommand.Serve} --help.");
        var line = new CommandLine(server, request.words.Skip(1), request.folder, command.Usage);
        var text = command.Run(line);
        line.End();
        return text.ForTerminal(keepLines: true);
    }
}

/// <summary>A command on its way to a running server.</summary>
/// <param name="folder">Where it was typed.</param>
public sealed record CommandRequest(string[] words, string folder);

public static class TerminalText
{
    /// <summary>Stands for the marker in the names of new accounts, which a shell would take for a variable.</summary>
    const string Guest = "Guest";

    /// <summary>What the games show for it, each in its language.</summary>
    static readonly string[] GuestWords = [Guest, "Invité"];

    /// <summary>The name that an account has, if it was typed as the terminal or a game shows it.</summary>
    public static string FromTerminal(this string name) =>
        Array.Find(GuestWords, word => name.StartsWith(word + " ", StringComparison.OrdinalIgnoreCase)) is { } guest
            ? PlayerNames.GuestMarker + name[guest.Length..]
            : name;

    /// <summary>
    /// With names as people read them, and without what a terminal obeys: a player's name or message could otherwise clear
    /// the screen or forge a line.
    /// </summary>
    public static string ForTerminal(this string text, bool keepLines = false)
    {
        var shown = new StringBuilder(text.Length);
        foreach (var rune in text.Replace(PlayerNames.GuestMarker, Guest, StringComparison.Ordinal).EnumerateRunes())
        {
            var isCommand = Rune.GetUnicodeCategory(rune) is UnicodeCategory.Control or UnicodeCategory.Format
                or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator;
            shown.Append(!isCommand || (keepLines && rune.Value == '\n') ? rune.ToString() : rune.Value is '\n' or '\t' ? " " : "");
        }

        return shown.ToString();
    }
}
