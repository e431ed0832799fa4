using Vorna;

namespace VornaSwagger;

public class AccountCoinBoxModel
{
    public long coinBoxId;
    public int productId, currentNum, limitNum, extraNum;
    public bool isFull;
}

public class AccountCoinGiftPackModel
{
    public long packId;
    public int configId;
    public long accountId;
    public int limitNum, buyNum, productId, spentType, tagId;
    public double spentAmount, spentDiscount;
    public int sort;
    public string? rewardUrl;
    public int rewardCount, giftPackType;
    public long expireTimeSpan;
    public AccountCoinGiftPackRewardModel? reward;
}

public class AccountCoinGiftPackRewardModel
{
    public long packId;
    public int receiveNum, limitNum;
    public List<TreasureInfoModel>? rewardModels;
}

public class AccountLinkGiftPackLinkModel
{
    public long giftPackLinkId;
    public int giftPackLinkConfigId, status;
    public long productId;
    public bool free;
    public List<LinkGiftPackLinkBoxModel>? rewardModels;
}

public class AccountLinkGiftPackListModel
{
    public int selectPackId, isHaveNew;
    public List<AccountLinkGiftPackModel>? list;
}

// beginTime and endTime are Unix seconds.
public class AccountLinkGiftPackModel : IComparable<AccountLinkGiftPackModel>, IStoreActivityPack
{
    public long giftPackId;
    public int configId;
    public long beginTime, endTime;
    public int status, sort;
    public List<GiftPackImgModel>? imgConfigs;
    public List<AccountLinkGiftPackLinkModel>? giftPackLinkModels;

    const int Finished = 2;
    const int ToBuy = 0;

    public bool IsInTime => MessageHost.ServerSeconds is var now && beginTime < now && now < endTime;

    public bool CanBuy => status != Finished && giftPackLinkModels?.Exists(link => link.status == ToBuy) == true;

    public bool Active => IsInTime && CanBuy;

    public int GetPriority() => 1;

    public bool CheckIsActive() => IsInTime;

    public int GetSecondPriority() => sort;

    public long GetPackId() => configId;

    public int CompareTo(AccountLinkGiftPackModel? other) => configId.CompareTo(other?.configId);
}

public class AccountShopActivityModel : IStoreActivityPack
{
    public int type;
    public long id;
    public string? giftPackInfo;

    const int SigninPack = 1;

    AccountSigninGiftPackModel? packInfo;

    public int ActivityType => type;

    /// <summary>Only activities of the first type bring a pack.</summary>
    public AccountSigninGiftPackModel? PackInfo =>
        type == SigninPack ? packInfo ??= JsonText.Read<AccountSigninGiftPackModel>(giftPackInfo) : null;

    public bool Available => PackInfo?.Available == true;

    public bool CanBuy => PackInfo?.CanBuy == true;

    public int GetPriority() => 0;

    /// <summary>What was paid for can be taken after the offer too.</summary>
    public bool CheckIsActive() => Available || PackInfo?.NewEndTimeSpan >= MessageHost.ServerSeconds;

    public int GetSecondPriority() => 0;

    public long GetPackId() => PackInfo?.packId ?? -1;
}

public class AccountShopGiftPackModel : IComparable<AccountShopGiftPackModel>
{
    public int order;
    public long packId;
    public int configId, type, productId, spentType, spentCount;
    public long expireTimeSpan;
    public string? rewardUrl, rewardTitle, backgroundUrl;
    public int limitNum, buyNum, discount;
    public List<ShopGiftPackLanguageConfigModel>? languageConfig;
    public List<ShopGiftPackRewardConfigModel>? rewardConfig;
    public int sort;

    const int Special = 1;
    const int Money = 1;
    const int Free = 3;

    public bool inDuration => MessageHost.ServerSeconds < expireTimeSpan;

    public int leftNum => Math.Max(limitNum - buyNum, 0);

    /// <summary>What the store recommends more has a higher number.</summary>
    public int orderNew =>
        (type == Special ? 100000 : 0)
        + (leftNum >= 1 ? 10000 : 0)
        + (spentType switch { Money => 1000, Free => 100, _ => 0 })
        + (expireTimeSpan > 0 ? 10 : 0);

    bool IsSoldOutSpecial => type == Special && leftNum < 1;

    public int CompareTo(AccountShopGiftPackModel? other)
    {
        ArgumentNullException.ThrowIfNull(other);
        if (IsSoldOutSpecial || other.IsSoldOutSpecial)
            return IsSoldOutSpecial.CompareTo(other.IsSoldOutSpecial);
        return (leftNum == 0, sort, -orderNew, expireTimeSpan, -(long)configId)
            .CompareTo((other.leftNum == 0, other.sort, -other.orderNew, other.expireTimeSpan, -(long)other.configId));
    }
}

public class AccountShopGiftPackRewardModel
{
    public long packId;
    public int receiveNum, limitNum;
    public List<TreasureInfoModel>? rewardModels;
}

public class AccountShopProductModel { public int nobleRebate, nobleLevel; }

public class AccountSigninGiftPackModel
{
    public long packId;
    public int productId;
    public string? endTime;
    public long endTimeSpan, nextReceiveTimeSpan;
    public int discount, popupNum, signinNum;
    public bool isBuy;
    public List<SigninGiftPackLanguageConfigModel>? languageConfig;
    public SigninGiftPackRewardConfigModel? rewardConfig;
    public List<SigninGiftPackDayRewardConfigModel>? dayRewardConfig;

    public bool CanBuy => !isBuy && MessageHost.ServerSeconds < endTimeSpan;

    /// <summary>A day's reward can be taken.</summary>
    public bool Available => dayRewardConfig?.Exists(day => day.canReceive) == true;

    /// <summary>A day is still to come.</summary>
    public bool ExistCanRecieve => isBuy && dayRewardConfig?.Exists(day => !day.canReceive && !day.isReceived) == true;

    public bool IsAllUnlock => isBuy && dayRewardConfig?.TrueForAll(day => day.canReceive || day.isReceived) == true;

    public bool IsAllRecieve => isBuy && dayRewardConfig?.TrueForAll(day => day.isReceived) == true;

    /// <summary>What the countdown on the pack runs to.</summary>
    public long NewEndTimeSpan => IsAllRecieve ? 0 : ExistCanRecieve ? nextReceiveTimeSpan : endTimeSpan;
}

public class AccountSigninGiftPackRewardModel
{
    public long packId;
    public bool isEnd;
    public int dayNum;
    public List<SigninGiftPackDayReceiveModel>? receiveModels;
    public List<TreasureInfoModel>? rewardModels;
}

public class AccountUndocardModel
{
    public UndocardConfigModel? configModel;
    public UndocardInfoModel? infoModel;

    /// <summary>The player can take moves back with the card.</summary>
    public bool Available => infoModel is { num: >= 1 } && MessageHost.ServerSeconds < infoModel.endTimeSpan;

    public bool Purchased => infoModel is { endTimeSpan: > 0 };

    public int LeftPurchaseTimes => configModel != null && infoModel != null ? configModel.limitNum - infoModel.buyNum : 0;

    public bool Visible => IsOnSale || Available;

    public bool CanPop =>
        configModel is { isPopup: true } && MessageHost.ServerSeconds < configModel.endTimeSpan && LeftPurchaseTimes > 0 && !Available;

    bool IsOnSale => configModel is { isEnabled: true } && MessageHost.ServerSeconds < configModel.endTimeSpan;
}

public class AccountWeekcardModel
{
    public WeekcardConfigModel? configModel;
    public WeekcardInfoModel? infoModel;

    public bool Purchased => infoModel != null && MessageHost.ServerSeconds <= infoModel.endTimeSpan;

    public bool AllCollected => Purchased && infoModel!.num >= infoModel.totalNum;

    /// <summary>Today's reward is taken.</summary>
    public bool Collected => Purchased && infoModel!.isReceived;

    public bool Visible => IsOnSale || (Purchased && !AllCollected);

    bool IsOnSale => configModel is { isEnabled: true } && MessageHost.ServerSeconds < configModel.endTimeSpan;
}

public class GiftPackImgModel { public int languageId; public string? entranceImageUrl, bottomImageUrl; }

public class LinkGiftPackLinkBoxModel
{
    public int showBox;
    public string? boxImgUrl;
    public int boxImgId;
    public List<LinkGiftPackLinkRewardModel>? rewards;
}

public class LinkGiftPackLinkRewardModel { public int count, value, type; public string? imgUrl; }

// The store logic decodes the reply of a new-player pack purchase into it under the name "newplaerpack_pay_res", so
// that the REST client raises the event of that name with the model; the new-player pack window and the store's event
// node listen to that event.
public class NewplayerPackPayRes : BaseRewardModels { public int id; }

// The result of a step of a chain of packs that was paid.
public class TravelPackPayRes : BaseRewardModels
{
    public long giftPackId, giftPackConfigId;
    public int giftLinkId, buyCount;
}

public class ShopGiftPackLanguageConfigModel { public int languageId; public string? title; }

public class ShopGiftPackRewardConfigModel
{
    public int rewardType, rewardId, rewardImageId, rewardCount, propType;
    public string? rewardImgUrl;
}

public class SigninGiftPackDayReceiveModel { public int dayNum; public bool canReceive, isReceived; }

public class SigninGiftPackDayRewardConfigModel
{
    public int dayNum;
    public List<SigninGiftPackRewardConfigModel>? rewardConfig;
    public bool canReceive, isReceived;
}

public class SigninGiftPackLanguageConfigModel
{
    public int languageId;
    public string? titleUrl, backgroundImageUrl;
}

public class SigninGiftPackRewardConfigModel
{
    public int rewardType, rewardId, rewardImageId, rewardCount, propType;
    public string? rewardImgUrl;
    public int rewardValueType, sort;
}

public class UndocardConfigModel
{
    public int productId, discount, undoNum, effectiveTime, limitNum;
    public bool isEnabled, isPopup;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
}

public class UndocardInfoModel
{
    public int totalNum, num, oweNum, buyNum;
    public long beginTimeSpan, endTimeSpan;
}

public class WeekcardConfigModel
{
    public int productId, discount;
    public List<WeekcardRewardConfigModel>? rewardConfig;
    public bool isEnabled;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
}

public class WeekcardInfoModel
{
    public int totalNum, num;
    public bool isReceived;
    public long beginTimeSpan, refreshTimeSpan, endTimeSpan;
}

public class WeekcardRewardConfigModel
{
    public int propType, rewardType, rewardId, rewardImageId, rewardCount;
    public string? rewardImgUrl;
}

public class WeekcardRewardResultModel { public int receiveNum; public List<RewardResultModel>? rewardModels; }

public class AccountShopActivityParamModel { public string? version; }

public class CoinGiftPackParamModel { public string? version; public int giftPackType; }

public class LinkGiftPackParamModel { public string? version; public int giftPackId; }

public class ShopDailydrawParamModel { public int configId; }

public class ShopGiftPackParamModel { public string? version; }

public class ShopGiftPackReceivedParamModel { public long packId; }

public class SigninGiftPackParamModel { public string? version; }

public class SigninGiftPackReceivedParamModel { public long packId; public int dayNum; }
