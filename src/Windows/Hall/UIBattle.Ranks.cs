using System.Collections;
using System.Globalization;
using System.Numerics;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

// The league, which opens with a little ceremony, and the rankings.
public sealed partial class UIBattle
{
    /// <summary>Below it there is no league.</summary>
    const int LeagueLevel = 4;

    const int LastCup = 6;

    /// <summary>Where the tip of the rankings stands, and where it points from: beside the globe, or above it when no league lies there and the hall's banner reaches to its side.</summary>
    static readonly (Vector2 Place, Vector2 Point) besideGlobe = (new(-164, -28), new(-4, 0)), aboveGlobe = (new(0, 62), new(-72, -34));

    [Bind("Right/league")] readonly Button m_btnleague = null!;
    [Bind("Right/league/plate/picture")] readonly Image imgLeague = null!;
    [Bind("Right/league/label")] readonly Node leagueLabel = null!;
    [Bind("Right/league/label/text")] readonly Text txtLeagueRank = null!;
    [Bind("Right/global")] readonly Button m_global = null!;
    [Bind("Right/global/bubble")] readonly Node m_newRankBubble = null!;
    [Bind("Right/global/bubble/close")] readonly Button closeBubble = null!;
    [Bind("Right/global/dot")] readonly Node m_reddot = null!;

    Node? leagueLock;
    Node? m_activityRankTip;
    Routine? unlocking;

    /// <summary>An invitation was accepted, and its answer is on the way.</summary>
    bool invited;

    // League

    void OnFlushChanged() => ShowLeagueState(true);

    /// <param name="checkGuide">Whether it is known what the player has seen already, so that the league may open before his eyes.</param>
    void ShowLeagueState(bool checkGuide)
    {
        var hasLeague = PlayerData.Inst.level >= LeagueLevel;
        m_btnleague.Node.SetActive(hasLeague);
        (m_newRankBubble.AnchoredPosition, m_newRankBubble.Find("point")!.AnchoredPosition) = hasLeague ? besideGlobe : aboveGlobe;
        if (TutorialController.Inst.IsTutorialFinish(TutorialEnum.League) || TutorialController.Inst.GetCurrentTutorialConfigId == TutorialEnum.League)
            ShowLeagueCup();
        else if (checkGuide && m_btnleague.Node.ActiveSelf && unlocking is not { IsOver: false })
            unlocking = StartRoutine(WaitLeagueLock());
    }

    void ShowLeagueCup()
    {
        var player = PlayerData.Inst;
        imgLeague.Sprite = Pictures.Load($"Textures/Look/cup-{Math.Clamp(player.seId, 1, LastCup)}");
        if (player.m_segSeasonState == 0)
            txtLeagueRank.Key = "off-season";
        else
            txtLeagueRank.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("hall_league_place"),
                player.leagueRank < 1 ? "–" : player.leagueRank.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>The lock springs open as soon as nothing covers the hall; then the league explains itself.</summary>
    IEnumerator WaitLeagueLock()
    {
        var picture = imgLeague.Node;
        leagueLock = leagueLock.Alive() ?? Templates.Create(Widgets + "LeagueLock", m_btnleague.Node)!;
        leagueLock.SetActive(true);
        leagueLabel.SetActive(false);
        picture.Scale = Vector2.Zero;
        yield return Wait.Seconds(0.8f);
        while (!IsLeagueSeen || !TutorialController.Inst.HaveInit)
            yield return Wait.Seconds(0.1f);
        if (TutorialController.Inst.IsTutorialFinish(TutorialEnum.League))
        {
            // He has seen it elsewhere.
            StopUnlocking();
            ShowLeagueCup();
            yield break;
        }

        EventManager.Invoke(EventEnum.UIMainMaskShow, true);
        leagueLock.TurnTo(14, 0.09f).Repeat(6, backAndForth: true);
        leagueLock.ScaleTo(1.3f, 0.7f).With(Eases.InOutSine);
        yield return Wait.Seconds(0.75f);
        leagueLock.ScaleTo(0, 0.25f).With(Eases.InBack);
        yield return Wait.Seconds(0.25f);

        ShowLeagueCup();
        picture.ScaleTo(1, 0.5f).With(Eases.OutBack);
        yield return Wait.Seconds(0.5f);
        StopUnlocking();
        EventManager.Invoke(EventEnum.UIMainMaskShow, false);
        TutorialController.Inst.StartTutorial(TutorialEnum.League);
    }

    static bool IsLeagueSeen => !UIManager.Inst.ExistUIPop && !UIManager.Inst.ExistUI(UIDataMgr.UIRankSupernova)
        && UIManager.Inst.GetUI<UIMain>() is { IsBattleActive: true, Node.ActiveInHierarchy: true };

    void StopUnlocking()
    {
        unlocking?.Stop();
        if (leagueLock.Alive() is not { } shown)
            return;
        shown.DestroyNow();
        imgLeague.Node.Scale = Vector2.One;
        leagueLabel.SetActive(true);
    }

    void OnOpenLeague()
    {
        if (PlayerData.Inst.level < LeagueLevel)
        {
            UIManager.Inst.MakeSpecifyToast("ids_toast_OpenByLevel");
            return;
        }
        Tag("100018", "League");
        UIManager.Inst.ShowUIForms(UIDataMgr.UILeague);
        GuideManager.Inst.NextGuide(GuideType.LEAGUE_GUIDE);
    }

    void OnInvited() => invited = true;

    /// <summary>The league's explanation gave way to an invitation, and comes back when that led nowhere.</summary>
    void OnClearInvited(bool responseSuc)
    {
        if (!responseSuc && invited)
            TutorialController.Inst.StartTutorial(TutorialEnum.League);
        invited = false;
    }

    // Rankings

    void OnOpenGlobal()
    {
        Tag("100019", "Global");
        CloseBubble();
        if (Ranks is { } ranks)
            ranks.EnterRankPanel();
        else
            UIManager.Inst.NotOpenYet();
    }

    void CloseBubble()
    {
        Ranks?.CloseTip();
        ShowNewRankBubble("", false);
    }

    void ShowNewRankBubble(string title, bool active)
    {
        if (title.Length > 0 && Ranks?.IsTip > 0)
            m_newRankBubble.GetComponentInChildren<Text>(true)!.Key = title;
        WindowMotion.Show(m_newRankBubble, active, m_newRankBubble);
    }

    /// <summary>A cup at the rankings tells that one of an event runs.</summary>
    void UpdateActivityRankTip(ActivitySeasonInfoModel? model)
    {
        var isShown = model != null && TimeHelper.ServerSeconds < model.endTimeSpan;
        if (isShown && m_activityRankTip.Alive() == null)
            m_activityRankTip = Templates.Create(Widgets + "RankTip", m_global.Node);
        m_activityRankTip.Alive()?.SetActive(isShown);
    }
}
