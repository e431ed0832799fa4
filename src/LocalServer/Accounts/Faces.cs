using Microsoft.AspNetCore.Http;

namespace Vorna.LocalServer;

/// <summary>The pictures that players can have as their face, read from the program's assets.</summary>
[Service]
public sealed class Faces
{
    private const string Folder = "/faces/";

    private readonly string pictureHost;
    private readonly Dictionary<string, string> files;

    public Faces(ServerOptions options, DeploymentSettings settings)
    {
        pictureHost = settings.PictureUrl;
        var folder = Path.Combine(options.AssetsFolder, "Textures", "Emoji");
        files = Directory.Exists(folder)
            ? Directory.EnumerateFiles(folder, "face-*.webp").ToDictionary(file => Path.GetFileNameWithoutExtension(file))
            : [];
    }

    /// <summary>Empty for a face that the assets do not have: the client then shows its own stand-in.</summary>
    public string AddressOf(string face) => files.ContainsKey(face) ? $"{pictureHost}{Folder}{face}" : "";

    [Get(Folder + "*", BeforeLogin = true)]
    public IResult Picture(ApiCall call)
    {
        var face = Path.GetFileName(call.Http.Request.Path.Value!);
        if (!files.TryGetValue(face, out var file))
            return Results.NotFound();
        call.Http.Response.Headers.CacheControl = "max-age=86400";
        return Results.File(file, "image/webp");
    }
}
