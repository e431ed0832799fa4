using System.Globalization;
using Microsoft.Extensions.Logging;
using Web;

namespace Vorna.LocalServer;

/// <summary>What guests report about rooms and about what is said there. It is kept with its picture or the lines around, and the log tells of it.</summary>
sealed class RoomReports(Rooms rooms, Database database, ServerClock clock, PlayerLog log, Happenings happenings)
{
    const int Done = 10_000, LongestText = 120 * 12, LongestContext = 64 * 1024;

    enum Source { Room = 1, User = 2, Message = 3 }

    [SchemaStep(13, "reports from rooms")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE room_reports (
            id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, source INTEGER NOT NULL, about INTEGER NOT NULL, reason INTEGER NOT NULL,
            text TEXT NOT NULL, context TEXT NOT NULL, time INTEGER NOT NULL)
        """);

    [RoomApi(RoomApiProtocal.SearchReport)]
    public ReportRsp? Take(int player, ReportReq report)
    {
        var (text, context) = (report.Content ?? "", report.imgUrl ?? "");
        if (!Enum.IsDefined((Source)report.Source) || string.IsNullOrWhiteSpace(text) || text.Length > LongestText || context.Length > LongestContext
            || !rooms.MannersOf(player).Reports.Take(clock.Elapsed))
            return null;
        database.Execute($"INSERT INTO room_reports (player, source, about, reason, text, context, time) VALUES ({player}, {report.Source}, {report.SourceId}, {report.FType}, {text}, {context}, {clock.Milliseconds})");
        log.Write(player, string.Create(CultureInfo.InvariantCulture, $"reports {(Source)report.Source} {report.SourceId} (reason {report.FType}): {text}"), LogLevel.Warning);
        if ((Source)report.Source != Source.Room)
            happenings.Tell(new Reported((int)report.SourceId, player));
        return new ReportRsp { Code = Done };
    }
}
