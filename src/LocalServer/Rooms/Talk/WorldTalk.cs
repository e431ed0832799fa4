using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>A great gift, or a hidden edition, of which all rooms have heard.</summary>
sealed record ToldInAllRooms(int By, WCMsgType Type, object Notice);

/// <summary>What is said in all rooms at once. The server's own players call to their rooms there now and then, as long as somebody can read it.</summary>
sealed class WorldTalk(Rooms rooms, Accounts accounts, RoomStickers stickers, RoomChatRules rules, Blocks blocks, SaidLines said, ServerOptions options, ServerClock clock)
{
    const int Remembered = 50;

    static readonly string[] languages = ["en", "ar", "es", "pt"];

    readonly Queue<(int By, WorldChannelMessage Message)> last = [];
    readonly Lazy<Dictionary<string, string[]>> calls = new(() => DataFile.Read<Dictionary<string, string[]>>(options, "Rooms/calls.json") ?? []);
    int number;
    bool isAwake;

    [RoomCommand(Pck.ROOMWCSayText)]
    Answer<SendWorldChannelTextRes> Say(RoomGuest guest, SendWorldChannelTextReq request)
    {
        if (RoomTalk.TextOf(request.Text) is not { } text)
            return Code.ParamErrorFail;
        if (WhyNot(guest) is { } reason)
            return reason;
        if (guest.Manners.IsNew(request.lineId))
            Say(guest, text);
        return new SendWorldChannelTextRes { Text = text };
    }

    [RoomCommand(Pck.ROOMWCSendSticker)]
    Answer<SendWorldChannelStickerRes> Send(RoomGuest guest, SendWorldChannelStickerReq request)
    {
        if ((RoomStickers.WhyNotClub(guest, request.sId) ?? WhyNot(guest)) is { } reason)
            return reason;
        var notice = new NotifySendWorldChannelSticker { User = guest.AsTiny(), sId = request.sId, roomId = guest.Room.Id, prettyId = guest.Room.Id, mgName = guest.Room.ClubName };
        Tell(guest, WCMsgType.StickerFormat, notice, Pck.ROOMWCNotifySendSticker);
        return new SendWorldChannelStickerRes { sId = request.sId };
    }

    [RoomCommand(Pck.ROOMWCSendRoyalSticker)]
    Answer<SendWorldChannelRoyalStickerRes> Send(RoomGuest guest, SendWorldChannelRoyalStickerReq request)
    {
        if ((stickers.WhyNotRoyal(guest, request.sId) ?? WhyNot(guest)) is { } reason)
            return reason;
        var notice = new NotifySendWorldChannelSticker { User = guest.AsTiny(), sId = request.sId, roomId = guest.Room.Id, prettyId = guest.Room.Id, mgName = guest.Room.ClubName };
        Tell(guest, WCMsgType.RStickerFormat, notice, Pck.ROOMWCNotifySendRoyalSticker);
        return new SendWorldChannelRoyalStickerRes { sId = request.sId };
    }

    /// <summary>Those about games have one command for his own room and for all.</summary>
    [RoomCommand(Pck.ROOMSENDSTICKERSpec)]
    Answer<SendSpecStickerRes> Send(RoomGuest guest, SendSpecStickerReq request)
    {
        if (!request.isWorldChannel)
            return stickers.SendOfGames(guest, request);
        if ((stickers.WhyNotGames(request.sId) ?? WhyNot(guest)) is { } reason)
            return reason;
        var notice = new NotifySendSpecSticker { User = guest.AsTiny(), sId = request.sId, isWorldChannel = true, roomId = guest.Room.Id, prettyId = guest.Room.Id, mgName = guest.Room.ClubName };
        Tell(guest, WCMsgType.SpecStickerFormat, notice, Pck.ROOMNOTICESENDSTICKERSpec);
        return new SendSpecStickerRes { sId = request.sId };
    }

    /// <summary>What holds in his own room about who may write holds there only.</summary>
    Code? WhyNot(RoomGuest guest) => guest.IsSilenced ? Code.Silenced : rules.Hurry(guest);

    [RoomCommand(Pck.ROOMWCPullMsg)]
    PullWorldChannelMsgRes TellLast(Connection from, PullWorldChannelMsgReq request)
    {
        var answer = new PullWorldChannelMsgRes { Messages = [.. last.Where(said => !blocks.Has(from.PlayerId, said.By)).Select(static said => said.Message)] };
        Wake();
        return answer;
    }

    void Say(RoomGuest guest, string text) =>
        Tell(guest, WCMsgType.TextFormat, new NotifySendWorldChannelText { User = guest.AsTiny(), Text = text, roomId = guest.Room.Id, prettyId = guest.Room.Id, mgName = guest.Room.ClubName }, Pck.ROOMWCNotifySayText);

    /// <summary>Everybody who is in a room hears it, the one who says it too, but not who has blocked him.</summary>
    void Tell(RoomGuest by, WCMsgType type, object notice, Pck command)
    {
        Remember(type, notice, by.Person.Id);
        foreach (var guest in rooms.All.SelectMany(room => room.Everybody).Where(guest => !guest.Blocked.Contains(by.Person.Id)))
            guest.Connection?.Send(command, notice, guest.Room.Id);
    }

    void Remember(WCMsgType type, object notice, int by)
    {
        last.Enqueue((by, new WorldChannelMessage { Mt = type, msgId = ++number, Content = Messages.Encode(notice) }));
        if (last.Count > Remembered)
            last.Dequeue();
    }

    /// <summary>Whoever comes later reads it too.</summary>
    [Hears]
    void Remember(ToldInAllRooms news) => Remember(news.Type, news.Notice, news.By);

    // Calls to rooms

    void Wake()
    {
        if (isAwake || options.QuietHouse)
            return;
        isAwake = true;
        GoOn();
    }

    void GoOn() => clock.After(TimeSpan.FromSeconds(25 + 45 * Random.Shared.NextDouble()), () =>
    {
        var readers = rooms.All.SelectMany(room => room.Guests).Where(guest => guest.Connection != null).ToArray();
        isAwake = readers.Length > 0;
        if (!isAwake)
            return;
        var callers = rooms.All.SelectMany(room => room.Guests).Where(guest => guest.Person.IsComputer).ToArray();
        var language = languages[Math.Clamp(accounts.LanguageOf(readers[0].Person.Id), 1, languages.Length) - 1];
        if (callers.Length > 0 && said.Seldom(calls.Value.GetValueOrDefault(language) ?? []) is { } line)
        {
            var caller = Random.Shared.GetItems(callers, 1)[0];
            Say(caller, string.Format(null, line, caller.Room.Name));
        }
        GoOn();
    });
}
