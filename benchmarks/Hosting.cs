/*
 * Scrolls a list of hosted tables while one after another is reported as changed. Scroll waits for
 * the tables that the hall brings, fills the shared vipRoomListInfo up to 300 with copies, tells
 * the page to set itself up, and then sends updates from EachFrame.
 */
using GameHall;
using Vorna.Engine;

namespace Vorna.Benchmarks;

/// <summary>Many people host tables.</summary>
static class Hosting
{
    const int Tables = 300;

    [Moving("300 hosted tables that change all the time", HasNews = true)]
    static void Scroll(Stage stage)
    {
        stage.EnterGame("hall").Node.Destroy();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIVipRoom);
        stage.Until(static () => HallData.Inst.vipRoomListInfo.Count > 3);
        var tables = HallData.Inst.vipRoomListInfo;
        // The wait above guarantees indexes 0 to 3; number 6 copies table 2.
        for (var number = tables.Count; number < Tables; number++)
            tables.Add(CopyOf(tables[number % 4], number));
        UIDataMgr.UIVipRoom.Tell(VipRoomOp.INITVIEW);
        var list = UIManager.Inst.GetUI(UIDataMgr.UIVipRoom)!.Node.GetComponentInChildren<List>()!;
        var frame = 0;
        stage.EachFrame = () =>
        {
            list.View.Velocity = new(0, 2500);
            // The first four shown rows take turns; a missing row or table skips the update for
            // that frame.
            if (list.Shown.Select(static row => row.GetComponent<HostedRow>()).OfType<HostedRow>().ElementAtOrDefault(frame++ % 4) is { } row
                && tables.Find(table => table.Roomid == row.m_roomId) is { } changed)
                UIDataMgr.UIVipRoom.Tell(VipRoomOp.VIPROOMEVENT, VipRoomEvent.Update, new List<VipRoomData> { changed });
        };
    }

    static VipRoomData CopyOf(VipRoomData table, int number)
    {
        // Encoding and decoding gives a separate object, so the new Roomid leaves the copied table
        // alone.
        var copy = Messages.Decode<VipRoomData>(Messages.Encode(table));
        copy.Roomid = number;
        return copy;
    }
}
