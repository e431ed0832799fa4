using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vorna.LocalServer;

/// <summary>What assets/Store sells for money.</summary>
[Service]
public sealed class Products(ServerOptions options)
{
    readonly Lazy<Plan> plan = new(() => StoreFile.Read<Plan>(options, "products.json") ?? new Plan([]));

    sealed record Plan(IReadOnlyList<Product> Products);

    public IReadOnlyList<Product> All => plan.Value.Products;

    public Product? Find(int id) => All.FirstOrDefault(product => product.Id == id);

    public Product? Find(string? storeId) => All.FirstOrDefault(product => product.StoreId == storeId);
}

/// <summary>The shop's data lie in assets/Store, and those of other features in folders of their own.</summary>
static class StoreFile
{
    static readonly JsonSerializerOptions format = new(JsonSerializerDefaults.Web)
    {
        ReadCommentHandling = JsonCommentHandling.Skip,
        IncludeFields = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new JsonStringEnumConverter() },
    };

    /// <summary>Nothing when there is no such file.</summary>
    public static T? Read<T>(ServerOptions options, string name, string folder = "Store") where T : class =>
        Path.Combine(options.AssetsFolder, folder, name) is var file && File.Exists(file) ? JsonSerializer.Deserialize<T>(File.ReadAllText(file), format) : null;
}
