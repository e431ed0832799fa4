using System.Globalization;
using Vorna;

namespace VornaSwagger;

public class AccountAdChestSpeedModel { public int speedTime, dailyNum, speedNum; public bool isShow; }

public class AccountGameHelpSkinchestModel
{
    public int receiveNum, limitNum, helpTime;
    public List<GameHelpFriendModel>? helpModels;
}

public class AccountSkinChestSlotModel
{
    public bool isExpired;
    public string? expireTime;
    public long? expireTimeSpan;
}

public class GameHelpFriendModel { public long friendId; public bool isHelp, isReceive, isRebate; }

public class GoldCoinSkinChestModel
{
    public int gameId, gameMode, goldCoins, chestId, chestType;
    public List<string>? rewardImageUrl;
}

public class NewAccountSkinChestModel
{
    /// <summary>The kind of a player's first chest, and the skin of which it holds all parts.</summary>
    public const int Chest = 6, Skin = 10008;

    public bool isNewAccountSkinChest;
    public List<SkinChestRewardInfo>? rewardItems;
}

public class SkinChestGoldCoinModel { public int goldCoin; public List<SkinChestWeightModel>? weightModels; }

// duration is in hours, durationSeconds in seconds; the four optional times are Unix seconds.
public class SkinChestModel
{
    public long id;
    public int type, duration, durationSeconds, unitSpends, index;
    public List<string>? rewardImageUrl;
    public bool isQueue, isSpeed;
    public double? speedNum;
    public string? startTime, endTime;
    public long? startTimeSpan, endTimeSpan, queueStartTimeSpan, queueEndTimeSpan;
    public int helpSpeedTime;
    public bool isHelpSpeed;

    public long startTimeSpanValue => startTimeSpan ?? 0;
    public long endTimeSpanValue => endTimeSpan ?? 0;
    public long queueStartTimeSpanValue => queueStartTimeSpan ?? 0;
    public long queueEndTimeSpanValue => queueEndTimeSpan ?? 0;
    public double speedNumValue => speedNum ?? 0;

    public long startTimeSpanLong => isQueue ? queueStartTimeSpanValue : startTimeSpanValue;
    public long endTimeSpanLong => isQueue ? queueEndTimeSpanValue : endTimeSpanValue;
    public bool startTimeBool => startTimeSpanLong != 0;
    public bool endTimeBool => endTimeSpanLong != 0;

    public int TimeSeconds => duration > 0 ? duration * 60 * 60 : durationSeconds;
    public float TimeHours => TimeSeconds / 3600f;

    public bool CanOpen => startTimeSpan != null;

    /// <summary>Diamonds for the minutes that are left; never more than for the whole time.</summary>
    public static int CostOf(long left, int seconds, int perHour)
    {
        var minutes = Math.Max(0, MathF.Ceiling(left / 60f));
        return (int)Math.Min(MathF.Ceiling(seconds / 3600f * perHour), MathF.Ceiling(minutes * (perHour / 60f)));
    }

    public long GetLeftTime() => endTimeSpanLong - MessageHost.ServerSeconds;

    /// <summary>Negative while the start lies ahead.</summary>
    public long GetStartTime() => MessageHost.ServerSeconds - startTimeSpanLong;

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"id{id} isQueue{isQueue} type{type} duration{TimeHours} unitSpends{unitSpends} startTimeSpan{startTimeSpanValue} endTimeSpan{endTimeSpanValue} index{index} queueStartTimeSpan{queueStartTimeSpanValue} queueEndTimeSpan{queueEndTimeSpanValue} startTime{startTime}endTime{endTime}");
}

public class SkinChestResultModel { public int remainTime; public List<SkinChestModel>? skinChestModels; }

public class SkinChestRewardInfo
{
    public int rewardType, rewardTypeValue, rewardMinCount, rewardMaxCount, weight, propType;
    public string? rewardImageUrl;
}

public class SkinChestWeeklyModel
{
    public int totalNum, openedNum;
    public string? endTime;
    public long? endTimeSpan;
    public List<SkinChestWeeklyRewardModel>? rewardModels;
}

public class SkinChestWeeklyNewModel
{
    public long recordId;
    public int totalNum, openedNum;
    public string? endTime;
    public long endTimeSpan;
    public List<SkinChestWeeklyRewardNewModel>? rewardModels;
}

public class SkinChestWeeklyRewardModel
{
    public int rewardType, num;
    public long skinChestId;
    public bool isReceived, isOpened;
}

public class SkinChestWeeklyRewardNewModel
{
    public int rewardType;
    public string? rewardImageUrl;
    public int rewardValueQuality, rewardCount, num, level;
    public bool canReceive, isReceived;
}

public class SkinChestWeightModel { public int type, weight; }

public class AccountSkinChestParamModel { public int skinChestId; }

public class AddAdChestSpeedParamModel { public string? uuId; public long skinChestId; }

public class AddSkinChestParamModel { public int type; }

public class SkinchestHelpParamModel { public long friendId; }

public class SkinChestOpenedParamModel
{
    public int skinChestId;
    public bool isCostDiamond;
    public string? version;
}

public class SkinChestQueueUpParamModel { public int skinChestId; }

public class SkinChestRewardRaiseParamModel
{
    public int skinChestId, rewardId, rewardType;
    public bool isAd;
    public string? adUuid;
}

public class SkinChestStartTimingParamModel { public int skinChestId; public string? version; }

public class SkinChestWeeklyRewardParamModel { public int skinChestId; }

public class SkinChestWeeklyRewardReceivedParamModel { public long recordId; public int level; }

public class SkinChestWeightParamModel { public string? version; }
