using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// One WebSocket connection, used once. Open, closed and failed are told through <paramref name="deliver"/>, which brings them to the thread
/// of the owner; received messages come on a thread of the connection. After <see cref="Dispose"/> nothing is told any more.
/// </summary>
public sealed class WebSocketClient(Uri address, Action<Action> deliver) : IDisposable
{
    /// <summary>No message of any protocol here comes near this size.</summary>
    public const int LargestMessage = 4 * 1024 * 1024;

    /// <summary>A peer that answers nothing for so long is gone, also when the line has told nobody.</summary>
    public static TimeSpan LongestSilence { get; set; } = TimeSpan.FromSeconds(7);

    static readonly TimeSpan connectTime = TimeSpan.FromSeconds(15);
    static readonly TimeSpan sendTime = TimeSpan.FromSeconds(10);
    static readonly TimeSpan closeTime = TimeSpan.FromSeconds(2);

    readonly ClientWebSocket socket = new();
    readonly CancellationTokenSource stop = new();
    readonly Channel<byte[]> outgoing = Channel.CreateUnbounded<byte[]>(new UnboundedChannelOptions { SingleReader = true });
    volatile bool disposed;
    bool ended;

    /// <summary>Connections of the frame loop: notices arrive with the next frame.</summary>
    public WebSocketClient(Uri address) : this(address, FrameContext.Post)
    {
    }

    public event Action? Opened;
    public event Action? Closed;
    public event Action<Exception>? Failed;
    public event Action<byte[]>? Binary;
    public event Action<string>? Text;

    public bool IsOpen => !disposed && socket.State == WebSocketState.Open;

    public void Open() => Task.Run(RunAsync);

    /// <summary>Queues a message; messages leave in this order.</summary>
    public void Send(byte[] message) => outgoing.Writer.TryWrite(message);

    /// <summary>Lets the peer know, then ends the connection. What was queued before still leaves.</summary>
    public void Close() => outgoing.Writer.TryComplete();

    public void Dispose()
    {
        if (disposed)
            return;
        disposed = true;
        outgoing.Writer.TryComplete();
        if (socket.State == WebSocketState.Open)
            stop.CancelAfter(closeTime);
        else
            stop.Cancel();
    }

    async Task RunAsync()
    {
        try
        {
            await ConnectAsync();
            // The owner empties its queues when the connection opens, so nothing is read before that.
            var heard = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            Tell(() =>
            {
                try
                {
                    Opened?.Invoke();
                }
                finally
                {
                    heard.SetResult();
                }
            });
            var sending = SendAllAsync();
            if (!disposed)
                await heard.Task.WaitAsync(stop.Token);
            await ReceiveAllAsync();
            outgoing.Writer.TryComplete();
            await sending;
            End(null);
        }
        catch (Exception x)
        {
            outgoing.Writer.TryComplete();
            End(stop.IsCancellationRequested ? null : x);
        }
        finally
        {
            socket.Dispose();
        }
    }

    async Task ConnectAsync()
    {
        socket.Options.KeepAliveInterval = LongestSilence / 3;
        socket.Options.KeepAliveTimeout = LongestSilence * 2 / 3;
        if (address.IsLoopback)
            socket.Options.Proxy = null;

        using var limit = CancellationTokenSource.CreateLinkedTokenSource(stop.Token);
        limit.CancelAfter(connectTime);
        try
        {
            await socket.ConnectAsync(address, limit.Token);
        }
        catch (OperationCanceledException) when (!stop.IsCancellationRequested)
        {
            throw new TimeoutException($"Request timeout: {address}");
        }
    }

    async Task SendAllAsync()
    {
        try
        {
            await foreach (var message in outgoing.Reader.ReadAllAsync(stop.Token))
                await LimitedAsync(time => socket.SendAsync(message, WebSocketMessageType.Binary, true, time), sendTime);
            if (socket.State is WebSocketState.Open or WebSocketState.CloseReceived)
                await LimitedAsync(time => socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, time), closeTime);
            stop.CancelAfter(closeTime);
        }
        catch (Exception)
        {
            // A peer that takes nothing any more is gone. The receiving side notices the abort and tells the owner.
            socket.Abort();
        }
    }

    async Task LimitedAsync(Func<CancellationToken, Task> act, TimeSpan time)
    {
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(stop.Token);
        limit.CancelAfter(time);
        await act(limit.Token);
    }

    async Task ReceiveAllAsync()
    {
        var buffer = new byte[16 * 1024];
        using var message = new MemoryStream();
        while (true)
        {
            var part = await socket.ReceiveAsync(buffer.AsMemory(), stop.Token);
            if (part.MessageType == WebSocketMessageType.Close)
                return;
            if (message.Length + part.Count > LargestMessage)
                throw new InvalidDataException($"message of more than {LargestMessage} bytes");
            message.Write(buffer, 0, part.Count);
            if (!part.EndOfMessage)
                continue;
            Hand(part.MessageType, message);
            message.SetLength(0);
        }
    }

    void Hand(WebSocketMessageType type, MemoryStream message)
    {
        if (disposed)
            return;
        if (type == WebSocketMessageType.Binary)
            Binary?.Invoke(message.ToArray());
        else
            Text?.Invoke(Encoding.UTF8.GetString(message.GetBuffer(), 0, (int)message.Length));
    }

    void End(Exception? reason) => Tell(() =>
    {
        if (ended)
            return;
        ended = true;
        if (reason != null)
            Failed?.Invoke(reason);
        if (!disposed)
            Closed?.Invoke();
    });

    void Tell(Action notice) => deliver(() =>
    {
        if (!disposed)
            notice();
    });
}
