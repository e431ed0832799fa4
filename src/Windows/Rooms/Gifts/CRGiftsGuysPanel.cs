using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>To whom a gift can go: everybody in the room, page by page.</summary>
public sealed class CRGiftsGuysPanel : BaseBehaviour
{
    const int PageSize = 50;

    [Bind] readonly List guys = null!;
    [Bind] readonly Button btnClose = null!;

    List<ClientUserModel> onlineUsers = [];
    Action<int>? refreshHandler, loadmoreHandler;

    /// <summary>So many were known when the next page was asked for.</summary>
    int before;

    public Action<ClientUserModel>? OnSelect;

    static RoomData Room => RoomLogic.Inst.LogicData;

    static bool HasMore => Room.onlineCnt.Value > PageSize;

    protected override void OnCreated()
    {
        guys.Rows(() => onlineUsers, static user => user.GetUserId(), (CRGuysItem row, ClientUserModel user) => row.SetInfo(user, chosen => OnSelect?.Invoke(chosen)));
        guys.OnPull(RequestRefresh, RequestLoadmore);
        btnClose.onClick.Add(() => WindowMotion.Show(Node, false));
    }

    protected override void OnEnabled()
    {
        Room.InitOnlineUserList();
        onlineUsers = Room.GiftReceivers;
        guys.Refresh(fromTop: true);
        Hear(EventManager.Inst.OnlineUserRefresh, OnRefreshed);
        Hear(EventManager.Inst.OnlineUserLoadMore, OnLoaded);
        Hear(EventManager.Inst.OnlineUserChange, OnlineUserChange);
    }

    protected override void Ask() => RoomLogic.Inst.RequestRefreshUserList(UserListType.Default);

    protected override void OnDisabled() => (refreshHandler, loadmoreHandler) = (null, null);

    void RequestRefresh(Action<int> answer)
    {
        refreshHandler = answer;
        RoomLogic.Inst.RequestRefreshUserList(UserListType.Default);
    }

    void RequestLoadmore(Action<int> answer)
    {
        if (!HasMore || Room.GetUserOnlineLast() is not { } last)
        {
            answer(onlineUsers.Count + 2);
            return;
        }
        (loadmoreHandler, before) = (answer, onlineUsers.Count);
        RoomLogic.Inst.RequestLoadUserList(last.GetUserId(), last.GetPriority(), UserListType.Default);
    }

    void OnRefreshed(bool success, List<ClientUserModel> users)
    {
        before = 0;
        Answer(ref refreshHandler);
    }

    void OnLoaded(bool success, List<ClientUserModel> users) => Answer(ref loadmoreHandler);

    /// <summary>The next page is asked for when the last row is seen, until one brings nobody new: a wheel can't pull.</summary>
    void Answer(ref Action<int>? waiting)
    {
        onlineUsers = Room.GiftReceivers;
        guys.LoadTip.LoadsWhenSeen = HasMore && onlineUsers.Count > before;
        waiting?.Invoke(0);
        waiting = null;
        guys.Refresh();
    }

    void OnlineUserChange(bool inRoom, long userID)
    {
        onlineUsers = Room.GiftReceivers;
        guys.Refresh();
    }
}

public sealed class CRGuysItem : Component
{
    [Bind] readonly HeadInfo m_head = null!;
    [Bind] readonly Node m_all = null!;
    [Bind] readonly EmojiText.EmojiText m_name = null!;

    ClientUserModel? m_model;
    Action<ClientUserModel>? OnSelectUser;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() =>
    {
        if (m_model != null)
            OnSelectUser?.Invoke(m_model);
    });

    public void SetInfo(ClientUserModel user, Action<ClientUserModel> onSelect)
    {
        (m_model, OnSelectUser) = (user, onSelect);
        Show(user, m_head, m_all, m_name, width: 290);
    }

    /// <summary>For everybody on the seats stands a sign of their own; null is nobody.</summary>
    public static void Show(ClientUserModel? user, HeadInfo head, Node all, EmojiText.EmojiText name, float width)
    {
        var isAll = user?.GetUserId() == RoomData.AllSeated;
        all.SetActive(isAll);
        head.Node.SetActive(user != null && !isAll);
        if (user == null)
            name.Content = LocalizationManager.GetLocalizationData("seat_invite_note");
        else if (isAll)
            name.Content = user.GetName() ?? "";
        else
        {
            head.Show(user);
            name.OptimizeName(user.GetName() ?? "", 13, maxWidth: width);
        }
    }
}
