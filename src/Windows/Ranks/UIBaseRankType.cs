using Game.Hall;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>The page of a ranking. It opens at once and is shown again when its list has come.</summary>
public abstract class UIBaseRankType : FixedUIBase, IOpensWith<RankPage>
{
    protected const int STAGE_NUM = 3;

    [Bind] readonly Button rule = null!;
    [Bind] readonly Text title = null!;
    [Bind] readonly Text m_panelPKText = null!;
    [Bind("time")] readonly Node timeNode = null!;
    [Bind] readonly Text m_timeText = null!;
    [Bind("podium/*")] readonly RankTop3Widget[] top3 = null!;
    [Bind] readonly List ranksco = null!;
    [Bind] readonly Node loading = null!;
    [Bind] readonly Text nobody = null!;
    [Bind] readonly Node own = null!;
    [Bind] readonly RankItemNew m_myrankItem = null!;
    [Bind] readonly Button Jump = null!;
    [Bind] readonly Button ShareButton = null!;

    List<RankItem> rankList = [];
    long end, nextBegin, shownUntil;

    protected RankUIMode ui_data { get; private set; } = null!;

    protected static GameRankMgr? mgr => Game.GameHallMgr.Inst?.GameRankMgr;

    /// <summary>The player's own place; 0 without one.</summary>
    protected int m_rank { get; private set; }

    /// <summary>Those on the podium are not in the list again.</summary>
    protected virtual int ListBegins => rankList.Count > STAGE_NUM ? STAGE_NUM : 0;

    /// <summary>Whether his own line is there while nobody is ranked.</summary>
    protected virtual bool ShowsSelf => false;

    /// <summary>False hides the place and the number in the own line.</summary>
    protected virtual bool IsRanked => true;

    protected override void InitComponent()
    {
        Bind(rule, OnRuleDown);
        Bind(Jump, EventManager.Inst.RankJump.Invoke);
        Bind(ShareButton, () => UISetRankItem.Open(UISetRankItem.Of(ui_data.rankType).Share));
        ranksco.Rows(() => rankList[ListBegins..], static item => item.Player.Idx, (RankItemNew row, RankItem item) => row.ShowUI(
            item.Player.Idx == PlayerData.Inst.id && PlayerData.Inst.m_playershowInfo is { } me ? new RankItem { Player = me, Rank = item.Rank, winMoneyNew = item.winMoneyNew } : item, ui_data));
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.RankJump, JumpToMyself);
        Hear(EventManager.Inst.LineIsBack, Refresh);
        Hear(EventManager.Inst.DayBegan, Refresh);
        Hear(EventManager.Inst.languageChanged, _ => ShowTime());
        StartClock();
    }

    /// <summary>Two rankings share a page, and what comes late can be that of the other one, which he has left.</summary>
    public bool TakesNow(RankPage page) => ui_data == null || ui_data == page.Mode || page.IsWaiting;

    public void Display(RankPage page)
    {
        var isNew = ui_data != page.Mode;
        ui_data = page.Mode;
        if (isNew)
        {
            rankList = [];
            (end, nextBegin, shownUntil) = (0, 0, 0);
            SetTopListUI([]);
        }
        title.Key = ui_data.panelTitle;
        m_panelPKText.Key = ui_data.pkTitle;
        if (page.Data != null)
            UIResponse(page.Data);
        var isEmpty = rankList.Count == 0;
        loading.SetActive(page.IsWaiting && isEmpty);
        // Nobody stands there for a moment before those who do.
        foreach (var place in top3)
            place.Node.SetActive(!page.IsWaiting || !isEmpty);
        nobody.Node.SetActive(!page.IsWaiting && isEmpty);
        nobody.Key = page.Data == null ? "rank_not_there" : "rank_nobody";
        own.SetActive(!isEmpty || (ShowsSelf && page.Data != null));
        ShowTime();
    }

    protected void Refresh() => mgr?.Fill(ui_data, 0);

    protected override void OnCloseBtnDown() => DestroyUIForm();

    void OnRuleDown()
    {
        var rules = new H5RuleInfo(ui_data.ruleId);
        foreach (var (name, value) in ui_data.ruleParams)
            rules.ParamsDict[name] = value;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, rules);
    }

    // The list

    /// <summary>Takes what the server has answered.</summary>
    protected abstract void UIResponse(object msg);

    /// <summary>The player's own place and what brought it.</summary>
    protected abstract (int Rank, long Amount) SetSelfData();

    protected void SetTopListUI(IReadOnlyList<RankItem> players)
    {
        foreach (var (index, place) in top3.Index())
        {
            if (players.ElementAtOrDefault(index) is { } item)
                place.InitRank(item.Player, KestroHelper.ShortSum(item.winMoneyNew), ui_data.sign);
            else
                place.Clear(ui_data.sign);
        }
    }

    protected void SetRankListUI(List<RankItem> list)
    {
        var isNew = rankList.Count == 0;
        rankList = list;
        ranksco.Refresh(fromTop: isNew);
        SetMySelfData();
    }

    protected void SetMySelfData()
    {
        // The list is newer than what the hall said last.
        (m_rank, var amount) = rankList.Find(static item => item.Player.Idx == PlayerData.Inst.id) is { } listed ? (listed.Rank, listed.winMoneyNew) : SetSelfData();
        if (PlayerData.Inst.m_playershowInfo is { } me)
            m_myrankItem.ShowUI(new RankItem { Player = me, Rank = m_rank, winMoneyNew = amount }, ui_data, IsRanked);
        ShareButton.Node.SetActive(IsRanked && UISetRankItem.Of(ui_data.rankType).CanShare(m_rank));
    }

    /// <summary>Whoever stands behind the last line gets there.</summary>
    void JumpToMyself()
    {
        var place = rankList.FindIndex(static item => item.Player.Idx == PlayerData.Inst.id);
        ranksco.MoveTo(Math.Max(0, (place < 0 ? rankList.Count - 1 : place) - ListBegins));
    }

    // Its time

    /// <param name="time">The server's seconds; 0 for a ranking that doesn't end.</param>
    /// <param name="next">When the next one begins, if it doesn't at once.</param>
    /// <param name="result">Until when its result can be looked at, once it is over.</param>
    protected void SetTimeUI(long time, long next = 0, long result = 0)
    {
        (end, nextBegin, shownUntil) = (time, next, result);
        StartClock();
    }

    /// <summary>An end that comes behind another page is dealt with when this one is seen again.</summary>
    void StartClock()
    {
        StopClock();
        if (end > 0)
            Every(1, 1, TimeGoOn);
    }

    void StopClock()
    {
        CancelScheduled(nameof(TimeGoOn));
        CancelScheduled(nameof(OnEnd));
    }

    void TimeGoOn()
    {
        ShowTime();
        if (TimeHelper.ServerSeconds < Math.Max(shownUntil, Math.Max(end, nextBegin)))
            return;
        StopClock();
        AskSoon(OnEnd);
    }

    /// <summary>The next one has begun, and this one has its result.</summary>
    protected virtual void OnEnd() => Refresh();

    void ShowTime()
    {
        timeNode.SetActive(end > 0);
        var now = TimeHelper.ServerSeconds;
        m_timeText.Content = now < end ? Fill("rank_ends_in", end - now) : now < nextBegin ? Fill("rank_starts_in", nextBegin - now) : LocalizationManager.GetLocalizationData("expired");

        static string Fill(string key, long left) =>
            TextFormat.Fill(LocalizationManager.GetLocalizationData(key), TimeHelper.TimeBackwardOld(left, useSec: true, zeroText: "0"));
    }
}
