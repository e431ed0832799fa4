using Web;
using Xclient;
using static Vorna.LocalServer.GuestTalk;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>Bingo in chat rooms: one game in a room at a time, which whoever runs it opens. The server's own players join, and open one themselves when they are asked in a room of the house.</summary>
sealed class RoomBingos(Rooms rooms, Database database, PlayerCards cards, RoomChatRules rules, GameTalk talk, KeptPlay kept, LateBookings bookings, BrokenGameNews news, ServerClock clock)
{
    const int PageSize = 20;

    /// <summary>So many past games each room remembers.</summary>
    const int Remembered = 30;

    /// <summary>Of ten of the server's own players so many want to play.</summary>
    const int Keen = 8;

    readonly Dictionary<Room, RoomBingo> games = [];

    /// <param name="Players">Who has opened it, and who has signed up.</param>
    sealed record Kept(int[] Players);

    [SchemaStep(43, "bingos of rooms")]
    static void CreateTable(Database database)
    {
        database.Execute($"CREATE TABLE room_bingos (id TEXT PRIMARY KEY, room INTEGER NOT NULL, ended INTEGER NOT NULL) WITHOUT ROWID");
        database.Execute($"CREATE INDEX room_bingos_of_room ON room_bingos (room, ended)");
        database.Execute($"CREATE TABLE room_bingo_winners (bingo TEXT NOT NULL, place INTEGER NOT NULL, player INTEGER NOT NULL, card INTEGER NOT NULL, PRIMARY KEY (bingo, place)) WITHOUT ROWID");
    }

    public bool IsOnIn(Room room) => games.ContainsKey(room);

    RoomBingo? Of(RoomGuest guest) => games.GetValueOrDefault(guest.Room);

    /// <summary>The game that a client means, as long as it is the one that is on.</summary>
    RoomBingo? Of(RoomGuest guest, string? id) => Of(guest) is { } game && game.Id == id ? game : null;

    // Opening

    [RoomCommand(Pck.ROOMBINGOConfig)]
    Answer<BingoGameConfigSubmitRes> Open(RoomGuest guest, BingoGameConfigSubmitReq request)
    {
        if (!guest.IsInCharge)
            return Code.NoRights;
        if (request.Conf == null || !RoomBingo.IsAllowed(request.Conf))
            return Code.ParamErrorFail;
        if (Of(guest) != null)
            return Code.ROOMBINGOGAMEStart;
        if (!guest.Manners.Calls.Take(clock.Elapsed))
            return Code.ServerBusy;
        return new BingoGameConfigSubmitRes { bingoId = Open(guest, request.Conf).Id };
    }

    /// <summary>One that can't be written down doesn't begin.</summary>
    RoomBingo Open(RoomGuest guest, BingoGameConfig conf)
    {
        var room = guest.Room;
        var game = new RoomBingo(guest, conf, clock, new FairChance());
        game.Comment = (speaker, moment) => talk.Say(speaker, "bingo", moment);
        game.Over = wasPlayed =>
        {
            games.Remove(room);
            database.Afterwards(() => kept.Drop<Kept>(room.Id, game.Id));
            if (wasPlayed)
                bookings.Book(() => Remember(game));
        };
        Keep(game);
        database.Afterwards(() =>
        {
            games[room] = game;
            game.Open();
            foreach (var other in room.Guests.Where(static other => other.Person.IsComputer))
                if (other == guest || Random.Shared.Next(10) < Keen)
                    clock.After(Seconds(4, 40), () =>
                    {
                        if (room.Guests.Contains(other))
                            game.SignUp(other);
                    });
        });
        return game;
    }

    [RoomCommand(Pck.ROOMBINGOReturn)]
    Code Dissolve(RoomGuest guest, BingoGameConfigReturnReq request)
    {
        if (Of(guest, request.bingoId) is not { } game)
            return Code.ROOMBINGOGAMENotExists;
        if (game.Owner.Userid != guest.Person.Id)
            return Code.NoRights;
        if (game.Stage != BingoGameModel.State.Enrolling)
            return Code.ROOMBINGOGAMEStart;
        game.Dissolve(Code.ROOMBINGOGAMEConfReturn);
        return Code.Succ;
    }

    /// <summary>Somebody would like to play. In a room of the house its host hears him.</summary>
    [RoomCommand(Pck.ROOMBINGOOpeningHope)]
    Code Hope(RoomGuest guest, BingoGameOpeningHopeReq request)
    {
        if (rules.Take(guest) is { } refusal)
            return refusal;
        guest.Tell(new NotifyBingoGameOpeningHope { sendUser = guest.AsTiny(), isFollow = request.isFollow });
        var room = guest.Room;
        clock.After(Seconds(5, 9), () =>
        {
            if (!games.ContainsKey(room) && room.IsWatched && room.Guests.FirstOrDefault(static other => other is { Person.IsComputer: true, IsInCharge: true }) is { } host)
                Open(host, new BingoGameConfig { maxUser = 50 });
        });
        return Code.Succ;
    }

    // Playing

    [RoomCommand(Pck.ROOMBINGOView)]
    BingoGameViewRes Tell(RoomGuest guest, BingoGameViewReq request) => Of(guest)?.View(guest) ?? new() { Code = (int)Code.ROOMBINGOGAMENotExists };

    [RoomCommand(Pck.ROOMBINGOEnroll)]
    Answer<BingoGameEnrollRes> SignUp(RoomGuest guest, BingoGameEnrollReq request)
    {
        if (Of(guest, request.bingoId) is not { } game)
            return Code.ROOMBINGOGAMENotExists;
        if (game.SignUp(guest) is not Code.Succ and var refusal)
            return refusal;
        database.Afterwards(() => Keep(game));
        return new BingoGameEnrollRes { bingoId = game.Id, Cards = [.. game.CardsOf(guest)] };
    }

    [RoomCommand(Pck.ROOMBINGOStart)]
    Answer<BingoGameStartRes> Start(RoomGuest guest, BingoGameStartReq request)
    {
        if (Of(guest, request.bingoId) is not { } game)
            return Code.ROOMBINGOGAMENotExists;
        if (game.Owner.Userid != guest.Person.Id)
            return Code.NoRights;
        return game.Start() is not Code.Succ and var refusal ? refusal : new BingoGameStartRes { bingoId = game.Id };
    }

    [RoomCommand(Pck.ROOMBINGORandomCard)]
    Answer<BingoGameRandomCardRes> TakeRandom(RoomGuest guest, BingoGameRandomCardReq request)
    {
        if (Of(guest, request.bingoId) is not { } game)
            return Code.ROOMBINGOGAMENotExists;
        var (card, refusal) = game.TakeRandom(guest, request.Sn);
        return card == null ? refusal : new BingoGameRandomCardRes { bingoId = game.Id, Card = card };
    }

    [RoomCommand(Pck.ROOMBINGOFillCard)]
    Answer<BingoGameFillCardRes> Fill(RoomGuest guest, BingoGameFillCardReq request)
    {
        if (Of(guest, request.bingoId) is not { } game)
            return Code.ROOMBINGOGAMENotExists;
        var (card, refusal) = game.Fill(guest, request.Card);
        return card == null ? refusal : new BingoGameFillCardRes { bingoId = game.Id, Card = card };
    }

    [RoomCommand(Pck.ROOMBINGOFillCardReady)]
    Answer<BingoGameFillReadyRes> GetReady(RoomGuest guest, BingoGameFillReadyReq request)
    {
        if (Of(guest, request.bingoId) is not { } game)
            return Code.ROOMBINGOGAMENotExists;
        return game.GetReady(guest) is not Code.Succ and var refusal ? refusal : new BingoGameFillReadyRes { bingoId = game.Id };
    }

    [RoomCommand(Pck.ROOMBINGOMatch)]
    Answer<BingoGameMatchRes> Mark(RoomGuest guest, BingoGameMatchReq request)
    {
        if (Of(guest, request.bingoId) is not { } game)
            return Code.ROOMBINGOGAMENotExists;
        var (isMarked, refusal) = game.Mark(guest, request.Card, request.Number);
        return refusal != Code.Succ ? refusal : new BingoGameMatchRes { bingoId = game.Id, Card = request.Card, Number = request.Number, Marked = isMarked };
    }

    [RoomCommand(Pck.ROOMBINGOBingo)]
    Answer<BingoGameBingoRes> Call(RoomGuest guest, BingoGameBingoReq request)
    {
        if (Of(guest, request.bingoId) is not { } game)
            return Code.ROOMBINGOGAMENotExists;
        var (value, hasFinished, code) = game.Call(guest, request.Card);
        return new BingoGameBingoRes { Code = (int)code, bingoId = game.Id, Card = request.Card, Value = value, isFinished = hasFinished };
    }

    [RoomCommand(Pck.ROOMBINGOShowRank)]
    Answer<BingoGameShowRankRes> Rank(RoomGuest guest, BingoGameShowRankReq request)
    {
        if (Of(guest, request.bingoId) is not { } game || request.Page < 1)
            return Code.ROOMBINGOGAMENotExists;
        return new BingoGameShowRankRes
        {
            bingoId = game.Id,
            Page = request.Page,
            isMore = game.Winners.Count / PageSize >= request.Page,
            Users = [.. game.Winners.Skip((int)Math.Min(int.MaxValue, (request.Page - 1L) * PageSize)).Take(PageSize)],
        };
    }

    /// <summary>He looks at something else; his cards stay in the game.</summary>
    [RoomCommand(Pck.ROOMBINGOInActive)]
    static Code LookAway(RoomGuest guest, BingoGameInActiveReq request) => Code.Succ;

    [Hears]
    void Leave(LeftRoom happening)
    {
        if (Of(happening.Guest) is not { } game)
            return;
        game.Leave(happening.Guest);
        // It is kept for people. The others can be called away at any moment.
        if (happening.Guest.Person.IsComputer)
            return;
        if (game.Room.Guests.All(static guest => guest.Person.IsComputer))
            game.Dissolve(Code.ROOMBINGOGAMENotExists);
        else
            database.Afterwards(() => Keep(game));
    }

    [Hears]
    void GoOn(CalendarLeapt leapt)
    {
        foreach (var game in games.Values)
            game.Postpone(leapt.By);
    }

    void Keep(RoomBingo game) => kept.Keep(game.Room, game.Id, new Kept([.. game.People.Append((int)game.Owner.Userid).Distinct()]));

    /// <summary>It has cost nothing, so it doesn't go on; but those who have played read that it broke off.</summary>
    [Hears]
    void TellBroken(ServerBegins happening)
    {
        foreach (var (room, id, state) in kept.Left<Kept>())
        {
            kept.Drop<Kept>(room, id);
            foreach (var player in state.Players)
                news.Add(player, "room bingo");
        }
    }

    // At the door, and what has been

    [RoomApi(RoomApiProtocal.bingo_game_config)]
    RespBingoGameConfig TellConfig(int player, ReqBingoGameConfig request) =>
        new() { RoomId = request.RoomId, BingoOn = true, BingoStatus = rooms.Find(request.RoomId) is { } room && games.ContainsKey(room) ? 1 : 0 };

    void Remember(RoomBingo game)
    {
        database.Execute($"INSERT INTO room_bingos VALUES ({game.Id}, {game.Room.Id}, {clock.Milliseconds})");
        foreach (var winner in game.Winners)
            database.Execute($"INSERT INTO room_bingo_winners VALUES ({game.Id}, {winner.Rank}, {winner.UserId}, {winner.Card})");
        foreach (var id in database.Read($"SELECT id FROM room_bingos WHERE room = {game.Room.Id} ORDER BY ended DESC LIMIT -1 OFFSET {Remembered}", static row => row.GetString(0)))
        {
            database.Execute($"DELETE FROM room_bingos WHERE id = {id}");
            database.Execute($"DELETE FROM room_bingo_winners WHERE bingo = {id}");
        }
    }

    [RoomApi(RoomApiProtocal.bingo_history)]
    RespBingoGameHistory TellHistory(int player, ReqBingoGameHistory request)
    {
        var answer = new RespBingoGameHistory { RoomId = request.RoomId };
        foreach (var id in database.Read($"SELECT id FROM room_bingos WHERE room = {request.RoomId} ORDER BY ended DESC", static row => row.GetString(0)))
        {
            answer.BingoLists.Add(new BingoGameHistoryBrief { BingoId = id, Members = [.. WinnersOf(id)] });
        }
        return answer;
    }

    [RoomApi(RoomApiProtocal.bingo_history_detail)]
    RespBingoGameHistoryDetail TellGame(int player, ReqBingoGameHistoryDetail request) =>
        new() { RoomId = request.RoomId, BingoId = request.BingoId, Members = [.. WinnersOf(request.BingoId ?? "")] };

    IEnumerable<BingoGameHistoryMember> WinnersOf(string id) =>
        database.Read($"SELECT place, player, card FROM room_bingo_winners WHERE bingo = {id} ORDER BY place", static row => (Place: row.GetInt32(0), Player: row.GetInt32(1), Card: row.GetInt32(2)))
            .Select(winner => (winner, Card: cards.Of(winner.Player))).Where(static row => row.Card != null).Select(row => new BingoGameHistoryMember
            {
                BingoId = id,
                UserId = row.winner.Player,
                UserName = row.Card!.nikeName,
                UserImg = row.Card.faceUrl,
                SkinId = row.Card.faceId,
                Rank = row.winner.Place,
                Card = row.winner.Card,
                dynamicHeaderUrl = row.Card.dynamicHeaderUrl,
            });
}
