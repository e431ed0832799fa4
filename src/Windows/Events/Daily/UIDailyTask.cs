using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>The tasks of the day.</summary>
public sealed class UIDailyTask : PopupUIBase
{
    const int Query = 1, Collect = 2, Refresh = 3;

    [Bind] readonly Node list = null!;
    [Bind] readonly Text next = null!;

    readonly Dictionary<int, UIDailyTaskItem> m_items = [];

    protected override void RegisterEvents()
    {
        Hear<DailyTaskResponse>(Command.DailyTask, OnDailyTaskResponse);
        EachSecond(TimeGoesOn);
    }

    protected override void UpdateInfo() => UpdateGrid(HallData.Inst.dailyTaskList);

    protected override void Ask() => HallNet.Inst.AskForDailyTasks();

    void TimeGoesOn() => next.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("event_new_tasks"),
        TimeHelper.ConvertToTimeSpan(TimeHelper.Today.Next.Start.ToUnixTimeSeconds() - TimeHelper.ServerSeconds, "0", true)!);

    void OnDailyTaskResponse(DailyTaskResponse reply)
    {
        if (reply.Op is Query or Refresh)
            UpdateGrid(HallData.Inst.dailyTaskList);
        else if (reply is { Op: Collect, Result: OperateResult.Success } && m_items.TryGetValue(reply.taskId, out var item))
            item.FinishTask();
    }

    /// <summary>What can be collected stands on top, what is over at the end.</summary>
    void UpdateGrid(IReadOnlyList<DailyTask> tasks)
    {
        m_items.Clear();
        list.ShowRows([.. tasks.OrderBy(static task => task.State switch { UIDailyTaskItem.Done => 0, UIDailyTaskItem.Running => 1, _ => 2 })], (row, task) =>
        {
            var item = row.GetComponent<UIDailyTaskItem>()!;
            item.SetInfo(task);
            m_items[task.taskId] = item;
        });
    }
}

/// <summary>One of them: how far it is, what it brings, and the way there.</summary>
public sealed class UIDailyTaskItem : BaseBehaviour
{
    public const int Running = 0, Done = 1, Received = 2;

    const int Collect = 2;
    const float Faded = 0.5f;

    [Bind] readonly Image box = null!;
    [Bind] readonly Text m_rewardnum = null!;
    [Bind] readonly Text content = null!;
    [Bind("progress/bar")] readonly Image slider = null!;
    [Bind("progress/text")] readonly Text sliderNum = null!;
    [Bind] readonly AlphaGroup mask = null!;
    [Bind] readonly Node finishImg = null!;
    [Bind] readonly Button goBtn = null!;
    [Bind] readonly Button collectBtn = null!;

    DailyTask? taskInfo;

    protected override void OnCreated()
    {
        Bind(goBtn, GoFun);
        Bind(collectBtn, CollectFun);
    }

    public void SetInfo(DailyTask task)
    {
        taskInfo = task;
        var done = Math.Min(task.compNum, task.Num);
        m_rewardnum.Content = task.rewardNums.ToString("N0", CultureInfo.InvariantCulture);
        box.Sprite = Pictures.Load($"Textures/Look/coins-{Math.Clamp(task.Quality, 1, 3)}");
        sliderNum.Content = string.Create(CultureInfo.InvariantCulture, $"{done} / {task.Num}");
        slider.FillAmount = task.Num > 0 ? (float)done / task.Num : 1;
        slider.Style = done >= task.Num ? "bar green" : "bar";
        content.Content = TextOf(task);
        GetComponent<Image>()!.Style = task.State == Done ? "row self" : "row";
        mask.Alpha = task.State == Received ? Faded : 1;
        finishImg.SetActive(task.State == Received);
        goBtn.Node.SetActive(task.State == Running);
        collectBtn.Node.SetActive(task.State == Done);
    }

    static string TextOf(DailyTask task) => JsonText.Read<List<DailyTaskLanguageConfig>>(task.languageConfig ?? "")?.Find(static text => text.languageId == LanguageManager.Inst.LangID)?.Content ?? "";

    public void FinishTask()
    {
        taskInfo!.State = Received;
        SetInfo(taskInfo);
    }

    void CollectFun()
    {
        if (taskInfo != null)
            HallNet.Inst.SendDailyTaskRequest(Collect, taskInfo.taskId);
    }

    void GoFun()
    {
        if (taskInfo == null)
            return;
        UIManager.Inst.CloseUIForms(UIDataMgr.UIDailyTask);
        JumpTool.Jump(taskInfo.Condition);
        TrackEventManager.Tag("1000021", "task_list_click", "events_daily_tasks", 1, "task_id", $"{taskInfo.conditionId}", "task_name", content.Content, "entrance_id", "events", "task_type", "2");
    }
}

/// <summary>What a task is called in one language.</summary>
public sealed class DailyTaskLanguageConfig
{
    public int languageId;
    public string? Content;
    public string? Title;
}
