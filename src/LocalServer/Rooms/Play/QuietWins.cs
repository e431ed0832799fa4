using Web;

namespace Vorna.LocalServer;

/// <summary>The server's own players win in the games of the rooms also when nobody looks, a few times a day. Whoever asks hears of the same ones, in the news as in the rankings.</summary>
static class QuietWins
{
    const int OfDay = 6, Least = 300, Span = 2000, Step = 10;

    static readonly GamblingGameType[] games = [GamblingGameType.GuessNumber, GamblingGameType.BingoLottery];

    public static IEnumerable<WonInRoom> On(GameDay day) => Enumerable.Range(0, OfDay).Select(index =>
    {
        var lot = Evenings.Lot(index, day.DayNumber, 7);
        return new WonInRoom(ComputerPlayers.FirstId + (int)(lot * ComputerPlayers.Everybody.Count()), games[index % games.Length], Least + (int)(lot * Span / Step) * Step);
    });
}
