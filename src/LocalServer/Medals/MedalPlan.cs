namespace Vorna.LocalServer.Medals;

public enum MedalKind
{
    Deed = 1,
    Honour = 2,

    /// <summary>It can be won only in the month that runs.</summary>
    Event = 3,
}

/// <summary>A medal as assets/Medals describes it.</summary>
/// <param name="Symbol">The picture in its middle.</param>
/// <param name="Levels">How often the deed must be done for each.</param>
/// <param name="Names">In English, Arabic, Spanish and Portuguese, as the remarks.</param>
public sealed record Medal(int Id, MedalKind Kind, Deed Deed, string Symbol, IReadOnlyList<long> Levels, IReadOnlyList<string> Names, IReadOnlyList<string> Remarks)
{
    static readonly string[] ribbons = ["bronze", "silver", "gold", "noble"];

    public int LevelFor(long count) => Levels.Count(needed => count >= needed);

    /// <summary>Rare medals shine at once.</summary>
    public string RibbonOf(int level) => Levels.Count == 1 ? "noble" : ribbons[Math.Min(level, ribbons.Length) - 1];
}

/// <summary>All medals that there are.</summary>
[Service]
public sealed class MedalPlan(ServerOptions options)
{
    readonly Lazy<IReadOnlyList<Medal>> medals = new(() => DataFile.Read<List<Medal>>(options, "Medals/medals.json") ?? []);

    public IReadOnlyList<Medal> All => medals.Value;

    public Medal? Find(int id) => All.FirstOrDefault(medal => medal.Id == id);
}
