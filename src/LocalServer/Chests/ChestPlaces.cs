using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>How many chests somebody can keep: three, and a fourth one in a place that he rents.</summary>
[Service]
public sealed class ChestPlaces(Database database, ServerClock clock)
{
    public const int Own = 3, Rented = 4;

    [SchemaStep(15, "rented places for chests")]
    static void CreateTable(Database database) => database.Execute($"CREATE TABLE chest_places (player INTEGER PRIMARY KEY, until INTEGER NOT NULL)");

    public bool HasRented(int player) => EndOf(player) > clock.Seconds;

    long EndOf(int player) => database.Number($"SELECT coalesce(max(until), 0) FROM chest_places WHERE player = {player}");

    [Post(VornaSwaggerProtocal.SkinChestSlot)]
    public AccountSkinChestSlotModel Tell(ApiCall call) => new() { isExpired = !HasRented(call.PlayerId), expireTimeSpan = EndOf(call.PlayerId) };

    [Hears]
    void HandOut(Sale sale)
    {
        if (sale.Product.Type != GoodsType.SkinSlot)
            return;
        var from = Math.Max(EndOf(sale.Player), clock.Seconds);
        database.Execute($"INSERT OR REPLACE INTO chest_places VALUES ({sale.Player}, {from + sale.Product.Count * 86_400L})");
        sale.HandOut(new { RewardType = (int)GoodsType.SkinSlot, RewardValue = sale.Product.Count });
    }
}
