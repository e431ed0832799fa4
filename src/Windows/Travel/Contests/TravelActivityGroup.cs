using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The doors to the contests, at the edge of the travel screen.</summary>
public sealed class TravelActivityGroup : BaseBehaviour
{
    const string Entrance = "Blueprints/UI/VornaTravel/Activity/ActivityEntrance";
    const int Running = 1, Over = 2, ByItself = 2;
    const float MedalTime = 0.55f, MedalEndTime = 1.5f;

    [Bind] readonly Node container = null!;

    readonly List<BaseTravelActivityEntrance> entrances = [];
    List<ChampionShipEnterModel> models = [];

    static VornaTravelData Data => VornaTravelLogic.Inst.LogicData;

    bool PreCheck => models.Count > 0 && VornaTravelLogic.Inst.IsInTravel && Data.TravelState != TravelState.WaitingClock;

    protected override void OnCreated() => Hear<ChampionShipEnterModel>(EventEnum.TravelActivityGroup, UpdateInfo);

    protected override void OnEnabled()
    {
        UpdateInfo(Data.ChampionShipEnterModelData.Value);
        Hear(EventEnum.TIMEPASS, AskForNext);
    }

    /// <summary>The next contest begins when the last one's result goes.</summary>
    void AskForNext()
    {
        if (models.Count == 0 || TimeHelper.ServerSeconds <= models[0].showEndTimeSpan)
            return;
        models = [];
        VornaTravelLogic.Inst.RequestChampionShipEnterInfo();
    }

    public void UpdateInfo(ChampionShipEnterModel? model) => LoadData(model == null ? [] : [model]);

    public void LoadData(List<ChampionShipEnterModel> list)
    {
        models = list;
        while (entrances.Count < models.Count && Templates.Create(Entrance, container)?.GetComponent<BaseTravelActivityEntrance>() is { } made)
            entrances.Add(made);
        for (var i = 0; i < entrances.Count; i++)
        {
            if (models.ElementAtOrDefault(i) is { } contest)
                entrances[i].Init(contest.beginTimeSpan, contest.endTimeSpan, contest.showEndTimeSpan, contest.enterImageUrl);
            else
                entrances[i].Node.SetActive(false);
        }
    }

    public bool CheckHasNewActivity() => PreCheck && models[0].groupId != Data.OpenedActivityIdCache.Value;

    public void ShowNewActivity(Action? closeAction)
    {
        Data.OpenedActivityIdCache.Value = models[0].groupId;
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelActivity, closeAction);
        Data.ActivityShowNumCache.Value = models[0].currentPropNum;
        UITravel.Current?.Controller.SetStopLoopSlotNext();
        TravelSellingPoints.ExpoChampionship(ByItself, TimeHelper.ServerSeconds < models[0].endTimeSpan ? Running : Over);
    }

    /// <summary>True when the player has won medals that he hasn't seen fly. He is seeing them now.</summary>
    public bool CheckIsNeedShowFly()
    {
        if (!PreCheck || Data.ActivityShowNumCache.Value == models[0].currentPropNum)
            return false;
        Data.ActivityShowNumCache.Value = models[0].currentPropNum;
        return true;
    }

    /// <summary>The reels have brought some.</summary>
    public void ShowWonMedals() => VornaTravelLogic.Inst.RequestChampionShipEnterInfo(() =>
    {
        if (!IsDestroyed && CheckIsNeedShowFly())
            ShowMedalGrow();
    });

    /// <summary>What the contest collects flies to its door.</summary>
    public void ShowMedalGrow()
    {
        if (entrances.Count == 0 || UITravel.Current?.Effects is not { } effects)
            return;
        var (url, end) = (models[0].propUrl, entrances[0].Place);
        PictureDownloader.Inst.GetRes(url, ResEnum.Pic, this.WhileOpen<ResCache>(_ => effects.Play("Medal", MedalTime, effects.MachineVfxPos, () => effects.PlayAt(end, "MedalGot", MedalEndTime), medal =>
        {
            medal.GetComponent<VfxTravelActivityMedal>()!.Load(url, effects.Source.Position, end);
            MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_GATHER_CHAMPION_PROP);
        })));
    }
}
