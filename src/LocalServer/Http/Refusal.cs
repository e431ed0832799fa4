namespace Vorna.LocalServer;

/// <summary>A request that is answered with a result code, one of <see cref="ErrorCodeDefine"/>, instead of data.</summary>
public sealed record Refusal(int ResultCode)
{
    /// <summary>The client takes it as a failure without a word to the player.</summary>
    public static readonly Refusal Silent = new(ErrorCodeDefine.NoToast);

    /// <summary>What was asked for has thrown.</summary>
    public static readonly Refusal Failed = new(ErrorCodeDefine.Failed);

    public static readonly Refusal DiskFull = new(ErrorCodeDefine.DiskFull);
    public static readonly Refusal LoginExpired = new(ErrorCodeDefine.RefreshTokenError);
    public static readonly Refusal NoAccount = new(ErrorCodeDefine.NoAccount);
    public static readonly Refusal WrongCode = new(ErrorCodeDefine.WrongCode);
    public static readonly Refusal WrongPassword = new(ErrorCodeDefine.WrongPassword);
    public static readonly Refusal NumberTaken = new(ErrorCodeDefine.NumberTaken);
    public static readonly Refusal NumberFree = new(ErrorCodeDefine.NumberFree);
    public static readonly Refusal TooOften = new(ErrorCodeDefine.TooOften);
    public static readonly Refusal CannotDeleteYet = new(ErrorCodeDefine.CannotDeleteYet);

    /// <summary>For what a client only asks when it knows too little, as when two windows act at once.</summary>
    public static readonly Refusal NotNow = new(ErrorCodeDefine.NotNow);

    public static readonly Refusal GrantedBefore = new(ErrorCodeDefine.IapDuplicate);
    public static readonly Refusal HasSubscription = new(ErrorCodeDefine.IapSubcribeDuplicate);
    public static readonly Refusal WrongReceipt = new(ErrorCodeDefine.IapWrongReceipt);
    public static readonly Refusal PlayMoneySpent = new(ErrorCodeDefine.PlayMoneySpent);
    public static readonly Refusal NotPaidYet = new(ErrorCodeDefine.IapNotFinish);
    public static readonly Refusal ChestNotReady = new(ErrorCodeDefine.ChestNotReady);
    public static readonly Refusal GiftTaken = new(ErrorCodeDefine.GiftTaken);
    public static readonly Refusal GiftToCome = new(ErrorCodeDefine.GiftToCome);
    public static readonly Refusal NoCatchUpLeft = new(ErrorCodeDefine.NoCatchUpLeft);
    public static readonly Refusal OwnCode = new(ErrorCodeDefine.OwnCode);
    public static readonly Refusal NotNewAnyMore = new(ErrorCodeDefine.NotNewAnyMore);
    public static readonly Refusal DeviceCounted = new(ErrorCodeDefine.DeviceCounted);

    /// <summary>Two people can't have invited each other.</summary>
    public static readonly Refusal OwnFriend = new(ErrorCodeDefine.OwnFriend);

    public static readonly Refusal PassHasChanged = new(ErrorCodeDefine.PassHasChanged);
    public static readonly Refusal SoldOut = new(ErrorCodeDefine.SoldOut);
    public static readonly Refusal HelpersGone = new(ErrorCodeDefine.HelpersGone);
    public static readonly Refusal TooFewCoins = new(ErrorCodeDefine.TooFewCoins);

    /// <summary>The dice of this round are still to fall.</summary>
    public static readonly Refusal DiceNotThrown = new(ErrorCodeDefine.PrizeQuizNotHasResult);
    public static readonly Refusal TooFewDiamonds = new(ErrorCodeDefine.TooFewDiamonds);
    public static readonly Refusal PriceChanged = new(ErrorCodeDefine.PriceChanged);
    public static readonly Refusal FilmNotWatched = new(ErrorCodeDefine.FilmNotWatched);
    public static readonly Refusal GuestsCannotBuy = new(ErrorCodeDefine.GuestsCannotBuy);
}
