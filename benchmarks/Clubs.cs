using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Benchmarks;

/// <summary>The club of a room with 5,000 members.</summary>
static class Clubs
{
    const int Members = 5000;

    static List Rows => UIManager.Inst.GetUI(UIDataMgr.UIChatRoomInfo)!.Node.GetComponentInChildren<ChatRoomInfoP2>()!.Node.GetComponentInChildren<List>()!;

    [Measured("a club of 5,000 members opens, and who is in it loads page by page", IsLong = true)]
    static IEnumerable<Figure> Opening()
    {
        using var stage = new Stage();
        Profiles.EnterHall(stage);
        Fill(stage);
        UIHelper.EnterChatRoom(HouseRooms.First);
        stage.Until(static () => RoomLogic.Inst.LogicData is { roomLogined.Value: true, webRoomInfo.Value: not null });
        stage.Wait(3);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMemberTeam, null);
        yield return new Figure("slowest frame of the club", Profiles.Slowest(stage, 2), 50);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMemberTeam);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMemberTeamRank);
        yield return new Figure("of its ranking", Profiles.Slowest(stage, 2), 50);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMemberTeamRank);

        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomInfo);
        stage.Wait(2);
        UIManager.Inst.GetUI(UIDataMgr.UIChatRoomInfo)!.Node.GetComponentInChildren<TabGroup>()!.index = 1;
        var slowest = Profiles.Slowest(stage, 2);
        for (var page = 0; page < 5; page++)
        {
            var known = Rows.Count;
            Rows.MoveTo(known - 1);
            slowest = Math.Max(slowest, Profiles.Slowest(stage, 1));
            stage.Until(() => Rows.Count > known);
        }
        yield return new Figure("of its members", slowest, 50);
    }

    static void Fill(Stage stage) => stage.Play((Database database) => database.Transaction(() =>
    {
        var week = stage.Play((Weeks weeks) => weeks.Now);
        for (var member = 1; member <= Members; member++)
        {
            var player = stage.Play((Accounts accounts) => accounts.Create($"Member {member}", "face-fox", 1, 1)).Id;
            database.Execute($"INSERT INTO room_members (player, room, role, time) VALUES ({player}, {HouseRooms.First}, 3, {member})");
            database.Execute($"INSERT INTO club_points VALUES ({HouseRooms.First}, {week}, {player}, {member}, 0)");
        }
        return 0;
    }));
}
