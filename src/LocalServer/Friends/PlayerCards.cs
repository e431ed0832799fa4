using GameHall;

namespace Vorna.LocalServer;

/// <summary>Everybody as others see him, with the place where he is now, whether he is a person or played by the server.</summary>
[Service]
sealed class PlayerCards(Accounts accounts, Profiles profiles, ComputerPlayers computers, OnlinePlayers online, RunningGames games, Rooms rooms, RoomPrivacy privacy)
{
    const int Away = -1;
    const int InTheHall = 0;
    const int ChatRoom = 1;

    /// <summary>Null for a number that nobody has.</summary>
    public PlayerShowInfo? Of(int id)
    {
        var card = accounts.Find(id) is { } player ? profiles.Of(player) : computers.Find(id) is { } computer ? Profiles.Of(computer) : null;
        if (card != null)
            (card.placeId, card.placeRoomType) = PlaceOf(id, isThere: online.Has(id) || accounts.Find(id) == null);
        return card;
    }

    public IEnumerable<PlayerShowInfo> Of(IEnumerable<int> ids) => ids.Select(Of).OfType<PlayerShowInfo>();

    (int Place, int Kind) PlaceOf(int id, bool isThere) =>
        games.IsPlaying(id) ? (RunningGames.BoardGame, 0)
        : !isThere ? (Away, 0)
        : rooms.GuestOf(id) is { LooksIn: false } && !privacy.Hides(id) ? (ChatRoom, ChatRoom)
        : (InTheHall, 0);
}
