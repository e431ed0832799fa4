/*
 * Keeps the running season: the player's progress, whether a prize waits, and the times that
 * decide if the season is on. ParseData fills data and sets init; the properties then work out
 * their answers from data and the server's clock at each call, so nothing has to be refreshed as
 * time goes by. GoldPassModeData also holds the rules for showing the pass, and hands them out as
 * small records. Whether the pass is bought lies in isBuyPass, which is not registered and so
 * stays untouched by this parse.
 */
using System.Text.Json.Nodes;
using NetDataParse;

namespace Vorna;

/// <summary>The running season, and how far the player is in it.</summary>
public sealed class GoldPassMode : BaseData
{
    static readonly OfPlayer<GoldPassMode> _instance = new(static _ => new GoldPassMode());

    public readonly GoldPassModeData data = new();

    /// <summary>Another question fills it.</summary>
    public AccountIsBuyPass isBuyPass { get; private set; } = new();

    /// <summary>
    /// Tells the starting values from an answer: false until ParseData is called for the first
    /// time.
    /// </summary>
    public bool init { get; private set; }

    /// <summary>
    /// Only data is registered, under the key "data", so the season's fields are expected one step
    /// below the top of the answer.
    /// </summary>
    public GoldPassMode() => RegisterNumber("data", data);

    public static GoldPassMode Instance => _instance.Value;

    public bool GetIsHasReward => data.isHasReward.Value;

    /// <summary>Whether the pass has something to collect.</summary>
    public bool IsEventAvailable => GetIsHasReward && ActivityLogic.Inst.LogicData.EventActivity.ExistEvent(ActType.EVENT_TYPE_GOLDPASS);

    /// <summary>Seconds; below 0 when the season is over.</summary>
    public float GetGoldPassLeftTime() => data.endTimeSpan.Value - TimeHelper.ServerSeconds;

    /// <summary>
    /// Seconds until the season begins; 0 or less once it has begun. The starting value of −1 also
    /// gives a number below 0, so this alone doesn't prove that there is a season.
    /// </summary>
    public float GetGoldPassStartTime() => data.beginTimeSpan.Value - TimeHelper.ServerSeconds;

    /// <summary>The last half second still counts.</summary>
    public bool IsOver => data.endTimeSpan.Value is var end && (end == -1 || end > 0 && GetGoldPassLeftTime() < -0.5);

    /// <summary>
    /// The end is checked first, so a prize that still waits no longer shows once the season is
    /// over. With an end of 1000, second 1000 still belongs to the season and 1001 is SeasonOver.
    /// There is no half second of grace as in IsOver, and an end of 0 counts as over here, while
    /// IsOver wants −1 or a number above 0.
    /// </summary>
    public GoldPassState State => data.endTimeSpan.Value == -1 || data.endTimeSpan.Value < TimeHelper.ServerSeconds ? GoldPassState.SeasonOver
        : GetIsHasReward ? GoldPassState.ReceiveReward
        : GoldPassState.Level;

    public override bool ParseData(JsonNode? jsonData, string op = "")
    {
        // Set before parsing and whatever comes of it, so init says that an answer was handed
        // over, not that it held a season.
        init = true;
        return base.ParseData(jsonData, op);
    }
}

public enum GoldPassState
{
    /// <summary>
    /// The enum's default value; State never returns it.
    /// </summary>
    None = 0,

    /// <summary>Nothing waits.</summary>
    Level = 1,

    ReceiveReward = 2,
    SeasonOver = 3,
}

public sealed class GoldPassModeData : BaseData
{
    public readonly IntData level = new(), levelType = new(), levelExp = new(), experience = new();
    public readonly BoolData isHasReward = new();
    public readonly StringData beginTime = new(), endTime = new();

    /// <summary>Server seconds; −1 without a season.</summary>
    public readonly IntData beginTimeSpan = new(-1), endTimeSpan = new(-1);

    public readonly GoldPassShowConfig goldPassShowConfig = new();

    /// <summary>
    /// goldPassShowConfig is registered as a whole, so its fields are read from an object of their
    /// own. That keeps its beginTime and endTime apart from the season's, which have the same
    /// names.
    /// </summary>
    public GoldPassModeData()
    {
        RegisterNumber(nameof(level), level);
        RegisterNumber(nameof(levelType), levelType);
        RegisterNumber(nameof(levelExp), levelExp);
        RegisterNumber(nameof(experience), experience);
        RegisterNumber(nameof(isHasReward), isHasReward);
        RegisterNumber(nameof(beginTime), beginTime);
        RegisterNumber(nameof(endTime), endTime);
        RegisterNumber(nameof(beginTimeSpan), beginTimeSpan);
        RegisterNumber(nameof(endTimeSpan), endTimeSpan);
        RegisterNumber(nameof(goldPassShowConfig), goldPassShowConfig);
    }

    /// <summary>
    /// The record takes the values as they are now and doesn't follow a later parse, so ask again
    /// after one. It isn't compared with the clock here; that is left to the caller.
    /// </summary>
    public MainGoldPassConfig GetMainGoldPassConfig()
    {
        var show = goldPassShowConfig;
        // Begin and end are always taken from the same place, so the two spans never mix. For a
        // season from 100 to 900 with its own show time from 200 to 300, the hall gets 200 and
        // 300; with isCustomShowTime off it gets 100 and 900.
        var (start, end) = show.isCustomShowTime.Value ? (show.beginTimeSpan, show.endTimeSpan) : (beginTimeSpan, endTimeSpan);
        return new(show.isShow.Value, show.isShowRedPoint.Value, start.Value, end.Value);
    }

    public PopGoldPassConfig GetPopGoldPassConfig()
    {
        var show = goldPassShowConfig;
        // The last three are all int, so the compiler wouldn't notice a swap: the record wants
        // days, type, count, which is not the order in which the fields are declared.
        return new(show.isPop.Value, show.isBuyPop.Value, show.popDays.Value, show.popType.Value, show.popCount.Value);
    }
}

/// <summary>When the pass is offered.</summary>
public sealed record PopGoldPassConfig(bool isPop, bool isBuyPop, int popDays, int popType, int popCount);

/// <summary>When the hall shows the way to the pass, in server seconds.</summary>
public sealed record MainGoldPassConfig(bool isShow, bool isShowRedPoint, int startTime, int endTime);

/// <summary>
/// The times in here count only while isCustomShowTime is set; otherwise GetMainGoldPassConfig
/// passes over them and uses the season's.
/// </summary>
public sealed class GoldPassShowConfig : BaseData
{
    public readonly BoolData isShow = new(), isCustomShowTime = new(), isShowRedPoint = new(), isPop = new(), isBuyPop = new();
    public readonly StringData beginTime = new(), endTime = new();
    public readonly IntData beginTimeSpan = new(), endTimeSpan = new(), popType = new(), popCount = new(), popDays = new();

    public GoldPassShowConfig()
    {
        RegisterNumber(nameof(isShow), isShow);
        RegisterNumber(nameof(isCustomShowTime), isCustomShowTime);
        RegisterNumber(nameof(isShowRedPoint), isShowRedPoint);
        RegisterNumber(nameof(isPop), isPop);
        RegisterNumber(nameof(isBuyPop), isBuyPop);
        RegisterNumber(nameof(beginTime), beginTime);
        RegisterNumber(nameof(endTime), endTime);
        RegisterNumber(nameof(beginTimeSpan), beginTimeSpan);
        RegisterNumber(nameof(endTimeSpan), endTimeSpan);
        RegisterNumber(nameof(popType), popType);
        RegisterNumber(nameof(popCount), popCount);
        RegisterNumber(nameof(popDays), popDays);
    }
}

/// <summary>Whether the pass of this season is bought.</summary>
public sealed class AccountIsBuyPass : BaseData
{
    public readonly BoolData isBuy = new();
    public readonly StringData endTime = new();
    public readonly IntData endTimeSpan = new();

    /// <summary>The season's number; 0 when there is none.</summary>
    public readonly IntData fSeasonId = new();

    public AccountIsBuyPass()
    {
        RegisterNumber(nameof(isBuy), isBuy);
        RegisterNumber(nameof(endTime), endTime);
        RegisterNumber(nameof(endTimeSpan), endTimeSpan);
        RegisterNumber(nameof(fSeasonId), fSeasonId);
    }
}
