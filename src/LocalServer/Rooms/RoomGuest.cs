using Vorna.LocalServer.Ludo;
using Xclient;

namespace Vorna.LocalServer;

/// <summary>Somebody in a room, and the forms in which rooms speak of him. A computer player has no connection.</summary>
sealed class RoomGuest(Room room, TablePlayer person, Connection? connection = null)
{
    const int Member = 3;
    const int NoSeat = -1;

    /// <summary>Each thing that he does is told to the whole room.</summary>
    public Allowance Commands { get; } = new(atOnce: 60, perSecond: 20);

    public Allowance Lines { get; } = new(atOnce: 6, perSecond: 1);

    public Room Room => room;
    public TablePlayer Person => person;
    public Connection? Connection => connection;
    public int Seat { get; set; } = NoSeat;
    public bool IsSeated => Seat != NoSeat;
    public bool LooksIn { get; set; }

    public void StandUp() => Seat = NoSeat;

    public void TellOthers(object notice) => room.Tell(notice, except: this);

    public UserModel AsUser() => new()
    {
        Userid = person.Id,
        prettyId = person.Id,
        Name = person.Name,
        Sex = person.Sex,
        Level = person.Level,
        headPhoto = person.FaceUrl,
        headStyle = person.Look.Frame,
        userRole = Member,
        hasMic = Seat,
        Priority = person.Level,
    };

    public UserMicModel AsSeated() => new()
    {
        Userid = person.Id,
        Useridx = person.Id,
        Name = person.Name,
        Sex = person.Sex,
        Level = person.Level,
        headPhoto = person.FaceUrl,
        headStyle = person.Look.Frame,
        userRole = Member,
        micOrder = Seat,
        Region = person.Country,
    };

    public UserTinyModel AsTiny() => new()
    {
        Userid = person.Id,
        Useridx = person.Id,
        Name = person.Name,
        Sex = person.Sex,
        Level = person.Level,
        headPhoto = person.FaceUrl,
        headStyle = person.Look.Frame,
        userRole = Member,
        Region = person.Country,
    };
}
