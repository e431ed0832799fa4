using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Hangs below the three dots: a better room for its owner, and the way out.</summary>
public sealed class UIRoomMore : PopupUIBase
{
    const int KnightRoom = 4;

    [Bind("UpgradeBtn")] readonly Button m_upgradeBtn = null!;
    [Bind("LeaveBtn")] readonly Button leave = null!;

    /// <summary>The window in which a room of this type becomes a better one.</summary>
    public static UIData Upgrade => RoomLogic.Inst.LogicData.webRoomInfo.Value?.GetRoomType() >= KnightRoom ? UIDataMgr.UIRoomUpgradeKnight : UIDataMgr.UIRoomUpgrade;

    protected override void InitComponent()
    {
        Bind(m_upgradeBtn, () => Lead(Upgrade));
        Bind(leave, () => Lead(UIDataMgr.UIRoomMiniClose));
    }

    void Lead(UIData window)
    {
        CloseUIForm();
        UIManager.Inst.ShowUIForms(window);
    }
}
