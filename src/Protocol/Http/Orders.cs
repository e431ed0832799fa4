using System.Text.Json.Serialization;
using GameHall;

namespace VornaSwagger;

public class PreOrderModel { public long id; }

public class UserDto { public long userId, userIdx; public string? userName; }

public class DesSecretInfoV2Model { public string? paramString; }

/// <summary>A purchase that a store has taken the money for.</summary>
public abstract class PaidOrder
{
    public int productId, giftPackId, activityId;
    public long coinBoxId;
    public string? skinIds;
    public int productType, payType, spentType;
    public string? thirdPartyId, version;
    public int sourceType;
    public bool isUpgrade;
    public string? region, deviceId;
    public bool isNormalDev;
    public int replenishmentType;
    public bool isCheck;
    public long preOrderId;
    public string? purchaseToken;
    public int plateType;
}

public class GoogleOrderValidateV2ParamModel : PaidOrder;

public class HuaWeiOrderValidateV2ParamModel : PaidOrder;

public class HuaWeiSubscriptionValidateV2ParamModel : PaidOrder { public string? subscriptionId; }

public class IosOrderValidateV2ParamModel : PaidOrder { public string? receipt; }

public class PayOpsRequestDto
{
    public long currentTimeStamp, userId, userIdx;
    public int opsType;
    public string? orderTime, payTime;
    public int coinType;
    public double amount, count;
    public string? countryCode, orderNo;
    public int payType;
    public string? payOrder;
    public bool fIsTest;
}

// It also holds the goods record it was built from (goods), which is not sent; token, timeSpan and sign are overwritten
// by the request core.
public class PreOrderAddParamModel
{
    public string? token, timeSpan, sign;
    public int productId, activityId;
    public long giftId;
    public int giftIndex, productType, payType, spentType;
    public string? thirdPartyId;

    const int StoreOfThePlatform = 2;

    /// <summary>What is bought. Only its numbers are sent.</summary>
    [JsonIgnore]
    public Goods? goods;

    public PreOrderAddParamModel()
    {
    }

    public PreOrderAddParamModel(Goods? goods)
    {
        this.goods = goods;
        if (goods == null)
            return;
        productId = goods.Id;
        thirdPartyId = goods.GetProductID();
        productType = (int)goods.Type;
        payType = StoreOfThePlatform;
        spentType = (int)goods.SpentType;
    }
}

public class UserRequestDto { public long currentTimeStamp, userIdx; }
