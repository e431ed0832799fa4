using GameHall;

namespace Vorna;

public sealed partial class HallNet
{
    /// <summary>Whether he can be called away. Whoever has said yes on a line that broke is still awaited then.</summary>
    public bool CanShowInvite()
    {
        var (windows, hall) = (UIManager.Inst, HallData.Inst);
        return !SceneLoader.Inst.IsInCurrentScene(SceneStateType.LUDO)
            && !windows.ExistUIs(UIKind.Undisturbed)
            && !windows.IsAt(UIDataMgr.UIBingo) && !windows.IsWithFriends
            && !windows.ExistUIInScene(UIDataMgr.UIChatRoom)
            && !(windows.ExistUI(UIDataMgr.UIChatRoomWaterfall) && ChatRoom.RoomLogic.Inst.LogicData.CurrentPhase == ChatRoom.RoomPhaseEnum.Entered)
            && !(hall.myVipRoomInfo != null && windows.IsAt(UIDataMgr.UIVipRoom))
            && !(hall.myVipBingoRoomInfo != null && windows.IsAt(UIDataMgr.UIVipBingoRoom))
            && !(windows.ExistUI(UIDataMgr.UIMain) && hall.mainTab == MainType.CHAT);
    }

    /// <summary>The players of a VIP table go to their game.</summary>
    public static void StartVipGameConnect(VipRoomStartResponse res)
    {
        var game = LDGameManager.Inst;
        game.TicketToken = res.Token;
        if (res is { isPrivate: LDRoomInfo.VipMode, gameType: GameType.Bingo })
        {
            BingoLogic.Inst.StartBingoGame(res.Roomid, res.Token, res.serverId);
            return;
        }
        if (res.isPrivate is LDRoomInfo.VipMode or LDRoomInfo.VipTeamMode)
            game.RoomInfo.VipMatchType = res.isPrivate == LDRoomInfo.VipMode ? VIPMatchType.VIPNORMAL : VIPMatchType.VIPTEAM;
        (game.RoomInfo.roomId, game.RoomInfo.roomType) = (res.Roomid, (ChessGame.RoomType)res.gameType);
        UIManager.Inst.ShowBigLoading(0, false);
        GameNet.Inst.StartConnect(res.Host);
    }

    /// <summary>He has no box or page open, and taps and writes nothing.</summary>
    static bool IsAtLeisure => UIManager.Inst is { IsHallIdle: true, HasOpenedPopup: false } && TutorialController.HasTime && !TutorialController.Inst.InTheTutorial;

    /// <summary>One that comes during a game waits for the main screen, and one that is in no hurry until nothing else wants him.</summary>
    public void OnMessageInviteGame(MessageInviteGameResponse res)
    {
        if (!SceneLoader.Inst.IsInCurrentScene(SceneStateType.MAIN))
        {
            if (res.inviteIdx == OwnId)
                GameData.Inst.inviteResponse = res;
            return;
        }
        // One that can wait comes from nobody who writes it down, too.
        if (!res.canWait && res.Player is { } host && ChatMsgManager.Inst.CanNotShowInvite(host.Idx))
            return;
        if (res is { canWait: true } && res.inviteIdx == OwnId && !IsAtLeisure)
        {
            GameData.Inst.inviteResponse = res;
            After(1, ShowWaitingInvite);
            return;
        }
        // One that waits still comes after one that doesn't.
        if (res.canWait || GameData.Inst.inviteResponse is not { canWait: true })
            GameData.Inst.inviteResponse = null;
        if (res.inviteIdx == OwnId && CanShowInvite())
            UIManager.Inst.ShowUIForms(UIDataMgr.UIInvite,
                new InviteData(res.Roomid, res.Player, null, (GameID)res.gameId, res.gameType, InviteType.NORMAL, "", null, 0) { gamePay = res.gamePay });
    }

    void ShowWaitingInvite()
    {
        if (GameData.Inst.inviteResponse is { } invitation)
            OnMessageInviteGame(invitation);
    }
}
