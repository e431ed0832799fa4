using System.Globalization;
using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>What the places of the player's league bring, and the stars that legends begin the next season with.</summary>
public sealed class UILeagueRule : PopupUIBase
{
    const int Legend = 6;

    [Bind("List")] readonly Node list = null!;
    [Bind] readonly Node starsNote = null!;

    List<SeasonStartAddInfoModel> stars = [];
    List<SegmentRewardModel> leagues = [];

    static int League => UILeague.LeagueOf(PlayerData.Inst.seId);

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear<List<SegmentRewardModel>?>(VornaSwaggerProtocal.SegmentRewardList, prizes => Show(prizes, null));
        Hear<List<SeasonStartAddInfoModel>?>(VornaSwaggerProtocal.SegmentStartConfigList, known => Show(null, known));
        Hear<SegRankResponse>(Command.SegRank, _ => Show(null, null));
    }

    protected override void UpdateInfo() =>
        Show(PlazaHttpRequest.Stored<List<SegmentRewardModel>>(PPDefine.SegmentRewardConfig), PlazaHttpRequest.Stored<List<SeasonStartAddInfoModel>>(PPDefine.SegmentStartConfig));

    protected override void Ask()
    {
        PlazaHttpRequest.Inst.RequestSegmentRewardList();
        if (League == Legend)
            PlazaHttpRequest.Inst.RequestSegmentStartConfigList();
    }

    void Show(List<SegmentRewardModel>? prizes, List<SeasonStartAddInfoModel>? known)
    {
        (leagues, stars) = (prizes ?? leagues, known ?? stars);
        starsNote.SetActive(League == Legend);
        list.BringRows(leagues.Find(static league => league.segmentId == League)?.rewardRankList ?? [], ShowPrize);
    }

    void ShowPrize(Node row, SegmentRewardRankModel places)
    {
        // Whoever has won nothing yet has a place too, but it brings him nothing.
        var isOwn = GameData.Inst.SegRankResponse is { winMoneyNew: > 0 } && places.minRank <= PlayerData.Inst.leagueRank && PlayerData.Inst.leagueRank <= places.maxRank;
        row.GetComponent<Image>()!.Style = isOwn ? "row self" : "row";
        row.FindBelow("mark")!.GetComponent<RankMark>()!.Show(places.minRank, places.minRank == places.maxRank ? null : $"{places.minRank}–{places.maxRank}");
        row.FindBelow("dimnum")!.GetComponent<Text>()!.Content = CoinsOf(places).ToString("N0", CultureInfo.InvariantCulture);
        var more = League == Legend ? stars.Find(step => step.minRank <= places.minRank && places.minRank <= step.maxRank)?.startAddNum ?? 0 : 0;
        row.FindBelow("star")!.SetActive(more > 0);
        row.FindBelow("starnum")!.GetComponent<Text>()!.Content = $"+{more}";
    }

    public static long CoinsOf(SegmentRewardRankModel places) => places.rewardModels is [var first, ..] ? (long)first.rewardValue * first.rewardCount : 0;
}

/// <summary>All leagues, with what their first three win.</summary>
public sealed class UIDivision : PopupUIBase
{
    [Bind] readonly Node rewardList = null!;

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear<List<SegmentRewardModel>?>(VornaSwaggerProtocal.SegmentRewardList, Show);
    }

    protected override void UpdateInfo() => Show(PlazaHttpRequest.Stored<List<SegmentRewardModel>>(PPDefine.SegmentRewardConfig));

    protected override void Ask() => PlazaHttpRequest.Inst.RequestSegmentRewardList();

    /// <summary>The highest stands above.</summary>
    void Show(List<SegmentRewardModel>? leagues) =>
        rewardList.BringRows([.. (leagues ?? []).OrderByDescending(static league => league.segmentId)], static (row, league) => row.GetComponent<RewardItem>()!.SetBasicInfo(league));
}

/// <summary>One of them.</summary>
public sealed class RewardItem : Component
{
    [Bind] readonly Image cup = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Text title = null!;
    [Bind("prizes/*")] readonly Node[] prizes = null!;

    public void SetBasicInfo(SegmentRewardModel league)
    {
        var isOwn = league.segmentId == UILeague.LeagueOf(PlayerData.Inst.seId);
        GetComponent<Image>()!.Style = isOwn ? "row self" : "row";
        cup.Sprite = Pictures.Load($"Textures/Look/cup-{UILeague.LeagueOf(league.segmentId)}");
        title.Key = Vars.GetSegLangKey(league.segmentId);
        head.Node.SetActive(isOwn);
        if (isOwn)
            head.ShowMe();
        foreach (var (index, prize) in prizes.Index())
        {
            var places = league.rewardRankList?.Find(places => places.minRank <= index + 1 && index + 1 <= places.maxRank);
            prize.SetActive(places != null);
            if (places != null)
                prize.FindBelow("rewardnum")!.GetComponent<Text>()!.Content = Short(UILeagueRule.CoinsOf(places));
        }
    }
    static string Short(long coins) => coins switch
    {
        >= 1_000_000 => string.Create(CultureInfo.InvariantCulture, $"{coins / 1e6:0.#}M"),
        >= 1_000 => string.Create(CultureInfo.InvariantCulture, $"{coins / 1e3:0.#}K"),
        _ => coins.ToString(CultureInfo.InvariantCulture),
    };
}
