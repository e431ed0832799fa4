using System.Diagnostics;
using System.Net.WebSockets;
using GameHall;
using Microsoft.AspNetCore.Builder;
using Microsoft.Extensions.Logging;
using Net.Message;
using Vorna.Engine;
using Vorna.LocalServer;
using Task = System.Threading.Tasks.Task;

namespace Vorna.Benchmarks;

/// <summary>What messages and logins cost, over real sockets on this machine.</summary>
static class Connections
{
    const int Messages = 1000;

    /// <summary>They meet code that has never run.</summary>
    const int FirstMessages = 100;

    /// <summary>One message for each frame.</summary>
    [Measured("a burst of 1,000 messages")]
    static IEnumerable<Figure> Burst()
    {
        using var stage = new Stage();
        var hall = Task.Run(StartHall).Result;
        DeploymentSettings.Current = new DeploymentSettings { HallSocket = hall.Urls.Single().Replace("http:", "ws:") };
        Loom.Initialize();
        var next = 0;
        MessageManager.Inst.RegisterHandlers();
        EventManager.AddEvent<WinRateListResponse>(nameof(Command.WinrateList), hall, message =>
        {
            if (message.Idx != next++)
                throw new InvalidOperationException($"message {message.Idx} came as number {next}");
        });
        PlayerData.Inst.token = "benchmark";
        HallNet.Inst.StartConnect();

        var slowest = 0.0;
        for (var frames = 0; next < Messages; frames++)
        {
            var (time, _) = stage.Frame();
            if (next > FirstMessages)
                slowest = Math.Max(slowest, time);
            Thread.Sleep(next == 0 ? 1 : 0);
        }
        Task.Run(async () => await hall.DisposeAsync()).Wait();
        return [new Figure("slowest frame", Math.Round(slowest, 2), 8)];
    }

    static async Task<WebApplication> StartHall()
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        var app = builder.Build();
        app.Urls.Add("http://127.0.0.1:0");
        app.UseWebSockets();
        app.Run(async context =>
        {
            using var socket = await context.WebSockets.AcceptWebSocketAsync();
            await socket.ReceiveAsync(new byte[4096], CancellationToken.None);
            for (var i = 0; i < Messages; i++)
            {
                var message = new WinRateListResponse { Idx = i, winRates = { new GameWinRate { gameId = 10019, winNum = i, totalNum = i } } };
                var frame = FrameCodec.Frame((int)Command.WinrateList, Vorna.Messages.Encode(message));
                await socket.SendAsync(frame, WebSocketMessageType.Binary, true, CancellationToken.None);
            }
            await Task.Delay(Timeout.Infinite, context.RequestAborted).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        });
        await app.StartAsync();
        return app;
    }

    /// <summary>From the login to the player's data, as it is felt from the second login on.</summary>
    [Measured("a new guest logs in", IsLong = true)]
    static IEnumerable<Figure> Login()
    {
        using var folder = new PlayerFolder();
        var server = Task.Run(() => ServerHost.StartAsync(new ServerOptions { DataFolder = Path.Combine(folder.Path, "server"), Ports = ServerPorts.Any })).Result;
        var time = 0.0;
        for (var run = 0; run < 3; run++)
        {
            App.Restart();
            DeploymentSettings.Current = server.Settings;
            Device.PersistentDataPath = Path.Combine(folder.Path, $"player{run}");
            FirstScene.Open();
            for (var frame = 0; frame < 10; frame++)
                RunPaced();
            UIManager.Inst.DestoryUIForms(UIDataMgr.UIStart);
            var from = Stopwatch.GetTimestamp();
            LoginHttpRequest.Inst.RequestGatewayUrl(LoginHttpRequest.Inst.StartGuestLogin);
            while (!PlayerData.Inst.IsLogined)
                RunPaced();
            time = Stopwatch.GetElapsedTime(from).TotalMilliseconds;
            Scene.Current.Quit();
        }
        Task.Run(async () => await server.DisposeAsync()).Wait();
        return [new Figure("to the hall", Math.Round(time), 300)];
    }

    static void RunPaced()
    {
        Scene.Current.RunFrame();
        Thread.Sleep(16);
    }
}
