namespace Vorna.LocalServer;

/// <summary>What it costs to throw something at others, at whatever table.</summary>
static class ThrowPrices
{
    extension(Purse purse)
    {
        /// <summary>What he owns goes first, the rest is bought. False when he has too little, or when it can't be bought.</summary>
        public bool TakeThrown(int player, Good thing, int count)
        {
            var owned = Math.Min(count, purse.CountOf(player, GoodsKind.Throws, thing.Id));
            var toBuy = count - owned;
            return (toBuy == 0 || thing is not { Coins: 0, Diamonds: 0 })
                && purse.Take(player, Reason.Thrown, new Amount(GoodsKind.Throws, thing.Id, owned), Amount.Coins(thing.Coins * toBuy), Amount.Diamonds(thing.Diamonds * toBuy)) == Payment.Done;
        }
    }
}
