using System.Globalization;
using System.Net.WebSockets;
using System.Security.Cryptography;
using System.Text;
using GameHall;
using Gateway;

namespace Vorna.LocalServer.Tests;

/// <summary>A player in the chat rooms, over the real socket and the real web service.</summary>
public sealed class RoomClient(TestClient player, DeploymentSettings settings) : IDisposable
{
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(1);

    /// <summary>Whoever sends a question again does so under the same key.</summary>
    static readonly byte[] key = Encoding.ASCII.GetBytes(Convert.ToBase64String(RandomNumberGenerator.GetBytes(24)));

    readonly ClientWebSocket socket = new();
    readonly HttpClient http = new();

    public int Id => player.Id;

    public TestClient Hall => player;

    /// <summary>The notices of rooms that have been passed over or taken, in their order.</summary>
    public List<Enums.Pck> Heard { get; } = [];

    /// <summary>What the others have said.</summary>
    public List<Xclient.NotifySayText> Lines { get; } = [];

    public void Dispose()
    {
        socket.Dispose();
        http.Dispose();
        player.Dispose();
    }

    public static async Task<RoomClient> Open(ServerHost host, string device)
    {
        var (player, _) = await TestClient.InHall(host, device);
        player.Send(new ChatRoomAuthDecodeRequest { authDecodeParam = new AuthDecodeParam { Uid = player.Id } });
        var token = (await player.Next<ChatRoomAuthDecodeResponse>()).AuthDecodeData;
        var client = new RoomClient(player, host.Settings);
        Assert.Equal(1000, (await client.LogIn(token)).Code);
        return client;
    }

    /// <summary>He is no guest account any more: he may give, and become a member.</summary>
    public void LinkPhone(ServerHost host) =>
        host.Play((Contacts contacts) => contacts.Link(new PhoneNumber("49", $"{612345 + Id}"), Id, new Contacts.Password([], [])));

    public async Task<Xclient.AuthRes> LogIn(string token)
    {
        await socket.ConnectAsync(new Uri(settings.RoomSocket), TestContext.Current.CancellationToken);
        return await Ask<Xclient.AuthRes>(Enums.Pck.Authentication, new Xclient.Auth { Uid = player.Id, Token = token });
    }

    public System.Threading.Tasks.Task Send(Enums.Pck command, object message) =>
        socket.SendAsync(RoomFrameCodec.Frame((int)command, Messages.Encode(message), settings), WebSocketMessageType.Binary, true, default);

    public Task<T> Ask<T>(Enums.Pck command, object message) where T : class
    {
        Send(command, message).Wait(Patience);
        return Next<T>(command);
    }

    /// <summary>The next message of this command; others before it are passed over.</summary>
    public async Task<T> Next<T>(Enums.Pck command) where T : class => Messages.Decode<T>((await NextFrame(command)).Body ?? []);

    async Task<Xclient.BusinessRes> NextFrame(Enums.Pck command)
    {
        while (true)
        {
            var message = await TestClient.Hear(socket);
            Assert.NotNull(message);
            var envelope = Messages.Decode<Xclient.BusinessRes>(message);
            if (RoomCommands.Table[(Enums.Pck)envelope.Msghead] is { Request: null } && envelope.Msghead != (int)Enums.Pck.PCHATNotifyMsg)
                Heard.Add((Enums.Pck)envelope.Msghead);
            if (envelope.Msghead == (int)Enums.Pck.RoomNoticeSayText)
                Lines.Add(Messages.Decode<Xclient.NotifySayText>(envelope.Body));
            if (envelope.Msghead == (int)command)
                return envelope;
        }
    }

    /// <summary>How the server judges a command.</summary>
    public async Task<int> AskForCode(Enums.Pck command, object message)
    {
        await Send(command, message);
        var envelope = await NextFrame(command);
        var reply = RoomCommands.Table[command]!.Reply!;
        return reply.GetProperty(nameof(Xclient.MicUpRes.Code))?.GetValue(Messages.Decode(reply, envelope.Body ?? [])) as int? ?? envelope.Code;
    }

    /// <summary>All notices until the next line that somebody says, with it.</summary>
    public async Task<List<Enums.Pck>> HeardUntilLine()
    {
        Heard.Clear();
        await Next<Xclient.NotifySayText>(Enums.Pck.RoomNoticeSayText);
        return Heard;
    }

    /// <summary>Asks the web service; null when it refuses.</summary>
    /// <param name="id">By this the server knows a request that is sent again.</param>
    public async Task<T?> Ask<T>(string path, object message, string? signature = null, string? id = null) where T : class
    {
        using var aes = Aes.Create();
        aes.Key = key;
        var iv = Encoding.ASCII.GetBytes(settings.RoomApiIv);
        using var rsa = RSA.Create();
        rsa.ImportSubjectPublicKeyInfo(Convert.FromBase64String(settings.RoomPublicKey), out _);
        var request = new MsgRequest
        {
            UserId = player.Id,
            Token = player.Token,
            Region = 1,
            Device = "test",
            Nonce = "once",
            Timestamp = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds(),
            Bf = Convert.ToBase64String(rsa.Encrypt(aes.Key, RSAEncryptionPadding.Pkcs1)),
            Msg = aes.EncryptCbc(Messages.Encode(message), iv),
        };
        request.Signature = signature ?? Convert.ToHexStringLower(MD5.HashData(Encoding.ASCII.GetBytes(string.Create(CultureInfo.InvariantCulture,
            $"bf={request.Bf}&device=test&msg={Convert.ToBase64String(request.Msg)}&nonce=once&region=1&timestamp={request.Timestamp}&token={request.Token}&url={path}&userid={request.UserId}"))));
        using var post = new HttpRequestMessage(HttpMethod.Post, settings.RoomApiUrl + path) { Content = new ByteArrayContent(Messages.Encode(request)) };
        if (id != null)
            post.Headers.Add("Request-Id", id);
        using var reply = await http.SendAsync(post, TestContext.Current.CancellationToken);
        var answer = Messages.Decode<MsgResponse>(await reply.Content.ReadAsByteArrayAsync(TestContext.Current.CancellationToken));
        return answer.Code == 10_000 ? Messages.Decode<T>(aes.DecryptCbc(answer.Msg, iv)) : null;
    }
}
