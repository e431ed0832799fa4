using Vorna.LocalServer.Bingo;
using Xclient;
using Code = Enums.Code;
using State = Xclient.BingoGameModel.State;

namespace Vorna.LocalServer;

/// <summary>
/// A bingo that people play together in a room: they sign up, perhaps choose their numbers, mark what is called, and the first ones with a full line win. The clock moves it
/// on from phase to phase, so it also ends when nobody does anything.
/// </summary>
sealed class RoomBingo(RoomGuest opener, BingoGameConfig rules, ServerClock clock, Random chance)
{
    const int FewestPlayers = 2, MostPlayers = 500, RandomCards = 2, Top = 3, Second = 1000;

    /// <summary>Players for each bingo, when the house decides how many there are.</summary>
    const double PlayersOfBingo = 3.5;

    /// <summary>Seconds after the last ball in which somebody can still call.</summary>
    const int LastChance = 10;

    readonly List<Player> players = [];
    readonly List<BingoGameUser> winners = [];
    readonly int[] balls = BingoNumbers.Draw(chance);
    int phase;

    sealed class Player(RoomGuest guest, BingoGameCard[] cards)
    {
        public RoomGuest Guest { get; set; } = guest;
        public BingoGameCard[] Cards => cards;
        public bool IsReady { get; set; }

        /// <summary>Until then, in milliseconds, a card may not call again.</summary>
        public long[] Rests { get; } = new long[cards.Length];

        public bool HasFinished => Array.TrueForAll(cards, static card => card.IsBingo);
    }

    /// <summary>Short enough to be read among the past games.</summary>
    public string Id { get; } = $"{Random.Shared.NextInt64(10_000_000_000):00000-00000}";
    public Room Room => opener.Room;
    public UserTinyModel Owner { get; } = opener.AsTiny();
    public State Stage { get; private set; }
    public long BeginAt { get; private set; }
    public bool IsForMembers => rules.gameUser == 1;
    public IReadOnlyList<BingoGameUser> Winners => winners;

    /// <summary>It has ended; false when it was never played.</summary>
    public Action<bool>? Over { get; set; }

    /// <summary>Something has happened that the server's own players talk about.</summary>
    public Action<RoomGuest, string>? Comment { get; set; }

    bool HasTwoCards => rules.cardMode == 1;
    bool HasOwnNumbers => rules.cardNumber == 1;

    /// <summary>Milliseconds from ball to ball.</summary>
    int Pause => RoomBingoTimes.PauseOf(rules.Rate) * Second;

    int Bingos => Math.Max(1, rules.bingoMode == 0 ? (int)Math.Ceiling(players.Count / PlayersOfBingo) : Math.Min(rules.bingoMode, players.Sum(static player => player.Cards.Length)));

    Player? Find(RoomGuest guest) => players.Find(player => player.Guest.Person.Id == guest.Person.Id);

    public bool IsIn(RoomGuest guest) => Find(guest) != null;

    public IEnumerable<int> People => players.Where(static player => !player.Guest.Person.IsComputer).Select(static player => player.Guest.Person.Id);

    /// <summary>What can be played.</summary>
    public static bool IsAllowed(BingoGameConfig rules) =>
        rules is { cardMode: 0 or 1, gameUser: 0 or 1, cardNumber: 0 or 1, maxUser: >= FewestPlayers and <= MostPlayers, bingoMode: >= 0 and <= 2 * MostPlayers } && Enum.IsDefined(rules.Rate);

    void Begin(State stage, double seconds, Action next)
    {
        (Stage, BeginAt) = (stage, clock.Seconds);
        var own = ++phase;
        clock.After(TimeSpan.FromSeconds(seconds), () =>
        {
            if (own == phase)
                next();
        });
    }

    /// <summary>All that is still to come comes so much later, and whoever looks on looks again.</summary>
    public void Postpone(TimeSpan span)
    {
        BeginAt += (long)span.TotalSeconds;
        foreach (var rests in players.Select(static player => player.Rests))
            for (var card = 0; card < rests.Length; card++)
                rests[card] += rests[card] > 0 ? (long)span.TotalMilliseconds : 0;
        Room.Tell(new NotifyBingoGameCountDown { bingoId = Id }, by: null);
    }

    void End(bool wasPlayed)
    {
        phase++;
        Stage = State.Waiting;
        Over?.Invoke(wasPlayed);
    }

    // Signing up

    public void Open()
    {
        Begin(State.Enrolling, RoomBingoTimes.SignUp, () =>
        {
            if (players.Count >= FewestPlayers)
                GoOn();
            else
                Dissolve(Code.ROOMBINGOGAMEPlayerInsufficient);
        });
        Room.Tell(new NotifyBingoGameSidebarEntrance { bingoId = Id, Enable = true, Owner = Owner, Code = (int)Code.Succ, onlyMember = IsForMembers }, by: null);
    }

    public void Dissolve(Code reason)
    {
        End(wasPlayed: false);
        TellClosed(reason);
    }

    public void TellClosed(Code reason) =>
        Room.Tell(new NotifyBingoGameSidebarEntrance { bingoId = Id, Enable = false, Owner = Owner, Code = (int)reason, onlyMember = IsForMembers }, by: null);

    public Code SignUp(RoomGuest guest)
    {
        if (Find(guest) is { } known)
        {
            known.Guest = guest;
            return Code.Succ;
        }
        if (Stage != State.Enrolling)
            return Code.TurntableSignupNotState;
        if (IsForMembers && guest.Role == RoomRole.Visitor)
            return Code.TurntableSignupInvalidRole;
        if (players.Count >= rules.maxUser)
            return Code.TurntableSignupOverlimit;
        players.Add(new Player(guest, [.. Enumerable.Range(0, HasTwoCards ? 2 : 1).Select(sn =>
        {
            var card = BingoGameCard.Of(sn, HasOwnNumbers ? new int[BingoGameCard.Size] : BingoNumbers.Fill(chance));
            card.randCnt = RandomCards;
            return card;
        })]));
        TellCount();
        if (guest.Person.IsComputer)
            Comment?.Invoke(guest, "joins");
        return Code.Succ;
    }

    void TellCount() => Room.Tell(new NotifyBingoGameEnroll { bingoId = Id, Players = players.Count, Bingos = Bingos }, by: null);

    public IReadOnlyList<BingoGameCard> CardsOf(RoomGuest guest) => Find(guest)?.Cards ?? [];

    /// <summary>Before the numbers are called his place is free again; later his cards stay, and nobody calls for him.</summary>
    public void Leave(RoomGuest guest)
    {
        if (Find(guest) is not { } player)
            return;
        if (Stage == State.Enrolling)
        {
            players.Remove(player);
            TellCount();
        }
        else if (Stage == State.Filling)
        {
            player.IsReady = true;
            BeginWhenReady();
        }
        else if (IsDecided)
            clock.After(TimeSpan.Zero, Finish);
    }

    /// <summary>All bingos are won, or nobody who is still here has a card that could win one.</summary>
    bool IsDecided => winners.Count >= Bingos || players.TrueForAll(player => player.HasFinished || Room.Find(player.Guest.Person.Id) == null);

    // Numbers

    public Code Start()
    {
        if (Stage != State.Enrolling)
            return Code.ROOMBINGOGAMEStart;
        if (players.Count < FewestPlayers)
            return Code.ROOMBINGOPlayersNotEnough;
        GoOn();
        return Code.Succ;
    }

    void GoOn()
    {
        if (!HasOwnNumbers)
        {
            CountDown();
            return;
        }
        Begin(State.Filling, RoomBingoTimes.FillOf(rules), CountDown);
        Room.Tell(new NotifyBingoGameFillCard { bingoId = Id }, by: null);
        foreach (var player in players.Where(static player => player.Guest.Person.IsComputer))
            clock.After(GuestTalk.Seconds(5, RoomBingoTimes.Fill / 2d), () => GetReady(player));
    }

    /// <summary>A card of his that can still be changed, or why there is none.</summary>
    (BingoGameCard? Card, Code Refusal) Changeable(RoomGuest guest, int sn) =>
        Stage != State.Filling || Find(guest) is not { IsReady: false } player ? (null, Code.ROOMBINGONOTFillCard)
        : player.Cards.ElementAtOrDefault(sn) is { } card ? (card, Code.Succ) : (null, Code.ParamErrorFail);

    public (BingoGameCard? Card, Code Refusal) TakeRandom(RoomGuest guest, int sn)
    {
        var (card, refusal) = Changeable(guest, sn);
        if (card == null)
            return (null, refusal);
        if (card.randCnt == 0)
            return (null, Code.ROOMBINGORandomCardCount);
        card.randCnt--;
        card.SetNumbers(BingoNumbers.Fill(chance));
        return (card, Code.Succ);
    }

    public (BingoGameCard? Card, Code Refusal) Fill(RoomGuest guest, BingoGameCard? wanted)
    {
        if (wanted?.Numbers is not { } numbers || !BingoGameCard.IsAllowed(numbers))
            return (null, Code.ParamErrorFail);
        var (card, refusal) = Changeable(guest, wanted.Sn);
        card?.SetNumbers(numbers);
        return (card, refusal);
    }

    public Code GetReady(RoomGuest guest)
    {
        if (Stage != State.Filling || Find(guest) is not { } player)
            return Code.ROOMBINGONOTFillCard;
        GetReady(player);
        return Code.Succ;
    }

    void GetReady(Player player)
    {
        if (Stage != State.Filling || player.IsReady)
            return;
        Complete(player);
        player.IsReady = true;
        BeginWhenReady();
    }

    void Complete(Player player)
    {
        foreach (var card in player.Cards.Where(static card => !card.IsFilled))
            card.SetNumbers(BingoNumbers.Fill(chance, card.Numbers));
    }

    void BeginWhenReady()
    {
        if (players.TrueForAll(static player => player.IsReady))
            CountDown();
    }

    void CountDown()
    {
        players.ForEach(Complete);
        Begin(State.Countdown, RoomBingoTimes.Countdown, Run);
        Room.Tell(new NotifyBingoGameCountDown { bingoId = Id }, by: null);
    }

    // Calling

    void Run()
    {
        // They can have left while they chose their numbers, and others in the room would wait for nobody.
        if (IsDecided)
        {
            Dissolve(Code.ROOMBINGOGAMEPlayerInsufficient);
            return;
        }
        Begin(State.Running, (BingoNumbers.Balls - 1) * Pause / (double)Second + LastChance, Finish);
        Room.Tell(new NotifyBingoGameStart { bingoId = Id }, by: null);
        foreach (var player in players.Where(static player => player.Guest.Person.IsComputer))
            foreach (var (index, card) in player.Cards.Index())
                clock.After(TimeSpan.FromMilliseconds(BingoHabits.CallOf(card.Numbers, number => (long)Array.IndexOf(balls, number) * Pause, chance)), () => CallFor(player, index));
    }

    /// <summary>One of the server's own players sees his line; what he says depends on whether he still wins with it.</summary>
    void CallFor(Player player, int card)
    {
        if (Stage != State.Running)
            return;
        foreach (var cell in player.Cards[card].AllCells)
            cell.Marked = IsCalled(cell.Number);
        if (Room.Guests.Contains(player.Guest) && Call(player, card).Refusal == Code.Succ)
            Comment?.Invoke(player.Guest, "bingo");
    }

    /// <summary>A client whose clock is a little ahead is not refused.</summary>
    bool IsCalled(int number) => Array.IndexOf(balls, number) is >= 0 and var index && clock.Milliseconds + Second >= BeginAt * Second + (long)index * Pause;

    public (bool IsMarked, Code Refusal) Mark(RoomGuest guest, int card, int number)
    {
        if (Stage != State.Running || Find(guest)?.Cards.ElementAtOrDefault(card) is not { } own)
            return (false, Code.ROOMBINGONotRunningPhase);
        if (own.AllCells.FirstOrDefault(cell => cell.Number == number) is not { } found || !IsCalled(number))
            return (false, Code.Succ);
        found.Marked = true;
        return (true, Code.Succ);
    }

    /// <summary>The place that a card has won, or how many seconds it rests now.</summary>
    public (int Value, bool HasFinished, Code Refusal) Call(RoomGuest guest, int card) =>
        Stage != State.Running || Find(guest) is not { } player || player.Cards.ElementAtOrDefault(card) is not { IsBingo: false } ? (0, false, Code.ROOMBINGONotRunningPhase) : Call(player, card);

    (int Value, bool HasFinished, Code Refusal) Call(Player player, int index)
    {
        var (card, now) = (player.Cards[index], clock.Milliseconds);
        if (player.Rests[index] > now)
            return ((int)((player.Rests[index] - now + Second - 1) / Second), false, Code.ROOMBINGONotBingo);
        if (!Array.Exists(BingoGameCard.BingoOrder, line => Array.TrueForAll(line, cell => card.GetCell(cell)!.Marked)))
        {
            player.Rests[index] = now + RoomBingoTimes.Penalty * Second;
            return (RoomBingoTimes.Penalty, false, Code.ROOMBINGONotBingo);
        }
        (card.IsBingo, card.Rank) = (true, winners.Count + 1);
        winners.Add(new BingoGameUser
        {
            UserId = player.Guest.Person.Id,
            NickName = player.Guest.Person.Name,
            Head = player.Guest.Person.FaceUrl,
            headStyle = player.Guest.Person.Look.Frame,
            Card = index,
            Rank = card.Rank,
        });
        Room.Tell(new NotifyBingoGameBingo { bingoId = Id, totalBingos = Bingos, curBinggos = winners.Count, Users = [.. winners.Take(Top)] }, by: null);
        // Whoever has just won hears that first.
        if (IsDecided)
            clock.After(TimeSpan.Zero, Finish);
        return (card.Rank, player.HasFinished, Code.Succ);
    }

    void Finish()
    {
        if (Stage != State.Running)
            return;
        Room.Tell(new NotifyBingoGameEnd { bingoId = Id, Users = [.. winners] }, by: null);
        if (players.Find(player => player.Guest.Person.IsComputer && !player.Cards[0].IsBingo && Room.Guests.Contains(player.Guest)) is { } loser)
            Comment?.Invoke(loser.Guest, "lost");
        End(wasPlayed: true);
        TellClosed(Code.ROOMBINGOGAMENotExists);
    }

    // What somebody sees who looks now

    public BingoGameViewRes View(RoomGuest guest)
    {
        var player = Find(guest);
        if (player != null)
            player.Guest = guest;
        if (Stage >= State.Filling && player == null)
            return new() { Code = (int)Code.ROOMBINGOGAMENotEnrolled, M = new() { bingoId = Id } };
        if (Stage == State.Running && player!.HasFinished)
            return new() { Code = (int)Code.ROOMBINGOGAMEPlayerFinished, M = new() { bingoId = Id } };
        var model = new BingoGameModel
        {
            Stage = Stage,
            bingoId = Id,
            Conf = rules,
            ownerId = Owner.Userid,
            beginAt = BeginAt,
            isEnrolled = player != null,
            isReady = player?.IsReady == true,
            Players = players.Count,
            Bingos = Bingos,
            curBingos = winners.Count,
            Cards = [.. player?.Cards ?? []],
            Users = [.. winners.Take(Top)],
            Cells = Stage == State.Running ? [.. BingoNumbers.Cells(balls)] : [],
        };
        return new() { M = model };
    }
}
