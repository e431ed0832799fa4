using SlotMachine;
using Xclient;

namespace Vorna.LocalServer.Slots;

/// <summary>A line that pays.</summary>
public readonly record struct SlotWin(int Line, SlotRun Run, int Pays);

/// <summary>One turn of the reels, and what its lines pay together.</summary>
public sealed record SlotTurn(SlotBoard Board, IReadOnlyList<SlotWin> Wins)
{
    public long Pays { get; } = Wins.Sum(static win => (long)win.Pays);
}

/// <summary>A spin with all that it brings.</summary>
/// <param name="Free">The free spins.</param>
/// <param name="Frozen">The spins in which frozen signs add up.</param>
/// <param name="FrozenPays">What they were worth, those of the first turn included.</param>
public sealed record SlotSpin(int Stake, SlotTurn First, IReadOnlyList<SlotTurn> Free, IReadOnlyList<SlotBoard> Frozen, long FrozenPays)
{
    public long FreePays { get; } = Free.Sum(static turn => turn.Pays);

    /// <summary>What the reels bring; the jackpot is not among it.</summary>
    public long Pays => First.Pays + FreePays + FrozenPays;

    /// <summary>Four wild signs lie side by side on one line.</summary>
    public bool WinsJackpot => Enumerable.Range(0, SlotLines.Count).Any(line => IsWild(line, 1) && IsWild(line, 2) && IsWild(line, 3) && (IsWild(line, 0) || IsWild(line, 4)));

    bool IsWild(int line, int reel) => First.Board[reel, SlotLines.GetRowIdx(line, reel)] == SlotSymbol.SymWild;
}

/// <summary>
/// The slot machine itself. It knows its odds and the stake, and nothing of who plays, what he has and how his last spins went. Everything is drawn before
/// anything moves.
/// </summary>
public sealed class SlotGame
{
    const int LeastRun = 3;

    readonly SlotOdds odds;
    readonly Random chance;
    readonly int[][] pays = new int[(int)SlotSymbol.SymScatter2 + 1][];

    /// <summary>Each sign as often as it weighs, so that one draw decides.</summary>
    readonly SlotSymbol[] drum, low, high;

    public SlotGame(SlotOdds odds, Random chance)
    {
        (this.odds, this.chance) = (odds, chance);
        foreach (var sign in odds.Signs)
            pays[(int)sign.Sign] = [.. sign.Pays];
        drum = [.. odds.Signs.SelectMany(static sign => Enumerable.Repeat(sign.Sign, sign.Weight))];
        low = [.. drum, .. Enumerable.Repeat(SlotSymbol.SymScatter, odds.ScatterWeight)];
        high = [.. drum, .. Enumerable.Repeat(SlotSymbol.SymScatter2, odds.ScatterWeight)];
    }

    /// <param name="wanted">What the reels shall show, reel after reel; for tests.</param>
    public SlotSpin Spin(int stake, IReadOnlyList<SlotSymbol>? wanted = null)
    {
        var signs = odds.IsHigh(stake) ? high : low;
        var first = Pay(Draw(signs, wanted), stake);
        if (first.Board.Count(odds.ScatterAt(stake)) < odds.Scatter)
            return new(stake, first, [], [], 0);
        if (!odds.IsHigh(stake))
            return new(stake, first, [.. Enumerable.Range(0, odds.Free).Select(_ => Pay(Draw(drum), stake))], [], 0);
        SlotBoard[] frozen = [.. Enumerable.Range(0, odds.Freeze).Select(_ => Draw(signs))];
        return new(stake, first, [], frozen, Freeze([first.Board, .. frozen]) * UnitOf(stake));
    }

    static int UnitOf(int stake) => stake / SlotLines.Count;

    SlotBoard Draw(SlotSymbol[] signs, IReadOnlyList<SlotSymbol>? wanted = null)
    {
        var board = new SlotBoard();
        for (var place = 0; place < SlotLines.Reels * SlotLines.Rows; place++)
        {
            var sign = wanted?[place] ?? signs[chance.Next(signs.Length)];
            board[place / SlotLines.Rows, place % SlotLines.Rows] = sign;
            if (sign == SlotSymbol.SymScatter2)
                board.Multiples[place] = odds.Multiples[chance.Next(odds.Multiples.Count)];
        }
        return board;
    }

    SlotTurn Pay(SlotBoard board, int stake)
    {
        List<SlotWin>? wins = null;
        for (var line = 0; line < SlotLines.Count; line++)
        {
            var run = SlotLines.RunOf(line, board.Signs);
            if (run.Length >= LeastRun)
                (wins ??= []).Add(new(line, run, pays[(int)run.Symbol][run.Length - LeastRun] * UnitOf(stake)));
        }
        return new(board, wins ?? (IReadOnlyList<SlotWin>)[]);
    }

    /// <summary>Each place counts once, with what lay there first.</summary>
    static long Freeze(IEnumerable<SlotBoard> boards)
    {
        var places = new int[SlotLines.Reels * SlotLines.Rows];
        foreach (var board in boards)
            for (var place = 0; place < places.Length; place++)
                places[place] = places[place] != 0 ? places[place] : board.Multiples[place];
        return places.Sum();
    }
}
