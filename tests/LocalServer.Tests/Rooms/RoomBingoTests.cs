using Vorna.LocalServer.Ludo;
using Xclient;
using Code = Enums.Code;

namespace Vorna.LocalServer.Tests;

public sealed class RoomBingoTests
{
    readonly ServerClock clock = new(speed: 0);
    readonly Room room = new(1, 7) { Name = "" };

    RoomGuest Enter(int player)
    {
        var guest = new RoomGuest(room, new TablePlayer(player, "", "", 1, IsComputer: false));
        room.Add(guest);
        return guest;
    }

    /// <summary>Two can win, and one of them goes.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Nobody_waits_for_somebody_who_has_left(bool leavesFirst)
    {
        var (ana, ben, hasEnded) = (Enter(7), Enter(8), false);
        var game = new RoomBingo(ana, new BingoGameConfig { maxUser = 2, bingoMode = 2 }, clock, new Random(1)) { Over = _ => hasEnded = true };
        game.Open();
        Assert.Equal([Code.Succ, Code.Succ, Code.Succ], [game.SignUp(ana), game.SignUp(ben), game.Start()]);
        clock.Advance(TimeSpan.FromSeconds(RoomBingoTimes.Countdown));
        if (leavesFirst)
            Leave();
        var card = game.CardsOf(ana)[0];
        while (!Array.Exists(BingoGameCard.BingoOrder, line => Array.TrueForAll(line, cell => card.GetCell(cell)!.Marked)))
        {
            clock.Advance(TimeSpan.FromSeconds(1));
            foreach (var cell in card.AllCells)
                game.Mark(ana, 0, cell.Number);
        }
        Assert.Equal((1, true, Code.Succ), game.Call(ana, 0));
        clock.Advance(TimeSpan.FromSeconds(1));
        if (!leavesFirst)
        {
            Assert.False(hasEnded);
            Leave();
            clock.Advance(TimeSpan.FromSeconds(1));
        }
        Assert.True(hasEnded);

        void Leave()
        {
            room.Remove(ben);
            game.Leave(ben);
        }
    }

    [Fact]
    public void The_others_in_the_room_do_not_wait_for_players_who_have_all_left_while_they_chose_their_numbers()
    {
        var (ana, ben, hasEnded) = (Enter(7), Enter(8), false);
        Enter(9);
        var game = new RoomBingo(ana, new BingoGameConfig { maxUser = 2, cardNumber = 1 }, clock, new Random(1)) { Over = _ => hasEnded = true };
        game.Open();
        Assert.Equal([Code.Succ, Code.Succ, Code.Succ], [game.SignUp(ana), game.SignUp(ben), game.Start()]);
        foreach (var player in (RoomGuest[])[ana, ben])
        {
            room.Remove(player);
            game.Leave(player);
        }
        clock.Advance(TimeSpan.FromSeconds(RoomBingoTimes.Countdown + 1));
        Assert.True(hasEnded);
    }
}
