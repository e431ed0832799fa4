using Web;
using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>Moving pictures: on the seat of whoever has one, otherwise among the lines.</summary>
sealed class RoomStickers(GoodsCatalogue goods, Accounts accounts, Royals royals, SkinFiles files, Phrases phrases, ServerClock clock)
{
    /// <summary>Those of the club come with the game, under these numbers.</summary>
    const int LastOfClub = 20;

    [RoomApi("/room/noble_sticker")]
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
        if (WhyNot(guest) is { } reason)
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
        if (request.sId is < 1 or > LastOfClub)
            return Code.ParamErrorFail;
        if (guest.ClubLevel == 0)
            return Code.ROOMMGExcept;
        if (WhyNot(guest) is { } reason)
            return reason;
        guest.Tell(new NotifySendSticker { User = guest.AsTiny(), sId = request.sId, onMic = guest.IsSeated });
        return new SendStickerRes { sId = request.sId, onMic = guest.IsSeated };
    }

    [RoomCommand(Pck.ROOMSendRoyalSticker)]
    Code SendRoyal(RoomGuest guest, SendRoyalStickerReq request)
    {
        if (goods.Find(GoodsKind.Stickers, request.sId) is not { Royal: > 0 } sticker)
            return Code.ParamErrorFail;
        if (sticker.Royal > royals.LevelOf(guest.Person.Id))
            return Code.ROOMRoyalEmojiExcept;
        if (WhyNot(guest) is { } reason)
            return reason;
        guest.Tell(new NotifySendRoyalSticker { User = guest.AsTiny(), sId = request.sId, micOrder = guest.Seat });
        return Code.Succ;
    }

    [RoomCommand(Pck.ROOMSENDSTICKERSpec)]
    Answer<SendSpecStickerRes> SendOfGames(RoomGuest guest, SendSpecStickerReq request)
    {
        if (goods.Find(GoodsKind.Stickers, request.sId) is not { Royal: 0 })
            return Code.ParamErrorFail;
        if (WhyNot(guest) is { } reason)
            return reason;
        guest.Tell(new NotifySendSpecSticker { User = guest.AsTiny(), sId = request.sId, onMic = guest.IsSeated, roomId = guest.Room.Id, prettyId = guest.Person.Id });
        return new SendSpecStickerRes { sId = request.sId, onMic = guest.IsSeated };
    }

    Code? WhyNot(RoomGuest guest) => guest.IsSilenced ? Code.Silenced : !guest.Lines.Take(clock.Elapsed) ? Code.ServerBusy : null;

    /// <summary>Ready-made phrases in the player's language, others each time.</summary>
    [RoomApi("/room/get_quick_chat")]
    public RespQuickChat TellPhrases(int player, ReqQuickChat request)
    {
        var answer = new RespQuickChat { Scene = request.Scene, Num = request.Num };
        var texts = (string[])[.. phrases.In(accounts.LanguageOf(player))?.Phrases ?? []];
        Random.Shared.Shuffle(texts);
        answer.Lists.AddRange(texts.Take(Math.Max(0, request.Num)).Select((text, place) => new QuickChat { Id = place + 1, Message = text }));
        return answer;
    }
}
