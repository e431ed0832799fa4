using Web;

namespace Vorna.LocalServer;

/// <summary>The owner of a room says with a label what somebody is there: a singer, a helper, a star.</summary>
sealed class RoomLabels(Rooms rooms, RoomBook book, RoomMembers members, Accounts accounts, Vips vips)
{
    static readonly Dictionary<string, string>[] labels =
    [
        new() { ["en"] = "DJ", ["ar"] = "دي جي", ["es"] = "DJ", ["pt"] = "DJ" },
        new() { ["en"] = "Singer", ["ar"] = "يغنّي", ["es"] = "Canta", ["pt"] = "Canta" },
        new() { ["en"] = "Quiz master", ["ar"] = "صاحب الأسئلة", ["es"] = "Hace preguntas", ["pt"] = "Faz o quiz" },
        new() { ["en"] = "Helper", ["ar"] = "يساعد", ["es"] = "Ayuda", ["pt"] = "Ajuda" },
        new() { ["en"] = "Star guest", ["ar"] = "ضيف مميّز", ["es"] = "Estrella", ["pt"] = "Estrela" },
        new() { ["en"] = "Poet", ["ar"] = "شعر", ["es"] = "Poesía", ["pt"] = "Poesia" },
    ];

    [RoomApi(RoomApiProtocal.DeckLabels)]
    public RespDeckLabelList TellLabels(int player, ReqDeckLabelList request)
    {
        var language = accounts.LanguageOf(player);
        return new RespDeckLabelList { Labels = [.. labels.Select((label, place) => new DeckLabel { Id = place + 1, Content = label.In(language), ImgId = place + 1 })] };
    }

    [RoomApi(RoomApiProtocal.DeckLabelUsers)]
    public RespDeckLabelUserList TellPeople(int player, ReqDeckLabelUserList request) =>
        new() { Vip = vips.LevelOf(player), Max = vips.Of(player).Labels, Lists = rooms.OwnedBy(player) is { } room ? [.. PeopleOf(room)] : [] };

    IEnumerable<DeckLabelUser> PeopleOf(Room room) => book.LabelsOf(room).Select(entry => (entry.Label, Person: members.PersonOf(entry.Player)))
        .Where(entry => entry.Person != null).Select(entry => new DeckLabelUser { User = RoomMembers.ViewOf(entry.Person!, book.RoleOf(entry.Person!.Id, room)), Label = entry.Label });

    /// <summary>Somebody is named by his number when he gets his first label, and by his id when it changes or goes.</summary>
    [RoomApi(RoomApiProtocal.DeckLabelEdit, For = RoomRole.Owner)]
    public Answer<RespDeckLabelEdit> Change(int player, ReqDeckLabelEdit request, Room room)
    {
        if (request.Label < 0 || request.Label > labels.Length)
            return RoomRefusal.NotFound;
        var known = book.LabelsOf(room).Select(entry => entry.Player).ToHashSet();
        var people = request.UserPrettyId != 0 ? [request.UserPrettyId] : (request.UserIds ?? []).Distinct().ToArray();
        if (people.Length == 0 || !Array.TrueForAll(people, id => id is > 0 and <= int.MaxValue && members.PersonOf((int)id) != null))
            return RoomRefusal.NotFound;
        if (request.UserPrettyId != 0 && known.Contains((int)request.UserPrettyId))
            return RoomRefusal.HasOne;
        // He may have given more of them as a VIP.
        var more = people.Count(id => !known.Contains((int)id));
        if (request.Label > 0 && more > 0 && known.Count + more > vips.Of(player).Labels)
            return RoomRefusal.TooMany;
        var news = new Kafka.RoomDeckLabelUpdate { RoomId = room.Id };
        foreach (var id in people)
        {
            book.SetLabel((int)id, room, request.Label);
            news.UserLabels[id] = request.Label;
            if (room.Find(id) is { } guest)
                guest.Label = request.Label;
        }
        room.Tell(news, by: null);
        return new RespDeckLabelEdit { Succ = true, Lists = [.. PeopleOf(room)] };
    }
}
