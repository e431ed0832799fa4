using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Friends and conversations without leaving the room. Opened with the number of a page.</summary>
public sealed class UICRMsgBox : MovePopup
{
    public enum CRMsgBoxType { FRIENDS = 0, MESSAGES = 1 }

    public enum CRMsgOp { UpdateTab = 0 }

    [Bind("tabs")] readonly UIToggleController m_togCtrl = null!;

    public override void Display(object? arg)
    {
        base.Display(arg);
        m_togCtrl.ChangeTog(arg as int? ?? (int)CRMsgBoxType.FRIENDS);
    }

    protected override bool HandleMsg(object key, object?[]? args)
    {
        if (key is not CRMsgOp.UpdateTab)
            return base.HandleMsg(key, args);
        m_togCtrl.ChangeTog(args?.FirstOrDefault() as int? ?? 0);
        return true;
    }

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
        EventManager.Inst.OnFriend += Refresh;
        Refresh();
    }

    protected override void OnDisabled() => EventManager.Inst.OnFriend -= Refresh;

    void Refresh()
    {
        var shown = friendTypeTab.GetTogIndex == Network ? Friends.fbFriends : Friends.gameFriends;
        text_count.Content = $"{shown.Count} / {PlayerData.Inst.GetFriendsCount()}";
    }
}
