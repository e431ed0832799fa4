using ChatRoom;
using ChessGame;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;

namespace Vorna;

/// <summary>Guests play on a small server of the page's own, and it is watched as in a room.</summary>
public sealed class WatchedGamePage : Component
{
    const int Onlooker = 77, Guests = 4;

    [Bind] readonly Node place = null!;
    [Bind] readonly Button begin = null!;
    [Bind] readonly Button end = null!;

    readonly string folder = Path.Combine(Path.GetTempPath(), $"vorna-gallery-{Guid.NewGuid():N}");
    ServerHost? server;
    Node? show;

    protected override void OnCreated()
    {
        begin.onClick.Add(Watch);
        end.onClick.Add(Stop);
    }

    protected override void OnDestroyed()
    {
        if (server == null)
            return;
        Stop();
        Task.Run(async () => await server.DisposeAsync()).Wait();
        Directory.Delete(folder, recursive: true);
    }

    void Watch()
    {
        if (show != null)
            return;
        server ??= Task.Run(() => ServerHost.StartAsync(new ServerOptions { DataFolder = folder, Ports = ServerPorts.Any })).Result;
        DeploymentSettings.Current = server.Settings;
        PlayerData.Inst.id = Onlooker;
        RoomLogic.Inst.LogicData.roomId = 1;
        RoomMicLogic.Inst.LogicData.m_roomMicType.Value = RoomMicType.Rebroadcast;
        show = Templates.Create("Blueprints/UI/Room/Watch/Rebroadcast", place);

        var players = server.Play((ComputerPlayers computers) => computers.All().Take(Guests).ToArray());
        var (table, ticket) = server.Play((LudoTables tables) =>
        {
            var table = tables.Open(new TableRequest(RoomType.Normal, TableMode.Public, 2000, players))!;
            return (table, tables.Watch(table, new TablePlayer(Onlooker, "", "", 1, false), players[0].Id, Common.WatchGameType.ChatRoom)!);
        });
        (RebroadcastLogic.Inst.LogicData.gameId, RebroadcastLogic.Inst.LogicData.toId) = (table.RoomId, players[0].Id);
        var game = LDGameManager.Inst;
        (game.TicketToken, game.RoomInfo.roomId, game.WatchType) = (ticket, table.RoomId, Common.WatchGameType.ChatRoom);
        GameNet.Inst.StartConnect(server.Settings.GameSocket, Common.WatchGameType.ChatRoom);
    }

    void Stop()
    {
        RebroadcastLogic.Inst.GiveWay();
        show?.Destroy();
        show = null;
        RoomLogic.Inst.LogicData.roomId = 0;
    }
}
