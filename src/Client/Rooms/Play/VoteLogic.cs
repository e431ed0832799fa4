using Enums;
using Vorna;
using Web;
using Xclient;

namespace ChatRoom;

/// <summary>The vote of the room: everybody gives votes to those on the seats. Whoever runs the room begins it.</summary>
public sealed class VoteLogic : SingletonLogic<VoteLogic, VoteData>
{
    static void Send<T>(Pck command, T request) where T : class => RoomNet.Inst.SendMsg(command, request);

    /// <summary>From the list of games: whoever runs the room prepares a vote, and everybody finds one that runs.</summary>
    /// <returns>False when there is none for him.</returns>
    public bool Open()
    {
        switch (LogicData.model.Value?.State ?? RecVoteState.RecVoteInit)
        {
            case RecVoteState.RecVoteRunning:
                LogicData.isShowing = true;
                Show(isExpanded: true);
                break;
            case var _ when !RoomLogic.Inst.LogicData.isOwnerOrAdmin:
                UIHelper.Toast("vote_error2");
                return false;
            case RecVoteState.RecVoteEnable when !LogicData.IsOwner:
                UIHelper.Toast("vote_error3");
                return false;
            case RecVoteState.RecVoteEnable:
                Show(isExpanded: true);
                break;
            default:
                EnableVote();
                break;
        }
        return true;
    }

    public static void EnableVote() => Send(Pck.ROOMVoteEnable, new EnableVoteReq());

    public static void ResetVote() => Send(Pck.ROOMVoteReset, new ResetVoteReq());

    public void StartVote()
    {
        if (LogicData.model.Value is { } vote)
            Send(Pck.ROOMVoteStart, new StartVoteReq { Uuid = vote.Uuid, Duration = VoteData.count_down_time });
    }

    public void SendVoteFreeTickets(long uid)
    {
        if (LogicData.model.Value is { } vote)
            Send(Pck.ROOMVoteSend, new SendVoteFreeTicketsReq { Uuid = vote.Uuid, Target = uid });
    }

    public void EndVote()
    {
        if (LogicData.model.Value is { } vote)
            Send(Pck.ROOMVoteEnd, new EndVoteReq { Uuid = vote.Uuid });
    }

    public static void Show(bool isExpanded = false)
    {
        RoomViewHelper.GetRoomDataView()?.RefreshActivityView();
        if (isExpanded)
            EventManager.Invoke(EventEnum.ActiveVote);
    }
}

public sealed class VoteData
{
    public const int defultCounterTime = 120, LongestTime = 3600;

    const string count_down_key = "vote_count_down_time";

    public readonly BindProperty<RespVoteConfig> config = new();

    /// <summary>What the room has told last; null before it has.</summary>
    public readonly BindProperty<RecVoteModel> model = new();

    /// <summary>False when the player has put away a vote that runs.</summary>
    public bool isShowing = true;

    public bool IsOwner => model.Value?.Owner?.Userid == PlayerData.Inst.id;

    public bool IsRunning => model.Value?.State == RecVoteState.RecVoteRunning;

    /// <summary>There is one, and this player sees it: before it runs only whoever prepares it.</summary>
    public bool IsVisible => isShowing && (IsRunning || model.Value?.State == RecVoteState.RecVoteEnable && IsOwner);

    /// <summary>How long this player's votes take, in seconds.</summary>
    public static int count_down_time
    {
        get => Math.Clamp(PlayerPrefsUtil.GetIntWithID(count_down_key, defultCounterTime, "_"), 1, LongestTime);
        set => PlayerPrefsUtil.SetIntWithID(count_down_key, value, "_");
    }

    public void EndGame() => isShowing = true;

    /// <summary>There is none any more.</summary>
    public void End()
    {
        model.Value?.State = RecVoteState.RecVoteInit;
        EndGame();
        model.ForceUpdate();
    }
}
