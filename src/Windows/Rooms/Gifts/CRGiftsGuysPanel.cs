using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>To whom a gift can go: everybody in the room, page by page.</summary>
public sealed class CRGiftsGuysPanel : BaseBehaviour
{
    [Bind] readonly List guys = null!;
    [Bind] readonly Button btnClose = null!;

    public Action<ClientUserModel>? OnSelect;

    static RoomData Room => RoomLogic.Inst.LogicData;

    protected override void OnCreated()
    {
        guys.Rows(static () => Room.GiftReceivers, static user => user.GetUserId(), (CRGuysItem row, ClientUserModel user) => row.SetInfo(user, chosen => OnSelect?.Invoke(chosen)));
        RoomLogic.Inst.LoadUsers(guys, UserListType.Default);
        btnClose.onClick.Add(() => WindowMotion.Show(Node, false));
    }

    protected override void OnEnabled()
    {
        Room.InitOnlineUserList();
        guys.Refresh(fromTop: true);
        Hear(Room.userOnlineList, _ => guys.Refresh());
    }

    protected override void Ask() => RoomLogic.Inst.RequestRefreshUserList(UserListType.Default);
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
