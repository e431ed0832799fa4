using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The royal levels, a page each, and how much time is left for this month's riches.</summary>
public sealed class NodeRoyal : BaseBehaviour
{
    const float SnapTime = 0.05f;

    [Bind] readonly List loopView = null!;
    [Bind] readonly Node nodeSettleTime = null!;
    [Bind] readonly Text txtSettleTime = null!;
    [Bind] readonly Button btnExchangeShop = null!;
    [Bind] readonly Button btnHistory = null!;
    [Bind] readonly Button btnRule = null!;
    [Bind] readonly Button btnLeft = null!;
    [Bind] readonly Button btnRight = null!;
    [Bind] readonly Text coins = null!;

    int pageIndex;

    /// <summary>The level whose page was asked for, before the levels were known.</summary>
    int wanted;

    /// <summary>The player's own level when the page was shown.</summary>
    int? shownLevel;

    static AccountNobleModel? Info => StoreLogic.Inst.RoyalInfo;

    static int Count => Info?.configModel?.Count ?? 0;

    protected override void OnCreated()
    {
        (loopView.Snap, loopView.SnapDamping) = (true, SnapTime);
        loopView.onNearestChanged.Add(item => ShowArrows(item.Index));
        loopView.Rows(static () => Enumerable.Range(0, Count).ToArray(), static place => place, static (RoyalPage page, int place) => page.UpdateInfo(place));
        Bind(btnLeft, () => loopView.SnapTo(loopView.GoalIndex - 1));
        Bind(btnRight, () => loopView.SnapTo(loopView.GoalIndex + 1));
        Bind(btnHistory, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIRoyalHistory));
        Bind(btnRule, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.Royal)));
        Bind(btnExchangeShop, static () =>
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIExchangeStore);
            TrackEventManager.TagClick("noble", "into_click", "100548");
        });
    }

    protected override void OnEnabled()
    {
        Hear<AccountNobleModel?>(VornaSwaggerProtocal.AccountNoble, _ => Refresh());
        Hear<AccountNobleExchangeItemListModel?>(VornaSwaggerProtocal.GetNobleExchangeItem, reply => ShowCoins(reply?.nobleCoin ?? 0));
        Hear(EventEnum.TIMEPASS, RefreshTimeInfo);
    }

    protected override void Ask() => StoreLogic.Inst.RequestRoyalInfo(false);

    /// <param name="royalLevel">Below 1 for the player's own.</param>
    public void Display(int royalLevel)
    {
        wanted = royalLevel;
        ShowWanted();
        Refresh();
        TrackEventManager.TagExpo("3000049", "Recharge_page_show_expo", "Recharge_page_show", "page_type", "7");
        NewModuelLogic.Inst.RequestRemindNewModuel(GameHall.AccountAnimationType.RoyalOpenAnimation);
    }

    void ShowWanted()
    {
        shownLevel = Info?.level;
        var level = wanted >= 1 ? wanted : Info?.level ?? 0;
        // It begins with the first page, which counts as turned to.
        loopView.Refresh(fromTop: true);
        pageIndex = Math.Max(0, Info?.configModel?.FindIndex(config => config.level == level) ?? 0);
        loopView.MoveTo(pageIndex);
    }

    void Refresh()
    {
        if (loopView.Count == Count && shownLevel == Info?.level)
            loopView.Refresh();
        else
            ShowWanted();
        ShowArrows(pageIndex);
        ShowCoins(Info?.nobleCurrency ?? 0);
        RefreshTimeInfo();
    }

    void ShowCoins(long count) => coins.Content = count.ToString("N0", CultureInfo.InvariantCulture);

    void ShowArrows(int index)
    {
        pageIndex = index;
        btnLeft.Node.SetActive(Count > 1 && index > 0);
        btnRight.Node.SetActive(index < Count - 1);
    }

    void RefreshTimeInfo()
    {
        nodeSettleTime.SetActive(Info is { wealthNum: > 0 });
        if (Info is not { wealthNum: > 0 } info)
            return;
        var isRunning = TimeHelper.ServerSeconds < info.expireTimeSpan;
        txtSettleTime.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("settle_time_f"),
            isRunning ? TimeHelper.Timebackward(info.expireTimeSpan, false, true, "0") : "00:00");
        if (!isRunning)
            AskSoon(static () =>
            {
                StoreLogic.Inst.RequestRoyalInfo(true);
                StoreLogic.Inst.RequestRoyalLevelNotice(false, false);
            });
    }
}
