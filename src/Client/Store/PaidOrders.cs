using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Vorna.Engine;

namespace Vorna;

/// <summary>Orders that are paid and that the server has not granted yet: a file for each, so that nothing that happens to the settings or to another order loses one.</summary>
static class PaidOrders
{
    static string Folder => Path.Combine(Device.PersistentDataPath, "Orders");

    public static IEnumerable<OrderInfo> Read()
    {
        if (!Directory.Exists(Folder))
            yield break;
        foreach (var file in Directory.GetFiles(Folder, "*.json"))
        {
            OrderInfo? order = null;
            Guard.Run("reading a paid order", () => order = JsonSerializer.Deserialize<OrderInfo>(FinishedFile.Read(file, File.ReadAllText), Utils.JsonSerializerOptions));
            if (order != null)
                yield return order;
        }
    }

    public static void Keep(OrderInfo order) => Guard.Run("keeping a paid order",
        () => SafeFile.WriteAllText(FileOf(order), JsonSerializer.Serialize(order, Utils.JsonSerializerOptions), ownerOnly: true));

    public static void Forget(OrderInfo order) => Guard.Run("forgetting a paid order", () =>
    {
        if (File.Exists(FileOf(order)))
            File.Delete(FileOf(order));
    });

    static string FileOf(OrderInfo order) =>
        Path.Combine(Folder, $"{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"{order.obfuscatedProfileId} {order.purchaseToken}")))[..32]}.json");
}
