using System.Security.Cryptography;
using Microsoft.AspNetCore.Http;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>
/// Pictures that players send. Each gets an address first, at which one picture can be put, once and soon. The newest are kept,
/// and those in use: faces and the covers of rooms. When these alone fill the space, no more pictures are taken.
/// </summary>
[Service]
public sealed class Uploads(ServerOptions options, DeploymentSettings settings, Database database, ServerClock clock)
{
    public const string Folder = "/uploads/";

    const int MostWaitingOfOne = 20;
    const long MostBytesOfOne = 20 * 1024 * 1024;
    const long MostBytes = 1024 * 1024 * 1024;

    /// <summary>Each counts for so many bytes at least: thousands of tiny ones take room on the disk too, and have to be looked through.</summary>
    const long LeastBytes = 64 * 1024;

    static readonly TimeSpan Patience = TimeSpan.FromMinutes(5);

    readonly string folder = Path.Combine(options.DataFolder, "uploads");
    readonly Dictionary<string, Place> waiting = [];

    [Hears]
    void Forget(DeletedPlayer gone) => Remove(database.Read($"SELECT key FROM uploads WHERE player = {gone.Player}", row => row.GetString(0)));

    sealed record Place(int Player, DateTimeOffset Until);

    [SchemaStep(4, "uploads")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE uploads (key TEXT PRIMARY KEY, player INTEGER NOT NULL, bytes INTEGER NOT NULL, time INTEGER NOT NULL) WITHOUT ROWID;
        CREATE INDEX uploads_by_player ON uploads (player);
        INSERT OR IGNORE INTO uploads SELECT face, id, 0, 0 FROM players WHERE length(face) = 32;
        INSERT OR IGNORE INTO uploads
            SELECT substr(moving_face, instr(moving_face, '/uploads/') + 9, 32), player, 0, 0 FROM profiles WHERE instr(moving_face, '/uploads/') > 0;
        """);

    /// <summary>Where clients fetch it; nothing for no picture.</summary>
    public string AddressOf(string key) => Has(key) ? $"{settings.PictureUrl}{Folder}{key}" : "";

    public bool Has(string key) => IsKey(key) && File.Exists(FileOf(key));

    [Post(VornaSwaggerProtocal.GetFilePresignedUrl)]
    public Answer<FilePresignedUrlModel> Announce(ApiCall call) => PlaceFor(call.PlayerId) is { } place ? place : Refusal.Failed;

    /// <summary>Null when too many places wait for his pictures already.</summary>
    public FilePresignedUrlModel? PlaceFor(int player)
    {
        foreach (var (late, place) in waiting)
            if (place.Until < clock.Now)
                waiting.Remove(late);
        if (waiting.Values.Count(place => place.Player == player) >= MostWaitingOfOne)
            return null;
        var key = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));
        waiting[key] = new Place(player, clock.Now + Patience);
        return new FilePresignedUrlModel { presignedUrl = $"{settings.PictureUrl}{Folder}{key}", fileKey = key };
    }

    [Put(Folder + "*", BeforeLogin = true)]
    public async Task<IResult> Take(ApiCall call)
    {
        var key = KeyOf(call);
        if (!waiting.Remove(key, out var place) || place.Until < clock.Now)
            return Results.StatusCode(StatusCodes.Status403Forbidden);
        return await Keep(place.Player, key, call);
    }

    /// <summary>Keeps the body of a request. One that comes under the same key later takes its place.</summary>
    public async Task<IResult> Keep(int player, string key, ApiCall call)
    {
        using var picture = new MemoryStream();
        await call.Http.Request.Body.CopyToAsync(picture, call.Http.RequestAborted);
        if (KindOf(picture.GetBuffer().AsSpan(0, (int)picture.Length)) == null)
            return Results.StatusCode(StatusCodes.Status415UnsupportedMediaType);
        if (!database.Transaction(() => MakeRoomFor(player, picture.Length)))
            return Results.StatusCode(StatusCodes.Status507InsufficientStorage);
        Directory.CreateDirectory(folder);
        await Task.Run(() => FinishedFile.Write(FileOf(key), picture.ToArray()), CancellationToken.None);
        database.Transaction(() => database.Execute($"INSERT OR REPLACE INTO uploads VALUES ({key}, {player}, {picture.Length}, {clock.Milliseconds})"));
        return Results.Ok();
    }

    [Get(Folder + "*", BeforeLogin = true)]
    public async Task<IResult> Picture(ApiCall call)
    {
        var key = KeyOf(call);
        if (!Has(key) || await Read(FileOf(key), call.Http.RequestAborted) is not { } picture)
            return Results.NotFound();
        call.Http.Response.Headers.CacheControl = "max-age=86400";
        return Results.Bytes(picture, KindOf(picture));
    }

    /// <summary>Null when it has just been deleted. Windows lets nobody delete what is being read, unless the reader allows it.</summary>
    static async Task<byte[]?> Read(string file, CancellationToken stop)
    {
        try
        {
            await using var picture = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
            var bytes = new byte[picture.Length];
            await picture.ReadExactlyAsync(bytes, stop);
            return bytes;
        }
        catch (FileNotFoundException)
        {
            return null;
        }
    }

    /// <summary>False when what is in use fills the space already.</summary>
    bool MakeRoomFor(int player, long bytes)
    {
        bytes = Math.Max(bytes, LeastBytes);
        var kept = database.Read($"""
            SELECT key, player, max(bytes, {LeastBytes}), key IN (SELECT face FROM players) OR key IN (SELECT cover FROM rooms)
                OR key IN (SELECT substr(moving_face, instr(moving_face, '/uploads/') + 9, 32) FROM profiles) AS in_use
            FROM uploads ORDER BY in_use DESC, time DESC, key
            """, row => (Key: row.GetString(0), Player: row.GetInt32(1), Bytes: row.GetInt64(2), IsInUse: row.GetBoolean(3)));
        if (kept.Where(picture => picture.IsInUse).Sum(picture => picture.Bytes) + bytes > MostBytes)
            return false;
        long everybodys = bytes, his = bytes;
        var old = new List<string>();
        foreach (var picture in kept)
        {
            everybodys += picture.Bytes;
            his += picture.Player == player ? picture.Bytes : 0;
            if (!picture.IsInUse && (everybodys > MostBytes || (picture.Player == player && his > MostBytesOfOne)))
                old.Add(picture.Key);
        }
        Remove(old);
        return true;
    }

    /// <summary>It was only kept for a while.</summary>
    public void Forget(string key) => Remove([key]);

    /// <summary>A file doesn't come back, so it goes only once that is kept.</summary>
    void Remove(List<string> keys)
    {
        foreach (var key in keys)
            database.Execute($"DELETE FROM uploads WHERE key = {key}");
        database.Afterwards(() =>
        {
            foreach (var key in keys.Where(Has))
                FinishedFile.Remove(FileOf(key));
        });
    }

    string FileOf(string key) => Path.Combine(folder, key);

    static string KeyOf(ApiCall call) => Path.GetFileName(call.Http.Request.Path.Value!);

    static bool IsKey(string key) => key.Length == 32 && key.All(char.IsAsciiHexDigitLower);

    static string? KindOf(ReadOnlySpan<byte> picture) =>
        picture.StartsWith((ReadOnlySpan<byte>)[0x89, (byte)'P', (byte)'N', (byte)'G']) ? "image/png"
        : picture.StartsWith((ReadOnlySpan<byte>)[0xFF, 0xD8, 0xFF]) ? "image/jpeg"
        : picture.StartsWith("GIF8"u8) ? "image/gif"
        : picture.StartsWith("RIFF"u8) && picture.Length > 12 && picture[8..].StartsWith("WEBP"u8) ? "image/webp" : null;
}
