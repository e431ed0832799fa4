/*
 * Keeps gifts coming into a chat room at a steady rate while the room is drawn. Storm and Great
 * differ in the rate, in the gifts they choose by FxCnt, and in that Great also waits until a film
 * plays. The shared Give enters the room, waits for the login and the gift list, gives each chosen
 * gift once, and leaves a stream running in EachFrame.
 */
using ChatRoom;
using Vorna.Engine;
using Xclient;

namespace Vorna.Benchmarks;

/// <summary>Everybody in a full room gives something at once.</summary>
static class Gifts
{
    const long House = 100_001;

    [Moving("a storm of gifts", HasNews = true)]
    static void Storm(Stage stage) => Give(stage, 50, static gift => gift.FxCnt == 0);

    [Moving("great gifts over a full room", Opens = true, HasNews = true, IsLong = true)]
    static void Great(Stage stage)
    {
        Give(stage, 5, static gift => gift.FxCnt > 0);
        stage.Until(static () => Stage.Root.GetComponentsInChildren<VideoSurface>().Any(static film => film.IsPlaying));
    }

    static void Give(Stage stage, double perSecond, Predicate<Web.Prop> isWanted)
    {
        stage.EnterGame("hall").Node.Destroy();
        UIHelper.EnterChatRoom(House);
        stage.Until(static () => RoomLogic.Inst.LogicData.roomLogined.Value && RoomGiftLogic.Inst.LogicData.roomGifts.Value is { HasData: true });
        var gifts = RoomGiftLogic.Inst.LogicData.roomGifts.Value!.GetGifts(GiftTabType.All)!.FindAll(isWanted);
        for (var i = 0; i < gifts.Count; i++)
            Give(gifts[i], i);
        stage.Wait(6);
        var given = 0;
        var begun = Clock.Time;
        stage.EachFrame = () =>
        {
            // The clock sets the count, not the frame: at 50 a second, five gifts are due 0.1 s
            // after begun, so a long frame is followed by several at once.
            for (; given < (Clock.Time - begun) * perSecond; given++)
                Give(gifts[given % gifts.Count], given);
        };
    }

    internal static void Give(Web.Prop gift, int number)
    {
        var room = RoomLogic.Inst.LogicData;
        // Number 47 comes from Guest 7, goes to Seat 7 and counts 8 pieces.
        RoomMessageLogic.Inst.LogicData.OnNoticeDiamondGift(new NotifySendDiamondGift
        {
            User = new UserTinyModel { Userid = 5000 + number % 40, Name = $"Guest {number % 40}" },
            toUser = new UserTinyModel { Userid = 6000 + number % 8, Name = $"Seat {number % 8}" },
            Gift = new GiftView { Id = gift.Id, Name = gift.Name, Price = gift.Price, Num = 1 + number % 10, Fx = 1, micEffect = true },
            Room = new RoomView { Roomid = room.roomId, Roomidx = room.roomId },
            Combo = 1,
            gameSeat = -1,
        });
    }
}
