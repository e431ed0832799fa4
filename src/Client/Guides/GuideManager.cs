using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Shows newcomers the way, one guide at a time: its steps go on when the player has done what they ask for. Types from 100 on have no steps. They only
/// hint at a control, until the player has used it.
/// </summary>
public sealed class GuideManager : SingletonTemplate<GuideManager>
{
    const string weakGuideKey = "WeakGuide_";
    const int FirstWeakType = 100;

    /// <summary>The one that runs.</summary>
    public GuideImpl? guide { get; private set; }

    public GuideStep? CurrentStep => guide?.currentStep;

    public bool HasGuide(GuideType type) => CurrentStep?.guideType == type;

    // Leading

    /// <summary>Begins it, also when it was finished before. The one that runs gives way.</summary>
    public void StartGuide(GuideType type, int guideId)
    {
        if ((int)type >= FirstWeakType)
        {
            TriggerWeakGuide(type);
            return;
        }
        guide = GuideFactory.CreateGuideImpl(type, guideId);
        guide?.StartGuide();
        TriggerGuide();
    }

    /// <summary>Begins it unless this player has finished it. Says whether it did.</summary>
    public bool StartLocalGuide(GuideType type, int guideId)
    {
        if (IsLocalGuideFinish(type))
            return false;
        StartGuide(type, guideId);
        return true;
    }

    /// <summary>Shows the step. The control that it is about answers by itself.</summary>
    void TriggerGuide()
    {
        if (CurrentStep is not { } step)
            return;
        if (step.IsDialog)
            Show(step, null);
        else
            EventManager.Inst.onTriggerGuide.Invoke(step);
        guide?.StartStepGuide(step.guideStep);
    }

    /// <param name="target">The control that it is about.</param>
    public static void Show(GuideStep step, Node? target)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGuide);
        UIDataMgr.UIGuide.Tell(GuideOP.SET_GUIDE, step, target);
    }

    /// <summary>The player has done what the step asked for.</summary>
    public void NextGuide(GuideType type)
    {
        if (HasGuide(type))
            NextGuide();
    }

    public void NextGuide()
    {
        if (CurrentStep is not { } step)
            return;
        RecordGuide(step.guideStep, GuideStepStatus.FINISH);
        if (guide?.nextGuide() != true)
        {
            FinishGuide(false);
            return;
        }
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGuide);
        TriggerGuide();
    }

    /// <param name="skip">The player doesn't want to be led to its end.</param>
    public void FinishGuide(bool skip)
    {
        if (guide is not { } ended)
            return;
        if (skip)
            RecordGuide(ended.guideId, GuideStepStatus.SKIP);
        guide = null;
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGuide);
        ended.FinishGuide();
        if (ended.currentStep is { } last)
            SaveWeakGuideStatus(last.guideType, WeakGuideStatus.FINISH);
    }

    /// <summary>The player needn't be shown it any more.</summary>
    public void FinishGuide(GuideType type)
    {
        guide = GuideFactory.CreateGuideImpl(type, 1);
        FinishGuide(true);
    }

    /// <summary>Whoever was led has left.</summary>
    public void Forget() => guide = null;

    /// <summary>What it was about has gone with its screen; it begins again another time. Only the way to the first skin leads from one screen to the next.</summary>
    public void Break()
    {
        if (!HasGuide(GuideType.SKIN_GUIDE))
            Forget();
    }

    public void RecordGuide(int guideId, GuideStepStatus status) =>
        EventManager.Inst.onGuideStateChanged.Invoke(guideId, status, CurrentStep?.guideType ?? GuideType.None);

    // What is remembered

    static string KeyOf(GuideType type) => string.Create(CultureInfo.InvariantCulture, $"{weakGuideKey}{PlayerData.Inst.id}_{(int)type}");

    public WeakGuideStatus GetWeakGuideStatus(GuideType type) =>
        TutorialController.Inst.Knows(type) ? WeakGuideStatus.FINISH : (WeakGuideStatus)PlayerPrefs.GetInt(KeyOf(type), 0);

    public bool IsLocalGuideFinish(GuideType type) => GetWeakGuideStatus(type) == WeakGuideStatus.FINISH;

    static void SaveWeakGuideStatus(GuideType type, WeakGuideStatus status)
    {
        PlayerPrefs.SetInt(KeyOf(type), (int)status);
        if (status == WeakGuideStatus.FINISH)
            TutorialController.Inst.Remember(type);
        EventManager.Inst.onWeakGuide.Invoke(type);
    }

    public static void SetGuideState(GuideType type, GuideStepStatus status) => PlayerPrefsUtil.SetIntWithID(TextFormat.Fill(PPDefine.GUIDE_STATE, (int)type), (int)status, "_");

    public static GuideStepStatus GetGuideState(GuideType type) => (GuideStepStatus)PlayerPrefsUtil.GetIntWithID(TextFormat.Fill(PPDefine.GUIDE_STATE, (int)type), 0, "_");

    // Hints

    void TriggerWeakGuide(GuideType type)
    {
        if (!IsLocalGuideFinish(type))
            SaveWeakGuideStatus(type, WeakGuideStatus.VALID);
    }

    public void WeakGuideFinish(GuideType type)
    {
        if (GetWeakGuideStatus(type) == WeakGuideStatus.VALID)
            SaveWeakGuideStatus(type, WeakGuideStatus.FINISH);
    }
}
