using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>
/// What is said: in the room, about its games, and in all rooms at once. Whoever reads old lines keeps his place, and is told how many new ones there are.
/// </summary>
public sealed class RoomMessageView : BaseBehaviour
{
    /// <summary>Seconds between two changes of the list, however much is said.</summary>
    const float REFRESH_INTERVAL = 0.1f;

    /// <summary>Seconds after which the next frame runs, and not this one.</summary>
    const float Moment = 0.001f;

    /// <summary>Raised with this for a game, whose line can be read under both of the room's tabs.</summary>
    const int GameArea = 3;

    [Bind] readonly TabGroup messageTab = null!;
    [Bind("messageTab/game")] readonly Node gameMessageGo = null!;
    [Bind("messageTab/world")] readonly Node globalMessageGo = null!;
    [Bind("messageTab/all/dot")] readonly Node allMessageRedDot = null!;
    [Bind("messageTab/world/dot")] readonly Node globalMessageRedDot = null!;
    [Bind] readonly List lines = null!;
    [Bind] readonly Button newLines = null!;
    [Bind] readonly Text newLinesText = null!;
    [Bind] readonly Text empty = null!;

    double shownAt = double.NegativeInfinity;
    float height, place;

    static RoomMessageData Talk => RoomMessageLogic.Inst.LogicData;

    static List<RoomMessage> Messages => Talk.GetMsgListByTabIndex();

    protected override void OnCreated()
    {
        lines.Rows(static () => Messages, static line => line.Subject, static (RoomMessageItem row, RoomMessage line) => row.Show(line));
        lines.View.onMoved.Add(_ => CheckBottom());
        lines.onDragEnded.Add(RefreshMore);
        newLines.onClick.Add(() => RefreshMessageView(true));
        messageTab.OnValueChanged.Add(chosen => OnTab(chosen.Tab.index));
        Hear(EventManager.Inst.JumpChatRoom, OnJump);
    }

    protected override void OnEnabled()
    {
        Hear<int>(EventEnum.SendMessageArea, OnSent);
        Hear(EventEnum.RoomLogin, ShowChannels);
        Hear(EventEnum.OnRoomMessageChannelSettingChanged, ShowChannels);
        Hear(EventManager.Inst.RoomRoleChanged, lines.Refresh);
        ShowChannels();
        ShowMarks();
        ShowEnd();
    }

    // Channels

    void ShowChannels()
    {
        gameMessageGo.SetActive(RoomMessageData.showsGames);
        globalMessageGo.SetActive(Talk.showWorldChannel && RoomMessageData.showsWorld);
        if (Talk.messageTabIndex == RoomMessageData.WorldTab && !globalMessageGo.ActiveSelf || Talk.messageTabIndex == RoomMessageData.GameTab && !gameMessageGo.ActiveSelf)
            messageTab.index = RoomMessageData.RoomTab;
    }

    void OnTab(int tab)
    {
        Talk.messageTabIndex = tab;
        RefreshMessageView(true);
        ShowMarks();
    }

    /// <summary>What was said elsewhere, also while the room was small.</summary>
    void ShowMarks()
    {
        allMessageRedDot.SetActive(Talk.messageTabIndex != RoomMessageData.RoomTab && Talk.unreadMessageCount > 0);
        globalMessageRedDot.SetActive(Talk.messageTabIndex != RoomMessageData.WorldTab && Talk.worldUnreadMessageCount > 0);
    }

    /// <summary>What the player has said is seen where he said it.</summary>
    void OnSent(int area)
    {
        if (area == GameArea)
            area = Talk.messageTabIndex == RoomMessageData.WorldTab ? RoomMessageData.RoomTab : Talk.messageTabIndex;
        if (area != messageTab.index)
            messageTab.index = area;
    }

    void OnJump(bool isPreview) => messageTab.index = Talk.messageTabIndex;

    // News

    public void RefreshView()
    {
        ShowMarks();
        if (Talk.messageTabIndex != RoomMessageData.WorldTab)
            AskForRefresh();
    }

    public void RefreshWorldMessageView()
    {
        ShowMarks();
        if (Talk.messageTabIndex == RoomMessageData.WorldTab)
            AskForRefresh();
    }

    /// <summary>The first line after a pause is there at once.</summary>
    void AskForRefresh()
    {
        if (Node.ActiveInHierarchy && !IsScheduled(nameof(RefreshMore)))
            After(Math.Max(0, (float)(shownAt + REFRESH_INTERVAL - Clock.Time)), RefreshMore);
    }

    void RefreshMore()
    {
        if (!lines.View.IsDragging)
            RefreshMessageView(Talk.isReadMessageAtBottom);
    }

    /// <summary>Goes to the newest line. Its room is seen a frame earlier, and however many ask for it meanwhile, the lines are made once.</summary>
    public void ShowEnd() => After(Moment, () => RefreshMessageView(true), nameof(RefreshMore));

    public void RefreshMessageView(bool goToBottom)
    {
        shownAt = Clock.Time;
        empty.Node.SetActive(Messages.Count == 0 && Talk.messageTabIndex != RoomMessageData.RoomTab);
        empty.Content = LocalizationManager.GetLocalizationData(Talk.messageTabIndex == RoomMessageData.GameTab ? "room_no_games" : "room_no_world");
        if (goToBottom)
            Talk.MessageBottom(true);
        foreach (var row in lines.Shown)
            row.GetComponent<RoomMessageItem>()!.Message?.SeenAt = Clock.Time;
        lines.GoOn(goToBottom);
        ShowHint();
    }

    /// <summary>Whoever sees the newest line goes on seeing it when a panel opens below, or a line grows: then the list is another one, and he has not moved it.</summary>
    void CheckBottom()
    {
        var before = (height, place);
        (height, place) = (lines.Node.Size.Y, lines.View.Offset.Y);
        if ((height != before.height || place == before.place) && Talk.isReadMessageAtBottom)
            lines.MoveToEnd();
        if (lines.IsAtEnd == Talk.isReadMessageAtBottom)
            return;
        Talk.MessageBottom(lines.IsAtEnd);
        ShowHint();
    }

    void ShowHint()
    {
        var unread = Talk.messageTabIndex switch
        {
            RoomMessageData.WorldTab => Talk.worldUnreadMessageCount,
            RoomMessageData.GameTab => Talk.gameUnreadMessageCount,
            _ => Talk.unreadMessageCount,
        };
        newLines.Node.SetActive(!Talk.isReadMessageAtBottom && unread > 0);
        newLinesText.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("room_new_lines"), unread);
    }
}
