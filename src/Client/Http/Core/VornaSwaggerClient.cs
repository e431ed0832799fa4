using System.Diagnostics;
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Vorna.Engine;
using Vorna.Promise;
using VornaSwagger;

namespace Vorna;

/// <summary>
/// Carries one call of the REST API from the request model to the result, and reports the outcome to the caller, as an event named after the path
/// and, for failures, as a toast.
/// </summary>
[StackTraceHidden]
public static class VornaSwaggerClient
{
    const int MostPosts = 3;
    const float PauseBetweenPosts = 0.5f;
    const int SignLimitReached = 100105;

    /// <summary>The failure of a call whose answer goes to a later one that asks the same.</summary>
    public static readonly string TakenOver = Text(ErrorCodeDefine.NoToast);

    static readonly HashSet<string> IgnoreToast =
    [
        VornaSwaggerProtocal.IosPaySubscriptionJudgment,
        VornaSwaggerProtocal.IosPayJudgment,
        VornaSwaggerProtocal.GooglePaySubscriptionValidate,
        VornaSwaggerProtocal.GooglePayValidate,
        VornaSwaggerProtocal.CashierBuy,
        VornaSwaggerProtocal.RefreshAccountToken,
        VornaSwaggerProtocal.LoginOut,
    ];

    public static Promise<T2> CreatePromise<T1, T2>(T1? data, string url, string protocal, RequestType requestType)
    {
        Wiring.Asks(protocal);
        return new((resolve, reject) => ApiPost<T1, T2>(data, url, protocal, requestType, resolve, text => reject(new Exception(text)), 0));
    }

    /// <param name="tryTimes">Posts already made for this call.</param>
    public static void ApiPost<T1, T2>(T1? data, string httpRoot, string protocal, RequestType requestType, Action<T2> success, Action<string>? fail, int tryTimes)
    {
        Reply<T2>? reply = null;
        var player = PlayerData.Inst.id;
        var isOutdated = KnownChanges.Begin(protocal);
        HttpRequestManager.Inst.StartHttpRequest(httpRoot + CommandTools.AddressOf(protocal), data, requestType, Take, NoConnection.Tells(Lose), Replaced,
            www => reply = Reply<T2>.Read(www));

        void Take(string www)
        {
            var isOld = isOutdated();
            if (PlayerData.Inst.HasFollowed(player))
                Replaced();
            else if (isOld)
                ApiPost(data, httpRoot, protocal, requestType, success, fail, tryTimes);
            else if (reply!.Code == ErrorCodeDefine.AdNotFinish && tryTimes + 1 < MostPosts)
                RoutineManager.WaitForSeconds(PauseBetweenPosts, () => ApiPost(data, httpRoot, protocal, requestType, success, fail, tryTimes + 1));
            else
                Report(www, reply, protocal, success, fail);
        }

        // The server may have done it all the same.
        void Lose(string error)
        {
            isOutdated();
            ReportFailure(protocal, fail, error);
        }

        // The later caller of the same request gets the result, and the next player nothing that was for the last one; this caller only must not wait for ever.
        void Replaced() => fail?.Invoke(TakenOver);
    }

    public static void ApiRes<T>(string www, string? protocal, Action<T> success, Action<string>? fail) =>
        Report(www, Reply<T>.Read(www), protocal, success, fail);

    static void Report<T>(string www, Reply<T> reply, string? protocal, Action<T> success, Action<string>? fail)
    {
        var code = reply.Code;
        if (reply.Fault is { } fault)
        {
            ReportFailure(protocal, fail, Text(code));
            LogDecodeError(protocal, www, fault);
            return;
        }
        if (code == ErrorCodeDefine.Success)
        {
            // What its caller does with it can fail, and the answer is a good one for everybody else.
            Guard.Run($"{protocal} answered", success, reply.Value);
            EventManager.Invoke(protocal ?? "", reply.Value);
            return;
        }
        if (!IgnoreToast.Contains(protocal ?? ""))
            Toast(code);
        ReportFailure(protocal, fail, Text(code));
    }

    static string Text(int code) => code.ToString(CultureInfo.InvariantCulture);

    static void Toast(int code)
    {
        if (code == SignLimitReached)
            UIManager.Inst.ToastErrorByID(Text(code), ToastDelayType.ShortDelay, SignLogic.Inst.LogicData.PlayerInfos?.ResignLimit.ToString() ?? "");
        else
            UIManager.Inst.ToastErrorByID(code, ToastDelayType.ShortDelay);
    }

    static void ReportFailure(string? protocal, Action<string>? fail, string text)
    {
        Guard.Run($"{protocal} failed", () => fail?.Invoke(text));
        EventManager.Invoke(protocal + "Error", text);
    }

    static void LogDecodeError(string? protocal, string www, Exception error)
    {
        var text = $"{protocal} proto deserialize error！\nException:{error}\norignal text:{Secrets.Mask(www)}";
        Debuger.LogException(text);
        CLogPost.Inst.PostLog(HttpLogLevel.Error, text, LogTag.HttpError);
    }

    /// <summary>What a reply holds. It may be read on any thread.</summary>
    sealed record Reply<T>(int Code, T Value, Exception? Fault)
    {
        public static Reply<T> Read(string www)
        {
            var code = -1;
            try
            {
                if (JsonText.Parse(www) is not JsonObject response)
                    throw new JsonException("no JSON object");
                if (response.TryGetPropertyValue("resultCode", out var said))
                    code = said.ToInt32();
                var data = code == ErrorCodeDefine.Success ? Utils.TryGetMember(response, "data") : null;
                return new(code, data == null ? default! : data.Deserialize<T>(Utils.JsonSerializerOptions)!, null);
            }
            catch (Exception x) when (x is JsonException or InvalidOperationException or FormatException or OverflowException or NotSupportedException)
            {
                return new(code, default!, x);
            }
        }
    }
}
