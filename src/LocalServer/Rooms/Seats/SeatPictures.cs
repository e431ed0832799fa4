using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Http;
using Web;

namespace Vorna.LocalServer;

/// <summary>What was seen on the seats with cameras: the last picture of each, for a day.</summary>
[Service]
sealed class SeatPictures(Rooms rooms, Uploads uploads, Database database, ServerClock clock)
{
    /// <summary>Seconds from one picture to the next.</summary>
    public const int Interval = 10;

    static readonly TimeSpan kept = TimeSpan.FromDays(1), untilLook = TimeSpan.FromHours(1);

    bool isPlanned;

    /// <summary>Pictures can be fetched by whoever knows their key, so nobody may reckon out that of a seat.</summary>
    static readonly byte[] secret = RandomNumberGenerator.GetBytes(32);

    public sealed record Seat(long Room, int Number)
    {
        public string Key => Convert.ToHexStringLower(HMACSHA256.HashData(secret, Encoding.UTF8.GetBytes($"seat {Room} {Number}")))[..32];
    }

    [SchemaStep(50, "pictures of seats")]
    static void CreateTable(Database database) => database.Execute($"CREATE TABLE seat_pictures (key TEXT PRIMARY KEY, player INTEGER NOT NULL, time INTEGER NOT NULL) WITHOUT ROWID");

    /// <summary>The seat on which somebody can be seen now; null when he can't.</summary>
    public Seat? SeatOf(int player) => rooms.GuestOf(player) is { HasCameraOn: true, IsSeated: true } guest ? new Seat(guest.Room.Id, guest.Seat) : null;

    /// <summary>Only while he still sits there.</summary>
    public async Task<IResult> Keep(int player, Seat seat, ApiCall call)
    {
        if (SeatOf(player) != seat)
            return Results.StatusCode(StatusCodes.Status403Forbidden);
        var result = await uploads.Keep(player, seat.Key, call);
        if (uploads.Has(seat.Key))
            database.Transaction(() => database.Execute($"INSERT OR REPLACE INTO seat_pictures VALUES ({seat.Key}, {player}, {clock.Seconds})"));
        PlanToTidyUp();
        return result;
    }

    [RoomApi(RoomApiProtocal.up_stream_img)]
    public RespUpStreamImg Confirm(int player, ReqUpStreamImg request) =>
        new() { Succ = database.Number($"SELECT count(*) FROM seat_pictures WHERE player = {player} AND key = {new Seat(request.RoomId, (int)request.Seat).Key}") > 0 };

    void PlanToTidyUp()
    {
        if (isPlanned)
            return;
        isPlanned = true;
        clock.After(untilLook, TidyUp);
    }

    [Begins]
    void TidyUp() => database.Transaction(() =>
    {
        isPlanned = false;
        var until = clock.Seconds - (long)kept.TotalSeconds;
        foreach (var key in database.Read($"SELECT key FROM seat_pictures WHERE time <= {until}", static row => row.GetString(0)).ToArray())
            uploads.Forget(key);
        database.Execute($"DELETE FROM seat_pictures WHERE time <= {until}");
        if (database.Number($"SELECT count(*) FROM seat_pictures") > 0)
            PlanToTidyUp();
    });
}
