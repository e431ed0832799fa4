namespace Vorna.LocalServer;

/// <summary>What assets/Store sells for money.</summary>
[Service]
public sealed class Products(ServerOptions options)
{
    readonly Lazy<Plan> plan = new(() => DataFile.Read<Plan>(options, "Store/products.json") ?? new Plan([]));

    sealed record Plan(IReadOnlyList<Product> Products);

    public IReadOnlyList<Product> All => plan.Value.Products;

    public Product? Find(int id) => All.FirstOrDefault(product => product.Id == id);

    public Product? Find(string? storeId) => All.FirstOrDefault(product => product.StoreId == storeId);
}
