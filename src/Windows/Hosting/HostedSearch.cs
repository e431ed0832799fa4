using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>Finds a hosted table by its number, and follows it.</summary>
public abstract class HostedSearch : FixedUIBase
{
    [Bind] readonly InputField InputField = null!;
    [Bind("searchBox/search")] readonly Button m_searchBtn = null!;
    [Bind("searchRoom")] readonly Node m_roomParent = null!;
    [Bind("noroom")] readonly Node m_noroom = null!;
    [Bind("noroom/title")] readonly Text noTitle = null!;
    [Bind("noroom/more")] readonly Text noMore = null!;

    HostedRow? m_roomObj;
    VipRoomData? m_myRoomInfo;

    protected abstract bool IsBingo { get; }

    protected override void InitComponent()
    {
        Bind(m_searchBtn, OnSearchBtnDown);
        InputField.onSubmit.Add(_ => OnSearchBtnDown());
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();

    protected override void RegisterEvents()
    {
        Hear(HallNet.Inst.OnReconnectEvent, FindAgain);
        Hear(VipSearchOp.SEARCHROOM, ShowSearchRoom);
        Hear(VipSearchOp.REFRESHROOM, OnNews);
    }

    /// <summary>On a new line he follows no table, and others can have sat down meanwhile.</summary>
    void FindAgain()
    {
        if (m_myRoomInfo is { } table)
            Search(table.Roomid);
    }

    /// <summary>Behind the shop he has heard nothing of it.</summary>
    protected override void RedisplayOnce() => FindAgain();

    public override void Display()
    {
        base.Display();
        InputField.SetWithoutEvent("");
        (noTitle.Key, noMore.Key) = ("hosted_find_friend", "hosted_find_how");
        ShowRoomView(null);
        InputField.Focus();
    }

    /// <summary>Numbers are copied with blanks.</summary>
    static long ReadNumber(string text) =>
        long.TryParse(string.Concat(Digits.Plain(text).Where(char.IsAsciiDigit)), NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;

    void OnSearchBtnDown()
    {
        if (ReadNumber(InputField.Content) is > 0 and var number)
            Search(number);
        else if (IsBingo)
            UIManager.Inst.ToastByID("ids_toast_bingo_viproom0");
    }

    void Search(long number) => HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Search, new VipRoomRequestData { roomid = number }, IsBingo);

    void OnNews(VipRoomEvent what, List<VipRoomData> tables)
    {
        if (tables.Find(table => table.Roomid == m_myRoomInfo?.Roomid) is { } news)
            HandlingEventTasks(what, news);
    }

    void ShowSearchRoom(List<VipRoomData> found)
    {
        (noTitle.Key, noMore.Key) = ("hosted_not_found", "hosted_ask_again");
        ShowRoomView(found.FirstOrDefault());
        if (m_myRoomInfo is { } table)
            HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Followed, new VipRoomRequestData { roomids = table.Roomid.ToString(CultureInfo.InvariantCulture) }, IsBingo);
    }

    void ShowRoomView(VipRoomData? table)
    {
        m_myRoomInfo = table;
        m_noroom.SetActive(table == null);
        m_roomParent.SetActive(table != null);
        if (table == null)
            return;
        m_roomObj ??= SceneNodeAgent.Instantiate<HostedRow>(m_roomParent, $"Blueprints/UI/Plaza/VipRooms/{(IsBingo ? "vipbingoroomItem" : "viproomItem")}", Node)!;
        m_roomObj.SetItemData(table);
    }

    void HandlingEventTasks(VipRoomEvent what, VipRoomData table)
    {
        if (what == VipRoomEvent.Delete)
            ShowRoomView(null);
        else if (what is not (VipRoomEvent.Chat or VipRoomEvent.Full))
            ShowRoomView(table);
    }
}
