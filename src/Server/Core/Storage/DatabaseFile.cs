using Microsoft.Data.Sqlite;

namespace Harbinet.Server;

/// <summary>Opens the database, or says in one sentence why not.</summary>
public static class DatabaseFile
{
    public const string Name = "zivazo.db";

    /// <summary>"Normal" leaves out one thing of "full", the flush of the log after a commit: the <see cref="Outbox"/> does that.</summary>
    public const string Pragmas = $"""
        {Forgetful}; pragma journal_mode = wal; pragma synchronous = normal; pragma fullfsync = on; pragma foreign_keys = on;
        pragma cache_size = -32000; pragma wal_autocheckpoint = 4000
        """;

    /// <summary>What is deleted is overwritten.</summary>
    const string Forgetful = "pragma secure_delete = on";

    // Reading a larger file whole would hold up the start; its damage is reported when it is met.
    const long LargestChecked = 16 << 20;

    public static Database InMemory() => new(Connect(":memory:", SqliteOpenMode.Memory, $"{Forgetful}; pragma foreign_keys = on"), null);

    /// <exception cref="ServerStartException">The file can't be used; it is left as it was.</exception>
    public static Database Open(string path)
    {
        try
        {
            var database = new Database(Connect(path, SqliteOpenMode.ReadWriteCreate, Pragmas), path);
            if (new FileInfo(path).Length > LargestChecked || database.First<string>($"pragma quick_check(1)") == "ok")
            {
                database.ForgetEarlierDeletions();
                return database;
            }

            database.Dispose();
            throw new SqliteException("The check has failed.", 11);
        }
        catch (SqliteException error)
        {
            throw new ServerStartException(Explain(error, path), error);
        }
    }

    internal static Database OpenForReading(string path) => new(Connect(path, SqliteOpenMode.ReadOnly, "pragma query_only = on"), path);

    internal static Database OpenForCheckpoints(string path) =>
        new(Connect(path, SqliteOpenMode.ReadWrite, "pragma synchronous = normal"), null);

    internal static string Explain(Exception error, string? path) => (error as SqliteException)?.SqliteErrorCode switch
    {
        _ when Database.IsFull(error) => $"The server can't save, because the disk that holds {path} is full.",
        11 or 26 => $"The server's database {path} is damaged: move it away, and {Path.GetFileName(path)}-wal if there is one, then put a backup in its place or begin anew.",
        5 => $"The server's database {path} is in use by another program.",
        8 or 14 => $"The server is not allowed to write {path}.",
        _ => $"The server can't read or write {path}: {error.Message}",
    };

    static SqliteConnection Connect(string source, SqliteOpenMode mode, string pragmas)
    {
        var connection = new SqliteConnection(
            new SqliteConnectionStringBuilder { DataSource = source, Mode = mode, Pooling = false, DefaultTimeout = 2 }.ToString());
        try
        {
            connection.Open();
            connection.CreateFunction<string, string>("plain", PlainLetters.Of, isDeterministic: true);
            using var command = new SqliteCommand($"pragma busy_timeout = 2000; {pragmas}", connection);
            command.ExecuteNonQuery();
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }
}
