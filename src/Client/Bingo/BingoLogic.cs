using System.Globalization;
using BingoGame;
using Gateway;
using Net.Message;
using Net.Message.Handle;

namespace Vorna;

/// <summary>Plays bingo with the server: it sends what the player does, keeps the room up to date, and tells the windows.</summary>
public sealed class BingoLogic : SingletonLogic<BingoLogic, BingoLogicData>, IBaseHandler
{
    /// <summary>From this code on something has failed; 1 means that nothing has.</summary>
    const int FirstError = 2;

    /// <summary>A helper's rest ends a little later here than on the server.</summary>
    const int Margin = 500;

    const string NoLine = "ids_toast_noNet";

    readonly GatewayOwner line;

    public BingoLogic() => line = new() { Connected = () => RequestBingoLogin(0, ""), Timeout = OnGatewayTimeout };

    static int OwnId => PlayerData.Inst.id;

    BingoGameMessage Ticket => LogicData.BingoRoomMessage;

    // The hall

    int searchLine;

    /// <summary>The hall hasn't said yet whether there is a place. What it tells until then is about the one that he has given up.</summary>
    internal bool AwaitsAnswer { get => field && searchLine == HallNet.Inst.Lines; set; }

    public void RequestMatchBingo(int gamePay, int degree, int cards)
    {
        (searchLine, AwaitsAnswer) = (HallNet.Inst.Lines, true);
        LogicData.LastCost = gamePay * cards;
        HallNet.Inst.SendMsgV2(MessageTypeV2.BingoMatchGameReq, new BingoMatchGameRequest
        {
            Idx = OwnId,
            gamePay = gamePay,
            Degree = degree,
            Cards = cards,
            gameId = (int)GameID.BINGO,
            languageId = (Common.LanguageId)LanguageManager.Inst.LangID,
        });
    }

    public void RequestCancelMatchBingo() => HallNet.Inst.SendMsgV2(MessageTypeV2.BingoMatchGameCancelReq, new BingoGameCancelRequest { Idx = OwnId });

    /// <summary>Asks for another game after a result; the answer is told to everybody.</summary>
    public void SendBingoGameBack(Func<bool> isWanted) => HallNet.Inst.AskV2(MessageTypeV2.BingoMatchRegameReq, new BingoGameBackRequest { Idx = OwnId }, isWanted);

    /// <summary>The things that help at bingo, and how long they last.</summary>
    public void RequestBingoProp() => HallNet.Inst.AskV2(MessageTypeV2.AllBingoProp, new GameHall.AllBingoPropRequest { Idx = OwnId });

    // The line to the round

    public void StartBingoGame(long roomId, string token, int serverId)
    {
        (Ticket.RoomId, Ticket.Token, Ticket.ServerId) = (roomId, token, serverId);
        GatewayNet.Inst.StartConnect(line);
    }

    public void DisConnect() => GatewayNet.Inst.Disconnet(line);

    /// <param name="roomId">0 for the room of the ticket.</param>
    /// <param name="token">Empty for that of the ticket.</param>
    public void RequestBingoLogin(long roomId, string token) => SendMsg(MessageTypeV2.Login, new LoginRequest
    {
        Idx = OwnId,
        Token = token.Length > 0 ? token : Ticket.Token,
        Roomid = roomId != 0 ? roomId : Ticket.RoomId,
        clientVersion = GameConfigs.InsideVersion,
    });

    void OnGatewayTimeout(MessageTypeV2 cmd)
    {
        if (cmd == MessageTypeV2.Login)
            LoginTimeout();
    }

    public void LoginTimeout()
    {
        UIManager.Inst.HideBigLoading();
        UIManager.Inst.ShowMsgBox(new MsgBoxInfo
        {
            MsgValueFrom = MsgValueFrom.Toast,
            TextValue = NoLine,
            FuncOK = () => StartBingoGame(Ticket.RoomId, Ticket.Token, Ticket.ServerId),
        });
    }

    public void SendMsg(MessageTypeV2 command, object message) => GatewayNet.Inst.SendMsg(command, message, ServerTypeEnum.ServerTypeNone, Ticket.ServerId);

    // What the player does

    void Operate(GameOperate operate, Place? place = null) =>
        SendMsg(MessageTypeV2.Gameoperate, new GameOperateRequest { Operate = operate, Idx = OwnId, Place = place, Roomid = Ticket.RoomId });

    public void RequestGridClick(Grid grid) => Operate(GameOperate.Click, new Place { Index = grid.Index, X = grid.X, Y = grid.Y });

    public void RequestBingo(int mapIndex) => Operate(GameOperate.Bingo, new Place { Index = mapIndex });

    public void RequestUseProp() => Operate(GameOperate.Useprop);

    public void RequestUsePropByDiamond() => Operate(GameOperate.PropDiamond);

    public void QuitRoomRequest() => SendMsg(MessageTypeV2.QuitRoom, new QuitRoomRequest { Roomid = Ticket.RoomId });

    public void RequestVideoSDK()
    {
        switch (Ticket.SDKType)
        {
            case VoiceSDK.Agora:
                SendMsg(MessageTypeV2.VideoToken, new VideoSdkRequest { Idx = OwnId, Roomid = Ticket.RoomId });
                break;
            case VoiceSDK.Zego:
                SendMsg(MessageTypeV2.ZegoToken, new GetZEGOTokenRequest { Idx = OwnId, Roomid = Ticket.RoomId });
                break;
            case VoiceSDK.Trtc:
                SendMsg(MessageTypeV2.GetTrtcToken, new GetTRTCTokenRequest { Idx = OwnId, Roomid = Ticket.RoomId });
                break;
        }
    }

    // What the server tells

    [GatewayMessageBody(MessageTypeV2.Login, "bingo login")]
    void OnLoginRes(LoginResponse reply)
    {
        if (reply.Result == Common.OperateResult.Success)
        {
            HallNet.Inst.SendTimeSync();
            LogicData.PlayerInfo = reply.palyerInfo;
            Ticket.SDKType = reply.voiceSdk;
            if (PlayerData.Inst.RegisterDays == 1)
                AnalyticsUtils.SendEvent("gg_bingo_completed_2nd_day");
            EventManager.Inst.BingoLogin.Invoke(reply);
            return;
        }
        UIManager.Inst.HideBigLoading();
        if (reply.Code == Common.ErrorCode.JoinRoomFaildNoroom)
        {
            DisConnect();
            EventManager.Inst.OnJoinBingoFail.Invoke();
        }
        else
        {
            UIManager.Inst.ToastSocketError(reply.Code);
        }
    }

    [GatewayMessageBody(MessageTypeV2.LoginAgain, "bingo wants another login")]
    void OnLoginAgain(LoginAaginResponse call) => RequestBingoLogin(0, "");

    [GatewayMessageBody(MessageTypeV2.Quickstart, "bingo room")]
    void OnQuickEnterRoomRes(QuickEnterRoomResponse room)
    {
        if (room.Result != Common.OperateResult.Success)
        {
            UIManager.Inst.HideBigLoading();
            return;
        }
        if (PlayerData.Inst.bingoWins.count == 0 && !UIManager.Inst.ExistUI(UIDataMgr.UIBingo))
            AnalyticsUtils.SendEvent("gg_bingo_first_completed");
        var isThere = LogicData.RoomData?.Roomid == room.Roomid && UIManager.Inst.IsAt(UIDataMgr.UIBingo);
        LogicData.RoomData = room;
        EventManager.Inst.BingoEnterRoom.Invoke(room);
        if (isThere)
        {
            // He has only come back to it, and what he has opened meanwhile stays.
            UIManager.Inst.HideBigLoading();
            if (UIManager.Inst.Question?.TextValue == NoLine)
                UIManager.Inst.CloseUIForms(UIDataMgr.UIMsgBox);
            return;
        }
        UIManager.Inst.DestroyAll(true, true);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBingo);
    }

    /// <summary>News of another room change nothing.</summary>
    bool IsOwn(long room) => room == Ticket.RoomId;

    Grid? Find(int card, int place) => LogicData.GameData?.gameMaps.ElementAtOrDefault(card)?.Grids.ElementAtOrDefault(place);

    [GatewayMessageBody(MessageTypeV2.Gameoperate, "answer to what the player did")]
    void OnGameOperate(GameOperateResponse reply)
    {
        if ((int)reply.errorCode >= FirstError)
        {
            UIManager.Inst.ToastSocketError(reply.errorCode);
            return;
        }
        if (!IsOwn(reply.Roomid))
            return;
        if (reply.Operate == GameOperate.PropDiamond && LogicData.RoomData is { } room)
            room.isUseProp = true;
        EventManager.Inst.OnBingoOperate.Invoke(reply.Operate);
    }

    [GatewayMessageBody(MessageTypeV2.Click, "a mark")]
    void OnClickGrid(ClickResponse mark)
    {
        if (mark.Result != Common.OperateResult.Success || !IsOwn(mark.roomId))
            return;
        if (Find(mark.Place.Index, mark.Place.X * 5 + mark.Place.Y) is { } cell)
            (cell.Reward, cell.isStar, cell.Click) = (null, false, true);
        EventManager.Inst.OnBingoGridClick.Invoke(mark);
    }

    [GatewayMessageBody(MessageTypeV2.Bingo, "answer to a bingo")]
    void OnClickBingo(BingoResponse reply)
    {
        if (reply.Result != Common.OperateResult.Success || !IsOwn(reply.roomId))
            return;
        if (LogicData.GameData?.gameMaps.ElementAtOrDefault(reply.Index) is { } card)
        {
            if (reply.winIndex > 0)
                card.Bingo = reply.winIndex;
            else
                card.punishTime = TimeHelper.ServerMilliseconds + reply.punishTime * 1000L;
        }
        EventManager.Inst.OnBingoRes.Invoke(reply);
    }

    [GatewayMessageBody(MessageTypeV2.Propuse, "a helper was used")]
    void OnPropUseRes(PropUseResponse used)
    {
        if (used.Result != Common.OperateResult.Success || !IsOwn(used.roomId))
            return;
        foreach (var cell in used.Grids)
            if (Find(cell.Index, cell.GridIndex) != null)
                LogicData.GameData!.gameMaps[cell.Index].Grids[cell.GridIndex] = cell;
        EventManager.Inst.OnPropUsed.Invoke(used);
    }

    [GatewayMessageBody(MessageTypeV2.Propmessge, "how the helper is charged")]
    void OnPropMessageRes(PropMessageResponse news)
    {
        if (!IsOwn(news.roomId))
            return;
        if (news.propData is { propTime: not 0 } prop)
            prop.propTime = TimeHelper.ServerMilliseconds + prop.cdTime * 1000L + Margin;
        LogicData.PropData = news.propData;
        EventManager.Inst.OnPropMsgRes.Invoke(news);
    }

    [GatewayMessageBody(MessageTypeV2.Bingoall, "somebody has a bingo")]
    void OnBingoNotice(BingoAllMessageResponse notice)
    {
        if (!IsOwn(notice.roomId))
            return;
        if (LogicData.RoomData is { } room)
            (room.Winers, room.leftBingo) = (notice.Winers, notice.leftBingo);
        EventManager.Inst.OnBingoNoticeRes.Invoke(notice);
    }

    [GatewayMessageBody(MessageTypeV2.UpdataPlayerCoin, "balance after a helper or a round")]
    static void OnUpdateCurrency(UpdataCoinResponse balance)
    {
        if (balance.Type == 1)
            PlayerData.Inst.SetDiamond(balance.Value);
        else if (balance.Type == 0)
            PlayerData.Inst.SetGold(balance.Value);
    }

    [GatewayMessageBody(MessageTypeV2.Gameresult, "result of a round")]
    void OnGameResult(GameResultResponse result)
    {
        if (!IsOwn(result.Roomid))
            return;
        LDGameManager.Inst.lastGameId = GameID.BINGO;
        EventManager.Inst.OnBingoGameRes.Invoke(result);
    }

    /// <summary>The result follows.</summary>
    [GatewayMessageBody(MessageTypeV2.QuitRoom, "the player has left")]
    static void OnQuitRoomRes(QuitRoomResponse reply)
    {
    }

    // The voices of hosted tables

    [GatewayMessageBody(MessageTypeV2.VideoToken, "voices")]
    static void OnVideoTokenRes(VideoSdkResponse reply) => EventManager.Inst.OnBingoVideoTokenRes.Invoke(VoiceSDK.Agora, reply.Token, reply.cName);

    [GatewayMessageBody(MessageTypeV2.ZegoToken, "voices")]
    static void OnVideoTokenRes(GetZEGOTokenResponse reply) =>
        EventManager.Inst.OnBingoVideoTokenRes.Invoke(VoiceSDK.Zego, reply.Token, reply.Roomid.ToString(CultureInfo.InvariantCulture));

    [GatewayMessageBody(MessageTypeV2.GetTrtcToken, "voices")]
    static void OnVideoTokenRes(GetTRTCTokenResponse reply) =>
        EventManager.Inst.OnBingoVideoTokenRes.Invoke(VoiceSDK.Trtc, reply.Token, reply.roomId.ToString(CultureInfo.InvariantCulture));
}
