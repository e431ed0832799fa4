using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

public enum TreasureStateEnum
{
    None = 0,
    NotReach = 1,

    /// <summary>It can be opened.</summary>
    Reached = 2,

    Received = 3,
}

/// <summary>The chests of a contest, side by side over a bar that fills from one to the next.</summary>
public sealed class TravelActivityProgress : BaseBehaviour
{
    const float Rim = 3;

    [Bind] readonly Node track = null!;
    [Bind] readonly Node bar = null!;
    [Bind] readonly Node chests = null!;

    /// <summary>Of several groups that is shown whose chests are not all open.</summary>
    static List<ChampionShipProcessModel> GroupOf(ChampionShipConfigModel config)
    {
        var groups = (config.processModels ?? []).GroupBy(static chest => Math.Max(1, chest.groupNo)).OrderBy(static group => group.Key).ToList();
        return [.. (groups.Find(static group => group.Any(static chest => !chest.isReceived)) ?? groups.LastOrDefault())?.OrderBy(static chest => chest.propCount) ?? Enumerable.Empty<ChampionShipProcessModel>()];
    }

    public void LoadData(ChampionShipConfigModel config, long total)
    {
        var group = GroupOf(config);
        chests.AddChildsMtp(chests[0], group, (item, chest, index) =>
        {
            item.AnchoredPosition = item.AnchoredPosition with { X = PlaceOf(index, group.Count) - Node.Size.X / 2 };
            item.GetComponent<TravelActivityTreasure>()!.LoadData(chest, config, total);
        });
        bar.Size = bar.Size with { X = Math.Max(0, FillOf(group, total) - 2 * Rim) };
    }

    float PlaceOf(int index, int count) => Node.Size.X * (index + 0.6f) / (count - 0.1f);

    /// <summary>Halfway between two chests is half of what lies between them.</summary>
    float FillOf(List<ChampionShipProcessModel> group, long total)
    {
        var (from, place) = (0L, 0f);
        foreach (var (index, chest) in group.Index())
        {
            if (total < chest.propCount)
                return place + (PlaceOf(index, group.Count) - place) * Math.Max(0, total - from) / Math.Max(1, chest.propCount - from);
            (from, place) = (chest.propCount, PlaceOf(index, group.Count));
        }
        return group.Count == 0 ? 0 : track.Size.X;
    }
}

/// <summary>A chest of a contest. One that is reached shakes until it is opened.</summary>
public sealed class TravelActivityTreasure : BaseBehaviour
{
    const int Looked = 1, Opened = 2, Side = 108;
    const float ShakeEvery = 1.8f, ShakeTime = 0.07f;

    [Bind] readonly RawImage imgIcon = null!;
    [Bind] readonly Node imgChecked = null!;
    [Bind] readonly Node mark = null!;
    [Bind] readonly Image dot = null!;
    [Bind] readonly Text txtNum = null!;

    ChampionShipProcessModel _model = new();
    ChampionShipConfigModel config = new();
    TreasureStateEnum _currentState;

    public bool IsOpen => _currentState == TreasureStateEnum.Received;

    protected override void OnCreated() => Bind(GetComponent<Button>(), OnClick);

    protected override void OnEnabled() => Every(0.4f, ShakeEvery, Shake);

    protected override void OnDisabled() => Rest();

    void Rest()
    {
        imgIcon.Node.KillTweens();
        imgIcon.Node.Angle = 0;
    }

    /// <summary>Something waits in it.</summary>
    void Shake()
    {
        if (_currentState != TreasureStateEnum.Reached || Pointer.IsAtRest)
            return;
        Rest();
        var shake = Tweens.Sequence();
        shake.On(imgIcon.Node);
        foreach (var way in (float[])[10, -10, 8, -8, 4, 0])
            shake.Append(imgIcon.Node.TurnTo(way, ShakeTime));
    }

    public void LoadData(ChampionShipProcessModel chest, ChampionShipConfigModel contest, long total)
    {
        (_model, config) = (chest, contest);
        _currentState = total < chest.propCount ? TreasureStateEnum.NotReach : chest.isReceived ? TreasureStateEnum.Received : TreasureStateEnum.Reached;
        txtNum.Content = chest.propCount.ToString();
        imgIcon.LoadUrl(chest.boxImgUrl, true, Side);
        imgChecked.SetActive(_currentState == TreasureStateEnum.Received);
        mark.SetActive(_currentState == TreasureStateEnum.Reached);
        Rest();
        dot.Fill = _currentState == TreasureStateEnum.NotReach ? "#7F9AA8" : "saffron";
    }

    void OnClick()
    {
        if (_currentState != TreasureStateEnum.Reached && UITravelActivity.HasExpired(config))
            return;
        if (_currentState == TreasureStateEnum.NotReach)
        {
            TravelRewardItem.ShowContent(imgIcon.Node, _model.rewards);
            TravelSellingPoints.ClickChampionshipProgressAward(Looked);
        }
        else if (_currentState == TreasureStateEnum.Reached)
        {
            TravelSellingPoints.ClickChampionshipProgressAward(Opened);
            VornaTravelLogic.Inst.RequestChampionReward(_model.propCount, config.groupId, GetComponent<Button>()!.AwaitAnswer());
        }
    }
}
