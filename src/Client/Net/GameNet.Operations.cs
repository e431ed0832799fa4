using ChessGame;
using GameHall;
using Vorna.Engine;
using GameOperate = ChessGame.GameOperate;

namespace Vorna;

// What the player does in a game. The server decides every outcome.
public sealed partial class GameNet
{
    const int LeastQuickSteps = 3;

    /// <summary>So many seconds later what somebody has said means nothing any more. It can take most of them until a silent line is noticed, and another one there.</summary>
    public const double TalkLasts = 30;

    public void SendMsg<T>(ChessGame.Command cmd, T data) where T : class => SendMessage((int)cmd, Messages.Encode(data), null);

    /// <param name="success">Takes the body of the answer.</param>
    public void SendMsg<T>(ChessGame.Command cmd, T data, Action<byte[]> success) where T : class =>
        SendMessage((int)cmd, Messages.Encode(data), answer => success((byte[])answer!));

    /// <summary>Whoever has given up his game, or has seen enough of one, isn't kept there by a line that breaks.</summary>
    public void SendQuitRoom()
    {
        var room = RoomId;
        Ask((int)ChessGame.Command.QuitRoom, 0, Messages.Encode(new QuitRoomRequest { Roomid = room }), () => RoomId == room);
    }

    public void AskQuitPunish(Action<byte[]> success) =>
        SendMsg(ChessGame.Command.QuitGamePunishTime, new QuitGamePunishTimeRequest { Idx = PlayerData.Inst.id }, success);

    public void SendEnterRoom(RoomType roomType, RoomGroup group, int payCoin, int type) =>
        SendMsg(ChessGame.Command.Quickstart, new QuickEnterRoomRequest { roomType = roomType, Group = group, payCoin = payCoin, Type = type });

    public void SendThrow(bool isRethrow) => SendOperate(isRethrow ? GameOperate.ResetThrow : GameOperate.Throw);

    public void SendCancelSystemTrust() => SendOperate(GameOperate.SystemTrustCancel);

    public void SendChatOff(bool isOff) => SendOperate(isOff ? GameOperate.ChatOff : GameOperate.ChatOffCancel);

    public void SendUndoOff(bool isOn) => SendOperate(isOn ? GameOperate.ChooseUndo : GameOperate.ChooseUndoCancel);

    void SendOperate(GameOperate operate)
    {
        var request = GetBasicOperateStruct();
        request.Operate = operate;
        SendGameOperate(request);
    }

    public void SendChooseChess(int chessId, ChessMoveItem info, int num)
    {
        if (Game.IsCanQuickMove && num >= LeastQuickSteps && info.gameOperateChooseType == GameOperateChooseType.ChooseTypeNone)
            StartMoveAhead(chessId, info);
        var request = GetBasicOperateStruct();
        request.Operate = GameOperate.ChooseChess;
        request.chessId = chessId;
        request.Area = info.Area;
        request.gridPosition = info.gridPosition;
        request.chooseNum = num;
        request.gameOperateChooseType = info.gameOperateChooseType;
        SendGameOperate(request);
    }

    /// <summary>A long walk begins before the server has answered.</summary>
    static void StartMoveAhead(int chessId, ChessMoveItem info) => EventManager.Invoke(EventEnum.ChessMoveStart, new ChessMoveResponse
    {
        chessId = chessId,
        Area = info.Area,
        gridPosition = info.gridPosition,
        Type = ChessMoveType.MoveWind,
        Time = 100,
        chessLinkId = -1,
        Msgindex = 0,
    });

    public void SendGameOperate(GameOperateRequest gameBuilder) => SendMsg(ChessGame.Command.Gameoperate, gameBuilder);

    public GameOperateRequest GetBasicOperateStruct() => new()
    {
        Roomid = RoomId,
        Idx = PlayerData.Inst.id,
        sitNum = Game.m_playerInfo?.playerShowInfo?.sitNum ?? -1,
    };

    // Chat

    /// <summary>What he writes while the line is down is lost, and a ban keeps it back.</summary>
    public bool IsHeard => IsOpen() && !Game.IsBan;

    /// <param name="isCustomMsg">The player typed it himself, which a ban forbids; ready phrases always go out.</param>
    public void SendGameChatMsg(string msg, bool isCustomMsg, bool isTeam)
    {
        if (isCustomMsg && Game.IsBan)
            UIManager.Inst.MakeToast(Game.BanToast, ToastDelayType.ShortDelay);
        else
            SendChat(msg, isTeam ? 1 : 0, 0);
    }

    public void SendGameChatEmoji(AccountEmojiConfig emojiConfig)
    {
        if (emojiConfig.isLocal)
            SendChat(emojiConfig.gameMsg ?? "", 0, 0);
        else
            SendChat("icon_emoji_laugh", 0, emojiConfig.emojiId);
    }

    /// <summary>
    /// What he has said is said again when the line has broken before anybody heard it. Without a line it stays where he wrote it. Of what was too much at once the server says nothing.
    /// </summary>
    void SendChat(string msg, int teamId, int emojiId)
    {
        if (!IsOpen())
            return;
        var (room, said) = (RoomId, Clock.RealTime);
        Ask((int)ChessGame.Command.PlayerChatAll, 0, Messages.Encode(new GameRoomPlayerChatToAllRequestAndResponse
        {
            Idx = PlayerData.Inst.id,
            Roomid = room,
            Msg = msg,
            teamId = teamId,
            isNoble = PlayerData.Inst.CheckVip(VIPLevel.VIP3, VIPCompareType.GreaterOrEqual),
            emojiId = emojiId,
            lineId = Random.Shared.NextInt64(1, long.MaxValue),
        }), () => RoomId == room && !Game.IsBan && Clock.RealTime - said < TalkLasts);
    }

    // Gifts

    /// <summary>Answers whether the gift went out.</summary>
    public bool SendUserToGifts(PropConfig config, int[] toId)
    {
        if (!IsOpen() || !CanGive(config, toId.Length))
            return false;
        SendMsg(ChessGame.Command.PlayerProp, new GameRoomPlayerPropRequest
        {
            receiveIds = toId,
            sendId = PlayerData.Inst.id,
            roomId = RoomId,
            propId = config.Id,
        });
        LDGiftManager.Inst.Use(config.Id, toId.Length);
        return true;
    }

    /// <summary>Whether the player can throw a thing at so many; he is told why not.</summary>
    internal static bool CanGive(PropConfig config, int receivers)
    {
        if (config.vipType > 0 && PlayerData.Inst.CheckVip((VIPLevel)config.vipType, VIPCompareType.Less))
        {
            UIManager.Inst.ToastByID("ids_toast_notcurrentlyvip", ToastDelayType.MiddleDelay, config.vipType);
            return false;
        }
        var toBuy = receivers - LDGiftManager.Inst.GetGiftInventory(config.Id);
        if (toBuy <= 0)
            return true;
        if (config.CostType != GameGiftCostType.OnlyBalance)
        {
            var money = config.CostType == GameGiftCostType.Diamond ? MoneyType.DIAMOND : MoneyType.GOLD;
            return PlayerData.Inst.CostMoney(money, (long)config.price * toBuy, LackCurrencyTip.Toast, null, ToastDelayType.ShortDelay);
        }
        var text = config.languageConfigs.GetLanguage();
        if (string.IsNullOrEmpty(text))
            UIManager.Inst.ToastByID("ids_toast_ldgift_not_enough", ToastDelayType.ShortDelay);
        else
            UIManager.Inst.MakeToast(text, ToastDelayType.ShortDelay);
        return false;
    }

    // Questions

    public void SendFlushCurrency(int type) => SendMsg(ChessGame.Command.FlushCurrency, new ChessGame.FlushCurrencyRequest { Type = type });

    public void SendGetVoiceToken(VoiceSDK sdk)
    {
        if (sdk == VoiceSDK.Trtc)
            SendMsg(ChessGame.Command.GetTrtcToken, new GetTRTCTokenRequest());
        else
            SendMsg(ChessGame.Command.GetAgoraToken, new GetAgoraTokenRequest { Idx = PlayerData.Inst.id, Roomid = RoomId });
    }

    public void SendFlushActProps() => SendMsg(ChessGame.Command.FlushActProp, new FlushActivityPropRequest { Idx = PlayerData.Inst.id });

    public void FlushLdActivityRank() => SendMsg(ChessGame.Command.FlushGamerankinfo, new FlushGameRankInfoRequest());

    public void SendPlayerReport(int id) => SendMsg(ChessGame.Command.PlayerReport, new PlayerReportRequest
    {
        fromId = PlayerData.Inst.id,
        toId = id,
        Roomid = Game.TableNumber,
    });

    public void SendSelfMicrophoneStateRequest(int value) =>
        SendMsg(ChessGame.Command.MicOffSelf, new SelfMicrophoneStateRequest { Idx = PlayerData.Inst.id, micState = value });

    public void OnPlayGameEnterVfx() => LDGameManager.OnPlayGameEntryVfx();
}
