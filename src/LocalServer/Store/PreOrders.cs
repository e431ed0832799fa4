using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Writes down for which pack somebody is about to pay.</summary>
[Service]
public sealed class PreOrders(Database database, Products products, Receipts receipts, Happenings happenings)
{
    [SchemaStep(10, "orders of packs")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE pre_orders (
            id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, product INTEGER NOT NULL,
            gift INTEGER NOT NULL, gift_index INTEGER NOT NULL, activity INTEGER NOT NULL)
        """);

    [Post(VornaSwaggerProtocal.AddPreOrder)]
    public Answer<PreOrderModel> Prepare(PreOrderAddParamModel order, ApiCall call)
    {
        if (products.Find(order.productId) is not { } product)
            return Refusal.SoldOut;
        if (WhyNot(call.PlayerId, product, new PreOrder(0, call.PlayerId, order.productId, order.giftId, order.giftIndex, order.activityId)) is { } refusal)
            return refusal;
        database.Execute($"""
            INSERT INTO pre_orders (player, product, gift, gift_index, activity)
            VALUES ({call.PlayerId}, {order.productId}, {order.giftId}, {order.giftIndex}, {order.activityId})
            """);
        return new PreOrderModel { id = database.Number($"SELECT last_insert_rowid()") };
    }

    /// <summary>Null when he can buy it. The pack may have ended, or another window may have paid for the last one.</summary>
    public Refusal? WhyNot(int player, Product product, PreOrder? order)
    {
        var purchase = new Purchase(player, product, order, receipts.WaitingOf(player, product));
        happenings.Tell(purchase);
        return purchase.Refusal;
    }

    public PreOrder? Find(int player, long id) => id == 0 ? null : database.ReadOne(
        $"SELECT id, player, product, gift, gift_index, activity FROM pre_orders WHERE id = {id} AND player = {player}",
        row => new PreOrder(row.GetInt64(0), row.GetInt32(1), row.GetInt32(2), row.GetInt64(3), row.GetInt32(4), row.GetInt32(5)));
}
