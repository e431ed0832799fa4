using GameHall;

namespace Vorna.LocalServer;

// Who sees the tables, and what he is told of them.
sealed partial class HostedTables
{
    /// <summary>Somebody looks at the list.</summary>
    /// <param name="Rows">The tables on his screen. Only of these he hears who comes and goes.</param>
    sealed record Visitor(int Game, IReadOnlySet<long> Rows);

    readonly Dictionary<int, Visitor> lobby = [];

    void EnterLobby(int player, HostedGame game)
    {
        if (lobby.GetValueOrDefault(player)?.Game != game.Id)
            lobby[player] = new(game.Id, new HashSet<long>());
        ComeBack(player);
        Enliven(game);
    }

    IEnumerable<int> LobbyOf(HostedTable table) => lobby.Where(visitor => visitor.Value.Game == table.Wish.Game).Select(static visitor => visitor.Key);

    /// <summary>Those who sit there, and those who see it.</summary>
    IEnumerable<int> FollowersOf(HostedTable table) =>
        table.Seats.Where(static seat => !seat.IsAsked).Select(static seat => seat.Player).Union(lobby.Where(visitor => visitor.Value.Rows.Contains(table.Id)).Select(static visitor => visitor.Key));

    /// <summary>Those with free seats first, and among them those where people wait.</summary>
    byte[]? ListOf(HostedGame game)
    {
        var list = new VipRoomList
        {
            roomLists = [.. tables.Where(table => table.Wish.Game == game.Id).OrderBy(static table => table.IsRunning).ThenBy(static table => table.IsFull).ThenByDescending(HasPeople).Select(Describe)],
        };
        return list.roomLists.Count > 0 ? Messages.EncodePacked(list) : null;
    }

    void Tell(HostedTable table, VipRoomEvent what, IEnumerable<int> players)
    {
        VipRoomData? shown = null;
        foreach (var player in players.Where(online.Has).ToArray())
            Send(player, what, shown ??= Describe(table));
    }

    /// <summary>Every answer and all news say where he sits, or his client believes that he has left.</summary>
    void Send(int player, VipRoomEvent what, VipRoomData table) => online.Send(player, new VipRoomResponse
    {
        Op = (int)Operation.News,
        vipRoomEvent = what,
        roomDatas = { table },
        gameId = table.gameId,
        myRoomData = OwnRoomOf(player),
    });

    VipRoomData? OwnRoomOf(int player) => TableOf(player) is { } table ? Describe(table) : null;

    void Say(HostedTable table, int speaker, string phrase)
    {
        var said = Describe(table);
        var seat = said.Players.Find(seat => seat.Player!.playerShowInfo!.Idx == speaker)!;
        seat.chatMsg = phrase;
        said.Players.Remove(seat);
        said.Players.Insert(0, seat);
        foreach (var listener in table.Players.Where(listener => online.Has(listener) && !blocks.Has(listener, speaker)))
            Send(listener, VipRoomEvent.Chat, said);
    }

    VipRoomData Describe(HostedTable table)
    {
        var (wish, game) = (table.Wish, GameOf(table));
        return new VipRoomData
        {
            Roomid = table.Id,
            maxPlayerNum = wish.Seats,
            gamePay = wish.Stake,
            gameId = wish.Game,
            gameType = wish.Type,
            createTime = table.Opened,
            createIdx = table.Host,
            isPrivate = KindOf(wish),
            rank1Coin = game.FirstPrizeOf(table),
            roomStatus = table.IsRunning ? RoomStatus.Running : RoomStatus.Waiting,
            watcherNum = game.WatchersOf(table),
            Visibility = wish.CanBeWatched ? 0 : -1,
            Degree = wish.Degree,
            Block = Flag(wish.HasBlockades),
            Undo = Flag(wish.HasUndo),
            Players = [.. table.Seats.OrderBy(static seat => seat.Number).Select(seat => new VipRoomPlayerData
            {
                Player = new SelfPlayerInfo { playerShowInfo = cards.Of(seat.Player) },
                Stool = seat.Number,
                isLeft = seat.IsAway ? 1 : seat.IsAsked ? 2 : 0,
                Cards = seat.Cards,
            })],
        };
    }

    static int KindOf(HostedWish wish) => wish.IsForTeams ? 6 : 4;

    /// <summary>0 says that a rule holds.</summary>
    static int Flag(bool holds) => holds ? 0 : 1;
}
