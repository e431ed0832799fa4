using GameHall;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>The tasks of a day, from the game that finishes them to the coins.</summary>
public sealed class TaskTests : IDisposable
{
    readonly TestClient client = new();

    public TaskTests() => TestClient.LogIn();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Two_games_finish_two_tasks_which_pay_once()
    {
        HallNet.Inst.SendDailyTaskRequest(1, 0);
        TestApp.Until(() => HallData.Inst.dailyTaskList.Count == 6);
        Assert.DoesNotContain(HallData.Inst.dailyTaskList, static task => task.State != 0);
        client.PlayGame(hasWon: true);
        client.PlayGame(hasWon: false);
        TestApp.Until(() => HallData.Inst.dailyTaskList.Count(static task => task.State == 1) >= 2);
        Assert.True(RedDotManager.Inst.Check(RedDotType.DailyTask).AreThere);

        var task = HallData.Inst.dailyTaskList.First(static task => task.State == 1);
        PlazaHttpRequest.Inst.GetGoldPass();
        TestClient.Settle();
        var pass = GoldPassMode.Instance.data.experience.Value;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDailyTask);
        Hand.Tap(UIDataMgr.UIDailyTask, "collectBtn");
        for (var tap = 0; tap < 10; tap++)
            HallNet.Inst.SendDailyTaskRequest(2, task.taskId);
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        TestClient.Settle();
        Hand.Draw("tasks");
        Assert.True(GoldPassMode.Instance.data.experience.Value > pass);
        // His new level can bring coins too, as soon as he sees it.
        var brought = client.Server.Play(static (Purse purse) => purse.RecordsOf(PlayerData.Inst.id, GoodsKind.Coins, 10)).Where(static change => change.Key.StartsWith("task ", StringComparison.Ordinal));
        Assert.Equal(HallData.Inst.dailyTaskList.Where(static done => done.State == 2).Sum(static done => done.rewardNums), brought.Sum(static change => change.Count));

        client.Server.Advance(TimeSpan.FromDays(1));
        TestApp.Until(() => HallData.Inst.dailyTaskList.TrueForAll(static task => task.State == 0));
        client.AssertNothingFailed();
    }

    /// <summary>Both answers carry the same number.</summary>
    [Fact]
    public void Whoever_collects_while_the_tasks_are_still_asked_for_can_put_his_coins_away_at_once()
    {
        client.PlayGame(hasWon: true);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDailyTask);
        Hand.See(UIDataMgr.UIDailyTask, "collectBtn");
        HallNet.Inst.SendDailyTaskRequest(1, 0);
        Pointer.Tap(Hand.Part(UIDataMgr.UIDailyTask, "collectBtn")!);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIGetObject), TestApp.Standstill);
        Assert.False(Surprise.IsAt(UIManager.Inst.GetUI(UIDataMgr.UIGetObject)!.Node));
    }

    [Fact]
    public void Coins_of_tasks_that_nobody_collected_come_by_letter_once()
    {
        HallNet.Inst.SendDailyTaskRequest(1, 0);
        TestApp.Until(() => HallData.Inst.dailyTaskList.Count == 6);
        client.PlayGame(hasWon: true);
        client.PlayGame(hasWon: false);
        TestApp.Until(() => HallData.Inst.dailyTaskList.Count(static task => task.State == 1) >= 2);
        var taken = HallData.Inst.dailyTaskList.First(static task => task.State == 1).taskId;
        HallNet.Inst.SendDailyTaskRequest(2, taken);
        TestApp.Until(() => HallData.Inst.dailyTaskList.Exists(task => task.taskId == taken && task.State == 2));
        TestClient.Settle();
        var left = HallData.Inst.dailyTaskList.Where(static task => task.State == 1).Sum(static task => task.rewardNums);

        for (var day = 0; day < 2; day++)
        {
            var before = HallData.Inst.dailyTaskList[0].taskId;
            client.Server.Advance(TimeSpan.FromDays(1));
            TestApp.Until(() => HallData.Inst.dailyTaskList[0].taskId != before);
        }
        MailLogic.Inst.RequestMailList(true);
        TestClient.Settle();
        var letter = Assert.Single(MailLogic.Inst.Mails, mail => mail.attachmentList is [var inside] && inside.count == left);
        var coins = client.CoinsOf(PlayerData.Inst.id);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMailDetail, letter);
        Hand.See(UIDataMgr.UIMailDetail, "receive_btn");
        Hand.Draw("coins of tasks");
        Hand.Tap(UIDataMgr.UIMailDetail, "receive_btn");
        Hand.See(UIDataMgr.UIGet, "CloseButton");
        Assert.Equal(coins + left, client.CoinsOf(PlayerData.Inst.id));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Nobody_is_to_make_a_friend_for_whom_his_list_has_no_place()
    {
        const int Days = 20;
        var me = PlayerData.Inst.id;
        client.Server.Play((Accounts accounts) => accounts.AddExperience(me, 1000));
        Assert.Contains(ActionCondition.AAddNFriend, Coming());
        client.Server.Play((Database database) =>
        {
            for (var friend = 1; friend <= 200; friend++)
                database.Execute($"INSERT INTO friends VALUES ({me}, {100_000 + friend}, 0)");
        });
        Assert.DoesNotContain(ActionCondition.AAddNFriend, Coming());

        List<ActionCondition> Coming()
        {
            var tasks = new List<ActionCondition>();
            for (var day = 0; day < Days; day++)
            {
                client.Server.Advance(TimeSpan.FromDays(1));
                HallData.Inst.dailyTaskList.Clear();
                HallNet.Inst.SendDailyTaskRequest(1, 0);
                TestApp.Until(static () => HallData.Inst.dailyTaskList.Count == 6);
                tasks.AddRange(HallData.Inst.dailyTaskList.Select(static task => task.Condition));
            }
            return tasks;
        }
    }
}
