using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using ChatRoom;
using Xclient;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>Whoever runs the server reads what people have done in a room.</summary>
public sealed partial class ReportTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    const long House = 100_001;

    static T Wait<T>(Func<Task<T>> ask) => Task.Run(ask).GetAwaiter().GetResult();

    static RoomData Room => RoomLogic.Inst.LogicData;

    [GeneratedRegex("In a room, [0-9]+: (.*)")]
    private static partial Regex Line();

    [Fact]
    public void A_visit_is_told_from_its_way_in_to_its_end()
    {
        TestClient.LogIn();
        UIHelper.EnterChatRoom(100_001, "Search");
        TestApp.Until(static () => Room.roomLogined.Value && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        // Each report goes its own way, and the next could overtake it.
        TestClient.Settle();
        Seating.SitDown();
        TestClient.Settle();
        RoomMessageLogic.Inst.RequestChatText("hello", []);
        TestClient.Settle();
        UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.LeaveRoom);
        TestClient.Settle();
        var told = Told();
        string[] lines = [.. told.Select(Name)
            .Where(static line => !line.StartsWith("mic", StringComparison.Ordinal))];
        Assert.Equal(["logINRoom in", "seat on", "text "], lines[..3]);
        // Both go out at once.
        Assert.Equal(["logINRoom out", "seat off"], lines[3..].Order(StringComparer.Ordinal));
        Assert.All(told, static report => Assert.Equal("Search", (string?)report["scenario"]));
        client.AssertNothingFailed();
    }

    JsonNode[] Told() => [.. Line().Matches(client.ServerLog).Select(static line => JsonNode.Parse(line.Groups[1].Value)!).Where(static report => report["actionType"] != null)];

    static string Name(JsonNode report) => $"{report["actionType"]} {(report["actionValue"] is JsonObject what ? what["action"] : "")}";

    [Fact]
    public void Who_has_removed_him_is_told_and_what_he_played()
    {
        using var owner = Wait(() => Visitor.Open(client.Server, "device of the owner"));
        TestClient.LogIn();
        Wait(() => owner.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = House }));
        client.Server.Play((LocalServer.Rooms rooms) => rooms.GuestOf(owner.Id)!.Role = LocalServer.RoomRole.Owner);
        CRPlazaLogic.Inst.RequestRoomList(Room.currentTab = RoomTab.Popular, 1, null, null, 0, 0);
        TestClient.Settle();
        Door.Enter(House);
        RoomLogic.Inst.RequestJoyRoll();
        Seating.SitDown();
        Wait(() => owner.Ask<KickMicRes>(Pck.RoomMicKick, new KickMicReq { Userid = PlayerData.Inst.id }));
        TestClient.Settle();
        Seating.SitDown();
        Wait(() => owner.Ask<RoomUserSilenceRes>(Pck.RoomSilence, new RoomUserSilenceReq { userId = PlayerData.Inst.id, Enable = true }));
        TestClient.Settle();
        Wait(() => owner.Ask<RoomUserKickRes>(Pck.RoomKick, new RoomUserKickReq { userId = PlayerData.Inst.id }));
        TestClient.Settle();

        var told = Told();
        Assert.All(told, static report => Assert.StartsWith("popular", (string?)report["sessionId"]));
        Assert.Equal("roll_dice", (string?)told.Single(static report => Name(report).StartsWith("game", StringComparison.Ordinal))["actionValue"]!["gameName"]);
        (LeaveSeatReason, int)[] removals = [.. told.Where(static report => Name(report) == "seat off")
            .Select(static report => ((LeaveSeatReason)(int)report["actionValue"]!["reason"]!, (int)report["actionValue"]!["kickUserId"]!))];
        Assert.Equal([(LeaveSeatReason.KickSeat, owner.Id), (LeaveSeatReason.ControllerMute, owner.Id)], removals);
        Assert.Equal(owner.Id, (int)told.Single(static report => Name(report) == "logINRoom out")["actionValue"]!["kickUserId"]!);
        client.AssertNothingFailed();
    }

    /// <summary>Each room is a visit of its own.</summary>
    [Fact]
    public void Whoever_goes_from_room_to_room_is_told_to_have_left_the_first()
    {
        TestClient.LogIn();
        Door.Enter(House);
        UIHelper.EnterChatRoom(House + 1);
        TestApp.Until(static () => Room is { roomId: House + 1, roomLogined.Value: true });
        TestClient.Settle();
        Assert.Equal([(House, "logINRoom in"), (House, "logINRoom out"), (House + 1, "logINRoom in")], Told().Select(static report => ((long)report["roomId"]!, Name(report))).Order());
    }
}
