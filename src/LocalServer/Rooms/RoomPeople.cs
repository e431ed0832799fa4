using Xclient;

namespace Vorna.LocalServer;

/// <summary>The forms in which a room speaks of its people.</summary>
static class RoomPeople
{
    const int Member = 3;

    public static UserModel AsUser(this RoomGuest guest) => new()
    {
        Userid = guest.Person.Id,
        prettyId = guest.Person.Id,
        Name = guest.Person.Name,
        Sex = guest.Person.Sex,
        Level = guest.Person.Level,
        headPhoto = guest.Person.FaceUrl,
        headStyle = guest.Person.Look.Frame,
        userRole = Member,
        hasMic = guest.Seat,
        Priority = guest.Person.Level,
    };

    public static UserMicModel AsSeated(this RoomGuest guest) => new()
    {
        Userid = guest.Person.Id,
        Useridx = guest.Person.Id,
        Name = guest.Person.Name,
        Sex = guest.Person.Sex,
        Level = guest.Person.Level,
        headPhoto = guest.Person.FaceUrl,
        headStyle = guest.Person.Look.Frame,
        userRole = Member,
        micOrder = guest.Seat,
        Region = guest.Person.Country,
    };

    public static UserTinyModel AsTiny(this RoomGuest guest) => new()
    {
        Userid = guest.Person.Id,
        Useridx = guest.Person.Id,
        Name = guest.Person.Name,
        Sex = guest.Person.Sex,
        Level = guest.Person.Level,
        headPhoto = guest.Person.FaceUrl,
        headStyle = guest.Person.Look.Frame,
        userRole = Member,
        Region = guest.Person.Country,
    };
}
