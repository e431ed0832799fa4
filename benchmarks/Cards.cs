using System.Numerics;
using Common;
using MiniBetGame;
using Vorna.LocalServer;
using Vorna.LocalServer.Cards;

namespace Vorna.Benchmarks;

/// <summary>What the card party pays back: with the server's own code, by its own odds.</summary>
static class Cards
{
    const int Rounds = 10_000_000, Workers = 4, Stake = 100;

    /// <summary>So far what is stated may be off, of 100 coins.</summary>
    const double Tolerance = 0.5;

    [Measured("ten million rounds of the card party")]
    static IEnumerable<Figure> PayBack()
    {
        var odds = DataFile.Read<CardOdds>(new ServerOptions(), "Cards/odds.json")!;
        var back = Enumerable.Range(1, Workers).AsParallel().Sum(seed => Play(odds, seed)) / (double)Rounds;
        Console.WriteLine($"of 100 coins on a field {back:0.00} come back, {odds.Back} are stated");
        yield return new Figure("off what is stated", Math.Round(Math.Abs(back - odds.Back), 2), Tolerance, "of 100 coins");
    }

    /// <summary>Each round stakes on another field.</summary>
    static long Play(CardOdds odds, int seed)
    {
        var deck = new CardDeck(new Random(seed));
        var hands = new CardHand[5];
        var paid = 0L;
        for (var round = 0; round < Rounds / Workers; round++)
        {
            deck.Deal(hands);
            paid += odds.PaysFor(Stake, hands[1 + round % 4], hands[0]);
        }
        return paid;
    }

    /// <summary>All chips of a full table are on their way, again and again.</summary>
    [Moving("1,600 flying chips", HasNews = true)]
    static void Fly(Stage stage)
    {
        const int ChipsOfPlace = 400;
        var chips = Stage.Show("UIGambling").FindBelow("chips")!.GetComponent<ChipMoveJobManager>()!;
        long[] values = [100, 1000, 10_000, 50_000];
        foreach (var place in chips.places)
            place.chipLinkList.AddRange(Enumerable.Range(0, ChipsOfPlace).Select(chip => new ChipObject(chip, values[chip % values.Length], chip % 100)));
        stage.EachFrame = () =>
        {
            if (chips.Flying > 0)
                return;
            foreach (var chip in chips.places.SelectMany(static place => place.chipLinkList))
                chips.AddJobSystem(chip, Anywhere(), Anywhere(), 1, 0, withSound: false, vanishes: false);
        };

        static Vector2 Anywhere() => new(Random.Shared.Next(-500, 500), Random.Shared.Next(-700, 700));
    }

    /// <summary>Each of them lays ten chips in each round; all that they are told is encoded.</summary>
    [Measured("the card table with 500 players")]
    static IEnumerable<Figure> Serve()
    {
        const int Players = 500, Rounds = 1, Chips = 10;
        var odds = DataFile.Read<CardOdds>(new ServerOptions(), "Cards/odds.json")! with { Company = 20 };
        var table = new Table(odds, new Random(1), static message => Messages.Encode(message));
        var people = Enumerable.Range(1, Players).Select(id => table.Enter(id, 10_000_000)).ToArray();
        table.Play(table.Now);
        var (work, begin) = (Processor.Milliseconds, table.Now);
        for (var round = 0; round < Rounds; round++)
        {
            table.GoTo(GameStatus.GameStart);
            for (var chip = 0; chip < Chips; chip++)
            {
                table.Play(table.Now + 1200);
                foreach (var player in people)
                    table.Bet(player, AreaFlagEnum.LeftOne + (player.Id + chip) % 4);
            }
            table.GoTo(GameStatus.GameCountDown);
        }
        yield return new Figure("part of a core", Math.Round((Processor.Milliseconds - work) / (table.Now - begin) * 100, 1), 50, "%");
    }

    [Measured("a million rounds of the card party at full tables", IsLong = true)]
    static IEnumerable<Figure> Keep()
    {
        const int Million = 1_000_000;
        var odds = DataFile.Read<CardOdds>(new ServerOptions(), "Cards/odds.json")!;
        var gone = Enumerable.Range(1, Workers).AsParallel().Sum(seed =>
        {
            var table = new Table(odds, new Random(seed), static _ => { });
            for (var round = 0; round < Million / Workers; round++)
            {
                table.GoTo(GameStatus.GameStart);
                table.GoTo(GameStatus.GameResult);
                table.GoTo(GameStatus.GameCountDown);
            }
            return Math.Abs(table.Brought - table.All);
        });
        yield return new Figure("coins made or lost", gone, 0, "");
    }

    /// <summary>A table whose purses are numbers.</summary>
    sealed class Table
    {
        readonly Dictionary<int, long> purses = [];
        readonly CardTable table;
        long prizes;
        int guests = 100_000;

        public Table(CardOdds odds, Random chance, Action<object> tell)
        {
            var coins = new CardCoins(guest => purses[guest.Id], Lay, (guest, back) => purses[guest.Id] += back, Settle);
            Brought = odds.JackpotStart;
            table = new CardTable(odds, chance, coins, odds.JackpotStart, 1, Now, (_, message) => tell(message)) { Invite = () => Make(++guests, 50_000 + chance.Next(4_000_000), true) };
        }

        public long Now { get; private set; } = 1_000_000;

        /// <summary>What everybody has had when he came.</summary>
        public long Brought { get; private set; }

        public long All => purses.Values.Sum() + table.Bank + table.Jackpot + prizes;

        CardGuest Make(int id, long coins, bool isComputer)
        {
            purses[id] = coins;
            Brought += coins;
            return new CardGuest(new PlayerInfo { Idx = id, nikeName = $"Guest {id}" }, isComputer, id % 10 / 10.0);
        }

        public CardGuest Enter(int id, long coins) => table.Enter(Make(id, coins, false), Now);

        public void Play(long now) => table.Play(Now = now);

        public void GoTo(GameStatus status)
        {
            do
                Play(table.Next);
            while (table.Status != status);
        }

        public void Bet(CardGuest guest, AreaFlagEnum field) => table.Bet(guest, [new(field, 100)], Now, []);

        bool Lay(CardGuest guest, long coins)
        {
            if (purses[guest.Id] < coins)
                return false;
            purses[guest.Id] -= coins;
            return true;
        }

        void Settle(CardRound round)
        {
            foreach (var share in round.Shares)
                purses[share.Guest.Id] += share.Gets;
            prizes += round.Prizes;
        }
    }
}
