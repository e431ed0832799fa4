namespace Vorna;

/// <summary>Prices and gifts that the client names before the server reckons with them.</summary>
public static class SharedPrices
{
    /// <summary>So many times the coins of the coin chest, for so many diamonds.</summary>
    public const int CoinChestTimes = 10, CoinChestRaise = 5;

    /// <summary>Seconds until the coin chest is full again.</summary>
    public const int CoinChestPause = 600;

    /// <summary>What comes on top of somebody's first purchase.</summary>
    public const int FirstCoins = 15_000, FirstDiamonds = 150;
}
