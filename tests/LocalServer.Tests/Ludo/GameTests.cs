using ChessGame;
using Vorna.LocalServer.Ludo;
using static ChessGame.ChessMapArea;

namespace Vorna.LocalServer.Tests.Ludo;

public class GameTests
{
    static Game NewGame(RoomType type = RoomType.Normal, int players = 2) => new(GameRules.Of(type), players, new Dice(1));

    static Piece PieceAt(Game game, int player, int index, ChessMapArea area, int grid)
    {
        var piece = game.Players[player].Pieces[index];
        game.Put(piece, new Cell(area, grid));
        return piece;
    }

    static MoveOutcome Play(Game game, Piece piece, int steps) =>
        game.Play(game.Moves.Single(move => move.Piece == piece && move.Steps == steps));

    [Theory]
    [InlineData(Red, 14, 4, Green, 1)]
    [InlineData(Green, 16, 20, Blue, 2)]
    [InlineData(Blue, 2, 20, Red, -5)]
    [InlineData(Red, -5, 3, Red, -8)]
    public void A_red_piece_walks_round_the_ring_into_its_column(ChessMapArea area, int grid, int steps, ChessMapArea targetArea, int target)
    {
        var cell = new Cell(area, grid);
        for (var i = 0; i < steps; i++)
            cell = cell.Next(Red, columnOpen: true);
        Assert.Equal(new Cell(targetArea, target), cell);
    }

    [Fact]
    public void The_way_home_is_71_steps_long()
    {
        var cell = Cell.Start(Blue);
        for (var steps = 0; steps <= 71; steps++, cell = cell.Next(Blue, columnOpen: true))
            Assert.Equal(steps, cell.StepsFromStart(Blue));
        Assert.Equal(new Cell(Blue, -9), cell);
    }

    [Fact]
    public void The_goal_needs_the_exact_number()
    {
        var game = NewGame();
        var piece = PieceAt(game, 0, 0, Red, -5);
        game.Throw(3, 4);
        Assert.Equal(3, Assert.Single(game.Moves).Steps);
        var outcome = Play(game, piece, 3);
        Assert.True(outcome.ReachedGoal);
        Assert.Equal((10, false), (outcome.Bonus, outcome.BonusCanBeUsed));
    }

    [Theory]
    [InlineData(5, 1, true)]
    [InlineData(2, 3, true)]
    [InlineData(1, 4, true)]
    [InlineData(4, 4, false)]
    [InlineData(6, 1, false)]
    public void A_five_brings_a_piece_out(int first, int second, bool leaves)
    {
        var game = NewGame();
        game.Throw(first, second);
        Assert.Equal(leaves ? GamePhase.Choose : GamePhase.NoMove, game.Phase);
        if (!leaves)
            return;
        Assert.All(game.Moves, move => Assert.Equal((5, Cell.Start(Red)), (move.Steps, move.Target)));
        game.Play(game.Moves[0]);
        Assert.Equal(first == 5, game.Phase is GamePhase.Choose);
    }

    [Fact]
    public void A_capture_wins_twenty_steps_that_are_walked_before_the_other_die()
    {
        var game = NewGame();
        var hunter = PieceAt(game, 0, 0, Green, 1);
        var prey = PieceAt(game, 1, 0, Green, 4);
        game.Throw(3, 1);
        var outcome = Play(game, hunter, 3);
        Assert.Equal(prey, outcome.Captured);
        Assert.True(prey.Cell.IsYard);
        Assert.Equal(20, game.Bonus);
        Assert.Equal(new Cell(Yellow, 7), Assert.Single(game.Moves).Target);
        Play(game, hunter, 20);
        Assert.Equal(1, Assert.Single(game.Moves).Steps);
    }

    [Fact]
    public void A_bonus_that_no_piece_can_walk_is_lost()
    {
        var game = NewGame();
        var hunter = PieceAt(game, 0, 0, Blue, 9);
        PieceAt(game, 1, 0, Blue, 11);
        game.Throw(2, 6);
        var outcome = Play(game, hunter, 2);
        Assert.Equal((20, false), (outcome.Bonus, outcome.BonusCanBeUsed));
        Assert.Equal(6, Assert.Single(game.Moves).Steps);
    }

    [Fact]
    public void Nobody_is_captured_on_a_safe_cell()
    {
        var game = NewGame();
        var piece = PieceAt(game, 0, 0, Green, 9);
        var other = PieceAt(game, 1, 0, Green, 12);
        game.Throw(3, 1);
        Assert.Null(Play(game, piece, 3).Captured);
        Assert.Equal(piece.Cell, other.Cell);
    }

    [Fact]
    public void Leaving_the_yard_takes_the_start_cell_from_whoever_came_last()
    {
        var game = NewGame(players: 3);
        var first = PieceAt(game, 1, 0, Red, 5);
        var second = PieceAt(game, 2, 0, Red, 5);
        game.Throw(5, 6);
        Assert.Equal(second, game.Play(game.Moves[0]).Captured);
        Assert.Equal(Cell.Start(Red), first.Cell);
    }

    [Fact]
    public void Two_own_pieces_on_the_start_cell_keep_the_others_in()
    {
        var game = NewGame();
        PieceAt(game, 0, 0, Red, 5);
        PieceAt(game, 0, 1, Red, 5);
        game.Throw(5, 1);
        Assert.DoesNotContain(game.Moves, move => move.Piece.Cell.IsYard);
    }

    [Fact]
    public void Two_pieces_on_one_cell_stop_everybody()
    {
        var game = NewGame();
        PieceAt(game, 0, 0, Green, 1);
        PieceAt(game, 1, 0, Green, 4);
        PieceAt(game, 1, 1, Green, 4);
        game.Throw(3, 4);
        Assert.Equal(GamePhase.NoMove, game.Phase);

        game = new Game(GameRules.Of(RoomType.Normal) with { Blockades = false }, 2, new Dice(1));
        PieceAt(game, 0, 0, Green, 1);
        PieceAt(game, 1, 0, Green, 4);
        PieceAt(game, 1, 1, Green, 4);
        game.Throw(3, 4);
        Assert.Equal([3, 4], game.Moves.Select(move => move.Steps));
    }

    [Fact]
    public void A_double_opens_an_own_blockade_first()
    {
        var game = NewGame();
        PieceAt(game, 0, 0, Green, 1);
        PieceAt(game, 0, 1, Green, 1);
        var third = PieceAt(game, 0, 2, Yellow, 1);
        game.Throw(2, 2);
        Assert.Equal(BlockadeDuty.Open, game.Blockade);
        Assert.DoesNotContain(game.Moves, move => move.Piece == third);
        game.Play(game.Moves[0]);
        Assert.Contains(game.Moves, move => move.Piece == third);

        game = NewGame();
        PieceAt(game, 0, 0, Green, 1);
        PieceAt(game, 0, 1, Green, 1);
        PieceAt(game, 0, 2, Yellow, 1);
        PieceAt(game, 1, 0, Green, 3);
        PieceAt(game, 1, 1, Green, 3);
        game.Throw(2, 2);
        Assert.Equal(BlockadeDuty.CannotOpen, game.Blockade);
        Assert.Single(game.Moves);
    }

    [Theory]
    [InlineData(RoomType.Normal, true)]
    [InlineData(RoomType.Master, true)]
    [InlineData(RoomType.Quick, false)]
    public void The_third_double_ends_the_turn(RoomType type, bool costsPiece)
    {
        var game = NewGame(type);
        var piece = PieceAt(game, 0, 0, Green, 6);
        game.Throw(1, 1);
        Play(game, piece, 1);
        Play(game, piece, 1);
        Assert.Equal((GamePhase.Throw, Red), (game.Phase, game.Current.Colour));
        game.Throw(2, 2);
        Play(game, piece, 2);
        Play(game, piece, 2);
        game.Throw(3, 3);
        Assert.Equal(GamePhase.ThirdDouble, game.Phase);
        game.TakeBackThrow();
        game.Throw(6, 6);
        Assert.Equal(costsPiece ? piece : null, game.EndThrow());
        Assert.Equal(costsPiece, piece.Cell.IsYard);
        Assert.Equal((GamePhase.Throw, Yellow), (game.Phase, game.Current.Colour));
    }

    [Fact]
    public void A_throw_can_be_taken_back_until_it_is_played()
    {
        var game = NewGame(RoomType.Master);
        game.Throw(2, 1);
        Assert.True(game.CanTakeBack);
        game.TakeBackThrow();
        game.Throw(3, 1);
        game.Play(game.Moves[0]);
        Assert.Throws<InvalidOperationException>(game.TakeBackThrow);
    }

    [Fact]
    public void In_a_quick_room_the_column_opens_with_the_first_capture_and_one_piece_wins()
    {
        var game = NewGame(RoomType.Quick);
        var piece = PieceAt(game, 0, 0, Blue, 16);
        game.Throw(3, 6);
        Assert.Equal([new Cell(Red, 2), new Cell(Red, 5)], game.Moves.Select(move => move.Target));
        PieceAt(game, 1, 0, Red, 2);
        Play(game, piece, 3);
        while (game.Current.Colour != Red || game.Phase != GamePhase.Throw)
            Advance(game);
        game.Put(piece, new Cell(Red, -7));
        game.Throw(1, 2);
        Assert.True(Play(game, piece, 1).HasFinished);
        Assert.Equal(GamePhase.Over, game.Phase);
        Assert.All(game.Players[0].Pieces, each => Assert.True(each.Cell.IsGoal));
    }

    [Fact]
    public void A_rocket_flies_to_the_furthest_free_cell_but_not_past_the_gate()
    {
        var game = NewGame(RoomType.Prop);
        var piece = TakeProp(game, Prop.PropRocket, Blue, 9);
        Assert.InRange(piece.Steps, 63 - 8 + 2, 63);
        Assert.Equal(8, game.Props.Count);
        Assert.DoesNotContain(piece.Cell, game.Props.Keys);
    }

    [Fact]
    public void A_rocket_lands_also_where_something_of_an_event_lies()
    {
        var landing = TakeProp(NewGame(RoomType.Prop), Prop.PropRocket, Blue, 3).Cell;
        var game = NewGame(RoomType.Prop);
        game.Extras.Add(landing);
        Assert.Equal(landing, TakeProp(game, Prop.PropRocket, Blue, 3).Cell);
    }

    [Fact]
    public void A_chest_in_a_race_carries_a_piece_on_as_far_as_it_can_walk()
    {
        var game = NewGame(RoomType.Gank);
        Assert.Equal(4, game.Props.Count);
        Assert.Equal(new Cell(Green, 9), TakeProp(game, Prop.PropGankRocketChest, Green, 8).Cell);
    }

    [Fact]
    public void A_golden_dice_makes_the_next_throw_a_double()
    {
        var game = NewGame(RoomType.Prop);
        TakeProp(game, Prop.PropDoublleDice, Green, 8);
        while (game.Current.Colour != Red || game.Phase != GamePhase.Throw)
            Advance(game);
        game.Throw();
        Assert.Equal(game.Thrown[0], game.Thrown[1]);
        Assert.Equal((0, true), (game.Players[0].GoldenDice, game.IsGolden));
    }

    [Fact]
    public void Golden_dice_never_end_a_turn_as_the_third_double()
    {
        var game = NewGame(RoomType.Prop);
        var piece = PieceAt(game, 0, 0, Red, 5);
        game.Throw(1, 1);
        Play(game, piece, 1);
        Play(game, piece, 1);
        game.Throw(2, 2);
        game.Lay(Prop.PropDoublleDice, new Cell(Red, 9));
        Play(game, piece, 2);
        Play(game, piece, 2);
        Assert.Equal(1, game.Current.GoldenDice);
        game.Throw();
        Assert.Equal((game.Thrown[0], GamePhase.Choose), (game.Thrown[1], game.Phase));
    }

    [Theory]
    [InlineData(Prop.PropSafeGridShield, true)]
    [InlineData(Prop.PropInvisibleCloak, false)]
    public void A_protected_piece_is_not_captured_and_a_shield_is_spent_on_it(Prop prop, bool isSpent)
    {
        var game = NewGame(RoomType.Prop);
        var piece = TakeProp(game, prop, Green, 8);
        var attacker = PieceAt(game, 1, 0, Green, 7);
        game.Throw(1, 3);
        Assert.Null(Play(game, attacker, 1).Captured);
        Assert.Equal(piece.Cell, attacker.Cell);
        Assert.Equal((!isSpent, isSpent ? 1 : 0), (piece.IsProtected, game.TakeEndedProtections().Count));
    }

    [Fact]
    public void A_cloak_lasts_until_the_third_turn_after_it_was_found()
    {
        var game = NewGame(RoomType.Prop);
        var piece = TakeProp(game, Prop.PropInvisibleCloak, Green, 8);
        var turns = 0;
        for (; piece.IsProtected; turns++)
        {
            foreach (var other in game.Players[1].Pieces)
                game.Put(other, other.Yard);
            if (game.Current.Colour == Red)
                Block(game, Green, 10);
            game.Throw(6, 3);
            game.EndThrow();
        }
        Assert.Equal(5, turns);
        Assert.Equal([(piece, Buff.BuffInvisibleCloak)], game.TakeEndedProtections());
    }

    /// <summary>Red steps on a thing that lies on the cell, and can go no further.</summary>
    static Piece TakeProp(Game game, Prop prop, ChessMapArea area, int grid)
    {
        var piece = PieceAt(game, 0, 0, area, grid - 1);
        Block(game, area, grid + 2);
        game.Lay(prop, new Cell(area, grid));
        game.Throw(1, 6);
        Assert.Equal(prop, Play(game, piece, 1).Taken);
        return piece;
    }

    static void Block(Game game, ChessMapArea area, int grid)
    {
        PieceAt(game, 1, 2, area, grid);
        PieceAt(game, 1, 3, area, grid);
    }

    [Fact]
    public void Two_captures_in_a_turn_win_a_flight_to_the_goal()
    {
        var game = NewGame(RoomType.Gank);
        var hunter = PieceAt(game, 0, 0, Green, 1);
        PieceAt(game, 1, 0, Green, 4);
        PieceAt(game, 1, 1, Yellow, 7);
        game.Throw(3, 1);
        Assert.False(Play(game, hunter, 3).WonFlight);
        Assert.True(Play(game, hunter, 20).WonFlight);
        Assert.All(game.Moves, move => Assert.True(move.Target.IsGoal));
        var last = game.Players[0].Pieces[3];
        Play(game, last, 0);
        Assert.True(last.Cell.IsGoal);
        Assert.Equal(10, game.Bonus);
    }

    [Fact]
    public void Later_stages_of_a_short_game_bring_portals_and_sums()
    {
        var game = NewGame(RoomType.Gank);
        while (game.Stage < 4)
            Advance(game);
        while (game.Current.Colour != Red || game.Phase != GamePhase.Throw)
            Advance(game);
        foreach (var piece in game.Players.SelectMany(player => player.Pieces))
            game.Put(piece, piece.Yard);
        var traveller = PieceAt(game, 0, 0, Green, 1);
        game.Throw(3, 6);
        Assert.Equal([3, 6, 9], game.Moves.Select(move => move.Steps));
        Assert.True(Play(game, traveller, 9).UsedPortal);
        Assert.Equal(new Cell(Yellow, 7), traveller.Cell);
        Assert.NotEqual(Red, game.Current.Colour);
    }

    [Fact]
    public void Whoever_stays_wins_and_the_first_to_leave_is_last()
    {
        var game = NewGame(players: 4);
        game.Leave(game.Players[0]);
        Assert.Equal(Green, game.Current.Colour);
        game.Leave(game.Players[2]);
        game.Leave(game.Players[1]);
        Assert.Equal(GamePhase.Over, game.Phase);
        Assert.Equal([Blue, Green, Yellow, Red], game.Ranking.Select(player => player.Colour));
        Assert.Equal(1, game.Players[3].Place);
    }

    [Fact]
    public void Dice_are_fair()
    {
        const int throws = 120_000;
        var dice = new Dice();
        var counts = new int[36];
        for (var i = 0; i < throws; i++)
            counts[(dice.Roll() - 1) * 6 + dice.Roll() - 1]++;
        var chiSquare = counts.Sum(count => Math.Pow(count - throws / 36.0, 2) / (throws / 36.0));
        Assert.InRange(chiSquare, 5, 90);
    }

    [Theory]
    [InlineData(RoomType.Normal)]
    [InlineData(RoomType.Master)]
    [InlineData(RoomType.Quick)]
    [InlineData(RoomType.Prop)]
    [InlineData(RoomType.Gank)]
    public void Computer_players_bring_every_game_to_its_end(RoomType type)
    {
        for (var seed = 0; seed < 1000; seed++)
        {
            var game = new Game(GameRules.Of(type), 2 + seed % 3, new Dice(seed));
            for (var steps = 0; game.Phase != GamePhase.Over; steps++)
            {
                Assert.True(steps < 20_000, $"Game {seed} does not end.");
                Advance(game);
                if (game.HasBlockades)
                    AssertBoardIsSound(game);
            }
            Assert.Equal(Enumerable.Range(1, game.Players.Count), game.Ranking.Select(player => player.Place));
        }
    }

    static void Advance(Game game)
    {
        if (game.Phase is GamePhase.Throw)
            game.Throw();
        else if (game.Phase is GamePhase.Choose)
            game.Play(ComputerPlayer.Choose(game));
        else
            game.EndThrow();
    }

    static void AssertBoardIsSound(Game game)
    {
        Span<int> piecesOnRing = stackalloc int[Cell.RingLength];
        foreach (var player in game.Players)
        {
            foreach (var piece in player.Pieces)
            {
                if (piece.Cell.IsRing && ++piecesOnRing[piece.Cell.RingIndex] > 2)
                    Assert.Fail($"More than two pieces on {piece.Cell}.");
            }
        }
    }

    // Two against two: red with yellow, green with blue

    [Theory]
    [InlineData(RoomType.Normal)]
    [InlineData(RoomType.Quick)]
    [InlineData(RoomType.Prop)]
    [InlineData(RoomType.Gank)]
    public void One_team_of_two_wins_every_game(RoomType type)
    {
        for (var seed = 0; seed < 200; seed++)
        {
            var game = new Game(GameRules.Of(type).ForTeams, 4, new Dice(seed));
            for (var steps = 0; game.Phase != GamePhase.Over; steps++)
            {
                Assert.True(steps < 20_000, $"Game {seed} does not end.");
                Advance(game);
            }
            var winners = game.Players.Where(player => player.Place > 0).ToList();
            Assert.Equal(2, winners.Count);
            Assert.Same(winners[1], winners[0].Partner);
        }
    }

    static Game NewTeams() => new(GameRules.Of(RoomType.Normal).ForTeams, 4, new Dice(1));

    /// <summary>All pieces but one are there, and that one needs three steps.</summary>
    static Piece NearlyHome(Game game, int player)
    {
        var colour = game.Players[player].Colour;
        for (var index = 1; index < GameRules.PiecesPerPlayer; index++)
            game.Put(game.Players[player].Pieces[index], Cell.Goal(colour));
        return PieceAt(game, player, 0, colour, -5);
    }

    [Fact]
    public void Whoever_is_home_throws_for_his_partner_and_both_win_together()
    {
        var game = NewTeams();
        var last = NearlyHome(game, 2);
        Assert.True(Play(game, NearlyHome(game, 0), Walk(game, 3)).HasFinished);
        Assert.Equal((GamePhase.Throw, 0), (game.Phase, game.Players[0].Place));
        for (var others = 0; others < 3; others++)
            Pass(game);

        Assert.Equal(game.Players[0], game.Current);
        Assert.True(Play(game, last, Walk(game, 3)).HasFinished);
        Assert.Equal(GamePhase.Over, game.Phase);
        Assert.Equal([1, 0, 1, 0], game.Players.Select(player => player.Place));
        Assert.Equal([Red, Yellow, Green, Blue], game.Ranking.Select(player => player.Colour));
    }

    [Fact]
    public void Whoever_brings_his_last_piece_home_plays_the_rest_of_his_throw_for_his_partner()
    {
        var game = NewTeams();
        var last = NearlyHome(game, 0);
        var piece = PieceAt(game, 2, 0, Green, 6);
        game.Throw(3, 2);
        Assert.True(game.Play(game.Moves.Single(move => move.Piece == last && move.Steps == 3)) is { HasFinished: true, BonusCanBeUsed: true });
        Assert.Equal([(piece, game.Rules.GoalBonus)], game.Moves.Select(move => (move.Piece, move.Steps)));
        game.Play(game.Moves[0]);
        Assert.Equal([(piece, 2)], game.Moves.Select(move => (move.Piece, move.Steps)));
        game.Play(game.Moves[0]);
        Assert.Equal(game.Players[1], game.Current);
    }

    static int Walk(Game game, int steps)
    {
        game.Throw(steps, steps == 6 ? 4 : 6);
        return steps;
    }

    static void Pass(Game game)
    {
        game.Throw(6, 4);
        game.EndThrow();
    }

    [Fact]
    public void Who_leaves_his_team_is_played_on_for_but_wins_nothing()
    {
        var game = NewTeams();
        NearlyHome(game, 2);
        game.Leave(game.Players[0]);
        Assert.Equal(game.Players[0], game.Current);
        Play(game, NearlyHome(game, 0), Walk(game, 3));
        Pass(game);
        Play(game, game.Players[2].Pieces[0], Walk(game, 3));
        Assert.Equal(GamePhase.Over, game.Phase);
        Assert.Equal([0, 0, 1, 0], game.Players.Select(player => player.Place));
        Assert.Equal([Yellow, Red], game.Ranking.Take(2).Select(player => player.Colour));
    }

    [Fact]
    public void Partners_share_cells_and_walk_past_each_other_where_opponents_wait()
    {
        var game = NewTeams();
        var walker = PieceAt(game, 0, 0, Green, 1);
        var opponent = PieceAt(game, 1, 0, Green, 2);
        Piece[] partners = [PieceAt(game, 2, 0, Green, 4), PieceAt(game, 2, 1, Green, 4)];
        var meeting = partners[0].Cell;

        game.Throw(3, 4);
        Assert.Equal([3, 4], game.Moves.Where(move => move.Piece == walker).Select(move => move.Steps).Order());
        Assert.Null(game.Play(game.Moves.Single(move => move.Piece == walker && move.Steps == 3)).Captured);
        Assert.All(partners.Append(walker), piece => Assert.Equal(meeting, piece.Cell));
        game.Play(game.Moves.Single(move => move.Piece == walker));

        Assert.Equal(game.Players[1], game.Current);
        game.Throw(3, 1);
        Assert.Equal([1], game.Moves.Where(move => move.Piece == opponent).Select(move => move.Steps));
    }
}
