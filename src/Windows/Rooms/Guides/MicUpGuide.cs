using System.Numerics;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>
/// His own head waits on a free seat, with a hand beside it, until he sits down. Then he has understood it, and doesn't see it in this room again today.
/// </summary>
public sealed class MicUpGuide : BaseBehaviour
{
    const int Nowhere = -1, JustTaken = -2;

    const float FirstLook = 5, Beat = 1, AfterTaken = 3;

    static readonly AppStatic<(int Guided, int Target)> places = new(static () => (Nowhere, Nowhere));

    [Bind] readonly SeatGroupView? seats;
    [Bind] readonly Node guideNode = null!;
    [Bind] readonly HeadInfo head = null!;

    readonly MicUpGuideCache micUpGuideCache = new();

    static RoomData Room => RoomLogic.Inst.LogicData;

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    /// <summary>The seat at which it points.</summary>
    public static int guideMicIndex => places.Value.Guided;

    /// <summary>The seat at which it pointed when he tapped it.</summary>
    static int targetMicIndex => places.Value.Target;

    public static void Record(int targetMic)
    {
        if (guideMicIndex >= 0 && guideMicIndex == targetMic)
            places.Value = (targetMic, targetMic);
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnMicUp, OnMicUp);
        Hear(Seats.micLockedList, OnMicLock);
        Hear<MicUpRes>(Enums.Pck.RoomMicUp, OnRoomMicUp);
        Hear(EventManager.Inst.JumpChatRoom, _ => Begin());
        Begin();
    }

    protected override void OnDisabled() => Hide(Nowhere);

    void Begin()
    {
        Hide(Nowhere);
        AfterIfSeen(FirstLook, Look);
    }

    /// <summary>As long as he hasn't sat down by himself.</summary>
    bool Check() => !Room.IsOwn && !micUpGuideCache.isMax && !micUpGuideCache.CheckRoomId(Room.roomId)
        && Room.roomModel.Value?.GetAllowAllLive() == true && !Seats.isMeInMic.Value;

    void Look()
    {
        // On a slow line it takes him longer to come in.
        if (!Room.roomLogined.Value)
        {
            AfterIfSeen(Beat, Look);
            return;
        }
        if (!Check())
        {
            Hide(Nowhere);
            return;
        }
        if (guideMicIndex >= 0 && !Seats.GetAvailableMic().Contains(guideMicIndex))
        {
            // Nobody tells who has sat down while his line was broken.
            GiveWay();
            return;
        }
        if (guideMicIndex >= 0)
            Follow();
        else if (Seats.GetAvailableMic() is [var free, ..])
            Show(free);
        AfterIfSeen(Beat, Look);
    }

    void Show(int mic)
    {
        if (seats?.GetSeat(mic) is not { } seat)
            return;
        places.Value = (mic, Nowhere);
        PutOn(seat);
        head.ShowMe();
        WindowMotion.Show(guideNode, true);
        TrackEventManager.TagExpo("3000079", "mic_guide_message", "mic_guide");
    }

    /// <summary>The seats may have been arranged anew meanwhile.</summary>
    void Follow()
    {
        if (seats?.GetSeat(guideMicIndex) is not { } seat)
            Hide(Nowhere);
        else if (Vector2.Distance(guideNode.Position, seat.HeadPosition) > 1)
            PutOn(seat);
    }

    void PutOn(SeatPlayer seat)
    {
        guideNode.Position = seat.HeadPosition;
        guideNode.Scale = new(seat.HeadSize / guideNode.Rect.Width);
    }

    void Hide(int value)
    {
        places.Value = (value, Nowhere);
        WindowMotion.Show(guideNode, false);
    }

    /// <summary>Somebody else was quicker; after a moment another seat is offered.</summary>
    void GiveWay()
    {
        Hide(JustTaken);
        AfterIfSeen(AfterTaken, Look);
    }

    void OnMicUp(ClientUserMicModel user)
    {
        if (guideMicIndex < 0)
            return;
        if (!user.IsMySelf())
        {
            if (user.GetMicOrder() == guideMicIndex)
                GiveWay();
            return;
        }
        TrackEventManager.TagClick("mic_guide", "mic_guide_click", "100610");
        RoomSellingPoints.isMicUpGuide = true;
        if (targetMicIndex >= 0 && user.GetMicOrder() != targetMicIndex)
            TellOccupied();
        CancelScheduled();
        Hide(Nowhere);
        micUpGuideCache.AddRoomId(Room.roomId);
    }

    void OnMicLock(IReadOnlyList<int>? locked)
    {
        if (guideMicIndex >= 0 && locked?.Contains(guideMicIndex) == true)
            GiveWay();
    }

    void OnRoomMicUp(MicUpRes res)
    {
        const int taken = 1021, locked = 1022;
        if (res.Code is taken or locked && guideMicIndex >= 0 && guideMicIndex == targetMicIndex)
            TellOccupied();
    }

    static void TellOccupied() => TrackEventManager.TagExpo("3000081", "mic_guide", "mic_occupied_remind");
}

/// <summary>In which rooms he has sat down through the guide today.</summary>
public sealed class MicUpGuideCacheData
{
    /// <summary>The local day to which the list belongs.</summary>
    public long ticks;

    public List<long> roomList = [];
}

public sealed class MicUpGuideCache() : CacheWithID<MicUpGuideCacheData>("MicUpGuideCache", "{}")
{
    const int MostRooms = 50;

    public bool isMax => Today.roomList.Count >= MostRooms;

    MicUpGuideCacheData Today
    {
        get
        {
            var now = Device.Clock.GetLocalNow().DateTime;
            var known = Value ?? new MicUpGuideCacheData();
            return new DateTime(known.ticks).Date == now.Date ? known : new MicUpGuideCacheData { ticks = now.Ticks };
        }
    }

    public bool CheckRoomId(long roomId) => Today.roomList.Contains(roomId);

    public void AddRoomId(long roomId)
    {
        var today = Today;
        if (!today.roomList.Contains(roomId))
            Value = new MicUpGuideCacheData { ticks = today.ticks, roomList = [.. today.roomList, roomId] };
    }
}
