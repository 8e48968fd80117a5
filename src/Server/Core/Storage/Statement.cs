using Microsoft.Data.Sqlite;
using SQLitePCL;
using static SQLitePCL.raw;

namespace Harbinet.Server;

/// <summary>
/// A prepared statement that writes, or reads one value. Every call runs half a dozen of these, and a
/// <see cref="SqliteCommand"/> around each would cost more than SQLite itself.
/// </summary>
sealed class Statement : IDisposable
{
    readonly sqlite3 database;
    readonly sqlite3_stmt statement;

    public Statement(sqlite3 database, string text)
    {
        this.database = database;
        Check(sqlite3_prepare_v2(database, text, out statement, out var rest));
        if (!string.IsNullOrWhiteSpace(rest))
            throw new ArgumentException($"More than one statement: {text}", nameof(text));
    }

    /// <returns>The number of rows changed.</returns>
    public int Execute(object?[] values)
    {
        First<long>(values);
        return sqlite3_changes(database);
    }

    /// <typeparam name="T">A text or a long.</typeparam>
    public T? First<T>(object?[] values)
    {
        try
        {
            for (var i = 0; i < values.Length; i++)
                Check(Bind(i + 1, values[i]));
            var result = sqlite3_step(statement);
            Check(result);
            if (result != SQLITE_ROW || sqlite3_column_type(statement, 0) == SQLITE_NULL)
                return default;
            return typeof(T) == typeof(long)
                ? (T)(object)sqlite3_column_int64(statement, 0)
                : (T)(object)sqlite3_column_text(statement, 0).utf8_to_string();
        }
        finally
        {
            sqlite3_reset(statement);
        }
    }

    public void Dispose() => statement.Dispose();

    int Bind(int index, object? value) => value switch
    {
        null => sqlite3_bind_null(statement, index),
        string text => sqlite3_bind_text(statement, index, text),
        long number => sqlite3_bind_int64(statement, index, number),
        DateTime date => sqlite3_bind_int64(statement, index, date.Ticks),
        int or bool or Enum => sqlite3_bind_int64(statement, index, Convert.ToInt64(value)),
        double or float => sqlite3_bind_double(statement, index, Convert.ToDouble(value)),
        byte[] bytes => sqlite3_bind_blob(statement, index, bytes),
        _ => throw new ArgumentException($"A {value.GetType().Name} can't be stored."),
    };

    void Check(int result) => SqliteException.ThrowExceptionForRC(result, database);
}
