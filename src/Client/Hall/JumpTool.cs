using GameHall;

namespace Vorna;

/// <summary>Takes the player to the place where a task can be done.</summary>
public static class JumpTool
{
    /// <summary>When something on the way fails, the player is told.</summary>
    public static void Jump(ActionCondition condition)
    {
        try
        {
            Go(condition);
        }
        catch (Exception x)
        {
            Debuger.LogException(x);
            UIManager.Inst.ToastErrorByID("500");
        }
    }

    static void Go(ActionCondition condition)
    {
        var windows = UIManager.Inst;
        var isInRoom = windows.ExistUI(UIDataMgr.UIChatRoom);
        if (isInRoom && condition is not (ActionCondition.AChatroomSendGift or ActionCondition.AChatroomOnMicrophone or ActionCondition.ARewardTicket))
            LeaveScreenOfRoom();
        windows.CloseUIForms(UIDataMgr.UIChatRoomWaterfall);
        switch (condition)
        {
            case ActionCondition.ATotalLogin:
                JumpToMain(MainType.BATTLE);
                break;
            case ActionCondition.AAddNFriend:
                JumpToMain(MainType.SOCIAL);
                break;
            case ActionCondition.AChatroomSendGift or ActionCondition.AChatroomOnMicrophone:
                if (!isInRoom)
                    JumpToMain(MainType.CHAT);
                break;
            case ActionCondition.AEnterChatroom:
                JumpToCRHall();
                break;
            case ActionCondition.AChargeTotal:
                windows.ShowUIForms(UIDataMgr.UIStoreNew, null);
                break;
            case ActionCondition.ASkinCollect:
                windows.ShowUIForms(UIDataMgr.UIGameTheme, null);
                break;
            case ActionCondition.AOpenSkinbox or ActionCondition.AOpenSkinboxGold or ActionCondition.AOpenSkinboxDiamond:
                windows.ShowUIForms(UIDataMgr.UISkinBoxNew);
                break;
            case ActionCondition.APlayBingo or ActionCondition.AWinBingo or ActionCondition.ABingoNum:
                GoBingoSelectMode();
                break;
            case ActionCondition.ABindAccount:
                windows.CloseUIForms(UIDataMgr.UIWebAct);
                GuestWish.Inst.AskToLink(GuestWish.Anything);
                break;
            case ActionCondition.ARewardTicket:
                windows.CloseUIForms(UIDataMgr.UIWebAct);
                windows.ShowUIForms(UIDataMgr.UIGameVoucher);
                break;
            default:
                if (TableOf(condition) is var (mode, type, selection))
                    GoSelectLudoPublic(mode, type, selection);
                break;
        }
    }

    /// <summary>The room goes on small, and waits for whoever goes to a table. One that he has found in the feed ends with that.</summary>
    static void LeaveScreenOfRoom()
    {
        if (UIManager.Inst.IsCovered(UIDataMgr.UIChatRoomWaterfall))
            ChatRoom.UIHelper.ExitChatRoom(false, true, true, true, ChatRoom.LeaveRoomReason.Other);
        else
            ChatRoom.UIHelper.MinifyChatRoom();
    }

    static (GameMode, GameType, SelectLudoType)? TableOf(ActionCondition condition) => condition switch
    {
        ActionCondition.ALudoWinClassic2 or ActionCondition.ALudoWinMoney_ or ActionCondition.ALudoKillChess or ActionCondition.ALudoArriveChess
            or ActionCondition.ALudoUndo or ActionCondition.ALudoWin or ActionCondition.ALudoTotalRound or ActionCondition.AGameTotalRound or ActionCondition.ALudoThreeSix
            or ActionCondition.AWinClassic or ActionCondition.APlayClassic or ActionCondition.AThrowDouble or ActionCondition.AWin2player or ActionCondition.AShare
            or ActionCondition.APlayerProp => (GameMode.PELMARI_1v1, GameType.Normal, SelectLudoType.PUBLIC),
        ActionCondition.ALudoWinClassic4 or ActionCondition.AWin4player => (GameMode.PELMARI_4P, GameType.Normal, SelectLudoType.PUBLIC),
        ActionCondition.ALudoWinMaster4 => (GameMode.PELMARI_4P, GameType.Master, SelectLudoType.PUBLIC),
        ActionCondition.APlaySpanish or ActionCondition.AWinSpanish => (GameMode.PELMARI_1v1, GameType.Master, SelectLudoType.PUBLIC),
        ActionCondition.AWinTeam or ActionCondition.APlayTeam => (GameMode.PELMARI_TEAM, GameType.Normal, SelectLudoType.TEAMUP),
        ActionCondition.APlayTeamWithSpanish => (GameMode.PELMARI_TEAM, GameType.Master, SelectLudoType.TEAMUP),
        ActionCondition.APlayTeamWithQuick => (GameMode.PELMARI_TEAM, GameType.Quick, SelectLudoType.TEAMUP),
        ActionCondition.AWin2Quick or ActionCondition.AWinQuick or ActionCondition.APlayQuick => (GameMode.PELMARI_1v1, GameType.Quick, SelectLudoType.PUBLIC),
        ActionCondition.AWin4Quick => (GameMode.PELMARI_4P, GameType.Quick, SelectLudoType.PUBLIC),
        ActionCondition.APlayProp or ActionCondition.AWinProp or ActionCondition.ALudoGetRocket => (GameMode.PELMARI_1v1, GameType.Prop, SelectLudoType.PUBLIC),
        ActionCondition.APlayRacing or ActionCondition.AWinRacing => (GameMode.PELMARI_1v1, GameType.Gank, SelectLudoType.PUBLIC),
        _ => null,
    };

    /// <summary>The hall would lie over the table at which his friends wait, and nothing would lead back.</summary>
    public static void JumpToMain(MainType mainType)
    {
        if (!UIManager.Inst.StaysWithFriends())
            UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, mainType);
    }

    /// <summary>To the player's own rooms.</summary>
    public static void JumpToCRHall()
    {
        JumpToMain(MainType.CHAT);
        // The page settles on its first tab when it is made.
        RoutineManager.WaitForSeconds(0.05f, static () => EventManager.Inst.JumpHallTab.Invoke(HallRoomTab.MINE));
    }

    /// <summary>Where one's own room is, or can be opened.</summary>
    public static void JumpToOwnRoom()
    {
        GameHallData.currentRoomTab = HallRoomTab.MINE;
        JumpToCRHall();
    }

    public static void GoSelectLudoPublic(GameMode gameMode, GameType gameType, SelectLudoType selectLudoType) =>
        UIManager.Inst.ShowUIForms(UIDataMgr.UISelectLudoPublic, new SelectLudoData(true, 2, 0, gameMode, 0, 0, gameType, selectLudoType));

    public static void GoBingoSelectMode() => UIManager.Inst.ShowUIForms(UIDataMgr.UIBingoMatching);
}
