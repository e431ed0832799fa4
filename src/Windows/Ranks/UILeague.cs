using System.Globalization;
using GameHall;
using Net.Message.Handle.Hall;
using Vorna.Engine;

namespace Vorna;

/// <summary>The player's league: his cup, his group, and how long the season lasts.</summary>
public sealed class UILeague : FixedUIBase
{
    const int FirstLeague = 1, Legend = 6;

    [Bind] readonly Button rules = null!;
    [Bind] readonly Button Divisinos = null!;
    [Bind] readonly Button prizes = null!;
    [Bind] readonly Image cup = null!;
    [Bind] readonly Text countImage = null!;
    [Bind] readonly Node cutTime = null!;
    [Bind("cutTime/star")] readonly Node star = null!;
    [Bind] readonly Text starCount = null!;
    [Bind] readonly Text m_time = null!;
    [Bind] readonly List ranksco = null!;
    [Bind] readonly Node loading = null!;
    [Bind] readonly Text starttip = null!;
    [Bind] readonly Node own = null!;
    [Bind] readonly RankItemNew m_myrankItem = null!;
    [Bind] readonly Button Jump = null!;
    [Bind] readonly Button ShareButton = null!;

    SegRankResponse? m_info;
    List<RankItem>? group;

    /// <summary>Nobody is below the lowest.</summary>
    public static int LeagueOf(int segment) => Math.Clamp(segment, FirstLeague, Legend);

    protected override void InitComponent()
    {
        Bind(rules, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.LeagueRule)));
        Bind(Divisinos, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIDivision));
        Bind(prizes, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UILeagueRule));
        Bind(Jump, EventManager.Inst.RankJump.Invoke);
        Bind(ShareButton, static () => UISetRankItem.Open(ShareType.League));
        ranksco.Rows(() => group, static place => place.Player.Idx, static (RankItemNew row, RankItem place) => row.ShowInLeague(place));
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();

    protected override void RegisterEvents()
    {
        Hear<SegRankResponse>(Command.SegRank, OnSegRankRes);
        Hear(EventManager.Inst.SegRankRewardNonConf, () => ShowGroup([]));
        Hear(EventManager.Inst.JoinLeagueFail, OnJoinFail);
        Hear(EventManager.Inst.onFlushChanged, OnSegInfoRes);
        Hear(EventManager.Inst.RankJump, JumpToMyself);
        Hear(EventManager.Inst.languageChanged, _ => ShowTime());
        EachSecond(TimeGoOn);
    }

    protected override void Ask() => HallNet.Inst.RequestSegRank();

    protected override void UpdateInfo()
    {
        loading.SetActive(true);
        own.SetActive(false);
        cutTime.SetActive(m_info != null);
        group = null;
        ranksco.Refresh();
        OnSegInfoRes();
        if (GameData.Inst.SegRankResponse is { } known)
            OnSegRankRes(known);
    }

    void OnSegInfoRes()
    {
        var player = PlayerData.Inst;
        var league = LeagueOf(player.seId);
        cup.Sprite = Pictures.Load($"Textures/Look/cup-{league}");
        countImage.Key = Vars.GetSegLangKey(league);
        star.SetActive(league == Legend && player.segStar > 0);
        starCount.Content = player.segStar.ToString(CultureInfo.InvariantCulture);
    }

    void OnSegRankRes(SegRankResponse info)
    {
        // Whoever has no group yet joins one, and asks again by himself.
        if (info.Result != OperateResult.Success)
            return;
        m_info = info;
        cutTime.SetActive(true);
        ShowTime();
        ShowGroup(info.rankItems);
    }

    /// <summary>Whoever has the level is joining already; the others read what they need.</summary>
    void OnJoinFail(SegRankResponse info)
    {
        if (PlayerData.Inst.level >= RankHandler.LeagueLevel)
            return;
        ShowGroup([]);
        starttip.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("league_from_level"), RankHandler.LeagueLevel);
    }

    void ShowGroup(List<RankItem> places)
    {
        group = places;
        loading.SetActive(false);
        own.SetActive(places.Count > 0);
        ranksco.Refresh();
        if (m_info is { } info && PlayerData.Inst.m_playershowInfo is { } me)
            m_myrankItem.ShowInLeague(new RankItem { Player = me, Rank = info.myRank, winMoneyNew = info.winMoneyNew });
    }

    void JumpToMyself() => ranksco.MoveTo(Math.Max(0, (m_info?.myRank ?? 0) - 1));

    void ShowTime()
    {
        if (m_info is { } info)
            m_time.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("rank_ends_in"),
                TimeHelper.TimeBackwardOld(Math.Max(0, info.seasonEndTime - TimeHelper.ServerSeconds), useLessOne: true, useSec: true));
    }

    /// <summary>When a season ends, the next one has begun.</summary>
    void TimeGoOn()
    {
        ShowTime();
        if (m_info == null || m_info.seasonEndTime > TimeHelper.ServerSeconds)
            return;
        m_info = null;
        AskSoon(static () =>
        {
            HallNet.Inst.OnSegSettleRetsRequest();
            HallNet.Inst.RequestSegRank();
        });
    }
}
