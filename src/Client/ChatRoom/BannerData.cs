namespace ChatRoom;

public sealed class BannerData(Web.Banner banner)
{
    public long startTime;
    public long stopTime;

    public Web.Banner Banner => banner;
}
