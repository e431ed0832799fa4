using System.Numerics;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The seats of the room. Whoever keeps it in order drags people from one to another.</summary>
public sealed partial class SeatGroupView : Component, IRoomMicView
{
    /// <summary>Above a board that is watched the seats stand in one row, so small that only the faces are seen.</summary>
    const float SmallScale = 0.614f, SmallStep = 134.3f;
    static readonly Vector2 firstSmall = new(-70.5f, 12);

    /// <summary>Whoever stands on the stage is large, and the other five sit beside him.</summary>
    const float StageScale = 1.56f, BesideScale = 0.84f, BesideStep = 194, BesideRow = 240;
    static readonly Vector2 firstBeside = new(364, -16), stage = new(0, -50);

    const float RowHeight = 260, Faint = 0.5f, Large = 1.08f, GrowTime = 0.12f;

    [Bind] readonly HeadInfo ghost = null!;
    [Bind] readonly BigVideo bigVideo = null!;

    readonly List<SeatPlayer> places = [];
    SeatPlayer? lifted, below;

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    public SeatPlayer? GetSeat(int mic) => mic < Count ? places.ElementAtOrDefault(mic) : null;

    /// <summary>Null while the player stands.</summary>
    public SeatPlayer? GetMySeat() => Seats.GetMyUserModel() is { } me ? GetSeat(me.GetMicOrder()) : null;

    static int Count => Seats.GetRoomMicNum() == 8 ? 8 : 6;

    protected override void OnCreated() => places.Add(GetComponentInChildren<SeatPlayer>(true)!);

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.onPlayerTalking, ShowSpeaker);
        Hear(EventManager.Inst.RefreshMicSeat, RefreshPair);
        Hear(EventManager.Inst.InterruptMicDrag, ClearDrag);
        Hear(EventManager.Inst.UpdateGiftScore, ShowScores);
        Hear(EventManager.Inst.JumpChatRoom, OnJump);
        Hear(Seats.m_roomMicType, OnRoomModeChange);
        ClearDrag();
        RefreshAllSeat();
    }

    protected override void OnDisabled() => ClearDrag();

    void OnJump(bool isPreview) => bigVideo.Close();

    void OnRoomModeChange(RoomMicType type)
    {
        ClearDrag();
        places.ForEach(static place => place.ClearmGiftQueue());
        // Where somebody sat there can be a free seat now.
        Surprise.Note(Node);
        RefreshAllSeat();
    }

    public void RefreshAllSeat()
    {
        while (places.Count < Count)
            places.Add(places[0].Node.Copy(Node).GetComponent<SeatPlayer>()!);
        ghost.Node.SetAsLastSibling();
        foreach (var (number, place) in places.Index())
        {
            place.Node.SetActive(number < Count);
            place.OnDoubleClickEvent = bigVideo.Show;
            place.IsSmall = Seats.GetCurRoomMicType() == RoomMicType.Rebroadcast;
            place.Node.Scale = new(ScaleOf(number));
            place.Node.AnchoredPosition = PlaceOf(number, place.Node.Size.X);
            place.Show(number);
        }
        bigVideo.Refresh();
    }

    static float ScaleOf(int number) => Seats.GetCurRoomMicType() switch
    {
        RoomMicType.Rebroadcast => SmallScale,
        RoomMicType.MainVideo => number == 0 ? StageScale : BesideScale,
        _ => 1,
    };

    Vector2 PlaceOf(int number, float seat)
    {
        const int upper = 3;
        var columns = Count / 2;
        var width = Node.Size.X / columns;
        return Seats.GetCurRoomMicType() switch
        {
            RoomMicType.Rebroadcast => firstSmall + new Vector2(number * SmallStep, 0),
            RoomMicType.MainVideo when number == 0 => stage,
            RoomMicType.MainVideo when number <= upper => firstBeside + new Vector2((number - 1) * BesideStep, 0),
            RoomMicType.MainVideo => firstBeside + new Vector2((number - upper - 0.5f) * BesideStep, -BesideRow),
            _ => new((number % columns + 0.5f) * width - seat / 2, -(number / columns) * RowHeight),
        };
    }

    void RefreshSeat(int mic, float alpha = 1)
    {
        if (GetSeat(mic) is not { } seat)
            return;
        seat.Show(mic, isSeen: true);
        seat.Node.GetOrAddComponent<AlphaGroup>().Alpha = alpha;
        bigVideo.Refresh();
    }

    void RefreshPair(int from, int to, bool isMoving)
    {
        RefreshSeat(from, isMoving ? Faint : 1);
        RefreshSeat(to, isMoving ? Faint : 1);
    }

    /// <summary>From this level on somebody's coming is celebrated.</summary>
    const int GreatRoyal = 3;

    void IRoomMicView.OnMicUp(ClientUserMicModel user)
    {
        var isNew = GetSeat(user.GetMicOrder())?.UserId != user.GetUserId();
        RefreshSeat(user.GetMicOrder());
        if (isNew && user.RoyalLevel >= GreatRoyal)
            GetSeat(user.GetMicOrder())?.Greet();
        CheckIsNeedMicSwapGuide();
    }

    void IRoomMicView.OnMicDown(int mic, long userId) => RefreshSeat(mic);

    public void OnMicLock(int mic) => RefreshSeat(mic);

    public void OnMicUnLock(int mic) => RefreshSeat(mic);

    public void OnSetEmoji(int mic, MicEmojiEffectItem item) => GetSeat(mic)?.Play(item);

    public void OnMicGift(int mic, long giftId, int count) => GetSeat(mic)?.PlayMicGift(giftId, count);

    /// <summary>Whoever writes while he is on air is seen to speak, too.</summary>
    public void OnLine(long userId)
    {
        if (Seats.GetUserModelByUid(userId) is { MicMute: false } user && !user.GetMicForbidden())
            GetSeat(user.GetMicOrder())?.Speak();
    }

    void ShowScores()
    {
        foreach (var place in places)
            place.ShowScore();
    }

    /// <summary>The player's microphone has changed.</summary>
    public void RefreshMe() => GetMySeat()?.Show(Seats.GetMyUserModel()!.GetMicOrder(), isSeen: true);

    /// <summary>Whom the player doesn't want to hear makes no waves.</summary>
    void ShowSpeaker(string userId, float volume)
    {
        if (volume > 0 && long.TryParse(userId, out var id) && Seats.GetUserModelByUid(id) is { } user && user.GetMicCanListen())
            GetSeat(user.GetMicOrder())?.Speak();
    }

    // Dragging

    /// <summary>Says whether this seat can be lifted.</summary>
    internal bool Lift(SeatPlayer seat, Vector2 finger)
    {
        if (!Seats.CanMicDragStart(Seats.GetCurRoomMicType(), seat.Mic))
            return false;
        OSUtils.Vibrate();
        Seats.SetDragInfo(seat.Mic);
        lifted = seat;
        seat.Node.GetOrAddComponent<AlphaGroup>().Alpha = Faint;
        ghost.Show(Seats.GetUserModelByMic(seat.Mic));
        ghost.Node.SetActive(true);
        Drag(finger);
        return true;
    }

    internal void Drag(Vector2 finger)
    {
        if (lifted == null)
            return;
        ghost.Node.Position = finger;
        Point(Target());
    }

    /// <param name="isChosen">The finger has let go there, and was not taken away.</param>
    internal void Drop(bool isChosen)
    {
        if (lifted == null)
            return;
        var (from, to) = (lifted.Mic, isChosen ? Target()?.Mic ?? RoomMicData.NoSeat : RoomMicData.NoSeat);
        ClearDrag();
        if (to == RoomMicData.NoSeat)
            return;
        Seats.ConfirmSwap();
        if (Seats.RequestReplaceMicIdx(from, to))
            RefreshPair(from, to, true);
    }

    /// <summary>The seat below the finger's person, if he could move there.</summary>
    SeatPlayer? Target() => Nearest() is { } seat && seat != lifted && Seats.CanMicDragSuccess(Seats.GetCurRoomMicType(), seat.Mic) ? seat : null;

    SeatPlayer? Nearest() => places.Take(Count).Where(seat => Overlaps(seat.Node)).MinBy(seat => Vector2.DistanceSquared(seat.Middle, ghost.Node.Position));

    bool Overlaps(Node seat)
    {
        var (a, b) = (seat.WorldCorners(), ghost.Node.WorldCorners());
        return a[0].X < b[2].X && b[0].X < a[2].X && a[0].Y < b[2].Y && b[0].Y < a[2].Y;
    }

    void Point(SeatPlayer? seat)
    {
        if (seat == below)
            return;
        below?.Node.ScaleTo(ScaleOf(below.Mic), GrowTime);
        below = seat;
        below?.Node.ScaleTo(Large * ScaleOf(below.Mic), GrowTime);
    }

    void ClearDrag()
    {
        Seats.ClearDragInfo();
        Point(null);
        ghost.Node.SetActive(false);
        lifted?.Node.GetOrAddComponent<AlphaGroup>().Alpha = 1;
        lifted = null;
    }
}
