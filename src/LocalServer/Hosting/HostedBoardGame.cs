using ChessGame;
using GameHall;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>The board game by the rules of a host.</summary>
[Service]
sealed class HostedBoardGame(LudoTables tables, Pots pots, PlayerCards cards) : HostedGame
{
    /// <summary>Hosts whom the server plays like small stakes better than great ones.</summary>
    static readonly int[] usualStakes = [100, 100, 200, 200, 500, 500, 1_000, 1_000, 2_000, 5_000, 20_000];

    static readonly GameType[] types = [GameType.Normal, GameType.Master, GameType.Quick, GameType.Prop, GameType.Gank];

    public override int Id => RunningGames.BoardGame;

    public override bool Allows(HostedWish wish) =>
        GameRules.Has((RoomType)wish.Type) && Stakes.Has(wish.Stake) && wish.Seats is 2 or GameRules.MaxPlayers
        && (!wish.IsForTeams || wish is { Seats: GameRules.MaxPlayers, Type: not GameType.Gank });

    public override int PriceOf(HostedWish wish, int cards) => wish.Stake;

    public override bool CanBegin(HostedTable table) => table.Seats.Count > 1 && (!table.Wish.IsForTeams || table.IsFull);

    public override long FirstPrizeOf(HostedTable table) =>
        table.Seats.Count < 2 ? 0 : Prizes.Of(table.Wish.Stake, table.Wish.IsForTeams ? 2 : table.Seats.Count)[0];

    public override int WatchersOf(HostedTable table) => table.IsRunning ? tables.FindHosted(table.Host)?.Watching ?? 0 : 0;

    public override HostedWish Imagine()
    {
        var type = Random.Shared.GetItems(types, 1)[0];
        var isForTeams = type != GameType.Gank && Random.Shared.Next(4) == 0;
        return new(Id, type, Random.Shared.GetItems(usualStakes, 1)[0], isForTeams || Random.Shared.Next(3) > 0 ? GameRules.MaxPlayers : 2)
        {
            IsForTeams = isForTeams,
            CanBeWatched = Random.Shared.Next(5) > 0,
            HasUndo = Random.Shared.Next(3) > 0,
            HasBlockades = type != GameType.Gank && Random.Shared.Next(3) > 0,
        };
    }

    public override Action<Action> Gather(HostedTable table)
    {
        var wish = table.Wish;
        var players = table.Seats.OrderBy(static seat => seat.Number).Select(seat => cards.AtTable(seat.Player)!).ToArray();
        var request = new TableRequest((RoomType)wish.Type, wish.IsForTeams ? TableMode.VipTeam : TableMode.Vip, wish.Stake, players)
        {
            Number = table.Host,
            Pot = pots.Gather(wish.Stake, table.Seats.Where(static seat => seat.Pot > 0).Select(static seat => seat.Pot)),
            HasUndo = wish.HasUndo,
            HasBlockades = wish.HasBlockades,
            CanBeWatched = wish.CanBeWatched,
        };
        return ended => tables.Open(request)!.Ended += _ => ended();
    }

    [PageFacts("blockAndUndoRule.html")]
    static object Facts() => new { undos = GameRules.Of(RoomType.Normal).UndosPerGame };
}
