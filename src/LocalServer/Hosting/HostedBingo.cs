using GameHall;
using Vorna.LocalServer.Bingo;

namespace Vorna.LocalServer;

/// <summary>A round of bingo among those whom the host lets in. Places and shares are those of every round with as many cards.</summary>
[Service]
sealed class HostedBingo(BingoPlan plan, BingoRooms rooms, Pots pots, PlayerCards cards, OnlinePlayers online) : HostedGame
{
    const int LeastCards = 5;

    public override int Id => RunningGames.Bingo;

    public override bool BeginsEarly => true;

    public override (int Tables, int Games) Company => (4, 0);

    public override int CardsOfComputer => Random.Shared.Next(1, 3);

    public override bool Allows(HostedWish wish) =>
        wish is { Type: GameType.Bingo, IsForTeams: false } && wish.Seats == plan.Rules.Players && plan.Rules.Stakes.ElementAtOrDefault(wish.Degree - 1)?.Pay == wish.Stake;

    public override bool AllowsCards(int cards) => cards is >= 1 and <= BingoRules.MostCards;

    public override int PriceOf(HostedWish wish, int cards) => wish.Stake * cards;

    public override bool CanBegin(HostedTable table) => table.Seats.Count > 1 && table.Seats.Sum(static seat => seat.Cards) >= LeastCards;

    public override long FirstPrizeOf(HostedTable table) => plan.Rules.PrizesOf((long)table.Wish.Stake * table.Seats.Sum(static seat => seat.Cards))[0];

    public override HostedWish Imagine()
    {
        var degree = Random.Shared.Next(plan.Rules.Stakes.Count) + 1;
        return new(Id, GameType.Bingo, plan.Rules.Stakes[degree - 1].Pay, plan.Rules.Players) { Degree = degree, CanBeWatched = false };
    }

    public override Action<Action> Gather(HostedTable table)
    {
        BingoSeat[] seats = [.. table.Seats.Where(static seat => seat.Pot > 0).Select(seat => new BingoSeat(seat.Player, seat.Cards, pots.Gather(PriceOf(table.Wish, seat.Cards), [seat.Pot])))];
        return ended => rooms.Open(table.Wish.Stake, seats, [.. table.Seats.Where(static seat => seat.Pot == 0).Select(seat => (cards.AtTable(seat.Player)!, seat.Cards))], ended);
    }

    [Hears]
    void TellPrices(LoggedIn now)
    {
        online.Send(now.Player, new BingoViproomConfigResponse
        {
            bingoViproomConfigs = [.. plan.Rules.Stakes.Select(static (stake, index) => new BingoViproomConfig { Degree = index + 1, gamePay = stake.Pay })],
        });
    }
}
