namespace Xclient;

/// <summary>Somebody in a room. Three messages tell of him, each with something more about what it is for.</summary>
public interface IRoomPerson
{
    long Userid { get; set; }

    /// <summary>The number that others see.</summary>
    long Useridx { get; set; }

    string Name { get; set; }
    int Sex { get; set; }
    int Level { get; set; }
    string headPhoto { get; set; }
    int headStyle { get; set; }
    int userRole { get; set; }
    int sysRole { get; set; }
    int nobleLevel { get; set; }
    int royalLevel { get; set; }
    UserSkinInfo? Skin { get; set; }
    List<MedalInfo> Medals { get; set; }
    int charmNickEffect { get; set; }
    int spenderNickEffect { get; set; }
}

public partial class UserMicModel : IRoomPerson;

public partial class UserTinyModel : IRoomPerson;

public static class RoomPeople
{
    /// <summary>The same person for another message.</summary>
    public static T As<T>(this IRoomPerson person) where T : IRoomPerson, new() => new()
    {
        Userid = person.Userid,
        Useridx = person.Useridx,
        Name = person.Name,
        Sex = person.Sex,
        Level = person.Level,
        headPhoto = person.headPhoto,
        headStyle = person.headStyle,
        userRole = person.userRole,
        sysRole = person.sysRole,
        nobleLevel = person.nobleLevel,
        royalLevel = person.royalLevel,
        Skin = person.Skin,
        charmNickEffect = person.charmNickEffect,
        spenderNickEffect = person.spenderNickEffect,
        Medals = [.. person.Medals],
    };
}
