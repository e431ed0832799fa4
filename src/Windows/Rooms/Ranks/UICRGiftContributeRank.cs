using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Who has given somebody most during the last days, and how much the player lacks to climb one place.</summary>
public sealed class UICRGiftContributeRank : MovePopup, IOpensWith<ClientUserModel>
{
    enum TabEnum { Seven = 1, Thirty = 2 }

    const float RefreshDuration = 300;
    const int LastTold = 50;

    [Bind] readonly List loopList = null!;
    [Bind] readonly Button btnRule = null!;
    [Bind] readonly ActiveOneGroup tabGroup = null!;
    [Bind] readonly Text txtDate = null!;
    [Bind("goEmpty/words")] readonly Text nobody = null!;
    [Bind] readonly Node own = null!;
    [Bind] readonly RoomRankItem meItem = null!;
    [Bind] readonly Node goDistance = null!;
    [Bind] readonly Button btnGoGift = null!;

    List<RoomMemberContrib>? _memberContributes;
    ClientUserModel? _userModel;
    TabEnum _currentTab = TabEnum.Seven;

    bool _isMe => _userModel?.IsMySelf() == true;

    protected override void InitComponent()
    {
        loopList.Rows(() => _memberContributes, static fan => new ClientMemberContrib(fan).GetUserId(), static (RoomRankItem row, RoomMemberContrib fan) => row.RefreshItem(new ClientMemberContrib(fan)));
        Bind(btnRule, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UITopFansRule));
        Bind(btnGoGift, OnGoGift);
        tabGroup.AddIdxChange(OnTab);
    }

    public void Display(ClientUserModel user)
    {
        _userModel = user;
        ShowFans(null);
        nobody.Key = _isMe ? "room_rank_nobody" : "fans_nobody";
        txtDate.Content = "";
        own.SetActive(!_isMe);
        meItem.Node.SetActive(false);
        goDistance.SetActive(false);
        tabGroup.SetIdxForce(0);
    }

    void OnTab(int tab)
    {
        if (_currentTab != (TabEnum)(tab + 1))
            loopList.MoveTo(0);
        _currentTab = (TabEnum)(tab + 1);
        AskAgain();
    }

    protected override void Ask()
    {
        if (_userModel is not { } user)
            return;
        RoomLogic.RequestFansRank(this, user.GetUserId(), (int)_currentTab, Show);
        After(RefreshDuration, AskAgain);
    }

    void Show(RespFansRank reply)
    {
        if (reply.RankType != (int)_currentTab)
            return;
        ShowFans(reply.UserLists);
        var days = _currentTab == TabEnum.Seven ? 7 : 30;
        txtDate.Content = TimeHelper.Range(Date(reply.Timestamp - (days - 1) * 86_400), Date(reply.Timestamp));
        if (!_isMe && reply.Myself is { } me)
            ShowMe(me);
    }

    void ShowFans(List<RoomMemberContrib>? fans)
    {
        _memberContributes = fans;
        loopList.Refresh();
    }

    static DateTime Date(long seconds) => TimeHelper.ToUtcDateTime(seconds, second: true);

    void ShowMe(RoomMemberContrib me)
    {
        var ahead = me.Rank is > 1 and <= LastTold ? _memberContributes?.FindLast(fan => fan.Points > me.Points) : null;
        goDistance.SetActive(ahead != null);
        meItem.Node.SetActive(true);
        meItem.RefreshItem(new ClientMemberContrib(me), ahead?.Points - me.Points + 1);
    }

    void OnGoGift()
    {
        var user = _userModel;
        CloseUIForm();
        CardGiftGroup.Give(user);
    }
}

/// <summary>How the fans of somebody are ranked.</summary>
public sealed class UITopFansRule : RulePage;
