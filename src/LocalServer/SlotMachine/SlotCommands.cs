using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer.Slots;

/// <summary>Answers whoever plays at the slot machine. He need not be in a room.</summary>
sealed class SlotCommands(
    SlotPlan plan, SlotBookings bookings, SlotAnswers answers, SlotNews news, SlotWinners winners, SlotCompany company, GamesOfDays games, Purse purse, ServerOptions options, ServerClock clock)
{
    /// <summary>The machine among the games that are open for some days.</summary>
    const int Entrance = 2028;

    static readonly TimeSpan minute = TimeSpan.FromMinutes(1);

    bool tellsJackpot;

    [RoomCommand(Pck.RECREATIONSlotEnter)]
    public Answer<EnterSlotGameRes> Enter(Connection from, EnterSlotGameReq request)
    {
        if (!games.IsOpen(Entrance))
            return Code.RECSlotGameNotStart;
        // His line broke before he saw what came: the spin counts, so he sees it now.
        var last = news.Find(from.PlayerId) is { } before && before.Line != from ? before.Last : null;
        if (last != null)
            from.Send(Pck.RECREATIONSlotStart, last);
        news.Enter(from, last);
        company.Begin();
        TellJackpot();
        var model = new SlotMachineModel { Chips = [.. plan.Odds.Stakes], Pool = answers.Jackpot(), Board = winners.Board(from.PlayerId), enableRankBoard = true };
        model.symTables.AddRange(Weights(SlotSymbol.SymScatter));
        model.symTable2s.AddRange(Weights(SlotSymbol.SymScatter2));
        model.winHisLists.AddRange(news.Told);
        return new EnterSlotGameRes { M = model, Balance = purse.BalanceOf(from.PlayerId).Coins };
    }

    IEnumerable<SymbolCell> Weights(SlotSymbol scatter) =>
        plan.Odds.Signs.Select(static sign => new SymbolCell { Name = sign.Sign, Weight = sign.Weight }).Append(new() { Name = scatter, Weight = plan.Odds.ScatterWeight });

    [RoomCommand(Pck.RECREATIONSlotStart, IsPlay = true)]
    public Answer<StartSlotGameRes> Spin(Connection from, StartSlotGameReq request)
    {
        if (!games.IsOpen(Entrance))
            return Code.RECSlotGameAlreadyEnd;
        if (news.Find(from.PlayerId) is not { } visit || visit.Line != from)
            return Code.RECSlotGameEnterMiss;
        if (request.Bet is < 1 or > int.MaxValue || !plan.Odds.Stakes.Contains((int)request.Bet))
            return Code.ParamErrorFail;
        if (bookings.Spin(from.PlayerId, (int)request.Bet, options.ForcedReels ? Wanted(request) : null) is not { } paid)
            return Code.TradeCoinLess;
        answers.Announce(paid);
        return visit.Last = answers.Describe(paid, purse.BalanceOf(from.PlayerId).Coins, request.Reserved);
    }

    static SlotSymbol[]? Wanted(StartSlotGameReq request) =>
        request.Reels.SelectMany(static reel => reel.Rows).Select(static cell => cell.Name).ToArray() is { Length: SlotMachine.SlotLines.Reels * SlotMachine.SlotLines.Rows } signs ? signs : null;

    [RoomCommand(Pck.RECREATIONSlotRank)]
    public SlotGameShowRankRes Rank(Connection from, SlotGameShowRankReq request) => new() { Board = winners.Board(from.PlayerId) };

    [RoomCommand(Pck.RECREATIONSlotExit)]
    public ExitSlotGameRes Leave(Connection from, ExitSlotGameReq request)
    {
        news.Leave(from.PlayerId);
        return new();
    }

    void TellJackpot()
    {
        if (tellsJackpot)
            return;
        tellsJackpot = true;
        clock.After(minute, () =>
        {
            tellsJackpot = false;
            if (!news.IsAnybodyThere)
                return;
            news.Send(Pck.RECREATIONSlotNotifyPool, new NotifySlotMachinePool { Pool = answers.Jackpot() });
            TellJackpot();
        });
    }
}
