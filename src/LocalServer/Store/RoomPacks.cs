using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Diamonds with room gifts on top, for people who were short of them in a room. Each has one such pack a day.</summary>
sealed class RoomPacks(ServerOptions options, Products products, Receipts receipts, Gifts gifts, Claims claims, Happenings happenings, ServerClock clock)
{
    readonly Lazy<Plan> plan = new(() => DataFile.Read<Plan>(options, "Store/roomPacks.json") ?? new Plan([]));

    sealed record Plan(IReadOnlyList<RoomPack> Packs);

    /// <summary>Clients ask so for the pack that belongs to the draws of vouchers.</summary>
    const int WithDraws = 2;

    /// <param name="Draws">So many times more its buyer takes part in the draws of the week.</param>
    sealed record RoomPack(int Id, int Product, int Diamonds, IReadOnlyList<Gift> Gifts, bool Best = false, int Draws = 0);

    [Post(VornaSwaggerProtocal.AccountChatRoomGiftPack)]
    public AccountChatRoomGiftPackModel Tell(GiftPackInfoParamModel request, ApiCall call) =>
        Tell([.. plan.Value.Packs.Where(pack => pack.Draws > 0 == (request.giftPackType == WithDraws))], call.PlayerId);

    string Today => $"room offer {clock.Today}";

    bool IsOpen(RoomPack pack, int player) => pack.Draws > 0 || claims.CountOf(player, Today) == 0;

    bool CanPay(RoomPack pack, int player) => receipts.CanPay(player, products.Find(pack.Product));

    AccountChatRoomGiftPackModel Tell(RoomPack[] packs, int player) => new()
    {
        canBuy = packs.Any(pack => IsOpen(pack, player) && (pack.Draws > 0 || CanPay(pack, player))),
        configModels = [.. packs.Select((pack, place) => new ChatRoomGiftPackConfigModel
        {
            id = pack.Id,
            productId = pack.Product,
            rewardCount = pack.Diamonds,
            lotteryCount = pack.Draws,
            isDefault = pack.Best && CanPay(pack, player),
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
            purchase.Sell(plan.Value.Packs.Any(pack => pack.Product == purchase.Product.Id && pack.Id == purchase.Order?.Gift && IsOpen(pack, purchase.Player) && (pack.Draws > 0 || purchase.Waiting == 0)));
    }

    [Hears]
    void HandOut(Sale sale)
    {
        if (sale.Product.Type != GoodsType.ChatRoomPreferentialGiftPack || plan.Value.Packs.FirstOrDefault(pack => pack.Product == sale.Product.Id) is not { } pack)
            return;
        sale.HandOut(true, [Amount.Diamonds(pack.Diamonds), .. pack.Gifts.Select(static gift => gift.Amount)]);
        if (pack.Draws > 0)
            happenings.Tell(new GotDraws(sale.Player, pack.Draws));
        else
            claims.Add(sale.Player, Today);
    }
}
