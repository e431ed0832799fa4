using MiniBetGame;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer.Cards;

// Who sits where, and what the guests hear of each other.
public sealed partial class CardTable
{
    const int RichSeats = 7;

    readonly List<SeatPlayer> seats = [];
    readonly List<DetailBetMoney> newChips = [];
    readonly List<ChatMessage> newLines = [];
    readonly HashSet<(int Player, long Line)> heardLines = [];
    readonly List<GameRoomPlayerProp> newThrows = [];

    CardGuest? lucky;
    long newsAt = long.MaxValue;
    bool hasNewPeople;

    /// <summary>Comes to the table, or back to it.</summary>
    public CardGuest Enter(CardGuest guest, long now)
    {
        if (Find(guest.Id) is { } known)
        {
            known.IsHere = true;
            return known;
        }
        guests.Add(guest);
        hasNewPeople = true;
        TellSoon(now);
        return guest;
    }

    /// <summary>His chips stay until they have won or lost.</summary>
    public void Leave(int player, long now)
    {
        if (Find(player) is not { } guest)
            return;
        guest.IsHere = false;
        if (queue.RemoveAll(next => next.Guest == guest) > 0)
            TellQueue();
        hasNewPeople = true;
        TellSoon(now);
    }

    void TellSoon(long now) => newsAt = Math.Min(newsAt, now + Together);

    int CountOfGuests => guests.Count(static guest => guest.IsHere);

    /// <summary>The dealer, whoever has been luckiest, and the richest of the others.</summary>
    void FindSeats()
    {
        seats.Clear();
        lucky = guests.Where(guest => guest != Dealer && guest.IsHere).MaxBy(static guest => guest.WonInAll);
        lucky = lucky?.WonInAll > 0 ? lucky : null;
        if (Dealer != null)
            seats.Add(new SeatPlayer { playerInfo = Dealer.Info, Seat = SeatEnum.DealerSeat });
        if (lucky != null)
            seats.Add(new SeatPlayer { playerInfo = lucky.Info, Seat = SeatEnum.LuckSeat });
        seats.AddRange(guests.Where(guest => guest != Dealer && guest != lucky && guest.IsHere).OrderByDescending(coins.Of).Take(RichSeats)
            .Select(static (guest, place) => new SeatPlayer { playerInfo = guest.Info, Seat = SeatEnum.RichSeat + place }));
    }

    /// <summary>The table as one of the guests sees it.</summary>
    public MiniBetGameRoomData Show(CardGuest to) => new()
    {
        gameStatus = new GameStatusMsg { Status = Status, startTime = start, endTime = end },
        luckMoney = Jackpot,
        dealerMoney = Bank,
        onlineNum = CountOfGuests,
        Roomid = Round,
        dealerQueues = [.. queue.Select(static next => next.Guest.Id)],
        Result = Status == GameStatus.GameResult && result != null ? ResultFor(to) : null,
        seatPlayers = [.. seats],
        carTables = [.. fields.Select(field => field.Show(Status, to, lucky))],
    };

    GameResult ResultFor(CardGuest to) => new()
    {
        isBigWinner = result!.isBigWinner,
        Winner = result.Winner,
        luckyWinner = result.luckyWinner,
        luckyMoneyResult = result.luckyMoneyResult,
        luckyAreas = [.. result.luckyAreas],
        luckyPlayers = [.. result.luckyPlayers],
        Players = [.. guests.Where(guest => guest.Won != 0 && (guest == to || seats.Exists(seat => seat.playerInfo.Idx == guest.Id)))
            .Select(static guest => new ResultPlayer { Idx = guest.Id, isWin = guest.Won > 0, Money = guest.Won })],
    };

    void TellAll()
    {
        foreach (var guest in People)
            tell(guest.Id, new GameChaneStatusResponse { Data = Show(guest) });
    }

    public SeatEnum SeatOf(int player) => seats.Find(seat => seat.playerInfo.Idx == player)?.Seat ?? SeatEnum.OwnSeat;

    /// <summary>Says a line. Who says it sees it at once, the others a little later.</summary>
    /// <param name="lineId">Whoever doesn't hear himself because his line has broken says it again. The others hear it once.</param>
    public void Say(CardGuest guest, string text, int emoji, long now, long lineId = 0)
    {
        var isNoble = guest.Info.Vip >= TablePlayer.LineVip;
        if (lineId == 0 || heardLines.Add((guest.Id, lineId)))
            newLines.Add(new ChatMessage { Idx = guest.Id, Msg = text, emojiId = emoji, isNoble = isNoble, sendPlayerInfo = guest.Info });
        if (!guest.IsComputer)
            tell(guest.Id, new GameRoomPlayerChatToAllRequestAndResponse { Idx = guest.Id, Msg = text, emojiId = emoji, isNoble = isNoble, sendPlayerInfo = guest.Info, lineId = lineId });
        TellSoon(now);
    }

    public void ShowThrow(GameRoomPlayerPropResponse thrown, long now)
    {
        newThrows.Add(new GameRoomPlayerProp { sendId = thrown.sendId, receiveIds = thrown.receiveIds, propId = thrown.propId, Seats = thrown.Seats });
        tell(thrown.sendId, thrown);
        TellSoon(now);
    }

    void TellNews()
    {
        newsAt = long.MaxValue;
        foreach (var guest in People)
        {
            if (newChips.Count > 0)
                tell(guest.Id, ChipsFor(guest));
            if (newLines.Count > 0)
                tell(guest.Id, LinesFor(guest));
            if (newThrows.Count > 0)
                tell(guest.Id, ThrowsFor(guest));
            if (hasNewPeople)
                tell(guest.Id, PeopleNow());
        }
        newChips.Clear();
        newLines.Clear();
        newThrows.Clear();
        hasNewPeople = false;
    }

    PlaceAllBetResponse ChipsFor(CardGuest guest) => new() { detailBetMoneys = [.. newChips], areaMoneys = [.. fields.Skip(1).Select(field => field.TotalsFor(guest))] };

    ChatToAllTotalResponse LinesFor(CardGuest guest) => new() { chatMessages = [.. newLines.Where(line => !Blocks(guest.Id, line.Idx))] };

    GameRoomPlayerPropTotalResponse ThrowsFor(CardGuest guest) => new() { propMsgs = [.. newThrows.Where(thrown => !Blocks(guest.Id, thrown.sendId))] };

    PlayerChangeResponse PeopleNow()
    {
        if (Status == GameStatus.GameCountDown)
            FindSeats();
        return new PlayerChangeResponse { onlineNum = CountOfGuests, gameStatus = Status, seatPlayers = [.. seats] };
    }

    public OnlinePlayersResponse ShowPeople()
    {
        const int Most = 100;
        return new OnlinePlayersResponse
        {
            playerCount = CountOfGuests,
            Players = [.. guests.Where(static guest => guest.IsHere).OrderByDescending(coins.Of).Take(Most).Select(static guest => guest.Info)],
        };
    }
}
