using System.Reflection;

namespace Vorna.LocalServer;

/// <summary>Brings a database of any age to the form that this program needs.</summary>
public static class Schema
{
    static readonly Lazy<IReadOnlyList<Step>> steps = new(() => Find(typeof(Schema).Assembly.GetTypes()));

    public sealed record Step(int Number, string Name, Action<Database> Run);

    /// <summary>All steps, in the order in which they run.</summary>
    public static IReadOnlyList<Step> Steps => steps.Value;

    /// <summary>A newer program has written here what this one doesn't know, and would spoil.</summary>
    public static bool IsNewer(Database database)
    {
        var known = Steps.Select(static step => (step.Number, step.Name)).ToHashSet();
        return database.Number($"SELECT count(*) FROM sqlite_schema WHERE name = 'schema_steps'") > 0 && !known.IsSupersetOf(Done(database));
    }

    public static void Complete(Database database) => Complete(database, Steps);

    /// <summary>A step that fails leaves the database as the one before has left it.</summary>
    public static void Complete(Database database, IEnumerable<Step> steps)
    {
        database.Execute($"""
            CREATE TABLE IF NOT EXISTS schema_steps (
                number INTEGER NOT NULL, name TEXT NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (number, name)) WITHOUT ROWID
            """);
        var done = Done(database);
        foreach (var step in steps.Where(step => !done.Contains((step.Number, step.Name))))
            database.Transaction(() =>
            {
                step.Run(database);
                database.Execute($"INSERT INTO schema_steps VALUES ({step.Number}, {step.Name}, unixepoch() * 1000)");
            });
    }

    static HashSet<(int, string)> Done(Database database) => [.. database.Read($"SELECT number, name FROM schema_steps", static row => (row.GetInt32(0), row.GetString(1)))];

    /// <summary>In the order in which they run. Two of one number and name are an error.</summary>
    static IReadOnlyList<Step> Find(IEnumerable<Type> types)
    {
        var found = new SortedDictionary<(int, string), Step>(Comparer<(int Number, string Name)>.Create((one, other) =>
            one.Number != other.Number ? one.Number.CompareTo(other.Number) : string.CompareOrdinal(one.Name, other.Name)));
        foreach (var method in types.SelectMany(ServiceTypes.MethodsOf))
            if (method.GetCustomAttribute<SchemaStepAttribute>() is { } mark
                && !found.TryAdd((mark.Number, mark.Name), new Step(mark.Number, mark.Name, method.CreateDelegate<Action<Database>>())))
                throw new InvalidOperationException($"{method.DeclaringType?.Name}.{method.Name} is a second schema step {mark.Number} \"{mark.Name}\"");
        return [.. found.Values];
    }
}
