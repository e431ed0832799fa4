using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>
/// What opens over the hall by itself and wants money: at most one a day, each only once, and never before the free surprise of the day.
/// </summary>
public static class OffersOfTheDay
{
    const int Draw = 1, Free = 1;
    const string LastOffer = "last_offer_day", LastSurprise = "last_surprise_day", Seen = "offer_seen_{0}_{1}";

    static string Today => $"{TimeHelper.Today}";

    /// <summary>What a bought pack brings today is no offer.</summary>
    static bool IsOffer(UIPopSession popup) => popup.index switch
    {
        PopIndex.NewplayerPack => popup.arg is not AccountSigninGiftPackModel { isBuy: true },
        PopIndex.H5Act => popup.uiData == UIDataMgr.UILuckyDraw,
        PopIndex.UndoCardPurchase or PopIndex.EventPass or PopIndex.DiscountGift or PopIndex.HallLinkPack => true,
        _ => false,
    };

    /// <summary>The number of an offer that comes by itself; 0 of one that minds its days itself.</summary>
    static long IdOf(UIPopSession popup) => popup.arg switch
    {
        AccountSigninGiftPackModel pack => pack.packId,
        AccountPreferentialGiftPackModel pack => pack.id,
        long pack => pack,
        _ => 0,
    };

    static string SeenKey(UIPopSession popup) => string.Format(CultureInfo.InvariantCulture, Seen, popup.uiData.name, IdOf(popup));

    /// <summary>Before the shelf is known, there could still be a surprise.</summary>
    public static bool MustWait(UIPopSession popup) => IsOffer(popup) && StoreLogic.Inst.Packs.IsAwaited;

    public static bool MayShow(UIPopSession popup) => !IsOffer(popup)
        || PlayerPrefsUtil.GetStringWithID(LastOffer, "", "_") != Today && (IdOf(popup) == 0 || !PlayerPrefsUtil.GetBoolWithID(SeenKey(popup), false, "_"));

    public static void Remember(UIPopSession popup)
    {
        if (!IsOffer(popup))
            return;
        PlayerPrefsUtil.SetStringWithID(LastOffer, Today, "_");
        PlayerPrefsUtil.SetBoolWithID(SeenKey(popup), true, "_");
    }

    static bool HasSeenSurprise => PlayerPrefsUtil.GetStringWithID(LastSurprise, "", "_") == Today;

    /// <summary>From the second day on, for whoever has played; once a day.</summary>
    public static void GreetWithSurprise()
    {
        if (PlayerData.Inst is not { BattleFlag: true, RegisterDays: > 0 } || Surprise is not { } pack || HasSeenSurprise)
            return;
        // Of those that wait only this one is older: the calendar comes for the same reason.
        UIManager.Inst.RemovePopSequence(static waiting => waiting.uiData == UIDataMgr.UISurprise);
        UIManager.Inst.AddLoginPopList(UIDataMgr.UISurprise.With(pack), PopIndex.SigIn, SeeSurprise, canShow: static () => Surprise != null && !HasSeenSurprise);
    }

    /// <summary>When it comes, and when it goes: one that was open over night has greeted on the new day too.</summary>
    public static void SeeSurprise() => PlayerPrefsUtil.SetStringWithID(LastSurprise, Today, "_");

    static AccountShopGiftPackModel? Surprise => StoreLogic.Inst.Packs.Value?.Find(static pack => pack is { type: Draw, spentType: Free, leftNum: > 0, inDuration: true });
}
