using System.Globalization;
using System.Net;
using System.Net.Http.Json;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using GameHall;

namespace Vorna.LocalServer.Tests;

/// <summary>A client as small as can be, over real HTTP and real sockets.</summary>
public sealed class TestClient(DeploymentSettings settings) : IDisposable
{
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(1);

    readonly HttpClient http = new();
    readonly ClientWebSocket socket = new();

    public int Id { get; private set; }
    public string Token { get; private set; } = "";

    /// <summary>What he calls his device in the hall.</summary>
    public string Device { get; set; } = "";

    public void Dispose()
    {
        http.Dispose();
        socket.Dispose();
    }

    public static Task<TestClient> Guest(ServerHost host, string device) => LogIn(host, "VisitorLogin", new() { ["deviceId"] = device });

    public static async Task<TestClient> LogIn(ServerHost host, string way, JsonObject body)
    {
        var client = new TestClient(host.Settings);
        var reply = await client.Post("/VornaGame/AccountRelation/" + way, body);
        client.Id = reply["data"]!["id"]!.GetValue<int>();
        client.Token = reply["data"]!["token"]!.GetValue<string>();
        return client;
    }

    public static async Task<(TestClient Client, LoginResponse Reply)> InHall(ServerHost host, string device)
    {
        var client = await Guest(host, device);
        return (client, await client.EnterHall(host));
    }

    public async Task<LoginResponse> EnterHall(ServerHost host)
    {
        await Connect(host.Settings.HallSocket);
        Send(Login());
        return await Next<LoginResponse>();
    }

    public LoginRequest Login()
    {
        var time = DateTimeOffset.UtcNow.ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture);
        return new()
        {
            Idx = Id,
            Token = Token,
            Time = time,
            Sign = Sign(time),
            Did = Device,
            Version = "1",
        };
    }

    /// <summary>Proves that a login to a socket is his.</summary>
    public string Sign(string time) => Md5($"{Id}+{Token}+{time}+{settings.SocketProof}");

    public async System.Threading.Tasks.Task RefreshToken() =>
        Token = (await Post("/VornaGame/V2/AccountRelation/RefreshAccountToken", []))["data"]!["token"]!.GetValue<string>();

    public async Task<JsonNode> Get(string path)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, settings.AccountUrl + path);
        request.Headers.Add("UserId", Id.ToString(CultureInfo.InvariantCulture));
        return await Answer(request);
    }

    /// <param name="id">By this the server knows a request that is sent again.</param>
    public async Task<JsonNode> Post(string path, JsonObject body, string? proof = null, string? id = null)
    {
        var time = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds().ToString(CultureInfo.InvariantCulture);
        body["token"] = Token;
        body["timeSpan"] = time;
        body["sign"] = Md5($"{Token}|{time}|{proof ?? settings.HttpProof}");
        using var rsa = RSA.Create();
        rsa.ImportSubjectPublicKeyInfo(Convert.FromBase64String(settings.RestPublicKey), out _);
        using var aes = Aes.Create();
        aes.Key = Encoding.ASCII.GetBytes(Convert.ToBase64String(RandomNumberGenerator.GetBytes(24)));
        var sealedBody = aes.EncryptCbc(Encoding.UTF8.GetBytes(body.ToJsonString()), aes.IV);
        using var request = new HttpRequestMessage(HttpMethod.Post, settings.AccountUrl + path);
        request.Headers.Add("BlowFishString", Convert.ToBase64String(rsa.Encrypt(aes.Key, RSAEncryptionPadding.Pkcs1)));
        if (id != null)
            request.Headers.Add("Request-Id", id);
        request.Content = JsonContent.Create(new { paramJsonString = Convert.ToBase64String([.. aes.IV, .. sealedBody]) });
        return await Answer(request);
    }

    public System.Threading.Tasks.Task Connect(string address) => socket.ConnectAsync(new Uri(address), TestContext.Current.CancellationToken);

    /// <summary>Connects as another machine would, from an address of its own.</summary>
    public async System.Threading.Tasks.Task Connect(string address, IPAddress from)
    {
        using var line = new HttpMessageInvoker(new SocketsHttpHandler
        {
            ConnectCallback = async (call, stop) =>
            {
                var own = new Socket(SocketType.Stream, ProtocolType.Tcp);
                own.Bind(new IPEndPoint(from, 0));
                await own.ConnectAsync(call.DnsEndPoint, stop);
                return new NetworkStream(own, ownsSocket: true);
            },
        });
        await socket.ConnectAsync(new Uri(address), line, TestContext.Current.CancellationToken);
    }

    /// <summary>As a player who closes the game.</summary>
    public System.Threading.Tasks.Task SayGoodbye() => socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, TestContext.Current.CancellationToken);

    public void Send(object message)
    {
        var command = MessageCommand.Of(message);
        var body = Messages.Encode(message);
        if (command.IsPackaged)
            body = Messages.Encode(new PackageMessageRequest { messageTypeV2 = (MessageTypeV2)command.Number, messageData = body });
        SendBytes(FrameCodec.Frame(command.IsPackaged ? (int)CommandV2.PackageOuterMessageHallReq : command.Number, body));
    }

    /// <summary>For messages that belong to several commands.</summary>
    internal void Send(HandlerAttribute to, object message)
    {
        var body = Messages.Encode(message);
        if (to.IsPackaged)
            body = Messages.Encode(new PackageMessageRequest { messageTypeV2 = (MessageTypeV2)to.Command, messageData = body });
        SendBytes(FrameCodec.Frame(to.IsPackaged ? (int)CommandV2.PackageOuterMessageHallReq : to.Command, body));
    }

    public void SendBytes(byte[] bytes) =>
        socket.SendAsync(bytes, WebSocketMessageType.Binary, true, TestContext.Current.CancellationToken).Wait(Patience);

    /// <summary>The next message of this type; others before it are passed over.</summary>
    public async Task<T> Next<T>() where T : class, new()
    {
        var wanted = MessageCommand.Of(new T());
        while (await NextFrame() is var (command, body))
            if (command == wanted)
                return Messages.Decode<T>(body);
        throw new EndOfStreamException($"The server ended the connection before a {typeof(T).Name}");
    }

    /// <summary>The next message of one type, before which none of another may come.</summary>
    public async Task<T> Next<T, TUnwanted>() where T : class, new() where TUnwanted : class, new()
    {
        var (wanted, unwanted) = (MessageCommand.Of(new T()), MessageCommand.Of(new TUnwanted()));
        while (await NextFrame() is var (command, body))
        {
            Assert.NotEqual(unwanted, command);
            if (command == wanted)
                return Messages.Decode<T>(body);
        }
        throw new EndOfStreamException($"The server ended the connection before a {typeof(T).Name}");
    }

    /// <summary>
    /// All that is said at a table where he sits. The server's time goes on by a second whenever he has heard everything: however slow the machine is,
    /// he comes before the game ends and is in time with what he does.
    /// </summary>
    public async IAsyncEnumerable<object> Game(ServerHost host)
    {
        Send(new ChessGame.HeartRequest());
        while (await NextFrame() is var (command, body))
        {
            var message = Messages.Decode(GameCommands.Table[command.Number]!.Reply!, body);
            yield return message;
            if (message is not ChessGame.HeartResponse)
                continue;
            host.Advance(TimeSpan.FromSeconds(1));
            Send(new ChessGame.HeartRequest());
        }
        throw new EndOfStreamException("The server ended the connection");
    }

    /// <summary>True when the server ends the connection, whatever it sends before.</summary>
    public async Task<bool> IsEnded()
    {
        try
        {
            while (await NextFrame() != null)
                continue;
            return true;
        }
        catch (WebSocketException)
        {
            return true;
        }
    }

    /// <summary>The next whole message, which can come in pieces; null when the server has ended the connection.</summary>
    internal static async Task<byte[]?> Hear(ClientWebSocket socket)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(TestContext.Current.CancellationToken);
        patience.CancelAfter(Patience);
        var buffer = new byte[64 * 1024];
        for (var length = 0; ;)
        {
            var part = await socket.ReceiveAsync(buffer.AsMemory(length), patience.Token);
            if (part.MessageType == WebSocketMessageType.Close)
                return null;
            length += part.Count;
            if (part.EndOfMessage)
                return buffer[..length];
            if (length == buffer.Length)
                Array.Resize(ref buffer, 2 * length);
        }
    }

    async Task<(MessageCommand Command, byte[] Body)?> NextFrame()
    {
        if (await Hear(socket) is not { } message)
            return null;
        Assert.True(FrameCodec.TryRead(message, out var command, out var body));
        if (command == (int)CommandV2.PackageOuterMessageGatewayRes)
        {
            var outer = Messages.Decode<Gateway.GatewayOuterResponse>(body);
            return (new((int)outer.messageTypeV2, true), outer.messageData);
        }
        if (command != (int)CommandV2.PackageOuterMessageHallRes)
            return (new(command, false), body);
        var envelope = Messages.Decode<PackageMessageResponse>(body);
        return (new((int)envelope.messageTypeV2, true), envelope.messageData);
    }

    async Task<JsonNode> Answer(HttpRequestMessage request)
    {
        using var reply = await http.SendAsync(request, TestContext.Current.CancellationToken);
        reply.EnsureSuccessStatusCode();
        return (await reply.Content.ReadFromJsonAsync<JsonNode>(TestContext.Current.CancellationToken))!;
    }

    static string Md5(string text) => Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(text)));
}
