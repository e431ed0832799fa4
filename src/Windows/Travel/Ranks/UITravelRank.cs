using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The rankings of travellers, each with its first three.</summary>
public sealed class UITravelRank : FixedUIBase
{
    [Bind] readonly Node content = null!;
    [Bind] readonly Node loading = null!;
    [Bind("content/*")] readonly TravelRankBoard[] boards = null!;

    static VornaTravelLogic Logic => VornaTravelLogic.Inst;

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.Fixed, UIFormShowMode.Normal, UIFormLucenyType.ImPenetrable);

    protected override void InitComponent()
    {
        foreach (var board in boards)
            Bind(board, () => Open(board.rank));
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();

    protected override void RegisterEvents() => Hear(Logic.LogicData.rank3Model, Refresh);

    protected override void Ask() => Logic.GetTravelFunRankModels();

    protected override void UpdateInfo() => Refresh(Logic.LogicData.rank3Model.Value);

    void Refresh(List<RankChartResultModel>? charts)
    {
        content.SetActive(charts != null);
        loading.SetActive(charts == null);
        foreach (var board in boards)
            board.Show(charts?.Find(chart => chart.rankId == (int)board.rank));
        foreach (var chart in (charts ?? []).OrderBy(static chart => chart.rankOrderIndex))
            Array.Find(boards, board => chart.rankId == (int)board.rank)?.Node.SetAsLastSibling();
    }

    /// <summary>The group has no list of its own: it is that of the contest.</summary>
    static void Open(TravelRankType type)
    {
        if (type == TravelRankType.Group)
            UIManager.Inst.ShowUIForms(UIDataMgr.UITravelActivity, null);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UITravelRankDetail, type);
    }
}

/// <summary>The way to one ranking of travellers.</summary>
public sealed class TravelRankBoard : Button
{
    [Bind("top3/*")] readonly Node[] places = null!;

    /// <summary>Which one it is; set in the template.</summary>
    [Bind] public readonly TravelRankType rank;

    public void Show(RankChartResultModel? chart)
    {
        Node.SetActive(chart != null);
        foreach (var (index, place) in places.Index())
            Show(place, chart?.rankModels?.ElementAtOrDefault(index));
    }

    static void Show(Node place, RankChartAccountModel? player)
    {
        place.SetActive(player != null);
        if (player == null)
            return;
        place.FindBelow("head")!.GetComponent<HeadInfo>()!.Show(player);
        place.FindBelow("who")!.GetComponent<PlayerName>()!.Show(player);
    }
}
