using System.Numerics;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>Shows words that fly over the room: two at a time, each on its lane, and behind them what others send after them.</summary>
public sealed class RoomBarrageView : Component
{
    const int Lanes = 2, MostEchoes = 15, EchoLines = 3;
    const float LaneHeight = 280, EchoHeight = 68, EchoTop = 186, Side = 56;
    const float MainBeat = 0.1f, EchoBeat = 0.3f, Stay = 5, Flight = 2.5f, Arrival = 0.25f;

    [Bind] readonly Node main = null!;
    [Bind] readonly Node echo = null!;

    readonly RoomMessageBarrageItem?[] lanes = new RoomMessageBarrageItem?[Lanes];
    readonly Stack<Node> restingMain = [], restingEchoes = [];
    readonly List<Node> flying = [];
    int nextLane, nextLine;

    static RoomMessageData Talk => RoomMessageLogic.Inst.LogicData;

    protected override void OnCreated()
    {
        main.SetActive(false);
        echo.SetActive(false);
    }

    protected override void OnEnabled()
    {
        // Nobody sees later what flew while he looked elsewhere, or over a room that he only looked into.
        Talk.ClearBarrageData();
        Hear(EventManager.Inst.SeeBarrageChanged, OnSeeBarrage);
        Hear(EventManager.Inst.RoomReset, Clear);
        Every(MainBeat, MainBeat, ShowNext);
        Every(EchoBeat, EchoBeat, ShowNextEcho);
    }

    protected override void OnDisabled() => Clear();

    void OnSeeBarrage(bool isOpen)
    {
        if (!isOpen)
            Clear();
    }

    void Clear()
    {
        Talk.ClearBarrageData();
        for (var lane = 0; lane < Lanes; lane++)
            End(lane);
        foreach (var node in flying.ToArray())
            End(node);
    }

    void ShowNext()
    {
        if (Talk.roomBarrageQueue.Count == 0 || lanes[nextLane] != null && lanes[nextLane = (nextLane + 1) % Lanes] != null)
            return;
        var lane = nextLane;
        nextLane = (nextLane + 1) % Lanes;
        var node = restingMain.TryPop(out var rested) ? rested : main.Copy(Node);
        node.SetActive(true);
        var item = lanes[lane] = node.GetComponent<RoomMessageBarrageItem>()!;
        item.RefreshMessage(Talk.roomBarrageQueue.Dequeue());
        Surprise.Note(node);
        LayoutRebuilder.Now(node);
        node.AnchoredPosition = new Vector2(lane == 0 ? Side : Math.Max(0, Node.Size.X - node.Size.X - Side), -lane * LaneHeight);
        node.KillTweens();
        node.Scale = new Vector2(0.6f);
        node.ScaleTo(1, Arrival).With(Eases.OutBack);
        var shown = item.Barrage;
        RoutineManager.WaitForSeconds(Stay, () =>
        {
            if (lanes[lane] == item && item.Barrage == shown)
                node.ScaleTo(0, WindowMotion.LeaveTime).With(Eases.InQuad).Then(() => End(lane));
        }, this);
    }

    void End(int lane)
    {
        if (lanes[lane] is not { } item)
            return;
        lanes[lane] = null;
        item.Node.KillTweens();
        item.Node.SetActive(false);
        restingMain.Push(item.Node);
    }

    /// <summary>What is sent after words that still wait waits with them; after words that are gone it is not shown any more.</summary>
    void ShowNextEcho()
    {
        if (flying.Count >= MostEchoes || !Talk.roomFollowBarrageQueue.TryDequeue(out var words))
            return;
        var lane = Array.FindIndex(lanes, item => item?.Barrage?.Id == words.Id);
        if (lane < 0)
        {
            if (Talk.roomBarrageQueue.Any(waiting => waiting.Id == words.Id))
                Talk.roomFollowBarrageQueue.Enqueue(words);
            return;
        }
        var node = restingEchoes.TryPop(out var rested) ? rested : echo.Copy(Node);
        node.SetActive(true);
        flying.Add(node);
        node.FindBelow("text")!.GetComponent<Text>()!.Content = Text.Literal(words.Message);
        LayoutRebuilder.Now(node);
        var height = -lane * LaneHeight - EchoTop + nextLine * EchoHeight / EchoLines;
        nextLine = (nextLine + 1) % EchoLines;
        node.AnchoredPosition = new Vector2(Node.Size.X, height);
        node.MoveTo(new Vector2(-node.Size.X, height), Flight).With(Eases.InOutSine).Then(() => End(node));
    }

    void End(Node node)
    {
        if (!flying.Remove(node))
            return;
        node.KillTweens();
        node.SetActive(false);
        restingEchoes.Push(node);
    }
}

/// <summary>Words with whoever let them fly. A tap sends them again.</summary>
public sealed class RoomMessageBarrageItem : Component
{
    const int Pause = 12, LongestName = 16;

    /// <summary>The plate grows with what it holds, so the name has no width of its own yet.</summary>
    const float NameRoom = 420;

    /// <summary>What is longer stands in two lines, so that the button beside it stays on the screen.</summary>
    const float LongestLine = 640, TwoLines = 96;

    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly EmojiText.EmojiText m_msg = null!;
    [Bind] readonly EmojiText.EmojiText m_text = null!;
    [Bind("m_text")] readonly LayoutElement words = null!;
    [Bind] readonly Button m_btnAddBarrage = null!;

    public BarrageInfo? Barrage { get; private set; }

    protected override void OnCreated() => m_btnAddBarrage.onClick.Add(OnClickFollowBarrage);

    protected override void OnEnabled() => Hear(EventManager.Inst.FollowBarrage, OnFollowed);

    public void RefreshMessage(BarrageInfo barrage)
    {
        Barrage = barrage;
        var sender = new ClientUserTinyModel(barrage.Sender);
        head.Show(sender);
        m_msg.OptimizeName(sender.GetName() ?? "", LongestName, maxWidth: NameRoom);
        (m_text.Content, m_text.Wrap) = (barrage.Message, false);
        m_text.Wrap = m_text.PreferredWidth > LongestLine;
        (words.PreferredWidth, words.PreferredHeight) = m_text.Wrap ? (LongestLine, TwoLines) : (-1, -1);
    }

    void OnClickFollowBarrage()
    {
        if (!RoomData.roomCanSendBarrage)
            UIHelper.Toast("room_can_send_barrage");
        else if (Barrage != null && FrameUpdateSet.Set(Barrage.Id, Pause))
            RoomNet.Inst.SendMsg(Enums.Pck.RoomBarrageFollow, new FollowBarrageReq { Id = Barrage.Id, Message = Barrage.Message });
    }

    void OnFollowed(string id)
    {
        if (id != Barrage?.Id)
            return;
        m_btnAddBarrage.Node.Scale = new Vector2(1.25f);
        m_btnAddBarrage.Node.ScaleTo(1, 0.3f);
    }
}
