using System.Text.Json.Serialization;
using GameHall;

namespace VornaSwagger;

public partial class PreOrderAddParamModel
{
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
