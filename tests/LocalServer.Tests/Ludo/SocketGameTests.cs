using ChessGame;
using Vorna.LocalServer.Ludo;
using static ChessGame.PlayerTurnStatus;

namespace Vorna.LocalServer.Tests.Ludo;

public sealed class SocketGameTests
{
    /// <summary>A player who sees nothing but messages, throws when asked and takes the first move on offer.</summary>
    [Fact]
    public async Task A_whole_game_is_played_over_the_socket()
    {
        using var folder = new TestFolder();
        await using var host = await ServerHost.StartAsync(folder.Options with { Speed = 0 });
        using var client = await TestClient.Guest(host, "device A");
        var table = host.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Quick, TableMode.Public, 100,
            [new(client.Id, "Ann", "", 1, false), new(900_000_001, "Computer", "", 5, true)])))!;
        await client.Connect(host.Settings.GameSocket);
        client.Send(new TicketLoginRequest { Idx = client.Id, Token = table.TicketOf(client.Id), Roomid = table.RoomId });
        Assert.Equal(OperateResult.Success, (await client.Next<LoginResponse>()).Result);

        var moves = new GameChessCanMoveListResponse();
        var (seats, colours, ownThrows) = (0, 0, 0);
        await foreach (var message in client.Game(host))
        {
            if (message is GameChessCanMoveListResponse offered)
                moves = offered;
            else if (message is QuickEnterRoomResponse room)
                // Others may look on already.
                seats = room.Player.Players.Count(static player => player.sitNum >= 0);
            else if (message is GamePlayerColorSelectResponse chosen)
                colours = chosen.Pcolors.Count;
            else if (message is GamePlayerStatusResponse { Status: ThrowStart } toThrow && toThrow.Idx == client.Id)
                client.Send(new GameOperateRequest { Operate = GameOperate.Throw });
            else if (message is GamePlayerStatusResponse { Status: ChoosechessStart } toChoose && toChoose.Idx == client.Id)
                client.Send(Choice(moves.Items[0]));
            else if (message is GameOperateResponse { Operate: GameOperate.Throw } thrown && thrown.Idx == client.Id)
                ownThrows++;
            else if (message is GameResultResponse result)
            {
                Assert.Equal(180, result.winMoney1);
                break;
            }
        }
        Assert.Equal((2, 2), (seats, colours));
        // One game in some hundred is over after five.
        Assert.True(ownThrows > 1);
        Assert.Null(host.Play((LudoTables tables) => tables.RunningTableOf(client.Id)));
    }

    [Fact]
    public async Task A_game_that_ends_on_a_full_disk_is_told_and_paid_when_there_is_room()
    {
        using var folder = new TestFolder();
        await using var host = await ServerHost.StartAsync(folder.Options with { Speed = 0 });
        using var ann = await TestClient.Guest(host, "device A");
        using var ben = await TestClient.Guest(host, "device B");
        var table = host.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Quick, TableMode.Public, 100,
            [new(ann.Id, "Ann", "", 1, false), new(ben.Id, "Ben", "", 1, false)])))!;
        foreach (var client in new[] { ann, ben })
        {
            await client.Connect(host.Settings.GameSocket);
            client.Send(new TicketLoginRequest { Idx = client.Id, Token = table.TicketOf(client.Id), Roomid = table.RoomId });
            await client.Next<LoginResponse>();
        }
        host.Advance(TimeSpan.FromSeconds(10));
        long Coins() => host.Play((Purse purse) => purse.BalanceOf(ben.Id).Coins);
        var coins = Coins();
        host.Play((Database database) => host.Play((Purse purse) => FullDisk.Fill(database, purse, ann.Id)));

        ann.Send(new QuitRoomRequest { Roomid = table.RoomId });
        await ann.Next<QuitRoomResponse>();
        await ben.Next<GameResultResponse>();
        host.Play((Database database) => FullDisk.MakeRoom(database));
        host.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal(coins + 180, Coins());
    }

    [Fact]
    public async Task Whoever_floods_the_table_is_muted_for_a_while_but_can_still_greet()
    {
        using var folder = new TestFolder();
        await using var host = await ServerHost.StartAsync(folder.Options);
        using var ann = await TestClient.Guest(host, "device A");
        var table = host.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Master, TableMode.Public, 100,
            [new(ann.Id, "Ann", "", 1, false), new(900_000_001, "Computer", "", 5, true)])))!;
        await ann.Connect(host.Settings.GameSocket);
        ann.Send(new TicketLoginRequest { Idx = ann.Id, Token = table.TicketOf(ann.Id), Roomid = table.RoomId });
        await ann.Next<LoginResponse>();
        for (var line = 0; line < 50; line++)
            ann.Send(new GameRoomPlayerChatToAllRequestAndResponse { Idx = ann.Id, Msg = $"Hurry up! {line}" });
        var ban = await ann.Next<PlayerBanResponse>();
        Assert.Contains("write again", ban.toastText);
        Assert.True(host.Play((Mutes mutes) => mutes.EndFor(ann.Id)) > 0);
        Assert.True(host.Play((Mutes mutes) => mutes.Allows(ann.Id, "Thank you", static _ => { })));
        // Lines that are still on their way mute her once more.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            host.Advance(TimeSpan.FromMinutes(6));
            return host.Play((Mutes mutes) => mutes.Allows(ann.Id, "Sorry", static _ => { }));
        }, TimeSpan.FromSeconds(30)));
    }

    [Fact]
    public async Task Whoever_has_left_a_game_over_a_slow_line_keeps_his_seat_in_the_next_one()
    {
        using var folder = new TestFolder();
        await using var host = await ServerHost.StartAsync(folder.Options with { Speed = 0 });
        using var ann = await TestClient.Guest(host, "device A");
        var first = Open();
        await ann.Connect(host.Settings.GameSocket);
        ann.Send(new TicketLoginRequest { Idx = ann.Id, Token = first.TicketOf(ann.Id), Roomid = first.RoomId });
        await ann.Next<LoginResponse>();
        host.Play((LudoTables tables) => tables.Leave(ann.Id));
        var next = Open();
        ann.Send(new QuitRoomRequest { Roomid = first.RoomId });
        ann.Send(new HeartRequest());
        await ann.Next<HeartResponse>();
        Assert.Equal(next, host.Play((LudoTables tables) => tables.RunningTableOf(ann.Id)));

        LudoTable Open() => host.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Quick, TableMode.Private, 0,
            [new(ann.Id, "Ann", "", 1, false), new(900_000_001, "Computer", "", 5, true)])))!;
    }

    [Fact]
    public async Task A_forged_ticket_is_turned_away()
    {
        using var folder = new TestFolder();
        await using var host = await ServerHost.StartAsync(folder.Options);
        using var ann = await TestClient.Guest(host, "device A");
        using var ben = await TestClient.Guest(host, "device B");
        var table = host.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Master, TableMode.Public, 100,
            [new(ann.Id, "Ann", "", 1, false), new(ben.Id, "Ben", "", 1, false)])))!;
        await ben.Connect(host.Settings.GameSocket);
        ben.Send(new TicketLoginRequest { Idx = ann.Id, Token = table.TicketOf(ben.Id), Roomid = table.RoomId });
        Assert.Equal(OperateResult.Failed, (await ben.Next<LoginResponse>()).Result);
    }

    /// <summary>A laptop that was closed in the middle of the game looks for its table as soon as it wakes.</summary>
    [Fact]
    public async Task Whoever_goes_on_with_his_game_on_another_computer_keeps_his_seat_when_the_first_one_wakes()
    {
        using var folder = new TestFolder();
        await using var host = await ServerHost.StartAsync(folder.Options with { Speed = 0 });
        using var laptop = await TestClient.Guest(host, "device A");
        using var desktop = await TestClient.Guest(host, "device A");
        (laptop.Device, desktop.Device) = ("laptop", "desktop");
        await laptop.EnterHall(host);
        var table = host.Play((LudoTables tables) => tables.Open(new TableRequest(RoomType.Quick, TableMode.Public, 100,
            [new(laptop.Id, "Ann", "", 1, false), new(900_000_001, "Computer", "", 5, true)])))!;
        var before = table.TicketOf(laptop.Id);
        using var renewed = await Sit(before, OperateResult.Success);

        var way = (await desktop.EnterHall(host)).matchInfo!;
        using var there = await Sit(way.Token, OperateResult.Success);
        using var woken = await Sit(before, OperateResult.Failed);

        there.Send(new HeartRequest());
        await there.Next<HeartResponse, OutGameResponse>();

        // He closes the game there, and opens the laptop again.
        there.Dispose();
        SpinWait.SpinUntil(() => host.Play((LudoTables _) => table.Admits(laptop.Id, before)), TimeSpan.FromMinutes(1));
        using var again = await Sit(before, OperateResult.Success);

        async Task<TestClient> Sit(string ticket, OperateResult result)
        {
            var client = new TestClient(host.Settings);
            await client.Connect(host.Settings.GameSocket);
            client.Send(new TicketLoginRequest { Idx = laptop.Id, Token = ticket, Roomid = table.RoomId });
            Assert.Equal(result, (await client.Next<LoginResponse>()).Result);
            return client;
        }
    }

    static GameOperateRequest Choice(ChessMoveItem item) => new()
    {
        Operate = GameOperate.ChooseChess,
        chessId = item.chessId,
        Area = item.Area,
        gridPosition = item.gridPosition,
        chooseNum = item.Num,
    };
}
