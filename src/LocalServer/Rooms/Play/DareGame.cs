using Xclient;

namespace Vorna.LocalServer;

/// <summary>A round of truth or dare: who was drawn, the cards that he may turn, and the one that he has turned.</summary>
/// <param name="now">In seconds of the server's clock.</param>
sealed class DareGame(RoomGuest host, RoomGuest guest, IReadOnlyList<TruthDareCardType> cards, long now, int time)
{
    readonly long begin = now;
    long since = now;

    public string Id { get; } = $"{Guid.NewGuid():N}";
    public Room Room => host.Room;
    public RoomGuest Host => host;
    public RoomGuest Guest => guest;
    public IReadOnlyList<TruthDareCardType> Cards => cards;
    public bool IsAccepted { get; set; }
    public TruthDareCardFrontModel? Card { get; private set; }

    public TruthDareGameModel Describe() => new()
    {
        Uuid = Id,
        roomId = Room.Id,
        Owner = Tell(host),
        User = Tell(guest),
        startAt = begin,
        State = Card == null ? TdState.Show : TdState.AfterFlip,
        stateStartAt = since,
        stateDuration = time,
        isOpt = IsAccepted,
    };

    public static TruthDareGameUser Tell(RoomGuest who) => new() { userId = who.Person.Id, Name = who.Person.Name, headPhoto = who.Person.FaceUrl, headStyle = who.Person.Look.Frame };

    public void Turn(TruthDareCardFrontModel card, long now, int seconds) => (Card, since, time) = (card, now, seconds);
}
