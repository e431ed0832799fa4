using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>It takes longer to open a line to the hall than the client waits between two attempts.</summary>
public sealed class SlowLineTests
{
    [Fact]
    public void An_attempt_that_takes_long_is_not_given_up_for_the_next()
    {
        TestApp.Start();
        var attempts = 0;
        var opens = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        using var peer = Peer.Start(async context =>
        {
            Interlocked.Increment(ref attempts);
            await opens.Task;
            using var socket = await context.WebSockets.AcceptWebSocketAsync();
            await socket.Stay();
        });
        DeploymentSettings.Current = new DeploymentSettings { HallSocket = peer.Socket };
        NetConfig.SetHallIP(peer.Socket);
        HallNet.Inst.keepConnect = true;
        HallNet.Inst.StartReconnect();
        TestApp.Until(() => Volatile.Read(ref attempts) == 1);
        TestApp.Run(12);
        opens.SetResult();
        TestApp.Until(HallNet.Inst.IsOpen);
        Assert.Equal(1, attempts);
        Scene.Current.Quit();
    }
}
