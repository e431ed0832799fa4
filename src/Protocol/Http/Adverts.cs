using Vorna;

namespace VornaSwagger;

public class AccountAdBannerModel { public List<AdBannerModel>? bannerModel; }

public class AccountAdFragmentRewardModel
{
    public int receiveNum, dailyNum;
    public bool isShow;
    public List<TreasureInfoModel>? rewardModels;
}

public class AccountAdGoldPopupModel { public long id; public int golds; public bool isShow; }

public class AccountAdShopModel { public bool canReceive; public List<AdShopConfigModel>? configModels; }

public class AccountAdShopNewModel : ICollectEntrance
{
    public bool canReceive;
    public List<AdShopConfigNewModel>? configModels;
    public bool homeSwitch;
    public int homeLevelLimit;
    public bool isDouble;
    public int doubleRewardMultiple;

    public int GetPriority() => 0;

    public bool CheckIsActive() => homeSwitch && MessageHost.OwnLevel() >= homeLevelLimit;

    public int GetSecondPriority() => 0;

    /// <summary>There is one entrance of this kind. It is made anew when it has to look different.</summary>
    public override int GetHashCode() => HashCode.Combine(isDouble, doubleRewardMultiple);
}

public class AccountAdUndoModel { public int adUndoNum; public bool isShow, isLimit, isDailyLimit; }

public class AdBannerModel { public int adBannerType; public bool isShow; }

public class AdConfigModel { public List<AdIdConfigModel>? adIdConfig; }

public class AdConfigNewModel { public List<AdIdConfigNewModel>? adIdConfig; }

public class AdIdConfigModel
{
    public int type;
    public string? shop, signIn, skinFragment, undo, chestSpeed, giftPack, chatRoom;
}

public class AdIdConfigNewModel { public int type, adType; public string? name, adId; }

public class AdShopConfigModel
{
    public int id, rewardType;
    public long rewardKey;
    public string? rewardUrl;
    public int rewardCount, propType, level;
    public bool isReceived;
}

public class AdShopConfigNewModel
{
    public int id;
    public List<AdShopRewardConfigModel>? rewardModels;
    public int level;
    public bool isReceived;
}

public class AdShopRewardConfigModel
{
    public int rewardType;
    public long rewardKey;
    public string? rewardUrl;
    public int rewardCount, propType;
}

public class AdConfigParamModel { public string? adId; }

public class AddAdFragmentRewardParamModel { public string? uuId; }

public class AddAdUndoParamModel { public string? uuId; }

public class AdGoldPopupRewardParamModel { public long id; public string? uuId; }

public class AdShopReceiveRewardParamModel { public string? uuId; }
