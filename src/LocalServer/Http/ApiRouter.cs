using System.Buffers;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Logging;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>
/// Answers the web services: finds the path's method, opens and checks the body, wraps the result. Only the method itself takes the time of the play.
/// </summary>
sealed class ApiRouter(RequestCipher cipher, Tokens tokens, OnlinePlayers online, PlayThread play, PresentGuard guard, AnsweredRequests answered, Purse purse, ILogger<ApiRouter> log)
{
    public static readonly JsonSerializerOptions Json = new(JsonText.Options)
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        Converters = { new LooseText(), new LooseNumber(), new LooseFlag() },
    };

    readonly Dictionary<(string Method, string Path), Endpoint> endpoints = [];

    sealed record Endpoint(MethodInfo Method, object Service, EndpointAttribute Mark);

    /// <summary>Adds the marked methods of a service. A second one for the same path is an error.</summary>
    public void Add(object service)
    {
        foreach (var method in ServiceTypes.MethodsOf(service.GetType()))
            foreach (var mark in method.GetCustomAttributes<EndpointAttribute>())
                if (!endpoints.TryAdd((mark.Method, mark.Path), new Endpoint(method, service, mark)))
                    throw new InvalidOperationException($"{method.DeclaringType?.Name}.{method.Name} is a second endpoint of {mark.Path}");
    }

    public async Task Answer(HttpContext http)
    {
        IResult answer;
        try
        {
            answer = await Find(http);
        }
        catch (BadHttpRequestException exception)
        {
            http.Response.StatusCode = exception.StatusCode == StatusCodes.Status400BadRequest
                ? StatusCodes.Status422UnprocessableEntity
                : exception.StatusCode;
            return;
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            log.LogFailure(exception, http.Request.Path);
            answer = Write(exception.IsFullDisk ? Refusal.DiskFull : Refusal.Failed);
        }
        await answer.ExecuteAsync(http);
    }

    async Task<IResult> Find(HttpContext http)
    {
        var path = http.Request.Path.Value ?? "";
        if (PatternsOf(path).Select(pattern => endpoints.GetValueOrDefault((http.Request.Method, pattern))).FirstOrDefault(static known => known != null) is not { } endpoint)
        {
            log.LogError("{Fault}", Wiring.Unanswered(path, $"{http.Request.Method} {path}"));
            return Write(Refusal.Failed);
        }
        var body = new JsonObject();
        if (endpoint.Mark.IsSealed)
        {
            if (await ReadBody(http) is not { } opened)
            {
                log.LogWarning("{Path}: the body or its signature is wrong", http.Request.Path);
                return Write(Refusal.Failed);
            }
            body = opened;
        }
        return await play.Run(() => Ask(endpoint, http, body), http.Request.Path.ToString(), http.Connection.RemoteIpAddress?.ToString());
    }

    static IEnumerable<string> PatternsOf(string path)
    {
        var folder = Math.Max(0, path.LastIndexOf('/'));
        var above = path[..folder].LastIndexOf('/');
        return above < 0 ? [path, path[..folder] + "/*"] : [path, path[..folder] + "/*", path[..above] + "/*/*"];
    }

    async Task<IResult> Ask(Endpoint endpoint, HttpContext http, JsonObject body)
    {
        var token = body.Text("token");
        var call = new ApiCall(http, http.Request.Method == HttpMethods.Post ? tokens.PlayerOf(token) : PlayerOfHeader(http), token);
        if (call.PlayerId == 0 && !endpoint.Mark.BeforeLogin)
            return Write(Refusal.LoginExpired);
        return await answered.Once(call, async () => Write(await Invoke(endpoint, call, body)));
    }

    /// <summary>Written at once: an answer may show what changes with the next step of play.</summary>
    static IResult Write(object? result) => result as IResult ?? AsJson(Wrap(result));

    public static IResult AsJson(byte[] text) => Results.Bytes(text, "application/json; charset=utf-8");

    /// <summary>Each answer is written as what it is: for a mere object the serializer would also learn every interface of its class.</summary>
    static byte[] Wrap(object? result)
    {
        var text = new ArrayBufferWriter<byte>();
        using var writer = new Utf8JsonWriter(text);
        writer.WriteStartObject();
        writer.WriteNumber("resultCode", result is Refusal refusal ? refusal.ResultCode : ErrorCodeDefine.Success);
        if (result is not (null or Refusal))
        {
            writer.WritePropertyName("data");
            JsonSerializer.Serialize(writer, result, result.GetType(), Json);
        }
        writer.WriteEndObject();
        writer.Flush();
        return text.WrittenSpan.ToArray();
    }

    async Task<JsonObject?> ReadBody(HttpContext http)
    {
        var form = await JsonNode.ParseAsync(http.Request.Body, cancellationToken: http.RequestAborted) as JsonObject;
        return form != null
            && cipher.Open(http.Request.Headers["BlowFishString"].ToString(), form.Text("paramJsonString")) is { } body
            && cipher.IsSigned(body) ? body : null;
    }

    /// <summary>A GET request only names its player.</summary>
    int PlayerOfHeader(HttpContext http) =>
        int.TryParse(http.Request.Headers["UserId"], out var id) && online.IsAt(http.Connection.RemoteIpAddress?.ToString() ?? "", id) ? id : 0;

    async Task<object?> Invoke(Endpoint endpoint, ApiCall call, JsonObject body)
    {
        var arguments = endpoint.Method.GetParameters().Select(parameter =>
            parameter.ParameterType == typeof(ApiCall) ? call
            : parameter.ParameterType.IsAssignableFrom(typeof(JsonObject)) ? body
            : body.Deserialize(parameter.ParameterType, Json)).ToArray();
        object? Call() => endpoint.Method.Invoke(endpoint.Service, BindingFlags.DoNotWrapExceptions, null, arguments, null);
        if (!endpoint.Method.ReturnType.IsAssignableTo(typeof(Task)))
        {
            var before = purse.Payments;
            var result = guard.Run(endpoint.Mark.Path, endpoint.Mark.GivesAgain, () => Keep(call, Call()));
            if (purse.Payments > before)
                AnsweredRequests.ExpectNumber(call, isFromGame: call.Http.Request.Headers.ContainsKey("UserInfo"));
            return result;
        }
        var task = (Task)Call()!;
        await task;
        return Keep(call, task.GetType().GetProperty(nameof(Task<>.Result))?.GetValue(task));
    }

    /// <summary>The next server can give the same answer once more. Login tokens are written down nowhere.</summary>
    object? Keep(ApiCall call, object? result)
    {
        var value = result is IAnswer answer ? answer.Value : result;
        if (value is not (Refusal or IResult or AccountModel or AccountTokenModel))
            answered.Keep(call, () => Wrap(value));
        return value;
    }
}
