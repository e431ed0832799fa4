using System.Net;
using System.Net.Sockets;
using Vorna.Engine;

namespace Vorna.Tests;

public sealed class NetworkTestTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void The_test_measures_the_line_and_its_report_can_be_copied()
    {
        TestClient.LogIn();
        var window = UIDataMgr.UINetworkTest;
        UIManager.Inst.ShowUIForms(window, false);
        Hand.Tap(window, "m_startTestButton");
        Hand.See(window, "m_showReslutsButton");
        var hasTick = Hand.Shows(window, "m_EndTestImage");
        Hand.Tap(window, "m_showReslutsButton");
        Assert.Equal(Hand.Shows(window, "isWell"), hasTick);
        Hand.Tap(window, "m_copyReslutsButton");
        Assert.Contains("Download speed detect result:", Clipboard.Text);
        Assert.Contains("Upload speed detect result:", Clipboard.Text);
        Assert.DoesNotContain("http://", Clipboard.Text);
        Assert.DoesNotContain(GameData.Inst.m_deviceId, Clipboard.Text);
    }

    [Fact]
    public void A_test_that_something_lay_over_can_be_begun_anew()
    {
        TestClient.LogIn();
        var window = UIDataMgr.UINetworkTest;
        UIManager.Inst.ShowUIForms(window, false);
        UIManager.Inst.GetUI(window)!.Node.FindBelow("m_startTestButton")!.GetComponent<Button>()!.onClick.Invoke();
        UIManager.Inst.GetUI(window)!.HideImemediately();
        UIManager.Inst.GetUI(window)!.Redisplay();
        Assert.True(Hand.Shows(window, "m_startTestButton"));
    }

    static string Test()
    {
        // Whether the machine is busy just now is not the question.
        LineProbe.Patience = TimeSpan.FromMinutes(1);
        var window = UIDataMgr.UINetworkTest;
        UIManager.Inst.ShowUIForms(window, false);
        Hand.Tap(window, "m_startTestButton");
        Hand.Tap(window, "m_showReslutsButton");
        Hand.Draw("result");
        var said = $"{Hand.Text(window, "resultTitle")}. {Hand.Text(window, "advice")}";
        UIManager.Inst.DestoryUIForms(window);
        return said;
    }

    [Fact]
    public void It_says_which_door_is_shut_and_when_nobody_is_there()
    {
        TestClient.LogIn();
        ServerTime.Follow(client);
        Assert.StartsWith("All is well", Test());
        var settings = DeploymentSettings.Current;
        DeploymentSettings.Current = settings with { VoiceRelay = "udp://127.0.0.1:9" };
        Assert.StartsWith("A port is closed. Voices: port 9 (UDP)", Test());
        DeploymentSettings.Current = settings with { SkinUrl = "http://127.0.0.1:9" };
        Assert.StartsWith("Some parts can't be reached", Test());
        (DeploymentSettings.Current, GatewayDefine.gatewayModel) = (settings.On("127.0.0.1", 9, 9, 9, 9, 9), null);
        Assert.StartsWith("The game doesn't answer", Test());
        DeploymentSettings.Current = settings;
    }

    /// <summary>The computer still takes calls for a server that hangs.</summary>
    [Fact]
    public void A_server_that_hangs_is_not_taken_for_a_closed_port()
    {
        TestClient.LogIn();
        ServerTime.Follow(client);
        using var hanging = new HangingServer();
        var settings = DeploymentSettings.Current;
        DeploymentSettings.Current = settings with { GatewaySocket = hanging.Address };
        Assert.StartsWith($"A port is closed. Mini games: port {new Uri(hanging.Address).Port} ", Test());
        (DeploymentSettings.Current, GatewayDefine.gatewayModel) = (settings with { HallSocket = hanging.Address, GameSocket = hanging.Address, GatewaySocket = hanging.Address, RoomSocket = hanging.Address }, null);
        Assert.StartsWith("The game doesn't answer. Your line is fine.", Test());
        DeploymentSettings.Current = settings;
    }

    /// <summary>It hears questions and says nothing. Patience with it ends once nobody else is waited for, however long those take.</summary>
    sealed class HangingServer : TimeProvider, IDisposable
    {
        /// <summary>One until somebody takes the call, and one until he says a word.</summary>
        const int WaitsForCaller = 2;

        readonly TcpListener door = new(IPAddress.Loopback, 0);
        readonly HashSet<Wait> waits = [];
        int callers;

        public HangingServer()
        {
            LineProbe.Time = this;
            door.Start();
            _ = TakeCalls();
        }

        public string Address => $"ws://{door.LocalEndpoint}";

        public void Dispose() => door.Dispose();

        async Task TakeCalls()
        {
            while (true)
                _ = Listen(await door.AcceptSocketAsync());
        }

        async Task Listen(Socket caller)
        {
            if (await caller.ReceiveAsync(new byte[1]) > 0)
                Change(() => callers++);
        }

        public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
        {
            var wait = new Wait(this, () => callback(state));
            Change(() => waits.Add(wait));
            return wait;
        }

        void Change(Action change)
        {
            Wait[] over = [];
            lock (waits)
            {
                change();
                if (callers > 0 && waits.Count == callers * WaitsForCaller)
                    (over, callers) = ([.. waits], 0);
            }
            foreach (var wait in over)
                wait.End();
        }

        sealed class Wait(HangingServer server, Action end) : ITimer
        {
            public void End() => end();

            public bool Change(TimeSpan dueTime, TimeSpan period) => true;

            public void Dispose() => server.Change(() => server.waits.Remove(this));

            public ValueTask DisposeAsync()
            {
                Dispose();
                return default;
            }
        }
    }

    [Fact]
    public void An_echo_is_asked_for_in_the_usual_way()
    {
        Assert.Equal("0800ACEC0100010074657374207061636B6574", Convert.ToHexString(ICMP.Ask().getBytes()));
        var answer = new ICMP([.. new byte[20], 0, 0, 0x12, 0x34, 7]);
        Assert.Equal((ICMP.EchoReply, 0x1234, 7), (answer.Type, answer.Checksum, answer.Message[0]));
    }

    public static TheoryData<string, Knock.Result, int, bool, long> Lines => new()
    {
        { "networktest_line", Knock.Result.Silent, 0, false, 0 },
        { "networktest_server", Knock.Result.Closed, 0, true, 0 },
        { "networktest_slow", Knock.Result.Open, 900, true, 0 },
        { "networktest_clock", Knock.Result.Open, 20, true, -3600 },
        { "networktest_well", Knock.Result.Open, 20, true, 2 },
    };

    [Theory, MemberData(nameof(Lines))]
    public void One_sentence_says_what_is_wrong(string key, Knock.Result answer, int way, bool isOnline, long clock) =>
        Assert.Equal(key, LineFinding.Of([("networktest_hall", new Uri("ws://hall:1"), new Knock(answer, TimeSpan.FromMilliseconds(way)))], isOnline, false, clock).Key);
}
