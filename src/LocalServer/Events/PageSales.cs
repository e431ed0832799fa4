using GameHall;

namespace Vorna.LocalServer;

/// <summary>Sells what the pages of events offer: assets/Events/sales.json.</summary>
sealed class PageSales(ServerOptions options, ServerClock clock, Claims claims)
{
    const int DaysOfWeek = 7;

    readonly List<Offer> offers = DataFile.Read<List<Offer>>(options, "Events/sales.json") ?? [];

    /// <param name="Page">The numbers there are those of the gifts.</param>
    sealed record Offer(int Event, int Product, string Page, List<Gift> Gifts);

    string Claim(Offer offer) => $"page sale {offer.Product} {clock.Today.DayNumber / DaysOfWeek}";

    [PageFacts]
    object? Facts(string address) => offers.Find(offer => offer.Page == address) is { Gifts: var gifts } ? new { coins = CountOf(gifts, GoodsKind.Coins), diamonds = CountOf(gifts, GoodsKind.Diamonds) } : null;

    static long CountOf(List<Gift> gifts, GoodsKind kind) => gifts.Where(gift => gift.Kind == kind).Sum(static gift => (long)gift.Count);

    bool IsLeft(int player, Offer offer) => claims.CountOf(player, Claim(offer)) == 0;

    [Hears]
    void Show(EventsAsked asked)
    {
        foreach (var offer in offers.Where(offer => IsLeft(asked.Player, offer)))
            asked.Show(offer.Event, end: null);
    }

    [Hears]
    void Check(Purchase purchase)
    {
        if (purchase.Product.Type == GoodsType.H5Activity)
            purchase.Sell(purchase.Waiting == 0 && offers.Find(offer => offer.Product == purchase.Product.Id) is { } offer && IsLeft(purchase.Player, offer));
    }

    [Hears]
    void HandOut(Sale sale)
    {
        if (sale.Product.Type != GoodsType.H5Activity || offers.Find(offer => offer.Product == sale.Product.Id) is not { } offer)
            return;
        claims.Add(sale.Player, Claim(offer));
        sale.HandOut(true, offer.Gifts.Select(static gift => gift.Amount));
    }
}
