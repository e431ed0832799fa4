using SlotMachine;
using Vorna.LocalServer.Slots;
using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer.Tests;

public sealed class SlotTests : ServerTests
{
    const int Game = 2028;

    const SlotSymbol W = SlotSymbol.SymWild, F = SlotSymbol.SymScatter, Z = SlotSymbol.SymScatter2, K = SlotSymbol.SymK, A = SlotSymbol.SymA, Q = SlotSymbol.SymQ, T = SlotSymbol.Sym10;

    static readonly SlotOdds odds = DataFile.Read<SlotOdds>(new ServerOptions(), "Resources/Txts/slotOdds.json")!;

    protected override ServerOptions Options => base.Options with { Speed = 0, ForcedReels = true };

    /// <summary>The middle row is that of the case; what lies above and below it pays nothing.</summary>
    static SlotSymbol[] Middle(params SlotSymbol[] row) => [.. row.SelectMany((sign, reel) => reel % 2 == 0 ? [SlotSymbol.SymJ, sign, SlotSymbol.SymJ] : (SlotSymbol[])[SlotSymbol.SymDice, sign, SlotSymbol.SymDice])];

    public static TheoryData<SlotSymbol[], int> Rows => new()
    {
        { [A, W, A, K, A], 20 },
        { [W, W, W, W, W], 2000 },
        { [W, W, F, A, A], 0 },
        { [F, A, A, A, A], 0 },
        { [K, K, Q, K, K], 0 },
        { [W, K, K, K, A], 60 },
    };

    [Theory, MemberData(nameof(Rows))]
    public void A_line_pays_from_the_left_and_wild_signs_stand_for_others(SlotSymbol[] row, int pays)
    {
        var wins = new SlotGame(odds, new Random(1)).Spin(100, Middle(row)).First.Wins;
        Assert.Equal(pays * 5, wins.Where(static win => win.Line == 0).Sum(static win => win.Pays));
    }

    [Fact]
    public void Four_balloons_bring_free_spins_and_with_high_stakes_frozen_signs_count_once()
    {
        var game = new SlotGame(odds, new Random(1));
        Assert.Empty(game.Spin(100, Middle(F, F, F, K, A)).Free);
        var free = game.Spin(100, Middle(F, F, F, F, A));
        Assert.Equal(odds.Free, free.Free.Count);
        Assert.DoesNotContain(free.Free, static turn => turn.Board.Count(F) > 0);

        var frozen = game.Spin(20000, Middle(Z, Z, Z, Z, A));
        var seen = new Dictionary<int, int>();
        foreach (var board in frozen.Frozen.Prepend(frozen.First.Board))
            foreach (var (place, multiple) in board.Multiples.Index().Where(static place => place.Item > 0))
                seen.TryAdd(place, multiple);
        Assert.Equal((odds.Freeze, seen.Values.Sum() * 1000L), (frozen.Frozen.Count, frozen.FrozenPays));
    }

    /// <summary>Each way in which wild signs can lie on the reels, by how likely it is.</summary>
    [Fact]
    public void The_jackpot_comes_as_often_as_its_page_says_and_no_stake_brings_more_than_it_costs()
    {
        const int places = SlotLines.Reels * SlotLines.Rows;
        var wild = odds.Signs.Single(static sign => sign.Sign == W).Weight / (double)(odds.Signs.Sum(static sign => sign.Weight) + odds.ScatterWeight);
        var game = new SlotGame(odds, new Random(1));
        var chance = Enumerable.Range(0, 1 << places).Where(wilds => game.Spin(100, [.. Enumerable.Range(0, places).Select(place => (wilds >> place & 1) == 1 ? W : K)]).WinsJackpot)
            .Sum(wilds => Math.Pow(wild, int.PopCount(wilds)) * Math.Pow(1 - wild, places - int.PopCount(wilds)));
        Assert.InRange(1 / chance, odds.JackpotEvery * 0.9, odds.JackpotEvery * 1.1);
        Assert.InRange(odds.Back + odds.PrizeShare + odds.JackpotMost * chance * 100, 0, 98);
    }

    [Fact]
    public void No_coin_is_made_or_lost()
    {
        host.Play((Purse purse) => purse.Give(7, "test", Reason.Welcome, Amount.Coins(100_000_000)));
        var before = All();
        var jackpots = host.Play((SlotBookings bookings) => Enumerable.Range(0, 2000).Select(spin =>
            bookings.Spin(7, odds.Stakes[spin % odds.Stakes.Count], spin % 500 == 0 ? Middle(K, W, W, W, W) : null)!.Jackpot).Where(static (_, spin) => spin % 500 == 0).ToArray());
        // With the smallest stake it is 500 times as much, with the others a tenth of what is there.
        Assert.Equal(50_000, jackpots[0]);
        Assert.All(jackpots[1..], static jackpot => Assert.InRange(jackpot, 100_000, 300_000));
        Assert.Equal(before, All());

        // The day ends, and its winners are paid.
        host.Advance(TimeSpan.FromDays(1));
        Assert.Equal(before, All());
        Assert.Equal(1, host.Play((Database database) => database.Number($"SELECT count(*) FROM goods_changes WHERE player = 7 AND key LIKE 'slots: winners of %'")));
        Assert.Equal(1, host.Play((Database database) => database.Number($"SELECT count(*) FROM mail WHERE player = 7 AND letter LIKE 'day winner#%'")));

        long All() => host.Play((Database database) => database.Number($"SELECT sum(count) FROM goods WHERE kind = {GoodsKind.Coins}")) + host.Play((GameFunds funds) => funds.Of(SlotBookings.Game) is var (house, jackpot, prizes) ? house + jackpot + prizes : 0);
    }

    void GoTo(bool isOpen)
    {
        while (host.Play((GamesOfDays games) => games.IsOpen(Game)) != isOpen)
            host.Advance(TimeSpan.FromDays(1));
    }

    [Fact]
    public async Task Nobody_plays_on_when_its_days_are_over()
    {
        GoTo(isOpen: true);
        var end = host.Play((GamesOfDays games) => games.Periods.Find(static period => period.Game == Game)!.End.Start);
        host.Advance(end - TimeSpan.FromMinutes(1) - host.Play((ServerClock clock) => clock.Now));
        using var ana = await RoomClient.Open(host, "device A");
        await ana.Ask<EnterSlotGameRes>(Pck.RECREATIONSlotEnter, new EnterSlotGameReq());
        host.Advance(TimeSpan.FromMinutes(1));
        var coins = host.Play((Purse purse) => purse.BalanceOf(ana.Id).Coins);
        Assert.Equal((int)Code.RECSlotGameAlreadyEnd, await ana.AskForCode(Pck.RECREATIONSlotStart, new StartSlotGameReq { Bet = 100 }));
        Assert.Equal((int)Code.RECSlotGameNotStart, await ana.AskForCode(Pck.RECREATIONSlotEnter, new EnterSlotGameReq()));
        Assert.Equal(coins, host.Play((Purse purse) => purse.BalanceOf(ana.Id).Coins));
    }

    [Fact]
    public async Task The_others_spin_again_when_there_is_room_on_a_disk_that_was_full()
    {
        GoTo(isOpen: true);
        using var ana = await RoomClient.Open(host, "device A");
        await ana.Ask<EnterSlotGameRes>(Pck.RECREATIONSlotEnter, new EnterSlotGameReq());
        host.Play((Database database) => host.Play((Purse purse) => FullDisk.Fill(database, purse, ana.Id)));
        host.Advance(TimeSpan.FromMinutes(1));
        host.Play((Database database) => FullDisk.MakeRoom(database));
        var before = Spins();
        host.Advance(TimeSpan.FromMinutes(1));
        Assert.True(Spins() > before);

        long Spins() => host.Play((Database database) => database.Number($"SELECT count(*) FROM goods_changes WHERE reason = {Reason.Slots} AND player >= {ComputerPlayers.FirstId}"));
    }

    [Fact]
    public async Task A_spin_costs_its_stake_and_who_lost_his_line_still_sees_it()
    {
        GoTo(isOpen: true);
        using var ana = await RoomClient.Open(host, "device A");
        Assert.Equal((int)Code.RECSlotGameEnterMiss, await ana.AskForCode(Pck.RECREATIONSlotStart, new StartSlotGameReq { Bet = 100 }));
        var entered = await ana.Ask<EnterSlotGameRes>(Pck.RECREATIONSlotEnter, new EnterSlotGameReq());
        Assert.Equal(odds.Stakes, entered.M.Chips);
        foreach (var wrong in (long[])[-1, 0, 150, long.MaxValue])
            Assert.Equal((int)Code.ParamErrorFail, await ana.AskForCode(Pck.RECREATIONSlotStart, new StartSlotGameReq { Bet = wrong }));
        var spin = await ana.Ask<StartSlotGameRes>(Pck.RECREATIONSlotStart, new StartSlotGameReq { Bet = 100, Reserved = 3 });
        Assert.Equal((entered.Balance - 100 + spin.totalReward, 3, true), (spin.Balance, spin.Reserved, spin.firstBet));
        Assert.Equal(spin.Balance, host.Play((Purse purse) => purse.BalanceOf(ana.Id).Coins));

        using var again = await RoomClient.Open(host, "device A");
        await again.Send(Pck.RECREATIONSlotEnter, new EnterSlotGameReq());
        Assert.Equal(spin.Balance, (await again.Next<StartSlotGameRes>(Pck.RECREATIONSlotStart)).Balance);
        Assert.Equal(spin.Balance, (await again.Next<EnterSlotGameRes>(Pck.RECREATIONSlotEnter)).Balance);

        var second = await again.Ask<StartSlotGameRes>(Pck.RECREATIONSlotStart, new StartSlotGameReq { Bet = 100 });
        Assert.False(second.firstBet);
        host.Play((Purse purse) => purse.Take(ana.Id, Reason.Slots, Amount.Coins(second.Balance)));
        Assert.Equal((int)Code.TradeCoinLess, await again.AskForCode(Pck.RECREATIONSlotStart, new StartSlotGameReq { Bet = 100 }));
    }

    [Fact]
    public async Task The_others_hear_of_great_luck_and_the_winner_sees_it_when_his_reels_stop()
    {
        GoTo(isOpen: true);
        using var ana = await RoomClient.Open(host, "device A");
        using var ben = await RoomClient.Open(host, "device B");
        await ana.Ask<EnterSlotGameRes>(Pck.RECREATIONSlotEnter, new EnterSlotGameReq());
        await ben.Ask<EnterSlotGameRes>(Pck.RECREATIONSlotEnter, new EnterSlotGameReq());
        // What the house's players had won before she came.
        int Told() => ana.Heard.Count(static command => command == Pck.RECREATIONSlotNotifyRewardMsg);
        await ana.Ask<SlotGameShowRankRes>(Pck.RECREATIONSlotRank, new SlotGameShowRankReq());
        var before = Told();
        var wish = new StartSlotGameReq { Bet = 100 };
        foreach (var sign in Middle(W, W, W, W, W))
            wish.Reels.Add(new() { Rows = { new SymbolCell { Name = sign } } });
        Assert.True((await ana.Ask<StartSlotGameRes>(Pck.RECREATIONSlotStart, wish)).totalReward >= 1000);
        await ben.Next<NotifySlotGameRewardMessage>(Pck.RECREATIONSlotNotifyRewardMsg);
        await ana.Ask<SlotGameShowRankRes>(Pck.RECREATIONSlotRank, new SlotGameShowRankReq());
        Assert.Equal(before, Told());
    }
}
