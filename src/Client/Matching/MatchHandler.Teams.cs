using GameHall;
using Vorna;

namespace Net.Message.Handle.Hall;

// The player's team: it gathers in one window and waits for its opponents in another.
public sealed partial class MatchHandler
{
    [HallMessageBody(Command.Team, "team")]
    void OnTeamResponse(TeamResponse reply)
    {
        var isSuccess = reply.Result == OperateResult.Success;
        if (isSuccess)
        {
            UIManager.Inst.CloseUIForms(UIDataMgr.UIAddFriend);
            FollowTeam(reply);
        }
        else
        {
            ReportTeamFailure(reply);
            EventManager.Inst.AddFriendErroy.Invoke();
        }
        EventManager.Inst.ClearInvited.Invoke(isSuccess);
    }

    [HallMessageBody(Command.TeamStart, "team game found")]
    void OnTeamStartResponse(TeamStartResponse reply)
    {
        ChatRoom.RebroadcastLogic.Inst.GiveWay();
        UIManager.Inst.BringBack(UIDataMgr.UITeamMatch);
        UIDataMgr.UITeamMatch.Tell(TeamMatchOP.PLAYER_MATCHED, reply);
    }

    static bool IsSearchOpen => UIManager.Inst.ExistUI(UIDataMgr.UITeamMatch) || UIManager.Inst.IsCovered(UIDataMgr.UITeamMatch);

    static void FollowTeam(TeamResponse team)
    {
        GameData.Inst.Team = team;
        switch ((TeamOp)team.Op)
        {
            // Who is in it

            case TeamOp.Create:
                ShowTeam(team);
                UIDataMgr.UITeamReady.Tell(TeamReadyOP.UPDATE_TEAM_MEMBERS, team);
                EventManager.Inst.CreatTeam.Invoke(team);
                break;
            case TeamOp.Join:
                if (!UIManager.Inst.ExistUI(UIDataMgr.UITeamReady))
                    ShowTeam(team);
                UIDataMgr.UITeamReady.Tell(TeamReadyOP.UPDATE_TEAM_MEMBERS, team);
                break;
            case TeamOp.Dissolve or TeamOp.SendOut or TeamOp.Leave when team.teamCode.Length == 0 && UIManager.Inst.IsCovered(UIDataMgr.UITeamReady):
                LoseTeam(team);
                break;
            case TeamOp.Leave:
                UIDataMgr.UITeamReady.Tell(TeamMatchOP.LEAVETEAM, team);
                break;
            case TeamOp.SendOut:
                UIDataMgr.UITeamReady.Tell(TeamReadyOP.UPDATE_TEAM_MEMBERS, team);
                break;
            case TeamOp.Dissolve:
                UIDataMgr.UITeamReady.Tell(TeamReadyOP.CANCEL_TEAM);
                break;

            // It looks for opponents

            case TeamOp.Search:
                if (!UIManager.Inst.ExistUI(UIDataMgr.UITeamReady))
                    ShowTeam(team);
                UIDataMgr.UITeamReady.Tell(TeamReadyOP.START_TEAM_MATCH);
                break;
            case TeamOp.CancelSearch:
                if (team.Code != ErrorCode.NoneErroe)
                    HallToast.Show(team.Code);
                EndSearch();
                break;
            case TeamOp.SearchEnded:
                Close(UIDataMgr.UITeamReady, UIDataMgr.UITeamMatch);
                HallToast.Show(ErrorCode.TeamMatchFailCanceled);
                break;

            // It is put together of whoever looks for one

            case TeamOp.Quick when !IsSearchOpen:
                UIManager.Inst.ShowUIForms(UIDataMgr.UITeamMatch, new TeamMatchData(team, TeamMatchType.QUICK));
                break;
            case TeamOp.Quick or TeamOp.QuickProgress:
                UIDataMgr.UITeamMatch.Tell(TeamMatchOP.SETINFO, new TeamMatchData(team, TeamMatchType.QUICK));
                break;
            case TeamOp.CancelQuick:
                EndSearch();
                Close(UIDataMgr.UITeamReady);
                break;
        }
    }

    /// <summary>Behind the page from which he is fetched, the team would still wait when there is none any more.</summary>
    static void ShowTeam(TeamResponse team)
    {
        if (UIManager.Inst.IsCovered(UIDataMgr.UITeamReady))
            Close(UIDataMgr.UITeamReady);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITeamReady, team);
    }

    /// <summary>He reads another page meanwhile. Whoever has gone to another table from his own team knows it.</summary>
    static void LoseTeam(TeamResponse team)
    {
        Close(UIDataMgr.UITeamReady);
        if ((TeamOp)team.Op != TeamOp.Leave && !team.Players.Exists(static player => player.teamCreator && player.Idx == PlayerData.Inst.id))
            UIManager.Inst.ToastByID((TeamOp)team.Op == TeamOp.SendOut ? "ids_toast_kickedroom" : "ids_toast_roomcanceled");
    }

    static void EndSearch()
    {
        MusicManager.Inst.PlayMusic(SoundDefine.HallBg);
        Close(UIDataMgr.UITeamMatch);
    }

    static void ReportTeamFailure(TeamResponse reply)
    {
        HallManager.m_inst.IsAuto = true;
        UIDataMgr.UITeamReady.Tell(TeamReadyOP.RESET);
        if ((TeamOp)reply.Op is TeamOp.Search or TeamOp.Quick && IsSearchOpen)
            EndSearch();
        if (reply.customToast != null)
            UIManager.Inst.MakeToast(reply.customToast, ToastDelayType.ShortDelay);
        else if (reply.Code == ErrorCode.NoMoney)
            UIManager.Inst.AskToStore(MoneyType.GOLD);
        else if (reply.Code == ErrorCode.TeamMatchFailPunish)
            UIManager.Inst.ToastSocketError(reply.Code, ToastDelayType.MiddleDelay, TimeHelper.ConvertToString(reply.punishTime, true, "HH:mm"));
        else
        {
            var over = EndedBy(reply.Code);
            HallToast.Show(reply.Code, over.Length > 0 ? ToastDelayType.ShortDelay : ToastDelayType.MiddleDelay);
            Close(over);
        }
    }

    /// <summary>The windows that have nothing to show any more.</summary>
    static UIData[] EndedBy(ErrorCode code) => code switch
    {
        ErrorCode.MatchGameFaildOuttime or ErrorCode.TeamMatchFailCanceled => [UIDataMgr.UITeamMatch],
        ErrorCode.TeamMatchFail => [UIDataMgr.UITeamReady, UIDataMgr.UITeamMatch],
        ErrorCode.TeamInviteFailTeamNull => [UIDataMgr.UIFriendList, UIDataMgr.UITeamReady],
        ErrorCode.TeamMatchFailNotExistTeam => [UIDataMgr.UITeamReady],
        _ => [],
    };

    static void Close(params UIData[] windows)
    {
        foreach (var window in windows)
            UIManager.Inst.CloseAlsoCovered(window);
    }
}
