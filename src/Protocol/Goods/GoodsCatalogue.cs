using System.Text.Json;

namespace Vorna;

/// <summary>
/// All that players can own, from one file in the assets: the packer draws their bundles by it, and the server gives and sells by it.
/// The file has a list for each kind, with a row for each thing.
/// </summary>
public sealed class GoodsCatalogue
{
    /// <summary>Where the file and the drawings lie, below the assets.</summary>
    public const string Folder = "Goods";

    static readonly JsonSerializerOptions Json = new(JsonSerializerDefaults.Web);

    readonly Dictionary<GoodsKind, Good[]> kinds;
    readonly Dictionary<(GoodsKind, int), Good> goods;

    GoodsCatalogue(Dictionary<GoodsKind, Good[]> kinds)
    {
        this.kinds = kinds;
        goods = kinds.Values.SelectMany(list => list).ToDictionary(good => (good.Kind, good.Id));
    }

    /// <param name="assets">The folder of all assets.</param>
    public static GoodsCatalogue Load(string assets) => Parse(File.ReadAllText(Path.Combine(assets, Folder, "goods.json")));

    /// <summary>Throws when two things of a kind have one id.</summary>
    public static GoodsCatalogue Parse(string json) => new(
        (JsonSerializer.Deserialize<Dictionary<GoodsKind, Good[]>>(json, Json) ?? [])
        .ToDictionary(kind => kind.Key, kind => kind.Value.Select(good => good with { Kind = kind.Key }).ToArray()));

    public IEnumerable<Good> All => goods.Values;

    /// <summary>In the order of the file, which is that of the shelves.</summary>
    public IReadOnlyList<Good> Of(GoodsKind kind) => kinds.GetValueOrDefault(kind) ?? [];

    public Good? Find(GoodsKind kind, int id) => goods.GetValueOrDefault((kind, id));
}
