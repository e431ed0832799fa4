using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Diamonds with room gifts on top, for people who were short of them in a room.</summary>
sealed class RoomPacks(ServerOptions options, Gifts gifts)
{
    readonly Lazy<Plan> plan = new(() => StoreFile.Read<Plan>(options, "roomPacks.json") ?? new Plan([]));

    sealed record Plan(IReadOnlyList<RoomPack> Packs);

    sealed record RoomPack(int Id, int Product, int Diamonds, IReadOnlyList<Gift> Gifts, bool Best = false);

    [Post(VornaSwaggerProtocal.AccountChatRoomGiftPack)]
    public AccountChatRoomGiftPackModel Tell() => new()
    {
        canBuy = plan.Value.Packs.Count > 0,
        configModels = [.. plan.Value.Packs.Select((pack, place) => new ChatRoomGiftPackConfigModel
        {
            id = pack.Id,
            productId = pack.Product,
            rewardCount = pack.Diamonds,
            isDefault = pack.Best,
            sort = place,
            rewardConfig = [.. pack.Gifts.Select((gift, order) => new ChatRoomGiftPackDetailConfigModel
            {
                propId = gift.Id,
                rewardCount = gift.Count,
                propImageUrl = gifts.PictureOf(gift),
                sort = order,
            })],
        })],
    };

    [Hears]
    void Check(Purchase purchase)
    {
        if (purchase.Product.Type == GoodsType.ChatRoomPreferentialGiftPack)
            purchase.Sell(plan.Value.Packs.Any(pack => pack.Product == purchase.Product.Id && pack.Id == purchase.Order?.Gift));
    }

    [Hears]
    void HandOut(Sale sale)
    {
        if (sale.Product.Type == GoodsType.ChatRoomPreferentialGiftPack && plan.Value.Packs.FirstOrDefault(pack => pack.Product == sale.Product.Id) is { } pack)
            sale.HandOut(true, [Amount.Diamonds(pack.Diamonds), .. pack.Gifts.Select(static gift => gift.Amount)]);
    }
}
