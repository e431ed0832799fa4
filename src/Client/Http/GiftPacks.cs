using System.Text.Json.Serialization;
using Vorna;

namespace VornaSwagger;

public partial class AccountShopGiftPackModel : IComparable<AccountShopGiftPackModel>
{
    const int Special = 1;
    const int Money = 1;
    const int Free = 3;

    public bool inDuration => TimeHelper.ServerSeconds < expireTimeSpan;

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

public partial class AccountLinkGiftPackModel : IComparable<AccountLinkGiftPackModel>, IStoreActivityPack
{
    const int Finished = 2;
    const int ToBuy = 0;

    public bool IsInTime => TimeHelper.IsTimeValid(beginTime, endTime, false);

    public bool CanBuy => status != Finished && giftPackLinkModels?.Exists(link => link.status == ToBuy) == true;

    public bool Active => IsInTime && CanBuy;

    public int GetPriority() => 1;

    public bool CheckIsActive() => IsInTime;

    public int GetSecondPriority() => sort;

    public long GetPackId() => configId;

    public int CompareTo(AccountLinkGiftPackModel? other) => configId.CompareTo(other?.configId);
}

public partial class AccountPreferentialGiftPackModel : IComparable<AccountPreferentialGiftPackModel>
{
    public bool IsValid => TimeHelper.ServerSeconds is var now && effectiveTimeSpan <= now && now <= expireTimeSpan;

    public int leftNum => limitNum == 0 ? 1 : limitNum - buyNum;

    public bool IsActive => IsValid && leftNum > 0;

    public int CompareTo(AccountPreferentialGiftPackModel? other) => sort.CompareTo(other?.sort);
}

public partial class TravelFunGiftPackModel
{
    /// <summary>Runs when the window of the pack closes.</summary>
    [JsonIgnore]
    public Action? CloseCallback;
}
