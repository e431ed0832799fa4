using System.Collections.Concurrent;
using System.Security.Cryptography;
using Microsoft.AspNetCore.Http;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Pictures that players send. Each gets an address first, at which one picture can be put, once and soon.</summary>
[Service]
public sealed class Uploads(ServerOptions options, DeploymentSettings settings)
{
    public const string Folder = "/uploads/";

    const int MostWaiting = 1000;
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(5);

    readonly string folder = Path.Combine(options.DataFolder, "uploads");
    readonly ConcurrentDictionary<string, DateTime> waiting = new();

    public bool Has(string key) => IsKey(key) && File.Exists(Path.Combine(folder, key));

    [Post(VornaSwaggerProtocal.GetFilePresignedUrl)]
    public Answer<FilePresignedUrlModel> Announce()
    {
        foreach (var (late, until) in waiting)
            if (until < DateTime.UtcNow)
                waiting.TryRemove(late, out _);
        if (waiting.Count >= MostWaiting)
            return Refusal.Silent;
        var key = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));
        waiting[key] = DateTime.UtcNow + Patience;
        return new FilePresignedUrlModel { presignedUrl = $"{settings.PictureUrl}{Folder}{key}", fileKey = key };
    }

    [Put(Folder + "*", BeforeLogin = true)]
    public async Task<IResult> Take(ApiCall call)
    {
        var key = KeyOf(call);
        if (!waiting.TryRemove(key, out var until) || until < DateTime.UtcNow)
            return Results.StatusCode(StatusCodes.Status403Forbidden);
        using var picture = new MemoryStream();
        await call.Http.Request.Body.CopyToAsync(picture, call.Http.RequestAborted);
        if (KindOf(picture.GetBuffer().AsSpan(0, (int)picture.Length)) == null)
            return Results.StatusCode(StatusCodes.Status415UnsupportedMediaType);
        Directory.CreateDirectory(folder);
        await File.WriteAllBytesAsync(Path.Combine(folder, key), picture.ToArray(), CancellationToken.None);
        return Results.Ok();
    }

    [Get(Folder + "*", BeforeLogin = true)]
    public async Task<IResult> Picture(ApiCall call)
    {
        var key = KeyOf(call);
        if (!Has(key))
            return Results.NotFound();
        var picture = await File.ReadAllBytesAsync(Path.Combine(folder, key), call.Http.RequestAborted);
        call.Http.Response.Headers.CacheControl = "max-age=86400";
        return Results.Bytes(picture, KindOf(picture));
    }

    static string KeyOf(ApiCall call) => Path.GetFileName(call.Http.Request.Path.Value!);

    static bool IsKey(string key) => key.Length == 32 && key.All(char.IsAsciiHexDigitLower);

    static string? KindOf(ReadOnlySpan<byte> picture) =>
        picture.StartsWith((ReadOnlySpan<byte>)[0x89, (byte)'P', (byte)'N', (byte)'G']) ? "image/png"
        : picture.StartsWith((ReadOnlySpan<byte>)[0xFF, 0xD8, 0xFF]) ? "image/jpeg"
        : picture.StartsWith("GIF8"u8) ? "image/gif"
        : picture.StartsWith("RIFF"u8) && picture.Length > 12 && picture[8..].StartsWith("WEBP"u8) ? "image/webp" : null;
}
