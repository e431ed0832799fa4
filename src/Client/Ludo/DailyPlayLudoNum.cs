namespace Vorna;

/// <summary>What a player has done at the board game today.</summary>
public sealed class DailyPlayLudoNum
{
    /// <summary>Server seconds when the day's count began.</summary>
    public long DailyTime;

    public int PlayCount;

    /// <summary>Invitations into a room.</summary>
    public int DailyPopUps;
}

public sealed class DailyPlayLudoNumCache() : CacheWithID<DailyPlayLudoNum>(PPDefine.DAILY_PLAY_LUDO_COUNT_CACHE, """{"DailyTime":0,"PlayCount":0, "DailyPopUps":0}""")
{
    /// <summary>A new day begins with nothing.</summary>
    public DailyPlayLudoNum Today
    {
        get
        {
            var known = Value ?? new DailyPlayLudoNum();
            return TimeHelper.IsToday(known.DailyTime) ? known : new DailyPlayLudoNum { DailyTime = TimeHelper.ServerSeconds };
        }
    }

    public void Set(int games, int invitations) => Value = new DailyPlayLudoNum { DailyTime = TimeHelper.ServerSeconds, PlayCount = games, DailyPopUps = invitations };
}
