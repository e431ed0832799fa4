using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using ChatRoom;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>Whoever runs the server reads what people have done in a room.</summary>
public sealed partial class ReportTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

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
        var told = Line().Matches(client.ServerLog).Select(static line => JsonNode.Parse(line.Groups[1].Value)!).Where(static report => report["actionType"] != null).ToArray();
        string[] lines = [.. told.Select(static report => $"{report["actionType"]} {(report["actionValue"] is JsonObject what ? what["action"] : "")}")
            .Where(static line => !line.StartsWith("mic", StringComparison.Ordinal))];
        Assert.Equal(["logINRoom in", "seat on", "text "], lines[..3]);
        // Both go out at once.
        Assert.Equal(["logINRoom out", "seat off"], lines[3..].Order(StringComparer.Ordinal));
        Assert.All(told, static report => Assert.Equal("Search", (string?)report["scenario"]));
        client.AssertNothingFailed();
    }
}
