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

/// <summary>Who would like something of the player: friendship, which comes with a gift, or an answer.</summary>
public sealed class RoomSocialMessageView : Component
{
    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(static () =>
    {
        if (GiftsMakeFriendLogic.Inst.LogicData.total > 0)
            GiftsMakeFriendLogic.Inst.TryOpenReceiveUI();
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRMsgBox, (int)UICRMsgBox.CRMsgBoxType.MESSAGES);
        TrackEventManager.Tag("1000026", "res_click", "intoroom", 1, "res_id", "100076", "res_name", "room social msg");
    });
}
