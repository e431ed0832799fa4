using ChatRoom;
using Vorna.Engine;
using Xclient;

namespace Vorna;

/// <summary>An evening in a chat room: a seat, a line, the room made small and large again, and the way out.</summary>
static class RoomVisit
{
    /// <summary>It is always there.</summary>
    internal const long House = 100_001;

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    [Way]
    public static async Task Room(Walker me)
    {
        await me.Go("hall");
        UIHelper.EnterChatRoom(House);
        await me.See(UIDataMgr.UIChatRoom);
        await me.Until("the people of the room", () => RoomLogic.Inst.LogicData.roomLogined.Value);

        await SitDown(me);
        await me.Type("say", "Good evening, everybody! 👋");
        Keys.Press("Return");
        await me.Until("his own line", () => RoomMessageLogic.Inst.LogicData.roomMessages.Exists(line => line.msg is Xclient.SayTextRes));
        await me.See("line");

        await me.Tap("minify");
        await me.See(UIDataMgr.UIRoomMinify);
        await me.Tap("back");
        await me.See("back");
        await me.Tap("more");
        await me.See(UIDataMgr.UIRoomMiniClose);
        await me.Tap("ExitBtn");
        await me.Until("the way out", () => RoomLogic.Inst.LogicData.roomId == 0);
    }

    /// <summary>Everything that people can do is seen in the talk: gifts, dice, seats that change, and somebody whose camera is on.</summary>
    [Way]
    public static async Task Lines(Walker me)
    {
        await me.Go("hall");
        UIHelper.EnterChatRoom(House);
        await me.See(UIDataMgr.UIChatRoom);
        await me.Until("the people of the room", () => RoomLogic.Inst.LogicData is { roomLogined.Value: true, userList.Value.Count: > 2 });
        await SitDown(me);
        var own = RoomLogic.Inst.LogicData.userModel.Value!.ToUserTinyModel();
        var someone = RoomLogic.Inst.LogicData.userList.Value!.First(user => user.GetUserId() != own.Userid);
        var guest = someone.ToUserTinyModel();
        var talk = RoomMessageLogic.Inst.LogicData;
        talk.OnNoticeDiamondGift(new NotifySendDiamondGift { User = guest, toUser = own, Gift = new GiftView { Id = 80_002, Num = 3 }, Combo = 1, Room = new RoomView { Roomid = House } });
        talk.OnNoticeSendGift(new NotifySendGift { User = own, toUser = guest, Gift = new GiftView { Id = 80_001, Num = 1 }, lotteryAmounts = [500], Combo = 1, Room = new RoomView { Roomid = House } });
        RoomMicData.OnSwapMicIdxNotify(new NotifySwapMicOrder { User = guest, Target = own, fromOrder = 2, toOrder = 5 });
        RoomLogic.Inst.RequestJoyRoll();
        await me.Until("the dice", () => talk.roomMessages.Exists(static line => line.msg is ClientJoyModel));
        int[] bubbles = [12_004, 12_007, 12_003];
        foreach (var bubble in bubbles)
            AssetBundleManager.Inst.PreLoadAssetBundle(bubble);
        await me.Until("the bubbles", () => bubbles.All(AssetBundleManager.Inst.IsAtHand));
        foreach (var bubble in bubbles)
        {
            guest = someone.ToUserTinyModel();
            guest.Skin = new UserSkinInfo { chatStyle = bubble, entryAnimation = 17_001 };
            talk.OnNoticeChatText(new NotifySayText { User = guest, Text = "Who has seen my new bubble? 🎈" });
        }
        talk.AddEnterMessage(new ClientUserTinyModel(guest).ToClientUserModel());
        await me.Pause(2);
        await me.See("lines");

        var seated = Seats.micList.Value!.Values.First(static user => !user.IsMySelf());
        Seats.OnNoticeChangeMicVideo(new NoticeChangeMicVideo { userId = seated.GetUserId(), Video = true });
        Scene.Current.Root.GetComponentsInChildren<BigVideo>(true).First().Show(Scene.Current.Root.GetComponentsInChildren<SeatPlayer>().First(seat => seat.Mic == seated.GetMicOrder()));
        await me.See("camera");

        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, new CRGiftsData(1, null, 80_006));
        await me.Pause(3);
        await me.See("gift of the week");
    }

    /// <summary>In his own room, where a tap on a seat opens its menu. When somebody is faster, he takes the next one.</summary>
    public static async Task TakeSeat(Walker me)
    {
        while (!Seats.isMeInMic.Value)
        {
            if (Seats.GetAvailableMic() is [var free, ..])
                RoomMicLogic.RequestMicUp(PlayerData.Inst.id, free);
            await me.Pause(1);
        }
    }

    /// <summary>Takes a free seat; when somebody is faster, the next one.</summary>
    public static async Task SitDown(Walker me)
    {
        while (Seats.GetMyUserModel() == null)
        {
            var free = Seats.GetAvailableMic();
            var seat = Scene.Current.Root.GetComponentsInChildren<SeatPlayer>().FirstOrDefault(seat => free.Contains(seat.Mic));
            if (seat != null && Pointer.Reaches(seat.Node))
                Pointer.Tap(seat.Node);
            await me.Pause(1);
        }
        await me.See("seat");
    }
}
