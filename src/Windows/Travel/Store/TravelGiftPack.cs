using TravelFunGame;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A window that sells one pack: what is in it, how long it is there, how often it can still be had.</summary>
public abstract class TravelGiftPack : TravelPackBase, IOpensWith<PackPopInfo>
{
    const float Patience = 3;

    [Bind] readonly Node node = null!;
    [Bind] readonly Node loading = null!;
    [Bind] protected readonly Text title = null!;
    [Bind] readonly Text clock = null!;
    [Bind] readonly Node layout = null!;
    [Bind] readonly Button btn_purchase = null!;
    [Bind] readonly Text price = null!;
    [Bind] readonly Node diamond = null!;
    [Bind] readonly Text? txt_left_times = null;
    [Bind] readonly RawImage? Background = null;

    protected GiftInfo giftInfo = new();

    protected override (long Id, int Count) GetExposeInfo => (giftInfo.giftKpId, giftInfo.buyCount);

    protected virtual string PaidEvent => EventEnum.TravelPackPay;

    /// <summary>When the clock doesn't run yet.</summary>
    protected virtual bool HasClock => true;

    protected override void InitComponent() => Bind(btn_purchase, OnClickPurchase);

    protected override void RegisterEvents()
    {
        Hear(EventEnum.IapUpdate, UpdatePrice);
        Hear<FindGiftInfoResponse>(MessageTypeV2.FindGiftInfoCmd, GiftPackRes);
        Hear<TravelPackPayRes?>(PaidEvent, paid => Count(paid?.giftPackId, giftInfo.buyCount + 1));
        Hear<TravelFunOrderRewardModel?>(VornaSwaggerProtocal.TravelFunGiftPackReceived, taken => Count(taken?.giftPackId, taken?.buyCount ?? 0));
        EachSecond(UpdateBackward);
    }

    public virtual void Display(PackPopInfo pop)
    {
        giftInfo = pop.Pack;
        Open(pop.PopSeason, pop.CloseAction);
        UpdateUI(giftInfo);
        LoadPicture(giftInfo.ImageUrls?.bottomImageUrl);
    }

    /// <summary>A pack with a picture of its own appears with it, but nobody waits for it for long.</summary>
    void LoadPicture(string? url)
    {
        Background.SetActiveUI(false);
        var waits = Background != null && !string.IsNullOrEmpty(url);
        Ready(!waits);
        if (!waits)
            return;
        After(Patience, () => Ready(true), nameof(Ready));
        PictureDownloader.Inst.GetRes(url, ResEnum.Banner, Background!, picture =>
        {
            Background!.Texture = picture.texture;
            Background.Node.SetActive(true);
            Ready(true);
        }, () => Ready(true));

        void Ready(bool isReady)
        {
            node.SetActive(isReady);
            loading.SetActive(!isReady);
        }
    }

    protected virtual void UpdateUI(GiftInfo info)
    {
        giftInfo = info;
        title.Content = info.Title;
        UpdatePrice();
        UpdateBackward();
        txt_left_times?.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("pay_available_format"), info.LeftTimes, info.maxBuyCount);
        var rewards = info.Rewards ?? [];
        layout.ShowRows(rewards, (card, reward) => card.GetComponent<TravelPackReward>()!.Show(reward, () => TravelSellingPoints.ClickPackDetailView($"{info.giftKpId}")));
    }

    void UpdatePrice()
    {
        price.Content = giftInfo.Price;
        diamond.SetActive(giftInfo.PayType == TravelPayType.Diamond);
        btn_purchase.GetComponent<Image>()!.Style = giftInfo.PayType == TravelPayType.Diamond ? "btn saffron" : "btn green";
    }

    protected virtual void UpdateBackward()
    {
        var pill = clock.Node.Parent!;
        if (!HasClock)
        {
            pill.SetActive(false);
            return;
        }
        clock.Content = giftInfo.IsInTime ? TextFormat.Fill(LocalizationManager.GetLocalizationData("time_remaining_format"), TimeHelper.Timebackward(giftInfo.endTime, true, true, ""))
            : LocalizationManager.GetLocalizationData("expired");
        WindowMotion.Show(pill, true);
    }

    void GiftPackRes(FindGiftInfoResponse reply)
    {
        if (reply.giftInfo is { } fresh && fresh.giftKpId == giftInfo.giftKpId)
            UpdateUI(fresh);
    }

    void Count(long? pack, int bought)
    {
        if (pack != giftInfo.giftKpId)
            return;
        giftInfo.buyCount = bought;
        if (giftInfo.LeftTimes <= 0)
            CloseUIForm();
        else
            UpdateUI(giftInfo);
    }

    void OnClickPurchase() => giftInfo.Buy(() => TravelPayLogic.Inst.RequestGiftPackInfo(giftInfo.giftKpId), GetClickBuyDuration);
}

/// <summary>A pack for some hours.</summary>
public sealed class UITravelPack : TravelGiftPack;

/// <summary>The pack of a stop.</summary>
public sealed class UITravelSpotPack : TravelGiftPack
{
    [Bind] readonly TravelSight sight = null!;

    protected override string PaidEvent => EventEnum.TravelSpotPackPay;

    protected override (long Id, int Count) GetExposeInfo => (giftInfo.giftKpId, 1);

    protected override void UpdateUI(GiftInfo info)
    {
        base.UpdateUI(info);
        sight.Show(TravelPlaces.Named(info.extendData));
    }

    protected override void UpdateBackward()
    {
        base.UpdateBackward();
        if (Node.ActiveInHierarchy && !giftInfo.IsInTime)
            CloseUIForm();
    }
}

/// <summary>A pack that helps in a contest. Its time begins when the player first sees it.</summary>
public sealed class UITravelStepPack : TravelGiftPack
{
    protected override bool HasClock => !giftInfo.NeedResetTime;

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear<ResetTimeGiftResponse>(MessageTypeV2.ResetTimeGiftCmd, _ => UpdateBackward());
    }

    public override void Display(PackPopInfo pop)
    {
        base.Display(pop);
        TravelPayLogic.Inst.RefreshStepPackTime(giftInfo);
    }
}
