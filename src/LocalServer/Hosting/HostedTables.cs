using System.Globalization;
using GameHall;

namespace Vorna.LocalServer;

/// <summary>A host has asked one of the server's people to come.</summary>
sealed record InvitedToHostedTable(int Host, int Guest);

/// <summary>
/// Tables that people host by rules of their own. Everybody sees them in a list, sits down by putting his stake aside, and finds them again by the
/// number of their host. A full table begins by itself.
/// </summary>
sealed partial class HostedTables(
    HostedBoardGame board, HostedBingo bingo, GuestTickets tickets, PlayerCards cards, OnlinePlayers online, RunningGames running, ComputerPlayers computers, Skills skills,
    Pots pots, Purse purse, Invitations invitations, MissedInvitations missed, PrivateRooms privateRooms, Friendships friendships, Blocks blocks, Nights nights, Happenings happenings, Database database, ServerClock clock)
{
    /// <summary>No list on a screen is longer.</summary>
    const int MostFollowed = 30;

    /// <summary>Above any player's number, because tables are found by both.</summary>
    const long FirstId = 3_000_000_001;

    enum Operation
    {
        List = 0, Create = 1, Join = 3, Leave = 4, SendAway = 5, Start = 7, LeaveLobby = 8, Follow = 10, Invite = 12, Say = 14, Search = 18,
        ChangeSeat = 19, News = 20, PlayAgain = 22, Stakes = 23,
    }

    readonly HostedGame[] games = [board, bingo];
    readonly List<HostedTable> tables = [];
    readonly Dictionary<int, Allowance> talkers = [];
    long opened;

    HostedGame GameOf(HostedTable table) => Array.Find(games, game => game.Id == table.Wish.Game)!;

    [HallCommand(Command.VipRoom, IsPlay = true)]
    void Answer(Connection from, VipRoomRequest request)
    {
        var reply = new VipRoomResponse { Idx = from.PlayerId, Op = request.Op, gameId = request.gameId };
        reply.Code = Do(from.PlayerId, request, reply);
        if (reply.Code != ErrorCode.NoneErroe)
            reply.Result = OperateResult.Failed;
        reply.myRoomData = OwnRoomOf(from.PlayerId);
        from.Send(reply);
    }

    ErrorCode Do(int player, VipRoomRequest request, VipRoomResponse reply)
    {
        if (Array.Find(games, game => game.Id == request.gameId) is not { } game)
            return ErrorCode.ViproomJoinFailNoRoom;
        switch ((Operation)request.Op)
        {
            case Operation.List:
                EnterLobby(player, game);
                reply.zipRoomData = ListOf(game);
                return ErrorCode.NoneErroe;
            case Operation.Create:
                return Create(player, game, request);
            case Operation.Join:
                return Join(player, game, request);
            case Operation.Leave:
                Leave(player);
                return ErrorCode.NoneErroe;
            case Operation.SendAway:
                return SendAway(player, request.Idx2);
            case Operation.Start:
                return Start(player);
            case Operation.LeaveLobby:
                lobby.Remove(player);
                return ErrorCode.NoneErroe;
            case Operation.Follow:
                reply.roomDatas.AddRange(Follow(player, game, request.roomIds));
                return ErrorCode.NoneErroe;
            case Operation.Invite:
                return Invite(player, request.Idx2);
            case Operation.Say:
                return Say(player, request.chatMsg);
            case Operation.Search:
                if (Find(game, request.roomId) is { } found)
                    reply.roomDatas.Add(Describe(found));
                return ErrorCode.NoneErroe;
            case Operation.ChangeSeat:
                return ChangeSeat(player, request.Stool);
            case Operation.PlayAgain:
                return PlayAgain(player, request.roomId);
            case Operation.Stakes:
                reply.Costs = [.. Stakes.Ladder];
                return ErrorCode.NoneErroe;
            default:
                return ErrorCode.ViproomJoinFailNoRoom;
        }
    }

    /// <summary>By the number of its host or its own; one at which there still are seats comes first.</summary>
    HostedTable? Find(HostedGame game, long number) => tables.Where(table => table.Wish.Game == game.Id && (table.Host == number || table.Id == number)).MinBy(static table => table.IsRunning);

    /// <summary>There is a seat for him, or he has it already.</summary>
    public bool Awaits(int player, long game, long number) => Array.Find(games, other => other.Id == game) is { } found && Find(found, number) is { IsRunning: false } table
        && (table.SeatOf(player) != null || !IsBarred(player, table) && HasSeatFor(table, table.Invited.Contains(player)));

    bool IsBarred(int player, HostedTable table) => table.SentAway.Contains(player) || blocks.Has(table.Host, player);

    ErrorCode Create(int player, HostedGame game, VipRoomRequest request)
    {
        const int Teams = 6, On = 0;
        var wish = new HostedWish(game.Id, request.gameType, request.gamePay, request.playerNum)
        {
            IsForTeams = request.isPrivate == Teams,
            CanBeWatched = request.Visibility == On,
            HasUndo = request.Undo == On,
            HasBlockades = request.Block == On,
            Degree = request.Degree,
        };
        if (!tickets.MayHost(player))
            return ErrorCode.ViproomCreateFailNotVip;
        if (running.IsPlaying(player))
            return ErrorCode.MatchGameFaildInmatch;
        var own = TableOf(player);
        if (HasGuests(own, player))
            return ErrorCode.ViproomCreateFailInAnotherRoom;
        if (!game.Allows(wish) || !game.AllowsCards(request.Cards))
            return ErrorCode.ViproomWrongMoney;
        if (own?.Host == player && own.Wish == wish && own.SeatOf(player)!.Cards == request.Cards)
            return ErrorCode.NoneErroe;
        if (Hold(game.PriceOf(wish, request.Cards), player) is not { } pot)
            return ErrorCode.ViproomJoinFailNoEnoughMoney;
        Open(player, wish, new HostedSeat(player, 1, request.Cards, pot));
        ForgetSeats(player);
        return ErrorCode.NoneErroe;
    }

    HostedTable Open(int host, HostedWish wish, HostedSeat seat)
    {
        var table = new HostedTable(FirstId + opened++, host, wish, clock.Milliseconds);
        table.Put(seat);
        tables.Add(table);
        Tell(table, VipRoomEvent.Create, LobbyOf(table).Except([host]));
        ExpectGuest(table);
        return table;
    }

    ErrorCode Join(int player, HostedGame game, VipRoomRequest request)
    {
        // Whoever asks once more for any seat means the one that he has by now.
        var table = request.roomId != 0 ? Find(game, request.roomId) : TableOf(player) is { } his && his.Wish.Game == game.Id ? his : ChooseFor(player, game, request.Cards);
        if (running.IsPlaying(player))
            return ErrorCode.MatchGameFaildInmatch;
        var own = TableOf(player);
        if (own != table && HasGuests(own, player))
            return ErrorCode.ViproomJoinFailInAnotherRoom;
        if (own != null && own == table)
        {
            if (own.Host == player || own.SeatOf(player)!.Cards == request.Cards || !game.AllowsCards(request.Cards))
                return ErrorCode.NoneErroe;
            // He has chosen another number of cards before he was answered, and reads what that costs.
            Leave(player);
        }
        if (table == null)
            return request.roomId != 0 ? ErrorCode.ViproomJoinFailNoRoom : IsTooDear(player, game, request.Cards) ? ErrorCode.ViproomJoinFailNoEnoughMoney : ErrorCode.ViproomJoinFailFull;
        if (table.IsRunning)
            return ErrorCode.ViproomJoinFailRunning;
        if (table.SeatOf(player) is { } kept)
        {
            if (!game.AllowsCards(request.Cards))
                return ErrorCode.ViproomWrongMoney;
            // Here he has chosen anew.
            table.Put(kept with { Cards = request.Cards });
            return PlayAgain(player, table.Id);
        }
        if (IsBarred(player, table))
            return ErrorCode.ViproomJoinFailForbidden;
        if (request.gamePay > 0 && request.gamePay != table.Wish.Stake)
            return ErrorCode.ViproomGamePayInconsistent;
        return Sit(player, table, request.Stool, request.Cards, table.Invited.Contains(player));
    }

    /// <summary>A seat is free, and he can't pay for it.</summary>
    bool IsTooDear(int player, HostedGame game, int cards) =>
        tables.Exists(table => table is { IsRunning: false, IsFull: false } && table.Wish.Game == game.Id && game.PriceOf(table.Wish, cards) > purse.BalanceOf(player).Coins);

    /// <summary>For whoever wants any seat: one that he can afford more than once, or else the cheapest, and people rather than computer players.</summary>
    HostedTable? ChooseFor(int player, HostedGame game, int cards)
    {
        const int Careful = 10;
        var coins = purse.BalanceOf(player).Coins;
        return tables.Where(table => table is { IsRunning: false, IsFull: false } && table.Wish.Game == game.Id && game.PriceOf(table.Wish, cards) <= coins
                && !IsBarred(player, table) && !blocks.Has(player, table.Host))
            .OrderBy(table => Math.Max(game.PriceOf(table.Wish, cards), coins / Careful))
            .ThenByDescending(HasPeople)
            .ThenByDescending(static table => table.Seats.Count / (double)table.Wish.Seats)
            .FirstOrDefault();
    }

    ErrorCode SendAway(int host, int guest)
    {
        if (TableOf(host) is not { } table || table.Host != host || guest == host)
            return ErrorCode.ViproomKickFailNotOwner;
        if (table.SeatOf(guest) is not { } seat)
            return ErrorCode.NoneErroe;
        table.SentAway.Add(guest);
        if (IsComputer(guest))
            table.KeptUntil = clock.Elapsed + hostChooses;
        GetUp(table, seat, VipRoomEvent.PlayerKickedOut);
        return ErrorCode.NoneErroe;
    }

    ErrorCode Start(int host)
    {
        if (TableOf(host) is not { } table || table.Host != host)
            return ErrorCode.ViproomKickFailNotOwner;
        if (!table.Seats.All(static seat => seat.IsReady) || !GameOf(table).CanBegin(table))
            return ErrorCode.ViproomStartFailWrongPlayerNum;
        return Begin(table) ? ErrorCode.NoneErroe : ErrorCode.ViproomStartFailDbError;
    }

    IEnumerable<VipRoomData> Follow(int player, HostedGame game, string? numbers)
    {
        var wanted = (numbers ?? "").Split(',', MostFollowed + 1).Take(MostFollowed)
            .Select(static text => long.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var id) ? id : 0).ToHashSet();
        lobby[player] = new(game.Id, wanted);
        return tables.Where(table => wanted.Contains(table.Id)).Select(Describe);
    }

    ErrorCode Invite(int host, int guest)
    {
        if (TableOf(host) is not { } table || table.Host != host)
            return ErrorCode.ViproomKickFailNotOwner;
        var refusal = invitations.RefusalOf(host, guest);
        if (refusal != ErrorCode.NoneErroe)
            return refusal;
        table.SentAway.Remove(guest);
        if (computers.Find(guest) != null)
        {
            happenings.Tell(new InvitedToHostedTable(host, guest));
            return ErrorCode.NoneErroe;
        }
        table.Invited.Add(guest);
        MakeRoom(table);
        Ask(table, host, guest);
        return ErrorCode.NoneErroe;
    }

    void Ask(HostedTable table, int player, int guest, bool again = false) => missed.Send(guest, new VipRoomInviteResponse
    {
        inviteIdx = guest,
        Roomid = table.Id,
        Player = cards.Of(player),
        gamePay = table.Wish.Stake,
        gameId = table.Wish.Game,
        gameType = table.Wish.Type,
        playerNum = table.Wish.Seats,
        Degree = table.Wish.Degree,
        Block = Flag(table.Wish.HasBlockades),
        Undo = Flag(table.Wish.HasUndo),
        playsAgain = again,
    }, () => Awaits(guest, table.Wish.Game, table.Id));

    ErrorCode Say(int player, string? phrase)
    {
        if (TableOf(player) is not { } table || !HostedPhrases.All.Contains(phrase))
            return ErrorCode.ViproomJoinFailNoRoom;
        if (!talkers.TryGetValue(player, out var allowance))
            // No less than the clients let through.
            talkers[player] = allowance = new Allowance(atOnce: 5, perSecond: 2);
        if (!allowance.Take(clock.Elapsed))
            return ErrorCode.ViproomSendMsgFailTimeLimit;
        Say(table, player, phrase!);
        Reply(table, phrase!);
        return ErrorCode.NoneErroe;
    }

    ErrorCode ChangeSeat(int player, int number)
    {
        if (TableOf(player) is not { Wish.IsForTeams: true } table)
            return ErrorCode.ViproomJoinFailNoRoom;
        if (!table.IsFree(number))
            return ErrorCode.ViproomSeatFull;
        table.Put(table.SeatOf(player)! with { Number = number });
        Tell(table, VipRoomEvent.ChoiceSeat, FollowersOf(table));
        return ErrorCode.NoneErroe;
    }

    /// <summary>Who of a host's friends is free to come.</summary>
    [HallCommand(Command.VipRoomInviteList)]
    void TellFree(Connection from, VipRoomInviteListRequest request)
    {
        if (TableOf(from.PlayerId) is { } table && table.Host == from.PlayerId)
            table.KeptUntil = clock.Elapsed + hostChooses;
        var friends = friendships.FriendsOf(from.PlayerId);
        nights.KeepCompany(friends);
        from.Send(new VipRoomInviteListResponse
        {
            vip2InviteMemberIdxs = [.. friends.Intersect(request.inviteMemberIdxs ?? []).Where(friend =>
                TableOf(friend) == null && !blocks.Has(friend, from.PlayerId) && cards.Of(friend)?.IsInvite() == true)],
        });
    }
}
