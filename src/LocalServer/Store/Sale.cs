using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>
/// Something has been paid for. Whoever sells such goods hears it and hands them out; what he writes down is kept together with the purchase, or not at all.
/// </summary>
/// <param name="Order">Names the piggy bank, the pack or the skins that the buyer chose.</param>
/// <param name="Prepared">The step of a pack that the server had written down before; null for goods without one.</param>
public sealed record Sale(int Player, Product Product, PaidOrder Order, PreOrder? Prepared)
{
    /// <summary>What the buyer's client is told; nothing as long as nobody has handed anything out.</summary>
    public object? Reply { get; private set; }

    public IReadOnlyList<Amount> Goods { get; private set; } = [];

    /// <summary>What the buyer had in its place until now.</summary>
    public IReadOnlyList<Amount> Replaced { get; private set; } = [];

    public void Replace(params Amount[] goods) => Replaced = goods;

    public void HandOut(object reply, params IEnumerable<Amount> goods) => (Reply, Goods) = (reply, [.. goods]);
}

/// <summary>Somebody is about to pay, or to order what he will pay. Whoever sells it can still say no.</summary>
/// <param name="Order">Names the pack, and what of it; null when a client has prepared nothing.</param>
/// <param name="Waiting">So many of the same he has paid already and not got yet.</param>
public sealed record Purchase(int Player, Product Product, PreOrder? Order, int Waiting)
{
    public Refusal? Refusal { get; private set; }

    public void Refuse(Refusal reason) => Refusal = reason;

    /// <summary>Whether there is still one for him.</summary>
    public void Sell(bool isThere)
    {
        if (!isThere)
            Refuse(Refusal.SoldOut);
    }
}

/// <summary>What a purchase will bring, written down before it is paid.</summary>
public sealed record PreOrder(long Id, int Player, int Product, long Gift, int Index, int Activity);
