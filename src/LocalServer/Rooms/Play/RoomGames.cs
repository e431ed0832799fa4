using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>The small games inside a room: dice, numbers that are drawn, and whether its seats may shine. Whoever runs it can close them.</summary>
sealed class RoomGames(Database database, RoomChatRules rules)
{
    const int Sides = 6, Numbers = 100;

    /// <summary>As a request switches a game; 0 leaves it as it is.</summary>
    const int On = 1, Off = 2;

    /// <summary>The lights on the seats, beside the games that have a number in the protocol.</summary>
    const RecCenterType Lights = (RecCenterType)2;

    [SchemaStep(31, "closed games of rooms")]
    static void CreateTable(Database database) => database.Execute($"CREATE TABLE closed_room_games (room INTEGER NOT NULL, game INTEGER NOT NULL, PRIMARY KEY (room, game)) WITHOUT ROWID");

    bool IsClosed(Room room, RecCenterType game) => database.Number($"SELECT count(*) FROM closed_room_games WHERE room = {room.Id} AND game = {(int)game}") > 0;

    public bool HasLights(Room room) => !IsClosed(room, Lights);

    RecreationCenterConf ConfigOf(Room room)
    {
        return new() { Roll = StateOf(RecCenterType.Roll), luckyNumber = StateOf(RecCenterType.LuckyNumber), lightingGame = StateOf(Lights) };

        int StateOf(RecCenterType game) => IsClosed(room, game) ? Off : On;
    }

    [RoomCommand(Pck.RoomRecCenterView)]
    GetRecCenterRes Tell(RoomGuest guest, GetRecCenterReq request) => new() { Config = ConfigOf(guest.Room) };

    [RoomCommand(Pck.RoomRecCenterUpdate)]
    Answer<UpdateRecCenterRes> Change(RoomGuest guest, UpdateRecCenterReq request)
    {
        if (!guest.IsInCharge)
            return Enums.Code.RecCenterNoRight;
        Switch(guest.Room, RecCenterType.Roll, request.Config?.Roll ?? 0);
        Switch(guest.Room, RecCenterType.LuckyNumber, request.Config?.luckyNumber ?? 0);
        Switch(guest.Room, Lights, request.Config?.lightingGame ?? 0);
        return new UpdateRecCenterRes { Config = ConfigOf(guest.Room) };
    }

    void Switch(Room room, RecCenterType game, int state)
    {
        if (state == Off)
            database.Execute($"INSERT OR IGNORE INTO closed_room_games VALUES ({room.Id}, {(int)game})");
        else if (state == On)
            database.Execute($"DELETE FROM closed_room_games WHERE room = {room.Id} AND game = {(int)game}");
    }

    Enums.Code? Refuse(RoomGuest guest, RecCenterType game) => guest.IsSilenced ? Enums.Code.Silenced : IsClosed(guest.Room, game) ? Enums.Code.RecCenterGameUnopened : rules.Hurry(guest);

    [RoomCommand(Pck.RoomRecCenterRoll)]
    Answer<RecCenterRollRes> Roll(RoomGuest guest, RecCenterRollReq request) =>
        Refuse(guest, RecCenterType.Roll) is { } reason ? reason : new RecCenterRollRes { Roll = Draw(guest, RecCenterType.Roll, Sides) };

    [RoomCommand(Pck.RoomRecCenterLuckyNumber)]
    Answer<RecCenterLuckyNumberRes> DrawNumber(RoomGuest guest, RecCenterRollReq request) =>
        Refuse(guest, RecCenterType.LuckyNumber) is { } reason ? reason : new RecCenterLuckyNumberRes { luckyNumber = Draw(guest, RecCenterType.LuckyNumber, Numbers) };

    /// <summary>One of the server's own players has a try.</summary>
    public void Play(RoomGuest guest, RecCenterType game)
    {
        if (Refuse(guest, game) == null)
            Draw(guest, game, game == RecCenterType.Roll ? Sides : Numbers);
    }

    static int Draw(RoomGuest guest, RecCenterType type, int highest)
    {
        var value = Random.Shared.Next(highest) + 1;
        guest.Tell(new NotifyRecCenter { roomId = guest.Room.Id, User = guest.AsTiny(), Type = type, Value = value });
        return value;
    }
}
