using Vorna;
using Vorna.Engine;
using VornaSwagger;

namespace PelmarStore;

/// <summary>The week card and the undo card.</summary>
public sealed class NodeCards : BaseBehaviour
{
    [Bind] readonly WeeklyCard weeklyCard = null!;
    [Bind] readonly UndoCard undoCard = null!;
    [Bind] readonly Node loading = null!;

    protected override void OnEnabled()
    {
        Hear<AccountUndocardModel?>(VornaSwaggerProtocal.AccountUndocard, card =>
        {
            loading.SetActive(false);
            undoCard.UpdateInfo(card);
        });
        Hear<AccountWeekcardModel?>(VornaSwaggerProtocal.AccountWeekcard, card =>
        {
            loading.SetActive(false);
            weeklyCard.UpdateInfo(card);
        });
        HearError(VornaSwaggerProtocal.AccountUndocard, _ => loading.SetActive(false));
        HearError(VornaSwaggerProtocal.AccountWeekcard, _ => loading.SetActive(false));
    }

    public void Display()
    {
        undoCard.UpdateInfo(StoreLogic.Inst.UndoCardInfo);
        weeklyCard.UpdateInfo(StoreLogic.Inst.WeeklyCardInfo);
        loading.SetActive(StoreLogic.Inst is { UndoCardInfo: null, WeeklyCardInfo: null });
        TrackEventManager.TagExpo("3000049", "Recharge_page_show_expo", "Recharge_page_show", "page_type", "5");
    }

    protected override void Ask()
    {
        StoreLogic.Inst.RequestUndoCardInfo(false);
        StoreLogic.Inst.RequestWeeklyCardInfo();
    }
}

/// <summary>Moves that can be taken back at the table.</summary>
public sealed class UndoCard : BaseBehaviour
{
    const int FewUndos = 4;
    const long LastMinutes = 600;

    [Bind("worth/value")] readonly Text value = null!;
    [Bind] readonly Text undos = null!;
    [Bind] readonly Text tip = null!;
    [Bind] readonly Text leftText = null!;
    [Bind] readonly Text price = null!;
    [Bind] readonly Button buy = null!;
    [Bind] readonly Button rule = null!;

    AccountUndocardModel? UndoCardInfo;

    StoreItem? storeItem => StoreLogic.Inst.GetStoreItem(UndoCardInfo?.configModel?.productId);

    protected override void OnCreated()
    {
        Bind(buy, OnClickPurchase);
        Bind(rule, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIRule, new LocalRuleInfo { TextContent = "undocard_rule_content" }));
    }

    protected override void OnEnabled()
    {
        Hear(EventEnum.IapUpdate, UpdatePrice);
        Hear(EventEnum.TIMEPASS, CheckTimeSpan);
    }

    public void UpdateInfo(AccountUndocardModel? model)
    {
        UndoCardInfo = model;
        WindowMotion.Show(Node, model is { Visible: true });
        if (model is not { infoModel: { } info, configModel: { } config })
            return;
        value.Content = $"{config.discount}%";
        var number = info.num < FewUndos ? $"<color=#FFE07A>{info.num}</color>" : $"{info.num}";
        undos.Content = model.Available ? TextFormat.Fill(LocalizationManager.GetLocalizationData("shop_n_of_m"), new Marked(number), info.totalNum)
            : TextFormat.Fill(LocalizationManager.GetLocalizationData("shop_n_undos"), config.undoNum);
        tip.Content = info.oweNum > 0 ? TextFormat.Fill(LocalizationManager.GetLocalizationData("undocard_debt_f"), info.oweNum)
            : model.Available ? LocalizationManager.GetLocalizationData("shop_undos_left") : TextFormat.Fill(LocalizationManager.GetLocalizationData("undocard_info"), config.effectiveTime);
        UpdatePrice();
        ShowLeft();
    }

    void UpdatePrice()
    {
        if (UndoCardInfo == null)
            return;
        buy.Interactable = !UndoCardInfo.Available && UndoCardInfo.LeftPurchaseTimes > 0;
        price.Content = UndoCardInfo.Available ? LocalizationManager.GetLocalizationData("purchased") : storeItem?.GetPrice() ?? "";
    }

    void CheckTimeSpan()
    {
        if (UndoCardInfo is not { infoModel: { num: > 0, endTimeSpan: > 0 } info })
            return;
        if (TimeHelper.ServerSeconds < info.endTimeSpan)
        {
            ShowLeft();
            return;
        }
        UpdateInfo(UndoCardInfo);
        info.num = 0;
        StoreLogic.Inst.RequestUndoCardInfo(false);
    }

    void ShowLeft()
    {
        if (UndoCardInfo is not { Available: true, infoModel: { } info })
        {
            leftText.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("purchase_limit_f"), UndoCardInfo?.LeftPurchaseTimes ?? 0);
            return;
        }
        var time = TimeHelper.Timebackward(info.endTimeSpan, false, true, "0");
        leftText.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("end_in_f"),
            info.endTimeSpan - TimeHelper.ServerSeconds < LastMinutes ? new Marked($"<color=#FFE07A>{time}</color>") : time);
    }

    void OnClickPurchase()
    {
        IapLogic.Inst.StartPayOrder(storeItem?.goods);
        TrackEventManager.TagClick("privileges", "privileges_UNDO_click", "100493");
    }
}

/// <summary>A gift on each day of a week.</summary>
public sealed class WeeklyCard : BaseBehaviour
{
    [Bind("worth/value")] readonly Text value = null!;
    [Bind] readonly Node rewards = null!;
    [Bind] readonly Node days = null!;
    [Bind] readonly Text collections = null!;
    [Bind] readonly Node running = null!;
    [Bind] readonly Text remaining = null!;
    [Bind] readonly Text expired = null!;
    [Bind] readonly Button buy = null!;
    [Bind] readonly Text price = null!;
    [Bind] readonly Button collect = null!;
    [Bind] readonly Button rule = null!;

    AccountWeekcardModel? weeklyCard;

    StoreItem? storeItem => StoreLogic.Inst.GetStoreItem(weeklyCard?.configModel?.productId);

    protected override void OnCreated()
    {
        Bind(buy, OnClickPurchase);
        Bind(collect, () => StoreLogic.Inst.RequestWeeklyCollect().Finally(collect.AwaitAnswer()));
        Bind(rule, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIRule, new LocalRuleInfo
        {
            TextContent = "weeklycard_rule_content",
            Values = [TimeHelper.OwnDateTime(TimeHelper.Today.Next.Start.ToUnixTimeSeconds(), "HH:mm")],
        }));
    }

    protected override void OnEnabled()
    {
        Hear(EventEnum.IapUpdate, () => price.Content = storeItem?.GetPrice() ?? "");
        Hear(EventEnum.TIMEPASS, CheckTimeSpan);
    }

    public void UpdateInfo(AccountWeekcardModel? model)
    {
        weeklyCard = model;
        WindowMotion.Show(Node, model is { Visible: true });
        if (model is not { infoModel: { } info, configModel: { } config })
            return;
        price.Content = storeItem?.GetPrice() ?? "";
        value.Content = $"{config.discount}%";
        buy.Node.SetActive(!model.Purchased);
        collect.Node.SetActive(model is { Purchased: true, AllCollected: false });
        collect.Interactable = !model.Collected;
        expired.Node.SetActive(model.AllCollected);
        running.SetActive(model is { Purchased: true, AllCollected: false });
        collections.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData(model.Purchased ? "collected_f" : "shop_n_days"), model.Purchased ? info.num : info.totalNum, info.totalNum);
        days.ShowRows([.. Enumerable.Range(0, info.totalNum)], (dot, day) => dot.GetComponent<Image>()!.Fill = day < info.num ? "saffron" : "#FFFFFF33");
        rewards.ShowRows(config.rewardConfig ?? [], static (cell, reward) =>
            cell.GetComponent<RewardWidget>()!.Offer(reward.rewardImgUrl, (LocalAssetType)reward.rewardType, reward.rewardId, reward.propType, reward.rewardCount));
        ShowRemaining();
    }

    void CheckTimeSpan()
    {
        if (weeklyCard is not { Purchased: true, AllCollected: false, infoModel: { } info })
            return;
        ShowRemaining();
        if (TimeHelper.ServerSeconds < info.refreshTimeSpan)
            return;
        info.refreshTimeSpan = TimeHelper.Today.Next.Start.ToUnixTimeSeconds();
        StoreLogic.Inst.RequestWeeklyCardInfo();
    }

    void ShowRemaining()
    {
        if (weeklyCard is not { Purchased: true, infoModel: { } info })
            return;
        var hasNext = info.isReceived && info.refreshTimeSpan < info.endTimeSpan;
        var (text, end) = hasNext ? ("weeklycard_next_collect_time_f", info.refreshTimeSpan) : ("shop_time_left_f", info.endTimeSpan);
        remaining.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData(text), TimeHelper.Timebackward(end, false, true, "0"));
    }

    void OnClickPurchase()
    {
        IapLogic.Inst.StartPayOrder(storeItem?.goods);
        TrackEventManager.TagClick("privileges", "privileges_week_click", "100492");
    }
}
