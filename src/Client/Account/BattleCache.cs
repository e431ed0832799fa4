namespace Vorna;

/// <summary>How often the player has played on each day.</summary>
public sealed class BattleCache() : CacheWithID<BattleLog>(PPDefine.PLAY_GAME_TIMES, "{}")
{
    static string Today => $"{TimeHelper.Today:yyyyMMdd}";

    public void AddTimes(BattleType type)
    {
        var log = Value ?? new BattleLog();
        var days = log.BattleTimes.TryGetValue(type, out var known) ? known : log.BattleTimes[type] = [];
        days[Today] = days.GetValueOrDefault(Today) + 1;
        Value = log;
        Save();
    }

    public int GetTimes(BattleType type) => Value?.BattleTimes.GetValueOrDefault(type)?.GetValueOrDefault(Today) ?? 0;

    public int GetTimes() => Enum.GetValues<BattleType>().Sum(GetTimes);
}

public sealed class BattleLog
{
    /// <summary>Counts by game and day.</summary>
    public Dictionary<BattleType, Dictionary<string, int>> BattleTimes = [];
}
