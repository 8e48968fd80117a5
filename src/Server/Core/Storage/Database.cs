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
    readonly Dictionary<string, SqliteCommand> prepared = [];
    bool inBatch;

    internal Database(SqliteConnection connection, string? path) => (this.connection, Path) = (connection, path);

    /// <summary>Null for a database in memory.</summary>
    public string? Path { get; }

    /// <summary>Whether the running turn has written anything.</summary>
    internal bool HasWritten { get; private set; }

    /// <returns>The number of rows changed.</returns>
    public int Execute(FormattableString statement)
    {
        BeginWriting();
        return Bind(statement).ExecuteNonQuery();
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
    public T? First<T>(FormattableString statement) => Query<T>(statement).FirstOrDefault();

    public void Dispose()
    {
        foreach (var command in prepared.Values)
            command.Dispose();
        connection.Dispose();
    }

    /// <summary>Whether the error is the disk's or the file's, so that SQLite may have dropped the whole transaction.</summary>
    internal static bool IsStorageFailure(Exception error) => error is SqliteException { SqliteErrorCode: 5 or 7 or 8 or 10 or 11 or 13 or 14 or 26 };

    internal void Script(string statements)
    {
        BeginWriting();
        connection.Execute(statements);
    }

    internal void KeepTurn()
    {
        if (HasWritten)
            Bind($"release turn").ExecuteNonQuery();
        HasWritten = false;
    }

    internal void UndoTurn()
    {
        if (HasWritten)
            Bind($"rollback to turn").ExecuteNonQuery();
        KeepTurn();
    }

    internal void Commit()
    {
        if (inBatch)
            Bind($"commit").ExecuteNonQuery();
        inBatch = false;
    }

    internal void UndoBatch()
    {
        (inBatch, HasWritten) = (false, false);
        if (SQLitePCL.raw.sqlite3_get_autocommit(connection.Handle) == 0)
            connection.Execute("rollback");
    }

    static Func<System.Data.Common.DbDataReader, T> ParserOf<T>(SqliteDataReader reader) =>
        typeof(T) == typeof(string) || typeof(T) == typeof(long)
            ? static row => row.IsDBNull(0) ? default! : row.GetFieldValue<T>(0)
            : reader.GetRowParser<T>();

    // Most turns only read or relay, and cost no transaction.
    void BeginWriting()
    {
        if (!inBatch)
            Bind($"begin immediate").ExecuteNonQuery();
        inBatch = true;
        if (!HasWritten)
            Bind($"savepoint turn").ExecuteNonQuery();
        HasWritten = true;
    }

    SqliteCommand Bind(FormattableString statement)
    {
        if (!prepared.TryGetValue(statement.Format, out var command))
        {
            var names = Enumerable.Range(0, statement.ArgumentCount).Select(static i => $"$p{i}").ToArray();
            prepared[statement.Format] = command = new SqliteCommand(string.Format(statement.Format, names), connection);
            foreach (var name in names)
                command.Parameters.Add(new SqliteParameter { ParameterName = name });
        }

        for (var i = 0; i < statement.ArgumentCount; i++)
            command.Parameters[i].Value = statement.GetArgument(i) switch { null => DBNull.Value, DateTime date => date.Ticks, var value => value };
        return command;
    }
}
