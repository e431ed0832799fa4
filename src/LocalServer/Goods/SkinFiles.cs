using Microsoft.AspNetCore.Http;

namespace Vorna.LocalServer;

/// <summary>The file host of the skins: hands out their bundles, and the list with the checksums by which clients know whether theirs are still right.</summary>
[Service]
public sealed class SkinFiles(ServerOptions options)
{
    readonly string folder = Path.Combine(options.AssetsFolder, "Skins");

    [Get("/Skin/H5/dev/kestro/test102/skinConfigTest.txt", BeforeLogin = true)]
    [Get("/Skin/H5/kestro/release102/skinConfigRelease.txt", BeforeLogin = true)]
    public IResult List() => Answer(GoodsCatalogue.BundleList, "application/json");

    [Get(GoodsCatalogue.BundlePath + GoodsCatalogue.BundleFolder + "*", BeforeLogin = true)]
    public IResult Bundle(ApiCall call) => Answer(Path.GetFileName(call.Http.Request.Path.Value!), "application/zip");

    IResult Answer(string name, string type)
    {
        var file = Path.Combine(folder, name);
        return File.Exists(file) ? Results.File(file, type) : Results.NotFound();
    }
}
