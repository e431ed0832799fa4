using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>The seats of the room: who sits where, which are locked, and which one is being moved.</summary>
public sealed partial class RoomMicData
{
    public const int NoSeat = ClientUserModel.NoSeat;
    const int checkTimeOffset = 10;

    static readonly (int From, int To) noSwap = (NoSeat, NoSeat);

    readonly Dictionary<long, DateTimeOffset> micOnSeatTimeList = [];
    readonly Dictionary<long, int> dicUserGiftScore = [];

    /// <summary>The player has sent a moving picture a moment ago.</summary>
    public bool isMeUseEmoji;

    public double meUseEmojiTime;
    (int From, int To) swap = noSwap;

    /// <summary>Who sits on which seat. Only taken seats are in it.</summary>
    public readonly BindProperty<Dictionary<int, ClientUserMicModel>> micList = new() { SilentValue = [] };

    public readonly BindProperty<IReadOnlyList<int>> micLockedList = new() { SilentValue = [] };

    /// <summary>The player himself sits.</summary>
    public readonly BindProperty<bool> isMeInMic = new();

    public readonly BindProperty<RoomMicType> m_roomMicType = new() { SilentValue = RoomMicType.MicNum8 };

    Dictionary<int, ClientUserMicModel> Taken => micList.Value!;

    IReadOnlyList<int> Locked => micLockedList.Value!;

    static RoomData Room => RoomLogic.Inst.LogicData;

    static RoomSellingPoints? Reports => Room.roomSellingPoints.Value;

    static IRoomMicView? View => RoomViewHelper.GetRoomMicView();

    // Who sits where

    public ClientUserMicModel? GetMyUserModel() => GetUserModelByUid(PlayerData.Inst.id);

    public ClientUserMicModel? GetUserModelByMic(int mic) => Taken.GetValueOrDefault(mic);

    public ClientUserMicModel? GetUserModelByUid(long uid) => Taken.Values.FirstOrDefault(user => user.GetUserId() == uid);

    public bool IsMicLocked(int mic) => Locked.Contains(mic);

    public int GetLockedSeatCnt() => Locked.Count;

    public SeatStatus GetSeatStatus(int mic) =>
        Taken.ContainsKey(mic) ? SeatStatus.OnMic : IsMicLocked(mic) ? SeatStatus.Locked : SeatStatus.Empty;

    public RoomMicType GetCurRoomMicType() => Room.roomModel.Value?.GetRoomMode() ?? m_roomMicType.Value;

    public int GetRoomMicNum() => SeatsOf(GetCurRoomMicType());

    public static int SeatsOf(RoomMicType type) => type switch
    {
        RoomMicType.MicNum8 or RoomMicType.Rebroadcast or RoomMicType.Recreation => 8,
        RoomMicType.Eleven => 11,
        _ => 6,
    };

    /// <summary>Where somebody can sit down.</summary>
    public List<int> GetAvailableMic() => [.. Enumerable.Range(0, GetRoomMicNum()).Where(mic => GetSeatStatus(mic) == SeatStatus.Empty)];

    /// <summary>He has only just sat down, so that his voice may come before the news of it.</summary>
    public bool MicOnSeatTimeCheck(long userId) =>
        micOnSeatTimeList.TryGetValue(userId, out var since) && (Device.Clock.GetUtcNow() - since).TotalSeconds <= checkTimeOffset;

    public int GetGiftScoreByUserId(long userId) => dicUserGiftScore.GetValueOrDefault(userId);

    public void SetGiftScore(long userId, int score) => dicUserGiftScore[userId] = score;

    /// <summary>He has left the room.</summary>
    public void ClearData()
    {
        dicUserGiftScore.Clear();
        (micList.Value, micLockedList.Value, isMeInMic.Value) = ([], [], false);
    }

    // The whole room, as it is told at once

    public void SetRoomMicType(RoomMicType type, bool isInit)
    {
        if (!isInit)
            Room.roomModel.Value?.SetRoomMode(type);
        m_roomMicType.Value = type;
        ConfirmSwap();
    }

    /// <param name="reConnect">He was here before, so whom he does not want to hear stays silent.</param>
    public void Sync(IEnumerable<UserMicModel> seated, IEnumerable<int>? locked, bool reConnect)
    {
        var seats = new Dictionary<int, ClientUserMicModel>();
        foreach (var entry in seated)
        {
            var user = seats[entry.micOrder] = new ClientUserMicModel(entry);
            if (reConnect && GetUserModelByMic(entry.micOrder) is { } before && before.GetUserId() == entry.Userid)
            {
                user.SetMicCanListen(before.GetMicCanListen());
                user.SetVedioCanSeen(before.GetVedioCanSeen());
            }
            dicUserGiftScore[entry.Userid] = entry.giftScore;
            Hear(user);
        }
        micList.Value = seats;
        micLockedList.Value = [.. (locked ?? []).Distinct()];
        // Whoever still shines tells it again in a second.
        EventManager.Inst.OnClearPlayerLighting.Invoke();
        ConfirmSwap();
        SpeakAsSeated();
    }

    /// <summary>Or doesn't, when the player has muted him.</summary>
    static void Hear(ClientUserMicModel user) => VideoFactory.Inst.MuteUserTemporaily((uint)user.GetUserId(), !user.GetMicCanListen());

    /// <summary>The line to the room is open again: the microphone is as seat and player want it, and so are his song and the camera.</summary>
    void SpeakAsSeated()
    {
        var me = GetMyUserModel();
        isMeInMic.Value = me != null;
        Room.userModel.Value?.SetMic(me?.GetMicOrder() ?? NoSeat);
        if (me != null)
            VideoFactory.Inst.LogicData.myAudioForbidden.ForceValue = me.GetMicForbidden();
        VideoFactory.Inst.MuteLocalAudioWhenDisconnect(me == null);
        VideoFactory.Inst.ShareMusic();
        VideoFactory.Inst.MuteLocalVideo(me?.GetMicVideo() != true);
        if (me != null && me.MicMute == VideoFactory.Inst.LogicData.myAudioEnable.Value)
            TellMicrophone();
        if (me?.GetBackend() == true && !GameMain.GamePause)
            RoomMicLogic.Inst.RequestChangeAppStatus(true);
    }

    /// <summary>The others see on his seat whether he can be heard.</summary>
    static void TellMicrophone() => RoomMicLogic.MuteSelfMic(!VideoFactory.Inst.LogicData.myAudioEnable.Value);

    /// <summary>The server tells how the seats really are; only what differs is changed.</summary>
    /// <returns>Who was missing on which seat, and which one was not locked.</returns>
    public List<ExceptMicUserInfo> Reconcile(IReadOnlyCollection<UserMicModel> seated, IReadOnlyCollection<int>? locked)
    {
        List<ExceptMicUserInfo> differences = [];
        // Nobody is unseated for another one and forgotten: first those go who have no seat any more, and then the others change theirs.
        foreach (var user in Taken.Values.Where(user => seated.All(entry => entry.Userid != user.GetUserId())).ToArray())
            OnNoticeMicDown(user.GetUserId());
        var former = Taken.Values.ToDictionary(static user => user.GetUserId());
        foreach (var entry in seated)
        {
            var before = GetUserModelByMic(entry.micOrder)?.GetUserId() ?? 0;
            if (before == entry.Userid)
                continue;
            differences.Add(new() { micOrder = entry.micOrder, Et = ExceptMicType.MicOnline, beforeValue = before, afterValue = entry.Userid });
            OnNoticeMicUp(entry, former.GetValueOrDefault(entry.Userid));
        }
        if (locked == null)
            return differences;
        foreach (var mic in locked.Except(Locked).ToArray())
        {
            differences.Add(new() { micOrder = mic, Et = ExceptMicType.MicLocker });
            OnMicLock(mic);
        }
        foreach (var mic in Locked.Except(locked).ToArray())
            OnMicUnLock(mic);
        return differences;
    }

    // Somebody sits down, moves, stands up

    void Seat(ClientUserMicModel user)
    {
        var mic = user.GetMicOrder();
        Taken[mic] = user;
        micLockedList.SilentValue = [.. Locked.Where(locked => locked != mic)];
        Room.GetUserModelByUid(user.GetUserId())?.SetMic(mic);
        if (user.IsMySelf())
            Room.userModel.Value?.SetMic(mic);
        View?.OnMicUp(user);
        EventManager.Inst.OnMicUp.Invoke(user);
        EventManager.Inst.RefreshPlayerCard.Invoke(user.GetUserId(), true);
    }

    /// <summary>Null when he has no seat.</summary>
    ClientUserMicModel? Unseat(long userId)
    {
        if (GetUserModelByUid(userId) is not { } user)
            return null;
        var mic = user.GetMicOrder();
        Taken.Remove(mic);
        Room.GetUserModelByUid(userId)?.SetMic(NoSeat);
        if (user.IsMySelf())
            Room.userModel.Value?.SetMic(NoSeat);
        View?.OnMicDown(mic, userId);
        EventManager.Inst.OnMicDown.Invoke(mic, userId);
        EventManager.Inst.RefreshPlayerCard.Invoke(userId, false);
        if (mic == draggingSeat)
            EventManager.Inst.InterruptMicDrag.Invoke();
        return user;
    }

    /// <summary>The player himself has sat down.</summary>
    public void OnMicUp(UserMicModel entry)
    {
        Unseat(entry.Userid);
        Seat(new ClientUserMicModel(entry));
        micOnSeatTimeList[entry.Userid] = Device.Clock.GetUtcNow();
        // Whoever was silenced on his former seat begins anew.
        VideoFactory.Inst.LogicData.myAudioForbidden.Value = entry.micForbidden;
        VideoFactory.Inst.OnMicUp();
        TellMicrophone();
        Reports?.Seat(true, 0, LeaveSeatReason.LeaveSeat);
        isMeInMic.ForceValue = true;
        ConfirmSwap();
    }

    /// <summary>The player himself has stood up, or was made to.</summary>
    public void OnMicDown(LeaveSeatReason reason = LeaveSeatReason.LeaveSeat, long removedBy = 0)
    {
        if (Unseat(PlayerData.Inst.id) == null)
            return;
        Reports?.Seat(false, removedBy, reason);
        VideoFactory.Inst.OnMicDown();
        isMeInMic.ForceValue = false;
        ConfirmSwap();
    }

    /// <param name="entry">Who sits down.</param>
    /// <param name="before">As he sat until now, when somebody else has taken that seat already.</param>
    public void OnNoticeMicUp(UserMicModel entry, ClientUserMicModel? before = null)
    {
        var isMe = entry.Userid == PlayerData.Inst.id;
        if (GetUserModelByMic(entry.micOrder) is { } other && other.GetUserId() != entry.Userid)
            Unseat(other.GetUserId());
        if (isMe && !isMeInMic.Value)
        {
            OnMicUp(entry);
            return;
        }
        // Whoever has left and come again begins with none.
        SetGiftScore(entry.Userid, entry.giftScore);
        var user = new ClientUserMicModel(entry);
        // Whoever sat elsewhere was moved: his microphone stays as it was, and whom the player doesn't want to hear stays silent.
        before = Unseat(entry.Userid) ?? before;
        if (before != null)
        {
            user.SetMicCanListen(before.GetMicCanListen());
            user.SetVedioCanSeen(before.GetVedioCanSeen());
        }
        Seat(user);
        micOnSeatTimeList[entry.Userid] = Device.Clock.GetUtcNow();
        if (!isMe)
            Hear(user);
        ConfirmSwap();
    }

    public void OnNoticeMicDown(long userId)
    {
        if (userId == PlayerData.Inst.id)
            OnMicDown();
        else
            Unseat(userId);
        ConfirmSwap();
    }

    /// <summary>The player has changed his seat. His microphone stays as it was.</summary>
    public void OnChangeMicPos(int newOrder) => Move(PlayerData.Inst.id, newOrder);

    /// <summary>Whoever is named moves, wherever he is thought to sit.</summary>
    public void OnNoticeChangeMicOrder(NoticeChangeMicOrder notice) => Move(notice.User?.Userid ?? GetUserModelByMic(notice.oldMicOrder)?.GetUserId() ?? 0, notice.newMicOrder);

    void Move(long userId, int mic)
    {
        if (Unseat(userId) is { } user)
        {
            user.SetMicOrder(mic);
            Seat(user);
        }
        ConfirmSwap();
    }

    public void OnNoticeKickMic(NoticeKickMic notice)
    {
        if (GetMyUserModel() == null)
            return;
        OnMicDown(WhyOf(notice.Reason), notice.User?.Userid ?? 0);
        switch (notice.Reason)
        {
            case KickDownReason.KickOpt:
                UIManager.Inst.ToastByID("cr_beenmicdown", param: notice.User?.Name);
                break;
            case KickDownReason.RoomModeChanged or KickDownReason.OnlyVideoAllowed:
                UIHelper.ShowUIConfirmSelect("roommode_10", null, MsgValueFrom.Normal);
                break;
        }
    }

    static LeaveSeatReason WhyOf(KickDownReason reason) => reason switch
    {
        KickDownReason.KickOpt => LeaveSeatReason.KickSeat,
        KickDownReason.SysBan => LeaveSeatReason.BackMute,
        KickDownReason.SilenceOpt => LeaveSeatReason.ControllerMute,
        KickDownReason.RoomModeChanged or KickDownReason.OnlyVideoAllowed => LeaveSeatReason.RoomModeChanged,
        _ => LeaveSeatReason.Unknown,
    };

    // Locked seats

    public void OnMicLock(int mic)
    {
        if (IsMicLocked(mic))
            return;
        micLockedList.Value = [.. Locked, mic];
        View?.OnMicLock(mic);
        ConfirmSwap();
    }

    public void OnMicUnLock(int mic)
    {
        if (!IsMicLocked(mic))
            return;
        micLockedList.Value = [.. Locked.Where(locked => locked != mic)];
        View?.OnMicUnLock(mic);
        ConfirmSwap();
    }

    public void OnMicAllow(bool allow)
    {
        Room.roomModel.Value?.SetAllowAllLive(allow);
        Room.roomModel.ForceUpdate();
        Room.webRoomInfo.ForceUpdate();
    }

    // Microphones

    public void OnMicForbidden(long userId, bool isForbidden)
    {
        if (GetUserModelByUid(userId) is not { } user)
            return;
        user.SetMicForbidden(isForbidden);
        EventManager.Inst.MicrophoneSwitched.Invoke(userId);
        if (user.IsMySelf())
        {
            VideoFactory.Inst.MuteLocalAudio(isForbidden, true);
            if (isForbidden)
                UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationToastData("cr_beenmicoff"));
        }
        ConfirmSwap();
    }

    public void OnSlienced(long userId, long by)
    {
        if (userId == PlayerData.Inst.id)
            OnMicDown(LeaveSeatReason.ControllerMute, by);
        else
            Unseat(userId);
        ConfirmSwap();
    }
}
