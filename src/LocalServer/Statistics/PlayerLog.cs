using System.Globalization;
using System.Text;
using System.Text.Json.Nodes;
using GameHall;
using GameHallV2;
using Microsoft.Extensions.Logging;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>
/// Tells whoever runs the server what players opened and tapped and what went wrong for them, a line for each thing. Clients write these texts,
/// so they are cut and cleaned.
/// </summary>
[Service]
sealed class PlayerLog(ILogger<PlayerLog> log, Happenings happenings)
{
    const int MostRecords = 500, LongestText = 300;

    /// <summary>Milliseconds from which on a player notices the delay.</summary>
    const int Noticed = 300;

    /// <summary>What the sentence about an event says already.</summary>
    static readonly string[] InSentence = ["page_name", "btn_name", "popup_name", "refer_page_name", "enter_way"];

    /// <summary>What older statistics hold that is worth reading.</summary>
    static readonly string[] Told = ["type", "step", "sharePath", "roomId", "duration", "gameId", "bannerId", "activityId"];

    int _reports;

    [Post("/VornaGame/Statistics/ClientStatisticAdd")]
    [Post("/VornaGame/Statistics/ClientNoLoginStatisticAdd", BeforeLogin = true)]
    public bool AddRecords(ApiCall call, LocalNoLoginTrackItems items)
    {
        foreach (var record in items.Data.Take(MostRecords))
        {
            var pairs = JsonText.Read<Dictionary<string, string?>>(record.CustomParam) ?? [];
            var page = pairs.GetValueOrDefault("page_name");
            var time = DateTimeOffset.FromUnixTimeMilliseconds(Math.Clamp(record.EventTime, 0, uint.MaxValue * 1000L)).ToLocalTime();
            var what = record.EventType switch
            {
                (int)TrackEventType.CLICK => $"tapped {pairs.GetValueOrDefault("btn_name") ?? record.EventName} on {page}",
                (int)TrackEventType.VISIT => $"opened {page}{(pairs.GetValueOrDefault("refer_page_name") is { Length: > 0 } before ? $" from {before}" : "")}",
                _ => $"saw {pairs.GetValueOrDefault("popup_name") ?? record.EventName} on {page}",
            };
            var more = pairs.Where(pair => !InSentence.Contains(pair.Key) && !string.IsNullOrEmpty(pair.Value));
            Write(call, string.Create(CultureInfo.InvariantCulture, $"{what} at {time:HH:mm:ss}{Details(more)}"));
        }
        return true;
    }

    [Post("/VornaGame/Statistics/LoggerWrite", BeforeLogin = true)]
    [Post("/VornaGame/SundryInfo/LoggerWrite", BeforeLogin = true)]
    public bool AddProblem(ApiCall call, JsonObject body)
    {
        var report = JsonText.Read<JsonObject>(body.Text("msg"));
        var code = report?.Text("ErrorCode") is { Length: > 0 } number and not "-1" ? $" {number}" : "";
        var text = (report?["detailMsg"] as JsonObject)?.Text("customInfo") ?? "";
        Write(call, $"{(body.Number("level") > 0 ? "met a problem" : "reports")}, {body.Text("tag")}{code}: {text}", body.Number("level") > 0 ? LogLevel.Warning : LogLevel.Information);
        return true;
    }

    [Post("/VornaGame/Statistics/ClientEventStatistic")]
    public bool AddEvent(ApiCall call, JsonObject body)
    {
        if (body.Number("activityId") is > 0 and var seen)
            happenings.Tell(new SawEvent(call.PlayerId, seen));
        Write(call, $"tapped {(ClientEventStatisticType)body.Number("eventId")}{Details(Worth(body))}");
        return true;
    }

    [Post("/VornaGame/Statistics/*", BeforeLogin = true)]
    public bool AddOther(ApiCall call, JsonObject body)
    {
        Write(call, $"sent {call.Http.Request.Path.Value?.Split('/')[^1]}{Details(Worth(body))}");
        return true;
    }

    [Post(VornaSwaggerProtocal.SendReport)]
    public ReportModel AddReport(ApiCall call, ReportParamModel report)
    {
        var id = Interlocked.Increment(ref _reports);
        var reported = (report.userList ?? []).Select(static player => (long)player).Prepend(report.sourceId).Where(static player => player > 0).Distinct().ToArray();
        foreach (var player in reported)
            happenings.Tell(new Reported((int)player, call.PlayerId));
        Write(call, string.Create(CultureInfo.InvariantCulture, $"reports {string.Join(", ", reported)} (report {id}, type {report.type}, room {report.roomId}): {report.content}"), LogLevel.Warning);
        return new ReportModel { reportId = id };
    }

    /// <summary>The word from the table, which comes with every report there.</summary>
    [GameCommand(ChessGame.Command.PlayerReport)]
    public void AddReportAtTable(Connection from, ChessGame.PlayerReportRequest report) =>
        Write(from.PlayerId, string.Create(CultureInfo.InvariantCulture, $"reports {report.toId} at table {report.Roomid}"));

    [Post(VornaSwaggerProtocal.SetReportPicUrl)]
    public bool AddReportPicture(ApiCall call, ReportPicParamModel picture)
    {
        Write(call, string.Create(CultureInfo.InvariantCulture, $"adds to report {picture.reportId}{Picture(picture.imageUrl)}"));
        return true;
    }

    /// <summary>It comes over the table's socket as well, which has nothing to add.</summary>
    [Post(VornaSwaggerProtocal.VoiceStatistic)]
    public bool AddVoice(ApiCall call, VoiceStatisticAddParamModel voice)
    {
        Write(call, string.Create(CultureInfo.InvariantCulture, $"turned the microphone {(voice.type > 0 ? "on" : "off")} at table {voice.roomId}"));
        return true;
    }

    [GameCommand(ChessGame.Command.MicOffSelf)]
    static void TakeVoice(Connection from, ChessGame.SelfMicrophoneStateRequest request)
    {
    }

    [HallCommand(Command.Share)]
    public void AddShare(Connection from, ShareRequest request)
    {
        Write(from.PlayerId, "told friends of the game");
        happenings.Tell(new ToldFriends(from.PlayerId));
        from.Send(new ShareResponse());
    }

    /// <summary>Thanks for measured delays. Only those that a player notices are worth a line.</summary>
    [HallMessage(MessageTypeV2.PingLagCmd)]
    public void AddDelays(Connection from, PingLagRequest request)
    {
        foreach (var lag in request.pingLags.Take(MostRecords).Where(lag => lag.Delay >= Noticed))
            Write(from.PlayerId, string.Create(CultureInfo.InvariantCulture, $"waited {lag.Delay} ms for {lag.Host} {lag.extraInfo}"));
        from.Send(new PingLagResponse { keyId = request.keyId });
    }

    static IEnumerable<KeyValuePair<string, string?>> Worth(JsonObject body) =>
        Told.Where(name => body[name] != null).Select(name => KeyValuePair.Create(name, (string?)body.Text(name)));

    public static string Picture(string? address) => string.IsNullOrEmpty(address) ? "" : $" (picture {address})";

    static string Details(IEnumerable<KeyValuePair<string, string?>> pairs) =>
        string.Join(", ", pairs.Select(static pair => $"{pair.Key} {pair.Value}")) is { Length: > 0 } text ? $" ({text})" : "";

    public void Write(ApiCall call, string text) => Write(call.PlayerId, text);

    void Write(ApiCall call, string text, LogLevel level) => Write(call.PlayerId, text, level);

    public void Write(int player, string text, LogLevel level = LogLevel.Information) =>
        log.Log(level, "{Who} {What}", player == 0 ? "Somebody" : string.Create(CultureInfo.InvariantCulture, $"Player {player}"), Clean(text));

    /// <summary>One line without secrets, and without signs that would do something to a console.</summary>
    static string Clean(string text)
    {
        var line = new StringBuilder(Math.Min(text.Length, LongestText));
        foreach (var sign in Secrets.Mask(text.Length > LongestText ? text[..LongestText] + "…" : text))
            line.Append(char.IsControl(sign) || CharUnicodeInfo.GetUnicodeCategory(sign) == UnicodeCategory.Format ? ' ' : sign);
        return line.ToString();
    }
}
