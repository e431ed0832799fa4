using Vorna.Engine;

namespace Vorna;

/// <summary>The transport of the hall and board-game sockets: one connection at a time, told to its owner through six actions. It never retries by itself.</summary>
public class WebSocketUtils(
    Action? connected = null,
    Action? reConnected = null,
    Action? disConnect = null,
    Action<WebSocketClient?, Exception>? connectError = null,
    Action<byte[]>? binaryReceived = null,
    Action<string>? messageReceived = null)
{
    public Action? OnConnected = connected;
    public Action? OnReconnected = reConnected;
    public Action? OnDisconnected = disConnect;
    public EventManager.CustomAction OnStartReconnect = new();
    public Action<WebSocketClient?, Exception>? OnConnectError = connectError;

    /// <summary>Called on a thread of the connection.</summary>
    public Action<byte[]>? BinaryReceived = binaryReceived;

    /// <summary>Called in the frame loop.</summary>
    public Action<string>? MessageReceived = messageReceived;

    WebSocketClient? webSocket;

    /// <summary>The whole address, scheme and port included.</summary>
    public string URL { get; set; } = "";

    public bool IsConnected { get; private set; }

    /// <summary>An attempt has been started and has not yet ended in open, error or close.</summary>
    public bool IsReconnecting { get; private set; }

    public void SetAddress(string port) => URL = port;

    /// <summary>Not before the owner has heard of the line: his login has to be the first thing that is said on it.</summary>
    public bool CheckConnectedStatus() => IsConnected && webSocket is { IsOpen: true };

    public void StartConnect(bool isReconnect)
    {
        if (IsReconnecting || !NewSocket())
            return;
        IsReconnecting = true;
        Connect(webSocket!, isReconnect);
        if (isReconnect)
            OnStartReconnect.Invoke();
    }

    public void DisConnect()
    {
        IsConnected = false;
        IsReconnecting = false;
        webSocket?.Dispose();
        webSocket = null;
    }

    public void SendMsg(int cmd, byte[]? data) => webSocket?.Send(FrameCodec.Frame(cmd, data));

    bool NewSocket()
    {
        try
        {
            if (URL.Length == 0)
                throw new ArgumentException("connect socket url is NullOrEmpty");
            var address = new Uri(URL);
            if (address.Scheme is not ("ws" or "wss"))
                throw new ArgumentException($"no socket address: {URL}");
            if (!PlainConnections.IsAllowed(address))
                throw new ArgumentException($"not encrypted: {URL}");
            DisConnect();
            webSocket = new WebSocketClient(address);
            return true;
        }
        catch (Exception x) when (x is ArgumentException or UriFormatException)
        {
            OnConnectError?.Invoke(webSocket, x);
            return false;
        }
    }

    void Connect(WebSocketClient client, bool isReconnect)
    {
        client.Opened += isReconnect ? OnReOpen : OnOpen;
        client.Binary += bytes => BinaryReceived?.Invoke(bytes);
        client.Text += text => FrameContext.Post(() => MessageReceived?.Invoke(text));
        client.Failed += error => OnError(client, error);
        client.Closed += OnClosed;
        client.Open();
    }

    void OnOpen()
    {
        IsConnected = true;
        IsReconnecting = false;
        OnConnected?.Invoke();
    }

    void OnReOpen()
    {
        IsConnected = true;
        IsReconnecting = false;
        OnReconnected?.Invoke();
    }

    void OnError(WebSocketClient client, Exception error)
    {
        client.Closed -= OnClosed;
        IsConnected = false;
        IsReconnecting = false;
        if (!App.IsQuitting)
            OnConnectError?.Invoke(client, error);
    }

    void OnClosed()
    {
        IsConnected = false;
        IsReconnecting = false;
        OnDisconnected?.Invoke();
    }
}
