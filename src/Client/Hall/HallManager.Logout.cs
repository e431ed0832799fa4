using ChatRoom;

namespace Vorna;

// The way back to the start screen. The order matters: each step still needs what the later ones take away.
public sealed partial class HallManager
{
    /// <summary>Leaves the account. When the server has ended the session the login stays stored, and the start screen says so.</summary>
    public void LogOut(bool showfeedbackTips, Action? act = null, Action? afterDeletion = null)
    {
        HallNet.Inst.ClearData();
        Game.GameHallMgr.Inst?.UnInit();
        ThemeManager.Inst.ClearThemeData();
        GuideManager.Inst.Forget();
        SceneLoader.Inst.LoadLoginState();
        PlayerData.Inst.IsLogined = false;
        GameData.Inst.EnterWatch = false;

        BingoLogic.Inst.DisConnect();
        HallNet.Inst.DisConnect(1);
        HallNet.Inst.JoinRequestNum = 0;
        GameData.Inst.SegRankResponse = null;
        if (!showfeedbackTips)
            PlayerPrefs.DeleteKey(PPDefine.UserLoginInfo);

        UIManager.Inst.HideBigLoading();
        UIManager.Inst.DropNotices();
        UIManager.Inst.DestroyAll(true, false);
        SceneLoader.Inst.UnusedAssets(true);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStart.With(afterDeletion), act);

        PlayerData.Inst.RevertPlayerInfos();
        // The start screen stands there for whoever comes next.
        (HallData.Inst.dailyTaskList, HallData.Inst.levelTaskList, HallData.Inst.taskArriveDetail) = ([], [], null);
        MusicManager.Inst.StopPlayMusic();
        ChatMsgManager.Inst.ClearShowedMsg();
        UIHelper.ExitChatRoom(false, false, true, false, LeaveRoomReason.Other);
        RoomNet.Inst.Disconnet();
        FirebaseUtils.Clear();
        if (showfeedbackTips)
            UIDataMgr.UIStart.Tell(StartOP.SHOWTIP);
    }
}
