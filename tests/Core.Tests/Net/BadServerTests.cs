using System.Net.WebSockets;
using System.Security.Cryptography;
using GameHall;
using Vorna.Engine;
using Task = System.Threading.Tasks.Task;

namespace Vorna.Tests;

/// <summary>Servers that do everything wrong. Afterwards the player is on the start screen, knows it, and can log in again.</summary>
public sealed class BadServerTests : IDisposable
{
    const string GoodLogin = """{"resultCode":200,"data":{"id":1007,"token":"tok","registerType":0,"loginType":0}}""";

    readonly List<IDisposable> peers = [];
    readonly List<object> told = [];
    string login = GoodLogin;

    public BadServerTests()
    {
        App.Restart();
        Clock.MoveByHand();
    }

    public void Dispose()
    {
        Scene.Current.Quit();
        peers.ForEach(peer => peer.Dispose());
    }

    void Start(Func<WebSocket, int, Task> hall, string? web = null)
    {
        var connections = 0;
        var halls = Peer.ForSockets(socket => hall(socket, ++connections));
        var services = Peer.ForRequests(path => path.EndsWith("VisitorLogin") ? (200, login) : (200, """{"resultCode":512}"""));
        peers.AddRange(halls, services);
        using var rsa = RSA.Create(2048);
        web ??= services.Web;
        DeploymentSettings.Current = new DeploymentSettings
        {
            HallSocket = halls.Socket,
            AccountUrl = web,
            ActivityUrl = web,
            LogUrl = web,
            FileUrl = web,
            RestPublicKey = Convert.ToBase64String(rsa.ExportSubjectPublicKeyInfo()),
        };
        FirstScene.Open();
        TestApp.Run(0.1);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIStart);
        EventManager.Inst.onUIEvents += (window, key, _) =>
        {
            if (window == UIDataMgr.UIStart.name)
                told.Add(key);
        };
        EventManager.Inst.HallNetConnectError += () => told.Add("connect error");
    }

    static async Task AnswerLogins(WebSocket socket)
    {
        while (await socket.Hear() is { } message)
        {
            if (message[3] == (int)Command.Login)
                await Say(socket, Command.Login, new LoginResponse
                {
                    Info = new SelfPlayerInfo { Money = 1000, Gold = 10, playerShowInfo = new PlayerShowInfo { Idx = 1007, nikeName = "Ann", faceUrl = "" } },
                });
        }
    }

    static Task Say<T>(WebSocket socket, Command command, T message) where T : class => socket.Say(FrameCodec.Frame((int)command, Messages.Encode(message)));

    static void LogInAgain()
    {
        TestClient.Enter();
        TestApp.Until(() => PlayerData.Inst.IsLogined);
        Assert.Equal(("Ann", 1000, 10), (PlayerData.Inst.name, PlayerData.Inst.gold, PlayerData.Inst.diamond));
    }

    [Theory]
    [InlineData("<html>")]
    [InlineData("")]
    [InlineData("[]")]
    [InlineData("""{"resultCode":200}""")]
    [InlineData("""{"resultCode":200,"data":{"id":5}}""")]
    [InlineData("""{"resultCode":200,"data":{"id":5,"token":""}}""")]
    [InlineData("""{"resultCode":200,"resultCode":200}""")]
    [InlineData("""{"resultCode":200,"data":{"id":5,"id":5,"token":"tok"}}""")]
    [InlineData("""{"resultCode":500}""")]
    public void A_damaged_answer_to_the_login_shows_the_buttons_again(string answer)
    {
        Start((socket, _) => AnswerLogins(socket));
        login = answer;
        TestClient.Enter();
        TestApp.Until(() => told.Contains(StartOP.SHOW_LOGIN_BTNS));
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UILoading));
        Assert.False(PlayerData.HasLoginInfo);

        login = GoodLogin;
        LogInAgain();
    }

    [Theory]
    [InlineData("<html>")]
    [InlineData("""{"resultCode":200,"resultCode":200}""")]
    public void A_payment_whose_answer_is_damaged_is_refused(string answer)
    {
        Start((socket, _) => AnswerLogins(socket));
        int? reason = null;
        IapLogic.Inst.PayValidateRes(new Goods(), answer, null, refusal => reason = refusal, reorder: true);
        Assert.NotNull(reason);
    }

    [Fact]
    public void A_service_that_never_answers_is_given_up()
    {
        using var mute = Peer.Mute();
        Start((socket, _) => AnswerLogins(socket), $"http://{mute.LocalEndpoint}");
        HttpTransport.Timeout = TimeSpan.FromSeconds(0.3);
        TestClient.Enter();
        TestApp.Until(() => told.Contains(StartOP.SHOW_LOGIN_BTNS));
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UILoading));
    }

    public static TheoryData<string, byte[]?> BadAnswers => new()
    {
        { "leaves without a word", null },
        { "half a header", [1, 0, 0] },
        { "a cut login", FrameCodec.Frame((int)Command.Login, [0x08, 0x0a, 0x1a, 0x7f, 0x08]) },
        { "a damaged envelope", FrameCodec.Frame(6, [0xff, 0xff, 0xff]) },
        { "an unknown command", FrameCodec.Frame(200, [1, 2, 3]) },
        { "money before the login", FrameCodec.Frame((int)Command.FlushCurrency, Messages.Encode(new FlushCurrencyResponse { Money = 5, Level = 9 })) },
        { "more than anybody sends", new byte[WebSocketClient.LargestMessage + 1] },
    };

    [Theory]
    [MemberData(nameof(BadAnswers), DisableDiscoveryEnumeration = true)]
    public void A_hall_that_breaks_off_during_the_login_is_noticed(string kind, byte[]? answer)
    {
        Start(async (socket, connection) =>
        {
            if (connection > 1)
            {
                await AnswerLogins(socket);
                return;
            }
            await socket.Hear();
            if (answer != null)
                await socket.Say(answer);
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, CancellationToken.None);
            await socket.Stay();
        });
        TestClient.Enter();
        TestApp.Until(() => told.Contains("connect error"));
        Assert.Equal(kind == "an unknown command" ? 1 : 0, WiringCheckAttribute.Take().Count);
        Assert.False(PlayerData.Inst.IsLogined);
        LogInAgain();
    }

    [Fact]
    public void Noise_of_every_kind_leaves_the_client_able_to_log_in()
    {
        const int frames = 3000;
        Start(async (socket, connection) =>
        {
            if (connection > 1)
            {
                await AnswerLogins(socket);
                return;
            }
            await socket.Hear();
            var random = new Random(5);
            for (var left = frames; left > 0; left--)
            {
                var noise = new byte[4 + random.Next(40)];
                random.NextBytes(noise);
                if (noise[3] != (int)Command.OutGame)
                    await socket.Say(noise);
            }
            await socket.Stay();
        });
        TestClient.Enter();
        TestApp.Until(() => HallNet.Inst.IsOpen());
        for (var left = frames; left > 0; left--)
            Scene.Current.Step();
        HallNet.Inst.DisConnect(1);
        PlayerData.Inst.IsLogined = false;
        LogInAgain();
        // Among the noise are commands that no client takes.
        WiringCheckAttribute.Take();
    }
}
