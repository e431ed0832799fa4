using Net.Message;
using Net.Message.Handle;
using TravelFunGame;
using VornaSwagger;

namespace Vorna;

/// <summary>Everything that is sold on the journey: the store, the packs, and when a pack opens by itself.</summary>
public sealed partial class TravelPayLogic : SingletonTemplate<TravelPayLogic>, IBaseHandler
{
    const int ByDays = 0, EveryDay = 1;

    public readonly TravelShopList ShopList = new();
    public readonly TravelEnergyPacks EnergyPacks = new();
    public readonly TravelBannerPacks Banner = new();
    public readonly TravelGiftPacks GiftPacks = new();

    /// <summary>Packs that wait to open, the next one first.</summary>
    readonly List<PackPopInfo> PopSequence = [];

    readonly TravelPackPopCache PopHistory = new();
    GameDay energyDay;

    public DisplayConfig? DisplayConfig { get; private set; }

    /// <summary>The player has bought something since the energy ran out.</summary>
    public bool IsEnergyOutBuy { get; set; }

    protected override void Init() => RegisterSales();

    // The store

    public void RequestGoodsList(bool forceUpdate)
    {
        if (!ShopList.NeedUpdate && !forceUpdate)
            return;
        VornaSwaggerApi.TravelFunShopModels().Then(goods =>
        {
            ShopList.Value = goods?.GroupBy(static item => (TravelStoreType)item.type).ToDictionary(static page => page.Key, static page => page.ToList()) ?? [];
        });
    }

    public List<TravelFunShopModel>? GetGoodsList(TravelStoreType type) => ShopList.Value?.GetValueOrDefault(type);

    /// <summary>Whether there is more for whoever buys for the first time.</summary>
    public bool HasPayExtra(TravelStoreType type, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out TravelFunShopModel? goods) =>
        (goods = GetGoodsList(type)?.FindLast(static item => item.isFirst)) != null;

    /// <summary>There is one of each a day.</summary>
    public void RequestEnergyPacks(bool forceUpdate)
    {
        var day = TimeHelper.Today;
        if (!forceUpdate && EnergyPacks.Value != null && energyDay == day)
            return;
        VornaSwaggerApi.TravelFunPowerGiftPackModels().Then(packs => (energyDay, EnergyPacks.Value) = (day, packs));
    }

    public TravelFunGiftPackModel? FindEnergyPack(int mul) => EnergyPacks.Value?.Find(pack => pack.triggerMultiple == mul);

    // The packs

    static void SendMsg(MessageTypeV2 command, object message) => GatewayNet.Inst.SendMsg(command, message, Gateway.ServerTypeEnum.ServerTypeNone, 0);

    public void RequestBannerPacks() => SendMsg(MessageTypeV2.FindBannerGiftInfoCmd, new FindBannerGiftInfoRequest());

    public void RequestGiftPackInfo(long giftId) => SendMsg(MessageTypeV2.FindGiftInfoCmd, new FindGiftInfoRequest { giftKpId = giftId });

    /// <summary>The time of some packs begins when the player first sees them.</summary>
    public void RefreshStepPackTime(GiftInfo? giftInfo)
    {
        if (giftInfo is { NeedResetTime: true })
            SendMsg(MessageTypeV2.ResetTimeGiftCmd, new ResetTimeGiftRequest { giftKpId = giftInfo.giftKpId });
    }

    [GatewayMessageBody(MessageTypeV2.PushGiftInfoCmd, "packs")]
    void OnTravelGiftPackPush(PushGiftInfoResponse news)
    {
        var packs = GiftPacks.New();
        var isLogin = news.pushType == PushGiftInfoResponse.PushType.LoginPush;
        if (isLogin)
        {
            DisplayConfig = JsonText.Read<DisplayConfig>(news.displayConfig);
            packs.Clear();
            PopSequence.Clear();
        }
        foreach (var pack in news.giftInfoes.Where(static pack => pack.giftPackType is not (GiftPackType.NoneType or GiftPackType.BannerType)))
        {
            packs.RemoveAll(known => known.giftKpId == pack.giftKpId);
            packs.Add(pack);
            if (pack.giftPackType == GiftPackType.ActivityType)
                continue;
            if (!isLogin)
                AddPackPop(pack, TravelPopSeason.Unlock);
            else if (pack.PopConfig is { loginPop: true })
                AddPackPop(pack, TravelPopSeason.Login);
        }
        if (news.giftInfoes.Exists(static pack => pack.giftPackType == GiftPackType.BannerType))
            RequestBannerPacks();
        SortPops();
        packs.Sort();
    }

    [GatewayMessageBody(MessageTypeV2.FindBannerGiftInfoCmd, "packs of the store")]
    void OnBannerPackInfoRes(FindBannerGiftInfoResponse reply)
    {
        if (reply.Result != Common.OperateResult.Success)
            return;
        reply.giftInfoes.Sort();
        Banner.Value = reply.giftInfoes.Count > 0 ? [.. reply.giftInfoes] : null;
    }

    [GatewayMessageBody(MessageTypeV2.FindGiftInfoCmd, "a pack")]
    void OnTravelGiftPackInfoRes(FindGiftInfoResponse reply)
    {
        if (reply.Result == Common.OperateResult.Success && reply.giftInfo is { giftPackType: not (GiftPackType.NoneType or GiftPackType.BannerType) } pack)
            GiftPacks.UpdatePack(pack);
    }

    [GatewayMessageBody(MessageTypeV2.ResetTimeGiftCmd, "the time of a pack begins")]
    void OnRefreshStepPackTimeRes(ResetTimeGiftResponse reply)
    {
        if (reply.Result != Common.OperateResult.Success || GiftPacks.Value?.Find(pack => pack.giftKpId == reply.giftKpId) is not { } pack)
            return;
        (pack.endTime, pack.resetTime) = (reply.endTime, true);
        GiftPacks.UpdatePack(pack);
    }

    // Packs that open by themselves

    void SortPops()
    {
        var sorted = PopSequence.OrderBy(static pop => pop.Pack).ToList();
        PopSequence.Clear();
        PopSequence.AddRange(sorted);
    }

    void AddPackPop(GiftInfo pack, TravelPopSeason season)
    {
        if (DisplayConfig == null || PopSequence.Count >= DisplayConfig.PopCount || !pack.Active || UIDataMgr.PackUIMap.GetValueOrDefault(pack.giftPackType) is not { } window
            || season == TravelPopSeason.Login && !MayOpenAtLogin(pack) || season == TravelPopSeason.OutOfEnergy && OffersOfTheDay.HasSeen(window, pack.giftKpId))
            return;
        PopSequence.RemoveAll(pop => pop.PackId == pack.giftKpId);
        PopSequence.Add(new PackPopInfo(pack, season));
    }

    bool MayOpenAtLogin(GiftInfo pack)
    {
        if (pack.PopConfig is not { } rules)
            return false;
        var (today, days) = (PopHistory.TodayPopCount(pack.giftKpId), PopHistory.PopDays(pack.giftKpId));
        return rules.frequency switch
        {
            ByDays => days < rules.popDays || days == rules.popDays && today > 0 && today < rules.popCount,
            EveryDay => today < rules.popCount,
            _ => false,
        };
    }

    /// <summary>What helps whoever has run out of energy answers his tap. All others mind what has opened today, here or in the hall. What is over goes.</summary>
    PackPopInfo? FindNext()
    {
        PopSequence.RemoveAll(static pop => !pop.Pack.Active || pop is { PopSeason: not TravelPopSeason.OutOfEnergy, IsOffer: true } && !OffersOfTheDay.MayOffer(pop.Window, pop.PackId));
        return PopSequence.Find(static pop => pop.PopSeason == TravelPopSeason.OutOfEnergy || !OffersOfTheDay.LeavesInPeace);
    }

    /// <summary>Whether a pack may open by itself now.</summary>
    public bool CheckHasActivePack() => FindNext() != null;

    /// <summary>Opens the next pack that waits.</summary>
    /// <param name="callback">Runs when it is closed, or at once when there is none.</param>
    public bool PopPack(Action? callback = null)
    {
        if (FindNext() is { } pop)
        {
            PopSequence.Remove(pop);
            if (pop.PopSeason is TravelPopSeason.Login or TravelPopSeason.Unlock)
                PopHistory.Pop(pop.PackId);
            OffersOfTheDay.RememberInvitation();
            if (pop.IsOffer)
                OffersOfTheDay.RememberOffer(pop.Window, pop.PackId);
            pop.CloseAction = callback;
            UIManager.Inst.ShowUIForms(pop.Window.With(pop));
            return true;
        }
        callback?.Invoke();
        return false;
    }

    public void ClearPack()
    {
        GiftPacks.New().Clear();
        PopSequence.Clear();
    }

    /// <summary>The energy has run out: what may be offered then, and he hasn't seen yet, waits from now on.</summary>
    /// <returns>Whether a window has opened that calls back when it is closed.</returns>
    public bool OutOfEnergyAction(Action? callback)
    {
        IsEnergyOutBuy = false;
        RequestEnergyPacks(false);
        PopSequence.Clear();
        foreach (var pack in GiftPacks.Value?.Where(static pack => pack.PopConfig is { powerLowerPop: true }) ?? [])
            AddPackPop(pack, TravelPopSeason.OutOfEnergy);
        SortPops();
        if (FindEnergyPack(VornaTravelLogic.Inst.LogicData.CurrentRate) is not { } energy)
            return false;
        energy.CloseCallback = callback;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIEnergyPack, energy);
        return true;
    }
}
