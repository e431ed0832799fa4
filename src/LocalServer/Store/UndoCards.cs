using Common;
using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>The card with which moves can be taken back at the table.</summary>
[Service]
public sealed class UndoCards(Offers offers, Products products, Receipts receipts, Claims claims, Purse purse, ServerClock clock)
{
    string Month => $"undo cards {clock.Today:yyyy-MM}";

    Owned? CardOf(int player) => purse.Find(player, GoodsKind.UndoCards, 0);

    [Post(VornaSwaggerProtocal.AccountUndocard)]
    public AccountUndocardModel Tell(ApiCall call) => ToModel(call.PlayerId);

    AccountUndocardModel ToModel(int player) => offers.UndoCard is not { } plan ? new() : new()
    {
        configModel = new()
        {
            productId = plan.Product,
            discount = plan.Value,
            undoNum = plan.Undos,
            effectiveTime = plan.Days,
            limitNum = plan.Limit,
            isEnabled = true,
            isPopup = receipts.CanPay(player, products.Find(plan.Product)),
            endTimeSpan = long.MaxValue / 1000,
        },
        infoModel = InfoOf(player, plan),
    };

    UndocardInfoModel InfoOf(int player, UndoCardPlan plan) => new()
    {
        totalNum = plan.Undos,
        num = (int)(CardOf(player)?.Count ?? 0),
        buyNum = claims.CountOf(player, Month),
        endTimeSpan = CardOf(player)?.Until?.ToUnixTimeSeconds() ?? 0,
    };

    /// <summary>What the table shows of it; nothing without a card.</summary>
    public UndoCardInfo? ShownAtTable(int player) => offers.UndoCard is { } plan && CardOf(player) is { } card
        ? new() { undoCardTotalNum = plan.Undos, undoCardNum = (int)card.Count, undoCardEndTime = card.Until?.ToUnixTimeMilliseconds() ?? 0 } : null;

    [Hears]
    void Check(Purchase purchase)
    {
        if (purchase.Product.Type == GoodsType.UndoCard)
            purchase.Sell(claims.CountOf(purchase.Player, Month) + purchase.Waiting < offers.UndoCard?.Limit);
    }

    [Hears]
    void HandOut(Sale sale)
    {
        if (sale.Product.Type != GoodsType.UndoCard || offers.UndoCard is not { } plan)
            return;
        claims.Add(sale.Player, Month);
        var model = ToModel(sale.Player);
        // The card itself is written down with the purchase, after this.
        model.infoModel!.num += plan.Undos;
        model.infoModel.endTimeSpan = Math.Max(model.infoModel.endTimeSpan, clock.Seconds) + (long)TimeSpan.FromDays(plan.Days).TotalSeconds;
        sale.HandOut(model, new Amount(GoodsKind.UndoCards, Count: plan.Undos, For: TimeSpan.FromDays(plan.Days)));
    }
}
