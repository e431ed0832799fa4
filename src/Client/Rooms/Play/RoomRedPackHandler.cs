using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;

namespace VornaRoom.Net.Message.Handle;

/// <summary>The red packs of the room.</summary>
public sealed class RoomRedPackHandler : IBaseHandler
{
    public const int Expired = 1109, Empty = 1110, AlreadyOpened = 1111, StillClosed = 1112, EnoughToday = (int)Code.PROPUseDayLimit;

    static RedPackData Packs => RedPackLogic.Inst.LogicData;

    static RoomMessageData Talk => RoomMessageLogic.Inst.LogicData;

    [RoomMessageBody(Pck.RoomRpNotifyView)]
    static void OnNotifyRedPackView(NotifyRedPackView notice)
    {
        Packs.Set(notice.M);
        RedPackLogic.UpdateRedPacks();
    }

    [RoomMessageBody(Pck.RoomRpNotifyRecv)]
    static void OnNotifyRecvRedPack(NotifyRecvRedPack notice)
    {
        if (notice.M == null)
            return;
        Packs.Add(notice.M);
        RedPackLogic.UpdateRedPacks();
    }

    /// <summary>A great one, in this room or another.</summary>
    [RoomMessageBody(Pck.RoomRpNotifyAttractBarrage)]
    static void OnNotifyAttractBarrage(NotifyRedPackAttractBarrage notice)
    {
        Talk.AddBroadCastMessage(BroadcastType.RedPack, notice);
        RoomViewHelper.GetRoomDataView()?.RefreshMessageView();
    }

    [RoomMessageBody(Pck.RoomRpUnpack)]
    static void OnUnpackRedPack(UnpackRedPackRes res)
    {
        if (res.Code is not ((int)Code.Succ or Expired or Empty or AlreadyOpened or EnoughToday))
            return;
        Packs.Try(res.Code == (int)Code.Succ ? res.Coin : 0);
        // An open window still shows it, and puts it away when it closes.
        if (!UIManager.Inst.ExistUI(UIDataMgr.UIRedPack))
            RedPackLogic.Inst.RemoveUnpackRedPack();
    }

    /// <summary>The window shows them.</summary>
    [RoomMessageBody(Pck.RoomRpShowDetails)]
    static void OnShowRedPackDetails(ShowRedPackDetailsRes res)
    {
    }

    /// <summary>Whoever says thank you sees it with the others.</summary>
    [RoomMessageBody(Pck.RoomRpSendNotes)]
    static void OnSendRedPackThanksNote(SendRedPackThanksNoteRes res)
    {
    }

    [RoomMessageBody(Pck.RoomRpNotifySendNotes)]
    static void OnNotifyThanksNote(NotifyRedPackThanksNote notice)
    {
        if (!ClientRoomLocalSetting.instance.redPackThanksMessage)
            return;
        Talk.OnNoticeChatText(new NotifySayText { User = notice.Sender, Text = LocalizationManager.GetLocalizationData("thank_message"), atUsers = [notice.User] });
    }

    [RoomMessageBody(Pck.RoomRpNotifyActive)]
    static void OnNotifyRedPackActive(NotifyRedPackActive notice) => Packs.Begin(notice.Uuid);

    [RoomMessageBody(Pck.RoomRpNotifyEnd)]
    static void OnNotifyRedPackEnd(NotifyRedPackEnd notice)
    {
        Packs.End(notice.Uuid);
        RedPackLogic.UpdateRedPacks();
    }
}
