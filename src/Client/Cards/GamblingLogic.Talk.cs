using GameHall;
using MiniBetGame;
using Net.Message;
using Vorna.Engine;

namespace Vorna;

// What is said and thrown at the card table.
public sealed partial class GamblingLogic
{
    /// <summary>Whoever has said something, as the server has told of him.</summary>
    public Dictionary<int, Common.PlayerInfo?> dicAllChatPlayer { get; } = [];

    /// <summary>What somebody has last been hit with.</summary>
    readonly Dictionary<int, int> dictReceiveGift = [];

    List<Common.MultiLanguageConfig>? BanToastLangs;

    public int msgCount { get; set; }

    /// <summary>The chat is open, so nothing in it is new.</summary>
    public bool MsgCountOff { get; private set; }

    long mutedUntil;

    /// <summary>What he has said and hasn't heard yet, and when. Whatever a broken line has taken is said again.</summary>
    readonly List<(GameRoomPlayerChatToAllRequestAndResponse Line, double Time)> unheard = [];

    public bool isBan => TimeHelper.ServerMilliseconds < mutedUntil;

    public void SetMsgCountShow(bool flag) => MsgCountOff = !flag;

    public int LastThingAt(int player) => dictReceiveGift.GetValueOrDefault(player);

    public void SendGameChatEmoji(AccountEmojiConfig config) =>
        Say(config.isLocal ? config.gameMsg ?? "" : "icon_emoji_laugh", config.isLocal ? 0 : config.emojiId);

    /// <param name="isCustomMsg">He has written it himself.</param>
    public void SendGameChatMsg(string msg, bool isCustomMsg)
    {
        if (isBan && isCustomMsg)
            UIManager.Inst.MakeToast(BanToastLangs.GetLang());
        else
            Say(msg);
    }

    /// <summary>Without a line it stays where he wrote it.</summary>
    void Say(string msg, int emoji = 0)
    {
        if (!GatewayNet.Inst.IsConnected)
            return;
        var line = new GameRoomPlayerChatToAllRequestAndResponse
        {
            Idx = OwnId,
            Msg = msg,
            emojiId = emoji,
            isNoble = PlayerData.Inst.CheckVip(VIPLevel.VIP3, VIPCompareType.GreaterOrEqual),
            lineId = Random.Shared.NextInt64(1, long.MaxValue),
        };
        unheard.Add((line, Clock.RealTime));
        SendMsg(MessageTypeV2.MinibetGameChatAll, line);
    }

    void SayAgain()
    {
        unheard.RemoveAll(static said => Clock.RealTime - said.Time > GameNet.TalkLasts);
        foreach (var (line, _) in unheard)
            SendMsg(MessageTypeV2.MinibetGameChatAll, line);
    }

    [GatewayMessageBody(MessageTypeV2.PlayerBanHall, "the player is muted")]
    void OnMuted(GameHallV2.PlayerBanResponse news)
    {
        unheard.Clear();
        (mutedUntil, BanToastLangs) = (news.banExpireTime, Utils.JDeserializeObject<List<Common.MultiLanguageConfig>>(news.toastText));
    }

    [GatewayMessageBody(MessageTypeV2.MinibetGameChatAll, "the player's own line at the card table")]
    void OnLine(GameRoomPlayerChatToAllRequestAndResponse line)
    {
        unheard.RemoveAll(said => said.Line.lineId == line.lineId);
        Keep(line.Idx, line.Roomid, line.Msg, line.isNoble, line.emojiId);
        if (line.sendPlayerInfo != null)
            dicAllChatPlayer[line.Idx] = line.sendPlayerInfo;
        EventManager.Invoke(EventEnum.GamblingChatRes, line);
    }

    /// <summary>He has seen his own lines and things already, and wants none of those whom he has muted.</summary>
    static bool IsUnheard(int player) => player == OwnId || GameData.Inst.IsInMuteList(player);

    [GatewayMessageBody(MessageTypeV2.MinibetGameChatAllTotal, "lines of the others at the card table")]
    void OnLines(ChatToAllTotalResponse lines)
    {
        lines.chatMessages.RemoveAll(static line => IsUnheard(line.Idx));
        foreach (var line in lines.chatMessages)
        {
            if (!MsgCountOff)
                msgCount++;
            dicAllChatPlayer[line.Idx] = line.sendPlayerInfo;
            Keep(line.Idx, line.Roomid, line.Msg, line.isNoble, line.emojiId);
        }
        EventManager.Invoke(EventEnum.GamblingAllChatRes, lines);
    }

    static void Keep(int player, long room, string text, bool isNoble, int emoji) => GameData.Inst.m_chatDataMgr.AddChatMsg(
        new ChessGame.GameRoomPlayerChatToAllRequestAndResponse { Idx = player, Roomid = room, Msg = text, isNoble = isNoble, emojiId = emoji }, LDMsgType.ALL);

    // Things to throw

    /// <summary>False when he can't; he has been told why.</summary>
    public static bool SendUserToGifts(PropConfig config, int[] toId, int[] seats)
    {
        if (!GameNet.CanGive(config, toId.Length))
            return false;
        SendMsg(MessageTypeV2.MinibetGameProp, new GameRoomPlayerPropRequest { sendId = OwnId, receiveIds = toId, propId = config.Id, Seats = seats });
        LDGiftManager.Inst.Use(config.Id, toId.Length);
        return true;
    }

    [GatewayMessageBody(MessageTypeV2.MinibetGameProp, "answer to a thing that was thrown")]
    void OnThrown(GameRoomPlayerPropResponse reply)
    {
        if (reply.Result != Common.OperateResult.Success)
        {
            UIManager.Inst.ToastSocketError(reply.Code);
            HallNet.Inst.RequestLdGiftConfig();
            return;
        }
        if (reply.sendId == OwnId)
        {
            LDGiftManager.Inst.UpdateGiftInventory(reply.propId, reply.propNum);
            UIManager.Inst.CloseUIForms(UIDataMgr.UILDGiftGambling);
        }
        if (reply.receiveIds is [var first, ..])
            dictReceiveGift[first] = reply.propId;
        Throw(reply.propId, reply.sendId, reply.receiveIds, reply.Seats);
    }

    [GatewayMessageBody(MessageTypeV2.MinibetGamePropAllTotal, "things that others have thrown")]
    static void OnAllThrown(GameRoomPlayerPropTotalResponse news)
    {
        foreach (var thrown in news.propMsgs.Where(static thrown => !IsUnheard(thrown.sendId)))
            Throw(thrown.propId, thrown.sendId, thrown.receiveIds, thrown.Seats);
    }

    static void Throw(int thing, int sender, int[]? receivers, int[]? seats) => EventManager.Invoke(EventEnum.GamblingSendGift, thing, sender, receivers ?? [], seats ?? []);
}
