using GameHall;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;

namespace Vorna.Tests;

/// <summary>The players of a VIP table are called to their game.</summary>
public sealed class VipTableTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void The_call_leads_to_a_board_without_undo_and_blockades()
    {
        TestClient.LogIn();
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        var me = PlayerData.Inst.id;
        var others = client.Server.Play((ComputerPlayers computers) => computers.All().Take(1).ToArray());
        var table = client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(ChessGame.RoomType.Quick, TableMode.Vip, 100, [new(me, "Ann", "", 1, false), .. others]) { HasUndo = false, HasBlockades = false }))!;
        client.Server.Play((OnlinePlayers online) => online.Send(me, new VipRoomStartResponse
        {
            Idx = me,
            Roomid = table.RoomId,
            Token = table.TicketOf(me),
            gameId = (int)GameID.LUDO,
            Host = client.Server.Settings.GameSocket,
            isPrivate = LDRoomInfo.VipMode,
            gameType = GameType.Quick,
        }));
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UILudo));
        Assert.True(LDGameManager.Inst.RoomInfo is { IsVipMode: true, IgnoreUndo: true, IgnoreBlock: true });
        client.AssertNothingFailed();
    }
}
