using Vorna.Engine;

namespace Vorna;

/// <summary>The friends' tab of the hall: friends, conversations, and those with whom one has played.</summary>
public sealed class UINewSocial : FixedUIBase
{
    const int Friends = 0, Messages = 1, Recent = 2;

    [Bind("tabs")] readonly UIToggleController toggleController = null!;
    [Bind] readonly RedDotItem message_red_dot = null!;
    [Bind] readonly Button btnAdd = null!;
    [Bind] readonly Button btnSearch = null!;
    [Bind("friends")] readonly ChatRoom.UIFriendsSearch search = null!;

    protected override void InitComponent()
    {
        toggleController.onIndexChanged.Add(OnPage);
        AddClick(btnAdd, () =>
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIAddFriend, new AddFriendData(UseType.Friend, null));
            TrackEventManager.TagClick("social_gamefrientds", "add_a_game_friend_friends_click", "100060");
        });
        AddClick(btnSearch, () =>
        {
            if (toggleController.GetTogIndex != Friends)
                toggleController.ChangeTog(Friends);
            search.Toggle();
        });
    }

    protected override void RegisterEvents() => Hear<MainType>(EventEnum.UIMainTabChange, OnMainTab);

    protected override void OnStarted()
    {
        if (message_red_dot.IsShown)
            toggleController.ChangeTog(Messages);
        else if (RevertManager.Inst.m_changeToSocial)
            toggleController.ChangeTog(RevertManager.Inst.m_socialTogIndex);
        // The friends' page still asks which of its own to open. Without it nobody would forget the way.
        if (toggleController.GetTogIndex != Friends)
            RevertManager.Inst.m_changeToSocial = false;
    }

    void OnMainTab(MainType tab)
    {
        if (tab == MainType.SOCIAL && message_red_dot.IsShown)
            toggleController.ChangeTog(Messages);
    }

    void OnPage(int index)
    {
        if (index != Friends)
            search.Close();
        switch (index)
        {
            case Friends:
                if (GameData.Inst.m_downloadChaneId == DownloadChannel.HUAWEI)
                    HallNet.Inst.SendFriendList(false);
                TrackEventManager.TagClick("social", "social_friends_click", "100020");
                break;
            case Messages:
                TrackEventManager.TagClick("social", "social_message_click", "100021");
                break;
            case Recent:
                EventManager.Inst.OnRecent.Invoke();
                TrackEventManager.TagClick("social", "social_recent_click", "100022");
                break;
        }
        EventManager.Inst.OnNewSocialChanged.Invoke(index);
    }

    protected override void OnDestroyed()
    {
        RevertManager.Inst.m_socialTogIndex = toggleController.GetTogIndex;
        base.OnDestroyed();
    }
}
