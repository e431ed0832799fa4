using GameHall;

namespace Vorna;

/// <summary>The chat at the card table.</summary>
public sealed class UILDMsgGambling : UILDMsg
{
    protected override bool HasTeam => false;

    protected override void MarkRead() => GamblingLogic.Inst.msgCount = 0;

    protected override bool IsHeard => GatewayNet.Inst.IsConnected;

    protected override void Say(string text, bool isForTeam) => GamblingLogic.Inst.SendGameChatMsg(text, true);

    protected override void UpdateInfo()
    {
        GamblingLogic.Inst.SetMsgCountShow(false);
        base.UpdateInfo();
    }

    protected override void RemoveEvents()
    {
        base.RemoveEvents();
        GamblingLogic.Inst.SetMsgCountShow(true);
    }
}

/// <summary>A line of it.</summary>
public sealed class GamblingChatMsgItem : ChatMsgItem
{
    Common.PlayerInfo? playerInfo;

    protected override void OpenCard() => GamblingCard.Open(playerInfo, canMute: true);

    protected override (IPlayerInfo Player, int Bubble, bool IsWatching)? Find(GameChatMsg line) =>
        (playerInfo = GamblingLogic.Inst.dicAllChatPlayer.GetValueOrDefault(line.userId)) is { } player
            ? (new MiniBetGame.SeatPlayer { playerInfo = player }, player.talkSkinId, false) : null;
}

/// <summary>What can be said there with one tap.</summary>
public sealed class UILDQuickChatGambling : UILDQuickChat
{
    protected override string[] Phrases => GamblingDefine.chatWords;
}

/// <summary>Things to throw at those who sit at the card table.</summary>
public sealed class UILDGiftGambling : UILDGift
{
    static List<MiniBetGame.SeatPlayer> Seats => GamblingLogic.Inst.RoomData?.seatPlayers ?? [];

    protected override IPlayerInfo? PlayerOf(int id) => Seats.Find(seat => seat.playerInfo?.Idx == id);

    protected override int[] Everybody => [.. Seats.Select(static seat => seat.playerInfo?.Idx ?? 0).Where(static id => id != 0 && id != PlayerData.Inst.id).Distinct()];

    protected override bool HasOthers => Everybody.Length > 1;

    protected override bool Throw(PropConfig gift, int[] receivers) =>
        GamblingLogic.SendUserToGifts(gift, receivers, [.. receivers.Select(static id => (int)(Seats.Find(seat => seat.playerInfo?.Idx == id)?.Seat ?? 0))]);
}
