namespace Harbinet.Server;

/// <summary>
/// What whoever runs the server has typed behind a command's name. Each method takes what it reads; words that nobody has
/// taken, or that are missing, end the command with a sentence on how to type it.
/// </summary>
/// <param name="folder">Where it was typed: paths begin there.</param>
public sealed class CommandLine(GameServer server, IEnumerable<string> typed, string folder, string usage)
{
    readonly List<string> words = [.. typed];

    /// <summary>The next word, or nothing after the last.</summary>
    public string? TryWord()
    {
        var word = words.FirstOrDefault();
        words.RemoveRange(0, Math.Min(1, words.Count));
        return word;
    }

    public string Word() => TryWord() ?? throw Misspelt();

    /// <summary>A word of the list, in any letter case.</summary>
    public T Choice<T>(params IEnumerable<(string Word, T Meaning)> choices)
    {
        var word = Word();
        foreach (var (known, meaning) in choices)
            if (known.Equals(word, StringComparison.OrdinalIgnoreCase))
                return meaning;
        throw Misspelt();
    }

    /// <summary>All that is left, as one text.</summary>
    public string Text()
    {
        var text = string.Join(' ', words).Trim();
        words.Clear();
        return text.Length > 0 ? text : throw Misspelt();
    }

    /// <summary>An id, or a name that only one player has.</summary>
    public Caller Player() => TryPlayer() ?? throw Misspelt();

    public Caller? TryPlayer()
    {
        if (TryWord() is not { } word)
            return null;
        return server.FindPlayer(word) ?? server.Database.Query<string>(
            $"select id from accounts where name collate nocase in ({word}, {word.FromTerminal()}) limit 2") switch
        {
            [var id] => server.Player(id),
            [] => throw new CallFailed($"There is no player \"{word}\": `players TEXT` finds them by a piece of the name."),
            _ => throw new CallFailed($"Several players are called \"{word}\": give the id, which `players \"{word}\"` tells."),
        };
    }

    /// <summary>Whether "--name" was typed anywhere.</summary>
    public bool Flag(string name) => words.Remove($"--{name}");

    /// <summary>The word behind "--name"; nothing without it.</summary>
    public string? Option(string name)
    {
        var place = words.IndexOf($"--{name}");
        if (place < 0)
            return null;
        if (place + 1 == words.Count)
            throw Misspelt();
        var value = words[place + 1];
        words.RemoveRange(place, 2);
        return value;
    }

    /// <summary>The file behind "--name", as a whole path.</summary>
    public string? FileOption(string name) => Option(name) is { } path ? Path.GetFullPath(path, folder) : null;

    /// <summary>For a command that does what no turn can undo: nothing may be left when it begins.</summary>
    public void End()
    {
        if (words.Count > 0)
            throw Misspelt();
    }

    CallFailed Misspelt() => new($"It goes like this: {StartCommand.Serve} {usage}");
}
