using GameHallV2;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Leads through a feature step by step. What a player has been shown is remembered here and by the server, so that nothing comes twice, on whatever computer.
/// A step of assets/Resources/Configs/TutorialStepConfigs names the control that stays bright; its words stand in Texts/tutorials. When the control doesn't come
/// in time the lesson breaks off, and begins again another time. The console (F12) opens an editor with "tutorial" that writes the step for whatever is tapped.
/// </summary>
public sealed class TutorialController : BaseController<TutorialController>
{
    /// <summary>The journey round the world teaches anew with each of its versions, which stands above the tutorial's number.</summary>
    const int TravelVersionHeadShiftOffset = 24;

    /// <summary>The server keeps the guides of single features beside the tutorials, under numbers from here on.</summary>
    const int FirstGuide = 1000;

    const double Quiet = 3;

    /// <summary>Seconds between two lessons for which he hasn't asked.</summary>
    const double Peace = 2 * 60;

    readonly TutorialCache ClientRecords = new();

    /// <summary>What the server knows.</summary>
    Dictionary<int, TutorialRecord> Records = [];

    /// <summary>What was said to the server since it last told what it knows. On a broken line it has not heard it.</summary>
    readonly Dictionary<(int Player, int Key), int> said = [];

    TutorialConfig? tutorialConfig;
    List<int>? stepList;
    int index;
    double endedAt = double.NegativeInfinity;

    /// <summary>The server has told which tutorials are over.</summary>
    public bool HaveInit { get; private set; }

    public bool InTheTutorial => stepList != null;

    protected override void RegisterEvents() => EventManager.Inst.OnSwitchAccount += () => (Records, HaveInit) = ([], false);

    /// <summary>He taps and writes nothing just now: what comes by itself would take the next tap or word from what it was meant for.</summary>
    public static bool HasTime => Pointer.SinceLastPress > Quiet && !Keys.IsWriting;

    /// <summary>He has just been shown something else, and would feel lectured.</summary>
    public bool LeavesInPeace => Clock.RealTime - endedAt < Peace;

    public TutorialEnum GetCurrentTutorialConfigId => (TutorialEnum)(tutorialConfig?.ID ?? 0);

    public TutorialStepConfig? GetCurrentStepConfig(int stepId) => tutorialConfig == null ? null : TutorialStepConfigManager.Inst.GetItem(tutorialConfig.ID, $"{stepId}");

    static TutorialConfig? Find(TutorialEnum id) => TutorialConfigManager.Inst.GetItem($"{(int)id}");

    // What is over

    /// <summary>A tutorial that nobody has written counts as over.</summary>
    public bool IsTutorialFinish(TutorialEnum id) => Find(id) is not { } tutorial || IsRecord(tutorial)
        || tutorial.PlayerPreKey.Length > 0 && PlayerPrefs.HasKey(TextFormat.Fill(tutorial.PlayerPreKey, PlayerData.Inst.id));

    bool IsRecord(TutorialConfig tutorial) => Records.ContainsKey(KeyOf(tutorial)) || ClientRecords.Value?.ContainsKey(KeyOf(tutorial)) == true;

    bool CanStart(TutorialConfig tutorial) => tutorial.PreTutoiral == TutorialEnum.None || Find(tutorial.PreTutoiral) is { } before && IsRecord(before);

    static int KeyOf(TutorialConfig tutorial) => tutorial.IsTravel ? tutorial.ID + (VornaTravelLogic.Inst.LogicData.TravelVersion << TravelVersionHeadShiftOffset) : tutorial.ID;

    /// <summary>He has been led through a feature, here or on another device.</summary>
    public bool Knows(GuideType guide) => Records.ContainsKey(FirstGuide + (int)guide);

    public void Remember(GuideType guide)
    {
        if (!Knows(guide))
            Record(FirstGuide + (int)guide, (int)WeakGuideStatus.FINISH);
    }

    void Record(TutorialConfig tutorial, int step) => Record(KeyOf(tutorial), step);

    void Record(int key, int step)
    {
        said[(PlayerData.Inst.id, key)] = step;
        Records[key] = new TutorialRecord { RecordID = step };
        var known = ClientRecords.Value ?? [];
        known[key] = Records[key];
        HallNet.Inst.SendMsgV2(MessageTypeV2.AccountCompleteGuideCmd, new AccountCompleteGuideRequest { Idx = PlayerData.Inst.id, tutorialType = key, recordStepId = step });
        ClientRecords.Save();
    }

    /// <summary>A failed answer knows nothing of what he has seen.</summary>
    public void OnTutorialRecordsRes(AccountCompletedGuideRecordResponse res)
    {
        if (res.Result != Common.OperateResult.Success)
            return;
        Records = [];
        foreach (var record in res.tutorialRecords)
            Records[record.tutorialType] = new TutorialRecord { RecordID = record.recordStepId };
        ClientRecords.Value = Records;
        foreach (var (lesson, step) in said.Where(static lesson => lesson.Key.Player == PlayerData.Inst.id).ToArray())
        {
            said.Remove(lesson);
            if (!Records.ContainsKey(lesson.Key))
                Record(lesson.Key, step);
        }
        HaveInit = true;
        GuidedGame.CheckRecord();
    }

    /// <summary>He has learned it without being led.</summary>
    public void FinishTutorialDirectly(TutorialEnum id)
    {
        if (!IsTutorialFinish(id) && GetCurrentTutorialConfigId != id && Find(id) is { } tutorial && CanStart(tutorial))
            Record(tutorial, tutorial.Steps[^1]);
    }

    // Leading

    /// <summary>
    /// One that is running already ends instead, and the new one comes another time. So it does as long as nobody knows what he has seen on other devices.
    /// </summary>
    public bool StartTutorial(TutorialEnum id)
    {
        if (!HaveInit || IsTutorialFinish(id) || GetCurrentTutorialConfigId == id)
            return false;
        if (InTheTutorial)
        {
            Finish();
            return false;
        }
        if (Find(id) is not { Steps.Count: > 0 } tutorial || !CanStart(tutorial))
            return false;
        (tutorialConfig, stepList, index) = (tutorial, tutorial.Steps, 0);
        PlayStep();
        return InTheTutorial;
    }

    /// <summary>A step that nobody has written counts as over.</summary>
    void PlayStep()
    {
        if (GetCurrentStepConfig(stepList![index]) is not { } step)
            PlayNext();
        else if (UIManager.Inst.ExistUI(UIDataMgr.UITutorial))
            EventManager.Invoke(EventEnum.TutorialStepNext, step);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UITutorial, step);
    }

    /// <summary>What the step waited for has come.</summary>
    public void PlayNext()
    {
        if (stepList == null)
            return;
        var step = GetCurrentStepConfig(stepList[index]);
        if (step is { Record: true })
            Record(tutorialConfig!, step.Id);
        EventManager.Invoke(EventEnum.TutorialStepFinish, step?.TriggerNextEvent);
        if (++index < stepList.Count)
            PlayStep();
        else
            Finish();
    }

    /// <summary>The running one is over, also when he has skipped the rest.</summary>
    public void Finish()
    {
        var tutorial = stepList == null ? null : tutorialConfig;
        Stop();
        if (tutorial == null)
            return;
        Record(tutorial, tutorial.Steps[^1]);
        EventManager.Invoke(EventEnum.TutorialFinish, (TutorialEnum)tutorial.ID);
    }

    /// <summary>Something came between; it begins again another time.</summary>
    public void Break() => Stop();

    void Stop()
    {
        if (InTheTutorial)
            endedAt = Clock.RealTime;
        (tutorialConfig, stepList, index) = (null, null, 0);
        if (!UIManager.Inst.ExistUI(UIDataMgr.UITutorial))
            return;
        UIManager.Inst.CloseUIForms(UIDataMgr.UITutorial);
        EventManager.Invoke(EventEnum.TutorialHide);
    }
}

/// <summary>How far a player has been led.</summary>
public sealed class TutorialRecord
{
    public int RecordID;
}

public sealed class TutorialCache() : CacheWithID<Dictionary<int, TutorialRecord>>("tutorial", "{}");
