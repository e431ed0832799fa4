using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;
using Pck = Enums.Pck;

namespace Vorna.Tests;

/// <summary>The list of games in a room that somebody else runs.</summary>
public sealed class GamesListTests() : EveningInRoom(areSeated: false, static rooms => rooms.All.First())
{
    static bool IsLocked(string game) => Hand.Shows(UIDataMgr.UICRJoyCenter, $"{game}/lock");

    [Fact]
    public void A_visitor_sees_what_only_the_owner_begins_until_it_is_on()
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.See(UIDataMgr.UICRJoyCenter, "btn_vote/lock");
        Hand.Draw("games");
        Assert.True(IsLocked("btnTruthOrDare") && !IsLocked("btnRoll"));
        TruthOrDareLogic.Inst.LogicData.gameModel.Value = new();
        TestApp.Run(0.1);
        Assert.False(IsLocked("btnTruthOrDare"));
    }

    [Fact]
    public void Whoever_opens_the_list_before_the_room_has_told_of_its_games_gets_them_as_soon_as_it_has()
    {
        TestClient.Settle();
        RoomBingoLogic.Inst.LogicData.isOn = RoomBingoLotteryLogic.Inst.LogicData.isOn = false;
        GuessedNumberLogic.Inst.LogicData.config.Value = null!;
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.See(UIDataMgr.UICRJoyCenter, "btn_vote");
        Assert.Equal([false, false, false], Shown());
        var height = Hand.Part(UIDataMgr.UICRJoyCenter, "games")!.Parent!.Size.Y;
        RoomBingoLogic.Inst.RequestConfig();
        RoomBingoLotteryLogic.Inst.RequestConfig();
        RoomLogic.RequestRoomGuessGameConfig();
        TestClient.Settle();
        TestApp.Run(0.5);
        Assert.Equal([true, true, true], Shown());
        Assert.True(Hand.Part(UIDataMgr.UICRJoyCenter, "games")!.Parent!.Size.Y > height);

        static bool[] Shown() => [.. new[] { "btn_bingo", "btn_bingoLottery", "btnGuessedNumber" }.Select(static game => Hand.Shows(UIDataMgr.UICRJoyCenter, game))];
    }

    [Fact]
    public void Whoever_has_drawn_a_number_can_tap_in_the_room_at_once()
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.Tap(UIDataMgr.UICRJoyCenter, "btnLucky");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UICRJoyCenter));
        TestApp.Run(0.4);
        var games = Hand.Part(UIDataMgr.UIChatRoom, "games")!;
        Pointer.Tap(games.LocalToWorld(games.Rect.Centre));
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UICRJoyCenter));
    }

    [Fact]
    public void A_bingo_that_is_opened_just_as_he_comes_in_has_its_card_beside_the_talk()
    {
        client.Server.Play((LocalServer.Rooms rooms) => rooms.GuestOf(ben.Id)!.Role = RoomRole.Admin);
        TestApp.Run(1);
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.bingo_game_config));
        RoomBingoLogic.Inst.RequestConfig();
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) == 1);
        Asks<BingoGameConfigSubmitRes>(Pck.ROOMBINGOConfig, new BingoSetting().GetReq());
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIChatRoom, "bingoItem"));
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.bingo_game_config));
        TestClient.Settle();
        Assert.True(Hand.Shows(UIDataMgr.UIChatRoom, "bingoItem"));
    }
}
