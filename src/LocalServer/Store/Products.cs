using System.Text.Json;
using System.Text.Json.Serialization;
using GameHall;

namespace Vorna.LocalServer;

/// <summary>What assets/Store sells for money.</summary>
[Service]
public sealed class Products(ServerOptions options)
{
    static readonly JsonSerializerOptions format = new(JsonSerializerDefaults.Web)
    {
        ReadCommentHandling = JsonCommentHandling.Skip,
        Converters = { new JsonStringEnumConverter() },
    };

    readonly Lazy<Plan> plan = new(() => Path.Combine(options.AssetsFolder, "Store", "products.json") is var file && File.Exists(file)
        ? JsonSerializer.Deserialize<Plan>(File.ReadAllText(file), format)! : new Plan([], new(0, 0)));

    sealed record Plan(IReadOnlyList<Product> Products, Balance First);

    public IReadOnlyList<Product> All => plan.Value.Products;

    /// <summary>What comes on top of somebody's first purchase.</summary>
    public Balance First => plan.Value.First;

    public Product? Find(int id) => All.FirstOrDefault(product => product.Id == id);

    public Product? Find(string? storeId) => All.FirstOrDefault(product => product.StoreId == storeId);
}

/// <summary>Something that is sold for money.</summary>
/// <param name="Type">Coins or diamonds.</param>
public sealed record Product(int Id, GoodsType Type, int Count, int Cents)
{
    /// <summary>By this name the cashier knows it.</summary>
    public string StoreId => $"vorna.{Type}.{Id}".ToLowerInvariant();

    public Amount Content => Type == GoodsType.Coin ? Amount.Coins(Count) : Amount.Diamonds(Count);
}
