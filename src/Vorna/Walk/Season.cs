namespace Vorna;

static class Season
{
    /// <summary>Today's gift, the tasks, and the gold pass.</summary>
    [Way]
    public static async Task Today(Walker me)
    {
        await me.Go("home");
        await me.Tap("events");
        await me.Until("the events", static () => HallData.Inst.mainTab == MainType.EVENTS);
        await me.Pause(2);
        me.Keep("events");
        await me.Tap("2022");
        await me.See(UIDataMgr.UIDailyBonus_14);
        await me.Tap("day1");
        await me.See(UIDataMgr.UIGetObject);
        await me.Tap("btn_close");
        await me.Tap("Close");
        await me.Tap("2004");
        await me.See(UIDataMgr.UIDailyTask);
        await me.Tap("Close");
        await me.Tap("2011");
        await me.See(UIDataMgr.UIEventPass);
        await me.Tap("Close");
        await me.Until("the events again", static () => HallData.Inst.mainTab == MainType.EVENTS);
    }
}
