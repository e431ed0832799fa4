using GameHall;

namespace Vorna;

// One operation for each request of the hall. The answers are handled by the hall handlers.
public sealed partial class HallNet
{
    const int NameWidth = 16;
    const int RankOfAll = 2;

    readonly FlushCurrencyRequest flushRequest = new();
    readonly PlayerInfoRequest playerRequest = new();

    static int OwnId => PlayerData.Inst.id;

    // Profile, currency and account

    public void RequestLdGiftConfig() => Ask(Command.PropCost, new PropRequest { clientVersion = GameConfigs.InsideVersion });

    /// <summary>He has thrown something: an answer that is on its way still counts it.</summary>
    public void AskForGiftsAgain()
    {
        if (IsAsked((int)Command.PropCost))
            RequestLdGiftConfig();
    }

    public void SendPlayerInfoRequest(int id)
    {
        playerRequest.Idx = id;
        Ask(Command.PlayerInfo, playerRequest);
    }

    public void SendFlushCurrency() => SendMsg(Command.FlushCurrency, flushRequest);

    public void SendPlayerInfoSet(string playerName, int countryid, string faceUrl, int gender) => SendMsg(Command.PlayerSet, new PlayerInfoSetRequest
    {
        nickName = Shorten(playerName),
        countryID = countryid,
        faceUrl = faceUrl,
        Sex = gender,
    });

    /// <summary>Changes only what is given: an empty name or face, country 0 and −1 stay as they are. An empty signature takes the old one away.</summary>
    public void SendPlayerSet(string name, int countryID = 0, string faceUrl = "", int gender = -1, int constellationType = -1, string? signature = null)
    {
        var request = new PlayerInfoSetRequest();
        if (name.Length > 0)
            request.nickName = Shorten(name);
        if (countryID != 0)
            request.countryID = countryID;
        if (faceUrl.Length > 0)
            request.faceUrl = faceUrl;
        if (signature != null)
            request.Signature = signature;
        if (gender != -1)
            request.Sex = gender;
        if (constellationType != -1)
            request.constellationType = (ConstellationType)constellationType;
        SendMsg(Command.PlayerSet, request);
    }

    static string Shorten(string name) => KestroHelper.OptimizeName(name, NameWidth, false);

    public void SetPlayerVipCard(int visitingCard, Action<PlayerInfoSetResponse?> success)
    {
        var request = new PlayerInfoSetRequest { visitingCard = visitingCard };
        if (!PlayerData.Inst.IsVip())
            request.nicknameStatus = -1;
        SendMsg(Command.PlayerSet, request, success);
    }

    public void SendPlayerNickState(int nicknameState, Action<PlayerInfoSetResponse?> success) =>
        SendMsg(Command.PlayerSet, new PlayerInfoSetRequest { nicknameStatus = nicknameState }, success);

    public void SendWinRateList(int id) => Ask(Command.WinrateList, new WinRateListRequest { Idx = id });

    public void SendPlayerDebtStatus() => SendMsg(Command.AccountStatus, new AccountStatusRequest());

    public void SendPlayerAccountRefundNum(Action<AccountRefundResponse?> success) => SendMsg(Command.AccountRefundNum, new AccountRefundRequest(), success);

    public void RequestFreeGold(int opera) => SendMsg(Command.ReceiveFree, new ReceiveFreeRequest { Opera = opera });

    public void SendStopAccountInfoRequest() => Ask(Command.StopAccountTipInfo, new StopAccountInfoRequest { Idx = OwnId });

    public void SendChatRoomAuth() => SendMsg(Command.ChatRoomAuthDecode, new ChatRoomAuthDecodeRequest
    {
        authDecodeParam = new AuthDecodeParam
        {
            Uid = OwnId,
            Version = ChatRoom.RoomDefine.SocketVersion,
            expiredAt = TimeHelper.ServerSeconds + 86_400,
        },
    });

    // Friends and recent players

    public void SendFriendAdds() => Ask(Command.FriendAddmsgList, new FriendAddListRequest());

    /// <summary>Asks for the friends unless the known list is fresh; answers whether it asked.</summary>
    public bool SendFriendList(bool forceUpdate)
    {
        var friends = GameData.Inst.friendList;
        if (!forceUpdate && !friends.NeedUpdate)
            return false;
        friends.SafeSet(null);
        Ask(Command.FriendList, new FriendListRequest());
        return true;
    }

    /// <param name="toid">The id that the target shows to others.</param>
    public void SendAddFriendMsgRequest(long toid) => AskForFriendship(new AddFriendMsgRequest { Fromidx = OwnId, prettyId = toid });

    /// <param name="toid">The target's account.</param>
    public void SendAddFriendMsgRequestByIdx(int toid) => AskForFriendship(new AddFriendMsgRequest { Fromidx = OwnId, Toidx = toid });

    void AskForFriendship(AddFriendMsgRequest request)
    {
        Ask(Command.FriendAddMsg, request);
        AnalyticsUtils.SendEvent("gg_add_friends");
    }

    public void AgreeAddFriend(int id, PlayerShowInfo info) => Ask(Command.FriendAdd, new AddFriendRequest { Idx = id, Player = info });

    public void RejectAddFriend(int id) => SendMsg(Command.FriendReject, new RejectFriendRequest { Idx = id });

    public void DelFriendRequest(int id, PlayerShowInfo info)
    {
        PartsFrom = id;
        SendMsg(Command.FriendDel, new DelFriendRequest { Idx = id, Player = info });
    }

    /// <summary>Whose friendship the player is ending, until the hall has answered; others end theirs with him.</summary>
    public int PartsFrom { get; set; }

    public void SendGetRecentList() => Ask(Command.PlayerRecent, new PlayerRecentRequest());

    public void SendVipFriendList()
    {
        if (GameData.Inst.friendList.gameFriends.Count > 0)
            KeepSeats();
    }

    /// <summary>While a host chooses whom he calls to his table, nobody of the house sits down there. He hears which of his friends are free.</summary>
    public void KeepSeats() =>
        Ask(Command.VipRoomInviteList, new VipRoomInviteListRequest { Idx = OwnId, inviteMemberIdxs = [.. GameData.Inst.friendList.gameFriends.Select(static friend => friend.Idx)] });

    // Likes and sharing

    public void RequestLikeList()
    {
        if (PlayerData.Inst.LikeData.NeedUpdate)
            Ask(Command.LikesList, new LikesListRequest { Idx = OwnId });
        else
            EventManager.Inst.LikeListUpdate.Invoke(PlayerData.Inst.LikeData.historys);
    }

    public void RequestLikeOther(int otherIdx) => SendMsg(Command.LikesUpdate, new LikesUpdateRequest { Idx = OwnId, likedAccountId = otherIdx });

    public void RequestLikeInfo(int infoMenuIdx) => Ask(Command.LikesInfo, new LikesInfoRequest { infoMenuIdx = infoMenuIdx, clickIdx = OwnId });

    public void RequestTodayLikesCount(IEnumerable<int> ids) =>
        Ask(Command.TodayLikesCountList, new TodayLikesCountRequest { Idx = OwnId, todayLikesIdxLists = [.. ids] });

    public void SendLikesListReddotReq() => SendMsg(Command.LikesListReddotReq, new LikesListReddotReq { Idx = OwnId });

    public void SendLikesListReddotClearReq() => SendMsg(Command.LikesListReddotClear, new LikesListReddotClearReq());

    public void RequestShareFB() => SendShareRequest();

    public void SendShareRequest() => SendMsg(Command.Share, new ShareRequest { Idx = OwnId });

    // Ranks, seasons and settlement

    public void OnPropSettleRetsRequest()
    {
        if (HallManager.m_inst.IsAuto)
            SendMsg(Command.PropSettleList, new PropSettleRetsRequest { Idx = OwnId });
    }

    public void OnGlobalSettleRetsRequest()
    {
        if (HallManager.m_inst.IsAuto)
            SendMsg(Command.GlobalSettleList, new GlobalSettleRetsRequest { Idx = OwnId });
    }

    public void OnSegSettleRetsRequest()
    {
        if (HallManager.m_inst.IsAuto && PlayerData.Inst.level > 3)
            SendMsg(Command.SegSettleList, new SegSettleRetsRequest { Idx = OwnId });
    }

    public void RequestSegJoin() => SendMsg(Command.SegJoin, new SegRankRequest { Idx = OwnId });

    /// <summary>Joins the season at most once for each login.</summary>
    public void RequestJoinSegLimit()
    {
        if (JoinRequestNum >= 1 || PlayerData.Inst.level <= 3)
            return;
        JoinRequestNum++;
        RequestSegJoin();
    }

    public void RequestSegRank() => Ask(Command.SegRank, new SegRankRequest { Idx = OwnId });

    public void OnGlobalRankRequest() => Ask(Command.GlobalRank, new GlobalRankRequest { Idx = OwnId, Op = RankOfAll });

    public void OnZuzIrazeRankRequest() => Ask(Command.PropRank, new PropRankRequest { Idx = OwnId, Op = RankOfAll });

    public void OnRankFirst3Request(IEnumerable<RankType> rankTypeData)
    {
        Ask(Command.RankFirst3, new RankFirst3Request { rankTypes = [.. rankTypeData] });
    }

    // Medals

    public void SendMedalConfigRequest() => Ask(Command.MedalConfig, new MedalConfigRequest { Idx = OwnId });

    public void SendMedalListRequest(int playerId) => Ask(Command.MedalList, new MedalListRequest { Idx = playerId });

    public void SendWearedMedalRequest(int idx) => Ask(Command.WearedMedal, new WearedMedalRequest { Idx = idx });

    public void SendWearMedalRequest(int medalId, int site) => SendMsg(Command.WearMedal, new WearMedalRequest { Idx = OwnId, Site = site, medalConfigId = medalId });

    public void SendUnwearMedalRequest(int medalId) => SendMsg(Command.UnwearMedal, new UnwearMedalRequest { Idx = OwnId, medalConfigId = medalId });

    public void SendClearMedalRedDotRequest(IReadOnlyCollection<PlayMedalAnimation>? clearList)
    {
        if (clearList is not { Count: > 0 })
            return;
        SendMsg(Command.PlayMedalAnimation, new PlayMedalAnimationRequest { Idx = OwnId, playMedalAnimations = [.. clearList] });
    }

    public void SendMedalRankingRequest() => Ask(Command.MedalRank, new MedalRankRequest { Idx = OwnId });

    // Tasks, badges, skins and the day change

    public void AskForDailyTasks() => Ask(Command.DailyTask, new DailyTaskRequest { Idx = OwnId, Op = 1 });

    public void SendDailyTaskRequest(int op, int taskId) => SendMsg(Command.DailyTask, new DailyTaskRequest { Idx = OwnId, Op = op, taskId = taskId });

    public void GetRedDotData(int op, GameHall.RedDotType type) => SendMsg(Command.RedDot, new RedDotRequest { Idx = OwnId, Op = op, redDot = type });

    public void SendSubscribeSkinRequest() => Ask(Command.SubscribeSkin, new SubscribeSkinRequest { Idx = OwnId });

    public void SendUpdateSubscribeSkinRequest() => SendMsg(Command.UpdateSubscribeSkin, new UpdateSubscribeSkinRequest { Idx = OwnId });

    public void SendCrossDayRequest() => SendMsg(Command.CrossDay, new CrossDayRequest { Idx = OwnId });

    // Newer messages

    /// <summary>Asks for the game in which the player still sits.</summary>
    public void GameRoomDataRequest(Action<RoomDataResponse?> success) => SendMsgV2(MessageTypeV2.RoomData, new RoomDataRequest { Idx = OwnId }, success);

    public void SendGankGameConfigRequest() => AskV2(MessageTypeV2.GankGameConfigCmd, new GameHallV2.GankGameConfigRequest());

    public void SendGetVipRoomCouponInfo() => AskV2(MessageTypeV2.ViproomExperienceCoupon, new VipRoomExperienceCouponRequest { Idx = OwnId });

    /// <param name="then">Called when the clock goes right.</param>
    public void SendTimeSync(Action? then = null) => SendMsgV2<SyncTimeRequest, SyncTimeResponse>(MessageTypeV2.SyncTime, new(), _ => then?.Invoke());

    public void SendIsBlackDevice() => SendMsgV2(MessageTypeV2.IsDeviceInBlackList, new IsDeviceInBlackListRequest { Device = GameData.Inst.m_deviceId });

    /// <summary>Counts the version of this client once for each account and login. It goes to the statistics, not to the hall.</summary>
    public void SendReportClientVersionRequest()
    {
        const string key = "ReportClientVersionRequest";
        if (PlayerData.Inst.m_playershowInfo != null && PlayerPrefsUtil.HasKeyWithID(key, ""))
            return;
        TrackEventManager.PostEventImmediately(3, "3000005", "app_expo",
            ["page_name", "app_tracking_point", "version", GameData.Inst.Version, "code", GameDefine.buildVersion]);
        PlayerPrefsUtil.SetIntWithID(key, 1, "");
    }

    // VIP rooms

    /// <summary>Invites a player to the own private table.</summary>
    public void OnMessageInviteGame(int inviteID, long roomID, int gameID, GameType gametype, GameGroup gamegroup) => SendMsg(Command.InviteGame, new MessageInviteGame
    {
        Player = PlayerData.Inst.m_playershowInfo,
        inviteIdx = inviteID,
        Roomid = roomID,
        gameId = gameID,
        gameType = gametype,
        gameGroup = gamegroup,
    });

    /// <summary>Sits down by its number at the private table at which a friend waits for him.</summary>
    public void OnJoinGameRequest(long roomid)
    {
        MatchLogic.Inst.WantsTable = true;
        Ask(Command.JoinGame, new JoinGameRequest { Idx = OwnId, prettyId = roomid, gameId = (int)GameID.LUDO, isCanRePlay = 1 }, CanShowInvite);
    }

    public void SendVipRoomRequest(int op, VipRoomRequestData? data, bool isBingo)
    {
        var request = new VipRoomRequest { Idx = OwnId, Op = op, gameId = (int)(isBingo ? GameID.BINGO : GameID.LUDO) };
        if (data != null)
            Fill(request, op, data, isBingo);
        // His stake lies at the table that he leaves. Friends wait for him at the one to which they have called him, unless he has gone elsewhere, and at the one where
        // he plays again, unless he has left the lobby before he had his seat.
        if (op == VipRoomOperation.Leave)
            Ask(Command.VipRoom, request);
        else if (op == VipRoomOperation.Join && data is { idx2: 1 })
            Ask(Command.VipRoom, request, CanShowInvite);
        else if (op == VipRoomOperation.PlayAgain)
            Ask(Command.VipRoom, request, () => UIManager.Inst.ExistUIInScene(isBingo ? UIDataMgr.UIVipBingoRoom : UIDataMgr.UIVipRoom));
        else
            SendMsg(Command.VipRoom, request);
    }

    static void Fill(VipRoomRequest request, int op, VipRoomRequestData data, bool isBingo)
    {
        switch (op)
        {
            case VipRoomOperation.Create:
                request.gameGroup = data.gameGroup;
                request.gameType = data.gametype;
                request.gamePay = data.gamepay;
                request.playerNum = data.playernum;
                request.isPrivate = data.isprivate;
                request.Visibility = data.visibility;
                if (isBingo)
                {
                    FillCards(request, data);
                }
                else
                {
                    request.Block = data.block;
                    request.Undo = data.undo;
                }
                break;
            case VipRoomOperation.Join:
                request.roomId = data.roomid;
                request.gamePay = data.gamepay;
                FillStool(request, data);
                if (data.idx2 == 1)
                    request.Idx2 = 1;
                if (isBingo)
                    FillCards(request, data);
                break;
            case VipRoomOperation.Leave or VipRoomOperation.Start or VipRoomOperation.Search:
                request.roomId = data.roomid;
                break;
            case VipRoomOperation.RemovePlayer or VipRoomOperation.Invite:
                request.roomId = data.roomid;
                request.Idx2 = data.idx2;
                break;
            case VipRoomOperation.Followed:
                request.roomIds = data.roomids;
                break;
            case VipRoomOperation.Chat:
                request.roomId = data.roomid;
                request.chatMsg = data.chatmsg;
                break;
            case VipRoomOperation.ChangeSeat:
                request.Stool = data.stool;
                break;
            case VipRoomOperation.PlayAgain:
                request.roomId = data.roomid;
                FillStool(request, data);
                break;
        }
    }

    static void FillStool(VipRoomRequest request, VipRoomRequestData data)
    {
        if (data.stool != -1)
            request.Stool = data.stool;
    }

    static void FillCards(VipRoomRequest request, VipRoomRequestData data)
    {
        request.Cards = data.cards;
        request.Degree = data.degree;
    }
}

public static class VipRoomOperation
{
    public const int List = 0;
    public const int Create = 1;
    public const int Join = 3;
    public const int Leave = 4;
    public const int RemovePlayer = 5;
    public const int Start = 7;
    public const int LeaveLobby = 8;
    public const int Followed = 10;
    public const int Invite = 12;
    public const int Chat = 14;
    public const int Search = 18;
    public const int ChangeSeat = 19;

    /// <summary>Only the hall says this, by itself.</summary>
    public const int News = 20;

    public const int PlayAgain = 22;
    public const int OpenCreatePage = 23;
}
