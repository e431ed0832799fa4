using BingoGame;
using Vorna.LocalServer;
using Vorna.LocalServer.Bingo;

namespace Vorna.Benchmarks;

/// <summary>Rounds of bingo, as the client draws them and as the server plays them.</summary>
static class Bingo
{
    const int Rounds = 200, Cards = 4, Second = 1000;

    /// <summary>Frames between two taps of a player with sharp eyes.</summary>
    const int Glance = 10;

    /// <summary>Numbers roll in, he marks them on all his cards, and his bingos count.</summary>
    [Moving("four cards of bingo", HasNews = true)]
    static void Play(Stage stage)
    {
        stage.EnterGame("hall").Node.Destroy();
        PlayerPrefsUtil.SetIntWithID(PPDefine.BINGO_CARD_NUMBER, Cards, "_");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBingoMatching);
        stage.Wait(1);
        BingoLogic.Inst.RequestMatchBingo(100, 1, Cards);
        stage.Until(static () => BingoPlayer.Cards.Count() == Cards);
        // So it lasts long enough, though some are over early.
        stage.Pace = 1;
        stage.IsOver = static () => BingoPlayer.Cards.Count() < Cards || BingoPlayer.IsOver;
        var frame = 0;
        stage.EachFrame = () =>
        {
            if (frame++ % Glance == 0)
                BingoPlayer.TapWhatIsThere();
        };
    }

    /// <summary>In each one a person marks whatever is called; all that he is told is encoded.</summary>
    [Measured("200 rounds of bingo at once")]
    static IEnumerable<Figure> Serve()
    {
        var rules = DataFile.Read<BingoRules>(new ServerOptions(), "Bingo/bingo.json")!;
        var chance = new Random(1);
        var rounds = Enumerable.Range(1, Rounds).Select(room => new BingoRound(room, rules, 100, [.. Enumerable.Range(1, rules.Players).Select(id =>
            new BingoGuest(new PlayerInfo { Idx = id }, id == 1 ? Cards : rules.ComputerCards, isComputer: id > 1, chance))], 0, chance, static (_, message) => Messages.Encode(message))).ToArray();
        var work = Processor.Milliseconds;
        var seconds = 0;
        for (; !Array.TrueForAll(rounds, static round => round.IsOver); seconds++)
            foreach (var round in rounds.Where(static round => !round.IsOver))
                Go(round, rules, seconds);
        yield return new Figure("part of a core", Math.Round((Processor.Milliseconds - work) / seconds / Second * 100, 2), 5, "%");
    }

    static void Go(BingoRound round, BingoRules rules, int second)
    {
        round.Play(second * Second);
        if (second % rules.Every != 0 || second / rules.Every >= BingoRules.Balls)
            return;
        var ball = round.Balls[second / rules.Every];
        foreach (var cell in round.Guests[0].Cards.SelectMany(static card => card.Map.Grids).Where(cell => cell.Num == ball).ToArray())
            round.Operate(1, new() { Operate = GameOperate.Click, Place = new() { Index = cell.Index, X = cell.X, Y = cell.Y } }, second * Second);
    }
}
