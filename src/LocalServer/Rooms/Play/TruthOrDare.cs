using Web;
using Xclient;
using static Vorna.LocalServer.GuestTalk;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>
/// Truth or dare: whoever runs the room has somebody drawn, who turns a card and does what it says, while the others cheer him on. Nobody has to play. The server's own players
/// answer in words, or refuse; and a host of the house begins a round now and then.
/// </summary>
sealed class TruthOrDare(
    DareCards cards, RoomBook book, Rooms rooms, Purse purse, Claims claims, GoodsCatalogue goods, SkinFiles files, RoomGifts gifts, SaidLines said, RoomChatRules rules, GuestTalk guestTalk, GameTalk talk,
    Tact tact, HouseHabits habits, ServerClock clock)
{
    const int TakesPart = 0, LooksOn = 1, FewestPlayers = 2;

    /// <summary>Seconds from the draw until a card must lie open, and for what it asks. Whoever writes his answer needs less.</summary>
    const int TimeToTurn = 40, TimeToAnswer = 120, TimeToWrite = 60;

    /// <summary>So long the faces run.</summary>
    const double Draw = 8;

    /// <summary>Surprises hold presents, so a player finds only some of them each day.</summary>
    const int SurprisesOfDay = 3;

    /// <summary>With these the others cheer: applause, a rose, a cake.</summary>
    static readonly int[] cheers = [80010, 80001, 80025];

    /// <summary>What a surprise can hold: gifts for others, which go into the bag.</summary>
    static readonly (int Gift, int Count)[] presents = [(80001, 10), (80012, 2), (80015, 1), (80009, 5), (80019, 1)];

    readonly FairChance chance = new();
    readonly Dictionary<Room, DareGame> games = [];

    DareGame? Find(RoomGuest guest, string? id) => games.GetValueOrDefault(guest.Room) is { } game && game.Id == id ? game : null;

    string DayOf => $"surprises {clock.Today}";

    // Who takes part

    [RoomApi(RoomApiProtocal.update_truth_dare_setting)]
    RespUpdateTruthDareSetting Decide(int player, ReqUpdateTruthDareSetting request)
    {
        var takesPart = request.Val == TakesPart;
        book.LetDraw(player, takesPart);
        rooms.GuestOf(player)?.TakesDares = takesPart;
        return new() { Val = takesPart ? TakesPart : LooksOn };
    }

    [PageFacts("trueWordsRule.html")]
    static object Facts() => new { answer = TimeToTurn };

    // A round

    [RoomCommand(Pck.RoomTdView)]
    TruthDareGameViewRes Show(RoomGuest guest, TruthDareGameViewReq request)
    {
        var answer = new TruthDareGameViewRes();
        if (games.GetValueOrDefault(guest.Room) is not { } game)
            return answer;
        (answer.Game, answer.frontCard) = (game.Describe(), game.Card);
        answer.backCards.AddRange(BacksOf(game));
        return answer;
    }

    static IEnumerable<TruthDareCardBackModel> BacksOf(DareGame game) => game.Cards.Select(static type => new TruthDareCardBackModel { cardType = type });

    [RoomCommand(Pck.RoomTdSpin)]
    Code Spin(RoomGuest host, TruthDareGameSpinReq request)
    {
        if (!host.IsInCharge)
            return Code.NoRights;
        if (games.ContainsKey(host.Room))
            return Code.TdOwnerHased;
        var players = host.Room.Guests.Where(guest => guest.TakesDares && CanAnswer(guest) && !guest.Blocked.Contains(host.Person.Id)).ToArray();
        if (players.Length < FewestPlayers)
            return Code.TdSpinLess;
        if (!host.Manners.Calls.Take(clock.Elapsed))
            return Code.ServerBusy;
        var guest = players[chance.Next(players.Length)];
        var game = games[host.Room] = new DareGame(host, guest, [TruthDareCardType.TruthCard, TruthDareCardType.DareCard, ThirdFor(guest)], clock.Seconds, TimeToTurn);
        host.Tell(new TruthDareGameNotifyLottery { Game = game.Describe(), Cards = [.. BacksOf(game)] });
        clock.After(TimeSpan.FromSeconds(TimeToTurn), () =>
        {
            if (game.Card == null)
                End(game, TruthDareEndReason.Normal);
        });
        if (guest.Person.IsComputer)
            Play(game);
        return Code.Succ;
    }

    /// <summary>Aloud or in writing.</summary>
    bool CanAnswer(RoomGuest guest) => guest is { IsSeated: true, IsMuted: false } || rules.MaySpeak(guest);

    TruthDareCardType ThirdFor(RoomGuest guest) =>
        !guest.Person.IsComputer && claims.CountOf(guest.Person.Id, DayOf) < SurprisesOfDay ? TruthDareCardType.AmazingCard : TruthDareCardType.BoomCard;

    [RoomCommand(Pck.RoomTdLotteryOpt)]
    Answer<TruthDareGameLotteryOptRes> Answer(RoomGuest guest, TruthDareGameLotteryOptReq request)
    {
        if (Find(guest, request.Uuid) is not { } game || game.Guest.Person.Id != guest.Person.Id)
            return Code.TdInvalidUuid;
        if (game.Card != null)
            return Code.TdShowNotState;
        if (request.Accept)
            game.IsAccepted = true;
        else
            End(game, TruthDareEndReason.Reject);
        return new TruthDareGameLotteryOptRes { Accept = request.Accept };
    }

    [RoomCommand(Pck.RoomTdFlip)]
    Code Turn(RoomGuest guest, TruthDareGameFlipReq request)
    {
        if (Find(guest, request.Uuid) is not { } game || game.Guest.Person.Id != guest.Person.Id)
            return Code.TdInvalidUuid;
        if (!game.IsAccepted)
            return Code.TdFlipBeforeAccept;
        if (game.Card != null || !game.Cards.Contains(request.cardType))
            return Code.TdShowNotState;
        Turn(game, request.cardType, TimeToAnswer);
        return Code.Succ;
    }

    [RoomCommand(Pck.RoomTdEnd)]
    Code Skip(RoomGuest guest, TruthDareGameEndReq request)
    {
        if (Find(guest, request.Uuid) is not { } game)
            return Code.TdInvalidUuid;
        if (game.Host.Person.Id != guest.Person.Id && !guest.IsInCharge)
            return Code.NoRights;
        End(game, TruthDareEndReason.Skip);
        return Code.Succ;
    }

    /// <summary>Whoever leaves takes his card with him.</summary>
    [Hears]
    void Leave(LeftRoom happening)
    {
        if (games.GetValueOrDefault(happening.Guest.Room) is { } game && game.Guest.Person.Id == happening.Guest.Person.Id)
            End(game, TruthDareEndReason.Normal);
    }

    void End(DareGame game, TruthDareEndReason reason)
    {
        if (games.GetValueOrDefault(game.Room) != game)
            return;
        games.Remove(game.Room);
        game.Room.Tell(new TruthDareGameNotifyEnd { Uuid = game.Id, Reason = reason }, by: null);
    }

    // The cards

    DareCards.Card? Turn(DareGame game, TruthDareCardType type, int seconds)
    {
        var face = new TruthDareCardFrontModel { cardType = type };
        DareCards.Card? card = null;
        if (type == TruthDareCardType.AmazingCard)
            Surprise(game, face);
        else
        {
            card = Pick(game, type);
            face.Texts.AddRange(card.Languages.Select(static (words, index) => new MultiLangText { Region = index + 1, Text = words.Text }));
        }
        face.Gifts.AddRange(cheers.Select(id => goods.Find(GoodsKind.RoomGifts, id)).OfType<Good>().Select(Describe));
        game.Turn(face, clock.Seconds, seconds);
        game.Room.Tell(new TruthDareGameNotifyFlip { Uuid = game.Id, Game = game.Describe(), Card = face }, by: null);
        clock.After(TimeSpan.FromSeconds(seconds), () => End(game, TruthDareEndReason.Normal));
        return card;
    }

    /// <summary>"Boom" takes courage. What is meant to be heard goes to those who can speak.</summary>
    DareCards.Card Pick(DareGame game, TruthDareCardType type)
    {
        var isHeard = game.Guest is { IsSeated: true, IsMute: false, IsMuted: false };
        var choice = type == TruthDareCardType.TruthCard ? cards.Truths : type == TruthDareCardType.DareCard ? cards.Dares : [.. cards.Truths.Concat(cards.Dares).Where(static card => card.Hard == DareCards.Hardest)];
        return said.Next([.. choice.Where(card => isHeard || !card.Microphone)], static card => card.En.Text);
    }

    void Surprise(DareGame game, TruthDareCardFrontModel face)
    {
        var (id, count) = presents[chance.Next(presents.Length)];
        var (player, present) = (game.Guest, goods.Find(GoodsKind.RoomGifts, id)!);
        claims.Add(player.Person.Id, DayOf);
        _ = purse.Give(player.Person.Id, $"truth or dare {game.Id}", Reason.RoomGame, new Amount(GoodsKind.RoomGifts, id, count));
        face.frontType = TruthDareCardFrontType.Prop;
        face.Prop = new TruthDarePropModel { propId = id, propNum = count, propName = present.Name.In(1), propPic = files.PictureOf(present) };
        var news = new TruthDareAmazingBroadCast { roomId = game.Room.Id, User = DareGame.Tell(player), propId = id, propNum = count, propName = present.Name.In(1), propImg = files.PictureOf(present) };
        player.Tell(news);
        if (!player.Person.HidesBroadcasts)
            rooms.TellElsewhere(player, news);
    }

    TruthDareGiftModel Describe(Good gift) => new()
    {
        giftId = gift.Id,
        giftType = gift.Coins > 0 ? 1 : 0,
        giftName = gift.Name.In(1),
        giftPic = files.PictureOf(gift),
        giftValue = gift.Coins > 0 ? gift.Coins : gift.Diamonds,
        isCombo = gift.Gift!.Combo,
    };

    // The server's own players

    void Play(DareGame game) => clock.After(Seconds(Draw + 1, Draw + 4), () =>
    {
        if (games.GetValueOrDefault(game.Room) != game)
            return;
        if (Random.Shared.Next(8) == 0)
        {
            talk.Say(game.Guest, "truthOrDare", "refuses");
            End(game, TruthDareEndReason.Reject);
            return;
        }
        game.IsAccepted = true;
        clock.After(Seconds(2, 5), () =>
        {
            if (games.GetValueOrDefault(game.Room) == game && Turn(game, Any(game.Cards), TimeToWrite) is { } card)
                Do(game, card);
        });
    });

    /// <summary>He reads it out, so that everybody can follow, and answers. The others cheer.</summary>
    void Do(DareGame game, DareCards.Card card)
    {
        var words = card.In(guestTalk.NumberOf(game.Room));
        clock.After(Seconds(2, 3), () => Write($"«{words.Text}»"));
        clock.After(Seconds(7, 11), () => Write(said.Next(words.Answers)));
        Cheer(game);

        void Write(string line)
        {
            if (games.GetValueOrDefault(game.Room) == game && guestTalk.MaySpeak(game.Guest))
                game.Guest.Say(line);
        }
    }

    void Cheer(DareGame game)
    {
        foreach (var (index, other) in game.Room.Guests.Where(other => other.Person.IsComputer && other != game.Guest).OrderBy(static _ => Random.Shared.Next()).Take(2).Index())
            clock.After(Seconds(12, 20), () =>
            {
                if (games.GetValueOrDefault(game.Room) != game || !game.Room.Guests.Contains(other))
                    return;
                talk.Say(other, "truthOrDare", "cheers", game.Guest.Person.Name);
                if (index == 0 && goods.Find(GoodsKind.RoomGifts, cheers[Random.Shared.Next(2)]) is { } gift)
                    gifts.Give(other, game.Guest, gift, 1);
            });
    }

    [Hears]
    void Begin(SeesRoom happening) => habits.Keep(happening.Guest.Room, (600, 900), (1200, 1800), Begin);

    void Begin(Room room)
    {
        if (room.Find(room.Owner) is { Person.IsComputer: true } host && room.Count > FewestPlayers && !tact.IsNeededIn(room))
            _ = Spin(host, new TruthDareGameSpinReq());
    }
}
