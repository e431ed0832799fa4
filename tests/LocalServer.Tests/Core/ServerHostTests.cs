using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Threading.Channels;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.Logging;
using Vorna.Tests;

namespace Vorna.LocalServer.Tests;

public sealed class ServerHostTests : IDisposable
{
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(1);

    readonly TestFolder folder = new();

    public void Dispose() => folder.Dispose();

    [Theory]
    [InlineData("127.0.0.1")]
    [InlineData("127.0.0.2")]
    public async Task A_taken_port_is_replaced_and_the_settings_name_the_new_one(string address)
    {
        // Elsewhere nobody can listen at a port that another program has under all addresses.
        if (address != "127.0.0.1" && !OperatingSystem.IsWindows())
            return;
        using var other = new TcpListener(IPAddress.Parse(address), 0);
        other.Start();
        var taken = ((IPEndPoint)other.LocalEndpoint).Port;

        await using var host = await ServerHost.StartAsync(folder.Options with { Ports = ServerPorts.Any with { Web = taken } });

        Assert.NotEqual(taken, new Uri(host.Settings.AccountUrl).Port);
        using var http = new HttpClient();
        var settings = DeploymentSettings.Parse(await http.GetStringAsync($"{host.Settings.AccountUrl}/deployment.json", TestContext.Current.CancellationToken));
        Assert.Equal(host.Settings, settings);
    }

    [Fact]
    public async Task Voices_go_another_way_when_somebody_takes_their_port_as_the_server_starts()
    {
        UdpClient? other = null;
        await using var host = await ServerHost.StartAsync(folder.Options, ServerFolder.TryTake(folder.Path)!,
            settings => other ??= new UdpClient(new IPEndPoint(IPAddress.Loopback, new Uri(settings.VoiceRelay).Port)));
        using var taken = other!;
        var place = new IPEndPoint(IPAddress.Loopback, new Uri(host.Settings.VoiceRelay).Port);
        Assert.NotEqual(taken.Client.LocalEndPoint, place);
        Assert.Throws<SocketException>(() => new UdpClient(place));
    }

    [Fact]
    public async Task News_of_the_last_server_wait_for_one_that_has_its_ports()
    {
        int id;
        await using (var last = await ServerHost.StartAsync(folder.Options))
        {
            using var ana = await TestClient.Guest(last, "ana");
            id = ana.Id;
            Assert.True(last.Play((LaidCoins laid) => laid.Lay("dice", id, 400)));
        }
        TcpListener? other = null;
        await using var host = await ServerHost.StartAsync(folder.Options with { Speed = 0 }, ServerFolder.TryTake(folder.Path)!, settings =>
        {
            if (other == null)
                (other = new(IPAddress.Loopback, new Uri(settings.HallSocket).Port)).Start();
        });
        other!.Dispose();
        using var back = (await TestClient.InHall(host, "ana")).Client;
        host.Advance(TimeSpan.FromSeconds(5));
        Assert.Contains("400 coins", (await back.Next<GameHall.SystemMessage>()).Msgs[0].Msgs[0].Msg);
    }

    [Fact]
    public async Task Friends_find_the_server_again_where_it_was_the_last_time()
    {
        DeploymentSettings last;
        await using (var host = await ServerHost.StartAsync(folder.Options with { Ports = OwnPorts.Next() }))
            last = host.Settings;
        await using (var next = await ServerHost.StartAsync(folder.Options with { Ports = null }))
            Assert.Equal(last, next.Settings);
        await using var elsewhere = await ServerHost.StartAsync(folder.Options with { Ports = null, WebPort = 8711 });
        Assert.Equal((last.HallSocket, last.GameSocket), (elsewhere.Settings.HallSocket, elsewhere.Settings.GameSocket));
        Assert.NotEqual(last.AccountUrl, elsewhere.Settings.AccountUrl);
    }

    [Fact]
    public async Task A_folder_has_one_server_and_its_keys_stay()
    {
        string key;
        await using (var host = await ServerHost.StartAsync(folder.Options))
        {
            key = host.Settings.RestPublicKey;
            await Assert.ThrowsAsync<InvalidOperationException>(() => ServerHost.StartAsync(folder.Options));
        }
        await using var next = await ServerHost.StartAsync(folder.Options);
        Assert.Equal(key, next.Settings.RestPublicKey);
    }

    /// <summary>Where files are locked, nobody could move or delete them, and the next server could not write its log.</summary>
    [Fact]
    public async Task A_server_that_has_ended_holds_none_of_its_files()
    {
        await using (var host = await ServerHost.StartAsync(folder.Options))
        {
            host.Play((ILogger<ServerHost> log) => log.LogInformation("a line"));
            host.Play((Database database) => database.Copy());
        }
        var files = Directory.GetFiles(folder.Path, "*", SearchOption.AllDirectories);
        Assert.Contains(Path.Combine(folder.Path, "server.log"), files);
        foreach (var file in files)
            new FileStream(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None).Dispose();
    }

    /// <summary>As on a disk that is nearly full. Here a folder stands in the way.</summary>
    [Fact]
    public async Task A_server_that_can_not_write_down_where_it_is_leaves_its_ports()
    {
        Directory.CreateDirectory(Path.Combine(folder.Path, "running.json"));
        var place = new DeploymentSettings();
        await Assert.ThrowsAnyAsync<Exception>(() => ServerHost.StartAsync(folder.Options, ServerFolder.TryTake(folder.Path)!, settings => place = settings));
        using var other = new TcpListener(IPAddress.Loopback, new Uri(place.HallSocket).Port);
        other.Start();
    }

    /// <summary>On Windows another program can have them open.</summary>
    [Fact]
    public void A_server_that_can_not_tidy_its_files_leaves_its_place_to_the_next_one()
    {
        var taken = ServerFolder.TryTake(folder.Path)!;
        Directory.CreateDirectory(Path.Combine(folder.Path, "message.txt"));
        taken.Dispose();
        using var next = ServerFolder.TryTake(folder.Path);
        Assert.NotNull(next);
    }

    /// <summary>Windows that were open before the program was renewed look for three lines.</summary>
    [Fact]
    public void An_older_program_reads_the_newest_code()
    {
        using var taken = ServerFolder.TryTake(folder.Path)!;
        taken.Tell("+212 612345678", "157975");
        taken.Tell("+212 687654321", "579751");
        Assert.Equal(["+212 687654321", "579751"], File.ReadAllText(Path.Combine(folder.Path, "message.txt")).Split('\n')[1..]);
    }

    /// <summary>A second client waits only some seconds for an answer, and the first one of a server takes longer on a busy machine.</summary>
    async Task<ServerLink> OpenBeside(DeploymentSettings server)
    {
        await ServerLink.AskAsync(server.AccountUrl);
        return await ServerLink.OpenAsync(folder.Options);
    }

    [Fact]
    public async Task A_second_client_uses_the_running_server_and_goes_on_with_it_when_the_first_ends()
    {
        var first = await ServerLink.OpenAsync(folder.Options);
        await using var second = await OpenBeside(first.Settings);
        Assert.True(first.IsHost);
        Assert.False(second.IsHost);
        Assert.Equal(first.Settings, second.Settings);

        await first.DisposeAsync();
        for (var since = Stopwatch.StartNew(); since.Elapsed < Patience && !second.IsHost;)
            await Task.Delay(50, TestContext.Current.CancellationToken);
        Assert.Equal(second.Settings, await ServerLink.AskAsync(second.Settings.AccountUrl));
    }

    /// <summary>Another program, such as one that looks for viruses, can keep a file of it to itself. With new keys nobody could go on who has the old ones.</summary>
    [Fact]
    public async Task A_client_that_can_not_take_the_server_over_tries_again()
    {
        var first = await ServerLink.OpenAsync(folder.Options);
        await using var second = await OpenBeside(first.Settings);
        using (new FileStream(Path.Combine(folder.Path, "rest.key"), FileMode.Open, FileAccess.Read, FileShare.None))
        {
            await first.DisposeAsync();
            // Whoever takes the server over clears this away before he looks for the keys.
            var running = Path.Combine(folder.Path, "running.json");
            File.Copy(Path.Combine(folder.Path, "last.json"), running);
            await Until(() => !File.Exists(running));
            Assert.False(second.IsHost);
        }
        await Until(() => second.IsHost);
        Assert.Equal(first.Settings.RestPublicKey, second.Settings.RestPublicKey);
    }

    static async Task Until(Func<bool> isDone)
    {
        for (var since = Stopwatch.StartNew(); !isDone(); await Task.Delay(50, TestContext.Current.CancellationToken))
            Assert.True(since.Elapsed < Patience);
    }

    [Fact]
    public async Task A_friends_server_that_never_stops_answering_is_left()
    {
        using var door = new TcpListener(IPAddress.Loopback, 0);
        door.Start();
        var answer = Answer(door);
        await Assert.ThrowsAsync<HttpRequestException>(() => ServerLink.AskAsync($"{door.LocalEndpoint}"));
        Assert.InRange(await answer, 0, 20_000_000);

        static async Task<long> Answer(TcpListener door)
        {
            using var client = await door.AcceptTcpClientAsync();
            var stream = client.GetStream();
            var part = new byte[64 * 1024];
            var sent = 0L;
            try
            {
                await stream.WriteAsync("HTTP/1.1 200 OK\r\n\r\n"u8.ToArray());
                for (; sent < 1_000_000_000; sent += part.Length)
                    await stream.WriteAsync(part);
            }
            catch (IOException)
            {
            }
            return sent;
        }
    }

    [Fact]
    public async Task An_open_client_hears_that_the_server_came_back_with_other_ports()
    {
        await using var host = await ServerHost.StartAsync(folder.Options);
        await using var client = await OpenBeside(host.Settings);
        var heard = new TaskCompletionSource<DeploymentSettings>();
        client.Moved += heard.SetResult;

        var moved = host.Settings with { HallSocket = "ws://127.0.0.1:1" };
        moved.Save(Path.Combine(folder.Options.DataFolder, "running.json"));

        Assert.Equal(moved, await heard.Task.WaitAsync(Patience, TestContext.Current.CancellationToken));
        Assert.Equal(moved, client.Settings);
    }

    [Fact]
    public async Task A_code_is_seen_in_the_window_of_every_player_on_this_computer()
    {
        await using var host = await ServerHost.StartAsync(folder.Options);
        await using var second = await OpenBeside(host.Settings);
        var heard = Channel.CreateUnbounded<(string, string)>();
        second.CodeSent += (address, code) => heard.Writer.TryWrite((address, code));
        (string, string)[] sent = [("+212 612345678", "157975"), ("+212 687654321", "579751")];

        foreach (var (address, code) in sent)
            host.Messages.SendCode(address, code);

        foreach (var message in sent)
            Assert.Equal(message, await heard.Reader.ReadAsync(TestContext.Current.CancellationToken).AsTask().WaitAsync(Patience, TestContext.Current.CancellationToken));
    }

    /// <summary>Where files are locked, whoever reads one would keep the server from moving it, and from ending.</summary>
    [Fact]
    public async Task Servers_come_and_go_while_other_windows_look_for_them()
    {
        using var over = new CancellationTokenSource();
        var looking = Task.Run(() =>
        {
            while (!over.IsCancellationRequested)
                _ = (ServerFolder.ReadRunning(folder.Path), ServerFolder.ReadMessages(folder.Path));
        }, TestContext.Current.CancellationToken);
        for (var time = 0; time < 20; time++)
        {
            using var taken = ServerFolder.TryTake(folder.Path)!;
            taken.Publish(new());
            taken.Tell("+212 612345678", "the first");
            taken.Tell("+212 612345678", "the second");
            Assert.Equal("the second", ServerFolder.ReadMessages(folder.Path)[^1].Code);
        }
        await over.CancelAsync();
        await looking;
    }

    /// <summary>A server that ends on a busy machine can leave pages beside the file, from which everything is there again.</summary>
    static void ForgetRecent(string file)
    {
        File.Delete($"{file}-wal");
        File.Delete($"{file}-shm");
    }

    [Fact]
    public async Task A_damaged_database_is_set_aside_and_the_server_starts()
    {
        var file = Path.Combine(folder.Options.DataFolder, "game.db");
        await using (await ServerHost.StartAsync(folder.Options))
        {
        }
        ForgetRecent(file);
        var damaged = File.ReadAllBytes(file);
        damaged.AsSpan(0, damaged.Length / 2).Fill(0x42);
        File.WriteAllBytes(file, damaged);

        await using var host = await ServerHost.StartAsync(folder.Options);

        Assert.Equal(file + ".damaged", host.DamagedDatabase);
        Assert.Equal(damaged, File.ReadAllBytes(file + ".damaged"));
    }

    [Fact]
    public async Task An_older_program_leaves_alone_what_a_newer_one_has_kept()
    {
        await using (var newer = await ServerHost.StartAsync(folder.Options))
            newer.Play((Database database) => database.Execute($"INSERT INTO schema_steps VALUES (1000000, 'of tomorrow', 0)"));

        var refusal = await Assert.ThrowsAsync<NewerDatabaseException>(() => ServerHost.StartAsync(folder.Options));

        Assert.Contains(folder.Options.DataFolder, refusal.Message);
    }

    [Fact]
    public async Task An_older_window_hears_that_it_can_not_go_on_with_the_server_of_a_newer_one()
    {
        var newer = await ServerHost.StartAsync(folder.Options);
        await using var older = await OpenBeside(newer.Settings);
        var heard = 0;
        older.Outdated += () => heard++;
        newer.Play((Database database) => database.Execute($"INSERT INTO schema_steps VALUES (1000000, 'of tomorrow', 0)"));
        await newer.DisposeAsync();

        await Until(() => heard > 0);

        // Its place is free for the next one.
        await Until(() => ServerFolder.TryTake(folder.Path) is { } free && Leave(free));
        Assert.Equal(1, heard);
        Assert.False(older.IsHost);

        static bool Leave(ServerFolder place)
        {
            place.Dispose();
            return true;
        }
    }

    /// <summary>Noise in the middle, a file of nothing but zeros as a power cut leaves it, an empty one, none.</summary>
    [Theory]
    [InlineData("noise")]
    [InlineData("zeros")]
    [InlineData("empty")]
    [InlineData("gone")]
    public async Task A_lost_database_comes_back_from_its_copy(string loss)
    {
        var file = Path.Combine(folder.Options.DataFolder, "game.db");
        int player;
        await using (var before = await ServerHost.StartAsync(folder.Options))
        {
            player = before.Play((Accounts accounts) => accounts.Create("", "", 81, 0).Id);
            before.Play((Database database) => database.Copy());
        }
        // A copy that a power cut has left empty is none.
        File.WriteAllBytes(Path.Combine(folder.Options.DataFolder, "copies", $"game-{DateTime.UtcNow:yyyyMMdd-HHmmss-fff}.db"), []);
        ForgetRecent(file);
        var bytes = File.ReadAllBytes(file);
        bytes.AsSpan(loss == "noise" ? bytes.Length / 3 : 0, bytes.Length / 3).Fill((byte)(loss == "noise" ? 0x42 : 0));
        File.Delete(file);
        if (loss != "gone")
            File.WriteAllBytes(file, loss == "empty" ? [] : bytes);

        await using var host = await ServerHost.StartAsync(folder.Options);

        Assert.NotNull(host.Play((Accounts accounts) => accounts.Find(player)));
        Assert.InRange((DateTime.UtcNow - host.DatabaseCopiedAt!.Value).TotalMinutes, 0, 2);
    }

    [Fact]
    public async Task Whoever_was_in_a_game_when_the_copy_was_made_has_not_left_it()
    {
        var file = Path.Combine(folder.Options.DataFolder, "game.db");
        int player;
        await using (var before = await ServerHost.StartAsync(folder.Options))
        {
            player = before.Play((Accounts accounts) => accounts.Create("", "", 81, 0).Id);
            before.Play((Purse purse) => purse.Give(player, "welcome", Reason.Welcome, Amount.Coins(1000)));
            before.RunsWith(player);
            before.Play((Pots pots) => pots.Open(100, player));
            before.Play((Database database) => database.Copy());
        }
        ForgetRecent(file);
        File.Delete(file);

        await using var host = await ServerHost.StartAsync(folder.Options);

        Assert.Equal(1000, host.Play((Purse purse) => purse.BalanceOf(player).Coins));
        Assert.False(Assert.Single(host.Play((Pots pots) => pots.Broken)).IsHis);
    }

    [Fact]
    public async Task Whoever_is_new_is_soon_in_a_copy()
    {
        await using var host = await ServerHost.StartAsync(folder.Options);
        var copies = Path.Combine(folder.Path, "copies");
        await Until(() => Directory.Exists(copies) && Directory.GetFiles(copies, "*.db").Length == 1);
        (await TestClient.Guest(host, "ana")).Dispose();
        await Until(() => Directory.GetFiles(copies, "*.db").Length == 2);
    }

    /// <summary>A full disk can end the first start with it, too. Here another program keeps a file to itself.</summary>
    [Fact]
    public async Task Everybody_hears_of_the_copy_also_when_the_server_starts_only_the_second_time()
    {
        var file = Path.Combine(folder.Options.DataFolder, "game.db");
        await using (var before = await ServerHost.StartAsync(folder.Options))
        {
            (await TestClient.Guest(before, "ana")).Dispose();
            before.Play((Database database) => database.Copy());
        }
        ForgetRecent(file);
        File.Delete(file);
        using (new FileStream(Path.Combine(folder.Path, "waiting-prizes.json"), FileMode.Open, FileAccess.Read, FileShare.None))
            await Assert.ThrowsAnyAsync<IOException>(() => ServerHost.StartAsync(folder.Options));

        await using (var host = await ServerHost.StartAsync(folder.Options with { Speed = 0 }))
        {
            Assert.NotNull(host.DatabaseCopiedAt);
            using var ana = (await TestClient.InHall(host, "ana")).Client;
            host.Advance(TimeSpan.FromSeconds(5));
            Assert.Contains("copy", (await ana.Next<GameHall.SystemMessage>()).Msgs[0].Msgs[0].Msg);
        }
        await using var next = await ServerHost.StartAsync(folder.Options);
        Assert.Null(next.DatabaseCopiedAt);
    }

    /// <summary>As on a full disk. Here another program keeps the copies to itself.</summary>
    [Fact]
    public async Task While_no_copy_can_take_the_place_of_a_lost_database_nobody_begins_anew()
    {
        var file = Path.Combine(folder.Options.DataFolder, "game.db");
        int player;
        await using (var before = await ServerHost.StartAsync(folder.Options))
        {
            player = before.Play((Accounts accounts) => accounts.Create("", "", 81, 0).Id);
            before.Play((Database database) => database.Copy());
        }
        ForgetRecent(file);
        File.WriteAllBytes(file, []);
        var held = Directory.GetFiles(Path.Combine(folder.Options.DataFolder, "copies")).Select(static copy => new FileStream(copy, FileMode.Open, FileAccess.Read, FileShare.None)).ToList();
        await Assert.ThrowsAnyAsync<IOException>(() => ServerHost.StartAsync(folder.Options));
        held.ForEach(static copy => copy.Dispose());

        await using var host = await ServerHost.StartAsync(folder.Options);

        Assert.NotNull(host.Play((Accounts accounts) => accounts.Find(player)));
        Assert.NotNull(host.DatabaseCopiedAt);
    }

    /// <summary>A disk that grows old says so when it is asked for some of its parts. Here they are cut off under the eyes of whoever knows that they were there.</summary>
    [Fact]
    public void A_database_of_which_the_disk_can_not_read_a_part_comes_back_from_its_copy()
    {
        if (OperatingSystem.IsWindows())
            return;
        var file = Path.Combine(folder.Path, "game.db");
        using var before = new Database(file);
        before.Execute($"CREATE TABLE purses (id INTEGER PRIMARY KEY, coins INTEGER NOT NULL)");
        before.Execute($"INSERT INTO purses VALUES (1, 1000)");
        before.Copy();
        using (var recent = new FileStream($"{file}-wal", FileMode.Open, FileAccess.Write, FileShare.ReadWrite))
            recent.SetLength(100);

        using var next = new Database(file);

        Assert.Equal(1000, next.Number($"SELECT coins FROM purses"));
        Assert.NotNull(next.CopiedAt);
    }

    /// <summary>What it has taken is missing to the play on a disk that is nearly full, which is also how most of them end.</summary>
    [Fact]
    public async Task A_copy_that_does_not_become_ready_leaves_its_room()
    {
        var file = Path.Combine(folder.Path, "game.db");
        var copies = Path.Combine(folder.Path, "copies");
        Task copy;
        using (var database = new Database(file))
        {
            database.Execute($"CREATE TABLE purses (id INTEGER PRIMARY KEY, filling BLOB)");
            database.Execute($"WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 20000) INSERT INTO purses SELECT i, zeroblob(4000) FROM n");
            copy = Task.Run(database.Copy, TestContext.Current.CancellationToken);
            await Until(() => Directory.Exists(copies) && Directory.GetFiles(copies).Length > 0);
        }
        await Task.WhenAny(copy);
        Assert.Empty(Directory.GetFiles(copies, "*.new"));
    }

    [Fact]
    public async Task A_prize_is_paid_once_another_program_no_longer_holds_the_database()
    {
        await using var host = await ServerHost.StartAsync(folder.Options with { Speed = 0 });
        var player = host.Play((Accounts accounts) => accounts.Create("", "", 81, 0).Id);
        Assert.True(host.Play((Purse purse) => purse.Give(player, "welcome", Reason.Welcome, Amount.Coins(1000))));
        var table = host.Play((Pots pots) => pots.Open(100, player))!.Value;
        // What every start has to write down would wait for the other program too, one after another.
        host.Advance(TimeSpan.FromSeconds(1));
        using (var other = new SqliteConnection($"Data Source={Path.Combine(folder.Path, "game.db")};Pooling=False"))
        {
            other.Open();
            using var holds = other.BeginTransaction();
            host.Play((Pots pots) => pots.Settle(table, player, 270, hasWon: true));
        }
        host.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal(1170, host.Play((Purse purse) => purse.BalanceOf(player).Coins));
    }

    /// <summary>Each of these writes would wait for it by itself, and everybody with it.</summary>
    [Fact]
    public void While_another_program_holds_the_database_everybody_waits_for_it_once_and_can_look_at_all()
    {
        var file = Path.Combine(folder.Path, "game.db");
        using var database = new Database(file);
        database.Execute($"CREATE TABLE purses (id INTEGER PRIMARY KEY, coins INTEGER NOT NULL)");
        using (var other = new SqliteConnection($"Data Source={file};Pooling=False"))
        {
            other.Open();
            using var holds = other.BeginTransaction();
            Assert.Equal(0, database.Transaction(() => database.Number($"SELECT count(*) FROM purses")));
            var waited = Stopwatch.StartNew();
            for (var id = 1; id <= 20; id++)
                Assert.Throws<DiskFullException>(() => database.Transaction(() => database.Execute($"INSERT INTO purses VALUES ({id}, 1000)")));
            Assert.InRange(waited.Elapsed.TotalSeconds, 0, 30);
        }
        Assert.Equal(1, database.Transaction(() => database.Execute($"INSERT INTO purses VALUES (1, 1000)")));
    }

    [Fact]
    public async Task A_server_that_can_not_start_since_another_program_holds_the_database_says_so()
    {
        await using (await ServerHost.StartAsync(folder.Options))
        {
        }
        using var other = new SqliteConnection($"Data Source={Path.Combine(folder.Path, "game.db")};Pooling=False");
        other.Open();
        using var holds = other.BeginTransaction();
        Assert.True((await Assert.ThrowsAsync<DiskFullException>(() => ServerHost.StartAsync(folder.Options))).IsHeld);
    }

    [Fact]
    public async Task A_copy_from_a_clock_that_was_a_year_ahead_replaces_nothing()
    {
        var file = Path.Combine(folder.Options.DataFolder, "game.db");
        var copies = Path.Combine(folder.Options.DataFolder, "copies");
        int player;
        await using (var before = await ServerHost.StartAsync(folder.Options))
        {
            before.Play((Database database) => database.Copy());
            File.Move(Directory.GetFiles(copies, "*.db").Max()!, Path.Combine(copies, $"game-{DateTime.UtcNow.AddYears(1):yyyyMMdd-HHmmss-fff}.db"));
            player = before.Play((Accounts accounts) => accounts.Create("", "", 81, 0).Id);
            before.Play((Database database) => database.Copy());
        }
        ForgetRecent(file);
        File.Delete(file);

        await using var host = await ServerHost.StartAsync(folder.Options);

        Assert.NotNull(host.Play((Accounts accounts) => accounts.Find(player)));
    }

    [Fact]
    public async Task What_a_killed_server_has_left_beside_a_lost_database_does_not_get_into_its_copy()
    {
        var file = Path.Combine(folder.Options.DataFolder, "game.db");
        using (var database = new Database(file))
        {
            database.Execute($"CREATE TABLE purses (id INTEGER PRIMARY KEY, coins INTEGER NOT NULL, filling BLOB)");
            database.Execute($"WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 500) INSERT INTO purses SELECT i, 1000, zeroblob(4000) FROM n");
            database.Copy();
            database.Execute($"PRAGMA wal_checkpoint(TRUNCATE)");
            database.Execute($"DELETE FROM purses WHERE id % 2 = 0");
            database.Execute($"CREATE TABLE later (id INTEGER PRIMARY KEY, filling BLOB)");
            database.Execute($"INSERT INTO later SELECT id, zeroblob(3000) FROM purses");
            File.Copy($"{file}-wal", $"{file}-left");
        }
        File.Delete(file);
        File.Move($"{file}-left", $"{file}-wal", overwrite: true);

        using var next = new Database(file);

        Assert.Equal(500, next.Number($"SELECT count(*) FROM purses"));
        Assert.True(next.ReadOne($"PRAGMA integrity_check", row => row.GetString(0)) == "ok");
    }

    /// <summary>The copy takes many steps, and between them somebody pays from one purse into the other.</summary>
    [Fact]
    public async Task A_copy_made_while_somebody_plays_is_of_one_moment()
    {
        var file = Path.Combine(folder.Options.DataFolder, "game.db");
        using var database = new Database(file);
        database.Execute($"CREATE TABLE purses (id INTEGER PRIMARY KEY, coins INTEGER NOT NULL, filling BLOB)");
        database.Execute($"WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 5000) INSERT INTO purses SELECT i, 1000, zeroblob(4000) FROM n");
        var copy = Task.Run(database.Copy, TestContext.Current.CancellationToken);
        var payments = 0;
        for (; !copy.IsCompleted; payments++)
            database.Transaction(() =>
            {
                database.Execute($"UPDATE purses SET coins = coins - 1 WHERE id = 1");
                database.Execute($"UPDATE purses SET coins = coins + 1 WHERE id = 5000");
            });
        await copy;

        Assert.InRange(payments, 2, int.MaxValue);
        using var made = new Database(Directory.GetFiles(Path.Combine(folder.Options.DataFolder, "copies"), "*.db").Max()!);
        Assert.Equal(5_000_000, made.Number($"SELECT sum(coins) FROM purses"));
        Assert.Null(made.Damaged);
    }

    [Fact]
    public async Task Only_its_owner_reads_the_database()
    {
        if (OperatingSystem.IsWindows())
            return;
        var file = Path.Combine(folder.Path, "game.db");
        File.WriteAllBytes(file, []);
        File.SetUnixFileMode(file, (UnixFileMode)0b110_100_100);
        await using var host = await ServerHost.StartAsync(folder.Options);
        foreach (var part in Directory.GetFiles(folder.Path, "game.db*"))
            Assert.Equal((UnixFileMode)0b110_000_000, File.GetUnixFileMode(part));
    }

    /// <summary>On Windows another program can have it open; here a folder stands in its place.</summary>
    [Fact]
    public void A_file_that_cannot_be_deleted_keeps_no_server_from_ending()
    {
        Directory.CreateDirectory(Path.Combine(folder.Path, "message.txt"));
        ServerFolder.TryTake(folder.Path)!.Dispose();
        ServerFolder.TryTake(folder.Path)!.Dispose();
    }

    /// <summary>On Windows it can be one that looks for viruses, or makes copies.</summary>
    [Fact]
    public void Keys_that_another_program_keeps_to_itself_stay_as_they_are()
    {
        ServerFolder.TryTake(folder.Path)!.Dispose();
        var file = Path.Combine(folder.Path, "rest.key");
        var before = File.ReadAllText(file);
        using (new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.None))
            Assert.ThrowsAny<IOException>(() => ServerFolder.TryTake(folder.Path));
        Assert.Equal(before, File.ReadAllText(file));
    }

    /// <summary>The next one that has to wait would be written over them.</summary>
    [Fact]
    public async Task Prizes_that_wait_in_a_file_which_another_program_keeps_to_itself_are_not_forgotten()
    {
        await using (await ServerHost.StartAsync(folder.Options))
        {
        }
        using (new FileStream(Path.Combine(folder.Path, "waiting-prizes.json"), FileMode.Open, FileAccess.Read, FileShare.None))
            await Assert.ThrowsAnyAsync<IOException>(() => ServerHost.StartAsync(folder.Options));
        await using var next = await ServerHost.StartAsync(folder.Options);
    }
}
