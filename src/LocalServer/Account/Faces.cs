using Microsoft.AspNetCore.Http;

namespace Vorna.LocalServer;

/// <summary>The pictures that players can have as their face: those of the program's assets, and what players have sent.</summary>
[Service]
public sealed class Faces
{
    const string Folder = "/faces/";

    readonly string pictureHost;
    readonly Dictionary<string, string> files;
    readonly Uploads uploads;

    public Faces(ServerOptions options, DeploymentSettings settings, Uploads uploads)
    {
        this.uploads = uploads;
        pictureHost = settings.PictureUrl;
        var folder = Path.Combine(options.AssetsFolder, "Textures", "Emoji");
        files = Directory.Exists(folder)
            ? Directory.EnumerateFiles(folder, "face-*.webp").ToDictionary(file => Path.GetFileNameWithoutExtension(file))
            : [];
    }

    /// <summary>Empty for a face that the assets do not have: the client then shows its own stand-in.</summary>
    public string AddressOf(string face) =>
        files.ContainsKey(face) ? $"{pictureHost}{Folder}{face}"
        : uploads.Has(face) ? $"{pictureHost}{Uploads.Folder}{face}" : "";

    /// <summary>The face behind an address or a file key; null when there is none, since players choose from what the server has.</summary>
    public string? Find(string address)
    {
        var name = address[(address.LastIndexOf('/') + 1)..];
        return files.ContainsKey(name) || uploads.Has(name) ? name : null;
    }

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
