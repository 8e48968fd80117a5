using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Harbinet.Server;

/// <summary>The file beside the database that SQLite appends its commits to. It exists for as long as the database is open.</summary>
sealed class WriteAheadLog(string databasePath) : IDisposable
{
    SafeFileHandle? file;

    /// <exception cref="ServerStartException">The disk has failed.</exception>
    public void Flush()
    {
        try
        {
            file ??= File.OpenHandle($"{databasePath}-wal", FileMode.Open, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete);
            // Linux can leave out the file's dates, which would make it wait for every other program's changes too.
            if (!OperatingSystem.IsLinux())
                RandomAccess.FlushToDisk(file);
            else if (fdatasync((int)file.DangerousGetHandle()) != 0)
                throw new IOException(Marshal.GetLastPInvokeErrorMessage());
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new ServerStartException(DatabaseFile.Explain(error, databasePath), error);
        }
    }

    public void Dispose() => file?.Dispose();

    [DllImport("libc", SetLastError = true)]
    static extern int fdatasync(int descriptor);
}
