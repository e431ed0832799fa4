using Vorna.Engine;
using Vorna.Promise;
using VornaSwagger;

namespace Vorna;

/// <summary>The pack for newcomers: its price, what it brings at once, and what on the days that follow.</summary>
public sealed class NewplayerPackWidget : BaseBehaviour
{
    const float TipTime = 5;
    const int SecondsOfDay = 86_400;

    [Bind] readonly RawImage background = null!;
    [Bind] readonly HeadInfo topReward = null!;
    [Bind] readonly Image topRewardIcon = null!;
    [Bind] readonly Node topCollected = null!;
    [Bind] readonly Button btnTopTip = null!;
    [Bind] readonly Node rewardLayout = null!;
    [Bind] readonly Text clock = null!;
    [Bind("worth/value")] readonly Text txtValue = null!;
    [Bind] readonly Button btnPurchase = null!;
    [Bind] readonly Text txtPrice = null!;
    [Bind] readonly Node nodeTip = null!;
    [Bind] readonly Text txtTip = null!;
    [Bind] readonly Button btnTipJump = null!;

    AccountSigninGiftPackModel? newplayerPackInfo;
    bool isInStore;

    StoreItem? goods => StoreLogic.Inst.GetStoreItem(newplayerPackInfo?.productId);

    protected override void OnCreated()
    {
        Bind(btnPurchase, OnClickPurchase);
        Bind(btnTopTip, () => OnClickTip((LocalAssetType)(newplayerPackInfo?.rewardConfig?.rewardType ?? 0), newplayerPackInfo?.rewardConfig?.rewardId ?? 0));
    }

    protected override void OnEnabled()
    {
        nodeTip.SetActive(false);
        Hear(EventEnum.IapUpdate, UpdatePrice);
        Hear<AccountSigninGiftPackRewardModel?>(VornaSwaggerProtocal.AccountSigninGiftPackReceived, OnReqPackSignRes);
        Hear(EventEnum.TIMEPASS, CheckTimeSpan);
    }

    public void Display(AccountSigninGiftPackModel pack, bool isInStore)
    {
        (newplayerPackInfo, this.isInStore) = (pack, isInStore);
        var picture = pack.languageConfig?.Find(static config => config.languageId == LanguageManager.Inst.LangID)?.backgroundImageUrl;
        background.LoadUrl(picture);
        ShowTopReward(pack.rewardConfig);
        btnPurchase.Node.SetActive(!pack.isBuy);
        topCollected.SetActive(pack.isBuy);
        txtValue.Content = $"{pack.discount}%";
        UpdatePrice();
        UpdateTimebackward();
        UpdateDayRewards();
    }

    /// <summary>A frame is tried on at once.</summary>
    void ShowTopReward(SigninGiftPackRewardConfigModel? reward)
    {
        var isFrame = reward?.rewardType == (int)LocalAssetType.HeadFrame;
        topReward.Node.SetActive(isFrame);
        topRewardIcon.Hide();
        btnTopTip.Node.SetActive(NeedsTip(reward?.rewardType));
        if (isFrame)
            topReward.ShowMe(reward!.rewardId);
        else if (reward != null)
            topRewardIcon.LoadRewardIcon(reward.rewardImgUrl, (LocalAssetType)reward.rewardType);
    }

    public static bool NeedsTip(int? type) => RewardKind.Of((LocalAssetType)(type ?? 0)).Tip != null;

    void UpdatePrice() => txtPrice.Content = goods?.GetPrice() ?? "";

    // The time

    void CheckTimeSpan()
    {
        if (newplayerPackInfo is not { NewEndTimeSpan: > 0 and var end } pack)
            return;
        UpdateTimebackward();
        if (TimeHelper.ServerSeconds < end || end == pack.endTimeSpan)
            return;
        pack.nextReceiveTimeSpan = TimeHelper.Today.Next.Start.ToUnixTimeSeconds();
        if (isInStore)
            StoreLogic.Inst.RequestStoreActivity(true);
        else
            StoreLogic.Inst.RequestUpdateNewplayerPacks();
    }

    void UpdateTimebackward()
    {
        var pack = newplayerPackInfo!;
        // Nothing is left to wait for.
        clock.Node.Parent!.SetActive(!pack.IsAllRecieve);
        if (pack.IsAllRecieve)
        {
            clock.Content = "";
            return;
        }
        var text = pack.IsAllUnlock ? "newplayerpack_unlockall_f" : pack.isBuy ? "newplayerpack_purchased_time_f" : "newplayerpack_not_purchase_time_f";
        var end = pack.NewEndTimeSpan;
        if (!pack.isBuy && end <= TimeHelper.ServerSeconds)
        {
            clock.Content = LocalizationManager.GetLocalizationData("expired");
            return;
        }
        clock.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData(text),
            end - TimeHelper.ServerSeconds > SecondsOfDay ? TimeHelper.Timebackward(end, false, true) : TimeHelper.ConvertTimeStampToTimeSpan(end, "", true));
    }

    // The days

    void UpdateDayRewards() => rewardLayout.ShowRows(newplayerPackInfo!.dayRewardConfig ?? [],
        (row, day) => row.GetComponent<NewplayerPackDay>()!.Show(day, () => StoreLogic.Inst.RequestNewplayerPackSign(newplayerPackInfo.packId, day.dayNum), OnClickTip));

    void OnReqPackSignRes(AccountSigninGiftPackRewardModel? reply)
    {
        if (newplayerPackInfo == null || reply?.packId != newplayerPackInfo.packId)
            return;
        if (newplayerPackInfo.dayRewardConfig?.Find(day => day.dayNum == reply.dayNum) is { } day)
            (day.canReceive, day.isReceived) = (false, true);
        UpdateDayRewards();
        UpdateTimebackward();
    }

    void OnClickPurchase() =>
        IapLogic.Inst.StartPayOrder(new PreOrderAddParamModel(goods?.goods) { giftId = newplayerPackInfo?.packId ?? 0 });

    /// <summary>Tells what a reward is for. In the shop a tap on the words leads there.</summary>
    void OnClickTip(LocalAssetType type, int id)
    {
        if (RewardKind.Of(type).Tip is not { } tip)
            return;
        WindowMotion.ShowFor(TipTime, nodeTip, nodeTip);
        var way = isInStore ? RewardWays.Of(type, id) : null;
        var text = LocalizationManager.GetLocalizationData(tip);
        txtTip.Content = way == null ? text : $"{text}\n{LocalizationManager.GetLocalizationData("newplayerpack_tip_jump")}";
        Bind(btnTipJump, () =>
        {
            WindowMotion.Show(nodeTip, false);
            way?.Invoke();
        }, true);
    }
}

/// <summary>What one of the days brings.</summary>
public sealed class NewplayerPackDay : BaseBehaviour
{
    [Bind] readonly Text day = null!;
    [Bind] readonly Node layout = null!;
    [Bind] readonly Node @lock = null!;
    [Bind] readonly Node collected = null!;
    [Bind] readonly Button btn_collect = null!;

    public void Show(SigninGiftPackDayRewardConfigModel config, Func<Promise<AccountSigninGiftPackRewardModel?, Exception>> collect, Action<LocalAssetType, int> tip)
    {
        day.Content = $"{config.dayNum}";
        @lock.SetActive(config is { canReceive: false, isReceived: false });
        collected.SetActive(config.isReceived);
        btn_collect.Node.SetActive(config is { canReceive: true, isReceived: false });
        Bind(btn_collect, () => collect().Finally(btn_collect.AwaitAnswer()), true);
        layout.ShowRows(config.rewardConfig ?? [], (cell, reward) =>
        {
            cell.GetComponent<RewardWidget>()!.Load(reward.rewardImgUrl, (LocalAssetType)reward.rewardType, reward.propType, reward.rewardCount);
            var button = cell.GetComponent<Button>()!;
            button.Interactable = NewplayerPackWidget.NeedsTip(reward.rewardType);
            Bind(button, () => tip((LocalAssetType)reward.rewardType, reward.rewardId), true);
        });
    }
}

/// <summary>The same pack as a page of the shop.</summary>
public sealed class StoreActivityPackWidget : Component
{
    const int Newplayer = 1;

    [Bind] readonly NewplayerPackWidget newplayer_pack_body = null!;

    public void Display(AccountShopActivityModel activity)
    {
        if (activity is { type: Newplayer, PackInfo: { } pack })
            newplayer_pack_body.Display(pack, true);
    }
}

/// <summary>The pack for newcomers in a window of its own, which can be asked not to come again today.</summary>
public sealed class UINewPlayerPack : PopupUIBase, IOpensWith<AccountSigninGiftPackModel?>
{
    [Bind] readonly NewplayerPackWidget newplayer_pack_body = null!;
    [Bind] readonly Node DontPromptAgain = null!;
    [Bind("DontPromptAgain/Toggle")] readonly Toggle dontPopToday = null!;

    AccountSigninGiftPackModel? newplayerPackInfo;

    protected override void InitComponent() => Bind(dontPopToday, on => newplayerPackInfo?.DontPrompt(on));

    protected override void RegisterEvents()
    {
        Hear<List<AccountSigninGiftPackModel>?>(VornaSwaggerProtocal.AccountSigninGiftPackModels, reply => Show(reply?.Find(pack => pack.packId == newplayerPackInfo?.packId)));
        Hear<NewplayerPackPayRes?>(EventEnum.NewplayerPackPayRes, static _ => StoreLogic.Inst.RequestUpdateNewplayerPacks());
    }

    public void Display(AccountSigninGiftPackModel? arg) => Show(arg ?? StoreLogic.Inst.NewplayerPacks.Value?.FirstOrDefault());

    void Show(AccountSigninGiftPackModel? pack)
    {
        if (pack == null)
            return;
        newplayerPackInfo = pack;
        newplayer_pack_body.Display(pack, false);
        DontPromptAgain.SetActive(!pack.isBuy);
        dontPopToday.SetWithoutEvent(pack.IsOffToday);
    }
}
