using System.Collections;
using System.Numerics;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>A room into which the player looks: who sits there, and what is said. Any tap goes in.</summary>
public sealed class RoomPreview : Component, IRoomDataView
{
    const float FadeTime = 0.25f;

    /// <summary>So long its background is waited for at most.</summary>
    const float Patience = 1;

    [Bind] readonly RawImage cover = null!;
    [Bind] readonly EmojiText.EmojiText roomName = null!;
    [Bind] readonly Text roomLevel = null!;
    [Bind] readonly Text onlineCount = null!;
    [Bind] readonly Node info = null!;
    [Bind] readonly Node people = null!;
    [Bind] readonly SeatGroupView seats = null!;
    [Bind] readonly List lines = null!;
    [Bind] readonly BackgroundBehavior background = null!;

    static RoomData Room => RoomLogic.Inst.LogicData;

    static List<RoomMessage> Lines => RoomMessageLogic.Inst.LogicData.roomMessages;

    protected override void OnCreated() => lines.Rows(static () => Lines, static line => line.Subject, static (RoomMessageItem row, RoomMessage line) => row.Show(line));

    protected override void OnEnabled()
    {
        RoomViewHelper.SetViews(this, seats);
        Hear(Room.onlineCnt, ShowCount);
    }

    protected override void OnDisabled() => RoomViewHelper.RemoveViews(this);

    public void Show()
    {
        if (Room.roomModel.Value is not { } room)
            return;
        Node.SetActive(true);
        roomName.OptimizeName(room.GetName(), 20, maxWidth: 420);
        roomLevel.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("room_level"), room.GetRoomLevel());
        cover.LoadInPlace(room.GetRoomImage(), ResEnum.RoomPic);
        ShowCount(Room.onlineCnt.Value);
        seats.RefreshAllSeat();
        RefreshMessageView();
        background.BeginAnew();
        StartRoutine(Appear(Node.GetOrAddComponent<AlphaGroup>()));
    }

    IEnumerator Appear(AlphaGroup shown)
    {
        Node.KillTweens();
        shown.Alpha = 0;
        var latest = Clock.RealTime + Patience;
        yield return Wait.While(() => !background.IsThere && Clock.RealTime < latest);
        WindowMotion.Fade(shown, 0, 1, FadeTime);
    }

    /// <summary>What the player aims at: it happens as soon as he is in. Null for nothing in particular.</summary>
    public Action? AimedAt(Vector2 finger)
    {
        for (var mic = 0; seats.GetSeat(mic) is { } seat; mic++)
            if (IsBelow(finger, seat.Node))
            {
                // Whoever sat there can have stood up meanwhile: he would sit down himself.
                var who = seat.UserId;
                return Tap(room => room.GetComponentInChildren<SeatGroupView>()?.GetSeat(seat.Mic) is { } there && there.UserId == who ? there.Node : null);
            }
        if (IsBelow(finger, info))
            return Tap(static room => room.FindBelow("info"));
        if (IsBelow(finger, people))
            return Tap(static room => room.FindBelow("online"));
        return lines.Shown.Select(static line => line.GetComponent<RoomMessageItem>()!).FirstOrDefault(line => IsBelow(finger, line.Node)) is { } line ? line.Answer : null;
    }

    static bool IsBelow(Vector2 finger, Node node) => node.Rect.Contains(node.WorldToLocal(finger));

    static Action Tap(Func<Node, Node?> find) => () =>
    {
        if (UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)?.Node is { } room)
            find(room)?.GetComponent<Button>()?.onClick.Invoke();
    };

    void ShowCount(int count) => onlineCount.Content = $"{count:N0}";

    public void RefreshVideoView() => seats.RefreshAllSeat();

    /// <summary>The room goes on speaking when the player no longer looks.</summary>
    public void RefreshMessageView()
    {
        if (IsDestroyed || !Node.ActiveInHierarchy)
            return;
        lines.GoOn(toEnd: true);
    }

    public void RefreshOnlineView()
    {
    }

    public void MessageScrollEnd()
    {
    }

    public void RefreshActivityView()
    {
    }

    public void RefreshMusicView()
    {
    }

    public void RefreshBarrageView()
    {
    }

    public void RefreshWorldMessageView()
    {
    }
}
