namespace Vorna;

/// <summary>Result codes of the web services that mean something special. For all others the client only shows the text of their number.</summary>
public static class ErrorCodeDefine
{
    public const int NoAccount = 102;
    public const int WrongCode = 103;
    public const int WrongPassword = 106;

    /// <summary>First the player has to show that he is a person.</summary>
    public const int AsksForPerson = 109;

    public const int Success = 200;

    /// <summary>The login has run out.</summary>
    public const int RefreshTokenError = 207;

    public const int NoGuestLogin = 301;
    public const int NumberTaken = 302;
    public const int NumberFree = 303;
    public const int IapDuplicate = 411;
    public const int IapSubcribeDuplicate = 412;
    public const int IapNotFinish = 416;

    /// <summary>The receipt is unknown, somebody else's or for something else.</summary>
    public const int IapWrongReceipt = 417;

    /// <summary>The chest needs more time.</summary>
    public const int ChestNotReady = 802;

    // Daily gifts: taken already, still to come, and missed for good.
    public const int GiftTaken = 100102;
    public const int GiftToCome = 100103;
    public const int NoCatchUpLeft = 100105;

    // Codes of friends: one's own, for players who are not new any more, and from a device that has counted before.
    public const int OwnCode = 100901;
    public const int NotNewAnyMore = 100902;
    public const int DeviceCounted = 100903;
    public const int OwnFriend = 100904;

    /// <summary>What the client knows of its pass is old.</summary>
    public const int PassHasChanged = 100805;

    /// <summary>This week's play money is not enough.</summary>
    public const int PlayMoneySpent = 418;

    /// <summary>Guests can't buy.</summary>
    public const int GuestsCannotBuy = 419;

    /// <summary>The pack has ended, or there is none left.</summary>
    public const int SoldOut = 420;

    /// <summary>A pack of bingo helpers that can't be had any more.</summary>
    public const int HelpersGone = 101104;

    /// <summary>The goods cost something else by now.</summary>
    public const int PriceChanged = 421;

    public const int TooFewDiamonds = 422;

    public const int TooFewCoins = 428;

    /// <summary>It may be possible later, or with more of something.</summary>
    public const int NotNow = 423;

    /// <summary>The contest on the road has ended; its window closes.</summary>
    public const int ContestOver = 101901;

    /// <summary>The server's disk is full, and nothing new can be kept.</summary>
    public const int DiskFull = 424;

    /// <summary>The server has made a mistake, and nothing of what was asked for has happened.</summary>
    public const int Failed = 500;

    /// <summary>A failure without a word to the player.</summary>
    public const int NoToast = 512;

    /// <summary>The account of another network belongs to somebody else.</summary>
    public const int NetworkTaken = 702;

    /// <summary>The account waits for its deletion.</summary>
    public const int Stopped = 709;

    public const int CannotDeleteYet = 711;
    public const int TooOften = 2006;
    public const int PrizeQuizNotHasResult = 101308;
    public const int AdNotFinish = 101501;

    /// <summary>The film was closed too early, or paid before.</summary>
    public const int FilmNotWatched = 101516;
}

/// <summary>Result codes of the chat rooms' web service.</summary>
public static class RoomResultCode
{
    public const int Success = 10_000;

    /// <summary>A failure without a word to the player.</summary>
    public const int NoToast = 10_012;

    public const int LoginNeeded = 10_014;

    /// <summary>See <see cref="ErrorCodeDefine.DiskFull"/>.</summary>
    public const int DiskFull = 10_098;

    /// <summary>Something can't be done with this person.</summary>
    public const int NotForHim = 10_027;

    public const int TooMany = 10_031;

    public const int BroadcastTooSoon = 10_038;
}
