using System.Text.Json.Serialization;

namespace VornaSwagger;

public class TravelFunGiftPackImageModel { public List<string>? imageModels; }

// Besides these members it has a callback slot CloseCallback that the travel game fills before it shows the pack; the
// slot is not part of the JSON.
public class TravelFunGiftPackModel
{
    public long id;
    public int triggerMultiple, productId, powerCount;

    /// <summary>Runs when the window of the pack closes.</summary>
    [JsonIgnore]
    public Action? CloseCallback;
}

public class TravelFunOrderRewardModel
{
    public long giftPackId;
    public int giftPackConfigId, giftLinkId, buyCount;
    public List<TravelFunRewardResultModel>? rewardModels;
}

public class TravelFunShopModel
{
    public int id, type, productID;
    public long count;
    public bool isFirst;
    public long firstCount;
    public int sort;
}

public class TravelFunGiftLinkReceiveParamModel { public long giftId; public int giftLinkId; }

public class TravelFunGiftPackReceiveParamModel { public long giftId; }
