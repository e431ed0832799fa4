using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The hall of the rooms, behind the chat tab of the hall: all rooms, and the player's own.</summary>
public sealed class UIChatHall : FixedUIBase
{
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Button btnHead = null!;
    [Bind] readonly Button btnRank = null!;
    [Bind] readonly Button btnSearch = null!;
    [Bind] readonly Button btnFeed = null!;
    [Bind] readonly TabGroup pages = null!;
    [Bind] readonly ScrollPage swipe = null!;
    [Bind] readonly UIChatHall_All all = null!;
    [Bind] readonly UIChatHall_Mine mine = null!;

    protected override void InitComponent()
    {
        AddClick(btnHead, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPagePopUp, null));
        AddClick(btnRank, () =>
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomDiamondRank);
            TrackEventManager.TagClickRoom("room_rankings_click", "100037");
        });
        AddClick(btnSearch, () =>
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIChatSearch, null);
            TrackEventManager.TagClickRoom("search_click", "100038");
        });
        AddClick(btnFeed, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall));
        pages.OnValueChanged.Add(chosen =>
        {
            GameHallData.currentRoomTab = (HallRoomTab)chosen.Tab.index;
            swipe.MoveToPage(chosen.Tab.index);
            if (IsShown)
                Page.UpdateView(RoomTab.Keep);
        });
        swipe.OnPageChanged = (_, page) =>
        {
            if (pages.index != page)
                pages.index = page;
        };
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnSwitchAccount, AskForMyRoom);
        Hear<bool>(VornaSwagger.VornaSwaggerProtocal.ProfileEdit, _ => FollowLanguage());
        Hear(EventManager.Inst.JumpHallTab, tab => OpenTab(tab, RoomTab.Keep));
    }

    /// <summary>The server knows it now: it speaks it, and names rooms first where others do.</summary>
    void FollowLanguage()
    {
        AskForWords();
        OpenTab(HallRoomTab.Keep, RoomTab.Keep);
    }

    /// <summary>What the server says here in the player's own language.</summary>
    static void AskForWords()
    {
        CRPlazaLogic.Inst.RequestBannerList();
        CRPlazaLogic.Inst.RequestLabel();
    }

    void AskForMyRoom() => CRPlazaLogic.Inst.RequestMyRoom(_ => OpenTab(HallRoomTab.Keep, RoomTab.Keep));

    UIChatTabBase Page => GameHallData.currentRoomTab == HallRoomTab.MINE ? mine : all;

    /// <summary>Its lists ask for rooms from then on.</summary>
    public bool IsShown { get; private set; }

    protected override void UpdateInfo()
    {
        IsShown = true;
        head.ShowMe();
        OpenTab(HallRoomTab.Keep, RoomTab.Keep);
        swipe.LocatePage(GameHallData.currentRoomTab == HallRoomTab.MINE ? 1 : 0);
        AskForWords();
        NewModuelLogic.Inst.RequestRemindNewModuel(GameHall.AccountAnimationType.ChatRoomOpenAnimation);
    }

    /// <summary>Leads to a list of a page.</summary>
    public void OpenTab(HallRoomTab tab, RoomTab roomTab)
    {
        if (IsDestroyed)
            return;
        if (tab != HallRoomTab.Keep)
            pages.index = (int)tab;
        Page.UpdateView(roomTab);
    }
}
