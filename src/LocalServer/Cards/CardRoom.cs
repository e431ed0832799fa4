using Common;
using MiniBetGame;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer.Cards;

/// <summary>The one table of the card party. It is played as long as somebody is there.</summary>
[Service]
sealed class CardRoom(
    CardPlan plan, CardBookings bookings, CardTalk talk, HallPlans hall, ComputerPlayers computers, PlayerCards cards, Blocks blocks, GatewayPlayers gateway, Claims claims, LaidCoins laid,
    LateBookings late, ServerClock clock)
{
    /// <summary>The party among the games that are open for some days.</summary>
    const int Entrance = 2029;

    readonly LinkedList<IReadOnlyList<GameHallV2.SeatMsg>> history = [];

    CardTable? table;
    long planned = long.MaxValue;

    /// <summary>In the hall it takes turns with the slot machine; from the tab of events it can always be reached.</summary>
    public bool IsOpen => hall.Current.Games.ContainsKey(Entrance);

    public IReadOnlyCollection<IReadOnlyList<GameHallV2.SeatMsg>> History => history;

    /// <summary>Null for whoever hasn't come in.</summary>
    public CardGuest? GuestOf(Connection from, out CardTable open)
    {
        open = table!;
        return gateway.Has(from.PlayerId, GatewayGame.Cards) ? table?.Find(from.PlayerId) : null;
    }

    public CardTable Enter(CardGuest guest)
    {
        table ??= new CardTable(plan.Odds, new FairChance(), bookings.Coins, bookings.Jackpot, claims.CountOf(0, "card rounds") + 1, clock.Milliseconds, (player, message) => gateway.Send(player, message))
        {
            Invite = Invite,
            Blocks = blocks.Has,
            Ended = End,
            History = history,
        };
        table.Enter(guest, clock.Milliseconds);
        Play();
        return table;
    }

    [Hears]
    void Leave(LeftGateway left)
    {
        if (left.Game == GatewayGame.Cards)
            table?.Leave(left.Player, clock.Milliseconds);
        Plan();
    }

    CardGuest? Invite()
    {
        var free = computers.All().Where(player => table?.Find(player.Id) == null && cards.IsFree(player.Id)).ToArray();
        if (free.Length == 0)
            return null;
        var player = Random.Shared.GetItems(free, 1)[0];
        var guest = new CardGuest(InfoOf(player), isComputer: true, player.Skill);
        bookings.Welcome(guest);
        return guest;
    }

    void End(CardRound round)
    {
        late.Book(() => claims.Add(0, "card rounds"));
        talk.Comment(table!, round);
    }

    /// <summary>Plays what is due, and comes back when the next thing is.</summary>
    void Play()
    {
        if (table is not { } open)
            return;
        try
        {
            open.Play(clock.Milliseconds);
            talk.Greet(open);
        }
        catch
        {
            // What the table knows and what is booked may differ now. Nobody loses by that: all stakes go back, and the next guest finds a new table.
            table = null;
            laid.ReturnAll(CardBookings.Game);
            foreach (var guest in open.Guests)
                gateway.Send(guest.Id, new MiniBetGameNeedLoginResponse());
            throw;
        }
        if (open.Status == GameStatus.GameCountDown && (!open.HasPeople || !IsOpen))
            Close(open);
        Plan();
    }

    void Close(CardTable open)
    {
        open.Close();
        table = null;
    }

    public void Plan()
    {
        if (table is not { } open || open.Next >= planned)
            return;
        var time = planned = open.Next;
        clock.At(DateTimeOffset.FromUnixTimeMilliseconds(time), () =>
        {
            if (planned != time)
                return;
            planned = long.MaxValue;
            Play();
        });
    }

    public static PlayerInfo InfoOf(TablePlayer player) => new()
    {
        Idx = player.Id,
        nikeName = player.Name,
        faceUrl = player.FaceUrl,
        faceId = player.Look.Frame,
        Level = player.Level,
        Exp = player.Exp,
        Vip = player.VipLevel,
        Country = player.Country,
        dynamicHeaderUrl = player.MovingFace,
        colorfulNickname = player.Look.Skins.colorfulNickname,
        talkSkinId = player.Look.Skins.talkSkinId,
        nobleLevel = player.RoyalLevel,
        prettyId = player.Id,
    };
}
