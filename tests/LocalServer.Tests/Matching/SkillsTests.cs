using ChessGame;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer.Tests;

public sealed class SkillsTests : ServerTests
{
    const int Stake = 500;
    const int Games = 250;

    [Fact]
    public void Who_loses_cheap_games_on_purpose_finds_no_weak_opponents_where_much_is_at_stake()
    {
        var table = new TableRequest(RoomType.Normal, TableMode.Public, 100, [new(1000, "", "", 1, IsComputer: false), new(900_000_001, "", "", 1, IsComputer: true)]);
        var newcomer = host.Play((Skills skills) => skills.Of(1000, RoomType.Normal, 10_000));
        for (var game = 0; game < 10; game++)
            host.Play((Happenings happenings) => happenings.Tell(new GameEnded(1000, table, 2, HasWon: false, 0)));
        Assert.True(host.Play((Skills skills) => skills.Of(1000, RoomType.Normal, 100)) < newcomer);
        foreach (var rule in (RoomType[])[RoomType.Normal, RoomType.Quick])
            Assert.Equal(newcomer, host.Play((Skills skills) => skills.Of(1000, rule, 10_000)));
    }

    /// <summary>People between those who never think and those who always do.</summary>
    [Theory]
    [InlineData(RoomType.Normal, 2, 0.1)]
    [InlineData(RoomType.Normal, 2, 0.4)]
    [InlineData(RoomType.Normal, 2, 0.7)]
    [InlineData(RoomType.Normal, 4, 0.4)]
    [InlineData(RoomType.Quick, 2, 0.4)]
    [InlineData(RoomType.Quick, 4, 0.8)]
    public async Task Whoever_plays_wins_about_half_of_his_games(RoomType type, int players, double skill)
    {
        using var person = await TestClient.Guest(host, "device A");
        var results = host.Play((ComputerPlayers computers) => Enumerable.Range(0, Games).Select(seed => Play(computers, person.Id, type, players, skill, seed)).ToArray());
        TestContext.Current.TestOutputHelper!.WriteLine($"{results.Take(20).Count(hasWon => hasWon) / 20.0:P0} of the first 20, {results.Count(hasWon => hasWon) / (double)Games:P0} of all");
        // In so many games luck alone moves the share by up to a tenth. Without a choice of opponents it is a fifth, or nine tenths.
        Assert.InRange(results.Count(hasWon => hasWon) / (double)Games, 0.35, 0.65);
    }

    bool Play(ComputerPlayers computers, int person, RoomType type, int players, double skill, int seed)
    {
        var known = host.Play((Skills skills) => skills.Of(person, type, Stake));
        var table = new List<TablePlayer> { new(person, "", "", 1, IsComputer: false) { Skill = known } };
        while (table.Count < players)
            table.Add(computers.Invite(table));
        var dice = new Dice(seed);
        var game = new Game(GameRules.Of(type), players, dice);
        while (game.Phase != GamePhase.Over)
        {
            var onTurn = game.Players.ToList().IndexOf(game.Current);
            if (game.Phase == GamePhase.Throw)
                game.Throw();
            else if (game.Phase == GamePhase.Choose)
                game.Play(ComputerPlayer.Choose(game, onTurn == 0 ? skill : table[onTurn].Skill, dice));
            else
                game.EndThrow();
        }
        var place = game.Players[0].Place;
        var hasWon = place == 1 || place == 2 && players > 2;
        host.Play((Happenings happenings) => happenings.Tell(new GameEnded(person, new TableRequest(type, TableMode.Public, Stake, table), place, hasWon, 0)));
        return hasWon;
    }
}
