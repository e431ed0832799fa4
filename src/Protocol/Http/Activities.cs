/*
 * Holds the HTTP data of activities: banners, entrances, rewards, lucky draws, recharge offers,
 * red dots and the questions to players who stayed away. Most classes only carry values, answers
 * first and request parameters from ActivityInfoV2ParamModel on. A few also decide something:
 * banners and home entries compare their display times with the server clock, and a level reward
 * chooses between two sources for its content. Many times come twice, as a text and as a number;
 * the checks here use only the numbers, in seconds.
 */
using Vorna;

namespace VornaSwagger;

public class AccountActivityBoxInfo { public int boxId, boxNum; }

/// <summary>
/// Counts such as buyNum and limitNum are delivered beside canBuy, which is not worked out from
/// them here.
/// </summary>
public class AccountLuckydrawActivityModel
{
    public int id, productId, discount;
    public bool canBuy;
    public int buyNum, drawNum;
    public long refreshTimeSpan;
    public bool isDaily;
    public int limitNum;
    public List<LuckydrawActivityRewardModel>? rewardModels;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
}

public class AccountRechargeActivityModel
{
    public int id, packNo, productId;
    public string? imageUrl, drawRewardConfig;
    public int spentType;
    public double spentAmount;
    public bool isDaily;
    public int limitNum;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
    public bool canBuy;
    public long buyNum;
}

/// <summary>
/// The counts are doubles, so progress may be fractional. isComplete is delivered and not
/// calculated from currentCount and count, so changing a count leaves it as it was.
/// </summary>
public class ActivityConditionModel
{
    public int conditionTypeId;
    public double count, currentCount;
    public int sort;
    public bool isComplete;
}

/// <summary>
/// Adds the entrance to everything in ActivityInfoModel; a field added to the base class appears
/// here too.
/// </summary>
public class ActivityDetailInfoModel : ActivityInfoModel
{
    public string? enterImageUrl, activeUrl;
    public bool isLocal;
    public int sort, onLineRoomNum;
    public string? newEnterImageUrl;
    public int businessType;
    public bool eventIsShow;
}

/// <summary>
/// Has two separate periods, one for the activity itself and one for showing it. Being on display
/// therefore does not prove that it is running.
/// </summary>
public class ActivityInfoModel
{
    public int id, type;
    public bool isHasBanner;
    public string? bannerAddress;
    public int showLevel;
    public string? startTime;
    public long startTimeSpan;
    public string? showStartTime;
    public long showStartTimeSpan;
    public string? endTime;
    public long endTimeSpan;
    public string? showEndTime;
    public long showEndTimeSpan;
    /// <summary>
    /// A JSON text that stays unparsed here; rewardModels is a separate list and is not filled from
    /// it.
    /// </summary>
    public string? rewardJsonString;
    public int minVersionInt, maxVersionInt;
    public List<ActivityRewardModel>? rewardModels;
    public int rewardId;
    public List<string>? plateList;
    public string? plate;
    public int minShowGold;
}

public class ActivityPopupInfoModel
{
    public int id, activeType, popCount, popType, popDays;
    public long maxAccountId;
    public string? popUrl, activeUrl;
    public int showLevel, propFormType, businessType, avatarId;
    public bool isActive;
    public string? showStartTime;
    public long showStartTimeSpan;
    public string? showEndTime;
    public long showEndTimeSpan;
    public int minVersionInt, maxVersionInt;
    public List<string>? plateList;
    public string? plate;
}

/// <summary>
/// isReceived and isCanGet are two independent flags, so a reward that cannot be fetched is not
/// necessarily one already received.
/// </summary>
public class ActivityRewardModel
{
    public int rewardId;
    public List<ActivityConditionModel>? conditions;
    public List<JsonRewardTypeModel>? rewards;
    public bool isReceived, isCanGet;
}

/// <summary>
/// The pictures and the icon each have their own period, so one can be over while the other still
/// runs. The startup, home and game pole images each have a second address for ASTC, a compressed
/// texture format.
/// </summary>
public class BackgroundImageModel
{
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
    public int iconId;
    public string? iconBeginTime, iconEndTime;
    public long iconBeginTimeSpan, iconEndTimeSpan;
    public string? startupImage, homeImage, gamePoleImage;
    public int backUrlImgId;
    public string? astcHomeImage, astcStartupImage, astcGamePoleImage;
}

/// <summary>
/// Takes part in the entrances of the main screen through ICollectEntrance, as
/// GameRankConfigResponse does.
/// </summary>
public class BannerActivityInfoModel : ICollectEntrance
{
    public int id, type;
    public List<BannerImageJsonConfig>? bannerImgList;
    public string? activeUrl;
    public int showLevel, sort;
    public string? showStartTime;
    public long showStartTimeSpan;
    public string? showEndTime;
    public long showEndTimeSpan;
    public int minVersionInt, maxVersionInt;
    public List<string>? plateList;
    public int minShowGold;

    /// <summary>
    /// A fixed rank for all banners, beside the 0 of GameRankConfigResponse; sort then tells
    /// banners apart.
    /// </summary>
    public int GetPriority() => 1;

    /// <summary>
    /// Needs the right time, enough gold and a sufficient level. Both ends of the period are
    /// excluded: from 100 to 200 it is active at 101 and 199, but not at 100 or 200. Version and
    /// plate fields take no part in the answer.
    /// </summary>
    public bool CheckIsActive()
    {
        // Read once, so that both ends are compared with the same moment.
        var now = MessageHost.ServerSeconds;
        return showStartTimeSpan < now && now < showEndTimeSpan
            && (minShowGold == 0 || MessageHost.OwnGold() >= minShowGold)
            && MessageHost.OwnLevel() >= showLevel;
    }

    public int GetSecondPriority() => sort;
}

public class BannerImageJsonConfig { public int languageId; public string? imageUrl; }

public class FacebookEnterConfigModel
{
    public bool isShow;
    public int days;
    public bool settingIsShow;
    public string? enterUrl;
}

public class FruitGameConfigModel
{
    public bool isEnable;
    public string? url, imgUrl;
    public long beginTimeSpan;
    public string? beginTime;
    public long endTimeSpan;
    public string? endTime;
    public int minLevel;
    public List<FruitGameLanguageConfigModel>? languageConfig;
}

public class FruitGameLanguageConfigModel { public int languageId; public string? title; }

public class GameEntranceModel { public int type; public long showStartTimeSpan, showEndTimeSpan; }

public class H5ActivityRedDotModel { public int activityId; public bool isHasNew; }

public class HomeActivityInfoModel
{
    public int id, type;
    public string? enterImageUrl, activeUrl;
    public int showLevel, sort;
    public string? showStartTime;
    public long showStartTimeSpan;
    public string? showEndTime;
    public long showEndTimeSpan;
    public int minVersionInt, maxVersionInt;
    public List<string>? plateList;
    public string? plate;
    public int minShowGold;

    /// <summary>
    /// Looks at the time alone, not at level or gold. Both ends count here, unlike in
    /// BannerActivityInfoModel: from 100 to 200 it is valid at 100 and at 200. The pattern always
    /// matches and only names the clock value, so that it is read once.
    /// </summary>
    public bool IsValid => MessageHost.ServerSeconds is var now && showStartTimeSpan <= now && now <= showEndTimeSpan;
}

/// <summary>
/// Content prefers the list in rewardsJsonString if it has at least one entry, and otherwise falls
/// back to rewards, which may be null. The two lists have different element types, hence the
/// object, and a caller must test which one it got. The text is parsed again at each access, so
/// keep the result in a loop.
/// </summary>
public class LevelRewardModel
{
    public int level;
    public string? rewardsJsonString;
    public List<JsonRewardTypeModel>? rewards;
    public bool isReceived;

    /// <summary>What somebody gets: the rewards, and what is in their chests.</summary>
    public object? Content => JsonText.Read<List<TreasureInfoModel>>(rewardsJsonString ?? "") is { Count: > 0 } all ? all : rewards;
}

/// <summary>
/// The number and the type together name an item; UnifiedRedDotInfoModel carries the same pair, by
/// which an answer can be matched to its question.
/// </summary>
public class ListItemInfoParamModel { public int itemId, itemType; }

public class LuckydrawActivityDrawResultModel
{
    public List<TreasureInfoModel>? rewardModels;
    public int drawNum, sort;
}

public class LuckydrawActivityRewardConfigModel
{
    public int rewardType, rewardId;
    public string? rewardImgUrl;
    public int rewardCount;
}

/// <summary>
/// One prize can consist of several rewards, which is why rewardConfig is a list under a single
/// sort.
/// </summary>
public class LuckydrawActivityRewardModel
{
    public List<LuckydrawActivityRewardConfigModel>? rewardConfig;
    public int sort;
}

public class OptionContentModel { public int languageId; public string? content; }

public class RechargeActivityResultModel
{
    public List<RewardResultModel>? rewardModels;
    public bool canBuy;
    public int index;
    public long buyNum;
}

/// <summary>
/// Check isSuccess and the list separately, since rewardModels can be null whatever the flag says.
/// </summary>
public class RewardGetInfoModel { public List<TreasureInfoModel>? rewardModels; public bool isSuccess; }

public class RewardReceivedInfoModel
{
    public string? lastReceivedTime;
    public long lastReceivedTimeSpan;
    public bool isAutoReceived;
}

public class ShareConfigModel { public int shareId; public string? imageUrl; }

public class SkinMallActivityInfoModel
{
    public int id, type;
    public bool isLocal;
    public string? bannerAddress, activeUrl;
    public int sort;
    public string? showStartTime;
    public long showStartTimeSpan;
    public string? showEndTime;
    public long showEndTimeSpan;
}

public class TreasureBoxOpenInfoModel { public List<TreasureInfoModel>? rewardModels; public bool isSuccess; }

public class UnifiedRedDotInfoModel { public int itemId, itemType; public bool isHasNew; }

/// <summary>
/// One questionnaire with its options and rewards. recordId also appears in
/// UserLostCommitParamModel, so keep it until the answers are sent.
/// </summary>
public class UserLostPushModel
{
    public long recordId;
    public List<UserLostPushOptionModel>? optionModels;
    public List<UserLostPushRewardModel>? rewardModels;
}

/// <summary>
/// The wording is a list with one entry per languageId; showInput is set for each option
/// separately.
/// </summary>
public class UserLostPushOptionModel
{
    public int id;
    public string? name;
    public List<OptionContentModel>? reason;
    public bool showInput;
    public int sort;
}

public class UserLostPushRewardModel
{
    public int rewardType, rewardValue, rewardCount;
    public string? rewardUrl;
    public int rewardSort;
}

public class UserLostReasonModel { public int reasonId; public string? content; }

public class ActivityInfoV2ParamModel { public int activityId, activityTypeId; }

/// <summary>
/// plate is a number here, while ActivityInfoModel has a text of the same name; the two cannot be
/// assigned to each other.
/// </summary>
public class ActivityListV2ParamModel { public int plate, languageId; public string? version; }

/// <summary>
/// The activity is named by number and type as in ActivityInfoV2ParamModel, and rewardId picks one
/// of its rewards.
/// </summary>
public class ActivityRewardGetV2ParamModel { public int activityId, activityTypeId, rewardId; }

public class FruitGameParamModel { public int plate, languageId; public string? version; }

public class GameEntranceNewParamModel { public int plate; public string? version; }

public class H5ActivityRedDotParamModel { public List<int>? activityIds; }

public class LevelRewardGetV2ParamModel { public int level; public string? version; }

public class LevelRewardModelsParamModel { public string? version; }

public class LuckydrawActivityParamModel { public int activityId; }

public class RechargeActivityParamModel { public int activityId; }

/// <summary>
/// The type is called activityType here, not activityTypeId as in the neighbouring requests, so the
/// names cannot be unified without changing what is sent.
/// </summary>
public class TreasureBoxOpenV2ParamModel { public int activityId, activityType, boxId; }

public class UnifiedRedDotInfoV2ParamModel { public List<ListItemInfoParamModel>? itemTypeList; }

/// <summary>
/// Takes several reasons at once, each with its own text.
/// </summary>
public class UserLostCommitParamModel { public long recordId; public List<UserLostReasonModel>? reasonModels; }

public class UserLostPushParamModel { public long recordId; }
