namespace Xclient;

public partial class CrowdFundGiftBall : IComparable<CrowdFundGiftBall>
{
    /// <summary>The ball that lasts longest comes first.</summary>
    public int CompareTo(CrowdFundGiftBall? other)
    {
        ArgumentNullException.ThrowIfNull(other);
        return other.expiredAt.CompareTo(expiredAt);
    }
}

public partial class NoticePropAdd
{
    /// <summary>The entry of the bag: props that expire at different times lie apart.</summary>
    public long id => PropId + expireAt / 10000 * 100000;
}

public partial class NotifyBingoGameEnd
{
    /// <summary>Only the own play has ended; the game goes on.</summary>
    public bool SelfGameEnd;
}
