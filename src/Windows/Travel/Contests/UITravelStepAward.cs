using System.Globalization;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The stage of the contest at which the player is: what fills its bar, and what he gets for it.</summary>
public sealed class UITravelStepAward : PopupUIBase
{
    [Bind] readonly Text title = null!;
    [Bind] readonly Text says = null!;
    [Bind] readonly Image picture = null!;
    [Bind] readonly Image icon = null!;
    [Bind] readonly Button btn_award = null!;
    [Bind("btn_award/box")] readonly Image box = null!;
    [Bind("btn_award/text_num")] readonly Text text_num = null!;
    [Bind] readonly Text text_time = null!;
    [Bind] readonly Text text_progress = null!;
    [Bind] readonly Slider progress = null!;

    /// <summary>Several things lie side by side, a single one in its box.</summary>
    [Bind] readonly Node awardShow = null!;

    TravelFunActivity? activity;

    static VornaTravelData Data => VornaTravelLogic.Inst.LogicData;

    protected override void InitComponent() => Bind(btn_award, () =>
    {
        if (Data.currentFunActivityStageConfig.Value is { } stage)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIUnpackInfo, new UnpackInfo { anchored = btn_award.Node.LocalToWorld(btn_award.Node.Rect.Centre), size = btn_award.Node.Size, rewards = [.. stage.Rewards.Select(ToConfig)] });
    });

    static RewardConfig ToConfig(Common.CommonReward reward) => new() { type = (int)reward.Type, imgUrl = reward.imgUrl, count = (int)TravelStages.AmountOf(reward) };

    protected override void RegisterEvents()
    {
        Hear(Data.currentFunActivityStageConfig, Refresh);
        EachSecond(UpdateTime);
    }

    protected override void UpdateInfo()
    {
        Refresh(Data.currentFunActivityStageConfig.Value);
        TravelSellingPoints.ExpoStepAward();
    }

    void Refresh(TravelFunActivityStage? stage)
    {
        activity = Data.travelFunActivity.Value;
        if (stage == null)
            return;
        if (activity != null)
        {
            var words = TravelWords.Inst.contests.ElementAtOrDefault((int)activity.activityConfigId - 1);
            title.Content = TravelWords.Inst.ContestName((int)activity.activityConfigId);
            says.Content = TravelWords.Say(words?.says ?? []);
            picture.LoadUrl(activity.imageUrl1);
            icon.LoadUrl(activity.imageUrl1);
        }
        box.LoadUrl(stage.boxImageUrl);
        var isSingle = stage.Rewards.Count == 1;
        btn_award.Node.SetActive(isSingle);
        awardShow.SetActive(!isSingle);
        if (isSingle)
            text_num.Content = Util.ToKMString(TravelStages.AmountOf(stage.Rewards[0]));
        else
            awardShow.ShowRows(stage.Rewards, static (cell, reward) => cell.GetComponent<TravelPackReward>()!.Show(new GiftPackRewardConfig { rewards = [ToConfig(reward)] }, null));
        var collected = Math.Min(Data.currentActivityStageItemNum, stage.propNum);
        text_progress.Content = string.Create(CultureInfo.InvariantCulture, $"{collected} / {stage.propNum}");
        (progress.Max, progress.Value) = (Math.Max(1, stage.propNum), collected);
    }

    void UpdateTime()
    {
        if (activity == null)
            return;
        if (activity.endTime < TimeHelper.ServerMilliseconds)
        {
            text_time.Content = LocalizationManager.GetLocalizationData("travel_contest_over");
            activity = null;
            return;
        }
        text_time.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("end_in_f"), TimeHelper.GetMediumDurationString((activity.endTime - TimeHelper.ServerMilliseconds) / 1000));
    }
}
