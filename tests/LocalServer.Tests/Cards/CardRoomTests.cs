using Common;
using Gateway;
using MiniBetGame;
using Vorna.LocalServer.Cards;

namespace Vorna.LocalServer.Tests.Cards;

public sealed class CardRoomTests : IAsyncLifetime
{
    readonly TestFolder folder = new();
    ServerHost host = null!;
    TestClient ana = null!;

    public async ValueTask InitializeAsync()
    {
        Directory.CreateDirectory(folder.Options.DataFolder);
        File.WriteAllText(Path.Combine(folder.Options.DataFolder, "hall.json"), """{ "games": { "2029": 7 } }""");
        await Start();
    }

    async Task Start()
    {
        host = await ServerHost.StartAsync(folder.Options with { Speed = 0 });
        // What the cards pay is known. The jackpot could come on top of it.
        host.Play((CardPlan plan) => plan.Odds = plan.Odds with { Jackpot = 0 });
        ana = (await TestClient.InHall(host, "ana")).Client;
    }

    public async ValueTask DisposeAsync()
    {
        ana.Dispose();
        await host.DisposeAsync();
        folder.Dispose();
    }

    long Coins => host.Play((Purse purse) => purse.BalanceOf(ana.Id).Coins);

    byte[] Frame(MessageTypeV2 type, object message, string device = "") => FrameCodec.Frame((int)CommandV2.PackageOuterMessageGatewayReq,
        Messages.Encode(new GatewayOuterRequest { messageTypeV2 = type, messageData = Messages.Encode(message), Idx = ana.Id, deviceId = device }));

    async Task<TestClient> Enter(string device = "")
    {
        var line = new TestClient(host.Settings);
        await line.Connect(host.Settings.GatewaySocket);
        line.SendBytes(Frame(MessageTypeV2.MinibetLoginGame, new LoginRequest { Idx = ana.Id, Roomid = 1 }, device));
        return line;
    }

    async Task<TestClient> EnterAndStake()
    {
        var line = await Enter();
        Assert.Equal(Coins, (await line.Next<LoginResponse>()).playerInfo.Money);
        Assert.Equal(GameStatus.GameCountDown, (await line.Next<QuickEnterRoomResponse>()).Data.gameStatus.Status);
        host.Advance(TimeSpan.FromSeconds(6));
        line.SendBytes(Frame(MessageTypeV2.MinibetPlayerPersonBet, new PlaceBetRequest { Area = AreaFlagEnum.RightOne, Money = 1000 }));
        var laid = await line.Next<PlaceBetResponse>();
        Assert.Equal((OperateResult.Success, Coins), (laid.Result, laid.cucrrentMoney));
        return line;
    }

    [Fact]
    public async Task The_first_three_of_the_smallest_chips_are_on_the_house()
    {
        using var line = await EnterAndStake();
        var before = Coins;
        var left = new List<int>();
        foreach (var chip in (long[])[100, 500, 100, 100, 100])
        {
            line.SendBytes(Frame(MessageTypeV2.MinibetPlayerPersonBet, new PlaceBetRequest { Area = AreaFlagEnum.RightOne, Money = chip, isFreeMoney = true }));
            left.Add((await line.Next<PlaceBetResponse>()).freeMoney.Count);
        }
        Assert.Equal([2, 2, 1, 0, 0], left);
        Assert.Equal(before - 500, Coins);
        host.Advance(TimeSpan.FromSeconds(16));
        Assert.Contains((await line.Next<PlayerMoneyUpdateResult>()).Money - before, (long[])[-500, -500 + 1800 * 2 - 90]);
        Assert.Equal(0, host.Play((LaidCoins laid) => laid.Of(CardBookings.Game, ana.Id)));
    }

    [Fact]
    public async Task Somebody_stakes_and_gets_what_the_cards_say()
    {
        var before = Coins;
        using var line = await EnterAndStake();
        Assert.Equal(before - 1000, Coins);
        host.Advance(TimeSpan.FromSeconds(16));
        var after = (await line.Next<PlayerMoneyUpdateResult>()).Money;
        Assert.Equal(Coins, after);
        Assert.Contains(after - before, (long[])[-1000, 950]);
        Assert.Equal(0, host.Play((LaidCoins laid) => laid.Of(CardBookings.Game, ana.Id)));
    }

    [Fact]
    public async Task A_round_that_ends_on_a_full_disk_is_told_and_paid_when_there_is_room()
    {
        var before = Coins;
        using var line = await EnterAndStake();
        host.Play((Database database) => host.Play((Purse purse) => FullDisk.Fill(database, purse, ana.Id)));
        host.Advance(TimeSpan.FromSeconds(16));
        GameResult? result;
        do
            result = (await line.Next<GameChaneStatusResponse>()).Data.Result;
        while (result == null);
        host.Play((Database database) => FullDisk.MakeRoom(database));
        host.Advance(TimeSpan.FromSeconds(31));
        Assert.Equal((before + result.Players.Single(player => player.Idx == ana.Id).Money, 0), (Coins, host.Play((LaidCoins laid) => laid.Of(CardBookings.Game, ana.Id))));
    }

    [Fact]
    public async Task A_face_of_a_royal_level_needs_that_level()
    {
        using var line = await Enter();
        await line.Next<QuickEnterRoomResponse>();
        Good[] faces = [.. host.Play((GoodsCatalogue goods) => goods.Of(GoodsKind.Stickers))];
        var free = faces.First(static face => face.Royal == 0).Id;
        foreach (var face in (int[])[faces.First(static face => face.Royal > 0).Id, free])
            line.SendBytes(Frame(MessageTypeV2.MinibetGameChatAll, new GameRoomPlayerChatToAllRequestAndResponse { Msg = "icon_emoji_laugh", emojiId = face }));
        Assert.Equal(free, (await line.Next<GameRoomPlayerChatToAllRequestAndResponse>()).emojiId);
    }

    /// <summary>He says it again when his line has broken before he heard himself.</summary>
    [Fact]
    public async Task What_somebody_says_again_is_heard_by_the_others_once()
    {
        using var line = await Enter();
        await line.Next<QuickEnterRoomResponse>();
        foreach (var (text, number) in ((string, long)[])[("Hello", 1), ("Hello", 1), ("Bye", 2)])
            line.SendBytes(Frame(MessageTypeV2.MinibetGameChatAll, new GameRoomPlayerChatToAllRequestAndResponse { Msg = text, lineId = number }));
        foreach (var text in (string[])["Hello", "Hello", "Bye"])
            Assert.Equal(text, (await line.Next<GameRoomPlayerChatToAllRequestAndResponse>()).Msg);
        List<string> heard = [];
        while (!heard.Contains("Bye"))
        {
            host.Advance(TimeSpan.FromSeconds(1));
            heard.AddRange((await line.Next<ChatToAllTotalResponse>()).chatMessages.Where(said => said.Idx == ana.Id).Select(static said => said.Msg));
        }
        Assert.Equal(["Hello", "Bye"], heard);
    }

    [Fact]
    public async Task The_others_do_not_say_the_same_again_and_again()
    {
        using var line = await Enter();
        await line.Next<QuickEnterRoomResponse>();
        for (var minute = 0; minute < 40; minute++)
            host.Advance(TimeSpan.FromMinutes(1));
        line.SendBytes(Frame(MessageTypeV2.MinibetGameChatAll, new GameRoomPlayerChatToAllRequestAndResponse { Msg = "Bye" }));
        List<string> heard = [];
        while (!heard.Contains("Bye"))
        {
            host.Advance(TimeSpan.FromSeconds(1));
            heard.AddRange((await line.Next<ChatToAllTotalResponse>()).chatMessages.Select(static said => said.Msg));
        }
        Assert.True(heard.Count > 1);
        Assert.Distinct(heard);
    }

    [Fact]
    public async Task The_dealer_gets_what_the_others_lose_and_pays_what_they_win()
    {
        host.Play((Purse purse) => purse.Give(ana.Id, "test", Reason.Welcome, Amount.Coins(3_000_000)));
        var before = Coins;
        using var line = await Enter();
        await line.Next<QuickEnterRoomResponse>();
        line.SendBytes(Frame(MessageTypeV2.MinibetBankUp, new BankUpRequest { Money = 3_000_000 }));
        Assert.Equal(1, (await line.Next<BankUpResponse>()).queueNum);
        // The dealer before him stays for some rounds. He says nothing, and is the dealer for one.
        host.Advance(TimeSpan.FromMinutes(10));
        MiniBetGameRoomData shown;
        do
            shown = (await line.Next<GameChaneStatusResponse>()).Data;
        while (shown.gameStatus.Status != GameStatus.GameResult || shown.seatPlayers[0].playerInfo.Idx != ana.Id);
        // Whoever has neither won nor lost is not among them.
        Assert.Equal(before + shown.Result.Players.Where(player => player.Idx == ana.Id).Sum(static player => player.Money), Coins);
        Assert.Equal(0, host.Play((LaidCoins laid) => laid.Of(CardBookings.Game, ana.Id)));
    }

    [Fact]
    public async Task Whoever_waits_no_longer_just_when_he_becomes_the_dealer_reads_at_once_that_he_has_his_coins_back()
    {
        host.Play((Purse purse) => purse.Give(ana.Id, "test", Reason.Welcome, Amount.Coins(3_000_000)));
        var before = Coins;
        using var line = await Enter();
        await line.Next<QuickEnterRoomResponse>();
        line.SendBytes(Frame(MessageTypeV2.MinibetBankUp, new BankUpRequest { Money = 3_000_000 }));
        await line.Next<BankUpResponse>();
        while (Coins == before)
            host.Advance(TimeSpan.FromSeconds(1));
        Assert.Equal(before - 3_000_000, (await line.Next<PlayerMoneyUpdate>()).Money);
        line.SendBytes(Frame(MessageTypeV2.MinibetBankDown, new BankDownRequest()));
        Assert.Equal(before, (await line.Next<PlayerMoneyUpdate>()).Money);
    }

    [Fact]
    public async Task Chips_come_back_once_when_the_server_ends()
    {
        var before = Coins;
        using (await EnterAndStake())
            await host.DisposeAsync();
        ana.Dispose();
        await Start();
        Assert.Equal(before, Coins);
        await host.DisposeAsync();
        ana.Dispose();
        await Start();
        Assert.Equal(before, Coins);
    }

    [Fact]
    public async Task A_free_chip_is_paid_once_also_when_the_server_ends()
    {
        var before = Coins;
        using (var line = await EnterAndStake())
        {
            line.SendBytes(Frame(MessageTypeV2.MinibetPlayerPersonBet, new PlaceBetRequest { Area = AreaFlagEnum.RightOne, Money = 100, isFreeMoney = true }));
            Assert.Equal(before - 1000, (await line.Next<PlaceBetResponse>()).cucrrentMoney);
            await host.DisposeAsync();
        }
        ana.Dispose();
        await Start();
        Assert.Equal(before, Coins);
    }

    [Fact]
    public async Task Whoever_shares_the_address_does_not_play_with_his_coins()
    {
        using var thief = await Enter("another device");
        Assert.True(await thief.IsEnded());
    }
}
