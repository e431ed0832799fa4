using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>The frame of the games' tab: chests, passes and rankings at its sides.</summary>
public sealed class UIBattle : Component
{
    /// <summary>Below it there is no league.</summary>
    const int LeagueLevel = 4;

    [Bind("Left/Chest")] readonly Button m_btnChest = null!;
    [Bind("Left/EventPass")] readonly Button m_btnEventPass = null!;
    [Bind("Left/Travel")] readonly Button travel = null!;
    [Bind("Left/FollowUs")] readonly Button followUsButton = null!;
    [Bind("Right/league")] readonly Button m_btnleague = null!;
    [Bind("Right/league/label/text")] readonly Text txtLeagueRank = null!;
    [Bind("Right/global")] readonly Button m_global = null!;
    [Bind("Right/global/bubble")] readonly Node m_newRankBubble = null!;
    [Bind("Right/global/dot")] readonly Node m_reddot = null!;
    [Bind("Right/Collect")] readonly Button collect = null!;
    [Bind("Banner")] readonly Button banner = null!;

    protected override void OnCreated()
    {
        m_btnChest.onClick.Add(OnOpenChest);
        m_btnEventPass.onClick.Add(OnShowUIEventPass);
        m_btnleague.onClick.Add(OnOpenLeague);
        m_global.onClick.Add(OnOpenGlobal);
        foreach (var coming in (Button[])[travel, followUsButton, collect, banner])
            coming.onClick.Add(UIManager.Inst.NotOpenYet);
    }

    protected override void OnEnabled()
    {
        var events = EventManager.Inst;
        events.onFlushChanged += ShowLeagueState;
        events.ShowRankRedPoint += m_reddot.SetActive;
        events.ShowHNewRankBubble += ShowNewRankBubble;
        ShowLeagueState();
    }

    protected override void OnDisabled()
    {
        var events = EventManager.Inst;
        events.onFlushChanged -= ShowLeagueState;
        events.ShowRankRedPoint -= m_reddot.SetActive;
        events.ShowHNewRankBubble -= ShowNewRankBubble;
        ShowNewRankBubble("", false);
    }

    // League and ranking

    void ShowLeagueState()
    {
        var player = PlayerData.Inst;
        m_btnleague.Node.SetActive(player.level >= LeagueLevel || !UIManager.HasTemplate(UIDataMgr.UILeague));
        if (player.m_segSeasonState == 0)
            txtLeagueRank.Key = UIManager.HasTemplate(UIDataMgr.UILeague) ? "off-season" : "hall_league";
        else
            txtLeagueRank.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("hall_league_place"),
                player.leagueRank < 1 ? "--" : player.leagueRank.ToString(CultureInfo.InvariantCulture));
    }

    void OnOpenLeague()
    {
        if (!UIManager.HasTemplate(UIDataMgr.UILeague))
            UIManager.Inst.NotOpenYet();
        else if (PlayerData.Inst.level < LeagueLevel)
            UIManager.Inst.MakeSpecifyToast("ids_toast_OpenByLevel");
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UILeague);
    }

    void OnOpenGlobal()
    {
        ShowNewRankBubble("", false);
        UIManager.Inst.OpenOrTell(UIDataMgr.UIRankEnterNew);
    }

    void ShowNewRankBubble(string title, bool active)
    {
        if (title.Length > 0)
            m_newRankBubble.GetComponentInChildren<Text>(true)!.Key = title;
        m_newRankBubble.SetActive(active);
    }

    // Chests and passes

    void OnOpenChest() => UIManager.Inst.OpenOrTell(UIDataMgr.UISkinBoxNew);

    void OnShowUIEventPass() => UIManager.Inst.OpenOrTell(UIDataMgr.UIEventPass);
}
