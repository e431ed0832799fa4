using System.Globalization;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.Logging;

namespace Vorna.LocalServer;

/// <summary>
/// The server's one database. Statements are interpolated texts whose values travel as parameters:
/// <c>database.Execute($"UPDATE players SET name = {name} WHERE id = {id}")</c>.
/// </summary>
public sealed class Database : IDisposable
{
    readonly Lock access = new();
    SqliteConnection connection;
    SqliteTransaction? transaction;

    public Database(string file, ILogger? log = null)
    {
        connection = Open(file);
        if (!IsSound())
        {
            connection.Dispose();
            SetAside(file);
            log?.LogError("{File} was damaged; it is set aside, and a new one begins", file);
            connection = Open(file);
        }
        Execute($"PRAGMA journal_mode = WAL");
        Execute($"PRAGMA synchronous = NORMAL");
    }

    static SqliteConnection Open(string file)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        connection.Open();
        return connection;
    }

    bool IsSound()
    {
        const int corrupt = 11, noDatabase = 26;
        try
        {
            return ReadOne($"PRAGMA quick_check(1)", row => row.GetString(0)) == "ok";
        }
        catch (SqliteException exception) when (exception.SqliteErrorCode is corrupt or noDatabase)
        {
            return false;
        }
    }

    /// <summary>A damaged file is kept for whoever wants to save something from it; the server begins with a new one.</summary>
    static void SetAside(string file)
    {
        File.Move(file, file + ".damaged", overwrite: true);
        File.Delete(file + "-wal");
        File.Delete(file + "-shm");
    }

    /// <summary>Everything that the work does is kept, or, when it throws, nothing. Inside another transaction it is part of that one.</summary>
    public T Transaction<T>(Func<T> work)
    {
        lock (access)
        {
            if (transaction != null)
                return work();
            using (transaction = connection.BeginTransaction())
            {
                try
                {
                    var result = work();
                    transaction.Commit();
                    return result;
                }
                finally
                {
                    transaction = null;
                }
            }
        }
    }

    public void Transaction(Action work) => Transaction(() =>
    {
        work();
        return true;
    });

    /// <summary>Returns the number of changed rows.</summary>
    public int Execute(FormattableString sql)
    {
        lock (access)
        {
            using var command = Command(sql);
            return command.ExecuteNonQuery();
        }
    }

    public List<T> Read<T>(FormattableString sql, Func<SqliteDataReader, T> row)
    {
        lock (access)
        {
            using var command = Command(sql);
            using var reader = command.ExecuteReader();
            var rows = new List<T>();
            while (reader.Read())
                rows.Add(row(reader));
            return rows;
        }
    }

    public T? ReadOne<T>(FormattableString sql, Func<SqliteDataReader, T> row) => Read(sql, row).FirstOrDefault();

    /// <summary>The first column of the first row, 0 without one.</summary>
    public long Number(FormattableString sql) => ReadOne(sql, row => row.IsDBNull(0) ? 0 : row.GetInt64(0));

    public void Dispose() => connection.Dispose();

    SqliteCommand Command(FormattableString sql)
    {
        var command = connection.CreateCommand();
        command.Transaction = transaction;
        var names = new object[sql.ArgumentCount];
        for (var index = 0; index < names.Length; index++)
        {
            names[index] = $"@v{index}";
            command.Parameters.AddWithValue($"@v{index}", sql.GetArgument(index) ?? DBNull.Value);
        }
        command.CommandText = string.Format(CultureInfo.InvariantCulture, sql.Format, names);
        return command;
    }
}
