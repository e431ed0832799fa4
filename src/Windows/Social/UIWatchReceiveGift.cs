using System.Globalization;
using ChatRoom;
using Vorna.Engine;
using Web;

namespace Vorna;

/// <summary>What people gave while they watched the player's games: one card for each game and room, the newest below.</summary>
public sealed class UIWatchReceiveGift : FixedUIBase, IOpensWith<ChatSessionRecord>
{
    const int PageSize = 50;

    [Bind] readonly List view = null!;
    [Bind] readonly Button btn_delete = null!;

    readonly List<LiveGiftSenderRoomView> messages = [];
    string sessionId = "";
    bool isKnown;

    protected override void InitComponent()
    {
        view.Rows(() => isKnown || messages.Count > 0 ? messages : null, static room => (room.game_id, room.RoomId), static (WatchGiftCard card, LiveGiftSenderRoomView room) => card.Show(room));
        Bind(btn_delete, () => UIManager.Inst.ShowUISpecifySelect(SelectType.NORMAL, ReturnType.None, "pcmsg3", () =>
        {
            ChatMsgManager.Inst.DeleteSystemMsgById(sessionId);
            EventManager.Inst.OnRefreshPChatList.Invoke();
            UpdateList();
        }, null, "delete", "cancel", "gotit"));
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnReceivePrivateChatMsg, UpdateList);
        Hear(EventManager.Inst.DateChanged, view.Refresh);
    }

    public void Display(ChatSessionRecord session)
    {
        sessionId = session.sessionId;
        messages.Clear();
        UpdateList();
    }

    List<ChatMsgRecord> Stored => ChatMsgManager.Inst.GetSessionMsgList(sessionId, 0, PageSize);

    static ChatMessageRecord_ReceiveGift? Read(ChatMsgRecord message) => IPrivateMessage.Read(ChatMessageType.WATCH_RECEIVE_GIFT, message.body) as ChatMessageRecord_ReceiveGift is { body: not null } record ? record : null;

    /// <summary>The letters only name the games. From whom it came is asked once, and kept with them.</summary>
    void UpdateList()
    {
        var unfilled = Stored.Select(static message => (message.msgId, Record: Read(message))).Where(static entry => entry.Record is { body.Lists: null or { Count: 0 } }).ToList();
        Draw(isKnown: unfilled.Count == 0);
        if (unfilled.Count == 0)
            return;
        RoomLogic.LiveGetGiftRoomlist([.. unfilled.Select(static entry => entry.Record!.body!.game_id)], reply =>
        {
            foreach (var game in reply.GameLists)
            {
                var index = unfilled.FindIndex(entry => entry.Record!.body!.game_id == game.GameId);
                if (index < 0)
                    continue;
                var (msgId, record) = unfilled[index];
                unfilled.RemoveAt(index);
                record!.body!.Lists = game.Lists;
                ChatMsgManager.Inst.UpdateBody(msgId, record.Write());
            }
            DrawAll();
        }, DrawAll);

        void DrawAll()
        {
            if (!IsDestroyed)
                Draw(isKnown: true);
        }
    }

    /// <param name="isKnown">Nothing more is asked for: if there is no card now, there is none.</param>
    void Draw(bool isKnown)
    {
        this.isKnown = isKnown;
        var known = messages.Count;
        messages.Clear();
        foreach (var message in Stored.DistinctBy(static message => message.msgId).OrderBy(static message => message.seqId))
            if (Read(message) is { body: { Lists: { } rooms } body })
                foreach (var room in rooms)
                {
                    (room.game_id, room.time, room.showTime) = (body.game_id, message.time, message.showTime);
                    messages.Add(room);
                }
        btn_delete.Node.SetActive(Stored.Count > 0);
        view.Refresh();
        // What a friend writes leaves the reader where he is.
        if (messages.Count > known)
            view.MoveTo(messages.Count - 1);
        ChatMsgManager.Inst.SetRead(sessionId);
    }

    /// <summary>How many gifts came from how many people.</summary>
    public static string Conclusion(LiveGiftSenderRoomView room) => Clamped(Clamped(
        TextFormat.Fill(LocalizationManager.GetLocalizationData("receive_statistics"), room.GiftNum, "", room.SenderNum, ""), room.GiftNum), room.SenderNum);

    static string Clamped(string text, int number)
    {
        const int most = 9999;
        return number <= most ? text : text.Replace(number.ToString(CultureInfo.InvariantCulture), Util.ToStringClampMax(number, most), StringComparison.Ordinal);
    }

    /// <summary>A gift for coins brings no diamonds, so its thought counts.</summary>
    public static void ShowIncome(LiveGiftSenderRoomView room, Node gem, Text income)
    {
        gem.SetActive(room.DiamondIncome > 0);
        income.Content = room.DiamondIncome > 0 ? room.DiamondIncome.ToString("N0", CultureInfo.InvariantCulture) : Worth(room);
    }

    public static string Worth(LiveGiftSenderRoomView room) => LocalizationManager.GetLocalizationData(room.DiamondIncome < 1 ? "received_new_gift2" : "diamond_received2");
}
