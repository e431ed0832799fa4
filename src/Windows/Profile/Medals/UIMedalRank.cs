using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>Who has the most stars from medals. The first three stand on a podium, and the player's own place is always seen.</summary>
public sealed class UIMedalRank : FixedUIBase
{
    const int START_RANK = 3;

    [Bind] readonly List loopList = null!;
    [Bind] readonly Node podium = null!;
    [Bind("podium/*")] readonly RankTop3Widget[] top3 = null!;
    [Bind] readonly MedalRankWidget myself = null!;

    /// <summary>Null until the server has told it.</summary>
    MedalRanking? known;

    MedalRanking Ranking => known ?? new();

    protected override void InitComponent() =>
        loopList.Rows(() => Ranking.From(START_RANK), static player => player.accountId, static (MedalRankWidget row, MedalRankItem player, int place) => row.InitRank(place + START_RANK + 1, player));

    protected override void OnCloseBtnDown() => DestroyUIForm();

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnResMedalRankList, UpdateRanking);
        Hear(EventManager.Inst.OnResMedalConfigs, OnCatalogue);
        Hear(EventManager.Inst.OnResWearedList, (_, _) => ShowAgain());
    }

    protected override void Ask()
    {
        MedalLogic.Inst.SendMedalConfigRequestIfNotExist();
        MedalLogic.Inst.GetMedalRanking();
    }

    protected override void UpdateInfo()
    {
        loopList.MoveTo(0);
        ShowPlaces();
    }

    /// <summary>Nobody stands there for a moment before those who do.</summary>
    void ShowPlaces()
    {
        var isKnown = known is { Count: > 0 };
        podium.SetActive(isKnown);
        myself.Node.SetActive(isKnown);
    }

    /// <summary>Only the catalogue knows what a medal looks like.</summary>
    void OnCatalogue(MedalConfigResponse reply) => ShowAgain();

    void ShowAgain()
    {
        if (known != null)
            UpdateRanking(known);
    }

    void UpdateRanking(MedalRanking shown)
    {
        known = shown;
        ShowPlaces();
        foreach (var (index, place) in top3.Index())
        {
            if (Ranking[index] is { } player)
                place.InitRank(player);
            else
                place.Clear();
        }
        loopList.Refresh();
        ShowMyself();
    }

    void ShowMyself()
    {
        var place = Ranking.IndexOf(static player => player.accountId == PlayerData.Inst.id);
        if (place >= 0)
            myself.InitRank(place + 1, Ranking[place]!);
        else
            myself.InitRank(MedalRankWidget.Last + 1, Myself());
    }

    /// <summary>The player as far as he knows himself, when he is not among the first.</summary>
    static MedalRankItem Myself()
    {
        var own = PlayerData.Inst;
        return new MedalRankItem
        {
            accountId = own.id,
            faceId = own.faceId,
            faceUrl = own.head.serverUrl,
            totalHonorValue = MedalLogic.Inst.GetSelfMedalStar(),
            nikeName = own.name,
            nationalityID = own.Country?.id ?? 0,
            nobleLevel = own.m_playershowInfo?.nobleLevel ?? 0,
            vipLevel2 = own.m_playershowInfo?.vipLevel2 ?? 0,
            dynamicHeaderUrl = own.m_playershowInfo?.dynamicHeaderUrl ?? "",
            useSkinProto = own.m_playershowInfo?.useSkinProto,
            wearedMedalInfoes = [.. MedalLogic.Inst.GetSelfWearedMedals()?.WearedList ?? []],
        };
    }

    /// <summary>From there nothing leads back to the ranking.</summary>
    internal static void ShowPlayerInfo(MedalRankItem player) => global::Game.GameHallMgr.Inst?.GameInfoMgr?.ShowPlayerInfo(new BasicPlayerInfoData
    {
        PlayerId = player.accountId,
        PlayerInfo = player,
        basicInfo = [true, false, true, false, false],
        rModule = ReportModule.GAME,
        fromMedalRank = true,
        PlayerInfoStyle = PlayerInfoStyle.Hall,
    }, false);
}
