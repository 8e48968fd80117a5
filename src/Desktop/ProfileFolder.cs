using Harbinet.Protocol;

namespace Harbinet.Desktop;

/// <summary>
/// A player's own folder, held by one window at a time. A second window that names no profile takes the next free one,
/// so that two players can simply start the game twice.
/// </summary>
sealed class ProfileFolder : IDisposable
{
    const string First = "Player 1";

    readonly FileStream claim;

    ProfileFolder(string name, string path, FileStream claim) => (Name, Path, this.claim) = (name, path, claim);

    public string Name { get; }

    public string Path { get; }

    public bool IsFirst => Name == First;

    public static ProfileFolder Take(string? name)
    {
        if (name is not null)
            return TryTake(Checked(name))
                ?? throw new StartException(
                    $"The profile \"{name}\" is being played in another window. Choose another one with --profile NAME.");
        for (var number = 1; ; number++)
            if (TryTake($"Player {number}") is { } free)
                return free;
    }

    public void Dispose() => claim.Dispose();

    static string Checked(string name)
    {
        // The name becomes a folder's name, on every system and never outside the game's own folder.
        var trimmed = name.Trim();
        if (trimmed.Length is 0 or > 40 || trimmed.StartsWith('.') || trimmed.EndsWith('.')
            || !trimmed.All(static c => char.IsLetterOrDigit(c) || " -_.".Contains(c)))
            throw new StartException($"\"{name}\" can't be the name of a profile: use up to 40 letters, digits, blanks and dashes.");
        return trimmed;
    }

    static ProfileFolder? TryTake(string name)
    {
        var path = System.IO.Path.Combine(UserFolder.Path, name);
        try
        {
            return FolderClaim.Take(path) is { } claim ? new ProfileFolder(name, path, claim) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new StartException($"Zivazo can't keep its settings in {path}: {error.Message}");
        }
    }
}
