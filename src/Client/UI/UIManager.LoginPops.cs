using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

// What pops up in the hall by itself: one window at a time, and only while the player does nothing else there.
public sealed partial class UIManager
{
    readonly List<UIPopSession> popSequence = [];

    /// <summary>One opens just now, or another box: what comes with it waits until it is closed.</summary>
    bool isPoppingUp;

    /// <summary>Whether a pop-up is open or comes next.</summary>
    public bool ExistUIPop => popSequence.Exists(static waiting => !OffersOfTheDay.MustWait(waiting) || OffersOfTheDay.IsComing(waiting)) || HasOpenedPopup;

    /// <summary>Lets a window pop up as soon as the hall is idle.</summary>
    /// <param name="act">Runs when the window is shown.</param>
    /// <param name="checkRepeat">Whether it takes the place of what waits for the same reason in the same window.</param>
    /// <param name="canShow">Asked when its turn has come; a no drops it.</param>
    public void AddLoginPopList(UIOpening opening, PopIndex popType, Action? act = null, bool checkRepeat = false, Func<bool>? canShow = null)
    {
        var data = opening.Data;
        if (FirebaseUtils.ForceDisplay || data.name == UIDataMgr.UIBuyGoldPass.name && !PlayerData.Inst.BattleFlag)
            return;
        if (checkRepeat)
            RemovePopSequence(waiting => waiting.index == popType && waiting.uiData.name == data.name);
        var session = new UIPopSession(opening, popType, act, canShow);
        if (OffersOfTheDay.IsInvitation(session))
        {
            RemovePopSequence(waiting => OffersOfTheDay.AreSame(waiting, session));
            After(OffersOfTheDay.Gathering + 0.1f, CheckPopList, data.name);
        }
        var place = popSequence.FindLastIndex(waiting => waiting.index <= popType) + 1;
        popSequence.Insert(place, session);
        CheckPopList();
    }

    /// <summary>Shows the next pop-up when the hall is idle; when none comes, the quieter notices begin.</summary>
    public void CheckPopList()
    {
        if (isPoppingUp || !IsHallIdle)
            return;
        while (popSequence.Find(waiting => !OffersOfTheDay.MustWait(waiting) && !IsOvertaking(waiting)) is { } next)
        {
            popSequence.Remove(next);
            if (!MayShow(next))
                continue;
            OffersOfTheDay.Remember(next);
            PopUp(next);
            return;
        }
        NotifyMessageSequenceLogic.Inst.StartSequence();
    }

    /// <summary>A better invitation has come later, and still gathers those that go before it.</summary>
    bool IsOvertaking(UIPopSession next) => OffersOfTheDay.IsInvitation(next) && popSequence.TakeWhile(before => before != next).Any(OffersOfTheDay.IsInvitation);

    void PopUp(UIPopSession next) => HoldPops(() => Surprise.Follow(0, () => ShowUIForms(next.Opening, next.callback)));

    void HoldPops(Action act)
    {
        var isWithin = isPoppingUp;
        isPoppingUp = true;
        try
        {
            act();
        }
        finally
        {
            isPoppingUp = isWithin;
        }
    }

    /// <summary>Opens the hall, and what the player wants there. What pops up by itself comes after that, or it would lie below and be gone.</summary>
    public void Arrive(Action open)
    {
        HoldPops(open);
        CheckPopList();
    }

    /// <summary>What fails or can't be shown must not hold up those behind it.</summary>
    static bool MayShow(UIPopSession next)
    {
        if (!HasTemplate(next.uiData))
        {
            Log.Warning($"{next.uiData.name} can't pop up: there is no such window yet");
            return false;
        }
        if (!OffersOfTheDay.MayShow(next))
            return false;
        if (next.canShow is not { } ask)
            return true;
        var may = false;
        Guard.Run($"{next.uiData.name}: may it pop up", () => may = ask());
        return may;
    }

    public bool IsHallIdle
    {
        get
        {
            var others = open.Count - (ExistUI(UIDataMgr.UINavBar) ? 1 : 0);
            return (others == 1 || others == 2 && ExistUI(UIDataMgr.UIRoomMinify))
                && ExistUI(UIDataMgr.UIMain) && GameHallData.currentMainType == MainType.BATTLE
                && GameData.Inst.SkipGuideLudo;
        }
    }

    public void RemovePopSequence(Predicate<UIPopSession> match) => popSequence.RemoveAll(match);

    public int GetPopSequenceCount(Func<UIPopSession, bool> match) => popSequence.Count(match);

    public void ClearPopSequence() => popSequence.Clear();

    /// <summary>The player begins a game, or goes back into one.</summary>
    public void ForgetOutdatedPops() => RemovePopSequence(static waiting => !OffersOfTheDay.OutlastsGame(waiting));

    /// <summary>A pack that was bought or has ended needs no offer. Only the first offer that waits is looked at.</summary>
    public void RemoveDiscountGiftPop(int id)
    {
        var first = popSequence.FindIndex(waiting => waiting.index == PopIndex.DiscountGift);
        if (first >= 0 && popSequence[first].arg is AccountPreferentialGiftPackModel pack && pack.id == id)
            popSequence.RemoveAt(first);
    }

    public void RemoveFreeGoldPop() => RemovePopSequence(waiting => waiting.index == PopIndex.FreeGold);

    /// <summary>Tells of a new level; only the latest one counts.</summary>
    public void WaitShowUpdate(int level) => AddLoginPopList(UIDataMgr.UIUpdate.With(level), PopIndex.LvUp, checkRepeat: true);
}
