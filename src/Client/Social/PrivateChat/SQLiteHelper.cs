using System.Globalization;
using System.Linq.Expressions;
using System.Reflection;
using System.Text;
using Microsoft.Data.Sqlite;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The database of the private chats on this device. Texts of other people never stand in a statement: each value that comes from outside is a "?" there,
/// and travels beside it.
/// </summary>
public sealed class SQLiteHelper : Singleton<SQLiteHelper>
{
    const int Full = 13, CannotOpen = 14, Corrupt = 11, NoDatabase = 26;

    readonly StringBuilder sb = new();
    SqliteConnection? dbConnection;
    SqliteTransaction? transaction;

    /// <summary>Another one when the chats were begun anew. What was known of the former ones then counts no more.</summary>
    public string Identity { get; private set; } = "";

    public override void Init() => Guard.Run("open the private chats", () =>
    {
        try
        {
            Open();
        }
        catch (SqliteException x) when (x.SqliteErrorCode is Corrupt or NoDatabase)
        {
            SetAside();
        }
    });

    void Open()
    {
        var file = GameDefine.SQLFilepath;
        Directory.CreateDirectory(Device.PersistentDataPath);
        if (!OperatingSystem.IsWindows())
        {
            File.Open(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.ReadWrite).Dispose();
            File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserWrite);
        }
        dbConnection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        dbConnection.Open();
        ExecuteQuery("PRAGMA journal_mode = WAL");
        ExecuteQuery("PRAGMA synchronous = NORMAL");
        InitChatTable();
        Identity = ReadIdentity();
        if (Identity != "0")
            return;
        Identity = Random.Shared.Next(1, int.MaxValue).ToString(CultureInfo.InvariantCulture);
        ExecuteQuery($"PRAGMA user_version = {Identity}");
    }

    string ReadIdentity() => Read("PRAGMA user_version", static row => row.GetString(0))[0];

    void InitChatTable()
    {
        if (PlayerPrefs.GetInt(PPDefine.int_sqliteVersion, 0) == 0)
        {
            // The settings can be lost while these are whole, and what he has written himself stands nowhere else.
            if (ReadIdentity() == "0")
                ClearChatTable();
            PlayerPrefs.SetInt(PPDefine.int_sqliteVersion, 1);
        }
        ExecuteQuery("CREATE TABLE if not exists ChatMsgRecord( msgId TEXT, sessionId TEXT, increaseId INTEGER, time INTEGER, type INTEGER, status INTEGER, body TEXT, fromPeople INTEGER, toPeople INTEGER, showTime INTEGER, isExpired INTEGER, seqId INTEGER primary key AUTOINCREMENT )");
        ExecuteQuery("CREATE TABLE if not exists ChatSessionRecord ( sessionId TEXT primary key not null,msgId TEXT, increaseId INTEGER,time INTEGER,type INTEGER,status INTEGER,body TEXT,fromPeople INTEGER,toPeople INTEGER,currentUnreadNum INTEGER,last INTEGER,showTime INTEGER,isRead INTEGER,isExpired INTEGER,seqId INTEGER )");
        ExecuteQuery("CREATE INDEX if not exists ChatMsgBySession ON ChatMsgRecord (sessionId)");
        ExecuteQuery("CREATE INDEX if not exists ChatMsgById ON ChatMsgRecord (msgId)");
        ExecuteQuery("CREATE INDEX if not exists ChatInvitations ON ChatMsgRecord (fromPeople, toPeople) WHERE isExpired = 0");
        ExecuteQuery("CREATE INDEX if not exists ChatSessionByTime ON ChatSessionRecord (time)");
    }

    void ClearChatTable()
    {
        ExecuteQuery("DROP TABLE if exists ChatMsgRecord");
        ExecuteQuery("DROP TABLE if exists ChatSessionRecord");
    }

    /// <summary>A damaged file is kept, and the chats begin anew: the server still has what others wrote.</summary>
    void SetAside()
    {
        CloseConnection();
        var file = GameDefine.SQLFilepath;
        Log.Error("the file of the private chats was damaged; a new one begins");
        FinishedFile.Put(file, $"{file}.damaged");
        File.Delete($"{file}-wal");
        File.Delete($"{file}-shm");
        Open();
    }

    public void CloseConnection()
    {
        transaction = null;
        dbConnection?.Dispose();
        dbConnection = null;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        CloseConnection();
    }

    protected override void OnQuit()
    {
        base.OnQuit();
        CloseConnection();
    }

    // Statements

    /// <summary>Grows with everything that is written: what was counted before can be wrong.</summary>
    public int Changes { get; private set; }

    /// <summary>Everything that the work writes is kept, or, when it throws, nothing.</summary>
    public void Transaction(Action work)
    {
        try
        {
            Write(work);
        }
        catch (SqliteException x) when (x.SqliteErrorCode is Corrupt or NoDatabase)
        {
            // Nothing could be kept any more: a part is damaged to which nobody has come before.
            Guard.Run("begin the private chats anew", SetAside);
            throw;
        }
    }

    void Write(Action work)
    {
        using var own = transaction = Connection.BeginTransaction();
        try
        {
            work();
            Execute(own.Commit);
        }
        finally
        {
            transaction = null;
            Changes++;
        }
    }

    /// <summary>Returns how many rows it has changed.</summary>
    public int ExecuteQuery(string queryString, params object?[] args)
    {
        var changed = 0;
        Changes++;
        Execute(() =>
        {
            using var command = Command(queryString, args);
            changed = command.ExecuteNonQuery();
        });
        return changed;
    }

    /// <summary>A disk is found full mostly when a transaction ends.</summary>
    static void Execute(Action work)
    {
        try
        {
            work();
        }
        catch (SqliteException x)
        {
            if (x.SqliteErrorCode is Full or CannotOpen)
                UIManager.Inst.ToastByID("ids_toast_database_full", ToastDelayType.MiddleDelay);
            Log.Error(x.Message);
            throw;
        }
    }

    /// <summary>The rows as records, by the names of their columns; null without a database.</summary>
    public List<T>? Query<T>(string queryString, params object?[] args) where T : new()
    {
        if (dbConnection == null)
            return null;
        try
        {
            return Read(queryString, Record<T>, args);
        }
        catch (SqliteException x)
        {
            Log.Error(x.Message);
            return [];
        }
    }

    /// <summary>The one number for which a statement asks; 0 without a database.</summary>
    public int Number(string queryString, params object?[] args)
    {
        if (dbConnection == null)
            return 0;
        try
        {
            return Read(queryString, static row => row.IsDBNull(0) ? 0 : row.GetInt32(0), args).FirstOrDefault();
        }
        catch (SqliteException x)
        {
            Log.Error(x.Message);
            return 0;
        }
    }

    /// <summary>The records of a table that fulfil a condition: comparisons of its columns, joined by "and" and "or".</summary>
    public List<T>? Query<T>(Expression<Func<T, bool>> predExpr) where T : new()
    {
        var args = new List<object?>();
        return Query<T>($"select * from {typeof(T).Name} where {Condition(predExpr.Body, args)}", [.. args]);
    }

    static string Condition(Expression expression, List<object?> args)
    {
        switch (expression)
        {
            case BinaryExpression { NodeType: var kind } pair:
                var sign = kind switch
                {
                    ExpressionType.AndAlso => "and",
                    ExpressionType.OrElse => "or",
                    ExpressionType.Equal => "=",
                    ExpressionType.NotEqual => "!=",
                    _ => throw new NotSupportedException(kind.ToString()),
                };
                return $"({Condition(pair.Left, args)} {sign} {Condition(pair.Right, args)})";
            case MemberExpression { Expression: ParameterExpression, Member.Name: var column }:
                return column;
            case MemberExpression { Expression: ConstantExpression { Value: var owner }, Member: FieldInfo field }:
                args.Add(field.GetValue(owner));
                return "?";
            case ConstantExpression { Value: var value }:
                args.Add(value);
                return "?";
            default:
                throw new NotSupportedException(expression.ToString());
        }
    }

    SqliteConnection Connection => dbConnection ?? throw new SqliteException("there is no database", CannotOpen);

    List<T> Read<T>(string sql, Func<SqliteDataReader, T> row, params object?[] args)
    {
        using var command = Command(sql, args);
        using var reader = command.ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
            rows.Add(row(reader));
        return rows;
    }

    SqliteCommand Command(string sql, object?[] args)
    {
        var command = Connection.CreateCommand();
        command.Transaction = transaction;
        if (args.Length > 0)
        {
            var parts = sql.Split('?');
            sql = parts[0] + string.Concat(parts.Skip(1).Select((part, place) => $"@v{place}{part}"));
            for (var place = 0; place < args.Length; place++)
                command.Parameters.AddWithValue($"@v{place}", args[place] ?? DBNull.Value);
        }
        command.CommandText = sql;
        return command;
    }

    static T Record<T>(SqliteDataReader row) where T : new()
    {
        object record = new T();
        for (var column = 0; column < row.FieldCount; column++)
            if (!row.IsDBNull(column) && Columns<T>.Properties.TryGetValue(row.GetName(column), out var property))
                property.SetValue(record, Convert.ChangeType(row.GetValue(column), property.PropertyType, CultureInfo.InvariantCulture));
        return (T)record;
    }

    static class Columns<T>
    {
        public static readonly Dictionary<string, PropertyInfo> Properties = typeof(T).GetProperties().ToDictionary(static property => property.Name);
    }

    // Texts of statements. Values stand in them as they are: numbers, "null", or "?" for what the arguments bring.

    public int ReadFullTable(string tableName) => ExecuteQuery($"SELECT * FROM {tableName}");

    public int InsertValues(string tableName, string[] values, params object?[] args)
    {
        sb.Clear().Append("INSERT INTO ").Append(tableName).Append(" VALUES (").AppendJoin(", ", values).Append(" )");
        return ExecuteQuery(sb.ToString(), args);
    }

    public int InsertMultiValues(string tableName, IReadOnlyList<string[]> rows, params object?[] args) => WriteRows("INSERT", tableName, rows, args);

    public int ReplaceMultiValues(string tableName, IReadOnlyList<string[]> rows, params object?[] args) => WriteRows("replace", tableName, rows, args);

    int WriteRows(string verb, string tableName, IReadOnlyList<string[]> rows, object?[] args)
    {
        if (rows.Count == 0)
            return 0;
        sb.Clear().Append(verb).Append(" INTO ").Append(tableName).Append(" VALUES");
        foreach (var row in rows)
            sb.Append('(').AppendJoin(", ", row).Append(" ),");
        sb[^1] = ';';
        return ExecuteQuery(sb.ToString(), args);
    }

    public int UpdateValues(string tableName, string[] colNames, string[] colValues, string key, string operation, string value, params object?[] args)
    {
        if (colNames.Length != colValues.Length)
            throw new SqliteException("colNames.Length!=colValues.Length", 1);
        sb.Clear().Append("UPDATE ").Append(tableName).Append(" SET ").AppendJoin(", ", colNames.Zip(colValues, static (name, set) => $"{name}={set}"))
            .Append(" WHERE ").Append(key).Append(' ').Append(operation).Append(' ').Append(value);
        return ExecuteQuery(sb.ToString(), args);
    }

    public int DeleteValuesAND(string tableName, string[] colNames, string[] operations, string[] colValues, params object?[] args) =>
        Delete(tableName, " AND ", colNames, operations, colValues, args);

    public int DeleteValuesOR(string tableName, string[] colNames, string[] operations, string[] colValues, params object?[] args) =>
        Delete(tableName, " OR ", colNames, operations, colValues, args);

    int Delete(string tableName, string join, string[] colNames, string[] operations, string[] colValues, object?[] args)
    {
        if (colNames.Length != colValues.Length || operations.Length != colNames.Length)
            throw new SqliteException("colNames.Length!=colValues.Length || operations.Length!=colNames.Length || operations.Length!=colValues.Length", 1);
        sb.Clear().Append("DELETE FROM ").Append(tableName).Append(" WHERE ").AppendJoin(join, colNames.Select((name, place) => name + operations[place] + colValues[place]));
        return ExecuteQuery(sb.ToString(), args);
    }

    public int CreateTable(string tableName, string[] colNames, string[] colTypes)
    {
        sb.Clear().Append("CREATE TABLE ").Append(tableName).Append("( ").AppendJoin(", ", colNames.Zip(colTypes, static (name, type) => $"{name} {type}")).Append("  ) ");
        return ExecuteQuery(sb.ToString());
    }

    public List<T>? ReadTable<T>(string tableName, string[] items, string[] colNames, string[] operations, string[] colValues, params object?[] args) where T : new()
    {
        sb.Clear().Append("SELECT ").AppendJoin(", ", items).Append(" FROM ").Append(tableName).Append(" WHERE ")
            .AppendJoin(" AND ", colNames.Select((name, place) => $"{name} {operations[place]} {colValues[place]}"));
        return Query<T>(sb.ToString(), args);
    }
}
