/*
 * Checks WebSocketUtils, the client's socket transport, against small peers that each test scripts
 * for itself. The callbacks given in the constructor write into told, for openings, endings and
 * errors, and into received, for frames of bytes. News of an opening reaches them only while the
 * scene runs frames, which Until does by hand, so a test decides when the client hears of it. A
 * test sets the address first, then connects, and judges by the two collections and the status
 * properties.
 */
using System.Diagnostics;
using System.Net.WebSockets;
using Vorna.Engine;

namespace Vorna.Tests;

public sealed class TransportTests
{
    readonly List<string> told = [];
    readonly List<byte[]> received = [];
    readonly WebSocketUtils transport;

    public TransportTests()
    {
        App.Restart();
        // StartConnect(false) reports its success as "open" and StartConnect(true) as "reopen", so
        // told also shows which kind of attempt went through.
        transport = new WebSocketUtils(() => told.Add("open"), () => told.Add("reopen"), () => told.Add("closed"), (_, x) => told.Add($"error {x.Message}"), bytes =>
        {
            lock (received)
                received.Add(bytes);
        });
    }

    /// <summary>
    /// Runs one frame per round, with a pause of a millisecond, until the condition holds. The
    /// condition is tested first, so one that is already true runs no frame. When time is up the
    /// failure lists what the callbacks told so far.
    /// </summary>
    void Until(Func<bool> condition, double seconds = 60)
    {
        for (var watch = Stopwatch.StartNew(); !condition(); Thread.Sleep(1))
        {
            Assert.True(watch.Elapsed.TotalSeconds < seconds, $"waited {seconds} s; told: {string.Join(", ", told)}");
            Scene.Current.RunFrame();
        }
    }

    /// <summary>The server ends a line on which something is said before the login.</summary>
    [Fact]
    public void A_line_counts_as_open_only_once_its_owner_has_heard_of_it()
    {
        using var peer = Peer.ForSockets(static socket => socket.Stay());
        transport.SetAddress(peer.Socket);
        transport.StartConnect(false);
        // Long enough to open it, and no frame runs.
        for (var time = 0; time < 200 && !transport.CheckConnectedStatus(); time++)
            Echo.Await();
        Assert.False(transport.CheckConnectedStatus());
        // The status turns true only within these frames, together with the "open" callback.
        Until(transport.CheckConnectedStatus);
        Assert.Equal(["open"], told);
    }

    [Fact]
    public void Frames_travel_whole_and_in_order()
    {
        // The peer sends three frames back unread, so received holds exactly the bytes that the
        // client put on the line.
        using var peer = Peer.ForSockets(async socket =>
        {
            for (var left = 3; left > 0; left--)
                await socket.Say((await socket.Hear())!);
            await socket.Stay();
        });
        transport.SetAddress(peer.Socket);
        transport.StartConnect(false);
        Until(() => transport.IsConnected);

        // A frame is a header of four bytes and then the body. A null body is sent as the header
        // alone: length 0 and the command 127 in the last byte.
        transport.SendMsg(127, null);
        transport.SendMsg(5, [1, 2, 3]);
        // The header carries only the low 16 bits of the length: 70,000 is 0x11170, so the bytes
        // are 0x70 and 0x11 and the third stays 0. The body still arrives whole, as 70,004 bytes
        // with its header, because the socket message marks its end.
        transport.SendMsg(6, new byte[70_000]);
        Until(() => received.Count == 3);

        Assert.Equal([0, 0, 0, 127], received[0]);
        Assert.Equal([3, 0, 0, 5, 1, 2, 3], received[1]);
        Assert.Equal([0x70, 0x11, 0, 6], received[2][..4]);
        Assert.Equal(70_004, received[2].Length);
        Assert.Equal(["open"], told);
    }

    [Fact]
    public void What_the_server_says_at_once_arrives_after_the_opening_was_handled()
    {
        using var peer = Peer.ForSockets(async socket =>
        {
            await socket.Say(1, 0, 0, 9, 9);
            await socket.Stay();
        });
        transport.SetAddress(peer.Socket);
        transport.StartConnect(true);
        // The peer speaks as soon as the line is up, but no frame runs during this pause, so its
        // bytes must be held back until the opening has been handled.
        Thread.Sleep(100);
        Assert.Empty(received);

        Until(() => received.Count == 1);
        Assert.Equal(["reopen"], told);
    }

    [Theory]
    [InlineData("")]
    [InlineData("nonsense")]
    [InlineData("file:///etc/hosts")]
    [InlineData("ws://8.8.8.8:9003")]
    [InlineData("ws://172.32.0.1")]
    [InlineData("ws://hall.example.com")]
    public void An_address_that_is_none_is_an_error_and_blocks_nothing(string address)
    {
        transport.SetAddress(address);
        transport.StartConnect(false);
        // Both errors come without a frame. The second one shows that the failed first attempt did
        // not leave the transport busy, which would have swallowed this call.
        transport.StartConnect(false);
        Assert.Equal(2, told.Count);
        Assert.False(transport.IsReconnecting);
    }

    [Fact]
    public void Nobody_there_is_an_error()
    {
        transport.SetAddress($"ws://127.0.0.1:{OwnPorts.Free}");
        transport.StartConnect(false);
        // Unlike a bad address, a port where nobody listens is found out only by trying, so the
        // attempt is under way here and its error arrives during later frames.
        Assert.True(transport.IsReconnecting);
        Until(() => told.Count > 0);
        Assert.StartsWith("error", told[0]);
        Assert.False(transport.IsReconnecting);
    }

    [Fact]
    public void An_old_connection_is_not_heard_any_more()
    {
        using var peer = Peer.ForSockets(socket => socket.Stay());
        transport.SetAddress(peer.Socket);
        transport.StartConnect(false);
        Until(() => transport.IsConnected);
        transport.DisConnect();
        transport.StartConnect(true);
        Until(() => transport.IsConnected);
        // No "closed" stands between the two: a line that its owner gives up himself reports
        // nothing more.
        Assert.Equal(["open", "reopen"], told);
    }

    [Fact]
    public void An_oversized_message_ends_the_connection()
    {
        using var peer = Peer.ForSockets(async socket =>
        {
            // One byte above the limit is the smallest message that must be refused.
            await socket.SendAsync(new byte[WebSocketClient.LargestMessage + 1], WebSocketMessageType.Binary, true, CancellationToken.None);
            await socket.Stay();
        });
        transport.SetAddress(peer.Socket);
        transport.StartConnect(false);
        // Either "closed" or an error will do as the end of the line. The pattern also covers the
        // empty list, where LastOrDefault gives null.
        Until(() => told.LastOrDefault() is { } last && last != "open");
        Assert.Empty(received);
        Assert.False(transport.IsConnected);
    }

    [Fact]
    public void A_peer_that_drops_the_line_is_noticed()
    {
        using var peer = Peer.ForSockets(socket =>
        {
            // Abort drops the line without the closing handshake, so the client gets no farewell
            // to go by.
            socket.Abort();
            return Task.CompletedTask;
        });
        transport.SetAddress(peer.Socket);
        transport.StartConnect(false);
        Until(() => told.LastOrDefault() is { } last && last != "open");
        Assert.False(transport.IsConnected);
    }
}
