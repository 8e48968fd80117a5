using Microsoft.Data.Sqlite;

namespace Harbinet.Server.Host;

/// <summary>
/// Carries what was committed from SQLite's log over into the database, once a second on a thread of its own: done by the loop, it would
/// hold everybody up. The loop's own turn at it finds little left to do.
/// </summary>
sealed class Checkpoints : IDisposable
{
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(1);

    readonly Database database;
    readonly ManualResetEventSlim ending = new();
    readonly Thread thread;

    /// <summary>Why nothing can be carried over at the moment: a full disk would fill the log each second.</summary>
    string? trouble;

    public Checkpoints(string path, ServerLog log)
    {
        database = DatabaseFile.OpenForCheckpoints(path);
        thread = new(() =>
        {
            while (!ending.Wait(Pause))
                CarryOver(path, log);
        });
        thread.IsBackground = true;
        thread.Name = "Checkpoints";
        thread.Start();
    }

    public void Dispose()
    {
        ending.Set();
        thread.Join();
        database.Dispose();
    }

    void CarryOver(string path, ServerLog log)
    {
        try
        {
            database.First<long>($"pragma wal_checkpoint(passive)");
            trouble = null;
        }
        catch (SqliteException error)
        {
            var sentence = DatabaseFile.Explain(error, path);
            if (sentence != trouble)
                log.Error(trouble = sentence);
        }
    }
}
