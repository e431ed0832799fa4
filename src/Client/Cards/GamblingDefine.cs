using MiniBetGame;

namespace Vorna;

/// <summary>Names and phrases of the card party.</summary>
public static class GamblingDefine
{
    /// <summary>What can be said there with one tap; each is the id of its own text.</summary>
    public static readonly string[] chatWords =
    [
        "Hello", "Thank you", "Oh my God", "Today is my day", "Good game!", "Lucky!",
        "Unlucky!", "Close one!", "Play again?", "I double!", "I win!", "So close!",
    ];
}

public enum BankUpStatus
{
    None = 0,

    /// <summary>He waits for his turn as dealer.</summary>
    WattingToBankUp = 1,
    BankUping = 2,

    /// <summary>He is the dealer and has asked to step down.</summary>
    WattingToBankDown = 3,
}

/// <summary>Whether the player is the dealer, or will be.</summary>
public sealed class BankUpInfo
{
    public BankUpStatus BankUpStatus { get; set; }

    /// <summary>His place among those who wait, from 1 on.</summary>
    public int queueNum { get; set; }

    public int leftBankupNum { get; set; }

    public void Clear() => (BankUpStatus, queueNum, leftBankupNum) = (BankUpStatus.None, 0, 0);
}

/// <summary>Who is at the card table.</summary>
public sealed class GamblingOnlineList : TimelyData<OnlinePlayersResponse>;

/// <summary>When the player has last opened the packs of coins from his purse.</summary>
public sealed class GamblingPackPopDailyCache() : CacheWithID<long>(PPDefine.GamblingPackDailyCache, "0");
