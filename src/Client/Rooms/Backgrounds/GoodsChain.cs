using System.Globalization;
using Vorna;

namespace ChatRoom;

/// <summary>
/// Conditions of a thing for sale, tested one after the other: <c>new DealChain(goods).SetNext(…)</c>, then <see cref="Do"/>. Each says whether its
/// result ends the test.
/// </summary>
public abstract class ChainBase
{
    ChainBase? next;

    /// <summary>The result that counts as a pass.</summary>
    public bool condition { get; set; } = true;

    /// <summary>A pass ends the test.</summary>
    public virtual bool trueBreak { get; set; }

    /// <summary>A fail does not end it.</summary>
    public virtual bool falseContine { get; set; } = true;

    /// <summary>What the last test found, for people who look for a fault.</summary>
    public string message { get; protected set; } = "";

    /// <summary>Returns what was given, so that conditions can be joined in a row.</summary>
    public ChainBase? SetNext(ChainBase? chain)
    {
        next = chain ?? next;
        return chain;
    }

    public bool Do()
    {
        message = "";
        var isPass = OnDo() == condition;
        return next != null && (isPass ? !trueBreak : falseContine) ? next.Do() : isPass;
    }

    protected abstract bool OnDo();

    protected bool Tell(bool result, string whenTrue, string whenFalse)
    {
        message = result ? whenTrue : whenFalse;
        return result;
    }
}

/// <summary>The offer has not ended.</summary>
public sealed class ActivityValidTimeChain(ISampleGoods goods) : ChainBase
{
    protected override bool OnDo() => Tell(TimeHelper.ServerSeconds < goods.availableUtil, "the offer goes on",
        string.Create(CultureInfo.InvariantCulture, $"the offer has ended at {DateTimeOffset.FromUnixTimeSeconds(goods.availableUtil).ToLocalTime():MM-dd-yyyy HH:mm}"));
}

/// <summary>It is for sale.</summary>
public sealed class DealChain(ISampleGoods goods) : ChainBase
{
    public override bool falseContine { get; set; }

    protected override bool OnDo() => Tell(goods.isDeal, "for sale", "not for sale");
}

/// <summary>It costs nothing.</summary>
public sealed class FreeChain(ISampleGoods goods) : ChainBase
{
    public override bool trueBreak { get; set; } = true;

    protected override bool OnDo() => Tell(goods.isFree, "free", "not free");
}

/// <summary>The player can pay it.</summary>
public sealed class MoneyEnoughChain(IDealAttribute dealAttribute) : ChainBase
{
    public override bool falseContine { get; set; }

    protected override bool OnDo() => Tell(dealAttribute.MoneyEnough, "enough money", "not enough money");
}

/// <summary>It costs less than usual, but not nothing, and the offer goes on.</summary>
public sealed class PromotionChain(ISampleGoods goods) : ChainBase
{
    protected override bool OnDo()
    {
        if (goods.discountPrice >= goods.price)
            return Tell(false, "", string.Create(CultureInfo.InvariantCulture, $"no promotion: discount {goods.isDiscount}, price {goods.price}, then {goods.discountPrice}"));
        var isPaid = new FreeChain(goods) { trueBreak = false, falseContine = false, condition = false };
        isPaid.SetNext(new ActivityValidTimeChain(goods));
        return isPaid.Do();
    }
}
