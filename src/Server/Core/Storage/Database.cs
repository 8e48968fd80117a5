using Dapper;
using Microsoft.Data.Sqlite;

namespace Harbinet.Server;

/// <summary>
/// One connection to the SQLite file. Statements are interpolated texts whose holes always become parameters; a
/// <see cref="DateTime"/> is stored as its ticks. Rows are read into a number, a text or a tuple.
/// </summary>
public sealed class Database : IDisposable
{
    readonly SqliteConnection connection;
    readonly Dictionary<string, SqliteCommand> queries = [];
    readonly Dictionary<string, Statement> statements = [];
    readonly WriteAheadLog? writeAheadLog;
    bool inBatch;
    bool mustEmptyLog;

    internal Database(SqliteConnection connection, string? path) =>
        (this.connection, Path, writeAheadLog) = (connection, path, path is null ? null : new(path));

    /// <summary>Null for a database in memory.</summary>
    public string? Path { get; }

    /// <summary>Whether the running turn has written anything.</summary>
    internal bool HasWritten { get; private set; }

    /// <summary>As long as it stays the same, so does all that is stored.</summary>
    internal long Writes { get; private set; }

    /// <returns>The number of rows changed.</returns>
    public int Execute(FormattableString statement)
    {
        BeginWriting();
        return Run(statement);
    }

    public List<T> Query<T>(FormattableString statement)
    {
        using var reader = Bind(statement).ExecuteReader();
        var rows = new List<T>();
        Func<System.Data.Common.DbDataReader, T>? parse = null;
        while (reader.Read())
            rows.Add((parse ??= ParserOf<T>(reader))(reader));
        return rows;
    }

    /// <summary>The first row, or the default of <typeparamref name="T"/>.</summary>
    public T? First<T>(FormattableString statement) =>
        IsPlain<T>() ? Prepared(statement).First<T>(statement.GetArguments()) : Query<T>(statement).FirstOrDefault();

    public void Dispose()
    {
        foreach (var prepared in queries.Values.Concat<IDisposable>(statements.Values))
            prepared.Dispose();
        writeAheadLog?.Dispose();
        connection.Dispose();
    }

    /// <summary>Whether the error is the disk's or the file's, so that SQLite may have dropped the whole transaction.</summary>
    internal static bool IsStorageFailure(Exception error) =>
        error is SqliteException { SqliteErrorCode: 5 or 7 or 8 or 10 or 11 or 13 or 14 or 26 };

    /// <summary>Where the disk has no room for the index of SQLite's log, as at the start, that counts as another trouble.</summary>
    internal static bool IsFull(Exception error) =>
        error is SqliteException and ({ SqliteErrorCode: 13 } or { SqliteExtendedErrorCode: SQLitePCL.raw.SQLITE_IOERR_SHMSIZE });

    /// <summary>After the next commit the write-ahead log is emptied: it still holds what was deleted.</summary>
    internal void EmptyLog() => mustEmptyLog = Path is not null;

    /// <summary>Once for each file, since earlier versions left what they deleted standing on its pages.</summary>
    internal void ForgetEarlierDeletions()
    {
        const long done = 1;
        if (First<long>($"pragma user_version") >= done)
            return;
        try
        {
            connection.Execute("vacuum; pragma user_version = 1");
        }
        catch (SqliteException)
        {
            // It needs as much room again as the file has. The next start tries once more.
        }
    }

    internal void Script(string script)
    {
        BeginWriting();
        connection.Execute(script);
    }

    internal void KeepTurn()
    {
        if (HasWritten)
            Run($"release turn");
        HasWritten = false;
    }

    internal void UndoTurn()
    {
        if (HasWritten)
        {
            Run($"rollback to turn");
            Writes++;
        }

        KeepTurn();
    }

    /// <summary>A commit outlasts the process at once, and a power cut after the next <see cref="Flush"/>.</summary>
    /// <returns>Whether there was anything to commit.</returns>
    internal bool Commit()
    {
        if (!inBatch)
            return false;
        Run($"commit");
        inBatch = false;
        if (mustEmptyLog)
            mustEmptyLog = !TryToEmptyLog();
        return true;
    }

    /// <summary>Waits until all commits so far are on the disk. Unlike all else here, it may run beside the loop.</summary>
    internal void Flush() => writeAheadLog?.Flush();

    internal void UndoBatch()
    {
        (inBatch, HasWritten) = (false, false);
        if (SQLitePCL.raw.sqlite3_get_autocommit(connection.Handle) == 0)
            connection.Execute("rollback");
    }

    static bool IsPlain<T>() => typeof(T) == typeof(string) || typeof(T) == typeof(long);

    static string TextOf(FormattableString statement) =>
        string.Format(statement.Format, [.. Enumerable.Range(1, statement.ArgumentCount).Select(static number => $"?{number}")]);

    static Func<System.Data.Common.DbDataReader, T> ParserOf<T>(SqliteDataReader reader) =>
        IsPlain<T>()
            ? static row => row.IsDBNull(0) ? default! : row.GetFieldValue<T>(0)
            : reader.GetRowParser<T>();

    // Most turns only read or relay, and cost no transaction.
    void BeginWriting()
    {
        Writes++;
        if (!inBatch)
            Run($"begin immediate");
        inBatch = true;
        if (!HasWritten)
            Run($"savepoint turn");
        HasWritten = true;
    }

    /// <summary>It can't be done while a search reads, and nobody shall wait for that.</summary>
    bool TryToEmptyLog()
    {
        connection.Execute("pragma busy_timeout = 0");
        var isBusy = First<long>($"pragma wal_checkpoint(truncate)") != 0;
        connection.Execute("pragma busy_timeout = 2000");
        return !isBusy;
    }

    int Run(FormattableString statement) => Prepared(statement).Execute(statement.GetArguments());

    Statement Prepared(FormattableString statement) =>
        statements.TryGetValue(statement.Format, out var known)
            ? known
            : statements[statement.Format] = new(connection.Handle!, TextOf(statement));

    SqliteCommand Bind(FormattableString statement)
    {
        if (!queries.TryGetValue(statement.Format, out var command))
        {
            queries[statement.Format] = command = new SqliteCommand(TextOf(statement), connection);
            for (var number = 1; number <= statement.ArgumentCount; number++)
                command.Parameters.Add(new SqliteParameter { ParameterName = $"?{number}" });
        }

        for (var i = 0; i < statement.ArgumentCount; i++)
            command.Parameters[i].Value =
                statement.GetArgument(i) switch { null => DBNull.Value, DateTime date => date.Ticks, var value => value };
        return command;
    }
}
