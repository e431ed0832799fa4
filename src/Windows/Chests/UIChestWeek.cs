using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>What the chests of this week bring on top, at four steps.</summary>
public sealed class UIChestWeek : BaseBehaviour
{
    const int Steps = 4;
    const float RuleTime = 3;

    [Bind] readonly Node goRuleTip = null!;
    [Bind] readonly Button btnRule = null!;
    [Bind] readonly Text txtProcess = null!;
    [Bind("track/bar")] readonly Image imgSlider = null!;
    [Bind] readonly Node items = null!;

    static SkinChestWeeklyNewModel? Week => ChestWeekLogic.Inst.LogicData.SkinChestWeeklyModel;

    protected override void OnCreated() => Bind(btnRule, () =>
    {
        WindowMotion.ShowFor(RuleTime, goRuleTip, goRuleTip);
    });

    protected override void OnEnabled()
    {
        Hear<SkinChestWeeklyNewModel?>(VornaSwaggerProtocal.SkinChestWeeklyV2, Show);
        Hear<List<TreasureInfoModel>?>(VornaSwaggerProtocal.SkinChestWeeklyRewardReceivedV2, OnReceived);
        goRuleTip.SetActive(false);
        Show(Week);
        Hear(EventEnum.TIMEPASS, AskForNewWeek);
    }

    protected override void Ask() => ChestWeekLogic.Inst.RequestChestWeek();

    static void AskForNewWeek()
    {
        if (Week is { } week && week.endTimeSpan < TimeHelper.ServerSeconds)
            ChestWeekLogic.Inst.RequestChestWeek();
    }

    void Show(SkinChestWeeklyNewModel? week)
    {
        var body = Node.FindBelow("body")!;
        if (week?.rewardModels is not { } rewards)
        {
            body.SetActive(false);
            return;
        }
        WindowMotion.Show(body, true);
        txtProcess.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("chest_week_opened"), Math.Min(week.openedNum, week.totalNum), week.totalNum);
        imgSlider.FillAmount = ShareOf(week.openedNum, [.. rewards.Select(static reward => reward.num)]);
        items.ShowRows(rewards, (item, reward) => item.GetComponent<ChestWeekItem>()!.Load(week, reward));
    }

    /// <summary>Each step has a quarter of the bar, however many chests it asks for.</summary>
    public static float ShareOf(int opened, int[] steps)
    {
        var step = Array.FindIndex(steps, number => opened <= number);
        if (step < 0)
            return 1;
        var before = step == 0 ? 0 : steps[step - 1];
        return steps[step] == before ? 0 : ((float)step + (float)(opened - before) / (steps[step] - before)) / Steps;
    }

    void OnReceived(List<TreasureInfoModel>? rewards)
    {
        ChestWeekLogic.Inst.RequestChestWeek();
        if (rewards is { Count: > 0 })
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData { items = UIGetObjectData.ItemsOf(rewards), ButtonOK = UICanUnlockTheme.Remind });
    }
}

/// <summary>One step of the week.</summary>
public sealed class ChestWeekItem : BaseBehaviour
{
    [Bind] readonly Image card = null!;
    [Bind("card/picture")] readonly Image imgIcon = null!;
    [Bind("card/number")] readonly Text txtNum = null!;
    [Bind] readonly Text txtTarget = null!;
    [Bind] readonly Node goReceived = null!;
    [Bind] readonly Node goReached = null!;

    SkinChestWeeklyNewModel? week;
    SkinChestWeeklyRewardNewModel? reward;

    protected override void OnCreated() => Bind(card.GetComponent<Button>(), Receive);

    public void Load(SkinChestWeeklyNewModel week, SkinChestWeeklyRewardNewModel reward)
    {
        (this.week, this.reward) = (week, reward);
        var isReached = reward is { canReceive: true, isReceived: false };
        card.Style = isReached ? "row self" : "card";
        card.GetComponent<Button>()!.Interactable = isReached;
        goReached.SetActive(isReached);
        goReceived.SetActive(reward.isReceived);
        imgIcon.LoadRewardIcon(reward.rewardImageUrl, (LocalAssetType)reward.rewardType);
        var isMoney = (LocalAssetType)reward.rewardType is LocalAssetType.Coin or LocalAssetType.Diamond;
        txtNum.Content = (isMoney ? "" : "×") + reward.rewardCount.ToString("N0", CultureInfo.InvariantCulture);
        txtTarget.Content = reward.num.ToString(CultureInfo.InvariantCulture);
    }

    void Receive()
    {
        if (week == null || reward is not { canReceive: true, isReceived: false })
            return;
        if (week.endTimeSpan <= TimeHelper.ServerSeconds)
        {
            UIManager.Inst.ToastByID("ids_toast_chest_week_over");
            return;
        }
        ChestWeekLogic.RequestChestWeekReceive(week.recordId, reward.level, card.GetComponent<Button>()!.AwaitAnswer());
    }
}
