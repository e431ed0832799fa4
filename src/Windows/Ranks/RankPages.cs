using System.Collections;
using Game.Hall;
using Game.Proto;
using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Who wins most in the world, and who throws the finest things. On the podium stand the best of the week before.</summary>
public sealed class UIRankGlobalJoy : UIBaseRankType
{
    const float Read = 3;

    [Bind] readonly Button btnRulePop = null!;
    [Bind] readonly Node goRulePop = null!;

    protected override int ListBegins => 0;

    protected override void InitComponent()
    {
        base.InitComponent();
        Bind(btnRulePop, OnClickRulePop);
    }

    protected override void UpdateInfo() => HideRulePop();

    void HideRulePop() => goRulePop.SetActive(false);

    /// <summary>Whoever misses himself on the podium reads whose it is.</summary>
    void OnClickRulePop()
    {
        goRulePop.SetActive(true);
        After(Read, HideRulePop);
    }

    protected override void UIResponse(object msg)
    {
        if (msg is not (int season, int next, var best, List<RankItem> list))
            return;
        SetTimeUI(season, next);
        SetTopListUI([.. (best as List<PlayerShowInfo> ?? []).Select(static (player, place) => new RankItem { Player = player, Rank = place + 1, winMoneyNew = player.winMoney })]);
        SetRankListUI(list);
        if (ui_data.rankType == RankBoard.Global && best is List<PlayerShowInfo> and [var first, ..] && first.Idx == PlayerData.Inst.id)
            Crown(season);
    }

    /// <summary>Once for each week that he has won.</summary>
    void Crown(int season)
    {
        var seen = $"rank_crown_{season}";
        if (PlayerPrefsUtil.GetBoolWithID(seen, false, "_"))
            return;
        PlayerPrefsUtil.SetBoolWithID(seen, true, "_");
        RankMoment.Play("Crown", Node);
    }

    protected override (int, long) SetSelfData() => ui_data.rankType == RankBoard.Global
        ? (PlayerData.Inst.m_globalRank, PlayerData.Inst.globalWinMoney)
        : (PlayerData.Inst.m_myPropRank, PlayerData.Inst.m_propWinMoney);
}

/// <summary>A ranking whose list begins with those on the podium.</summary>
public abstract class RankWithPodium : UIBaseRankType
{
    protected override void UIResponse(object msg)
    {
        if (msg is List<RankItem> list)
            ShowAll(list);
    }

    protected void ShowAll(List<RankItem> list)
    {
        SetTopListUI([.. list.Take(STAGE_NUM)]);
        SetRankListUI(list);
    }
}

/// <summary>Who has most stars in the highest league.</summary>
public sealed class UIRankLegendStar : RankWithPodium
{
    const int Legend = 6;

    protected override bool IsRanked => PlayerData.Inst.seId >= Legend;

    protected override (int, long) SetSelfData() => (PlayerData.Inst.m_leagueStarRank, PlayerData.Inst.segStar);
}

/// <summary>The player among his friends.</summary>
public sealed class UIRankFriend : RankWithPodium
{
    [Bind] readonly Button Facebook = null!;

    protected override void InitComponent()
    {
        base.InitComponent();
        Bind(Facebook, Sharing.InviteFriends);
    }

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear(EventManager.Inst.OnFriend, Refresh);
        Hear(EventManager.Inst.onFlushChanged, Refresh);
        Facebook.Node.SetActive(GameData.Inst.m_downloadChaneId != DownloadChannel.HUAWEI);
        HallNet.Inst.SendFriendList(false);
    }

    protected override (int, long) SetSelfData() => (PlayerData.Inst.m_friendRank, PlayerData.Inst.globalWinMoney);
}

/// <summary>The ranking of friends as a window of its own, which no part of the hall opens: <see cref="UIRankFriend"/> has taken its place.</summary>
public sealed class UIFriend : RankWithPodium
{
    protected override (int, long) SetSelfData() => (PlayerData.Inst.m_friendRank, PlayerData.Inst.globalWinMoney);
}

/// <summary>Who learns most in a week, with prizes on the way.</summary>
public sealed class UIRankSupernova : RankWithPodium
{
    [Bind] readonly SuperStarStateInfo supernovaReward = null!;

    public override void SetBasicInfo()
    {
        base.SetBasicInfo();
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.Normal;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        GuideManager.Inst.WeakGuideFinish(GuideType.WEAK_SUPER_STAR_ENTER);
        if (Game.GameHallMgr.Inst?.MiniModeMgr is not { OpenByEffect: true })
            return;
        GuideManager.Inst.FinishGuide(GuideType.SUPER_STAR_GUIDE);
        StartRoutine(ShowEffect());
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        StopRoutines();
    }

    protected override void UIResponse(object msg)
    {
        base.UIResponse(msg);
        supernovaReward.Init();
        if (msg is List<RankItem> { Count: > 0 })
            GameRankMgr.CheckGuide();
    }

    protected override (int, long) SetSelfData() => (PlayerData.Inst.m_supernovaRank, supernovaReward.Experience);

    internal void OnStage() => SetMySelfData();

    IEnumerator ShowEffect()
    {
        yield return null;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIH5InfoPopUp, new H5PopInfo
        {
            RuleType = H5RuleType.RankSupernovaGuideRule,
            title = LocalizationManager.GetLocalizationData("rank_supernova_guide_title"),
            cancelTxt = LocalizationManager.GetLocalizationData("cancel"),
            cancelAction = static () => UIManager.Inst.CloseUIForms(UIDataMgr.UIH5InfoPopUp),
            okTxt = LocalizationManager.GetLocalizationData("event_go"),
            okAction = OnJump,
        });
    }

    /// <summary>Back to what he played last.</summary>
    void OnJump()
    {
        if (!AnotherGame.Open())
            return;
        UIManager.Inst.CloseUIForms(UIDataMgr.UIH5InfoPopUp);
        DestroyUIForm();
    }
}

/// <summary>The challenge of the season. Its result stays for a while.</summary>
public sealed class UIRankActivity : RankWithPodium
{
    [Bind("season")] readonly Node seasonPill = null!;
    [Bind] readonly Text seasonId = null!;

    long endTime, endShowTime;

    protected override bool ShowsSelf => true;

    protected override void InitComponent()
    {
        base.InitComponent();
        TrackEventManager.TagExpo("3000027", "challenge_rank", "challenge_rank");
    }

    protected override void UIResponse(object msg)
    {
        if (msg is not (int end, int showEnd, List<RankItem> list, int, string, int season))
            return;
        seasonId.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("num_title"), season);
        seasonPill.SetActive(true);
        (endTime, endShowTime) = (end, showEnd);
        SetTimeUI(endTime, result: TimeHelper.ServerSeconds < endTime ? 0 : endShowTime);
        ShowAll(list);
        AskForMyself();
    }

    /// <summary>Who stands behind the last line learns his place too.</summary>
    void AskForMyself() => mgr?.GetData(GameProto.GET_UI_DATA_ACTIVITY_PLAYER_INFO, 0, answer =>
    {
        if (answer is not ActivitySeasonRankInfoModel me || IsDestroyed)
            return;
        (PlayerData.Inst.m_activityRank, PlayerData.Inst.m_activityWinMoney) = (me.rankNo, me.expNum);
        SetMySelfData();
    });

    protected override (int, long) SetSelfData() => (PlayerData.Inst.m_activityRank, PlayerData.Inst.m_activityWinMoney);

    protected override void OnEnd()
    {
        if (TimeHelper.ServerSeconds < endShowTime)
        {
            mgr?.ActivityRankReward(0);
            Refresh();
            return;
        }
        UIManager.Inst.ToastByID("end_show_activity_rank", ToastDelayType.ShortDelay);
        OnCloseBtnDown();
    }

    protected override void OnCloseBtnDown()
    {
        base.OnCloseBtnDown();
        if (endShowTime > 0 && TimeHelper.ServerSeconds >= endShowTime)
            mgr?.EnterRankPanel();
    }
}
