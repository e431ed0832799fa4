using System.Collections;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>Asks whether friends shall come along: once in a visit, and not too often a day.</summary>
public sealed class TravelInviteCheckPoint : BaseCheckPointFunc
{
    const float TimeoutDuration = 2;

    bool _isPrepared;

    static TravelController? Controller => UITravel.Current?.Controller;

    static List<PlayerShowInfo> Friends => GameData.Inst.friendList.Value ?? [];

    public override bool Check() => Data.IsCompleteBeginner && Friends.Count > 0 && (_isPrepared || Controller is { IsRequestedInviteFriend: false })
        && Data.DailyInviteTimesCache.Today < Data.DailyInvitePopTimes && !OffersOfTheDay.LeavesInPeace;

    protected override void OnPrepare()
    {
        _isPrepared = true;
        Data.TravelFunFriendListResponse = null;
        VornaTravelLogic.Inst.RequestTravelFunFriendList(VornaTravelLogic.RequestTravelFriendParam.All);
        if (UITravel.Current is not { } screen)
            return;
        screen.Controller.IsRequestedInviteFriend = true;
        screen.StartRoutine(WaitForFriends());
    }

    IEnumerator WaitForFriends()
    {
        for (var time = 0f; time < TimeoutDuration && Data.TravelFunFriendListResponse == null; time += Clock.FrameTime)
            yield return null;
        if (IsOver)
            yield break;
        SetPrepared();
        if (runState == CheckPointStateEnum.Running)
            Show();
    }

    protected override void OnStart()
    {
        if (prepareState == CheckPointPrepareState.Prepared)
            Show();
    }

    void Show()
    {
        Data.DailyInviteTimesCache.Count();
        if (Data.TravelFunFriendListResponse is not { } known)
        {
            // The answer was lost. Whoever comes next doesn't wait for it, also when this one's turn comes later.
            MoveNext();
            return;
        }
        var travellers = known.friendInfoes.Where(static friend => friend.curStar >= 0 || friend.Invited).Select(static friend => friend.Idx).ToHashSet();
        var candidates = Friends.FindAll(friend => !travellers.Contains(friend.Idx));
        if (candidates.Count == 0)
        {
            MoveNext();
            return;
        }
        OffersOfTheDay.RememberInvitation();
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelInvite, new UITravelInviteData(candidates, candidates.DistinctBy(static friend => friend.Idx).ToDictionary(static friend => friend.Idx, static _ => false), MoveNext));
    }

    protected override void OnFinish() => _isPrepared = false;
}
