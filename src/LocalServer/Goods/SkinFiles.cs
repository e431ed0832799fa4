using System.Globalization;
using System.Text.RegularExpressions;
using Microsoft.AspNetCore.Http;

namespace Vorna.LocalServer;

/// <summary>The file host of the skins: hands out their bundles, and the list with the checksums by which clients know whether theirs are still right.</summary>
[Service]
public sealed partial class SkinFiles(ServerOptions options, DeploymentSettings settings, GoodsCatalogue goods)
{
    readonly string folder = Path.Combine(options.AssetsFolder, "Skins");

    [GeneratedRegex(@"^Effect-(\d{1,9})\.mp4$")]
    private static partial Regex FilmName { get; }

    /// <summary>The address of a picture of the thing.</summary>
    public string PictureOf(Good good) => $"{settings.SkinUrl}{GoodsCatalogue.BundlePath}{GoodsCatalogue.BundleFolder}{GoodsCatalogue.PictureOf(good)}";

    [Get("/Skin/H5/dev/kestro/test102/skinConfigTest.txt", BeforeLogin = true)]
    [Get("/Skin/H5/kestro/release102/skinConfigRelease.txt", BeforeLogin = true)]
    public IResult List() => Answer(GoodsCatalogue.BundleList, "application/json");

    [Get(GoodsCatalogue.BundlePath + GoodsCatalogue.BundleFolder + "*", BeforeLogin = true)]
    public IResult Bundle(ApiCall call) =>
        Path.GetFileName(call.Http.Request.Path.Value!) is var name && FilmName.Match(name) is { Success: true } film ? FilmOf(int.Parse(film.Groups[1].Value, CultureInfo.InvariantCulture))
        : name == GoodsCatalogue.Probe + GoodsCatalogue.BundleEnding ? Answer(AnyBundle, "application/zip")
        : name.EndsWith(".png") ? Answer(name, "image/png") : Answer(name, "application/zip");

    string AnyBundle => Path.GetFileName(Directory.Exists(folder) ? Directory.EnumerateFiles(folder, "*" + GoodsCatalogue.BundleEnding).FirstOrDefault() : null) ?? GoodsCatalogue.Probe;

    /// <summary>The film of a room's gift or vehicle. Clients keep it under the name of a video, whatever it is.</summary>
    IResult FilmOf(int id) => (goods.Find(GoodsKind.RoomGifts, id) ?? goods.Find(GoodsKind.RoomCars, id) ?? WholeOf(id - GoodsCatalogue.Whole))?.Gift is { Effect.Length: > 0 } traits
        ? Results.File(Path.Combine(options.AssetsFolder, "Effects", traits.Effect + ".json"), "application/octet-stream") : Results.NotFound();

    Good? WholeOf(int gift) => goods.Find(GoodsKind.RoomGifts, gift)?.Gift is { Together: > 0 } shared ? goods.Find(GoodsKind.RoomGifts, shared.Becomes) : null;

    IResult Answer(string name, string type)
    {
        var file = Path.Combine(folder, name);
        return File.Exists(file) ? Results.File(file, type) : Results.NotFound();
    }
}
