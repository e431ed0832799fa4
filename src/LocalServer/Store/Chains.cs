using System.Globalization;
using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Chains of packs, of which each opens the next one. Some links are free.</summary>
[Service]
sealed class Chains(Offers offers, Gifts gifts, Claims claims, Accounts accounts, Purse purse, Mailbox mailbox, ServerClock clock)
{
    const int SeasonsOfChain = 1_000_000, LinksOfChain = 100;

    /// <summary>Before the number of a chain.</summary>
    const string Chain = "chain ";

    /// <summary>A chain in its present season.</summary>
    internal sealed record Open(ChainPlan Plan, int Number, DateTimeOffset? End)
    {
        public long Id => (long)Plan.Id * SeasonsOfChain + Number;

        public string Name => $"{Chain}{Id}";

        public int LinkId(int place) => Plan.Id * LinksOfChain + place;
    }

    internal IEnumerable<Open> Running => offers.Chains.Select(chain => chain.Season.At(clock.Today) is { } season ? new Open(chain, season.Number, season.End) : null).OfType<Open>();

    IEnumerable<Open> InTheHall => Running.Where(static chain => !chain.Plan.IsOnTheRoad);

    /// <summary>How many links he has had.</summary>
    internal int TakenBy(int player, Open chain) => claims.CountOf(player, chain.Name);

    /// <summary>Whoever has all of its packs is led to no chain any more.</summary>
    [Hears]
    void Show(EventsAsked asked)
    {
        if (InTheHall.FirstOrDefault(chain => TakenBy(asked.Player, chain) < chain.Plan.Links.Count) is { } chain && accounts.Find(asked.Player) is { Games: > 0 })
            asked.Show(2034, chain.End, chain.Plan.Id.ToString(CultureInfo.InvariantCulture));
    }

    [Post(VornaSwaggerProtocal.AccountLinkGiftPackModels)]
    public AccountLinkGiftPackListModel List(LinkGiftPackParamModel request, ApiCall call) => new()
    {
        selectPackId = request.giftPackId,
        list = accounts.Find(call.PlayerId) is not { Games: > 0 } ? []
            : [.. InTheHall.Where(chain => request.giftPackId == 0 || chain.Plan.Id == request.giftPackId).Select(chain => ToModel(call.PlayerId, chain))],
    };

    AccountLinkGiftPackModel ToModel(int player, Open chain)
    {
        var taken = claims.CountOf(player, chain.Name);
        return new()
        {
            giftPackId = chain.Id,
            configId = chain.Plan.Id,
            beginTime = 1,
            endTime = chain.End?.ToUnixTimeSeconds() ?? long.MaxValue / 1000,
            status = taken >= chain.Plan.Links.Count ? 2 : 0,
            sort = chain.Plan.Id,
            giftPackLinkModels = [.. chain.Plan.Links.Select((link, place) => new AccountLinkGiftPackLinkModel
            {
                giftPackLinkConfigId = chain.LinkId(place),
                status = place < taken ? 1 : 0,
                productId = link.Product,
                free = link.Product == 0,
                rewardModels = [.. gifts.For(player, link.Gifts).Select(gift => ToBox([gift], false)), .. link.Box is { } box ? [ToBox(box, true)] : Array.Empty<LinkGiftPackLinkBoxModel>()],
            })],
        };
    }

    LinkGiftPackLinkBoxModel ToBox(IEnumerable<Gift> content, bool isClosed) => new()
    {
        showBox = isClosed ? 1 : 0,
        rewards = [.. content.Select(gift => new LinkGiftPackLinkRewardModel { type = (int)Gifts.TypeOf(gift), count = gift.Count, value = gift.Days > 0 ? gift.Days : gift.Id, imgUrl = gifts.PictureOf(gift) })],
    };

    /// <summary>The next link of a running chain, if it is this one.</summary>
    (Open Chain, LinkPlan Link)? FindNext(int player, long id, int link) =>
        Running.FirstOrDefault(chain => chain.Id == id) is { } chain && claims.CountOf(player, chain.Name) is var next && next < chain.Plan.Links.Count && chain.LinkId(next) == link
            ? (chain, chain.Plan.Links[next]) : null;

    [Post(VornaSwaggerProtocal.TravelFunGiftLinkReceived)]
    public Answer<TravelFunOrderRewardModel> Take(TravelFunGiftLinkReceiveParamModel request, ApiCall call)
    {
        if (FindNext(call.PlayerId, request.giftId, request.giftLinkId) is not (var chain, { Product: 0 } link))
            return Refusal.SoldOut;
        var content = gifts.For(call.PlayerId, link.All);
        if (!purse.Give(call.PlayerId, $"{chain.Name} link {request.giftLinkId}", Reason.Shop, content.Select(static gift => gift.Amount)))
            return Refusal.SoldOut;
        claims.Add(call.PlayerId, chain.Name);
        return new TravelFunOrderRewardModel
        {
            giftPackId = request.giftId,
            giftPackConfigId = chain.Plan.Id,
            giftLinkId = request.giftLinkId,
            rewardModels = gifts.OnTheRoad(content),
        };
    }

    [Hears]
    void Check(Purchase purchase)
    {
        if (purchase.Product.Type == GoodsType.ChainGift)
            purchase.Sell(purchase is { Order: { } order, Waiting: 0 } && FindNext(purchase.Player, order.Gift, order.Index)?.Link.Product == purchase.Product.Id);
    }

    /// <summary>A link that was paid is handed out, also after its chain has ended.</summary>
    [Hears]
    void HandOut(Sale sale)
    {
        if (sale.Product.Type != GoodsType.ChainGift || sale.Prepared is not { } order
            || offers.Chains.FirstOrDefault(chain => chain.Id == order.Gift / SeasonsOfChain) is not { } plan)
            return;
        var chain = new Open(plan, (int)(order.Gift % SeasonsOfChain), null);
        var content = gifts.For(sale.Player, plan.Links[order.Index % LinksOfChain].All);
        claims.Add(sale.Player, chain.Name);
        sale.HandOut(new TravelPackPayRes { giftPackId = order.Gift, giftPackConfigId = plan.Id, giftLinkId = order.Index, rewardModels = gifts.Results(content) },
            content.Select(static gift => gift.Amount));
        SendRest(sale.Player);
    }

    [Hears]
    void SendRest(Arrived arrival) => SendRest(arrival.Player);

    /// <summary>What he has paid for opens the free links after it. Those that he hasn't taken when the chain ends come by letter.</summary>
    void SendRest(int player)
    {
        foreach (var (name, taken) in claims.ListOf(player, Chain))
        {
            var id = long.Parse(name.AsSpan(Chain.Length), CultureInfo.InvariantCulture);
            if (Running.Any(chain => chain.Id == id) || offers.Chains.FirstOrDefault(chain => chain.Id == id / SeasonsOfChain) is not { } plan
                || plan.Links.Take(taken).All(static link => link.Product == 0))
                continue;
            LinkPlan[] left = [.. plan.Links.Skip(taken).TakeWhile(static link => link.Product == 0)];
            if (left.Length > 0 && mailbox.SendRest(player, "chain over", (int)id, [.. left.SelectMany(static link => link.All)]))
                claims.Add(player, name, left.Length);
        }
    }
}
