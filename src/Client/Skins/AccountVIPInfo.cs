using NetDataParse;
using PelmarStore;

namespace Vorna;

/// <summary>What a player can do on the page of a VIP level.</summary>
[Flags]
public enum VIPState
{
    None = 0,
    CanBuy = 1,
    CantBuy = 2,
    InScribe = 4,
    ScribeExpire = 8,
    CanSend = 16,
    CantSend = 32,
    Received = 64,
    OtherPlatform = 128,

    /// <summary>He has a higher level.</summary>
    TooLow = 256,
}

/// <summary>The player's VIP subscription.</summary>
public sealed class AccountVIPInfo : BaseData
{
    const int Highest = 3;

    public readonly BoolData isVip = new();
    public readonly IntData vipId = new();
    public readonly StringData expireTime = new();

    /// <summary>Server seconds; not above 0 without a subscription.</summary>
    public readonly DoubleData expireTimeSpan = new(-1);

    /// <summary>The present of this period is taken.</summary>
    public readonly BoolData isReceived = new(true);

    public readonly IntData subscribeType = new();

    /// <summary>How much faster chests open.</summary>
    public readonly DoubleData skinChestSpeed = new();

    /// <summary>It goes on by itself after this month.</summary>
    public readonly BoolData isRenewing = new();

    public AccountVIPInfo()
    {
        RegisterNumber(nameof(isVip), isVip);
        RegisterNumber(nameof(vipId), vipId);
        RegisterNumber(nameof(expireTime), expireTime);
        RegisterNumber(nameof(expireTimeSpan), expireTimeSpan);
        RegisterNumber(nameof(isReceived), isReceived);
        RegisterNumber(nameof(subscribeType), subscribeType);
        RegisterNumber(nameof(skinChestSpeed), skinChestSpeed);
        RegisterNumber(nameof(isRenewing), isRenewing);
    }

    public VIPLevel Level => IsInSubscibe() ? (VIPLevel)vipId.Value : VIPLevel.None;

    public bool IsInSubscibe() => expireTimeSpan.Value > 0 && GetSubscribeLeftTime() > 0;

    public double GetSubscribeLeftTime() => expireTimeSpan.Value - TimeHelper.ServerSeconds;

    /// <param name="page">The level that the page is about.</param>
    public VIPState GetVIPState(VipType page)
    {
        if (!IsInSubscibe() || vipId.Value == 0)
            return VIPState.CanBuy | VIPState.ScribeExpire | VIPState.CanSend;
        if (vipId.Value is < 0 or > Highest)
            return VIPState.None;
        var running = VIPState.CantBuy | VIPState.InScribe;
        if ((int)page == vipId.Value)
            return running | (isReceived.Value ? VIPState.Received : VIPState.CanSend);
        if (page is VipType.Vip1 or VipType.Vip2 or VipType.Vip3 && (int)page > vipId.Value)
            return VIPState.CanBuy | VIPState.InScribe | VIPState.CantSend;
        return running | VIPState.CantSend | (vipId.Value == Highest || page is VipType.Vip1 or VipType.Vip2 ? VIPState.TooLow : VIPState.None);
    }
}
