using GameHall;

namespace Vorna;

/// <summary>The order in which frames are offered: the plain one, offers, what the player has, then the rest by price.</summary>
public sealed class FrameOrder : IComparer<OrnamentsFaceItem>
{
    const int Plain = -1;
    const int ForSale = 1, Diamonds = 2;
    const int Earned = 3, Missing = -1;

    public int Compare(OrnamentsFaceItem? x, OrnamentsFaceItem? y)
    {
        if (x == null || y == null)
            return 0;
        var order = (y.FId == Plain).CompareTo(x.FId == Plain);
        if (order == 0)
            order = y.IsDisccount.CompareTo(x.IsDisccount);
        if (order == 0)
            order = x.IsDisccount ? x.FSort.CompareTo(y.FSort) : CompareUsual(x, y);
        return order != 0 ? order : y.FId.CompareTo(x.FId);
    }

    static int CompareUsual(OrnamentsFaceItem x, OrnamentsFaceItem y)
    {
        var order = y.IsGot.CompareTo(x.IsGot);
        if (order == 0)
            order = RankOf(y).CompareTo(RankOf(x));
        if (order != 0)
            return order;
        return RankOf(x) is Earned or Missing ? x.FSort.CompareTo(y.FSort) : x.FGotSpendCount.CompareTo(y.FGotSpendCount);
    }

    static int RankOf(OrnamentsFaceItem frame) => frame.FGotWay == ForSale ? frame.FGotSpendType == Diamonds ? 2 : 1 : frame.IsGot ? Earned : Missing;
}
