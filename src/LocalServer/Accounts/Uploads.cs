using System.Security.Cryptography;
using Microsoft.AspNetCore.Http;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>
/// Pictures that players send. Each gets an address first, at which one picture can be put, once and soon. The newest are kept,
/// and each player's face.
/// </summary>
[Service]
public sealed class Uploads
{
    public const string Folder = "/uploads/";

    const int MostWaitingOfOne = 20;
    const long MostBytesOfOne = 20 * 1024 * 1024;
    const long MostBytes = 1024 * 1024 * 1024;
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(5);

    readonly Database database;
    readonly DeploymentSettings settings;
    readonly ServerClock clock;
    readonly string folder;
    readonly Dictionary<string, Place> waiting = [];

    public Uploads(ServerOptions options, DeploymentSettings settings, Database database, StoppedAccounts stopped, ServerClock clock)
    {
        (this.database, this.settings, this.clock) = (database, settings, clock);
        folder = Path.Combine(options.DataFolder, "uploads");
        stopped.Deleted += player => Remove(database.Read($"SELECT key FROM uploads WHERE player = {player}", row => row.GetString(0)));
    }

    sealed record Place(int Player, DateTimeOffset Until);

    [SchemaStep(4, "uploads")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE uploads (key TEXT PRIMARY KEY, player INTEGER NOT NULL, bytes INTEGER NOT NULL, time INTEGER NOT NULL) WITHOUT ROWID;
        CREATE INDEX uploads_by_player ON uploads (player);
        INSERT OR IGNORE INTO uploads SELECT face, id, 0, 0 FROM players WHERE length(face) = 32;
        INSERT OR IGNORE INTO uploads
            SELECT substr(moving_face, instr(moving_face, '/uploads/') + 9, 32), player, 0, 0 FROM profiles WHERE instr(moving_face, '/uploads/') > 0;
        """);

    public bool Has(string key) => IsKey(key) && File.Exists(FileOf(key));

    [Post(VornaSwaggerProtocal.GetFilePresignedUrl)]
    public Answer<FilePresignedUrlModel> Announce(ApiCall call) => PlaceFor(call.PlayerId) is { } place ? place : Refusal.Silent;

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
        using var picture = new MemoryStream();
        await call.Http.Request.Body.CopyToAsync(picture, call.Http.RequestAborted);
        if (KindOf(picture.GetBuffer().AsSpan(0, (int)picture.Length)) == null)
            return Results.StatusCode(StatusCodes.Status415UnsupportedMediaType);
        Directory.CreateDirectory(folder);
        try
        {
            await File.WriteAllBytesAsync(FileOf(key), picture.ToArray(), CancellationToken.None);
        }
        catch (IOException)
        {
            File.Delete(FileOf(key));
            throw;
        }
        database.Execute($"INSERT INTO uploads VALUES ({key}, {place.Player}, {picture.Length}, {clock.Milliseconds})");
        RemoveOld();
        return Results.Ok();
    }

    [Get(Folder + "*", BeforeLogin = true)]
    public async Task<IResult> Picture(ApiCall call)
    {
        var key = KeyOf(call);
        if (!Has(key))
            return Results.NotFound();
        var picture = await File.ReadAllBytesAsync(FileOf(key), call.Http.RequestAborted);
        call.Http.Response.Headers.CacheControl = "max-age=86400";
        return Results.Bytes(picture, KindOf(picture));
    }

    void RemoveOld() => Remove(database.Read($"""
        SELECT key FROM (
            SELECT key, sum(bytes) OVER (PARTITION BY player ORDER BY time DESC, key) AS his, sum(bytes) OVER (ORDER BY time DESC, key) AS everybodys
            FROM uploads)
        WHERE (his > {MostBytesOfOne} OR everybodys > {MostBytes})
            AND key NOT IN (SELECT face FROM players) AND key NOT IN (SELECT cover FROM rooms) AND NOT EXISTS (SELECT 1 FROM profiles WHERE instr(moving_face, key) > 0)
        """, row => row.GetString(0)));

    void Remove(List<string> keys)
    {
        foreach (var key in keys)
        {
            if (Has(key))
                File.Delete(FileOf(key));
            database.Execute($"DELETE FROM uploads WHERE key = {key}");
        }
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
