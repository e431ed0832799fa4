using GameHall;
using Vorna;

namespace Net.Message.Handle.Hall;

// Somebody invites the player to his table or into his team, and the player joins.
public sealed partial class MatchHandler
{
    [HallAnswer(Command.InviteGame, "invited to a game")]
    void OnMessageInviteGameResponse(MessageInviteGameResponse reply) => HallNet.Inst.OnMessageInviteGame(reply);

    [HallMessageBody(Command.TeamInvite, "invited to a team")]
    void OnTeamInviteResponse(TeamInviteResponse reply)
    {
        if (reply.Result != OperateResult.Success || reply.inviteIdx != PlayerData.Inst.id || reply.Player == null)
            return;
        if (ChatMsgManager.Inst.CanNotShowInvite(reply.Player.Idx) || !HallNet.Inst.CanShowInvite())
            return;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIInvite, InviteData.ToTeam(reply));
    }

    [HallMessageBody(Command.JoinGame, "joining")]
    void OnJoinGameResponse(JoinGameResponse reply)
    {
        var isSuccess = reply.Result == OperateResult.Success;
        if (isSuccess)
            EventManager.Inst.JoinGame.Invoke();
        else
        {
            MatchLogic.Inst.WantsTable = false;
            HallToast.Show(reply.Code);
            EventManager.Inst.AddFriendErroy.Invoke();
            UIManager.Inst.DestoryUIForms(UIDataMgr.UIInvite, false);
        }
        EventManager.Inst.ClearInvited.Invoke(isSuccess);
    }
}
