using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>
/// What opens by itself, in the hall and on the journey. Whatever the player has won or become does, one window after the other. What only invites him comes alone, and then he is
/// left in peace for a while. If it wants money, there is at most one a day, each only once, and never before the free surprise of the day.
/// </summary>
public static class OffersOfTheDay
{
    const int Draw = 1, Free = 1;

    /// <summary>Seconds between two invitations.</summary>
    const long Peace = 20 * 60;

    /// <summary>Much is asked for when the hall opens. So many seconds an invitation waits for those that go before it.</summary>
    public const float Gathering = 2;

    const string LastInvitation = "last_invitation", LastOffer = "last_offer_day", LastSurprise = "last_surprise_day", Seen = "offer_seen_{0}_{1}";

    static string Today => $"{TimeHelper.Today}";

    /// <summary>What a bought pack brings today is no offer.</summary>
    static bool IsOffer(UIPopSession popup) => popup.index switch
    {
        PopIndex.NewplayerPack => popup.arg is not AccountSigninGiftPackModel { isBuy: true },
        PopIndex.H5Act => popup.uiData == UIDataMgr.UILuckyDraw,
        PopIndex.UndoCardPurchase or PopIndex.EventPass or PopIndex.DiscountGift or PopIndex.HallLinkPack => true,
        _ => false,
    };

    public static bool IsInvitation(UIPopSession popup) => IsOffer(popup) || popup.index is PopIndex.SigIn or PopIndex.TaskGuide or PopIndex.FbBind or PopIndex.H5Act or PopIndex.PopLastEvent;

    /// <summary>What he has won or become is told only once, and nobody asks for it again.</summary>
    public static bool OutlastsGame(UIPopSession popup) => IsInvitation(popup) || popup.index is PopIndex.GloabReward or PopIndex.LeaguaUp or PopIndex.LeaguaReward or PopIndex.JoyReward or PopIndex.LvUp
        or PopIndex.ActivityRankReward or PopIndex.RelationLvUpgrade or PopIndex.RelationLvDowngrade or PopIndex.BingoGuide;

    /// <summary>The number of an offer that comes by itself; 0 of one that minds its days itself.</summary>
    static long IdOf(UIPopSession popup) => popup.arg switch
    {
        AccountSigninGiftPackModel pack => pack.packId,
        AccountPreferentialGiftPackModel pack => pack.id,
        ActivityPopupInfoModel activity => activity.id,
        long pack => pack,
        _ => 0,
    };

    /// <summary>The newer one takes the place of the other.</summary>
    public static bool AreSame(UIPopSession one, UIPopSession other) => one.uiData == other.uiData && one.index == other.index && IdOf(one) == IdOf(other);

    static string SeenKey(UIData window, long id) => string.Format(CultureInfo.InvariantCulture, Seen, window.name, id);

    public static bool HasSeen(UIData window, long id) => PlayerPrefsUtil.GetBoolWithID(SeenKey(window, id), false, "_");

    /// <summary>He was invited to something just now, wherever that was.</summary>
    public static bool LeavesInPeace =>
        long.TryParse(PlayerPrefsUtil.GetStringWithID(LastInvitation, "", "_"), CultureInfo.InvariantCulture, out var last) && TimeHelper.IsRecent(last, Peace);

    public static void RememberInvitation() => PlayerPrefsUtil.SetStringWithID(LastInvitation, TimeHelper.ServerSeconds.ToString(CultureInfo.InvariantCulture), "_");

    /// <param name="id">0 for one that minds its days itself.</param>
    public static bool MayOffer(UIData window, long id) => PlayerPrefsUtil.GetStringWithID(LastOffer, "", "_") != Today && (id == 0 || !HasSeen(window, id));

    public static void RememberOffer(UIData window, long id)
    {
        PlayerPrefsUtil.SetStringWithID(LastOffer, Today, "_");
        PlayerPrefsUtil.SetBoolWithID(SeenKey(window, id), true, "_");
    }

    static bool IsNew(UIPopSession popup) => Clock.Time - popup.Since < Gathering;

    /// <summary>It comes in a moment, or a better one does.</summary>
    public static bool IsComing(UIPopSession popup) => IsInvitation(popup) && IsNew(popup) && !LeavesInPeace;

    /// <summary>Before the calendar and the shelf are known, there could still be a gift and a surprise.</summary>
    public static bool MustWait(UIPopSession popup) =>
        IsInvitation(popup) && (LeavesInPeace || IsNew(popup) || popup.index != PopIndex.SigIn && SignLogic.Inst.IsAwaited)
        || IsOffer(popup) && StoreLogic.Inst.Packs.IsAwaited;

    public static bool MayShow(UIPopSession popup) => !IsOffer(popup) || MayOffer(popup.uiData, IdOf(popup));

    public static void Remember(UIPopSession popup)
    {
        if (IsInvitation(popup))
            RememberInvitation();
        if (IsOffer(popup))
            RememberOffer(popup.uiData, IdOf(popup));
    }

    static bool HasSeenSurprise => PlayerPrefsUtil.GetStringWithID(LastSurprise, "", "_") == Today;

    /// <summary>From the second day on, for whoever has played; once a day. The calendar goes before it, whichever the server tells first.</summary>
    public static void GreetWithSurprise()
    {
        if (PlayerData.Inst is not { BattleFlag: true, RegisterDays: > 0 } || Surprise is not { } pack || HasSeenSurprise)
            return;
        UIManager.Inst.AddLoginPopList(UIDataMgr.UISurprise.With(pack), PopIndex.TaskGuide, SeeSurprise, canShow: static () => Surprise != null && !HasSeenSurprise);
    }

    /// <summary>When it comes, and when it goes: one that was open over night has greeted on the new day too.</summary>
    public static void SeeSurprise() => PlayerPrefsUtil.SetStringWithID(LastSurprise, Today, "_");

    static AccountShopGiftPackModel? Surprise => StoreLogic.Inst.Packs.Value?.Find(static pack => pack is { type: Draw, spentType: Free, leftNum: > 0, inDuration: true });
}
