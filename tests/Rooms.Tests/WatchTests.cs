using ChatRoom;
using ChessGame;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;
using Web;

namespace Vorna.Tests;

/// <summary>A room watches board games together, one after the other.</summary>
public sealed class WatchTests : IDisposable
{
    readonly TestClient client = new();
    readonly int stranger;

    public WatchTests()
    {
        TestClient.LogIn();
        stranger = client.Server.Play((Accounts accounts) => accounts.Create("Stranger", "", 81, 0).Id);
        client.Server.Play((Purse purse) => purse.Give(stranger, "welcome", Reason.Welcome, Amount.Coins(100_000)));
    }

    public void Dispose() => client.Dispose();

    static RebroadcastData Show => RebroadcastLogic.Inst.LogicData;

    static LDGameManager Game => LDGameManager.Inst;

    static bool IsShown => Game is { GameState: GameState.Playing, WatchType: Common.WatchGameType.ChatRoom };

    static Node? Board => Scene.FindComponent<Rebroadcast>()?.Node.FindBelow("board");

    /// <summary>The player's own room, with its seats turned to the board.</summary>
    static void Watch()
    {
        var isOpen = false;
        RoomApi.RoomCreate(new ReqCreateRoom { Name = "Watchers" }).Then(reply =>
        {
            UIHelper.EnterChatRoom(reply.Room.RoomId);
            isOpen = true;
        });
        TestApp.Until(() => isOpen && RoomLogic.Inst.LogicData.roomLogined.Value);
        RoomLogic.RequestChangeRoomMode(Xclient.RoomModeType.ModeWatchGame);
        TestApp.Until(static () => IsShown, TestApp.GameSpeed);
    }

    LudoTable Open(int player, RoomType rules = RoomType.Quick, int stake = 500) => client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(rules, TableMode.Public, stake,
        [new TablePlayer(player, "Stranger", "", 1, false), new TablePlayer(ComputerPlayers.FirstId, "Computer", "", 1, true)])))!;

    [Fact]
    public void Guests_play_when_nobody_else_does_and_the_next_game_follows_the_last()
    {
        Watch();
        var first = Show.gameId;
        Assert.NotNull(Board);
        Assert.True(Game.GamePlayers.TrueForAll(static player => player.Idx >= ComputerPlayers.FirstId));

        TestApp.Until(static () => Scene.FindComponent<LudoSimpleSettle>() != null, TestApp.GameSpeed);
        TestApp.Until(() => Show.gameId != first && IsShown, TestApp.GameSpeed);
        Assert.Null(Scene.FindComponent<LudoSimpleSettle>());
        client.AssertNothingFailed();
    }

    [Fact]
    public void People_are_shown_before_guests_and_the_newest_naming_wins()
    {
        Watch();
        var table = Open(stranger);
        RoomLogic.Inst.RequestGameLiveCmd(GameLiveCMD.LiveNext, 0, 0);
        TestApp.Until(() => Show.gameId == table.RoomId && IsShown, TestApp.GameSpeed);
        Assert.Equal(stranger, Game.WatchPlayerId);

        var other = Open(client.Server.Play((Accounts accounts) => accounts.Create("Other", "", 81, 0).Id), stake: 0);
        RebroadcastLogic.Inst.RequestRebroadcast(other.RoomId, 1);
        RebroadcastLogic.Inst.RequestRebroadcast(table.RoomId, stranger);
        TestApp.Run(1);
        Assert.Equal(table.RoomId, Show.gameId);
    }

    [Fact]
    public void Other_seats_end_the_show_without_a_trace()
    {
        Watch();
        RoomLogic.RequestChangeRoomMode(Xclient.RoomModeType.ModeEightAudio);
        TestApp.Until(static () => Scene.FindComponent<Rebroadcast>() == null);
        Assert.Equal((0, GameState.None, Common.WatchGameType.WatchGameTypeNone), (Show.gameId, Game.GameState, Game.WatchType));
        Assert.Null(PieceManager.Inst);
        Assert.False(GameNet.Inst.IsOpen());
        client.AssertNothingFailed();
    }
}
