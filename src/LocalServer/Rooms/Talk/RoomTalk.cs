using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>A player has written a line.</summary>
/// <param name="Named">Whom he mentions.</param>
sealed record SpokeInRoom(RoomGuest Guest, string Text, IReadOnlyCollection<RoomGuest> Named);

/// <summary>What people say and hear in a room.</summary>
sealed class RoomTalk(Database database, Happenings happenings, RoomChatRules rules, Accounts accounts, ComputerPlayers computers)
{
    const int LongestText = 500, MostLines = 8;
    const int MostNamed = 10;

    /// <summary>Null for what is no message. One of hundreds of lines would push all others out of sight, so the last one takes in the rest.</summary>
    public static string? TextOf(string? text, int mostLines = MostLines) =>
        string.IsNullOrWhiteSpace(text) || text.Length > LongestText ? null : string.Join('\n', text.ReplaceLineEndings("\n").Split('\n', mostLines).Select(static line => line.Replace('\n', ' ')));

    /// <summary>The writer reads his own line in the answer, the others in a notice.</summary>
    [RoomCommand(Pck.RoomSayText)]
    Answer<SayTextRes> Say(RoomGuest guest, SayTextReq request)
    {
        var text = TextOf(request.Text);
        var wanted = request.atUsers.Select(user => user.userId).Distinct().Take(MostNamed).ToArray();
        UserTinyModel[] named = [.. wanted.Select(id => Named(guest.Room, id)).OfType<UserTinyModel>()];
        if (text == null && named.Length == 0)
            return Code.ParamErrorFail;
        if (rules.Take(guest) is { } refusal)
            return refusal;
        text ??= "";
        if (guest.Manners.IsNew(request.lineId))
        {
            guest.Say(text, named);
            // He is heard also when the disk has no room for what counts his lines.
            database.Afterwards(() => happenings.Tell(new SpokeInRoom(guest, text, [.. guest.Room.Guests.Where(other => wanted.Contains(other.Person.Id))])));
        }
        return new SayTextRes { Text = text, atUsers = [.. named.Select(static user => new AtUser { userId = user.Userid, Name = user.Name })] };
    }

    /// <summary>Whoever has just gone can still be named by those who answer him.</summary>
    UserTinyModel? Named(Room room, long id) => room.Find(id)?.AsTiny()
        ?? (id == (int)id && (accounts.Find((int)id)?.Name ?? computers.Find((int)id)?.Name) is { } name ? new UserTinyModel { Userid = id, Name = name } : null);

    /// <summary>Whether somebody looks at the game or at something else.</summary>
    [RoomCommand(Pck.RoomChangeAppStatus, WhileLookingIn = true)]
    static Code ChangeActivity(RoomGuest guest, ChangeAppStatusReq request)
    {
        if (guest.LooksIn)
            return Code.Succ;
        guest.IsAway = !request.Active;
        guest.Tell(new NotifyAppStatus { Uid = guest.Person.Id, Active = request.Active });
        return Code.Succ;
    }
}
