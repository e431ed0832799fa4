using GameHall;
using Vorna;
using MultiLanguageConfig = Common.MultiLanguageConfig;
using OperateResult = GameHall.OperateResult;

namespace Net.Message.Handle.Hall;

/// <summary>Keeps the player's data in step with the hall, and tells the open windows.</summary>
public sealed class PlayerHandler : IBaseHandler
{
    const int PoorPlayer = 500;

    [HallMessageBody(Command.PlayerSet, "change of the profile")]
    void OnPlayerInfoSetResponse(PlayerInfoSetResponse reply)
    {
        var isSuccess = reply.Result == OperateResult.Success;
        if (isSuccess && reply.Player?.playerShowInfo is { } shown)
            PlayerData.Inst.Take(shown);
        else if (reply.playerInfoSetBanItem is { } ban)
            ShowBan(ban);
        else if (!isSuccess)
            UIManager.Inst.ToastSocketError((int)reply.Code, ToastDelayType.ShortDelay);
        EventManager.Inst.setHeadChanged.Invoke();
        EventManager.Inst.EditPlayerResult.Invoke(isSuccess);
    }

    static void ShowBan(PlayerInfoSetBanItem ban)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo
        {
            MsgBoxType = MsgBoxType.OK,
            MsgValueFrom = MsgValueFrom.None,
            TextValue = TextOf(ban.toastText),
            OKValueFrom = MsgValueFrom.Normal,
            TextOK = "gotit",
        });
        UIManager.Inst.CloseUIForms(UIDataMgr.UINameEdit);
        UIManager.Inst.CloseUIForms(UIDataMgr.UISignatureEdit);
    }

    /// <summary>The text of the current language in a JSON list, empty when there is none.</summary>
    static string TextOf(string? texts) => string.IsNullOrEmpty(texts) ? "" : Utils.JDeserializeObject<List<MultiLanguageConfig>>(texts).GetLang();

    [HallMessageBody(Command.FlushCurrency, "money and progress")]
    void OnGetFlushCurrency(GameHall.FlushCurrencyResponse reply)
    {
        if (LuckyDrawLogic.Inst.IsTurning)
            return;
        var player = PlayerData.Inst;
        player.Take(reply);
        if (player.gold <= PoorPlayer)
            HallNet.Inst.RequestFreeGold(1);
    }

    [HallMessageBody(Command.OutGame, "the hall sends the player away")]
    void OnOutGame(OutGameResponse reply)
    {
        switch (reply.Reason)
        {
            case OutReason.GmOut:
                var text = TextOf(reply.statusReasonJson);
                HallNet.Inst.BackToLoginGMOut(text.Length > 0 ? text : TextFormat.Fill(LocalizationManager.GetErrorData("ids_error_-1", out _), (int)reply.Reason));
                break;
            case OutReason.ServerMaintain:
                HallNet.Inst.BackToLogin("ids_toast_maintainServer");
                break;
            case OutReason.LoginOther:
                HallNet.Inst.BackToLogin("ids_toast_loginInOther");
                break;
            default:
                HallNet.Inst.BackToLogin("");
                break;
        }
        UIManager.Inst.HideTopNotice();
    }

    [HallMessageBody(Command.WinrateList, "games won")]
    void OnGetWinRateList(WinRateListResponse reply)
    {
        if (reply.Idx == PlayerData.Inst.id)
        {
            foreach (var game in reply.winRates)
            {
                if (game.gameId == (int)GameID.BINGO)
                    PlayerData.Inst.SetBINGOWins(game.winNum, game.totalNum);
                else if (game.gameId == (int)GameID.LUDO)
                    PlayerData.Inst.SetLudoWins(game.winNum, game.totalNum);
            }
        }
        GameData.Inst.m_winRateCaches[reply.Idx] = reply.winRates;
        EventManager.Inst.GetWinRate.Invoke(reply.Idx, reply.winRates);
    }

    [HallMessageBody(Command.SystemMsg, "notices for everybody")]
    void OnGetSystemMsg(SystemMessage reply)
    {
        foreach (var packet in reply.Msgs.SelectMany(notice => notice.Msgs))
        {
            if (packet.Lid == LanguageManager.Inst.LangID && !string.IsNullOrEmpty(packet.Msg))
                UIManager.Inst.ShowSystemNotice(packet.Msg, packet.Lid);
        }
    }

    // Likes

    [HallMessageBody(Command.LikesInfo, "likes of a player")]
    void OnLikeInfoResponse(LikesInfoResponse reply)
    {
        PlayerData.Inst.UpdateLikeInfo(reply);
        EventManager.Inst.LikeInfoUpdate.Invoke(reply);
    }

    [HallMessageBody(Command.TodayLikesCountList, "likes of today")]
    void OnLikeInfoListResponse(TodayLikesCountResponse reply)
    {
        PlayerData.Inst.UpdateLikeInfoList(reply);
        EventManager.Inst.LikeInfoListUpdate.Invoke(reply);
    }

    [HallMessageBody(Command.LikesUpdate, "a like was given")]
    void OnLikeResponse(LikesUpdateResponse reply)
    {
        if (reply.Result != OperateResult.Success)
            return;
        PlayerData.Inst.UpdateLikeOther(reply);
        EventManager.Inst.LikeOtherUpdate.Invoke(reply);
    }

    [HallMessageBody(Command.LikesList, "who likes the player")]
    void OnLikeListResponse(LikesListResponse reply)
    {
        PlayerData.Inst.UpdateLikeList(reply);
        EventManager.Inst.LikeListUpdate.Invoke(reply.likesPlayerShowInfoItemLists);
    }

    [HallMessageBody(Command.LikesListReddotRes, "new likes")]
    void OnLikesListReddotResponse(LikesListReddotResponseNew reply)
    {
        PlayerData.Inst.UpdateLiked(reply);
        EventManager.Inst.LikedUpdate.Invoke();
    }

    [HallMessageBody(Command.PlayerInfo, "profile of a player")]
    void OnGetPlayerInfoByID(PlayerInfoResponse reply)
    {
        if (reply.Player is not { } player)
            return;
        ChatRoom.RoomLogic.Inst.LogicData.AddUserPlayerInfo(player);
        GameData.Inst.UpdateFriend(player);
        PlayersCacheData.Inst.UpdatePlayer(player);
        UIDataMgr.UIChatRoomInfo.Tell(ChatRoom.ChatRoomInfoOp.GetMemeberShowInfo, player.Idx, player);
        EventManager.Inst.UpdatePlayerInfo.Invoke(player);
    }

    // State of the account

    [HallMessageBody(Command.StopAccountTipInfo, "what a deletion costs")]
    void OnStopAccountTipInfo(StopAccountInfoResponse reply) =>
        UIDataMgr.UIDeletAccResult.Tell(DeletAccResultOp.GEIINFO, reply);

    [HallMessageBody(Command.AccountStatus, "frozen or not")]
    void OnPlayerDebtStatus(AccountStatusResponse reply)
    {
        PlayerData.Inst.AccountStatus = reply.accountStatusType;
        var isFrozen = reply.accountStatusType == AccountStatusType.AccountFrozenStatus;
        EventManager.Inst.OnAccountFrozenStateUpdate.Invoke(isFrozen);
        if (isFrozen)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIFrozenMarquee);
    }

    [HallMessageBody(Command.AccountRefundNum, "debts")]
    void OnPlayerFrozenUpdate(AccountRefundResponse reply)
    {
        const int gold = 1;
        const int diamond = 2;
        var player = PlayerData.Inst;
        if (reply.Types == null)
            player.arrearageGold = player.arrearageDiamond = 0;
        foreach (var (type, amount) in (reply.Types ?? []).Zip(reply.currentRefundAmounts ?? []))
        {
            if (type == gold)
                player.arrearageGold = amount;
            else if (type == diamond)
                player.arrearageDiamond = amount;
        }
        EventManager.Inst.OnAccountFrozenUpdate.Invoke(player.ArrearageGold, player.ArrearageDiamond);
    }

    [HallMessageBody(MessageTypeV2.IsDeviceInBlackList, "blocked device")]
    void OnAllBingoProp(IsDeviceInBlackListResponse reply) => PlayerData.Inst.IsBlackDevice = reply.inBlackList;

    [HallMessageBody(MessageTypeV2.AllBingoProp, "bingo props")]
    void OnAllBingoProp(AllBingoPropResponse reply)
    {
        PlayerData.Inst.BingoProps = reply.accountBingoPropInfoes;
        BingoMatchLogic.Inst.LogicData.m_showAddPropNum = true;
        UIDataMgr.UIGameProps.Tell(GamePropsOP.REFRESH_MY_PROP);
    }

    // Answered by their events alone

    [HallMessageBody(Command.RedDot, "badges")]
    void OnRedDotResponse(RedDotResponse reply)
    {
    }

    [HallMessageBody(MessageTypeV2.PingLagCmd, "measured delays")]
    void OnPingLagRes(GameHallV2.PingLagResponse reply)
    {
    }
}
