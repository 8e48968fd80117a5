namespace Harbinet.Engine;

/// <summary>Files that only their user may read.</summary>
public static class PrivateFile
{
    public static FileStream Open(string path, FileMode mode)
    {
        var options = new FileStreamOptions { Mode = mode, Access = FileAccess.Write, Share = FileShare.Read, BufferSize = 0 };
        // On Windows the user's own folders are private already.
        if (OperatingSystem.IsWindows())
            return new(path, options);
        options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        var stream = new FileStream(path, options);
        File.SetUnixFileMode(stream.SafeFileHandle, options.UnixCreateMode.Value);
        return stream;
    }

    /// <summary>Whatever happens meanwhile, the file is the old one or the whole new one.</summary>
    /// <param name="patience">Seconds for which whoever reads it may hold it up.</param>
    public static void Write(string path, ReadOnlySpan<byte> content, double patience = 0.5)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var fresh = path + ".new";
        using (var file = Open(fresh, FileMode.Create))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }

        Renaming.Patiently(() => File.Move(fresh, path, overwrite: true), patience);
    }
}
