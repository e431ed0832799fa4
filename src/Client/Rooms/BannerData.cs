namespace ChatRoom;

public sealed class BannerData(Web.Banner banner)
{
    /// <summary>The time of a banner that is always shown.</summary>
    public const long Always = -9999;

    public long startTime;
    public long stopTime;

    public Web.Banner Banner => banner;
}
