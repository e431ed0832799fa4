using GameHall;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;

namespace Vorna.Tests;

public sealed class FreeCoinsTests
{
    [Fact]
    public void Whoever_has_lost_everything_can_play_on_but_a_stake_on_the_table_is_not_lost_yet()
    {
        using var client = new TestClient();
        client.GoToTable();
        var id = PlayerData.Inst.id;
        client.Server.Play((Purse purse) => purse.Take(id, "spent", Reason.Bought, Amount.Coins(purse.BalanceOf(id).Coins)));

        ReceiveFreeResponse? answer = null;
        EventManager.AddEvent<ReceiveFreeResponse>(nameof(Command.ReceiveFree), this, reply => answer = reply);
        HallNet.Inst.RequestFreeGold(2);
        TestApp.Until(() => answer != null);
        Assert.Equal((OperateResult.Failed, 0), (answer!.Result, client.CoinsOf(id)));

        GameNet.Inst.SendQuitRoom();
        TestApp.Run(0.5);
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        EventManager.Inst.QuitLDRoom.Invoke(false);
        Hand.Tap(UIDataMgr.UIFreegold, "SendBtn");
        Hand.Tap(UIDataMgr.UIGet, "CloseButton");
        TestApp.Until(() => PlayerData.Inst.gold == 200 && !UIManager.Inst.ExistUI(UIDataMgr.UIGet));
        HallNet.Inst.RequestFreeGold(2);
        answer = null;
        TestApp.Until(() => answer != null);
        Assert.Equal(200, client.CoinsOf(id));
    }

    [Fact]
    public void Whoever_gives_up_the_game_that_has_taken_his_last_coins_gets_some_for_the_next()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        var me = PlayerData.Inst.id;
        var other = client.Server.Play(static (ComputerPlayers computers) => computers.All()[0].Id);
        client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(ChessGame.RoomType.Quick, TableMode.Public, 0,
            [new TablePlayer(me, "Player", "", 1, false), new TablePlayer(other, "Computer", "", 1, true)])));
        client.Server.Play((Purse purse) => purse.Take(me, "spent", Reason.Bought, Amount.Coins(purse.BalanceOf(me).Coins)));
        client.LoseLine();
        Hand.See(UIDataMgr.UIMsgBox, "btn_cancel");
        // What he is told of his coins before, while he still sits there, brings none.
        TestApp.Run(3);
        var answers = new List<string>();
        EventManager.AddEvent<ReceiveFreeResponse>(nameof(Command.ReceiveFree), this, _ => answers.Add("coins"));
        EventManager.AddEvent<MatchReGameResponse>(nameof(Command.MatchRegame), this, _ => answers.Add("game"));
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_cancel");
        Hand.See(UIDataMgr.UIFreegold, "SendBtn");
        Assert.Equal(["coins", "game", "coins"], answers);
    }
}
