using ChessGame;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>An event lays things on the board and gives points for captures; whoever ends his move on a thing has it.</summary>
public sealed class EventOnBoardTests : IDisposable
{
    readonly PictureServer pictures = new();
    readonly ScriptedTable table;
    readonly FlushActivityPropResponse things = new() { numAll = 2 };

    public EventOnBoardTests()
    {
        things.gridProps.Add(new GridProp { Area = ChessMapArea.Red, gridPosition = 8 });
        var star = pictures.Add("/star.webp", File.ReadAllBytes(Path.Combine(Templates.Root, "Textures", "Emoji", "star.webp")));
        table = new ScriptedTable(
            prepare: room =>
            {
                (room.propUrl, room.activityPropId) = (star, 7);
                room.gameRankData = new GameRankData { gameRankNum = 3, gameRankMaxNum = 20, integralIconUrl = star };
                room.gameRankData.integralTypes.Add(new Common.IntegralTypeEntity { integralType = 1, integralNum = 2 });
            },
            places: new() { [ScriptedTable.PieceOf(ChessMapArea.Red, 0)] = new MoveInfo(5, ChessMapArea.Red) },
            things: things);
    }

    public void Dispose()
    {
        table.Dispose();
        pictures.Dispose();
    }

    static string Text(string node) => Scene.Current.Root.FindBelow(node)!.GetComponentInChildren<Text>()!.Content;

    [Fact]
    public void Whoever_comes_first_and_waits_for_the_others_sees_what_lies_on_the_board()
    {
        Hand.See(UIDataMgr.UILudo, "nodeAct");
        Assert.Equal("X2", Text("txtAct"));
        TestApp.Until(static () => Scene.Current.Root.FindBelow("nodeProp")!.GetComponentInChildren<RawImage>() != null);
        Hand.Draw("things on the board");
    }

    [Fact]
    public void A_thing_is_taken_by_the_piece_that_ends_its_move_there()
    {
        var things = new FlushActivityPropResponse { numAll = 4 };
        things.gridProps.AddRange([new GridProp { Area = ChessMapArea.Red, gridPosition = 8 }, new GridProp { Area = ChessMapArea.Green, gridPosition = 3 }, new GridProp { Area = ChessMapArea.Blue, gridPosition = 12 }]);
        table.Say(Command.FlushActProp, things);
        Hand.See(UIDataMgr.UILudo, "nodeAct");
        Assert.Equal("X4", Text("txtAct"));
        table.Move(ScriptedTable.PieceOf(ChessMapArea.Red, 0), new MoveInfo(8, ChessMapArea.Red));
        TestApp.Until(() => Text("txtAct") == "X5");
        Hand.See(UIDataMgr.UILudo, "nodeAct");
        table.Say(Command.ComboNum, new ComboNumResponse { comboNum = 3 });
        TestApp.Run(0.4);
        Hand.See(UIDataMgr.UILudo, "txtCombo");
    }

    [Fact]
    public void What_can_be_found_is_explained_as_soon_as_the_server_has_told_it()
    {
        table.Say(Command.FlushActProp, new FlushActivityPropResponse { numAll = 1 });
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UILudo, "nodeAct"));
        Hand.Tap(UIDataMgr.UILudo, "nodeAct");
        Assert.False(Hand.Shows(UIDataMgr.UILudo, "nodeActTip"));

        var thing = new GameHallV2.ActivityPropConfig { propId = 7 };
        thing.propTipsJsons.Add(new() { languageId = (Common.LanguageIdPelmar)LanguageManager.Inst.LangID, Content = "Stars bring points" });
        var told = new GameHallV2.ActivityPropConfigResponse();
        told.activityPropConfigs.Add(thing);
        Net.Message.MessageManager.Inst.RegisterHandlers();
        Net.Message.MessageManager.Inst.DispatchMessage<Net.Message.HallMessageBody>((int)MessageTypeV2.ActivityPropConfigCmd, Messages.Encode(told), out _, 0, 0, nameof(MessageTypeV2.ActivityPropConfigCmd));
        TestApp.Run(0.5);
        Hand.Tap(UIDataMgr.UILudo, "nodeAct");
        Assert.Equal("Stars bring points", Text("nodeActTip"));
        Pointer.Tap(ScriptedTable.Board.Node.FindBelow("chessBoard")!);
        EventManager.Invoke(EventEnum.TOUCH_ANY_UI, "");
        TestApp.Run(0.2);
        Assert.False(Hand.Shows(UIDataMgr.UILudo, "nodeActTip"));
    }

    [Fact]
    public void A_developer_chooses_his_next_throw()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGMDice);
        Hand.Tap(UIDataMgr.UIGMDice, "0/6");
        TestApp.Until(() => table.Heard.Any(message => message.Command == Command.GameGmThrow && Messages.Decode<GameGMThrowRequest>(message.Body) is { firstNum: 6, secondNum: 1 }));
        Assert.False(Hand.Part(UIDataMgr.UIGMDice, "0/1")!.GetComponent<Toggle>()!.IsOn);
    }
}
