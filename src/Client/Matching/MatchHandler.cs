using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Common;
using GameHall;
using Vorna;
using Vorna.Engine;
using OperateResult = GameHall.OperateResult;
using ErrorCode = GameHall.ErrorCode;
using MatchType = Vorna.MatchType;

namespace Net.Message.Handle.Hall;

/// <summary>The ways into a board game: matching, private rooms, invitations, teams and watching.</summary>
public sealed class MatchHandler : IBaseHandler
{
    const float SkinTime = 4;

    // Public matches

    [HallMessageBody(Command.MatchGame, "match asked")]
    void OnGetMatchGameResponse(MatchGameResponse reply)
    {
        MatchLogic.Inst.AwaitsAnswer = false;
        var isSuccess = reply.Result == OperateResult.Success;
        if (!isSuccess)
        {
            ReportNoMatch(reply);
            CLogPost.Inst.PostLog(HttpLogLevel.Info, JsonSerializer.Serialize(reply, Utils.JsonSerializerOptions), LogTag.MatchFail);
            MatchLogic.Inst.StopWatch(0, (int)reply.Code);
        }
        EventManager.Inst.MatchGameResponse.Invoke(isSuccess);
    }

    static void ReportNoMatch(MatchGameResponse reply)
    {
        if (reply.Code == ErrorCode.NoMoney)
        {
            UIManager.Inst.CloseUIForms(UIDataMgr.UIMatching);
            UIManager.Inst.AskToStore(MoneyType.GOLD);
            return;
        }
        if (UIManager.Inst.ExistUI(UIDataMgr.UIMatching))
            UIDataMgr.UIMatching.Tell(MatchOP.MATCHFAIL, reply.Code, reply.customToast);
        else if (reply.Code == ErrorCode.AccountBeFrozen)
            ShowFrozen();
        else if (reply.customToast != null)
            UIManager.Inst.MakeToast(reply.customToast, ToastDelayType.ShortDelay);
        else if (reply.Code == ErrorCode.MatchGameFaildInmatch)
            Toast(reply.Code);
        else
            UIManager.Inst.ToastByID("ids_toast_matchFail", ToastDelayType.ShortDelay);
        HallNet.Inst.SendFlushCurrency();
    }

    [HallMessageBody(Command.MatchGameStart, "players found")]
    void OnGetmatchGameStartResponse(MatchGameStartResponse reply)
    {
        ChatRoom.RebroadcastLogic.Inst.GiveWay();
        if (reply.isPrivate != 1)
            UIManager.Inst.BringBack(UIDataMgr.UIMatching);
        var game = LDGameManager.Inst;
        game.TicketToken = reply.Token;
        NetConfig.SettGameIP(reply.Host);
        NetConfig.SettGameIP(reply.hostExtra);
        if (reply.gameId == (int)GameID.LUDO)
        {
            game.RoomInfo.roomId = reply.Roomid;
            game.RoomInfo.MatchType = reply.isPrivate == 1 ? MatchType.PRIVATE : MatchType.PUBLIC;
            if (reply.isPrivate == 1)
                GameNet.Inst.StartConnect(reply.Host, reply.hostExtra);
        }
        if (MatchLogic.Inst.matchData is { } choice)
            ReportMatch(game.RoomInfo, choice.gameType);
    }

    static void ReportMatch(LDRoomInfo room, GameType gameType) =>
        TrackEventManager.PostEventImmediatelyLimitWin("battle_pelmar_match_success", "1000002", true, BattleType.Pelmar,
        [
            "btn_type", room.playerNum == 2 ? "1_on_1" : "4Players",
            "btn_select_rule", gameType is GameType.Master or GameType.Quick or GameType.Prop ? ((int)gameType).ToString(CultureInfo.InvariantCulture) : "0",
            "btn_entry_free", Util.ToKMString(room.bet),
        ]);

    [HallMessageBody(Command.MatchCancel, "match cancelled")]
    void OnGetMatchCancelResponse(MatchGameCancelResponse reply)
    {
        if (reply.Result != OperateResult.Success)
            Toast(reply.Code);
        else if (reply.isPrivate != 1 && !MatchLogic.Inst.AwaitsAnswer)
            MatchLogic.Inst.OnMatchCancel();
    }

    // Private rooms

    [HallMessageBody(Command.MatchGameInfo, "players so far")]
    void OnGetMatchInfoResponse(MatchGameInfoResponse reply)
    {
        if (reply.isPrivate != 1)
            return;
        LDGameManager.Inst.PrivateRoomInfo.seated = [.. reply.Players.Select(static player => player.Idx)];
        var isAsked = MatchLogic.Inst.WantsTable;
        MatchLogic.Inst.WantsTable = false;
        if (UIManager.Inst.ExistUI(UIDataMgr.UIPrivateMatching) || !isAsked && IsAtPrivateTable)
            return;
        // The one where he has played can still lie behind the page from which he has gone to this one.
        if (IsAtPrivateTable)
            UIManager.Inst.CloseAlsoCovered(UIDataMgr.UIPrivateMatching);
        var table = UIDataMgr.UIPrivateMatching.With(reply);
        if (isAsked)
            Surprise.Follow(MatchLogic.Inst.TableCause, () => UIManager.Inst.ShowUIForms(table));
        else
            // His seat was kept while the line was broken. By now he may do something else, and can have given the seat up for it when he is back in the hall.
            UIManager.Inst.AddLoginPopList(table, PopIndex.ReturnGame, static () => MatchLogic.Inst.OnPrivateGameBackRequest(true), checkRepeat: true);
    }

    static bool IsAtPrivateTable => UIManager.Inst.IsAt(UIDataMgr.UIPrivateMatching);

    /// <summary>The table is no longer his. Where he still plays there or reads the result, has not yet come back to it, or reads another page over it, he stays at what he does.</summary>
    static void LosePrivateTable(string why)
    {
        UIManager.Inst.RemovePopSequence(static waiting => waiting.index == PopIndex.ReturnGame);
        if (UIManager.Inst.ExistUI(UIDataMgr.UIPrivateMatching))
        {
            SceneLoader.Inst.LoadPlaza(() => UIManager.Inst.ToastByID(why, ToastDelayType.ShortDelay), false, MainType.BATTLE);
            return;
        }
        UIManager.Inst.CloseAlsoCovered(UIDataMgr.UIPrivateMatching);
        UIManager.Inst.ToastByID(why, ToastDelayType.ShortDelay);
    }

    [HallMessageBody(Command.MatchGamePrivate, "private room made")]
    void OnGetMatchPrivateGameResponse(PrivateMatchGameResponse reply)
    {
        LDGameManager.Inst.RoomInfo.roomType = (ChessGame.RoomType)reply.gameType;
        LDGameManager.Inst.PrivateRoomInfo.SetPrivateRoomInfo(reply);
        // After a broken line it is only told again.
        if (MatchLogic.Inst.WantsTable)
            EventManager.Inst.CreatRoom.Invoke(reply);
    }

    /// <summary>Somebody can leave in the moment in which the host starts. Then the table waits for players again.</summary>
    [HallMessageBody(Command.MatchGamePrivateStart, "private game started")]
    void OnPrivateGameStartResponse(PrivateGameStartResponse reply)
    {
        if (reply.Result == OperateResult.Success)
            return;
        SceneLoader.Inst.LoadPlaza(() => Toast(reply.Code), true, MainType.BATTLE);
        MatchLogic.Inst.OnPrivateGameBackRequest(true);
    }

    [HallMessageBody(Command.MatchGamePrivateOutplayer, "player removed")]
    void OnPrivateGameOutPlayerResponse(PrivateGameOutPlayerResponse reply)
    {
        if (reply.Result != OperateResult.Success)
            Toast(reply.Code);
        else if (reply.Toidx == PlayerData.Inst.id)
            LosePrivateTable("ids_toast_kickedroom");
    }

    [HallMessageBody(Command.MatchGamePrivateCancel, "private room closed")]
    void OnPrivateGameCancelResponse(PrivateGameCancelResponse reply)
    {
        if (reply.Result != OperateResult.Success)
            Toast(reply.Code);
        else
            LosePrivateTable("RoomCanceled");
    }

    [HallMessageBody(Command.MatchGamePrivateBack, "back into the private room")]
    void OnMatchGamePrivateBack(PrivateGameBackResponse reply)
    {
        if (reply.Result != OperateResult.Success)
            UIManager.Inst.ToastByID("ids_toast_roomnotexist", ToastDelayType.ShortDelay);
    }

    [HallMessageBody(Command.MatchRegame, "back into the game")]
    void OnGetMatchReGame(MatchReGameResponse reply)
    {
        if (reply.Result == OperateResult.Success)
            return;
        UIManager.Inst.ToastByID("ids_toast_gamefinish", ToastDelayType.ShortDelay);
        UIManager.Inst.HideBigLoading();
    }

    [HallMessageBody(Command.LowClientVersion, "too old for this")]
    void OnLowClientVersionNotice(LowClientVsersionResponse reply) => Toast(reply.Code);

    // Invitations

    [HallMessageBody(Command.JoinGame, "joining")]
    void OnJoinGameResponse(JoinGameResponse reply)
    {
        var isSuccess = reply.Result == OperateResult.Success;
        if (isSuccess)
        {
            EventManager.Inst.JoinGame.Invoke();
        }
        else
        {
            MatchLogic.Inst.WantsTable = false;
            if (reply.Code == ErrorCode.AccountBeFrozen)
            {
                ShowFrozen();
            }
            else
            {
                Toast(reply.Code);
                EventManager.Inst.AddFriendErroy.Invoke();
            }
            UIManager.Inst.DestoryUIForms(UIDataMgr.UIInvite, false);
        }
        EventManager.Inst.ClearInvited.Invoke(isSuccess);
    }

    [HallMessageBody(Command.InviteGame, "invited to a game")]
    void OnMessageInviteGameResponse(MessageInviteGameResponse reply)
    {
        if (reply.Result == OperateResult.Success)
            HallNet.Inst.OnMessageInviteGame(reply);
        else
            Toast(reply.Code);
    }

    [HallMessageBody(Command.TeamInvite, "invited to a team")]
    void OnTeamInviteResponse(TeamInviteResponse reply)
    {
        if (reply.Result != OperateResult.Success || reply.inviteIdx != PlayerData.Inst.id || reply.Player == null)
            return;
        if (ChatMsgManager.Inst.CanNotShowInvite(reply.Player.Idx) || !HallNet.Inst.CanShowInvite())
            return;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIInvite, InviteData.ToTeam(reply));
    }

    // Teams

    [HallMessageBody(Command.TeamStart, "team game found")]
    void OnTeamStartResponse(TeamStartResponse reply)
    {
        ChatRoom.RebroadcastLogic.Inst.GiveWay();
        UIManager.Inst.BringBack(UIDataMgr.UITeamMatch);
        UIDataMgr.UITeamMatch.Tell(TeamMatchOP.PLAYER_MATCHED, reply);
    }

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

    static void FollowTeam(TeamResponse reply)
    {
        GameData.Inst.Team = reply;
        switch ((TeamOp)reply.Op)
        {
            case TeamOp.Create:
                ShowTeam(reply);
                UIDataMgr.UITeamReady.Tell(TeamReadyOP.UPDATE_TEAM_MEMBERS, reply);
                EventManager.Inst.CreatTeam.Invoke(reply);
                break;
            case TeamOp.Dissolve or TeamOp.SendOut or TeamOp.Leave when reply.teamCode.Length == 0 && UIManager.Inst.IsCovered(UIDataMgr.UITeamReady):
                UIManager.Inst.CloseAlsoCovered(UIDataMgr.UITeamReady);
                // Whoever has gone to another table from his own team knows it.
                if ((TeamOp)reply.Op != TeamOp.Leave && !reply.Players.Exists(static player => player.teamCreator && player.Idx == PlayerData.Inst.id))
                    UIManager.Inst.ToastByID((TeamOp)reply.Op == TeamOp.SendOut ? "ids_toast_kickedroom" : "ids_toast_roomcanceled");
                break;
            case TeamOp.Dissolve:
                UIDataMgr.UITeamReady.Tell(TeamReadyOP.CANCEL_TEAM);
                break;
            case TeamOp.Join:
                if (!UIManager.Inst.ExistUI(UIDataMgr.UITeamReady))
                    ShowTeam(reply);
                UIDataMgr.UITeamReady.Tell(TeamReadyOP.UPDATE_TEAM_MEMBERS, reply);
                break;
            case TeamOp.Leave:
                UIDataMgr.UITeamReady.Tell(TeamMatchOP.LEAVETEAM, reply);
                break;
            case TeamOp.SendOut:
                UIDataMgr.UITeamReady.Tell(TeamReadyOP.UPDATE_TEAM_MEMBERS, reply);
                break;
            case TeamOp.SearchEnded:
                UIManager.Inst.CloseAlsoCovered(UIDataMgr.UITeamReady);
                UIManager.Inst.CloseAlsoCovered(UIDataMgr.UITeamMatch);
                Toast(ErrorCode.TeamMatchFailCanceled);
                break;
            case TeamOp.Search:
                if (!UIManager.Inst.ExistUI(UIDataMgr.UITeamReady))
                    ShowTeam(reply);
                UIDataMgr.UITeamReady.Tell(TeamReadyOP.START_TEAM_MATCH);
                break;
            case TeamOp.CancelSearch:
                if (reply.Code != ErrorCode.NoneErroe)
                    Toast(reply.Code);
                PlayHallMusic();
                UIManager.Inst.CloseAlsoCovered(UIDataMgr.UITeamMatch);
                break;
            case TeamOp.Quick when !UIManager.Inst.ExistUI(UIDataMgr.UITeamMatch) && !UIManager.Inst.IsCovered(UIDataMgr.UITeamMatch):
                UIManager.Inst.ShowUIForms(UIDataMgr.UITeamMatch, new TeamMatchData(reply, TeamMatchType.QUICK));
                break;
            case TeamOp.CancelQuick:
                PlayHallMusic();
                UIManager.Inst.CloseAlsoCovered(UIDataMgr.UITeamMatch);
                UIManager.Inst.CloseAlsoCovered(UIDataMgr.UITeamReady);
                break;
            case TeamOp.Quick or TeamOp.QuickProgress:
                UIDataMgr.UITeamMatch.Tell(TeamMatchOP.SETINFO, new TeamMatchData(reply, TeamMatchType.QUICK));
                break;
        }
    }

    /// <summary>Behind the page from which he is fetched, the team would still wait when there is none any more.</summary>
    static void ShowTeam(TeamResponse team)
    {
        if (UIManager.Inst.IsCovered(UIDataMgr.UITeamReady))
            UIManager.Inst.CloseAlsoCovered(UIDataMgr.UITeamReady);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITeamReady, team);
    }

    static void ReportTeamFailure(TeamResponse reply)
    {
        HallManager.m_inst.IsAuto = true;
        UIDataMgr.UITeamReady.Tell(TeamReadyOP.RESET);
        if ((TeamOp)reply.Op is TeamOp.Search or TeamOp.Quick && (UIManager.Inst.ExistUI(UIDataMgr.UITeamMatch) || UIManager.Inst.IsCovered(UIDataMgr.UITeamMatch)))
        {
            PlayHallMusic();
            UIManager.Inst.CloseAlsoCovered(UIDataMgr.UITeamMatch);
        }
        if (reply.customToast != null)
        {
            UIManager.Inst.MakeToast(reply.customToast, ToastDelayType.ShortDelay);
            return;
        }
        switch (reply.Code)
        {
            case ErrorCode.NoMoney:
                UIManager.Inst.AskToStore(MoneyType.GOLD);
                break;
            case ErrorCode.AccountBeFrozen:
                ShowFrozen();
                break;
            case ErrorCode.MatchGameFaildOuttime or ErrorCode.TeamMatchFailCanceled:
                ToastAndClose(reply.Code, UIDataMgr.UITeamMatch);
                break;
            case ErrorCode.TeamMatchFail:
                ToastAndClose(reply.Code, UIDataMgr.UITeamReady, UIDataMgr.UITeamMatch);
                break;
            case ErrorCode.TeamInviteFailTeamNull:
                ToastAndClose(reply.Code, UIDataMgr.UIFriendList, UIDataMgr.UITeamReady);
                break;
            case ErrorCode.TeamMatchFailNotExistTeam:
                ToastAndClose(reply.Code, UIDataMgr.UITeamReady);
                break;
            case ErrorCode.TeamMatchFailPunish:
                UIManager.Inst.ToastSocketError((int)reply.Code, ToastDelayType.MiddleDelay, TimeHelper.ConvertToString(reply.punishTime, true, "HH:mm"));
                break;
            default:
                Toast(reply.Code, ToastDelayType.MiddleDelay);
                break;
        }
    }

    static void ToastAndClose(ErrorCode code, params UIData[] windows)
    {
        Toast(code);
        foreach (var window in windows)
            UIManager.Inst.CloseAlsoCovered(window);
    }

    // Watching

    [HallMessageBody(Command.MatchWatch, "watching a game")]
    void OnMatchWatch(WatchGameResponse reply)
    {
        if (reply.Result != OperateResult.Success)
        {
            ReportNoWatch(reply);
            return;
        }
        var isShow = reply.watchGameType == WatchGameType.ChatRoom;
        if (isShow && !ChatRoom.RebroadcastLogic.Inst.CheckWatchGame(reply.Roomid))
            return;
        if (!isShow)
            ChatRoom.RebroadcastLogic.Inst.GiveWay();
        var game = LDGameManager.Inst;
        NetConfig.SettGameIP(reply.Host);
        game.RoomInfo.roomType = (ChessGame.RoomType)reply.gameType;
        game.RoomInfo.roomId = reply.Roomid;
        game.RoomInfo.SetGameMode(reply.isPrivate);
        game.TicketToken = reply.Token;
        game.WatchType = reply.watchGameType;
        if (isShow)
        {
            GameNet.Inst.StartConnect(reply.Host, reply.watchGameType);
            return;
        }

        if (reply.skinWatch == null)
        {
            EnterBoard(reply);
        }
        else
        {
            ThemeManager.Inst.PreloadWatchSkins(reply.skinWatch);
            Vorna.Timer.AddTimer(SkinTime, "watch", false, true).OnCompleted(() => EnterBoard(reply));
        }
        if (reply.watchGameType == WatchGameType.Friend)
            RevertManager.Inst.m_changeToSocial = true;
        else if (reply.watchGameType == WatchGameType.VipRoom)
            RevertManager.Inst.m_changeToVipRoom = true;
    }

    /// <summary>Unless he has followed an invitation or logged out meanwhile.</summary>
    static void EnterBoard(WatchGameResponse reply)
    {
        if (GameData.Inst.EnterWatch)
            SceneLoader.Inst.LoadLudo(() => GameNet.Inst.StartConnect(reply.Host, reply.watchGameType));
    }

    static void ReportNoWatch(WatchGameResponse reply)
    {
        // The room shows another game by now.
        if (reply.watchGameType == WatchGameType.ChatRoom && !ChatRoom.RebroadcastLogic.Inst.CheckWatchGame(reply.Roomid))
            return;
        UIManager.Inst.HideBigLoading();
        GameData.Inst.EnterWatch = false;
        LDGameManager.Inst.WatchType = WatchGameType.WatchGameTypeNone;
        if (reply.Code == ErrorCode.AccountBeFrozen)
            ShowFrozen();
        else
            Toast(reply.Code);
        if (reply.watchGameType != WatchGameType.ChatRoom)
            return;
        EventManager.Invoke(EventEnum.PelmarStopLoading);
        EventManager.Invoke(EventEnum.NoGameLive);
        ChatRoom.RebroadcastLogic.Inst.ClearData();
    }

    // Notices

    [HallMessageBody(MessageTypeV2.QuitGamePunishTimeToast, "punished for leaving")]
    void OnQuitGamePunish(QuitGamePunishTimeToastResponse reply)
    {
        EventManager.Inst.GamePunishedRes.Invoke(reply.punishEndTime);
        UIManager.Inst.ToastByID("leave_game_punished", ToastDelayType.ShortDelay, TimeHelper.ConvertTimeStampToTimeSpan(reply.punishEndTime, "00:00", false));
    }

    [HallMessageBody(MessageTypeV2.CustomToast, "words of the server")]
    void OnCustomToastRes(GameHall.CustomToastResponse reply)
    {
        if (string.IsNullOrEmpty(reply.customToast) || JsonNode.Parse(reply.customToast) is not JsonArray texts)
            return;
        var own = texts.OfType<JsonObject>().FirstOrDefault(text =>
            text.ContainsKey("Content") && int.TryParse(text["LanguageId"]?.ToString(), out var language) && language == LanguageManager.Inst.LangID);
        if (own != null)
            UIManager.Inst.MakeToast(own["Content"]?.ToString() ?? "", ToastDelayType.ShortDelay);
    }

    /// <summary>Only whoever has typed a number reads of one.</summary>
    static void Toast(ErrorCode code, ToastDelayType time = ToastDelayType.ShortDelay) => UIManager.Inst.ToastSocketError(code switch
    {
        ErrorCode.JoinGameWrongId when !UIManager.Inst.ExistUI(UIDataMgr.UIAddFriend) => ErrorCode.ViproomJoinFailNoRoom,
        ErrorCode.TeamJoinFailNotExistTeam when !UIManager.Inst.ExistUI(UIDataMgr.UIAddFriend) => ErrorCode.TeamMatchFailNotExistTeam,
        _ => code,
    }, time);

    static void ShowFrozen() => UIManager.Inst.ShowUIForms(UIDataMgr.UIMsgBox,
        new MsgBoxInfo { MsgBoxType = MsgBoxType.OK, MsgValueFrom = MsgValueFrom.Toast, TextValue = "ids_toast_account_frozen" });

    static void PlayHallMusic() => MusicManager.Inst.PlayMusic(SoundDefine.HallBg);
}
