/*
 * Draws the pictures and bundles of the goods in parallel, writes them to the target folder, and
 * then writes a JSON list that names each bundle with its MD5. The workers leave checksums and
 * faults in concurrent collections, which are read once the loop has ended. Only a run without
 * faults goes on to the journey's figures, the seasonal backgrounds and the list itself. List,
 * GroupOf and Entry give the goods their shape in that list.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Text.Json.Nodes;

namespace Vorna.AssetPack;

/// <summary>Draws the bundles of all goods, and lists them with their checksums for the clients.</summary>
static class GoodsPack
{
    /// <summary>Place, scale and version of a film: it fills the screen.</summary>
    const string FilmPlace = "0,0|1,1|1";

    /// <summary>Returns what is wrong.</summary>
    public static IReadOnlyCollection<string> Write(string assets, string target)
    {
        var goods = GoodsCatalogue.Load(assets);
        var recipes = new GoodsRecipes(assets);
        // Holds only goods whose bundle has been written; List leaves out those that are missing
        // here.
        var checksums = new ConcurrentDictionary<Good, string>();
        var onSeats = new ConcurrentDictionary<string, string>();
        var faults = new ConcurrentQueue<string>();
        Directory.CreateDirectory(target);
        Parallel.ForEach(goods.All, good =>
        {
            try
            {
                // Tags get no picture of their own, but can still have a bundle below.
                if (good.Kind != GoodsKind.Tags)
                    SafeFile.WriteAllBytes(Path.Combine(target, GoodsCatalogue.PictureOf(good)), Drawing.Png(recipes.Picture(good)));
                if (!good.HasBundle)
                    return;
                var bundle = recipes.Make(good);
                SafeFile.WriteAllBytes(Path.Combine(target, good.Bundle + GoodsCatalogue.BundleEnding), bundle);
                // Taken from the bytes in memory and set after the file is written, so a good that
                // has a checksum also has its bundle in the target.
                checksums[good] = FileIntegrityChecker.CalculateMD5(bundle);
                if (good.MovesOnSeat)
                {
                    // The form for seats is a second bundle with its own id and checksum, listed
                    // under "onseats" and not among the goods of its kind.
                    var (id, moving) = ($"{good.Id + GoodsCatalogue.OnSeat}", recipes.MakeOnSeat(good));
                    SafeFile.WriteAllBytes(Path.Combine(target, id + GoodsCatalogue.BundleEnding), moving);
                    onSeats[id] = FileIntegrityChecker.CalculateMD5(moving);
                }
                // The pattern doesn't match null, so goods without a film copy nothing.
                if (recipes.FilmOf(good) is var (film, name))
                    File.Copy(film, Path.Combine(target, name), overwrite: true);
            }
            catch (Exception x) when (x is IOException or InvalidDataException or System.Xml.XmlException)
            {
                // One bad source doesn't stop the others, so a single run reports as many faults
                // as it can. Exceptions of other types pass the filter and end the loop as an
                // AggregateException.
                faults.Enqueue($"{good.Kind} {good.Id}: {x.Message}");
            }
        });
        // With a fault, a list that is already in the target stays as it was, and the journey and
        // the backgrounds are not made.
        if (faults.IsEmpty)
        {
            var list = List(goods, checksums, onSeats);
            // Make yields its figures one by one, so each is saved before the next is built.
            // Exceptions from here on reach the caller and don't become faults.
            list[JourneyFigures.Group] = new JsonArray([.. JourneyFigures.Make(assets).Select(figure => (JsonNode)Save(target, $"{figure.Id}", figure.Bundle))]);
            list["backgrounds"] = new JsonArray([.. Backgrounds(assets).Select(season => (JsonNode)Save(target, season.Id, season.Bundle))]);
            SafeFile.WriteAllText(Path.Combine(target, GoodsCatalogue.BundleList), list.ToJsonString());
        }
        return faults;
    }

    /// <summary>What the start screen and the hall look like in a season.</summary>
    static IEnumerable<(string Id, byte[] Bundle)> Backgrounds(string assets)
    {
        // The order is that of text, so a folder "10" comes before "2". Each name has to be a
        // whole number, since the id is parsed from it below.
        foreach (var folder in Directory.EnumerateDirectories(Path.Combine(assets, "Hall", "Backgrounds")).Order(StringComparer.Ordinal))
        {
            var bundle = new BundleWriter();
            foreach (var (name, type) in ((string, string)[])[("startup", "texture"), ("home", "texture"), ("pole", "sprite")])
                bundle.AddPicture(name, type, Drawing.Draw(Path.Combine(folder, name + ".svg")));
            yield return (BackgroundBundle.IdOf(int.Parse(Path.GetFileName(folder), CultureInfo.InvariantCulture)), bundle.ToBytes());
        }
    }

    static JsonObject Save(string target, string id, byte[] bundle)
    {
        SafeFile.WriteAllBytes(Path.Combine(target, id + GoodsCatalogue.BundleEnding), bundle);
        return new() { ["id"] = id, ["md5"] = FileIntegrityChecker.CalculateMD5(bundle) };
    }

    static JsonObject List(GoodsCatalogue goods, IReadOnlyDictionary<Good, string> checksums, IReadOnlyDictionary<string, string> onSeats)
    {
        var list = new JsonObject { ["httpPre"] = GoodsCatalogue.BundlePath, ["httpFix"] = GoodsCatalogue.BundleFolder, ["httpEnd"] = GoodsCatalogue.BundleEnding };
        foreach (var kind in Enum.GetValues<GoodsKind>())
        {
            // The entries follow the order of goods.Of and not the order in which the workers
            // finished.
            var entries = goods.Of(kind).Where(checksums.ContainsKey).Select(good => (JsonNode)Entry(good, checksums[good]));
            list[GroupOf(kind)] = new JsonArray([.. entries]);
        }
        // A ConcurrentDictionary has no fixed order; sorting by id keeps the list the same from
        // run to run.
        list["onseats"] = new JsonArray([.. onSeats.OrderBy(figure => figure.Key).Select(figure => (JsonNode)new JsonObject { ["id"] = figure.Key, ["md5"] = figure.Value })]);
        return list;
    }

    /// <summary>Clients know some groups by their own names.</summary>
    static string GroupOf(GoodsKind kind) => kind switch
    {
        GoodsKind.Dice => "dices",
        GoodsKind.Frames => "heads",
        GoodsKind.RoomGifts => "crgifts",
        GoodsKind.RoomCars => "crcars",
        GoodsKind.Stickers => "vornaemoji",
        GoodsKind.MicEmojis => "micemoji",
        _ => kind.ToString().ToLowerInvariant(),
    };

    static JsonObject Entry(Good good, string checksum)
    {
        var entry = new JsonObject { ["md5"] = checksum };
        // Dice and frames are known by skinId, the number of the good; all other kinds by id, the
        // name of their bundle.
        if (good.Kind is not (GoodsKind.Dice or GoodsKind.Frames))
        {
            entry["id"] = good.Bundle;
            // The pattern also fails when there is no gift at all, so goods of other kinds simply
            // go without the field.
            if (good.Gift is { Effect.Length: > 0 })
                entry["effect"] = FilmPlace;
            return entry;
        }
        entry["skinId"] = good.Id;
        // An entry for dice ends with its checksum and skinId; the fields below are for frames
        // only.
        if (good.Kind == GoodsKind.Frames)
        {
            foreach (var text in (string[])["backUrl", "desKey", "path"])
                entry[text] = "";
            entry["isAnim"] = false;
            entry["isLoop"] = false;
            entry["scale"] = "1,1,1";
            entry["desEnglish"] = good.Name["en"];
            entry["desArabic"] = good.Name["ar"];
            entry["desSpanish"] = good.Name["es"];
            entry["desPortuguese"] = good.Name["pt"];
        }
        return entry;
    }
}
