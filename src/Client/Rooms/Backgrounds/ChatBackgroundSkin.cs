using Vorna;
using Web;

namespace ChatRoom;

/// <summary>A background in the shop.</summary>
public sealed class ChatBackgroundSkinGoods(RoomBackground data) : ISampleGoods, IDealAttribute
{
    /// <summary>The bundle with its picture has this number more.</summary>
    public const int BundleOffset = GoodsCatalogue.FirstBackground;

    public RoomBackground data { get; } = data;
    public int[] tags { get; } = [.. data.Label > 0 ? [data.Label] : (int[])[], .. data.TagResources ?? []];
    public long id => data.Id;
    public long bundleId => data.Id + BundleOffset;
    public string name => data.Name;
    public string desc => data.Desc;
    public string theme => data.Theme;
    public string jumpUrl => data.JumpUrl;
    public string url => data.Url;
    public string smallUrl => data.SmallUrl;
    public int label => data.Label;
    public int price => data.Price;
    public int discountPrice => data.PriceSale;
    public int payPrice => Math.Min(data.PriceSale, data.Price);
    public bool owned => data.Owned;
    public long usableTime => data.UsableTime;
    public long usableUntil => data.UsableUntil;
    public long availableUtil => data.AvailableUtil;
    public bool availableOverdue => availableUtil != 0 && availableUtil < TimeHelper.ServerSeconds;
    public SampleCurrencyBalanceType balnaceType => data.CurrencyType switch { 0 => SampleCurrencyBalanceType.Diamond, 1 => SampleCurrencyBalanceType.Coin, _ => SampleCurrencyBalanceType.Unknown };
    public bool isTimeLimit => usableTime != 0;
    public bool isBuyTimeLimit => availableUtil != 0;
    public bool isDeal => data.Available;
    public bool isFree => price == 0 || discountPrice == 0;
    public bool isDiscount => discountPrice < price;
    public bool isNoble => data.IsNoble > 0;
    public int needNobleLevel => data.NobleLevel;
    public bool isAnimation => data.Animation == 1;

    public bool MoneyEnough => balnaceType != SampleCurrencyBalanceType.Unknown && PlayerData.Inst.IsMoneyEnough(Money, payPrice);

    public MoneyType Money => balnaceType == SampleCurrencyBalanceType.Coin ? MoneyType.GOLD : MoneyType.DIAMOND;

    public string AvailableUtilString => availableUtil - TimeHelper.ServerSeconds is >= 1 and var left ? THelper.GetTimeStrig(left) : "Time Out";

    public string UsableTimeString => THelper.GetDaysString(usableTime);
}

/// <summary>A background that the player has.</summary>
public sealed class ChatBackgroundSkin(RoomBackground data)
{
    public RoomBackground data { get; } = data;
    public bool isLimit => data.UsableUntil != 0;
    public long bundleId => data.Id + ChatBackgroundSkinGoods.BundleOffset;
    public bool isRoyal => data.IsNoble == 1;
    public int royalLevel => data.NobleLevel;

    /// <summary>How long it can still be used; empty when that is over.</summary>
    public string UsableUntilString => data.UsableUntil - TimeHelper.ServerSeconds is >= 1 and var left ? THelper.MaxTimeType(left) : "";
}
