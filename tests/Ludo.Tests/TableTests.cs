using Vorna.Engine;

namespace Vorna.Tests;

public class TableTests
{
    const int Stake = 100;

    [Theory]
    [InlineData(2, ChessGame.RoomType.Quick)]
    [InlineData(4, ChessGame.RoomType.Master)]
    public void A_whole_game_is_played_by_tapping(int players, ChessGame.RoomType rules)
    {
        using var client = new TestClient();
        TestClient.LogIn();
        var coins = PlayerData.Inst.gold;
        GameResults? results = null;
        EventManager.AddEvent<GameResults>("pelmar_game_result", this, found => results = found);
        Person.SitDown(players, rules);

        TestApp.Until(() => LDGameManager.Inst.GameState == GameState.Playing, TestApp.GameSpeed);
        Assert.Equal(players * 4, PieceManager.Inst!.All.Count());

        TestApp.Until(() => results != null, TestApp.GameSpeed, Person.TapWhatIsOffered);

        Assert.Equal(players, results!.infos.Count);
        client.AssertNothingFailed();
        Assert.DoesNotContain(client.Entries, entry => entry.Text.Contains("重置消息中心"));

        // The third place is paid too, though the result doesn't name its prize.
        var place = results.infos.FindIndex(info => info.info!.fPlayerInfo.Idx == PlayerData.Inst.id);
        var prize = LocalServer.Ludo.Prizes.Of(Stake, players).ElementAtOrDefault(place);
        // The moment of victory or defeat on the board comes first.
        TestApp.Until(() => Scene.Find("btn_home") != null);
        Person.LeaveGuide();
        TestApp.Run(1.5);
        Pointer.Tap(Scene.Find("btn_home")!);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMain) && PlayerData.Inst.gold == coins - Stake + prize);
    }

    [Fact]
    public void Playing_again_leads_to_a_new_table_of_the_same_kind()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        var isOver = false;
        EventManager.AddEvent<GameResults>("pelmar_game_result", this, _ => isOver = true);
        Person.SitDown(4, ChessGame.RoomType.Quick);
        TestApp.Until(() => isOver, TestApp.GameSpeed, Person.TapWhatIsOffered);
        var room = LDGameManager.Inst.RoomInfo;
        var before = room.roomId;

        TestApp.Until(() => Scene.Find("btn_again") != null);
        Person.LeaveGuide();
        TestApp.Run(1.5);
        Pointer.Tap(Scene.Find("btn_again")!);
        EventManager.RemoveEventObserver(typeof(Person));
        TestApp.Until(() => LDGameManager.Inst.GameState == GameState.Playing, TestApp.GameSpeed);
        Assert.NotEqual(before, room.roomId);
        Assert.Equal((ChessGame.RoomType.Quick, 4, Stake), (room.roomType, room.playerNum, room.cost));
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UILudo));
        Assert.Equal(16, PieceManager.Inst!.All.Count());
    }

    [Fact]
    public void Leaving_costs_the_stake_and_is_asked_first()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        var coins = PlayerData.Inst.gold;
        Person.SitDown(2, ChessGame.RoomType.Master);
        TestApp.Until(() => LDGameManager.Inst.GameState == GameState.Playing, TestApp.GameSpeed);

        // The card of the room shows itself first; the key would only put it away.
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UILDRoomInfo));
        UIManager.Inst.DestoryUIForms(UIDataMgr.UILDRoomInfo);
        PressEscape();
        TestApp.Until(IsAsked);
        TestApp.Run(0.5);
        PressEscape();
        TestApp.Run(0.5);
        Assert.False(IsAsked());
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UILudo));

        PressEscape();
        TestApp.Until(IsAsked);
        TestApp.Run(0.5);
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIMsgBoxStyle2)!.Node.FindBelow("btn_ok")!);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        Assert.Equal(coins - Stake, PlayerData.Inst.gold);

        static void PressEscape() => EventManager.Invoke(EventEnum.INPUT_ESC);

        static bool IsAsked() => UIManager.Inst.ExistUI(UIDataMgr.UIMsgBoxStyle2);
    }
}
