using Vorna.Engine;

namespace Vorna;

/// <summary>After a game: a voice room has a seat for whoever wants to go on talking. The banner leaves by itself.</summary>
public sealed class UIInviteChatRoom : PopupUIBase
{
    [Bind] readonly NotificationMessage notificationMessage = null!;
    [Bind] readonly Button btn_cancel = null!;
    [Bind] readonly Button btn_confirm = null!;

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.TopPopUp, UIFormShowMode.Normal, UIFormLucenyType.None);

    protected override void InitComponent()
    {
        Bind(btn_cancel, () =>
        {
            notificationMessage.HideNotificationY();
            TrackEventManager.TagClick("game_invite_room", "game_invite_room_click", "100501", "room_id", "0", "type", "2");
        });
        Bind(btn_confirm, () =>
        {
            if (!notificationMessage.CanOperator)
                return;
            notificationMessage.HideNotificationY();
            EventManager.Invoke(EventEnum.InviteToChatRoom);
        });
    }

    protected override void UpdateInfo() => notificationMessage.Init(CloseUIForm);
}
