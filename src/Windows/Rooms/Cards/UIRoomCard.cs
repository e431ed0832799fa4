using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>A card that comes up from below over the room, which it darkens.</summary>
public abstract class UIRoomCard : MovePopup
{
    protected static RoomData Room => RoomLogic.Inst.LogicData;

    protected static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    protected static VideoFactoryData Voice => VideoFactory.Inst.LogicData;

    /// <summary>The seat that the card is about stands out of the dark.</summary>
    protected void LightUp(SeatPlayer seat, int mic)
    {
        var place = UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)?.Node.GetComponentsInChildren<SeatPlayer>().FirstOrDefault(other => other.Mic == mic);
        seat.Node.SetActive(place != null);
        if (place == null)
            return;
        seat.Show(mic);
        (seat.IsSmall, seat.Node.WorldScale) = (place.IsSmall, place.Node.WorldScale);
        seat.Node.Position = place.Node.Position;
    }
}

/// <summary>A free or locked seat, for those who run the room.</summary>
public sealed class UIRoomOwnerCard : UIRoomCard, IOpensWith<int>
{
    [Bind] readonly Text title = null!;
    [Bind] readonly Text state = null!;
    [Bind] readonly SeatPlayer lit = null!;
    [Bind] readonly Button btn_seat = null!;
    [Bind] readonly Button btn_switchSeat = null!;
    [Bind] readonly Button btn_lockSeat = null!;
    [Bind] readonly Button btn_unLockSeat = null!;
    [Bind] readonly Button btn_inviteSeat = null!;

    public int targetMic { get; set; } = -1;

    protected override void InitComponent()
    {
        Bind(btn_seat, TakeSeat);
        Bind(btn_switchSeat, () => RoomMicLogic.RequestChangeMicOrder(targetMic));
        Bind(btn_lockSeat, () => RoomMicLogic.RequestMicLock(targetMic));
        Bind(btn_unLockSeat, () => RoomMicLogic.RequestMicUnLocked(targetMic));
        Bind(btn_inviteSeat, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIInviteSeat, targetMic));
        foreach (var button in (Button[])[btn_seat, btn_switchSeat, btn_lockSeat, btn_unLockSeat, btn_inviteSeat])
            Bind(button, OnCloseBtnDown);
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnMicUp, OnMicUp);
        Hear(EventManager.Inst.RoomRoleChanged, OnCloseBtnDown);
        Hear(Seats.micLockedList, _ => OnLocks());
    }

    /// <summary>To lock it and to open it lie in the same place.</summary>
    void OnLocks()
    {
        var wasLocked = btn_unLockSeat.Node.ActiveSelf;
        Refresh();
        if (btn_unLockSeat.Node.ActiveSelf != wasLocked)
            Surprise.Note((wasLocked ? btn_lockSeat : btn_unLockSeat).Node);
    }

    /// <summary>Somebody else was faster.</summary>
    void OnMicUp(ClientUserMicModel user)
    {
        if (user.GetMicOrder() == targetMic)
            OnCloseBtnDown();
    }

    public void Display(int arg)
    {
        targetMic = arg;
        Refresh();
    }

    public void Refresh()
    {
        LightUp(lit, targetMic);
        var status = Seats.GetSeatStatus(targetMic);
        var isSeated = Seats.GetMyUserModel() != null;
        var isLocked = status == RoomEnum.SeatStatus.Locked;
        var mayLock = Room.userModel.Value?.GetUserRole() != RoomEnum.UserRoleEnum.Admin || Room.adminMicManage.Value;
        title.Content = Say("room_seat", targetMic + 1);
        state.Key = isLocked ? "ids_ui_room_locked" : "ids_ui_seat_free";
        var isTaken = status == RoomEnum.SeatStatus.OnMic;
        btn_seat.Node.SetActive(!isTaken && !isSeated);
        btn_switchSeat.Node.SetActive(!isTaken && isSeated);
        btn_lockSeat.Node.SetActive(!isTaken && mayLock && !isLocked);
        btn_unLockSeat.Node.SetActive(!isTaken && mayLock && isLocked);
        btn_inviteSeat.Node.SetActive(!isTaken);
    }

    void TakeSeat()
    {
        switch (Seats.GetSeatStatus(targetMic))
        {
            case RoomEnum.SeatStatus.Locked:
                RoomMicLogic.RequestMicUnLockAndUp(targetMic);
                break;
            case RoomEnum.SeatStatus.OnMic:
                RoomToast.ShowRoomToast((int)Enums.Code.MicHolded);
                break;
            default:
                RoomMicLogic.RequestMicUp(0, targetMic);
                break;
        }
    }
}

/// <summary>What the player can do on his own seat.</summary>
public sealed class UIRoomMineCard : UIRoomCard, IOpensWith<ClientUserMicModel?>
{
    [Bind] readonly Text score = null!;
    [Bind] readonly SeatPlayer lit = null!;
    [Bind] readonly Button btn_Card = null!;
    [Bind] readonly Button btn_LeaveMic = null!;
    [Bind] readonly Button btn_MuteMic = null!;
    [Bind] readonly Button btn_OpenMic = null!;
    [Bind] readonly Button btn_MuteVideo = null!;
    [Bind] readonly Button btn_OpenVideo = null!;
    [Bind] readonly Button btn_FlipVideo = null!;
    [Bind("btn_FlipVideo/note")] readonly Text flipNote = null!;
    [Bind] readonly Button btn_ClearGiftScore = null!;

    ClientUserMicModel? clientUserMicModel;

    protected override void InitComponent()
    {
        Bind(btn_Card, ShowCard);
        Bind(btn_LeaveMic, () =>
        {
            RoomMicLogic.RequestMicDown();
            OnCloseBtnDown();
        });
        Bind(btn_MuteMic, () => SwitchMicrophone(false));
        Bind(btn_OpenMic, () => SwitchMicrophone(true));
        Bind(btn_MuteVideo, static () => RoomMicLogic.RequestChangeMicVideo(false));
        Bind(btn_OpenVideo, static () => RoomMicLogic.RequestChangeMicVideo(true));
        Bind(btn_FlipVideo, VideoFactory.Inst.SwitchCamera);
        Bind(btn_ClearGiftScore, () => GiftScoreQuestion.Ask(clientUserMicModel!, isOwn: true));
    }

    protected override void RegisterEvents()
    {
        Hear(Voice.myAudioEnable, RefreshAudioBtn);
        Hear(Voice.myAudioForbidden, RefreshAudioBtn);
        Hear(Voice.myVideoEnable, OnCameraSwitched);
        Hear(Seats.m_roomMicType, OnRoomKind);
        Hear(EventManager.Inst.UpdateGiftScore, ShowScore);
        Hear(EventManager.Inst.OnMicDown, OnMicDown);
    }

    public void Display(ClientUserMicModel? arg)
    {
        clientUserMicModel = arg ?? Seats.GetMyUserModel();
        ShowScore();
        RefreshAudioBtn(false);
        RefreshVideoBtn(Voice.myVideoEnable.Value);
        LightUp(lit, clientUserMicModel?.GetMicOrder() ?? -1);
    }

    void ShowScore() => score.Content = $"{clientUserMicModel?.GiftScore ?? 0:N0}";

    /// <summary>He sits there no longer.</summary>
    void OnMicDown(int mic, long userId)
    {
        if (userId == PlayerData.Inst.id)
            OnCloseBtnDown();
    }

    void ShowCard()
    {
        OnCloseBtnDown();
        if (Room.userModel.Value is { } me)
            MicOperateHelper.PlayerCard(me, PermissionHelper.KickPermission.None);
    }

    void SwitchMicrophone(bool isOn)
    {
        if (isOn && Seats.GetMyUserModel()?.GetMicForbidden() == true)
        {
            UIHelper.Toast("cr_beenmicoff");
            return;
        }
        VideoFactory.Inst.MuteLocalAudio(!isOn, false);
        RoomMicLogic.MuteSelfMic(!isOn);
    }

    void RefreshAudioBtn(bool value)
    {
        var isForbidden = Seats.GetMyUserModel()?.GetMicForbidden() == true;
        btn_MuteMic.Node.SetActive(!isForbidden && Voice.myAudioEnable.Value);
        btn_OpenMic.Node.SetActive(!btn_MuteMic.Node.ActiveSelf);
        RefreshButtonEnable(btn_OpenMic, !isForbidden);
    }

    void OnCameraSwitched(bool isOn)
    {
        RefreshVideoBtn(isOn);
        lit.Show(lit.Mic);
    }

    void OnRoomKind(RoomMicType kind) => RefreshVideoBtn(Voice.myVideoEnable.Value);

    /// <summary>Cameras are for rooms with pictures.</summary>
    void RefreshVideoBtn(bool isOn)
    {
        var hasCameras = RoomLogic.IsVideoMode();
        btn_OpenVideo.Node.SetActive(hasCameras && !isOn);
        btn_MuteVideo.Node.SetActive(hasCameras && isOn);
        btn_FlipVideo.Node.SetActive(hasCameras);
        flipNote.Key = isOn ? "ids_ui_seat_flip_on" : "ids_ui_seat_flip_note";
        RefreshButtonEnable(btn_FlipVideo, isOn);
    }

    static void RefreshButtonEnable(Button btn, bool flag)
    {
        btn.Interactable = flag;
        btn.GetComponent<Image>()!.Style = flag ? "card" : "card off";
        foreach (var part in btn.Node.Children)
            part.GetOrAddComponent<AlphaGroup>().Alpha = flag ? 1 : 0.5f;
    }
}

/// <summary>Asks before hearts begin again at none.</summary>
static class GiftScoreQuestion
{
    const int MostShown = 9_999_999;

    public static void Ask(IUserModel user, bool isOwn)
    {
        var score = user is ClientUserMicModel seated ? seated.GiftScore : ((ClientUserModel)user).GiftScore;
        var sum = score > MostShown ? $"{MostShown:N0}+" : $"{score:N0}";
        UIHelper.ShowUINormalSelect(isOwn ? "clear_own_hearts" : "clear_hearts", () => RoomLogic.ClearGiftScore(user.GetUserId()), null, MsgValueFrom.Toast,
            parameters: isOwn ? [sum] : [sum, user.GetName() ?? ""]);
    }
}
