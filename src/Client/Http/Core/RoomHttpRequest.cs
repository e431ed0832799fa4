using System.Globalization;
using System.Net.Http.Headers;
using ChatRoom;
using Gateway;
using Slate.Qx.Framework.Encrypt;
using Vorna.Engine;

namespace Vorna;

/// <summary>Sends the requests of the room API, one in each frame: signed and sealed envelopes of Protocol Buffers.</summary>
public sealed class RoomHttpRequest : Singleton<RoomHttpRequest>
{
    readonly Queue<RoomRequestForm> screctRequests = [];
    readonly Lazy<RsaHelper> rsaHelp = new(static () => new RsaHelper(RoomDefine.RSAKey));

    int unanswered;

    /// <summary>Nothing waits to be sent, or to be sent again.</summary>
    public bool IsIdle => screctRequests.Count == 0 && unanswered == 0;

    /// <param name="succ">Takes the reply and the key under which it was sealed.</param>
    public void StartRequestScrect<T>(string url, T data, Action<byte[], string>? succ, Action<string>? fail) where T : class
    {
        try
        {
            if (url.Length == 0)
                throw new ArgumentException("url is empty");
            var aes = EncryptionHelper.GenerateAES();
            var request = Address(url);
            screctRequests.Enqueue(new RoomRequestForm(url, Task.Run(() => Messages.Encode(Seal(request, url, data, aes))), succ, fail, aes));
        }
        catch (Exception x)
        {
            Debuger.LogException($"StartRequestScrect url : {url}, exception:{x}");
            fail?.Invoke(x.Message);
        }
    }

    static MsgRequest Address(string url) => new()
    {
        UserId = PlayerData.Inst.id,
        Token = PlayerData.Inst.token,
        Region = LanguageManager.Inst.LangID,
        Timestamp = TimeHelper.ServerMilliseconds,
        Device = GameData.Inst.m_deviceId,
        Version = RoomApiVersion.GetRoomApiVersion(url),
        ClientVersion = GameConfigs.InsideVersion,
    };

    /// <summary>Done on a worker: the first message of each type takes milliseconds, and a room that opens asks a dozen things at once.</summary>
    MsgRequest Seal<T>(MsgRequest request, string url, T data, string aes) where T : class
    {
        request.Bf = rsaHelp.Value.Encrypt(aes);
        request.Msg = EncryptionHelper.AESEncrypt(Messages.Encode(data), aes, RoomDefine.AESIV);
        var random = Random.Shared.Next(10_000);
        request.Nonce = KestroHelper.MD5Encrypt(string.Create(CultureInfo.InvariantCulture, $"{url}{request.UserId}{request.Timestamp}{random}"));
        request.Signature = KestroHelper.MD5Encrypt(string.Create(CultureInfo.InvariantCulture,
            $"bf={request.Bf}&device={request.Device}&msg={Convert.ToBase64String(request.Msg)}&nonce={request.Nonce}&region={request.Region}&timestamp={request.Timestamp}&token={request.Token}&url={url.Replace(RoomDefine.RoomApiUrl, "")}&userid={request.UserId}"));
        return request;
    }

    protected override void OnUpdate()
    {
        if (screctRequests.TryPeek(out var form) && form.data.IsCompleted)
            _ = RequestScrect(screctRequests.Dequeue());
    }

    async Task RequestScrect(RoomRequestForm form)
    {
        unanswered++;
        var answer = await HttpRequestManager.Inst.SendUntilAnswered(() => Send(form), form.url);
        unanswered--;
        RedDotManager.Inst.NoteNews();
        if (answer.Status == 400)
            LoginHttpRequest.Inst.SyncTime(false);
        Guard.Run($"answer of {form.url}", () => Surprise.Follow(form.Cause, () =>
        {
            if (answer.Error.Length == 0)
                form.success?.Invoke(answer.Body, form.aesKey);
            else
                form.fail?.Invoke(answer.Error);
        }));
        if (answer.Error.Length > 0)
            CLogPost.Inst.PostLog(HttpLogLevel.Error, answer.Error, LogTag.ChatRoom);
    }

    static async Task<HttpAnswer> Send(RoomRequestForm form)
    {
        try
        {
            using var request = new HttpRequestMessage(HttpMethod.Post, form.url) { Content = new ByteArrayContent(await form.data) };
            request.Content.Headers.ContentType = new MediaTypeHeaderValue("application/raw");
            if (form.IsChange)
                request.Headers.Add("Request-Id", form.Id);
            return await HttpTransport.SendAsync(request);
        }
        catch (Exception x)
        {
            Debuger.LogException($"RequestScrect url : {form.url}, exception:{x}");
            return new HttpAnswer(0, [], x.Message);
        }
    }
}

sealed record RoomRequestForm(string url, Task<byte[]> data, Action<byte[], string>? success, Action<string>? fail, string aesKey)
{
    /// <summary>By this the server knows a request that is sent again.</summary>
    public string Id { get; } = RandomStringBuilder.CreateRandomStr(20);

    public bool IsChange => KnownChanges.IsChange(new Uri(url).AbsolutePath);

    /// <summary>The press for which it was asked.</summary>
    public long Cause { get; } = Surprise.Cause;
}
