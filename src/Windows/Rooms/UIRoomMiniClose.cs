using ChatRoom;
using Vorna.Engine;

namespace Vorna;

/// <summary>The player turns away from a room: he leaves it, or it goes on beside what he does next.</summary>
public sealed class UIRoomMiniClose : PopupUIBase
{
    [Bind("ExitBtn")] readonly Button m_exitBtn = null!;
    [Bind("KeepBtn")] readonly Button m_keepBtn = null!;

    protected override void InitComponent()
    {
        base.InitComponent();
        Bind(m_exitBtn, Leave);
        Bind(m_keepBtn, Keep);
    }

    static void Leave()
    {
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIRoomMiniClose);
        UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.Other);
        GameData.Inst.DeleteWebMemKeySelf();
        GameData.Inst.DeleteWebCacheSelf();
    }

    static void Keep()
    {
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIRoomMiniClose);
        RoomCloseGroup.Minify();
    }
}
