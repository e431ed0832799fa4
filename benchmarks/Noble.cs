/*
 * Measures the effects that VIP and royal users bring. Shines enters a room, opens the heat window
 * and leaves an EachFrame that feeds notices straight into the logic: heat in each frame, a chat
 * line in every third and a box in every 240th. Opens runs its own stage, shows two pages of the
 * shop one after the other and returns the slowest frame of both.
 */
using ChatRoom;
using PelmarStore;
using Vorna.Engine;
using Xclient;

namespace Vorna.Benchmarks;

/// <summary>What VIPs and royal players bring into a room and into the shop.</summary>
static class Noble
{
    const long House = 100_001;
    const int People = 20, FramesForLine = 3, FramesForBox = 240;

    [Moving("coloured names, heat and a box over a room", Opens = true, HasNews = true, IsLong = true)]
    static void Shines(Stage stage)
    {
        stage.EnterGame("hall").Node.Destroy();
        UIHelper.EnterChatRoom(House);
        stage.Until(static () => RoomLogic.Inst.LogicData.roomLogined.Value && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        stage.Wait(5);
        GiftHeatLogic.Inst.LogicData.HotPlayRoundId();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGiftHeat);
        var box = new NotifyUnpackBoxGift
        {
            boxId = 1,
            User = Guest(1),
            toUser = Guest(2),
            Room = new RoomView { Roomid = House },
            Details = { new BoxGiftItem { Id = 1, Name = "Lantern", isHide = true } },
        };
        var frames = 0;
        stage.EachFrame = () =>
        {
            if (frames % FramesForBox == 0)
                UIManager.Inst.ShowUIForms(UIDataMgr.UIBlindboxUnboxing, box);
            // The level changes every 60 frames and runs from 1 to 4: frame 59 gives 1, frame 60
            // gives 2, and frame 240 gives 1 again.
            GiftHeatLogic.Inst.OnNotifyHotPlayValue(new NotifyHotPlayValue { hotLevel = 1 + frames / 60 % 4, hotValue = frames });
            // The increment comes before the guest is chosen, so frames 0, 3 and 6 let guests 1, 4
            // and 7 speak; as 3 and 20 share no divisor, all 20 get a turn.
            if (frames++ % FramesForLine == 0)
                RoomMessageLogic.Inst.LogicData.OnNoticeChatText(new NotifySayText { User = Guest(frames % People), Text = "What a night!" });
        };
    }

    /// <summary>
    /// The remainder by 3 picks one of three neighbouring name effects, so guests 3 and 6 share the
    /// one at Vip3.
    /// </summary>
    static UserTinyModel Guest(int number) => new()
    {
        Userid = 1_000_000 + number,
        Name = $"Guest {number}",
        Skin = new UserSkinInfo { colorfulNickname = (int)NameEffectEnum.Vip3 + number % 3 },
    };

    [Measured("the pages of VIP and royal levels open")]
    static IEnumerable<Figure> Opens()
    {
        using var stage = new Stage();
        stage.EnterGame("hall").Node.Destroy();
        stage.Wait(10);
        var slowest = 0.0;
        foreach (var page in new[] { new StoreParam(VipType.Vip2), new StoreParam(PrivilegeTab.Royal) })
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, page);
            // The sleep between frames isn't part of the measured time.
            for (var end = Clock.Time + 3; Clock.Time < end; Thread.Sleep(1))
                slowest = Math.Max(slowest, stage.Frame().Milliseconds);
        }
        return [new Figure("slowest frame", Math.Round(slowest, 1), 50)];
    }
}
