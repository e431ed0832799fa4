using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;

namespace VornaRoom.Net.Message.Handle;

/// <summary>The vote of the room.</summary>
public sealed class RoomVoteHandler : IBaseHandler
{
    static VoteData Votes => VoteLogic.Inst.LogicData;

    [RoomMessageBody(Pck.ROOMVoteEnable)]
    static void OnEnable(EnableVoteRes res)
    {
        if (res.Code == (int)Code.VoteOwnerHased)
            UIHelper.Toast("vote_error3");
        if (res.Code != (int)Code.Succ)
            return;
        Votes.EndGame();
        Votes.model.Value = new RecVoteModel { State = RecVoteState.RecVoteEnable, Uuid = res.Uuid, Owner = new UserTinyModel { Userid = PlayerData.Inst.id } };
        VoteLogic.Show(isExpanded: true);
    }

    [RoomMessageBody(Pck.ROOMVoteReset)]
    static void OnReset(ResetVoteRes res) => UIHelper.Toast(res.Code == (int)Code.Succ ? "reset_suc" : "reset_failed");

    [RoomAnswer(Pck.ROOMVoteStart)]
    static void OnStart(StartVoteRes res)
    {
    }

    /// <summary>Whoever comes in or back learns what there is.</summary>
    [RoomMessageBody(Pck.ROOMVoteNotifyView)]
    static void OnView(NotifyVoteView notice)
    {
        Votes.EndGame();
        Votes.model.Value = notice.M;
        if (notice.M is not { State: RecVoteState.RecVoteEnable })
            UIManager.Inst.CloseUIForms(UIDataMgr.UIVoteCounterTime);
        VoteLogic.Show();
    }

    [RoomMessageBody(Pck.ROOMVoteSend)]
    static void OnSend(SendVoteFreeTicketsRes res)
    {
        if (res.Code == (int)Code.VoteNotMic)
            UIHelper.Toast("vote_error1");
        if (res.Code != (int)Code.Succ)
            return;
        UIHelper.Toast("vote_suc");
        Votes.model.Value?.freeTickets = res.Remain;
    }

    [RoomMessageBody(Pck.ROOMVoteEnd)]
    static void OnEnd(EndVoteRes res)
    {
        if (res.Code != (int)Code.Succ || res.Uuid != Votes.model.Value?.Uuid)
            return;
        Votes.End();
        VoteLogic.Show();
    }

    [RoomMessageBody(Pck.ROOMVoteNotifyEnd)]
    static void OnNotifyEnd(NotifyEndVote notice)
    {
        Votes.End();
        RoomMessageLogic.Inst.LogicData.Tell(RoomEnum.ChatType.VoteDetails, notice);
        VoteLogic.Show();
    }

    [RoomMessageBody(Pck.ROOMVoteNotifyStart)]
    static void OnNotifyStart(NotifyVoteStart notice)
    {
        Votes.EndGame();
        Votes.model.Value = new RecVoteModel
        {
            State = RecVoteState.RecVoteRunning,
            Uuid = notice.Uuid,
            Owner = notice.Owner,
            beginAt = notice.beginAt,
            Duration = notice.Duration,
            freeTickets = notice.freeTickets,
        };
        UIManager.Inst.CloseUIForms(UIDataMgr.UIVoteCounterTime);
        RoomMessageLogic.Inst.LogicData.Tell(RoomEnum.ChatType.VoteStart, notice);
        VoteLogic.Show(isExpanded: true);
    }

    [RoomMessageBody(Pck.ROOMVoteNotifyUpdate)]
    static void OnNotifyUpdate(NotifyVoteRankUpdate notice)
    {
        if (Votes.model.Value is not { } vote || vote.Uuid != notice.Uuid)
            return;
        vote.Users = [.. notice.Users];
    }
}
