using System.Globalization;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using Gateway;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Logging;

namespace Vorna.LocalServer;

/// <summary>
/// Marks a method <c>TReply Name(int player, TRequest request)</c> that answers one path of the chat rooms' web service; null refuses. Where it can say why,
/// it returns <c>Answer&lt;TReply&gt;</c> and a <see cref="RoomRefusal"/>. What is only <see cref="For"/> some can take their <see cref="Room"/> as a third parameter.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class RoomApiAttribute(string path) : Attribute
{
    public string Path => path;

    /// <summary>The least that somebody must be in the room which the request names, or else in his own; whoever is less is refused before the method runs.</summary>
    public RoomRole For { get; init; }
}

/// <summary>The web service of the chat rooms: sealed envelopes of Protocol Buffers, answered under the key that came with the question.</summary>
sealed class RoomApiRouter(ServerKeys keys, DeploymentSettings settings, Tokens tokens, PlayThread play, ILogger<RoomApiRouter> log, PresentGuard guard, AnsweredRequests answered, Purse purse, Rooms rooms, RoomBook book)
{
    const int LongestRequest = 256 * 1024;

    sealed record Endpoint(MethodInfo Method, object Service, RoomRole For)
    {
        public Type Request { get; } = Method.GetParameters()[1].ParameterType;
        public bool TakesRoom { get; } = Method.GetParameters().Length > 2;
    }

    readonly Dictionary<string, Endpoint> endpoints = [];

    public static bool Serves(PathString path) => path.StartsWithSegments("/room") || path.StartsWithSegments("/search");

    /// <summary>A second method for the same path is an error.</summary>
    public void Add(object service)
    {
        foreach (var method in ServiceTypes.MethodsOf(service.GetType()))
            foreach (var mark in method.GetCustomAttributes<RoomApiAttribute>())
            {
                var endpoint = new Endpoint(method, service, mark.For);
                if (endpoint.TakesRoom && mark.For == RoomRole.Visitor)
                    throw new InvalidOperationException($"{method.DeclaringType?.Name}.{method.Name} takes a room, so its mark has to say For whom {mark.Path} is");
                if (!endpoints.TryAdd(mark.Path, endpoint))
                    throw new InvalidOperationException($"{method.DeclaringType?.Name}.{method.Name} is a second endpoint of {mark.Path}");
            }
    }

    public async Task Answer(HttpContext http)
    {
        using var body = new MemoryStream();
        await http.Request.Body.CopyToAsync(body, http.RequestAborted);
        var answer = Write(null);
        var path = http.Request.Path.ToString();
        if (body.Length <= LongestRequest && Messages.TryDecode<MsgRequest>(body.ToArray(), out var envelope) && TryOpen(envelope, path) is var (key, question))
        {
            using (key)
                answer = await play.Run(() => Answer(http, path, envelope, question, key), path, http.Connection.RemoteIpAddress?.ToString());
        }
        await answer.ExecuteAsync(http);
    }

    Task<IResult> Answer(HttpContext http, string path, MsgRequest envelope, byte[] question, Aes key)
    {
        var player = tokens.PlayerOf(envelope.Token ?? "");
        if (player == 0 || player != envelope.UserId)
            return Task.FromResult(Write(null));
        var call = new ApiCall(http, player, envelope.Token!);
        return answered.Once(call, () =>
        {
            var before = purse.Payments;
            var answer = Ask(call, path, question, key);
            if (purse.Payments > before)
                AnsweredRequests.ExpectNumber(call, isFromGame: !string.IsNullOrEmpty(envelope.ClientVersion));
            return Task.FromResult(Write(answer is RoomRefusal reason ? new MsgResponse { Code = (int)reason } : answer as MsgResponse));
        });
    }

    /// <param name="answer">Null refuses without a reason.</param>
    static IResult Write(MsgResponse? answer) => Results.Bytes(Messages.Encode(answer ?? new MsgResponse { Code = RoomResultCode.NoToast }), "application/raw");

    byte[] Iv => Encoding.UTF8.GetBytes(settings.RoomApiIv);

    /// <summary>The sealed answer, or why there is none; null when the question is refused without a reason.</summary>
    object? Ask(ApiCall call, string path, byte[] question, Aes key)
    {
        if (!endpoints.TryGetValue(path, out var endpoint))
        {
            log.LogError("{Fault}", Wiring.Unanswered(path, new PathString(path).ToString()));
            return null;
        }
        var player = call.PlayerId;
        try
        {
            if (!Messages.TryDecode(endpoint.Request, question, out var request, out var failure))
                throw new InvalidDataException("the question is damaged", failure);
            var room = endpoint.For == RoomRole.Visitor ? null : RoomOf(player, request);
            if (endpoint.For != RoomRole.Visitor && (room == null || !(room.Find(player)?.Role ?? book.RoleOf(player, room)).IsAtLeast(endpoint.For)))
                return endpoint.For == RoomRole.Owner ? RoomRefusal.NotHisRoom : RoomRefusal.NotAllowed;
            object?[] given = endpoint.TakesRoom ? [player, request, room] : [player, request];
            return guard.Run(path, false, () => Keep(call, endpoint.Method.Invoke(endpoint.Service, BindingFlags.DoNotWrapExceptions, null, given, null), key));
        }
        catch (Exception exception)
        {
            log.LogFailure(exception, path);
            return exception.IsFullDisk ? RoomRefusal.DiskFull : RoomRefusal.Failed;
        }
    }

    /// <summary>Seals an answer. The next server can give the same one once more.</summary>
    object? Keep(ApiCall call, object? result, Aes key)
    {
        var value = result is IAnswer answer ? answer.Value : result;
        if (value is null or RoomRefusal)
            return value;
        var response = new MsgResponse { Code = RoomResultCode.Success, Msg = key.EncryptCbc(Messages.Encode(value), Iv) };
        answered.Keep(call, () => Messages.Encode(response));
        return response;
    }

    /// <summary>Requests that are only about somebody's own room don't name it.</summary>
    Room? RoomOf(int player, object request) =>
        request.GetType().GetProperty(nameof(Web.ReqKickRecord.RoomId)) is { } named ? rooms.Find((long)named.GetValue(request)!) : rooms.OwnedBy(player);

    /// <summary>Null for a question that was not made for this server or was changed on the way.</summary>
    (Aes Key, byte[] Question)? TryOpen(MsgRequest envelope, string path)
    {
        if (!IsSigned(envelope, path))
            return null;
        var aes = Aes.Create();
        try
        {
            aes.Key = keys.RoomApi.Decrypt(Convert.FromBase64String(envelope.Bf), RSAEncryptionPadding.Pkcs1);
            return (aes, aes.DecryptCbc(envelope.Msg ?? [], Iv));
        }
        catch (Exception exception) when (exception is FormatException or CryptographicException)
        {
            aes.Dispose();
            return null;
        }
    }

    static bool IsSigned(MsgRequest envelope, string path)
    {
        var text = string.Create(CultureInfo.InvariantCulture,
            $"bf={envelope.Bf}&device={envelope.Device}&msg={Convert.ToBase64String(envelope.Msg ?? [])}&nonce={envelope.Nonce}&region={envelope.Region}&timestamp={envelope.Timestamp}&token={envelope.Token}&url={path}&userid={envelope.UserId}");
        return RequestCipher.SameText(RequestCipher.Md5(text).ToLowerInvariant(), envelope.Signature ?? "");
    }
}
