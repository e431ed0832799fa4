using Web;
using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>Words that fly over a room. Each takes a card; a new player has a few.</summary>
[Service]
sealed class FlyingWords(
    Rooms rooms, RoomBook book, Purse purse, GoodsCatalogue goods, SkinFiles files, Accounts accounts, Database database, RoomChatRules rules, GuestTalk talk, SaidLines said, Tact tact,
    HouseHabits habits)
{
    /// <summary>The card among all goods that a backpack can hold.</summary>
    public const int CardType = 2003;

    const int Card = 1;

    const int FirstCards = 3, Longest = 60, MostRemembered = 100, Success = 1, Writes = 1;

    readonly Queue<(string Id, long Room, string Text)> flown = [];

    [SchemaStep(18, "rooms without flying words")]
    static void CreateTable(Database database) => database.Execute($"CREATE TABLE rooms_without_flying_words (room INTEGER PRIMARY KEY)");

    long CardsOf(int player)
    {
        _ = purse.Give(player, "first flying words", Reason.Welcome, new Amount(GoodsKind.FlyingMessages, Count: FirstCards));
        return purse.CountOf(player, GoodsKind.FlyingMessages);
    }

    bool IsClosed(Room room) => database.Number($"SELECT count(*) FROM rooms_without_flying_words WHERE room = {room.Id}") > 0;

    /// <summary>The cards as they lie in his backpack; null when he has none.</summary>
    public GoodsItem? CardsIn(int player) => CardsOf(player) is not (> 0 and var cards) || goods.Find(GoodsKind.FlyingMessages, 0) is not { } card ? null : new GoodsItem
    {
        GoodsId = Card,
        GoodsType = CardType,
        Num = cards,
        Name = card.Name.In(accounts.LanguageOf(player)),
        Desc = card.About.In(accounts.LanguageOf(player)),
        ImgUrl = files.PictureOf(card),
    };

    /// <summary>A line that does not fly costs nothing.</summary>
    public RespBackpackItemsUse Use(int player, ReqBackpackGoodsUse request)
    {
        var answer = new RespBackpackItemsUse { GoodsId = request.GoodsId, Num = CardsOf(player) };
        if (request.GoodsType != CardType || rooms.GuestOf(player) is not { LooksIn: false } guest || !rules.MaySpeak(guest) || guest.Room.Id != request.RoomId || IsClosed(guest.Room) && !guest.IsInCharge
            || RoomTalk.TextOf(request.Extra?.Msg, mostLines: 1) is not { Length: <= Longest } text || rules.Hurry(guest) != null
            || purse.Take(player, Reason.RoomGift, new Amount(GoodsKind.FlyingMessages)) != Payment.Done)
            return answer;
        Fly(guest, text);
        (answer.Succ, answer.Num) = (Success, CardsOf(player));
        return answer;
    }

    void Fly(RoomGuest guest, string text)
    {
        var id = $"{Guid.NewGuid():N}";
        flown.Enqueue((id, guest.Room.Id, text));
        if (flown.Count > MostRemembered)
            flown.Dequeue();
        guest.Tell(new NotifyShotBarrage { Barrage = new BarrageInfo { Id = id, Message = text, Sender = guest.AsTiny() } });
    }

    /// <summary>The server's own players have cards too, so that there are words to send after.</summary>
    [Hears]
    void Begin(SeesRoom happening) => habits.Keep(happening.Guest.Room, (180, 420), (900, 1500), Begin);

    void Begin(Room room)
    {
        if (!IsClosed(room) && !tact.IsNeededIn(room) && talk.SpeakersIn(room) is { Length: > 0 } speakers && talk.LanguageOf(room) is { } language)
            Fly(GuestTalk.Any(speakers), said.Next(language.Flies));
    }

    /// <summary>Others send the same words after it.</summary>
    [RoomCommand(Pck.RoomBarrageFollow)]
    Answer<FollowBarrageRes> Follow(RoomGuest guest, FollowBarrageReq request)
    {
        if (flown.FirstOrDefault(words => words.Id == request.Id) is not { Text: { } text } found || found.Room != guest.Room.Id)
            return Code.ParamErrorFail;
        if (rules.Take(guest) is { } refusal)
            return refusal;
        guest.Tell(new NotifyFollowBarrage { Id = request.Id, Message = text });
        return new FollowBarrageRes { Id = request.Id };
    }

    [RoomApi(RoomApiProtocal.barrage_setting)]
    public RespRoomBarrageSetting Set(int player, ReqRoomBarrageSetting request)
    {
        if (rooms.Find(request.RoomId) is not { } room)
            return new RespRoomBarrageSetting { RoomId = request.RoomId };
        if (request.OpType == Writes && book.RoleOf(player, room) is RoomRole.Owner or RoomRole.Admin)
        {
            database.Execute($"DELETE FROM rooms_without_flying_words WHERE room = {room.Id}");
            if (request.Status != default)
                database.Execute($"INSERT INTO rooms_without_flying_words VALUES ({room.Id})");
            room.Tell(new NotifyRoomInfoChange { roomId = room.Id, Types = { RoomInfoType.InfoBarrage }, Barrage = request.Status == default ? 0 : 1 }, by: rooms.GuestOf(player));
        }
        return new RespRoomBarrageSetting { RoomId = room.Id, Status = (RoomBarrageStatus)(IsClosed(room) ? 1 : 0) };
    }
}
