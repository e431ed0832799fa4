using Vorna.Engine;

namespace Vorna;

// What happens while he takes no way: the next game begins by itself when he is at the table alone, and after a longer while anybody is back in the hall.
// The guide to a first chest, and a player's card that he reads, put both off.
public sealed partial class UIDominoEndWin
{
    /// <summary>Nobody leads him on before he has read what he got.</summary>
    const float GuideDelay = 6;

    [Bind] readonly Text txt_count = null!;
    [Bind] readonly PlayAgainTip againHint = null!;

    double shownAt;

    /// <summary>No tap leads away: he hasn't seen yet what he would leave.</summary>
    bool isHeld;

    bool isLedToChest;

    /// <summary>While it is shown nothing else leads on.</summary>
    bool IsGuided => isLedToChest && UIManager.Inst.ExistUI(UIDataMgr.UIGuide);

    /// <summary>He looks at somebody with whom he has played.</summary>
    static bool HasCardOpen => UIManager.Inst.ExistUI(UIDataMgr.UIPlayerInfoPagePopUp);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        shownAt = Clock.RealTime;
    }

    protected override void RemoveEvents()
    {
        StopCount();
        (isHeld, isLedToChest, isAskingBingo) = (false, false, false);
    }

    void HoldExits()
    {
        isHeld = true;
        After((float)Surprise.Noticing, () => isHeld = false);
    }

    /// <summary>He does something else here: nobody takes him away from it.</summary>
    void StopWaiting()
    {
        StopReturn();
        StopCount();
    }

    // Back to the hall

    protected override void UpdateInfo() => After(LDConfig.EndBackTime, ReturnToHall);

    void StopReturn() => CancelScheduled(nameof(ReturnToHall));

    void ReturnToHall()
    {
        if (HasCardOpen)
            UpdateInfo();
        else
            GoHome();
    }

    /// <summary>Whoever has left the program for a moment, to pass his result on, finds it as it was.</summary>
    void GoOnWaiting()
    {
        if (IsScheduled(nameof(ReturnToHall)))
            After(Math.Max(0, LDConfig.EndBackTime - (float)(Clock.RealTime - shownAt)), ReturnToHall);
    }

    // The next game

    void CountToNextGame()
    {
        StopCount();
        // Whoever has left, was played for or touches his bingo cards no more is away: nobody takes his next stake. At a hosted table he says himself that he stays.
        var isAlone = game == GameID.BINGO ? !IsVipBingo && !hasLeft && !Pointer.IsAtRest : !Game.IsAway && Game.RoomInfo.gameMode == 0;
        if (isWatching || !isAlone || isLedToChest || global::Game.GameHallMgr.Inst?.MiniModeMgr is not { } mode || mode.GetCountTime() < 1)
            return;
        mode.CheckAutoPlayAgain();
        txt_count.Node.SetActive(true);
        CountDown(mode.GetCountTime(), ShowCount);
    }

    void ShowCount(int left)
    {
        txt_count.Content = Say("seconds_in_brackets", left);
        if (HasCardOpen)
            StopCount();
        else if (left == 0)
        {
            if (!GuideManager.Inst.IsLocalGuideFinish(GuideType.SKIN_GUIDE))
                GuideManager.Inst.FinishGuide(GuideType.SKIN_GUIDE);
            PlayAgain();
        }
    }

    void StopCount()
    {
        CancelScheduled(nameof(CountDown));
        txt_count.Node.SetActive(false);
        againHint.Hide();
    }

    // The guide to the first chest

    /// <summary>The chest is seen before a hurried tap leads away, and stands in its place by the time he comes there.</summary>
    void LeadToChest(bool isFirst)
    {
        SkinBoxLogic.Inst.RequestSkinChests();
        HoldExits();
        if (!isFirst)
            return;
        isLedToChest = true;
        StopReturn();
        After(GuideDelay, static () => GuideManager.Inst.StartGuide(GuideType.SKIN_GUIDE, 1));
    }

    /// <summary>He didn't want to be led.</summary>
    void OnGuideEnded(GuideType type)
    {
        if (type != GuideType.SKIN_GUIDE || !isLedToChest)
            return;
        isLedToChest = false;
        CountToNextGame();
        UpdateInfo();
    }
}
