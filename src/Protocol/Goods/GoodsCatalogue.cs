using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vorna;

/// <summary>
/// All that players can own, from one file in the assets: the packer draws their bundles by it, and the server gives and sells by it.
/// The file has a list for each kind, with a row for each thing.
/// </summary>
public sealed class GoodsCatalogue
{
    /// <summary>Where the file and the drawings lie, below the assets.</summary>
    public const string Folder = "Goods";

    // Their bundles: where the server hands them out, how the files end, and the list of them with their checksums.
    public const string BundlePath = "/skins/";
    public const string BundleFolder = "ut2/";
    public const string BundleEnding = ".kestro";
    public const string BundleList = "skins.json";

    /// <summary>The bundle that the network test downloads. It is nobody's skin.</summary>
    public const string Probe = "22009";

    /// <summary>Rooms number their backgrounds from here on; 0 is the one that comes with the game.</summary>
    public const int FirstBackground = 1_000_000;

    /// <summary>What moves on the seat of whoever gets a gift has the gift's number and this one.</summary>
    public const int OnSeat = 100_000;

    /// <summary>The film of what a gift becomes that many give together has the gift's number and this one.</summary>
    public const int Whole = 3_000_000;

    /// <summary>The file of a picture that shows a thing in shops and lists.</summary>
    public static string PictureOf(Good good) => $"{good.Kind.ToString().ToLowerInvariant()}-{good.Id}.png";

    static readonly JsonSerializerOptions Json = new(JsonSerializerDefaults.Web) { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow };

    readonly Dictionary<GoodsKind, Good[]> kinds;
    readonly Dictionary<(GoodsKind, int), Good> goods;

    GoodsCatalogue(Dictionary<GoodsKind, Good[]> kinds)
    {
        this.kinds = kinds;
        goods = kinds.Values.SelectMany(list => list).ToDictionary(good => (good.Kind, good.Id));
    }

    /// <param name="assets">The folder of all assets. Without the file there are no goods.</param>
    public static GoodsCatalogue Load(string assets) => Path.Combine(assets, Folder, "goods.json") is var file && File.Exists(file) ? Parse(File.ReadAllText(file)) : new([]);

    /// <summary>Throws when two things of a kind have one id.</summary>
    public static GoodsCatalogue Parse(string json) => new(
        (JsonSerializer.Deserialize<Dictionary<GoodsKind, Good[]>>(json, Json) ?? [])
        .ToDictionary(kind => kind.Key, kind => kind.Value.Select(good => good with { Kind = kind.Key }).ToArray()));

    public IEnumerable<Good> All => goods.Values;

    /// <summary>In the order of the file, which is that of the shelves.</summary>
    public IReadOnlyList<Good> Of(GoodsKind kind) => kinds.GetValueOrDefault(kind) ?? [];

    public Good? Find(GoodsKind kind, int id) => goods.GetValueOrDefault((kind, id));
}
