using System.Numerics;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>What the player has of the money that the chosen gift costs. What comes in flies up first, then the sum changes.</summary>
public sealed class GiftMoneyDisplay : BaseBehaviour
{
    const float Flight = 1;

    /// <summary>Out of the sum, and no further than to what stands above it.</summary>
    static readonly Vector2 from = new(100, 38), to = new(100, 64);

    [Bind] readonly Image m_imgMoney = null!;
    [Bind] readonly Text m_txtMoney = null!;
    [Bind] readonly Text added = null!;

    bool m_isGold;
    bool isUpdateMoney = true;

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.moneyChanged, UpdateMoney);
        Hear(EventEnum.OnCurrentSelectGiftChanged, RefreshMoney);
        Hear(EventEnum.OnCurrentGiftTabTypeChanged, RefreshMoney);
        Hear(PlayerData.Inst.wallet.OnMoneyAdd, OnMoneyAdd);
        EndFlight();
        RefreshMoney();
    }

    void EndFlight()
    {
        added.Node.KillTweens();
        added.Node.SetActive(false);
        isUpdateMoney = true;
    }

    public void RefreshMoney()
    {
        var isGold = RoomGiftLogic.Inst.LogicData.GetCurTabSelProp() is { GiftType: 1 };
        if (isGold != m_isGold)
            EndFlight();
        m_isGold = isGold;
        m_imgMoney.Sprite = Pictures.Load(m_isGold ? "Textures/Look/coin" : "Textures/Look/gem");
        UpdateMoney(0, 0);
    }

    void UpdateMoney(long gold, long diamond)
    {
        if (isUpdateMoney)
            m_txtMoney.Content = Sum(m_isGold ? PlayerData.Inst.gold : PlayerData.Inst.diamond);
    }

    /// <summary>In full as long as there is room for it.</summary>
    internal static string Sum(long money) => money < 10_000_000 ? $"{money:N0}" : KestroHelper.OptimizeMoney(money);

    void OnMoneyAdd(SampleCurrencyBalanceType type, long amount)
    {
        if (type == SampleCurrencyBalanceType.Coin != m_isGold)
            return;
        isUpdateMoney = false;
        added.Content = $"+{amount:N0}";
        added.Node.SetActive(true);
        added.Node.AnchoredPosition = from;
        added.Node.MoveTo(to, Flight).With(Eases.OutCubic).Then(() =>
        {
            EndFlight();
            UpdateMoney(0, 0);
        });
    }
}

/// <summary>Two arrows that tell the order of the list with all gifts.</summary>
public sealed class GiftOrderNode : BaseBehaviour
{
    static readonly SkiaSharp.SKColor grayColor = SkiaSharp.SKColors.White.WithAlpha(0x73);

    [Bind] readonly Image ascendingImgae = null!;
    [Bind] readonly Image descendingImgae = null!;

    protected override void OnEnabled()
    {
        Hear(EventEnum.OnGiftOrderChanged, RefreshOrder);
        RefreshOrder();
    }

    void RefreshOrder()
    {
        var order = RoomGiftLogic.Inst.LogicData.orderType;
        ascendingImgae.Color = order == GiftOrderType.Ascending ? SkiaSharp.SKColors.White : grayColor;
        descendingImgae.Color = order == GiftOrderType.Descending ? SkiaSharp.SKColors.White : grayColor;
    }
}

/// <summary>The gift is for higher levels of the club; a tap says how to get there.</summary>
public sealed class NotSendTipsNode : Component
{
    [Bind] readonly Button clubLevelDeficiency = null!;
    [Bind] readonly Node clubLevelTips = null!;

    protected override void OnCreated() => clubLevelDeficiency.onClick.Add(() =>
    {
        clubLevelTips.SetActive(true);
        TrackEventManager.TagExpo("3000083", "send_invalid_pop", "gift_shop");
    });

    protected override void OnDisabled() => clubLevelTips.SetActive(false);
}
