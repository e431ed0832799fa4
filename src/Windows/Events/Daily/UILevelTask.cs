using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>What levels bring: those that wait first, then those to come, then those that were collected.</summary>
public sealed class UILevelTask : PopupUIBase
{
    [Bind] readonly Text level = null!;
    [Bind("progress/bar")] readonly Image bar = null!;
    [Bind("progress/text")] readonly Text experience = null!;
    [Bind] readonly Button btnRule = null!;
    [Bind] readonly List m_reUse = null!;
    [Bind] readonly UIRewardDes uiRewardDes = null!;

    List<LevelRewardModel> m_infoList = [];

    protected override void InitComponent()
    {
        Bind(btnRule, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.LevelRewardRule)));
        m_reUse.Rows(() => m_infoList, static reward => reward.level, static (UILevelTaskItem row, LevelRewardModel reward) => row.SetInfo(reward));
        m_reUse.View.onMoved.Add(_ => uiRewardDes.Hide());
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.getLevelRewards, UpdateList);
        Hear(EventManager.Inst.expChanged, (_, _) => UpdateList());
    }

    protected override void Ask() => EventsUIRequest.Inst.GetLevelRewardModelsNew();

    protected override void UpdateInfo()
    {
        UpdateList();
        m_reUse.MoveTo(0);
    }

    void UpdateList()
    {
        var player = PlayerData.Inst;
        m_infoList = [.. HallData.Inst.levelTaskList.OrderBy(static task => task.isReceived).ThenBy(static task => task.level)];
        m_reUse.Refresh();
        level.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("event_level"), player.level);
        var (done, whole) = player.GetLevelModel(player.level)?.WayOf(player.exp) ?? default;
        bar.FillAmount = whole > 0 ? (float)done / whole : 1;
        experience.Content = whole > 0 ? string.Create(CultureInfo.InvariantCulture, $"{done:N0} / {whole:N0}") : "";
    }
}

/// <summary>A level and its presents.</summary>
public sealed class UILevelTaskItem : BaseBehaviour
{
    const float Faded = 0.5f;

    [Bind] readonly Text levelTxt = null!;
    [Bind] readonly Text content = null!;
    [Bind] readonly Node rewards = null!;
    [Bind] readonly AlphaGroup mask = null!;
    [Bind] readonly Node finishImg = null!;
    [Bind] readonly Node closed = null!;
    [Bind] readonly Button collectBtn = null!;

    LevelRewardModel? curTask;

    protected override void OnCreated() => Bind(collectBtn, CollectFun);

    public void SetInfo(LevelRewardModel task)
    {
        curTask = task;
        var isReached = PlayerData.Inst.level >= task.level;
        levelTxt.Content = task.level.ToString(CultureInfo.InvariantCulture);
        content.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("event_level"), task.level);
        GetComponent<Image>()!.Style = isReached && !task.isReceived ? "row self" : "row";
        mask.Alpha = task.isReceived ? Faded : 1;
        finishImg.SetActive(task.isReceived);
        collectBtn.Node.SetActive(isReached && !task.isReceived);
        closed.SetActive(!isReached && !task.isReceived);
        rewards.ShowRows(task.rewards ?? [], static (cell, reward) => cell.GetComponent<UIRewardItem>()!.SetBasicInfo(reward));
    }

    void CollectFun()
    {
        if (curTask != null)
            EventsUIRequest.Inst.RequestLevelReward(curTask).Finally(collectBtn.AwaitAnswer());
    }
}
