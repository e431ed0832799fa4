using Vorna;

namespace VornaSwagger;

public class AccountChatRoomGiftPackModel
{
    public List<ChatRoomGiftPackConfigModel>? configModels;
    public bool canBuy;
}

public class AccountPreferentialGiftPackModel : IComparable<AccountPreferentialGiftPackModel>
{
    public int id;
    public string? name;
    public int productId;
    public string? imageUrl;
    public List<PreferentialGiftPackDetailConfigModel>? rewardConfig;
    public int showTime, dayNum, discount;
    public bool isDaily;
    public int limitNum, sort, version;
    public string? effectiveTime, expireTime;
    public long effectiveTimeSpan, expireTimeSpan;
    public int buyNum;

    public bool IsValid => MessageHost.ServerSeconds is var now && effectiveTimeSpan <= now && now <= expireTimeSpan;

    public int leftNum => limitNum == 0 ? 1 : limitNum - buyNum;

    public bool IsActive => IsValid && leftNum > 0;

    public int CompareTo(AccountPreferentialGiftPackModel? other) => sort.CompareTo(other?.sort);
}

public class AccountSkinGiftPackModel
{
    public int id;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
    public List<SkinGiftPackInfoModel>? infoModels;
}

public class ChatRoomGiftPackConfigModel
{
    public int id;
    public string? name;
    public int productId, rewardType, rewardCount;
    public List<ChatRoomGiftPackDetailConfigModel>? rewardConfig;
    public bool isDefault;
    public int sort, version;
    public string? effectiveTime, expireTime;
    public long effectiveTimeSpan, expireTimeSpan;
    public int lotteryCount, giftPackType;
}

public class ChatRoomGiftPackDetailConfigModel
{
    public int propId, propType, rewardCount;
    public string? propImageUrl;
    public int sort;
}

public class GiftPackDetailConfigModel { public int rewardType, rewardKey, propType, rewardValue; }


/// <summary>What an event shows when it begins, in one language.</summary>
public class ActivityPopupImageUrl
{
    public int LanguageId;
    public string? ImageUrl, TitleUrl;
}

public class GiftPackInfoModel
{
    public int id;
    public string? name, title;
    public int productId;
    public List<GiftPackDetailConfigModel>? detailConfig;
    public string? imageUrl;
    public int spentType;
    public double spentAmount;
    public int limitNum, tag, sort, receiveNum;
    public bool canBuy;
}

public class GiftPackRewardModel
{
    public List<GiftPackDetailConfigModel>? rewardModels;
    public int limitNum, receiveNum;
    public bool canBuy;
}

public class PreferentialGiftPackDetailConfigModel
{
    public int rewardType, rewardKey, propType, rewardValue;
    public string? rewardUrl;
    public bool isFocus;
    public int sort, skipSort, coinType;
    public long coin;
}

public class SkinGiftPackConfigModel
{
    public int id, packNo;
    public bool isShowEnter;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
}

public class SkinGiftPackDetailModel
{
    public int skinId, fragmentCount;
    public string? fragmentImageUrl;
    public int skinQuality, skinType, sort;
}

public class SkinGiftPackInfoModel
{
    public int id, packId, productId, choiceNum, spentType;
    public double spentAmount;
    public int sort, version;
    public bool isDaily;
    public int limitNum, buyNum;
    public bool canBuy;
    public List<SkinGiftPackDetailModel>? detailConfig;
}

public class SkinGiftPackRewardModel
{
    public List<RewardResultModel>? rewardModels;
    public long buyNum;
    public bool canBuy;
}

public class GiftPackInfoParamModel { public string? version; public int giftPackType; }

public class GiftPackReceivedParamModel { public int giftPackId; public string? uuId; }

public class SkinGiftPackReceivedParamModel { public int activityId, giftPackId; public List<int>? skinIds; }
