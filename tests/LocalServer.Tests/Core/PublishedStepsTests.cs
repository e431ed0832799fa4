using System.Runtime.CompilerServices;

namespace Vorna.LocalServer.Tests;

/// <summary>Databases of players have had these steps: whoever changes one leaves theirs without the change.</summary>
public sealed class PublishedStepsTests
{
    const string NewSteps = "VORNA_PUBLISH";

    [Fact]
    public void What_a_published_step_makes_stays()
    {
        var file = Path.Combine(Path.GetDirectoryName(Here())!, "published-steps.sql");
        var published = Read(file);
        var now = Made();
        var changed = published.Where(step => now.GetValueOrDefault(step.Key) != step.Value).Select(step => $"""
            {step.Key}
            published: {step.Value}
            now:       {now.GetValueOrDefault(step.Key, "there is no such step")}
            """).ToList();
        Assert.True(changed.Count == 0, $"""
            A step of the database has changed that players have behind them: theirs would stay as it was. Put it back, and add a step with the next number that makes the change:
            {string.Join('\n', changed)}
            """);
        if (Environment.GetEnvironmentVariable(NewSteps) == "1")
            File.WriteAllText(file, string.Concat(now.Select(static step => $"{step.Key}\n{step.Value}".TrimEnd('\n') + "\n\n")));
        else
            Assert.True(now.Count == published.Count, $"""
                New steps aren't in the list of what is published yet. Run this test with {NewSteps}=1 and commit the list:
                {string.Join('\n', now.Keys.Except(published.Keys))}
                """);
    }

    /// <summary>Each step's name, and the tables and indexes that it made or changed.</summary>
    static Dictionary<string, string> Made()
    {
        using var database = new Database(":memory:");
        foreach (var table in database.Read($"SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'", row => row.GetString(0)))
            database.Execute(FormattableStringFactory.Create($"DROP TABLE {table}"));
        var made = new Dictionary<string, string>();
        var before = new HashSet<string>();
        foreach (var step in Schema.Steps)
        {
            Schema.Complete(database, [step]);
            var after = database.Read($"SELECT sql FROM sqlite_master WHERE sql IS NOT NULL AND name NOT LIKE 'sqlite_%' AND name <> 'schema_steps' ORDER BY name",
                row => string.Join(' ', row.GetString(0).Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)));
            made.Add($"-- {step.Number} {step.Name}", string.Join('\n', after.Except(before).Concat(before.Except(after).Select(static gone => $"-- gone: {gone}"))));
            before = [.. after];
        }
        return made;
    }

    static Dictionary<string, string> Read(string file) => File.ReadAllText(file).Split("\n\n", StringSplitOptions.RemoveEmptyEntries)
        .Select(static step => step.Split('\n', 2)).ToDictionary(static parts => parts[0], static parts => parts.ElementAtOrDefault(1)?.TrimEnd('\n') ?? "");

    static string Here([CallerFilePath] string file = "") => file;
}
