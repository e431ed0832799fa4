using Web;

namespace Vorna.LocalServer;

/// <summary>Recommends gifts at the door to the gifts, until somebody has looked at them; then not again on that day. Guests can't give any.</summary>
sealed class GiftCarousel(GoodsCatalogue goods, SkinFiles files, Purse purse, Claims claims, Contacts contacts, Accounts accounts, ServerOptions options, ServerClock clock)
{
    const int Most = 3, InBackpack = 1;

    string SeenToday => $"gift carousel {clock.Today}";

    /// <summary>On his first day his client shows him how gifts are given. It doesn't where some are recommended.</summary>
    bool IsShownHow(int player) => !options.KnowsTheWay && GameDay.Of(accounts.Find(player)!.Registered) == clock.Today;

    [RoomApi(RoomApiProtocal.gift_carousel_list)]
    public RespGiftCarouselList List(int player, ReqGiftCarouselList request)
    {
        var answer = new RespGiftCarouselList();
        if (claims.CountOf(player, SeenToday) > 0 || contacts.IsGuest(player) || IsShownHow(player))
            return answer;
        var own = purse.ListOf(player, GoodsKind.RoomGifts).Select(owned => goods.Find(GoodsKind.RoomGifts, owned.Id)).OfType<Good>().Where(static gift => gift.Gift is { Most: 0 }).Take(1);
        answer.Items.AddRange(own.Select(gift => Page(gift, InBackpack)));
        var shelf = goods.Of(GoodsKind.RoomGifts).Where(static gift => gift is { Royal: 0, Gift: { Most: 0, Club: 0, IsPrize: false, Effect.Length: > 0 } }).ToArray();
        for (var place = 0; answer.Items.Count < Most && place < shelf.Length; place++)
            answer.Items.Add(Page(shelf[(clock.Today.DayNumber + place) % shelf.Length], 0));
        return answer;
    }

    PropCarouselItem Page(Good gift, int source) => new() { propId = gift.Id, propName = gift.Name["en"], propImg = files.PictureOf(gift), Source = source };

    [RoomApi(RoomApiProtocal.gift_carousel_confirm)]
    public RespGiftCarouselConfirm Confirm(int player, ReqGiftCarouselConfirm request)
    {
        claims.Add(player, SeenToday);
        return new();
    }
}
