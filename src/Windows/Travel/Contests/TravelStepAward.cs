using System.Collections;
using System.Globalization;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The contest with stages, at the edge of the travel screen: what the reels have brought of its pictures fills a bar, and each full bar gives a box.</summary>
public sealed class TravelStepAward : BaseBehaviour
{
    const double Grace = 30_000;
    const float CheckTime = 1, GatherTime = 1.2f, BeforeBar = 0.5f, StageTime = 2, NextTime = 0.5f;

    [Bind] readonly Node activeObject = null!;
    [Bind] readonly Button btn_open = null!;
    [Bind] readonly Text text_stepAwardProgress = null!;
    [Bind] readonly Slider stepAwardProgress = null!;
    [Bind] readonly Image activityImage = null!;
    [Bind] readonly Node addParticleEffect = null!;
    [Bind] readonly Node finishedParticle = null!;
    [Bind] readonly Text text_num = null!;
    [Bind] readonly RawImageChangeTween awardImage = null!;

    /// <summary>Seconds that the bar takes.</summary>
    [Bind] readonly float time = 0.5f;

    TravelFunActivity? travelFunActivity;
    float currentNum, targetNum, elapsedTime;
    int maxNum;
    Routine? runner;
    bool dirty;

    static VornaTravelData Data => VornaTravelLogic.Inst.LogicData;

    static TravelFunActivityStage? Stage => Data.currentFunActivityStageConfig.Value;

    protected override void OnCreated() => Bind(btn_open, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UITravelStepAward));

    protected override void OnEnabled()
    {
        Hear(Data.travelFunActivity, activity => travelFunActivity = activity);
        Hear(Data.currentFunActivityStageConfig, ShowStage);
        Hear(EventEnum.ActivityItemNumAdd, OnPropsAdded);
        Hear(EventEnum.TravelMeCarIdChange, () => ShowStage(Stage));
        travelFunActivity = Data.travelFunActivity.Value;
        ShowStage(Stage);
        Every(CheckTime, CheckTime, CheckEnd);
    }

    protected override void OnDisabled()
    {
        Rest();
        addParticleEffect.SetActive(false);
    }

    /// <summary>The next contest begins when this one is over.</summary>
    void CheckEnd()
    {
        if (travelFunActivity == null || travelFunActivity.endTime + Grace >= TimeHelper.ServerMilliseconds)
            return;
        travelFunActivity = null;
        VornaTravelLogic.Inst.RequestTravelFunActivity();
    }

    void ShowStage(TravelFunActivityStage? stage)
    {
        activeObject.SetActive(stage != null);
        if (travelFunActivity is { } activity)
            activityImage.LoadUrl(activity.imageUrl1);
        awardImage.PlayTween(stage?.boxImageUrl ?? "", change: () => ShowAmount(stage));
        RefreshProgress(stage);
        if (Data.getNextFunActivityStageConfig(stage) is { boxImageUrl.Length: > 0 } next)
            PictureDownloader.Inst.GetRes(next.boxImageUrl, ResEnum.Preload, null);
    }

    /// <summary>A single thing is named, more of them are a surprise.</summary>
    void ShowAmount(TravelFunActivityStage? stage)
    {
        text_num.Node.SetActive(stage is { Rewards.Count: 1 });
        if (stage is { Rewards: [var reward] })
            text_num.Content = Util.ToKMString(TravelStages.AmountOf(reward));
    }

    void Rest()
    {
        runner?.Stop();
        (runner, dirty) = (null, false);
    }

    void RefreshProgress(TravelFunActivityStage? stage)
    {
        if (runner != null)
        {
            Rest();
            EventMarkAndExecute.GiveUp(EventMarkAndExecute.StepAwardFinished);
        }
        targetNum = currentNum = Data.currentActivityStageItemNum;
        if (stage == null)
            return;
        targetNum = currentNum = Math.Min(Data.currentActivityStageItemNum, stage.propNum);
        Show(currentNum, stage.propNum);
    }

    void Show(float count, int most)
    {
        (stepAwardProgress.Max, stepAwardProgress.Value) = (Math.Max(1, most), count);
        text_stepAwardProgress.Content = string.Create(CultureInfo.InvariantCulture, $"{MathF.Ceiling(count)} / {most}");
    }

    // More of them

    void OnPropsAdded()
    {
        StartRoutine(CoGather());
        StartRoutine(CoBegin());
    }

    IEnumerator CoGather()
    {
        addParticleEffect.SetActive(true);
        MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_GATHER_ACTIVITY_PROP);
        yield return Yielders.WaitForSeconds(GatherTime);
        addParticleEffect.SetActive(false);
    }

    IEnumerator CoBegin()
    {
        yield return Yielders.WaitForSeconds(BeforeBar);
        if (runner is { IsOver: false })
            dirty = true;
        else
            runner = StartRoutine(CoRun());
    }

    /// <summary>What has come can fill several bars, one after the other.</summary>
    IEnumerator CoRun()
    {
        do
        {
            dirty = false;
            if (Stage is not { } current || travelFunActivity is not { } activity)
                break;
            var stage = current.stageId;
            foreach (var next in activity.activityStages.ToArray())
            {
                if (next.stageId != stage)
                    continue;
                if (Data.currentActivityStageItemNum >= next.propNum)
                    stage++;
                StartRoutine(CoFill(next));
                yield return Yielders.WaitForSeconds(StageTime);
            }
            if (stage != current.stageId)
                EventMarkAndExecute.MarkEvent(EventMarkAndExecute.StepAwardFinished);
        }
        while (dirty);
        runner = null;
    }

    IEnumerator CoFill(TravelFunActivityStage stage)
    {
        finishedParticle.SetActive(false);
        (elapsedTime, maxNum) = (0, stage.propNum);
        var isFull = Data.currentActivityStageItemNum >= stage.propNum;
        if (isFull)
        {
            MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_REACH_ACTIVITY_REWARD);
            Data.currentActivityStageItemNum -= stage.propNum;
        }
        targetNum = isFull ? stage.propNum : Data.currentActivityStageItemNum;
        if (targetNum == 0 && currentNum == 0)
            Show(0, maxNum);
        yield return Yielders.WaitForSeconds(time);
        if (!isFull)
            yield break;
        var next = Data.getNextFunActivityStageConfig(stage);
        awardImage.PlayTween(next?.boxImageUrl ?? "", true, () => ShowAmount(next));
        if (next != null)
        {
            finishedParticle.SetActive(true);
            yield return Yielders.WaitForSeconds(NextTime);
            Show(0, next.propNum);
        }
        targetNum = currentNum = 0;
    }

    protected override void OnUpdate()
    {
        if (targetNum <= currentNum)
            return;
        elapsedTime += Clock.FrameTime;
        Show(currentNum + (targetNum - currentNum) * Math.Clamp(elapsedTime / time, 0, 1), maxNum);
        if (elapsedTime > time)
            currentNum = targetNum;
    }
}

/// <summary>What a stage gives.</summary>
static class TravelStages
{
    /// <summary>Whoever has a better car gets more crystals.</summary>
    public static long AmountOf(Common.CommonReward reward) =>
        reward.Type == Common.ItemType.TravelFunGold && VornaTravelLogic.Inst.LogicData.CurrentCarConfig is { } car ? reward.Num * car.baseGold : reward.Num;
}
