using GameHall;

namespace Vorna.LocalServer.Ludo;

/// <summary>Tells players what there is to throw at each other at a table, and what of it they own.</summary>
sealed class TableGifts(GoodsCatalogue goods, Purse purse)
{
    const int FirstOfEach = 5;

    [HallCommand(Command.PropCost)]
    public void List(Connection from, PropRequest request)
    {
        var gifts = goods.Of(GoodsKind.Throws);
        _ = purse.Give(from.PlayerId, "first things to throw", Reason.Welcome, gifts.Where(gift => gift.Start).Select(gift => new Amount(GoodsKind.Throws, gift.Id, FirstOfEach)));
        from.Send(new PropResponse
        {
            Result = OperateResult.Success,
            Configs = [.. gifts.Select((gift, place) => new PropConfig
            {
                Id = gift.Id,
                Name = gift.Name["en"],
                currencyPrice = gift.Coins,
                diamondPrice = gift.Diamonds,
                vipType = gift.Vip,
                Sort = gifts.Count - place,
            })],
            accountProps = [.. purse.ListOf(from.PlayerId, GoodsKind.Throws).Select(owned => new AccountProp { itemId = owned.Id, Num = (int)owned.Count })],
        });
    }
}
