namespace Harbinet.Protocol;

/// <summary>Lets one process at a time use a folder. The system ends the claim however the process ends.</summary>
public static class FolderClaim
{
    /// <summary>Makes the folder, for its user's eyes only, where it is missing.</summary>
    /// <returns>Null when another process holds it.</returns>
    public static FileStream? Take(string path)
    {
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(path);
        else
            Directory.CreateDirectory(path, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        try
        {
            return new(Path.Combine(path, "in-use"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException error) when (error.HResult is 11 or 35 or unchecked((int)0x80070020))
        {
            // "Try again" on Linux and on a Mac, a sharing violation on Windows.
            return null;
        }
    }
}
