using System.Net.WebSockets;
using GameHall;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

public sealed class LoginTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static (int Id, string Name, long Coins, long Diamonds) Player => (PlayerData.Inst.id, PlayerData.Inst.name, PlayerData.Inst.gold, PlayerData.Inst.diamond);

    [Fact]
    public void A_guest_gets_a_name_and_money_and_keeps_them()
    {
        TestClient.LogIn();
        var first = Player;
        Assert.NotEmpty(first.Name);
        Assert.True(first is { Id: >= 1000, Coins: > 0, Diamonds: > 0 });
        TestApp.Run(5);
        Assert.DoesNotContain(client.Entries, entry => entry.Type == LogType.Exception);

        client.Open("first");
        Assert.Equal(0, PlayerData.Inst.id);
        TestClient.LogIn();
        Assert.Equal(first, Player);

        client.Open("second");
        TestClient.LogIn();
        Assert.NotEqual(first.Id, Player.Id);
    }

    /// <summary>On Windows it can be one that looks for viruses, or makes copies.</summary>
    [Theory]
    [InlineData("settings.json")]
    [InlineData("login.key")]
    [InlineData("NoDelete/device.txt")]
    public void Whoever_is_held_up_by_another_program_begins_as_himself(string file)
    {
        TestClient.LogIn();
        var first = Player;
        client.Open("first", before: () =>
        {
            using (new FileStream(Path.Combine(Device.PersistentDataPath, file), FileMode.Open, FileAccess.Read, FileShare.None))
                Assert.Equal("own_files_held_text", OwnFiles.Await(tries: 1));
            Assert.Null(OwnFiles.Await(tries: 1));
        });
        TestClient.LogIn();
        Assert.Equal(first, Player);
    }

    [Fact]
    public void A_newcomer_does_not_begin_where_it_can_not_be_written_down_who_he_is()
    {
        client.Open("newcomer", before: () =>
        {
            var place = Path.Combine(Directory.CreateDirectory(Device.PersistentDataPath).FullName, "NoDelete");
            File.WriteAllText(place, "in the way, as a full disk is");
            Assert.Equal("own_files_unwritten_text", OwnFiles.Await(tries: 1));
            File.Delete(place);
            Assert.Null(OwnFiles.Await(tries: 1));
        });
        TestClient.LogIn();
        var first = Player;
        client.Open("newcomer");
        TestClient.LogIn();
        Assert.Equal(first, Player);
    }

    [Fact]
    public void On_a_full_disk_a_newcomer_reads_why_he_does_not_get_in()
    {
        client.Server.Play((Database database) => database.Execute($"PRAGMA max_page_count = 1"));
        client.Server.Play((Accounts accounts) =>
        {
            for (var failures = 0; failures < 20;)
            {
                try
                {
                    accounts.Create("", "", 81, 0);
                }
                catch (DiskFullException)
                {
                    failures++;
                }
            }
        });
        TestClient.Enter();
        var words = LocalizationManager.GetErrorData("424", out _);
        TestApp.Until(() => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == words);
        Assert.Equal(0, PlayerData.Inst.id);
    }

    [Fact]
    public void The_stored_login_is_of_no_use_to_others()
    {
        TestClient.LogIn();
        var token = PlayerData.Inst.token;
        PlayerPrefs.Save();
        foreach (var file in Directory.EnumerateFiles(Device.PersistentDataPath, "*", SearchOption.AllDirectories))
        {
            // The log and the private chats are open: on Windows only whoever lets them be written may read them.
            using var reader = new StreamReader(new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
            Assert.DoesNotContain(token, reader.ReadToEnd());
        }
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Combine(Device.PersistentDataPath, "login.key")));

        File.Delete(Path.Combine(Device.PersistentDataPath, "login.key"));
        Assert.False(PlayerData.HasLoginInfo);
    }

    [Fact]
    public void A_login_elsewhere_ends_this_one_with_a_word()
    {
        TestClient.LogIn();
        var token = PlayerData.Inst.token;
        Peer.Wait(async () =>
        {
            using var other = new ClientWebSocket();
            await other.ConnectAsync(new Uri(DeploymentSettings.Current.HallSocket), CancellationToken.None);
            var time = TimeHelper.ServerSeconds.ToString();
            await other.Say(FrameCodec.Frame((int)Command.Login, Messages.Encode(new LoginRequest
            {
                Idx = PlayerData.Inst.id,
                Token = token,
                Time = time,
                Sign = KestroHelper.GetSign([PlayerData.Inst.IDStr], time),
            })));
            await other.Hear();
        });

        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMsgBoxTopest));
        Assert.False(HallNet.Inst.IsOpen());
        TestApp.Run(30);
        Assert.False(HallNet.Inst.IsOpen());
        Assert.NotEqual(0, PlayerData.Inst.id);

        UIManager.Inst.GetUI(UIDataMgr.UIMsgBoxTopest)!.Node.GetComponentsInChildren<Button>().First(button => button.Node.Name.Contains("ok", StringComparison.OrdinalIgnoreCase)).onClick.Invoke();
        TestApp.Run(1);
        Assert.Equal(0, PlayerData.Inst.id);
        Assert.False(PlayerData.HasLoginInfo);
    }

    [Fact]
    public void Without_a_network_the_last_login_serves_its_own_account()
    {
        TestClient.LogIn();
        var before = Player;

        client.Open("first");
        HallNet.Inst.LoginWithNoNet();
        TestApp.Until(() => PlayerData.Inst.IsLogined);

        PlayerData.SaveUserInfo("""{"resultCode":200,"data":{"id":5,"token":"tok"}}""");
        PlayerData.Inst.IsLogined = false;
        HallNet.Inst.LoginWithNoNet();
        Assert.False(PlayerData.Inst.IsLogined);
        Assert.True(before.Coins > 0);
    }

    [Fact]
    public void The_client_notices_a_dead_server_and_comes_back_with_it()
    {
        TestClient.LogIn();
        var before = Player;
        var reconnects = 0;
        HallNet.Inst.OnReconnectEvent += () => reconnects++;

        client.StopServer();
        TestApp.Until(() => !HallNet.Inst.IsOpen());
        TestApp.Run(30);
        Assert.Equal(0, reconnects);

        // The login of the new line tells it once.
        PlayerData.Inst.SetMoney(0, 0);
        client.StartServer();
        TestApp.Until(() => HallNet.Inst.IsOpen() && reconnects == 1);
        TestApp.Until(() => PlayerData.Inst.gold > 0);
        Assert.Equal(before, Player);
    }
}
