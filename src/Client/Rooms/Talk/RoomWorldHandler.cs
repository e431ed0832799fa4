using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;

namespace VornaRoom.Net.Message.Handle;

/// <summary>What is said in all rooms at once.</summary>
public sealed class RoomWorldHandler : IBaseHandler
{
    static RoomMessageData Talk => RoomMessageLogic.Inst.LogicData;

    // The player's own words

    [RoomMessageBody(Pck.ROOMWCSayText)]
    static void ROOMWCSayText(SendWorldChannelTextRes res) => OnSent(res.Code, res.isBaned, res.Toast);

    [RoomMessageBody(Pck.ROOMWCSendSticker)]
    static void ROOMWCSendSticker(SendWorldChannelStickerRes res) => OnSent(res.Code, res.isBaned, res.Toast);

    [RoomMessageBody(Pck.ROOMWCSendRoyalSticker)]
    static void ROOMWCSendRoyalSticker(SendWorldChannelRoyalStickerRes res) => OnSent(res.Code, res.isBaned, res.Toast);

    static void OnSent(int code, bool isBanned, NotifySystemUserBan? ban)
    {
        if (isBanned && ban != null)
            UIManager.Inst.MakeToast(TextFormat.Fill(LocalizationManager.GetLocalizationToastData("world_muted"), TimeHelper.OwnDateTime(ban.expireAt, "dd-MM-yyyy HH:mm")));
        else if (RoomToast.IsDone(code))
            EventManager.Invoke(EventEnum.SendMessageArea, RoomMessageData.WorldTab);
    }

    // Everybody's

    [RoomMessageBody(Pck.ROOMWCNotifySayText)]
    static void ROOMWCNotifySayText(NotifySendWorldChannelText notice) => Talk.OnWorldMessage(ChatType.Text, notice, notice.User);

    [RoomMessageBody(Pck.ROOMWCNotifySendSticker)]
    static void ROOMWCNotifySendSticker(NotifySendWorldChannelSticker notice) => Talk.OnWorldMessage(ChatType.SplineEmoji, notice, notice.User);

    [RoomMessageBody(Pck.ROOMWCNotifySendRoyalSticker)]
    static void ROOMWCNotifySendRoyalSticker(NotifySendWorldChannelSticker notice) => Talk.OnWorldMessage(ChatType.RoyalEmoji, notice, notice.User);

    [RoomMessageBody(Pck.ROOMWCPullMsg)]
    static void ROOMWCPullMsg(PullWorldChannelMsgRes res) =>
        Talk.SetWorldMessages(res.Messages.SelectMany(message => ContentOf(message).Select(content => (TypeOf(message.Mt), content))));

    static ChatType TypeOf(WCMsgType type) => type switch
    {
        WCMsgType.StickerFormat => ChatType.SplineEmoji,
        WCMsgType.RStickerFormat => ChatType.RoyalEmoji,
        WCMsgType.SpecStickerFormat => ChatType.VornaEmoji,
        WCMsgType.GiftNoticeFormat or WCMsgType.BoxUnpackFormat => ChatType.GiftDiamond,
        _ => ChatType.Text,
    };

    /// <summary>Mostly one line; nothing for what these rooms don't know.</summary>
    static IEnumerable<object> ContentOf(WorldChannelMessage message) => message.Mt switch
    {
        WCMsgType.TextFormat => Read<NotifySendWorldChannelText>(message.Content),
        WCMsgType.StickerFormat or WCMsgType.RStickerFormat => Read<NotifySendWorldChannelSticker>(message.Content),
        WCMsgType.SpecStickerFormat => Read<NotifySendSpecSticker>(message.Content),
        WCMsgType.GiftNoticeFormat => Read<NotifySendDiamondGift>(message.Content).Select(RoomMessageData.NoticeOf),
        WCMsgType.BoxUnpackFormat => Read<NotifyUnpackBoxGift>(message.Content).SelectMany(RoomMessageData.HiddenIn),
        _ => [],
    };

    static IEnumerable<T> Read<T>(byte[] content) where T : class => Messages.TryDecode<T>(content, out var found) ? [found] : [];
}
