using System.Net;
using SkiaSharp;

namespace Vorna.Tests;

/// <summary>A small web server with files for a test.</summary>
public sealed class PictureServer : IDisposable
{
    readonly HttpListener listener = new();
    readonly Dictionary<string, byte[]> files = [];
    readonly Lock gate = new();

    public PictureServer()
    {
        Address = $"http://127.0.0.1:{OwnPorts.Free}";
        listener.Prefixes.Add(Address + "/");
        listener.Start();
        _ = Task.Run(Serve);
    }

    public string Address { get; }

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

    async Task Serve()
    {
        while (listener.IsListening)
        {
            HttpListenerContext call;
            try
            {
                call = await listener.GetContextAsync();
            }
            catch (Exception x) when (x is HttpListenerException or ObjectDisposedException)
            {
                return;
            }
            var path = call.Request.RawUrl!;
            lock (gate)
                Asked.Add(path);
            var found = files.TryGetValue(path, out var content);
            call.Response.StatusCode = found ? 200 : 404;
            await call.Response.OutputStream.WriteAsync(content ?? []);
            call.Response.Close();
        }
    }

    public void Dispose() => listener.Close();
}
