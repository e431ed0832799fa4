using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using SkiaSharp;

namespace Vorna.Tests;

/// <summary>A small web server with files for a test.</summary>
public sealed class PictureServer : IDisposable
{
    readonly Peer peer;
    readonly Dictionary<string, byte[]> files = [];
    readonly Lock gate = new();

    public PictureServer() => peer = Peer.Start(Answer);

    public string Address => peer.Web;

    public List<string> Asked { get; } = [];

    public string Add(string path, byte[] content)
    {
        files[path] = content;
        return Address + path;
    }

    public string AddPicture(string path, int width, int height) => Add(path, Picture(width, height));

    public static byte[] Picture(int width, int height)
    {
        using var bitmap = new SKBitmap(width, height);
        bitmap.Erase(SKColors.Red);
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    async Task Answer(HttpContext call)
    {
        var path = call.Features.GetRequiredFeature<IHttpRequestFeature>().RawTarget;
        lock (gate)
            Asked.Add(path);
        var found = files.TryGetValue(path, out var content);
        call.Response.StatusCode = found ? 200 : 404;
        await call.Response.Body.WriteAsync(content ?? []);
    }

    public void Dispose() => peer.Dispose();
}
