namespace Vorna;

/// <summary>Tells the attribution service through which advert a player came.</summary>
public static class AdjustUtils
{
    public static void SendAppOpen()
    {
    }
}
