using Web;
using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>Moving pictures: on the seat of whoever has one, otherwise among the lines.</summary>
sealed class RoomStickers(GoodsCatalogue goods, Accounts accounts, Royals royals, SkinFiles files, Phrases phrases, RoomChatRules rules)
{
    /// <summary>Those of the club come with the game, under these numbers.</summary>
    const int LastOfClub = 20;

    [RoomApi(RoomApiProtocal.noble_sticker)]
    public RespNobleSticker TellRoyal(int player, ReqNobleSticker request)
    {
        var answer = new RespNobleSticker { NobleLevel = royals.LevelOf(player) };
        var language = accounts.LanguageOf(player);
        answer.Lists.AddRange(goods.Of(GoodsKind.Stickers).Where(sticker => sticker.Royal > 0).Select(sticker => new Sticker
        {
            Id = sticker.Id,
            Image = files.PictureOf(sticker),
            Name = sticker.Name.In(language),
            MinNobleLevel = sticker.Royal,
        }));
        return answer;
    }

    /// <summary>The player has played it on his own screen already.</summary>
    [RoomCommand(Pck.RoomSendMicSticker)]
    Code PlayOnSeat(RoomGuest guest, SendMicStickerReq request)
    {
        if (goods.Find(GoodsKind.MicEmojis, request.sId) == null)
            return Code.ParamErrorFail;
        if (rules.Take(guest) is { } reason)
            return reason;
        if (!guest.IsSeated)
            return Code.MicAlreadyoff;
        Show(guest, request.sId);
        return Code.Succ;
    }

    /// <summary>On his seat, for the others.</summary>
    public static void Show(RoomGuest guest, int face) => guest.Tell(new NotifySendMicSticker { User = guest.AsTiny(), sId = face, micOrder = guest.Seat });

    [RoomCommand(Pck.RoomSendSticker)]
    Answer<SendStickerRes> SendOfClub(RoomGuest guest, SendStickerReq request)
    {
        if (WhyNotClub(guest, request.sId) is { } fault)
            return fault;
        if (rules.Take(guest) is { } reason)
            return reason;
        guest.Tell(new NotifySendSticker { User = guest.AsTiny(), sId = request.sId, onMic = guest.IsSeated });
        return new SendStickerRes { sId = request.sId, onMic = guest.IsSeated };
    }

    [RoomCommand(Pck.ROOMSendRoyalSticker)]
    Code SendRoyal(RoomGuest guest, SendRoyalStickerReq request)
    {
        if (WhyNotRoyal(guest, request.sId) is { } fault)
            return fault;
        if (rules.Take(guest) is { } reason)
            return reason;
        guest.Tell(new NotifySendRoyalSticker { User = guest.AsTiny(), sId = request.sId, micOrder = guest.Seat });
        return Code.Succ;
    }

    /// <summary>In his own room.</summary>
    public Answer<SendSpecStickerRes> SendOfGames(RoomGuest guest, SendSpecStickerReq request)
    {
        if ((WhyNotGames(request.sId) ?? rules.Take(guest)) is { } reason)
            return reason;
        guest.Tell(new NotifySendSpecSticker { User = guest.AsTiny(), sId = request.sId, onMic = guest.IsSeated, roomId = guest.Room.Id, prettyId = guest.Room.Id, mgName = guest.Room.ClubName });
        return new SendSpecStickerRes { sId = request.sId, onMic = guest.IsSeated };
    }

    /// <summary>Null when he has this one, as a member of the room's club.</summary>
    public static Code? WhyNotClub(RoomGuest guest, int sticker) =>
        sticker is < 1 or > LastOfClub ? Code.ParamErrorFail : guest.ClubLevel == 0 ? Code.ROOMMGExcept : null;

    /// <summary>Null when he has this one, by his royal level.</summary>
    public Code? WhyNotRoyal(RoomGuest guest, int sticker) =>
        goods.Find(GoodsKind.Stickers, sticker) is not { Royal: > 0 and var level } ? Code.ParamErrorFail : level > royals.LevelOf(guest.Person.Id) ? Code.ROOMRoyalEmojiExcept : null;

    /// <summary>Null when there is such a one; they are for everybody.</summary>
    public Code? WhyNotGames(int sticker) => goods.Find(GoodsKind.Stickers, sticker) is { Royal: 0 } ? null : Code.ParamErrorFail;

    /// <summary>Ready-made phrases in the player's language, others each time.</summary>
    [RoomApi(RoomApiProtocal.get_quick_chat)]
    public RespQuickChat TellPhrases(int player, ReqQuickChat request)
    {
        var answer = new RespQuickChat { Scene = request.Scene, Num = request.Num };
        var texts = (string[])[.. phrases.In(accounts.LanguageOf(player))?.Phrases ?? []];
        Random.Shared.Shuffle(texts);
        answer.Lists.AddRange(texts.Take(Math.Max(0, request.Num)).Select((text, place) => new QuickChat { Id = place + 1, Message = text }));
        return answer;
    }
}
