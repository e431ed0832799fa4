using System.Globalization;
using System.Numerics;
using PelmarStore;
using Vorna.Engine;

namespace Vorna;

/// <summary>News of the house, the newest below.</summary>
public sealed class UISystemNotice : PopupUIBase
{
    const int PageSize = 50;

    [Bind] readonly List mLoopListView = null!;
    [Bind] readonly Button deleteMsgBtn = null!;

    readonly List<ChatMsgRecord> msgRecords = [];
    string sessionId = "";

    protected override void InitComponent()
    {
        mLoopListView.Rows(() => msgRecords, static notice => notice.msgId, static (UISystemNoticeItem row, ChatMsgRecord notice, int place) => row.SetInfo(notice, place));
        mLoopListView.LoadsOlder(LoadOlder);
        AddClick(deleteMsgBtn, AskToDelete);
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnRefreshSystemList, ClearSystemList);
        Hear(EventManager.Inst.OnReceivePrivateChatMsg, OnReceived);
        Hear(EventManager.Inst.DateChanged, mLoopListView.Refresh);
    }

    public override void Display()
    {
        base.Display();
        sessionId = ChatMsgManager.MakeSessionId(0);
        TrackEventManager.TagVisit("social_message_system", "social_message");
        ClearSystemList();
    }

    void ClearSystemList()
    {
        msgRecords.Clear();
        ShowMessageList();
        mLoopListView.MoveTo(msgRecords.Count);
    }

    /// <summary>What a friend writes leaves the reader where he is.</summary>
    void OnReceived()
    {
        var known = msgRecords.Count;
        ShowMessageList();
        if (msgRecords.Count > known)
            mLoopListView.MoveTo(msgRecords.Count);
    }

    void ShowMessageList()
    {
        AddToMsgList(ChatMsgManager.Inst.GetSessionMsgList(sessionId, 0, PageSize));
        deleteMsgBtn.Node.SetActive(msgRecords.Count > 0);
        mLoopListView.Refresh();
        ChatMsgManager.Inst.SetRead(sessionId);
    }

    void AddToMsgList(List<ChatMsgRecord> list)
    {
        foreach (var notice in list)
        {
            msgRecords.RemoveAll(known => known.time == notice.time);
            msgRecords.Add(notice);
        }
        msgRecords.Sort(static (one, other) => one.seqId.CompareTo(other.seqId));
    }

    void LoadOlder(Action<int> done)
    {
        AddToMsgList(ChatMsgManager.Inst.GetSessionMsgList(sessionId, msgRecords.Count / PageSize, PageSize));
        done(0);
    }

    static void AskToDelete() => UIManager.Inst.ShowUISpecifySelect(SelectType.NORMAL, ReturnType.None, "pcmsg3", () =>
    {
        ChatMsgManager.Inst.DeleteSystemMsgById(ChatMsgManager.MakeSessionId(0));
        EventManager.Inst.OnRefreshPChatList.Invoke();
    }, null, "delete", "cancel", "gotit");
}

/// <summary>A notice: its title, a picture and its words. A tap leads where it wants to lead.</summary>
public sealed class UISystemNoticeItem : LoopBaseItem
{
    const int Browser = 1, Page = 2, Room = 3, Royal = 4, LuckyDraw = 5;
    const float Width = 748, Side = 36, Above = 32, Gap = 18, DayRoom = 64, PictureHeight = 421;

    [Bind] readonly Node bg = null!;
    [Bind] readonly Text time = null!;
    [Bind] readonly EmojiText.EmojiText title = null!;
    [Bind] readonly EmojiText.EmojiText l_msg = null!;
    [Bind] readonly Text_Link link_msg = null!;
    [Bind] readonly Image linkImage = null!;
    [Bind] readonly Node more = null!;

    ChatMsgRecord _info = new();
    MessageSysContent content = new();

    protected override void OnCreated()
    {
        bg.GetComponent<Button>()!.onClick.Add(Open);
        link_msg.Set_TextLinkFuncCB(GoToRoom, Open);
    }

    static void GoToRoom(string link)
    {
        if (int.TryParse(link, CultureInfo.InvariantCulture, out var room) && room != 0)
            ChatRoom.UIHelper.EnterChatRoom(room);
    }

    public void SetInfo(ChatMsgRecord info, int index)
    {
        (_info, mItemIndex) = (info, index);
        if (IPrivateMessage.Read(ChatMessageType.SYSTEM, info.body) is not ChatMessageSysRecord { content: { } known } notice
            || known.data?.Find(text => text.lang == notice.lang) is not { } words)
            return;
        content = known;
        time.Content = ChatMsgManager.Inst.GetMsgTimeFormat(long.TryParse(info.time, CultureInfo.InvariantCulture, out var sent) ? sent : 0, true);
        var below = Above;
        Put(title, words.title, ref below);
        var isPictured = !string.IsNullOrEmpty(words.img);
        linkImage.Node.SetActive(isPictured);
        if (isPictured)
        {
            linkImage.Sprite = null;
            linkImage.Node.AnchoredPosition = new Vector2(Side, -below);
            linkImage.LoadInPlace(words.img, ResEnum.Pic);
            below += PictureHeight + Gap;
        }
        // In these there can be links to rooms.
        var hasLinks = content.linkType is Page or Room;
        Put(l_msg, hasLinks ? "" : words.msg, ref below);
        Put(link_msg, hasLinks ? words.msg : "", ref below);
        var leads = content.linkType is >= Browser and <= LuckyDraw;
        more.SetActive(leads);
        bg.GetComponent<Button>()!.Enabled = leads;
        bg.SizeDelta = bg.SizeDelta with { Y = below - Gap + Above };
        GetComponent<ListItem>()!.Length = bg.SizeDelta.Y + DayRoom;
    }

    static void Put(Text label, string? text, ref float below)
    {
        label.Node.SetActive(!string.IsNullOrEmpty(text));
        if (string.IsNullOrEmpty(text))
            return;
        label.Node.SizeDelta = new Vector2(Width, 0);
        label.Content = text;
        label.Node.SizeDelta = new Vector2(Width, label.PreferredHeight);
        label.Node.AnchoredPosition = new Vector2(Side, -below);
        below += label.Node.SizeDelta.Y + Gap;
    }

    /// <summary>The server can have got another address since it told of one of its pages.</summary>
    static string WhereNow(string page) => page.IndexOf("/front/", StringComparison.Ordinal) is var own and >= 0 ? DeploymentSettings.Current.PageUrl + page[own..] : page;

    void Open()
    {
        var isPage = Uri.TryCreate(content.link, UriKind.Absolute, out var address) && address.Scheme is "http" or "https";
        switch (content.linkType)
        {
            case Browser when isPage:
                OSUtils.OpenURL(content.link!);
                break;
            case Page when isPage:
                UIManager.Inst.ShowUIForms(UIDataMgr.UIWebAct, WhereNow(content.link!));
                break;
            case Room when content.linkRoom != 0:
                ChatRoom.UIHelper.EnterChatRoom(content.linkRoom);
                break;
            case Royal:
                UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(PrivilegeTab.Royal));
                TrackEventManager.TagClick("system_messages", "system_messages_click", "100513");
                break;
            case LuckyDraw:
                UIManager.Inst.ShowUIForms(UIDataMgr.UILuckyDraw);
                break;
        }
        TrackEventManager.Tag("1000024", "button_click", "social_message_system", 1, "btn_id", "100470", "message_id", _info.msgId);
    }
}
