using System.Numerics;
using ChatRoom;
using Vorna.Engine;
using Xclient;

namespace Vorna.Benchmarks;

/// <summary>A chat room in which people come and go, sit down and talk, much faster than in life.</summary>
static class Rooms
{
    const long House = 100_001;

    [Moving("a busy room", HasNews = true)]
    static void Busy(Stage stage)
    {
        Enter(stage);
        stage.EachFrame = Say;
    }

    /// <summary>Somebody reads back through a long evening, while the others talk on.</summary>
    [Moving("25,000 lines of chat scroll", HasNews = true)]
    static void Reading(Stage stage)
    {
        const int Lines = 24_900;
        Enter(stage);
        RoomMessageLogic.Inst.LogicData.MessageBottom(false);
        for (var i = 0; i < Lines; i++)
            Say();
        stage.Wait(1);
        var lines = Stage.Root.FindBelow("lines")!.GetComponent<ScrollView>()!;
        stage.EachFrame = () => lines.Velocity = new Vector2(0, -2500);
    }

    static void Enter(Stage stage)
    {
        stage.EnterGame("hall").Node.Destroy();
        UIHelper.EnterChatRoom(House);
        stage.Until(() => RoomLogic.Inst.LogicData.roomLogined.Value && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        stage.Wait(5);
    }

    static void Say()
    {
        var count = RoomMessageLogic.Inst.LogicData.roomMessages.Count;
        var line = new NotifySayText { User = new UserTinyModel { Userid = 1_000_000 + count % 40, Name = $"Guest {count % 40}", Level = count % 60 }, Text = $"Line {count}: who plays after this song? 🎉" };
        RoomMessageLogic.Inst.LogicData.OnNoticeChatText(line);
    }
}
