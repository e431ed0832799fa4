using System.Globalization;
using System.Runtime.CompilerServices;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.Logging;

namespace Vorna.LocalServer;

/// <summary>
/// The server's one database, for the thread of play alone. Statements are interpolated texts whose values travel as parameters:
/// <c>database.Execute($"UPDATE players SET name = {name} WHERE id = {id}")</c>.
/// </summary>
public sealed class Database : IDisposable
{
    /// <summary>Seconds for which everybody waits when another program holds the database: once, until something can be written again.</summary>
    const int Patience = 3, NoPatience = -1;

    readonly List<Action> afterwards = [];
    readonly ILogger? log;
    readonly DatabaseCopies? copies;
    SqliteConnection connection;
    SqliteTransaction? transaction;
    DiskFullException? refusal;
    bool hasChanged;

    public Database(string file, ILogger? log = null)
    {
        this.log = log;
        copies = file == ":memory:" ? null : new DatabaseCopies(file, log);
        var isLost = copies is { HasAny: true } && (!File.Exists(file) || new FileInfo(file).Length == 0);
        connection = isLost ? null! : Open(file);
        if (isLost || !DatabaseCopies.IsSound(connection))
        {
            connection?.Dispose();
            Damaged = SetAside(file);
            var copiedAt = copies?.Restore();
            log?.LogError("{File} was damaged. It lies at {Place} now, and in its place is {Next}", file, Damaged, copiedAt is { } time ? $"the copy of {time:u}" : "a new one");
            connection = Open(file);
        }
        if (Schema.IsNewer(this))
        {
            connection.Dispose();
            throw new NewerDatabaseException(file);
        }
        if (Number($"PRAGMA user_version") is > 0 and var copied)
            CopiedAt = DateTime.UnixEpoch.AddSeconds(copied);
        Execute($"PRAGMA journal_mode = WAL");
        Execute($"PRAGMA synchronous = NORMAL");
        Schema.Complete(this);
        GiveBackRoom();
        if (copies == null)
            return;
        copies.Refused += () => Spoilt?.Invoke();
        copies.Begin();
    }

    /// <summary>Nothing more can be written, as on a full disk. Whoever tried gets the same.</summary>
    public event Action<DiskFullException>? DiskFull;

    /// <summary>The disk has damaged the database since the start, so the next one begins with its last good copy. Comes on any thread.</summary>
    public event Action? Spoilt;

    /// <summary>Where the database of before lies when it was found damaged at this start.</summary>
    public string? Damaged { get; }

    /// <summary>From when the copy is that took the place of a damaged or lost database, at this start or at one before it that failed.</summary>
    public DateTime? CopiedAt { get; }

    /// <summary>The next start needs to know nothing of the copy.</summary>
    public void ForgetCopy() => Execute($"PRAGMA user_version = 0");

    /// <summary>A file keeps the room of what was deleted. When that is most of a great one, it is written anew: every check and copy would read it all.</summary>
    void GiveBackRoom()
    {
        const int many = 10_000;
        var free = Number($"PRAGMA freelist_count");
        if (free < many || free < Number($"PRAGMA page_count") / 2)
            return;
        try
        {
            Execute($"VACUUM");
            Execute($"PRAGMA wal_checkpoint(TRUNCATE)");
        }
        catch (DiskFullException)
        {
            log?.LogWarning("There is too little room on the disk to make the database smaller");
        }
    }

    static SqliteConnection Open(string file)
    {
        if (file != ":memory:")
            foreach (var part in (string[])[file, $"{file}-wal", $"{file}-shm"])
                if (part == file || File.Exists(part))
                    PrivateFile.Protect(part);
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, DefaultTimeout = Patience }.ToString());
        connection.Open();
        // Its own one knows no small letters beyond z.
        connection.CreateFunction("lower", static (string text) => text.ToLowerInvariant(), isDeterministic: true);
        return connection;
    }

    /// <summary>A damaged file is kept for whoever wants to save something from it; the server begins with a new one. Null when there is none.</summary>
    static string? SetAside(string file)
    {
        var place = $"{file}.damaged";
        for (var number = 2; File.Exists(place); number++)
            place = $"{file}.damaged-{number}";
        // What was written last goes first: left alone, it would be written into the next one.
        foreach (var part in (string[])["-wal", ""])
            if (File.Exists(file + part))
                FinishedFile.Put(file + part, place + part);
        File.Delete($"{file}-shm");
        return File.Exists(place) ? place : null;
    }

    /// <summary>Others have played on during an await. Whoever writes after it checks once more, in the same transaction.</summary>
    public void DemandFreshChecks()
    {
        if (PlayThread.IsAfterAwait && transaction == null)
            throw new InvalidOperationException("this was checked before an await: check again and write in one database.Transaction(() => …)");
    }

    /// <summary>
    /// Everything that the work does is kept, or, when it throws, nothing. Inside another transaction it is part of that one: it can fail by itself,
    /// and is kept with the whole.
    /// </summary>
    public T Transaction<T>(Func<T> work)
    {
        if (transaction != null)
            return Part(transaction, work);
        T result;
        Action[] kept;
        hasChanged = false;
        using (transaction = Begin())
        {
            try
            {
                result = work();
                DemandRoom();
                Write(transaction.Commit);
                kept = [.. afterwards];
            }
            finally
            {
                transaction = null;
                afterwards.Clear();
                TellFullDisk();
            }
        }
        foreach (var action in kept)
            Tell(action);
        return result;
    }

    SqliteTransaction Begin()
    {
        SqliteTransaction? begun = null;
        // Whoever only looks needs nobody's leave.
        Write(() => begun = connection.BeginTransaction(deferred: true));
        return begun!;
    }

    T Part<T>(SqliteTransaction whole, Func<T> work)
    {
        const string name = "part";
        var before = afterwards.Count;
        DemandRoom();
        Write(() => whole.Save(name));
        try
        {
            var result = work();
            whole.Release(name);
            return result;
        }
        catch
        {
            afterwards.RemoveRange(before, afterwards.Count - before);
            try
            {
                whole.Rollback(name);
                whole.Release(name);
            }
            catch (InvalidOperationException)
            {
                // A full disk has ended the whole already.
            }
            throw;
        }
    }

    /// <summary>What was booked stands, whatever becomes of the news of it.</summary>
    void Tell(Action action)
    {
        try
        {
            action();
        }
        catch (Exception exception)
        {
            log?.LogFailure(exception, $"{action.Method.DeclaringType}.{action.Method.Name}");
        }
    }

    /// <summary>Does something of which nothing is kept, to see what would come of it.</summary>
    internal void Try(Func<object?> work)
    {
        try
        {
            Transaction<object?>(() =>
            {
                work();
                throw new OperationCanceledException();
            });
        }
        catch (OperationCanceledException)
        {
        }
    }

    public void Transaction(Action work) => Transaction(() =>
    {
        work();
        return true;
    });

    public bool IsInTransaction => transaction != null;

    /// <summary>The transaction of the moment has changed nothing so far.</summary>
    public bool HasOnlyRead => transaction != null && !hasChanged;

    /// <summary>Does what others must hear of only once it is kept: when the transaction has ended well, or at once without one.</summary>
    public void Afterwards(Action action)
    {
        if (transaction != null)
            afterwards.Add(action);
        else
            action();
    }

    /// <summary>Deletes the rows in which a column "player" names this one, in every table.</summary>
    public void DeleteRowsOf(int player)
    {
        var tables = Read($"""
            SELECT tables.name FROM sqlite_schema AS tables JOIN pragma_table_info(tables.name) AS columns
            WHERE tables.type = 'table' AND columns.name = 'player'
            """, row => row.GetString(0));
        foreach (var table in tables)
            Execute(FormattableStringFactory.Create($"DELETE FROM {table} WHERE player = {{0}}", player));
    }

    /// <summary>Returns the number of changed rows.</summary>
    public int Execute(FormattableString sql)
    {
        DemandFreshChecks();
        using var command = Command(sql);
        var changed = 0;
        Write(() => changed = command.ExecuteNonQuery());
        if (changed != 0)
            (hasChanged, connection.DefaultTimeout) = (true, Patience);
        return changed;
    }

    public List<T> Read<T>(FormattableString sql, Func<SqliteDataReader, T> row)
    {
        using var command = Command(sql);
        using var reader = command.ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
            rows.Add(row(reader));
        return rows;
    }

    public T? ReadOne<T>(FormattableString sql, Func<SqliteDataReader, T> row) => Read(sql, row).FirstOrDefault();

    /// <summary>The first column of the first row, 0 without one.</summary>
    public long Number(FormattableString sql) => ReadOne(sql, row => row.IsDBNull(0) ? 0 : row.GetInt64(0));

    /// <summary>Makes a copy now, beside those of every hour.</summary>
    public void Copy() => copies?.Copy();

    /// <summary>There is something that nobody would want to lose with the last hour.</summary>
    public void CopySoon() => copies?.CopySoon();

    /// <summary>For whoever writes much: lets a worker do what the play would have to wait for.</summary>
    internal Task WriteBack() => copies?.WriteBack() ?? Task.CompletedTask;

    public void Dispose()
    {
        copies?.Dispose();
        connection.Dispose();
    }

    /// <summary>A disk that has gone or lets nobody write any more, and a database that another program holds, are like a full one: that can pass, and until then all waits.</summary>
    void Write(Action write)
    {
        const int busy = 5, readOnly = 8, failed = 10, full = 13;
        try
        {
            write();
        }
        catch (SqliteException exception) when (exception.SqliteErrorCode is busy or readOnly or failed or full)
        {
            var isHeld = exception.SqliteErrorCode == busy;
            if (isHeld)
                connection.DefaultTimeout = NoPatience;
            var refused = refusal = new DiskFullException(exception, isHeld);
            if (transaction == null)
                TellFullDisk();
            throw refused;
        }
    }

    void TellFullDisk()
    {
        if (refusal is not { } told)
            return;
        refusal = null;
        DiskFull?.Invoke(told);
    }

    /// <summary>What was refused once is refused as a whole: somebody can go on who hasn't heard of it, and half would be kept.</summary>
    void DemandRoom()
    {
        if (transaction != null && refusal is { } told)
            throw new DiskFullException(told, told.IsHeld);
    }

    SqliteCommand Command(FormattableString sql)
    {
        DemandRoom();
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
