using Vorna.Promise;
using VornaSwagger;

namespace Vorna;

// What the player has in the shop: cards, packs and offers. Windows hear each answer as the event of its path.
public sealed partial class StoreLogic
{
    const int LinkPackPause = 301;
    const int Money = 3;

    /// <summary>The kinds of activities that this client can show.</summary>
    enum StoreActivityType
    {
        Newplayer = 1,
        HallLinkPack = 2,
    }

    readonly HashSet<string> NewplayerPackPopHash = [];

    /// <summary>When all of them were last asked for, in server seconds.</summary>
    readonly OfPlayer<long> linkPacksAsked = new(static _ => 0);

    readonly OfPlayer<AccountWeekcardModel?> weeklyCard = new(static _ => null);

    readonly OfPlayer<AccountUndocardModel?> undoCard = new(static _ => null);

    public AccountWeekcardModel? WeeklyCardInfo => weeklyCard.Value;

    public AccountUndocardModel? UndoCardInfo => undoCard.Value;

    public StorePacks Packs { get; } = new();

    public NewplayerPacks NewplayerPacks { get; } = new();

    public StoreActivityPacks StoreActivityPacks { get; } = new();

    public StoreGamblingPacks StoreGamblingPacks { get; } = new();

    public GiftLinkPacks LinkPacks { get; } = new();

    // Cards

    /// <param name="isCheckPop">Whether the card may be offered in a window of its own.</param>
    public void RequestUndoCardInfo(bool isCheckPop) => VornaSwaggerApi.AccountUndocard().Then(reply =>
    {
        undoCard.Value = reply;
        if (isCheckPop && reply is { CanPop: true } && UndoCardPurchaseLogic.Inst.CheckIsNeedPopUndoCardPurchase())
            UIManager.Inst.AddLoginPopList(UIDataMgr.UIUndoCardPurchase.With(reply), PopIndex.UndoCardPurchase, null, true, () => UndoCardInfo is { CanPop: true });
    });

    public void RequestWeeklyCardInfo() => VornaSwaggerApi.AccountWeekcard().Then(card => weeklyCard.Value = card);

    public Promise<WeekcardRewardResultModel?, Exception> RequestWeeklyCollect() => VornaSwaggerApi.WeekcardRewardReceived().Then(reply =>
    {
        if (WeeklyCardInfo?.infoModel is { } info)
        {
            info.isReceived = true;
            info.num++;
            EventManager.Invoke(VornaSwaggerProtocal.AccountWeekcard, WeeklyCardInfo);
        }
        ShowRewards(reply?.rewardModels);
    });

    // Packs on the shelf

    public void RequestStoreGifts(bool forceUpdate)
    {
        if (!Packs.NeedUpdate && !forceUpdate)
            return;
        Packs.IsAwaited = Packs.Value == null;
        VornaSwaggerApi.AccountShopGiftPackModels(new()).Then(reply =>
        {
            Packs.Value = Sorted(reply);
            OffersOfTheDay.GreetWithSurprise();
        }).Finally(() =>
        {
            Packs.IsAwaited = false;
            UIManager.Inst.CheckPopList();
        });
    }

    static List<AccountShopGiftPackModel> Sorted(List<AccountShopGiftPackModel>? packs) => [.. (packs ?? []).Order()];

    public void RequestDailyDraw(long configId) => Claim(VornaSwaggerApi.AccountShopDailydraw(new() { configId = (int)configId }));

    /// <summary>Also for packs that cost nothing.</summary>
    public void RequestPayForDiamond(AccountShopGiftPackModel pack)
    {
        if (PlayerData.Inst.CostMoney(MoneyType.DIAMOND, pack.spentCount, LackCurrencyTip.Toast))
            Claim(VornaSwaggerApi.AccountShopGiftPackReceived(new() { packId = pack.packId }));
    }

    void Claim(Promise<AccountShopGiftPackRewardModel?> request)
    {
        UIManager.Inst.ShowShopLoading();
        request.Then(TakeGift).Finally(UIManager.Inst.HideShopLoading);
    }

    void TakeGift(AccountShopGiftPackRewardModel? reply)
    {
        if (reply == null)
            return;
        Packs.Value?.Find(pack => pack.packId == reply.packId)?.buyNum = reply.receiveNum;
        Packs.Value = Sorted(Packs.Value);
        ShowRewards(reply.rewardModels);
    }

    // The pack for newcomers, which pays out day by day

    public void RequestNewplayerPack(bool loginRequest, bool forceUpdate)
    {
        const string Path = VornaSwaggerProtocal.AccountSigninGiftPackModels;
        var isAsked = GameData.Inst.IsProtoRequestedToday(Path);
        if (!forceUpdate && isAsked && !NewplayerPacks.NeedUpdate)
            return;
        if (forceUpdate || !isAsked)
            NewplayerPackPopHash.Clear();
        GameData.Inst.ProtoRequestStart(Path);
        VornaSwaggerApi.AccountSigninGiftPackModels(new()).Then(reply =>
        {
            NewplayerPacks.Value = reply;
            if (loginRequest && reply != null)
                RoutineManager.WaitForSeconds(0, () => reply.ForEach(OfferNewplayerPack));
        });
    }

    void OfferNewplayerPack(AccountSigninGiftPackModel pack)
    {
        if (!pack.CanPop() || NewplayerPackPopHash.Contains(pack.CacheKey))
            return;
        UIManager.Inst.AddLoginPopList(UIDataMgr.UINewPlayerPack.With(pack), PopIndex.NewplayerPack, () =>
        {
            pack.Pop();
            NewplayerPackPopHash.Add(pack.CacheKey);
        }, canShow: () => pack.isBuy || pack.endTimeSpan > TimeHelper.ServerSeconds && NewplayerPacks.Value?.Exists(now => now.packId == pack.packId && !now.isBuy) == true);
    }

    public void RequestUpdateNewplayerPacks() => VornaSwaggerApi.AccountSigninGiftPackModels(new()).Then(reply => NewplayerPacks.Value = reply);

    public Promise<AccountSigninGiftPackRewardModel?, Exception> RequestNewplayerPackSign(long packId, int dayNum) =>
        VornaSwaggerApi.AccountSigninGiftPackReceived(new() { packId = packId, dayNum = dayNum }).Then(reply =>
        {
            if (reply == null)
                return;
            MarkReceived(StoreActivityPacks.Value?.Find(activity => activity.id == reply.packId)?.PackInfo, reply.dayNum);
            MarkReceived(NewplayerPacks.Value?.Find(pack => pack.packId == reply.packId), dayNum);
            ShowRewards(reply.rewardModels);
        });

    static void MarkReceived(AccountSigninGiftPackModel? pack, int dayNum)
    {
        if (pack?.dayRewardConfig?.Find(day => day.dayNum == dayNum) is { } day)
            (day.canReceive, day.isReceived) = (false, true);
    }

    // Offers that are shown as events

    public void RequestStoreActivity(bool forceUpdate)
    {
        if (StoreActivityPacks.NeedUpdate || forceUpdate)
            VornaSwaggerApi.AccountShopActivityModels(new()).Then(reply =>
            {
                reply?.RemoveAll(static activity => !Enum.IsDefined((StoreActivityType)activity.type));
                StoreActivityPacks.Value = reply;
                StoreActivityPackCollectionLogic.Inst.AddStoreActivityPack(reply);
            });
    }

    public void RequestStoreGamblingPack(bool forceUpdate)
    {
        if (forceUpdate || StoreGamblingPacks.Value is not { Count: > 0 } || StoreGamblingPacks.NeedUpdate)
            VornaSwaggerApi.AccountCoinGiftPack(new() { giftPackType = 1 })
                .Then(reply => StoreGamblingPacks.Value = [.. (reply ?? []).OrderBy(static pack => pack.sort)]);
    }

    // Chains of packs

    /// <param name="configId">0 for all.</param>
    public void RequestHallLinkGiftPacks(long configId, bool force)
    {
        if (!force && TimeHelper.IsRecent(linkPacksAsked.Value, LinkPackPause) && GameDay.OfSeconds(linkPacksAsked.Value) == TimeHelper.Today)
            return;
        if (configId == 0)
            linkPacksAsked.Value = TimeHelper.ServerSeconds;
        VornaSwaggerApi.AccountLinkGiftPackModels(new() { giftPackId = (int)configId }).Then(TakeLinkPacks);
    }

    void TakeLinkPacks(AccountLinkGiftPackListModel? reply)
    {
        if (reply is { selectPackId: not 0 })
        {
            if (reply.list?.FirstOrDefault() is { } pack)
                LinkPacks.UpdatePack(pack);
            else
                LinkPacks.RemovePack(reply.selectPackId);
        }
        else
        {
            if (reply?.isHaveNew == 1)
                linkPacksAsked.Value = TimeHelper.ServerSeconds - LinkPackPause;
            LinkPacks.Value = reply?.list ?? [];
        }
        StoreActivityPackCollectionLogic.Inst.AddLinkPack(LinkPacks.Value);
    }

    public void RequestHallLinkPayFree(long giftId, long linkId)
    {
        UIManager.Inst.ShowShopLoading();
        VornaSwaggerApi.TravelFunGiftLinkReceived(new() { giftId = giftId, giftLinkId = (int)linkId }).Then(reply =>
        {
            if (reply == null)
                return;
            UpdateLinkPurchase(reply.giftPackConfigId, reply.giftLinkId);
            RequestHallLinkGiftPacks(reply.giftPackConfigId, true);
        }).Finally(UIManager.Inst.HideShopLoading);
    }

    public void UpdateLinkPurchase(long configId, long linkId) =>
        LinkPacks.GetPackByConfigId(configId)?.giftPackLinkModels?.Find(link => link.giftPackLinkConfigId == linkId)?.status = 1;
}
