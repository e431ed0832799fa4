using GameHall;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>Everybody as others see him, with the place where he is now, whether he is a person or played by the server.</summary>
[Service]
sealed class PlayerCards(Accounts accounts, Profiles profiles, ComputerPlayers computers, OnlinePlayers online, RunningGames games, LudoTables tables, Rooms rooms,
    RoomPrivacy privacy, Nights nights, Characters characters, LeagueBook leagues, Winnings winnings)
{
    const int Away = -1;
    const int InTheHall = 0;

    /// <summary>Below the others, since whoever is there can be invited to a game as if he were in the hall.</summary>
    const int ChatRoom = -2;

    const int KindOfChatRoom = 1;

    /// <summary>Null for a number that nobody has, or that is all that remains of somebody.</summary>
    public PlayerShowInfo? Of(int id)
    {
        var card = accounts.Find(id) is { Name.Length: > 0 } player ? profiles.Of(player) : computers.Find(id) is { } computer ? CardOf(computer) : null;
        if (card == null)
            return null;
        (card.placeId, card.placeRoomType) = PlaceOf(id);
        var (league, stars) = leagues.Of(id);
        card.segData = new SegData { segId = league, Star = stars };
        card.winMoney = winnings.SumOf(id, Ranking.All, winnings.Week);
        return card;
    }

    PlayerShowInfo CardOf(TablePlayer computer)
    {
        var card = Profiles.Of(computer);
        if (characters.Find(computer.Name) is { } character)
            (card.Signature, card.constellationType) = (character.Words, character.Constellation);
        return card;
    }

    /// <summary>As he sits down at a table.</summary>
    public TablePlayer? AtTable(int id) => accounts.Find(id) is { } player ? profiles.AtTable(player) : computers.Find(id);

    /// <summary>Whether he is there and plays nothing.</summary>
    public bool IsFree(int id) => PlaceOf(id).Place == InTheHall;

    public IEnumerable<PlayerShowInfo> Of(IEnumerable<int> ids) => ids.Select(Of).OfType<PlayerShowInfo>();

    /// <summary>Computer players sit in the chat rooms as a pastime: whoever wants to play with one finds him free.</summary>
    (int Place, int Kind) PlaceOf(int id) =>
        games.Find(id) is { } game ? (game.gameId, 0)
        : tables.SeatsComputer(id) ? (RunningGames.BoardGame, 0)
        : !online.Has(id) && (accounts.Find(id) != null || nights.IsAsleep(id)) ? (Away, 0)
        : rooms.GuestOf(id) is { LooksIn: false, Person.IsComputer: false } && !privacy.Hides(id) ? (ChatRoom, KindOfChatRoom)
        : (InTheHall, 0);
}
