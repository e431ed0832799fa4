using System.Numerics;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Where a room watches a game, its board stands between seats and talk, and everything else gives way.</summary>
public sealed class WatchLayout : BaseBehaviour
{
    const string View = "Blueprints/UI/Room/Watch/Rebroadcast";
    const float TalkTop = 1466, Bar = 108, BannersAt = 250;

    /// <summary>Between the lower two heads. Lower down long lines would lie beneath it.</summary>
    static readonly Vector2 WelcomeAt = new(386, -1356);

    [Bind] readonly Node talk = null!;
    [Bind("talk/messageTab")] readonly Node tabs = null!;
    [Bind("talk/lines")] readonly Node lines = null!;
    [Bind] readonly Node side = null!;
    [Bind] readonly BroadcastGroup banners = null!;
    [Bind] readonly Node activities = null!;
    [Bind] readonly Node welcome = null!;
    [Bind] readonly GiftFlyToMicManager flights = null!;

    readonly Dictionary<Node, (Vector2 Place, Vector2 Size)> usual = [];
    Node? show;
    bool hasBar, hasPanel;

    static RoomData Room => RoomLogic.Inst.LogicData;

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    /// <summary>The room shows a game, or waits for one.</summary>
    public bool IsOn => show != null;

    protected override void OnCreated()
    {
        foreach (var part in (Node[])[talk, lines, activities, welcome])
            usual[part] = (part.AnchoredPosition, part.SizeDelta);
        flights.HeadOf = side => show?.GetComponentInChildren<LudoBoard>()?.HeadOf((ChessGame.ChessMapArea)side);
        Hear(Seats.m_roomMicType, _ => Turn());
        Hear(Room.roomLogined, _ => Arrange());
        Hear(EventManager.Inst.JumpChatRoom, _ => Arrange());
        Arrange();
    }

    protected override void OnEnabled() => After(0, Arrange);

    /// <summary>Other seats stand elsewhere, and a board may come or go: what was there fades away over it.</summary>
    void Turn()
    {
        if (Node.ActiveInHierarchy && Room.roomLogined.Value)
            WindowMotion.Dissolve(Node);
        Arrange();
    }

    void Arrange()
    {
        var isWatching = Room.roomId != 0 && Seats.GetCurRoomMicType() == RoomMicType.Rebroadcast;
        if (isWatching != IsOn)
        {
            if (isWatching)
                Open();
            else
                Close();
        }
        if (isWatching && Room.roomLogined.Value)
            RoomLogic.Inst.RequestGameLive();
    }

    void Open()
    {
        show = Templates.Create(View, Node)!;
        show.SiblingIndex = talk.SiblingIndex;
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRMode);
        side.SetActive(false);
        tabs.SetActive(false);
        // From the board down to the bar; the tabs have no place there.
        MakeRoom(hasBar, hasPanel);
        lines.OffsetMax = lines.OffsetMax with { Y = 0 };
        banners.StandAt(BannersAt);
    }

    /// <summary>What goes on in the room stands above the talk, and on the edge of an open panel.</summary>
    public void MakeRoom(bool forBar, bool forPanel)
    {
        (hasBar, hasPanel) = (forBar, forPanel);
        if (!IsOn)
            return;
        var top = -TalkTop - (hasBar ? Bar : 0);
        // Where a panel lies below, nothing may be left: half a line would look out above it.
        talk.OffsetMax = talk.OffsetMax with { Y = Math.Max(top, talk.OffsetMin.Y - talk.Parent!.Size.Y) };
        welcome.AnchoredPosition = WelcomeAt;
        activities.AnchoredPosition = activities.AnchoredPosition with { Y = hasPanel ? usual[activities].Place.Y : -TalkTop };
        After(0, ReadOn);
    }

    void Close()
    {
        RebroadcastLogic.Inst.Stop(true);
        RebroadcastLogic.Inst.ClearData();
        show!.DestroyNow();
        show = null;
        side.SetActive(true);
        tabs.SetActive(true);
        foreach (var (part, (place, size)) in usual)
            (part.AnchoredPosition, part.SizeDelta) = (place, size);
        banners.StandAt(null);
        After(0, ReadOn);
    }

    /// <summary>The talk has another height, and goes on with its last line.</summary>
    void ReadOn() => talk.GetComponent<RoomMessageView>()?.RefreshMessageView(true);
}
