namespace Vorna;

/// <summary>What the travel game remembers of each player from one visit to the next.</summary>
public sealed class TopSlotRate() : CacheWithID<int>(PPDefine.TOP_SLOT_RATE, "1");

/// <summary>When the tip about a higher rate was last shown, in seconds of the server.</summary>
public sealed class DailySlotRateCache() : CacheWithID<long>(PPDefine.DAILY_SLOT_RATE, "0");

/// <summary>The contest whose beginning the player has been shown.</summary>
public sealed class OpenedActivityIdCache() : CacheWithID<long>(PPDefine.OPENED_ACTIVITY_ID, "0");

/// <summary>The number of medals that the player has been shown.</summary>
public sealed class ActivityShowNumCache() : CacheWithID<long>(PPDefine.ACTIVITY_SHOW_NUM, "0");

public sealed class MaxShieldCache() : CacheWithID<int>(PPDefine.TRAVEL_MAX_SHIELD, "3");

/// <summary>Where the chosen rate stands among those of the server.</summary>
public sealed class SlotRateIndex() : CacheWithID<int>(PPDefine.SLOT_RATE_INDEX, "0");

/// <summary>Stops whose photo the player has not looked at yet.</summary>
public sealed class PhotoUncheckListCache() : CacheWithID<List<int>>(PPDefine.PHOTO_UNCHECK_LIST, "[]")
{
    public bool Has(int spot) => Value?.Contains(spot) == true;

    public void Add(int spot) => Value = [spot, .. (Value ?? []).Where(known => known != spot)];

    public void Remove(int spot) => Value = [.. (Value ?? []).Where(known => known != spot)];
}

public sealed class TravelVersionCache() : CacheWithID<int>(PPDefine.TRAVEL_VERION, "1");

/// <summary>How often the player was asked to invite friends, and on which day.</summary>
public sealed class DailyInviteTimesCache() : CacheWithID<DailyInviteTimesData>(PPDefine.TRAVEL_DAILY_INVITE_TIMES, """{"Timestamp":0, "Times":0}""")
{
    public int Today => Value is { } asked && TimeHelper.IsToday(asked.Timestamp) ? asked.Times : 0;

    public void Count() => Value = new DailyInviteTimesData { Timestamp = TimeHelper.ServerSeconds, Times = Today + 1 };
}

public sealed class DailyInviteTimesData
{
    public long Timestamp;
    public int Times;
}

/// <summary>Spins that count towards the lesson of the long press.</summary>
public sealed class TurnSlotTimeCache() : CacheWithID<int>(PPDefine.TURN_SLOT_TIME, "0");

public sealed class DailyTopSlotRateRemind() : CacheWithID<long>(PPDefine.DAILY_TOP_SLOT_RATE_REMIND, "0");
