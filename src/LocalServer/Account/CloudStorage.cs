using System.Security.Cryptography;
using System.Text;
using System.Xml;
using System.Xml.Linq;
using Microsoft.AspNetCore.Http;
using Web;

namespace Vorna.LocalServer;

/// <summary>
/// Speaks with the client's library for cloud storage: a ticket from the rooms' web service is exchanged for an access of an hour, under which pictures
/// are put. The ticket travels with every request, so that it proves the player by itself.
/// </summary>
sealed class CloudStorage(Uploads uploads, SeatPictures seats, Database database, ServerClock clock)
{
    const string Bucket = "storage";

    /// <summary>A client needs one or two. Who asks for more loses his oldest ones.</summary>
    const int MostOfOne = 10;

    /// <summary>So many pictures a client can name in one wish.</summary>
    const int MostDeleted = 1000;

    static readonly XNamespace Answer = "https://sts.amazonaws.com/doc/2011-06-15/";
    static readonly TimeSpan Patience = TimeSpan.FromHours(1), SeatPatience = TimeSpan.FromMinutes(2);

    readonly Dictionary<string, Ticket> tickets = [];

    /// <param name="Seat">For pictures of this seat alone; null for any other picture.</param>
    sealed record Ticket(int Player, DateTimeOffset Until, SeatPictures.Seat? Seat);

    [RoomApi(RoomApiProtocal.RoomS3UploadInfo)]
    public Answer<RespS3UploadInfo> Open(int player, ReqS3UploadInfo request)
    {
        var isOfSeat = request.upload_type == (int)ReqS3UploadInfo.UploadType.UploadStreamScreen;
        var seat = isOfSeat ? seats.SeatOf(player) : null;
        if (isOfSeat && seat == null)
            return RoomRefusal.Silent;
        foreach (var (late, ticket) in tickets)
            if (ticket.Until < clock.Now)
                tickets.Remove(late);
        if (tickets.Where(ticket => ticket.Value.Player == player).ToArray() is { Length: >= MostOfOne } own)
            tickets.Remove(own.MinBy(static ticket => ticket.Value.Until).Key);
        var token = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32));
        tickets[token] = new Ticket(player, clock.Now + (isOfSeat ? SeatPatience : Patience), seat);
        return new RespS3UploadInfo
        {
            IdentityId = $"local:{player}",
            IdentityPoolId = "local",
            Token = token,
            Bucket = Bucket,
            Region = "eu-central-1",
            RoleArn = "arn:aws:iam::000000000000:role/players",
            UploadFileAddress = "rooms",
            ReportUserAddress = "reported-players",
            ReportRoomAddress = "reported-rooms",
            UpScreenshotAddress = "seats",
            TokenExpireAt = tickets[token].Until.ToUnixTimeSeconds(),
        };
    }

    [Form("/", BeforeLogin = true)]
    public async Task<IResult> Admit(ApiCall call)
    {
        var form = await call.Http.Request.ReadFormAsync(call.Http.RequestAborted);
        var token = form["WebIdentityToken"].ToString();
        if (form["Action"] != "AssumeRoleWithWebIdentity" || TicketOf(token) is not { } ticket)
            return Results.StatusCode(StatusCodes.Status403Forbidden);
        var access = new XElement(Answer + "Credentials",
            new XElement(Answer + "AccessKeyId", $"player{ticket.Player}"),
            new XElement(Answer + "SecretAccessKey", token),
            new XElement(Answer + "SessionToken", token),
            new XElement(Answer + "Expiration", ticket.Until.UtcDateTime));
        var answer = new XElement(Answer + "AssumeRoleWithWebIdentityResponse", new XElement(Answer + "AssumeRoleWithWebIdentityResult", access));
        return Results.Text(answer.ToString(), "text/xml");
    }

    [Put($"/{Bucket}/*/*", BeforeLogin = true)]
    public async Task<IResult> Take(ApiCall call)
    {
        if (TicketOf(call.Http.Request.Headers["X-Amz-Security-Token"].ToString()) is not { } ticket)
            return Results.StatusCode(StatusCodes.Status403Forbidden);
        if (ticket.Seat is { } seat)
            return await seats.Keep(ticket.Player, seat, call);
        return await uploads.Keep(ticket.Player, KeyOf(ticket.Player, call.Http.Request.Path), call);
    }

    /// <summary>A player's pictures go by their names, in whatever folder they were put. What was seen on a seat stays for its day.</summary>
    [Form($"/{Bucket}", BeforeLogin = true)]
    [Form($"/{Bucket}/", BeforeLogin = true)]
    public async Task<IResult> Delete(ApiCall call)
    {
        if (TicketOf(call.Http.Request.Headers["X-Amz-Security-Token"].ToString()) is not { Seat: null } ticket || !call.Http.Request.Query.ContainsKey("delete"))
            return Results.StatusCode(StatusCodes.Status403Forbidden);
        string[] keys;
        try
        {
            using var reader = XmlReader.Create(call.Http.Request.Body, new XmlReaderSettings { Async = true });
            var wish = await XDocument.LoadAsync(reader, LoadOptions.None, call.Http.RequestAborted);
            keys = [.. wish.Root!.Elements().Elements().Where(static node => node.Name.LocalName == "Key").Take(MostDeleted).Select(static node => node.Value)];
        }
        catch (XmlException)
        {
            return Results.StatusCode(StatusCodes.Status400BadRequest);
        }
        database.Transaction(() =>
        {
            foreach (var key in keys)
                uploads.Forget(KeyOf(ticket.Player, key));
        });
        return Results.Text(new XElement(XNamespace.Get("http://s3.amazonaws.com/doc/2006-03-01/") + "DeleteResult").ToString(), "text/xml");
    }

    static string KeyOf(int player, string path) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes($"{player}/{Path.GetFileName(path)}")));

    Ticket? TicketOf(string token) => tickets.GetValueOrDefault(token) is { } ticket && ticket.Until > clock.Now ? ticket : null;
}
