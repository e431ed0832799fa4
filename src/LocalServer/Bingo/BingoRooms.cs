using System.Security.Cryptography;
using BingoGame;
using ErrorCode = Common.ErrorCode;
using OperateResult = Common.OperateResult;
using PlayerInfo = BingoGame.PlayerInfo;

namespace Vorna.LocalServer.Bingo;

/// <summary>Somebody who has paid for his cards.</summary>
/// <param name="Pot">Holds his stake, and gives it back if the server ends in the middle.</param>
sealed record BingoSeat(int Player, int Cards, long Pot);

/// <summary>The rounds that are played now, and the way from the gateway into them.</summary>
[Service]
sealed class BingoRooms(
    BingoPlan plan, BingoHelpers helpers, BingoRecords records, Accounts accounts, Profiles profiles, ComputerPlayers computers, Purse purse, DoubleExperience experience, Pots pots,
    RunningGames games, GatewayPlayers gateway, Happenings happenings, ServerClock clock, VoiceRelay relay)
{
    const int Second = 1000;

    /// <summary>Time to come into the room before the first number.</summary>
    const int GetReady = 5 * Second;

    /// <summary>Whoever was away at the end still hears of it.</summary>
    static readonly TimeSpan KeepEnded = TimeSpan.FromHours(1);

    static readonly TimeSpan AfterFault = TimeSpan.FromSeconds(1);

    sealed record Room(BingoRound Round, IReadOnlyDictionary<int, BingoSeat> Seats, IReadOnlyDictionary<int, string> Tickets, Action? Ended)
    {
        public Dictionary<int, object> Results { get; } = [];

        public bool HasEnded { get; set; }
    }

    readonly Dictionary<long, Room> rooms = [];

    /// <summary>
    /// Begins a round. Computer players take the seats that are still free, with as many cards as are missing: the places win what was told before, however many cards
    /// people have.
    /// </summary>
    public void Open(int stake, IReadOnlyList<BingoSeat> seats)
    {
        List<Ludo.TablePlayer> company = [];
        while (seats.Count + company.Count < plan.Rules.Players)
            company.Add(computers.Invite([.. seats.Select(seat => profiles.AtTable(accounts.Find(seat.Player)!)), .. company]));
        var missing = plan.Rules.Players * plan.Rules.ComputerCards - seats.Sum(static seat => seat.Cards);
        Open(stake, seats, [.. company.Select((player, place) => (player, Math.Clamp((missing + place) / company.Count, 1, BingoRules.MostCards)))]);
    }

    /// <param name="company">The computer players, each with his cards.</param>
    /// <param name="ended">Is called when the round is over, for a table that somebody hosts.</param>
    public void Open(int stake, IReadOnlyList<BingoSeat> seats, IReadOnlyList<(Ludo.TablePlayer Player, int Cards)> company, Action? ended = null)
    {
        var chance = new FairChance();
        var guests = seats.Select(seat => new BingoGuest(InfoOf(profiles.AtTable(accounts.Find(seat.Player)!)), seat.Cards, isComputer: false, chance)).ToList();
        guests.AddRange(company.Select(guest => new BingoGuest(InfoOf(guest.Player), guest.Cards, isComputer: true, chance)));
        var id = seats[0].Pot;
        var start = (clock.Milliseconds + GetReady + Second - 1) / Second * Second;
        var round = new BingoRound(id, plan.Rules, stake, guests, start, chance, (player, message) => Tell(id, player, message))
        {
            IsHosted = ended != null,
            HelpersOf = helpers.Of,
            TakeHelper = (player, prop) => helpers.Take(player, prop, $"table {rooms[id].Seats[player].Pot} {prop} {clock.Milliseconds}"),
            PayDiamonds = (player, count) => purse.Take(player, $"table {rooms[id].Seats[player].Pot} helper", Reason.Bingo, Amount.Diamonds(count)) == Payment.Done ? purse.BalanceOf(player).Diamonds : null,
            ExperienceOf = experience.Of,
            Pay = Pay,
        };
        var room = rooms[id] = new(round, seats.ToDictionary(static seat => seat.Player), seats.ToDictionary(static seat => seat.Player, static _ => RandomNumberGenerator.GetHexString(32, lowercase: true)), ended);
        foreach (var seat in seats)
            games.Begin(seat.Player, new() { Roomid = id, showedRoomId = id, Token = room.Tickets[seat.Player], gameId = RunningGames.Bingo, gamePay = stake, Host = "" });
        Play(room);
    }

    void Tell(long id, int player, object message)
    {
        if (message is GameResultResponse)
            rooms[id].Results[player] = message;
        gateway.Send(player, message);
    }

    void Play(Room room)
    {
        try
        {
            room.Round.Play(clock.Milliseconds);
        }
        catch
        {
            // One number that fails doesn't end the round, whose players have paid.
            clock.After(AfterFault, () => Play(room));
            throw;
        }
        if (!EndIfOver(room))
            clock.After(TimeSpan.FromMilliseconds(Math.Max(1, room.Round.Next - clock.Milliseconds)), () => Play(room));
    }

    [Hears]
    void GoOn(CalendarLeapt leapt)
    {
        foreach (var room in rooms.Values.Where(static room => !room.HasEnded))
        {
            room.Round.Postpone((long)leapt.By.TotalMilliseconds);
            foreach (var player in room.Seats.Keys)
                if (gateway.Has(player, GatewayGame.Bingo) && room.Round.Show(player, clock.Milliseconds) is { } shown)
                    gateway.Send(player, shown);
        }
    }

    bool EndIfOver(Room room)
    {
        if (room.Round.IsOver && !room.HasEnded)
        {
            room.HasEnded = true;
            relay.Close(VoicesOf(room.Round.Room));
            clock.After(KeepEnded, () => rooms.Remove(room.Round.Room));
            room.Ended?.Invoke();
        }
        return room.Round.IsOver;
    }

    void Pay(BingoEnded end)
    {
        var pot = rooms[end.Room].Seats[end.Player].Pot;
        pots.Settle(pot, end.Player, end.Prize, end.HasWon, counts: false);
        records.Add(new(end.Room, end.Player, end.Diamonds, end.Experience, end.HasWon, end.HasPlayed));
        games.End(end.Player, end.Room);
        relay.Leave(end.Player, VoicesOf(end.Room));
        if (end.HasPlayed)
            pots.WhenPaid(pot, end.Player, () => happenings.Tell(end));
        end.Balance = purse.BalanceOf(end.Player).Coins;
    }

    static PlayerInfo InfoOf(Ludo.TablePlayer player) => new()
    {
        Idx = player.Id,
        nikeName = player.Name,
        faceUrl = player.FaceUrl,
        faceId = player.Look.Frame,
        useSkinProto = player.Look.Skins,
        dynamicHeaderUrl = player.MovingFace,
        Exp = player.Exp,
    };

    // The gateway

    [GatewayMessage(MessageTypeV2.Login)]
    public void Enter(Connection from, BingoGame.LoginRequest request)
    {
        if (rooms.GetValueOrDefault(request.Roomid) is not { } room || room.Tickets.GetValueOrDefault(from.PlayerId) is not { } ticket || !RequestCipher.SameText(ticket, request.Token))
        {
            from.Send(new BingoGame.LoginResponse { Result = OperateResult.Failed, Code = ErrorCode.JoinRoomFaildNoroom });
            return;
        }
        gateway.Enter(from, GatewayGame.Bingo);
        var info = InfoOf(profiles.AtTable(accounts.Find(from.PlayerId)!));
        (info.Money, info.Gold) = purse.BalanceOf(from.PlayerId);
        info.tipProp = helpers.HasHints(from.PlayerId);
        from.Send(new BingoGame.LoginResponse { Result = OperateResult.Success, palyerInfo = info, voiceSdk = room.Round.IsHosted ? VoiceSDK.Trtc : VoiceSDK.Null });
        var shown = room.Round.Show(from.PlayerId, clock.Milliseconds) ?? room.Results.GetValueOrDefault(from.PlayerId);
        if (shown != null)
            from.Send(shown);
        if (shown is GameResultResponse)
            happenings.Tell(new SawResult(from.PlayerId));
    }

    /// <summary>Whoever calls the last bingo ends the round, and nobody waits for its last number.</summary>
    [GatewayMessage(MessageTypeV2.Gameoperate, IsPlay = true)]
    public void Operate(Connection from, GameOperateRequest request)
    {
        if (Find(from, request.Roomid) is not { } round)
            return;
        round.Operate(from.PlayerId, request, clock.Milliseconds);
        _ = EndIfOver(rooms[round.Room]);
    }

    static string VoicesOf(long room) => $"bingo {room}";

    /// <summary>At a hosted table the players talk.</summary>
    [GatewayMessage(MessageTypeV2.GetTrtcToken)]
    public void OpenVoices(Connection from, GetTRTCTokenRequest request)
    {
        var player = from.PlayerId;
        if (Find(from, request.Roomid) is { IsHosted: true } round && round.Has(player))
            gateway.Send(player, new GetTRTCTokenResponse { Token = relay.KeyFor(player, VoicesOf(round.Room), () => round.Has(player)), roomId = round.Room });
    }

    [GatewayMessage(MessageTypeV2.QuitRoom, IsPlay = true)]
    public void Leave(Connection from, QuitRoomRequest request)
    {
        if (Find(from, request.Roomid) != null)
            Leave(from.PlayerId, request.Roomid);
    }

    [Hears]
    void Leave(GaveUpGame gone) => Leave(gone.Player, gone.Room);

    /// <summary>Without people a round is over, and nobody waits for its last number.</summary>
    void Leave(int player, long id)
    {
        if (rooms.GetValueOrDefault(id) is not { } room)
            return;
        room.Round.Leave(player, clock.Milliseconds);
        _ = EndIfOver(room);
    }

    BingoRound? Find(Connection from, long id) => gateway.Has(from.PlayerId, GatewayGame.Bingo) ? rooms.GetValueOrDefault(id)?.Round : null;
}
