using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Somebody has opened a lucky spin.</summary>
public sealed class UICRTurntableStartTips : PopupUIBase
{
    [Bind] readonly HeadInfo headComponent = null!;
    [Bind] readonly Text question = null!;
    [Bind] readonly Button btn_confirm = null!;

    /// <summary>Whoever only looks into the room goes in first.</summary>
    protected override void InitComponent() => Bind(btn_confirm, () =>
    {
        CloseUIForm();
        if (RoomLogic.Inst.LogicData.IsWaterfallPreEnter())
            EventManager.Inst.WaterfallEnterRoomAction.Invoke(new WaterfallDelayAction(static () => UIHelper.ShowInRoom(UIDataMgr.UICRTurntable)));
        else
            UIHelper.ShowInRoom(UIDataMgr.UICRTurntable);
    });

    protected override void RegisterEvents() => Hear(EventManager.Inst.OnCRTableFinish, _ => CloseUIForm());

    protected override void UpdateInfo()
    {
        if (CRTurntableLogic.Inst.LogicData.Turntable?.Owner is not { } owner)
            return;
        headComponent.Show((int)owner.Userid, owner.headPhoto, owner.headStyle);
        question.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("spin_opened"), owner.Name);
    }
}
