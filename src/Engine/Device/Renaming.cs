using System.Diagnostics;

namespace Harbinet.Engine;

/// <summary>
/// Windows renames nothing that somebody reads, as virus scanners do the moment that it was written, and neither a folder with such a file.
/// </summary>
public static class Renaming
{
    /// <param name="patience">Seconds for which others may hold it up.</param>
    public static void Patiently(Action rename, double patience = 0.5)
    {
        for (var waited = Stopwatch.StartNew(); ; Thread.Sleep(10))
        {
            try
            {
                rename();
                return;
            }
            catch (Exception error) when (OperatingSystem.IsWindows() && waited.Elapsed.TotalSeconds < patience
                && error is IOException or UnauthorizedAccessException)
            {
                // Then once more.
            }
        }
    }
}
