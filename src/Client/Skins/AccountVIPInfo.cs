using PelmarStore;
using VornaSwagger;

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
public sealed class AccountVIPInfo
{
    const int Highest = 3;

    /// <summary>Server seconds; not above 0 without a subscription.</summary>
    public long expireTimeSpan;

    public int vipId;

    /// <summary>The present of this period is taken.</summary>
    public bool isReceived = true;

    public int subscribeType;

    /// <summary>How much faster chests open.</summary>
    public double skinChestSpeed;

    public VIPLevel Level => IsInSubscibe() ? (VIPLevel)vipId : VIPLevel.None;

    public bool IsInSubscibe() => expireTimeSpan > 0 && expireTimeSpan > TimeHelper.ServerSeconds;

    public long GetSubscribeLeftTime() => expireTimeSpan - TimeHelper.ServerSeconds;

    /// <param name="model">Null for somebody who never had one.</param>
    public void Take(AccountVipModel? model) => (expireTimeSpan, vipId, isReceived, subscribeType, skinChestSpeed) =
        model == null ? (0, 0, true, 0, 0) : (model.expireTimeSpan, model.vipId, model.isReceived, model.subscribeType, model.skinChestSpeed);

    /// <param name="page">The level that the page is about.</param>
    public VIPState GetVIPState(VipType page)
    {
        if (!IsInSubscibe() || vipId == 0)
            return VIPState.CanBuy | VIPState.ScribeExpire | VIPState.CanSend;
        if (vipId is < 0 or > Highest)
            return VIPState.None;
        var running = VIPState.CantBuy | VIPState.InScribe;
        if ((int)page == vipId)
            return running | (isReceived ? VIPState.Received : VIPState.CanSend);
        if (page is VipType.Vip1 or VipType.Vip2 or VipType.Vip3 && (int)page > vipId)
            return VIPState.CanBuy | VIPState.InScribe | VIPState.CantSend;
        return running | VIPState.CantSend | (vipId == Highest || page is VipType.Vip1 or VipType.Vip2 ? VIPState.TooLow : VIPState.None);
    }
}
