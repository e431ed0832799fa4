using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Friends and conversations without leaving the room, a swipe apart. Opened with the number of a page.</summary>
public sealed class UICRMsgBox : MovePopup, IOpensWith<int?>
{
    public enum CRMsgBoxType { FRIENDS = 0, MESSAGES = 1 }

    public static class CRMsgOp
    {
        public static readonly UIMessage<int> UpdateTab = new();
    }

    /// <summary>So far the sheet is pulled down to close it.</summary>
    const float WayToClose = 400;

    [Bind("tabs")] readonly TabGroup m_tabs = null!;
    [Bind("PageScroll")] readonly ScrollPage m_scroll = null!;
    [Bind("TabClose")] readonly SheetHandle m_tabClose = null!;

    protected override void InitComponent()
    {
        (m_tabClose.Sheet, m_tabClose.WayToClose, m_tabClose.Close) = (m_panel, WayToClose, OnCloseBtnDown);
        m_tabs.OnValueChanged.Add(chosen => m_scroll.MoveToPage(chosen.Tab.index));
        m_scroll.OnPageChanged = (_, page) =>
        {
            if (m_tabs.index != page)
                m_tabs.index = page;
        };
    }

    public void Display(int? arg)
    {
        SetTab(arg ?? (int)CRMsgBoxType.FRIENDS);
        m_scroll.LocatePage(m_tabs.index);
    }

    void SetTab(int page) => m_tabs.index = page;

    protected override void RegisterEvents() => Hear(CRMsgOp.UpdateTab, SetTab);

    protected override void BeforeHide() => HallNet.Inst.SendFriendList(false);
}

/// <summary>The player's friends, those of the game and those of the network with which he signed in, and how many more he can have.</summary>
public sealed class FriendsDisplay : Component
{
    const int Network = 0, Game = 1;

    [Bind] readonly UIToggleController friendTypeTab = null!;
    [Bind] readonly Text text_count = null!;

    static FriendList Friends => GameData.Inst.friendList;

    protected override void OnCreated() => friendTypeTab.onIndexChanged.Add(_ => Refresh());

    protected override void OnStarted() => friendTypeTab.ChangeTog(PlayerPrefs.GetInt(PPDefine.UserLoginType, 0) == (int)LoginType.FACEBOOK ? Network : Game);

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnFriend, Refresh);
        Refresh();
    }

    void Refresh()
    {
        var shown = friendTypeTab.GetTogIndex == Network ? Friends.fbFriends : Friends.gameFriends;
        text_count.Content = $"{shown.Count} / {PlayerData.Inst.GetFriendsCount()}";
    }
}
