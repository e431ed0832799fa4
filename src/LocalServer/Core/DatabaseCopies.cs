using System.Buffers.Binary;
using System.Globalization;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.Logging;
using SQLitePCL;

namespace Vorna.LocalServer;

/// <summary>Good copies of a database, in a folder beside it: when a disk damages the file, an hour is lost and not everything.</summary>
sealed class DatabaseCopies : IDisposable
{
    const int Newest = 3, OlderDays = 3;
    const int PagesOfStep = 1000;
    const string NameFormat = "yyyyMMdd-HHmmss-fff", Unfinished = ".new";
    static readonly TimeSpan soon = TimeSpan.FromSeconds(3), pause = TimeSpan.FromHours(1), restOfStep = TimeSpan.FromMilliseconds(5);

    readonly string file, folder;
    readonly ILogger? log;
    readonly Lock making = new();
    readonly CancellationTokenSource ending = new();
    Timer? timer;

    public DatabaseCopies(string file, ILogger? log)
    {
        (this.file, this.log) = (file, log);
        folder = Path.Combine(Path.GetDirectoryName(Path.GetFullPath(file))!, "copies");
    }

    /// <summary>The database is no longer sound, and no copy is made of it. Comes on any thread.</summary>
    public event Action? Refused;

    public bool HasAny => Files().Length > 0;

    /// <summary>One soon, and then one every hour, beside the play.</summary>
    public void Begin() => timer = new Timer(_ => Try(Copy), null, soon, pause);

    /// <summary>The next copy is made soon, and not only in an hour.</summary>
    public void CopySoon() => timer?.Change(soon, pause);

    /// <summary>Nothing is copied any more when this returns. A copy that isn't ready is given up: a great one would keep the server from ending.</summary>
    public void Dispose()
    {
        ending.Cancel();
        lock (making)
        {
            timer?.Dispose();
            timer = null;
        }
    }

    /// <summary>
    /// Brings what was written last from the log beside the file into it. The play does that too, whenever the log is long, and waits for the disk meanwhile.
    /// </summary>
    public Task WriteBack() => Task.Run(() => Try(() =>
    {
        using var connection = Open(file, SqliteOpenMode.ReadWrite);
        using var command = connection.CreateCommand();
        command.CommandText = "PRAGMA wal_checkpoint(PASSIVE)";
        command.ExecuteNonQuery();
    }));

    /// <summary>What can't be written costs nothing but a line in the log.</summary>
    void Try(Action work)
    {
        lock (making)
        {
            if (timer == null)
                return;
            try
            {
                work();
            }
            catch (Exception) when (ending.IsCancellationRequested)
            {
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or SqliteException)
            {
                log?.LogWarning("The database could not be copied or tidied: {Reason}", exception.Message);
            }
        }
    }

    /// <summary>One at a time: each clears away what another has not finished.</summary>
    internal void Copy()
    {
        lock (making)
            WriteCopy();
    }

    void WriteCopy()
    {
        Directory.CreateDirectory(folder);
        foreach (var rest in Directory.GetFiles(folder, "*" + Unfinished))
            File.Delete(rest);
        var place = Path.Combine(folder, $"game-{TimeProvider.System.GetUtcNow().ToString(NameFormat, CultureInfo.InvariantCulture)}.db");
        var beside = place + Unfinished;
        try
        {
            PrivateFile.Protect(beside);
            if (!IsCopied(beside))
            {
                log?.LogError("{File} is damaged; its good copies are kept", file);
                Refused?.Invoke();
                return;
            }
            FinishedFile.Put(beside, place);
        }
        finally
        {
            // On a disk that is nearly full it has taken the last room, which the play needs.
            File.Delete(beside);
        }
        foreach (var old in Files().Skip(Newest).GroupBy(static copy => GameDay.Of(TimeOf(copy))).SelectMany((day, number) => number < OlderDays ? day.Skip(1) : day))
            File.Delete(old);
    }

    bool IsCopied(string beside)
    {
        using var from = Open(file, SqliteOpenMode.ReadOnly);
        using var to = Open(beside, SqliteOpenMode.ReadWriteCreate);
        using var givesUp = ending.Token.Register(() => raw.sqlite3_interrupt(to.Handle));
        try
        {
            CopyPages(from, to);
            return IsSound(to);
        }
        catch (SqliteException exception) when (TellsOfDamage(exception))
        {
            return false;
        }
    }

    /// <summary>
    /// A few pages at a time, so that disk and processor are there for the play. All of them are from one moment: without the transaction the copy would
    /// begin anew each time somebody plays.
    /// </summary>
    void CopyPages(SqliteConnection from, SqliteConnection to)
    {
        using var moment = from.BeginTransaction(deferred: true);
        using var look = from.CreateCommand();
        look.CommandText = "SELECT count(*) FROM sqlite_schema";
        look.ExecuteScalar();
        using var backup = raw.sqlite3_backup_init(to.Handle, "main", from.Handle, "main");
        int result;
        while ((result = raw.sqlite3_backup_step(backup, PagesOfStep)) == raw.SQLITE_OK)
            if (ending.Token.WaitHandle.WaitOne(restOfStep))
                throw new OperationCanceledException();
        if (result != raw.SQLITE_DONE)
            throw new SqliteException(raw.sqlite3_errstr(result).utf8_to_string(), result);
    }

    /// <summary>
    /// Puts the newest good copy into the database's place, and says from when it is, there too (<see cref="Database.CopiedAt"/>); null when there is none. Throws when one is there
    /// and can't be put: without it everybody would begin anew, though the disk is only full.
    /// </summary>
    public DateTime? Restore()
    {
        Exception? hindrance = null;
        foreach (var copy in Files())
        {
            try
            {
                using (var opened = Open(copy, SqliteOpenMode.ReadOnly))
                    if (!IsSound(opened) || new FileInfo(copy).Length == 0)
                        continue;
                const int userVersion = 60;
                var content = FinishedFile.Read(copy, File.ReadAllBytes);
                BinaryPrimitives.WriteInt32BigEndian(content.AsSpan(userVersion), (int)new DateTimeOffset(TimeOf(copy)).ToUnixTimeSeconds());
                FinishedFile.Write(file, content, isForOwnerOnly: true);
                return TimeOf(copy);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or SqliteException)
            {
                log?.LogWarning("{Copy} can't be used: {Reason}", copy, exception.Message);
                hindrance = exception;
            }
        }
        return hindrance == null ? null : throw new IOException($"No copy can take the place of {file}", hindrance);
    }

    /// <summary>Whether nothing in it is damaged, and the disk can read all of it.</summary>
    public static bool IsSound(SqliteConnection connection)
    {
        try
        {
            using var check = connection.CreateCommand();
            check.CommandText = "PRAGMA quick_check(1)";
            return check.ExecuteScalar() as string == "ok";
        }
        catch (SqliteException exception) when (TellsOfDamage(exception))
        {
            return false;
        }
    }

    static bool TellsOfDamage(SqliteException exception)
    {
        const int corrupt = 11, noDatabase = 26, unreadable = 266, cutOff = 522;
        return exception.SqliteExtendedErrorCode is unreadable or cutOff || exception.SqliteErrorCode is corrupt or noDatabase;
    }

    static SqliteConnection Open(string file, SqliteOpenMode mode)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, Mode = mode }.ToString());
        connection.Open();
        return connection;
    }

    /// <summary>The newest first. Copies from the future were made while the machine's clock was wrong: they come last, for whoever has no others.</summary>
    string[] Files() => !Directory.Exists(folder) ? [] :
        [.. Directory.GetFiles(folder, "game-*.db").OrderBy(static copy => TimeOf(copy) > TimeProvider.System.GetUtcNow()).ThenByDescending(static copy => copy, StringComparer.Ordinal)];

    static DateTime TimeOf(string copy) =>
        DateTime.TryParseExact(Path.GetFileNameWithoutExtension(copy)["game-".Length..], NameFormat, CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var time) ? time : File.GetLastWriteTimeUtc(copy);
}
