using System.Text.Json.Nodes;
using GameHall;
using Microsoft.Data.Sqlite;
using Vorna.LocalServer.Ludo;
using ContinuousLoginDaysResponse = GameHallV2.ContinuousLoginDaysResponse;

namespace Vorna.LocalServer.Tests;

public sealed class HallLoginTests : ServerTests
{
    [Fact]
    public async Task A_guest_logs_in_and_keeps_account_and_balance_after_a_restart()
    {
        var (first, login) = await TestClient.InHall(host, "device A");
        using (first)
        {
            Assert.Equal(OperateResult.Success, login.Result);
            Assert.Equal((20_000, 100), (login.Info.Money, login.Info.Gold));
            Assert.True(first.Id >= 1000);
            Assert.NotEmpty(login.Info.playerShowInfo.nikeName);
            Assert.Null(login.matchInfo);
            host.Play((Purse purse) => purse.Take(first.Id, "spent", Reason.Bought, Amount.Coins(500)));
            host.Advance(TimeSpan.FromSeconds(1));
            FlushCurrencyResponse news;
            do
                news = await first.Next<FlushCurrencyResponse>();
            while (news.Money == 20_000);
            Assert.Equal(19_500, news.Money);
        }

        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options);

        var (again, reply) = await TestClient.InHall(host, "device A");
        using (again)
        {
            Assert.Equal(first.Id, again.Id);
            Assert.Equal(19_500, reply.Info.Money);
            again.Send(new FlushCurrencyRequest());
            Assert.Equal(19_500, (await again.Next<FlushCurrencyResponse>()).Money);
        }
        using var other = await TestClient.Guest(host, "device B");
        Assert.NotEqual(first.Id, other.Id);
    }

    [Fact]
    public async Task On_a_full_disk_whoever_has_an_account_comes_into_the_hall_all_the_same()
    {
        using var client = await TestClient.Guest(host, "device A");
        host.Play((Database database) =>
        {
            database.Execute($"PRAGMA max_page_count = 1");
            for (var (failures, number) = (0, 0); failures < 20; number++)
            {
                try
                {
                    // Also a letter is written to whoever comes.
                    database.Execute($"INSERT INTO mail (player, letter, time) VALUES (1, {$"{number}"}, 0)");
                }
                catch (DiskFullException)
                {
                    failures++;
                }
            }
        });
        Assert.Equal(client.Id, (await client.EnterHall(host)).Info.playerShowInfo.Idx);
    }

    [Fact]
    public async Task Whoever_comes_on_a_full_disk_is_told_what_he_needs_and_has_what_the_day_brings_once_there_is_room()
    {
        using (var first = (await TestClient.InHall(host, "device A")).Client)
        {
            var today = host.Play((ServerClock clock) => clock.Today.DayNumber);
            host.Play((Database database) => database.Execute($"INSERT INTO friend_income (player, friend, day, parts) VALUES ({first.Id}, 1, {today}, 1000000)"));
            first.Dispose();
            // Or he would be there when the day begins, and have it at once.
            SpinWait.SpinUntil(() => !host.Play((OnlinePlayers online) => online.Has(first.Id)), TimeSpan.FromMinutes(1));
        }
        host.Advance(TimeSpan.FromDays(1));
        using var client = await TestClient.Guest(host, "device A");
        host.Play((Database database) => host.Play((Purse purse) => FullDisk.Fill(database, purse, client.Id)));
        await client.Connect(host.Settings.HallSocket);
        client.Send(client.Login());
        await client.Next<ConsumeRecordConfigResponse>();
        var before = Coins();
        host.Play((Database database) => FullDisk.MakeRoom(database));
        host.Advance(TimeSpan.FromMinutes(1));
        Assert.True(Coins() > before);

        long Coins() => host.Play((Purse purse) => purse.BalanceOf(client.Id).Coins);
    }

    [Fact]
    public async Task Whoever_comes_while_another_program_holds_the_database_has_been_here_on_this_day_too()
    {
        using var client = await TestClient.Guest(host, "device A");
        host.Advance(TimeSpan.FromSeconds(1));
        using (var other = new SqliteConnection($"Data Source={Path.Combine(folder.Path, "game.db")};Pooling=False"))
        {
            other.Open();
            using var holds = other.BeginTransaction();
            await client.EnterHall(host);
        }
        host.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal(1, host.Play((Database database) => database.Number($"SELECT count(*) FROM visits WHERE player = {client.Id}")));
    }

    [Fact]
    public async Task What_a_new_day_brings_to_whoever_is_there_waits_while_the_disk_is_full()
    {
        using var client = (await TestClient.InHall(host, "device A")).Client;
        var today = host.Play((ServerClock clock) => clock.Today.DayNumber);
        host.Play((Database database) => database.Execute($"INSERT INTO friend_income (player, friend, day, parts) VALUES ({client.Id}, 1, {today}, 1000000)"));
        host.Play((Database database) => host.Play((Purse purse) => FullDisk.Fill(database, purse, client.Id)));
        host.Advance(TimeSpan.FromDays(1));
        var before = Coins();
        host.Play((Database database) => FullDisk.MakeRoom(database));
        host.Advance(TimeSpan.FromMinutes(1));
        Assert.True(Coins() > before);

        long Coins() => host.Play((Purse purse) => purse.BalanceOf(client.Id).Coins);
    }

    [Fact]
    public async Task A_second_login_of_the_same_player_sends_the_first_out()
    {
        var (first, _) = await TestClient.InHall(host, "device A");
        host.Play((BrokenGameNews news) => { news.Add(first.Id, "room bingo"); return true; });
        var (second, _) = await TestClient.InHall(host, "device A");
        using (first)
        using (second)
        {
            Assert.Equal(OutReason.LoginOther, (await first.Next<OutGameResponse>()).Reason);
            Assert.True(await first.IsEnded());
            // What waited for him is told to the new window, not at his next visit.
            host.Advance(TimeSpan.FromSeconds(5));
            Assert.Contains("broke off", (await second.Next<SystemMessage>()).Msgs[0].Msgs[0].Msg);
            second.Send(new HeartRequestAndResponse());
            await second.Next<HeartRequestAndResponse>();
        }
    }

    /// <summary>A laptop that was closed with the game open can wake by itself.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_computer_that_finds_its_network_again_sends_nobody_out_who_plays_on_another_one_by_now(bool wasMissed)
    {
        using var laptop = await TestClient.Guest(host, "device A");
        laptop.Device = "laptop";
        await laptop.EnterHall(host);
        var line = host.Play((OnlinePlayers online) => online.Find(laptop.Id)!);
        if (wasMissed)
            Break();
        using var desktop = await Enter("desktop");
        if (!wasMissed)
            Break();

        using var woken = new TestClient(host.Settings);
        await woken.Connect(host.Settings.HallSocket);
        woken.Send(laptop.Login());
        Assert.Equal(ErrorCode.LoginFaildPw, (await woken.Next<LoginResponse>()).Code);
        desktop.Send(new HeartRequestAndResponse());
        await desktop.Next<HeartRequestAndResponse, OutGameResponse>();

        using var signedInAgain = await Enter("laptop");
        await desktop.Next<OutGameResponse>();

        void Break()
        {
            laptop.Dispose();
            SpinWait.SpinUntil(() => host.Play((OnlinePlayers _) => line.Closed.IsCancellationRequested), TimeSpan.FromMinutes(1));
        }

        async Task<TestClient> Enter(string device)
        {
            var player = await TestClient.Guest(host, "device A");
            player.Device = device;
            await player.EnterHall(host);
            return player;
        }
    }

    /// <summary>His line was renewed once before the server knew that the first one was broken.</summary>
    [Fact]
    public async Task Whoever_starts_the_game_plays_there_though_it_is_still_open_on_another_computer()
    {
        using var laptop = await TestClient.Guest(host, "device A");
        laptop.Device = "laptop";
        await laptop.EnterHall(host);
        var first = Line();
        using (var renewed = await Start())
        {
            var second = Line();
            Await(first);
            await renewed.SayGoodbye();
            Await(second);
        }
        using var desktop = await TestClient.Guest(host, "device A");
        desktop.Device = "desktop";
        await desktop.EnterHall(host);

        using var started = await Start();
        await desktop.Next<OutGameResponse>();

        Connection Line() => host.Play((OnlinePlayers online) => online.Find(laptop.Id)!);

        void Await(Connection line) =>
            Assert.True(SpinWait.SpinUntil(() => host.Play((OnlinePlayers _) => line.Closed.IsCancellationRequested), TimeSpan.FromMinutes(1)));

        async Task<TestClient> Start()
        {
            var client = new TestClient(host.Settings);
            await client.Connect(host.Settings.HallSocket);
            client.Send(laptop.Login());
            Assert.Equal(OperateResult.Success, (await client.Next<LoginResponse>()).Result);
            return client;
        }
    }

    [Fact]
    public async Task Whoever_has_left_the_game_open_for_a_week_is_not_thanked_for_coming_back_when_his_line_is_renewed()
    {
        var (first, _) = await TestClient.InHall(host, "device A");
        using var before = first;
        host.Advance(TimeSpan.FromDays(8));
        var (second, _) = await TestClient.InHall(host, "device A");
        using var again = second;
        var thanks = await second.Post("/VornaGame/Activity/UserLostCommit", new() { ["recordId"] = 1, ["reasonModels"] = new JsonArray(new JsonObject { ["reasonId"] = 1 }) });
        Assert.Equal(ErrorCodeDefine.NotNow, thanks["resultCode"]!.GetValue<int>());
    }

    [Fact]
    public async Task A_newcomer_hears_how_many_days_in_a_row_he_has_come_until_he_misses_one()
    {
        Leave((await TestClient.InHall(host, "device A")).Client);
        host.Advance(TimeSpan.FromDays(1));
        var second = (await TestClient.InHall(host, "device A")).Client;
        host.Advance(TimeSpan.FromSeconds(1));
        await IsTold(2);
        // He leaves the game open.
        host.Advance(TimeSpan.FromDays(1));
        await IsTold(3);
        Leave(second);
        host.Advance(TimeSpan.FromDays(2));
        using var fifth = (await TestClient.InHall(host, "device A")).Client;
        host.Advance(TimeSpan.FromSeconds(1));
        fifth.Send(new HeartRequestAndResponse());
        await fifth.Next<HeartRequestAndResponse, ContinuousLoginDaysResponse>();

        async Task IsTold(int days)
        {
            var told = await second.Next<ContinuousLoginDaysResponse>();
            Assert.Equal((days, true), (told.continuousLoginDays, told.isNoviceIn7Day));
        }
    }

    void Leave(TestClient player)
    {
        player.Dispose();
        SpinWait.SpinUntil(() => !host.Play((OnlinePlayers online) => online.Has(player.Id)), TimeSpan.FromMinutes(1));
    }

    [Fact]
    public async Task Whoever_comes_back_is_asked_why_he_was_away_until_he_has_seen_the_question()
    {
        var (first, _) = await TestClient.InHall(host, "device A");
        Leave(first);
        host.Advance(TimeSpan.FromDays(8));
        using var again = (await TestClient.InHall(host, "device A")).Client;
        Play();
        // This one is lost with its line.
        await again.Next<ContinuousLoginDaysResponse>();
        Play();
        var question = (await again.Next<ContinuousLoginDaysResponse>()).returnId;
        Assert.NotNull((await again.Post("/VornaGame/Activity/UserLostPushModel", new() { ["recordId"] = question }))["data"]);
        Play();
        again.Send(new HeartRequestAndResponse());
        await again.Next<HeartRequestAndResponse, ContinuousLoginDaysResponse>();

        void Play()
        {
            host.Play((Happenings happenings) => happenings.Tell(new GameEnded(again.Id, new TableRequest(ChessGame.RoomType.Quick, TableMode.Public, 100, []), 2, false, 0)));
            host.Advance(TimeSpan.FromSeconds(21));
        }
    }

    [Fact]
    public async Task Somebody_elses_id_or_a_wrong_signature_opens_nothing()
    {
        using var victim = await TestClient.Guest(host, "device A");
        foreach (var forge in new Action<LoginRequest>[] { login => login.Idx = victim.Id, login => login.Sign = "wrong", login => login.Token = "" })
        {
            using var thief = await TestClient.Guest(host, "device B");
            await thief.Connect(host.Settings.HallSocket);
            var login = thief.Login();
            forge(login);
            thief.Send(login);
            var reply = await thief.Next<LoginResponse>();
            Assert.Equal((OperateResult.Failed, ErrorCode.LoginFaildPw), (reply.Result, reply.Code));
            Assert.True(await thief.IsEnded());
        }
    }

    [Fact]
    public async Task Newer_messages_travel_in_their_envelope()
    {
        var (client, _) = await TestClient.InHall(host, "device A");
        using (client)
        {
            var asked = host.Play((ServerClock clock) => clock.Now);
            client.Send(new SyncTimeRequest());
            var time = DateTimeOffset.FromUnixTimeMilliseconds((await client.Next<SyncTimeResponse>()).Time);
            Assert.InRange(time, asked.AddSeconds(-1), host.Play((ServerClock clock) => clock.Now));
        }
    }

    [Fact]
    public async Task A_newcomer_is_known_as_one_until_his_first_game()
    {
        var (client, login) = await TestClient.InHall(host, "device A");
        using (client)
        {
            Assert.All(login.Info.playerShowInfo.winRates, static games => Assert.Equal(0, games.totalNum));
            host.Play((Pots pots) => pots.Settle(pots.Open(500, client.Id)!.Value, client.Id, prize: 900, hasWon: true));
            client.Send(new WinRateListRequest { Idx = client.Id });
            var games = (await client.Next<WinRateListResponse>()).winRates[0];
            Assert.Equal((1, 1), (games.winNum, games.totalNum));
        }
    }
}
