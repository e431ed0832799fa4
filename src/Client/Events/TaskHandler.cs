using GameHall;
using Vorna;

namespace Net.Message.Handle.Hall;

/// <summary>What the hall gives the player.</summary>
public sealed class TaskHandler : IBaseHandler
{
    const int Query = 1;

    [HallMessageBody(Command.Share, "thanks for sharing")]
    void OnShareResponse(ShareResponse reply)
    {
    }

    [HallMessageBody(Command.ReceiveFree, "free coins")]
    void OnReceiveFreeGold(ReceiveFreeResponse reply)
    {
        if (reply.Result != OperateResult.Success)
        {
            // Coins have come from elsewhere while it was open.
            if (UIManager.Inst.ExistUI(UIDataMgr.UIFreegold))
                UIManager.Inst.MakeSpecifyToast("ids_toast_hasenoughgolds");
            UIManager.Inst.CloseUIForms(UIDataMgr.UIFreegold);
        }
        else if (reply.Opera != Query)
        {
            UIManager.Inst.DestoryUIForms(UIDataMgr.UIFreegold);
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGet, new UIGetData("SetFreeGoldReward", reply.Rewards));
            UIManager.Inst.RemoveFreeGoldPop();
        }
        else if (reply.isReceive && !UIManager.Inst.ExistUI(UIDataMgr.UIFreegold))
        {
            UIManager.Inst.AddLoginPopList(UIDataMgr.UIFreegold.With((reply.leftCount, reply.totalCount, reply.Rewards)), PopIndex.FreeGold, checkRepeat: true,
                canShow: () => !PlayerData.Inst.coinMoney.MoneyEnough(reply.minCoinCondition));
        }
    }

    [HallAnswer(Command.DailyTask, "the tasks of the day")]
    void OnDailyTaskResponse(DailyTaskResponse reply)
    {
        const int list = 1, refresh = 3;
        if (reply.Op == list)
            HallData.Inst.dailyTaskList = reply.Tasks;
        else if (reply.Op != refresh)
            TakeReward(reply);
        EventManager.Inst.dailyTaskEvent.Invoke(reply);
    }

    static void TakeReward(DailyTaskResponse reply)
    {
        const int received = 2;
        HallData.Inst.dailyTaskList.Find(task => task.taskId == reply.taskId)?.State = received;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData(reply.Rewards) { btnNameOK = "result_collect" });
        // It has filled the pass too, which stands in the tab behind.
        PlazaHttpRequest.Inst.GetGoldPass();
    }

    [HallAnswer(Command.TaskArrive, "the task of arriving")]
    void OnTaskArriveResponse(TaskArriveResponse reply)
    {
        if (reply.Op == 0)
            HallData.Inst.taskArriveDetail = reply.Detail;
        EventManager.Inst.TaskArriveResponse.Invoke(reply);
    }
}
