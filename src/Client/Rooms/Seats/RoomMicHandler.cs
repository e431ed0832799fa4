using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;

namespace VornaRoom.Net.Message.Handle;

/// <summary>What happens on the seats.</summary>
public sealed class RoomMicHandler : IBaseHandler
{
    const int NeedsCastle = 1113;

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    static RoomData Room => RoomLogic.Inst.LogicData;

    // The player's own seat

    [RoomMessageBody(Pck.RoomMicUp)]
    void OnMicUp(MicUpRes res)
    {
        if (RoomCameraHandler.Explain(res.Conds) || (Code)res.Code == Code.Fail || !RoomToast.IsDone(res.Code) || Room.userModel.Value is not { } me)
            return;
        Seats.OnMicUp(me.ToUserMicModel(res.micOrder));
        RoomMicLogic.ShowOnStage(res.micOrder);
    }

    [RoomAnswer(Pck.RoomMicDown)]
    void OnMicDown(MicDownRes res) => Seats.OnMicDown();

    [RoomMessageBody(Pck.RoomMicChangePos)]
    void OnChangeMicPos(ChangeMicOrderRes res)
    {
        if (RoomCameraHandler.Explain(res.Conds) || !RoomToast.IsDone(res.Code))
            return;
        Seats.OnChangeMicPos(res.newOrder);
        RoomMicLogic.ShowOnStage(res.newOrder);
    }

    [RoomMessageBody(Pck.RoomMicUnlockUp)]
    void OnMicUnlockAndUp(MicUnlockAndUpRes res)
    {
        if (RoomCameraHandler.Explain(res.Conds) || !RoomToast.IsDone(res.Code) || Room.userModel.Value is not { } me)
            return;
        Seats.OnMicUnLock(res.micOrder);
        Seats.OnMicUp(me.ToUserMicModel(res.micOrder));
        RoomMicLogic.ShowOnStage(res.micOrder);
    }

    [RoomMessageBody(Pck.RoomNoticeMicKick)]
    void OnNoticeKickMic(NoticeKickMic notice) => Seats.OnNoticeKickMic(notice);

    [RoomMessageBody(Pck.RoomMicMute)]
    void OnMicMute(MicMuteRes res)
    {
        if (res.Code == (int)Code.Succ && Seats.GetMyUserModel() is { } me)
            ShowMute(me, res.Mute);
    }

    [RoomMessageBody(Pck.RoomNoticMicInvite)]
    void OnNoticeMicInvite(NoticeInviteMicUp notice)
    {
        if (Room.userModel.Value == null)
            return;
        UIManager.Inst.WhenNotFillingIn(Room.WhileHere(() =>
        {
            if (Seats.isMeInMic.Value)
                return;
            // They would lie over the question.
            UIManager.Inst.DestoryUIForms(UIDataMgr.UIH5RulePopUp);
            UIManager.Inst.CloseUIForms(UIDataMgr.UIQuickChat);
            UIHelper.ShowUINormalSelect("cr_beemicinvite", Room.WhileHere(SitDown), null, MsgValueFrom.Toast, parameters: notice.User.Name);
        }));

        // Somebody else may have been called there too.
        void SitDown()
        {
            if (notice.micOrder >= 0 && Seats.GetUserModelByMic(notice.micOrder) == null)
                RoomMicLogic.RequestMicUp(notice.User.Userid, notice.micOrder);
            else if (Seats.GetAvailableMic().OrderBy(MicOperateHelper.isVideoUp).ToArray() is [var free, ..])
                RoomMicLogic.RequestMicUp(notice.User.Userid, free);
            else
                RoomToast.ShowRoomToast((int)Code.MicOver);
        }
    }

    // The others

    [RoomMessageBody(Pck.RoomNoticeMicUp)]
    void OnNoticeMicUp(NoticeUserMicUp notice) => Seats.OnNoticeMicUp(notice.micUser);

    [RoomMessageBody(Pck.RoomNoticeMicDown)]
    void OnNoticeMicDown(NoticeUserMicDown notice) => Seats.OnNoticeMicDown(notice.User.Userid);

    [RoomMessageBody(Pck.RoomNoticeMicChangePos)]
    void OnNoticeChangeMicOrder(NoticeChangeMicOrder notice) => Seats.OnNoticeChangeMicOrder(notice);

    [RoomMessageBody(Pck.RoomNoticeMicUnlockUp)]
    void OnNoticeMicUnlockAndUp(NotifyMicUnlockAndUp notice)
    {
        Seats.OnMicUnLock(notice.micUser.micOrder);
        Seats.OnNoticeMicUp(notice.micUser);
    }

    [RoomMessageBody(Pck.RoomNotifyMicMute)]
    void OnNotifyMicMute(NotifyMicMute notice)
    {
        if (Seats.GetUserModelByUid(notice.UserId) is { } user)
            ShowMute(user, notice.Mute);
    }

    static void ShowMute(ClientUserMicModel user, bool isMute)
    {
        user.MicMute = isMute;
        RoomViewHelper.GetRoomDataView()?.RefreshVideoView();
        EventManager.Inst.MicrophoneSwitched.Invoke(user.GetUserId());
    }

    // Those who run the room

    [RoomAnswer(Pck.RoomMicInvite)]
    void OnMicInvite(InviteMicRes res) => UIHelper.Toast("cr_inviteseatsent");

    [RoomAnswer(Pck.RoomMicKick)]
    void OnKickMic(KickMicRes res) => Seats.OnNoticeMicDown(res.Userid);

    [RoomMessageBody(Pck.RoomMicLock)]
    void OnMicLock(MicLockRes res)
    {
        if (res.Code == NeedsCastle && RoomLogic.Inst.LogicData.IsOwn)
            ShowCastle();
        else if (res.Code == NeedsCastle)
            UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationData("knight_tips1"));
        else if (RoomToast.IsDone(res.Code))
            Seats.OnMicLock(res.micOrder);
    }

    /// <summary>A better room can lock more seats. Only its owner can have one: what somebody else buys there is for his own room.</summary>
    static void ShowCastle() => UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips1, new YesAndNoData
    {
        title = LocalizationManager.GetLocalizationData("note"),
        content = LocalizationManager.GetLocalizationData("knight_tips1"),
        yes = LocalizationManager.GetLocalizationData("view"),
        OnYes = static () =>
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomUpgradeKnight);
            return true;
        },
    });

    [RoomMessageBody(Pck.RoomNoticeMicLock)]
    void OnNoticeMicLock(NoticeMicLocked notice) => Seats.OnMicLock(notice.micOrder);

    [RoomAnswer(Pck.RoomMicUnlock)]
    void OnMicUnLock(MicUnLockRes res) => Seats.OnMicUnLock(res.micOrder);

    [RoomMessageBody(Pck.RoomNoticeMicUnlock)]
    void OnNoticeMicUnLock(NoticeMicUnLocked notice) => Seats.OnMicUnLock(notice.micOrder);

    [RoomMessageBody(Pck.RoomMicAllow)]
    void OnMicAllow(MicAllowAllLiveRes res)
    {
        if (RoomToast.IsDone(res.Code))
            Seats.OnMicAllow(res.Allow);
        EventManager.Inst.OnCrTagEdit.Invoke(res.Code == (int)Code.Succ);
    }

    [RoomMessageBody(Pck.RoomNoticeMicAllow)]
    void OnNoticeMicAllow(NoticeMicAllowAllLive notice) => Seats.OnMicAllow(notice.Allow);

    [RoomAnswer(Pck.RoomMicFofbidden)]
    void OnMicForbidden(UserMicForbiddenRes res) => Seats.OnMicForbidden(res.userId, res.Enable);

    [RoomMessageBody(Pck.RoomNoticeMicFofbidden)]
    void OnNoticeUserMicForbidden(NotifyUserMicForbidden notice) => Seats.OnMicForbidden(notice.userId, notice.Enable);

    [RoomMessageBody(Pck.ROOMMICSwap)]
    void RoomMicSwap(SwapMicOrderRes res)
    {
        RoomToast.IsDone(res.Code);
        Seats.ConfirmSwap();
    }

    [RoomMessageBody(Pck.ROOMMICNOTIFYSwap)]
    void RoomMicSwapNotify(NotifySwapMicOrder notice) => RoomMicData.OnSwapMicIdxNotify(notice);

    /// <summary>How the seats really are. The server hears what was wrong here, unless it knows why.</summary>
    [RoomMessageBody(Pck.ROOMNOTICEMicStat)]
    void NOTIFY_MIC_STATE(NotifyMicStat notice)
    {
        if (notice.roomId != Room.roomId)
            return;
        var report = new ReportExceptMicReq { Mics = [.. Seats.Reconcile(notice.micLists, notice.micLockedLists)] };
        if (!notice.Mute && report.Mics.Count > 0)
            RoomNet.Inst.SendMsg(Pck.ROOMREPORTExceptMic, report);
    }
}
