using Vorna;
using Vorna.Engine;
using Vorna.Promise;
using Web;
using Xclient;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

// What the screens of a room ask its web service. Answers for a window reach it only while it is there.
public sealed partial class RoomLogic
{
    const int Reads = 0, Writes = 1;
    const string KnightExpired = "KnightExpired", ClearResult = "ClearResult", Separator = "_";

    readonly RoomActivityCache _roomActivityCache = new();

    static Promise<TReply> Ask<TRequest, TReply>(string path, TRequest request) where TRequest : class where TReply : class =>
        RoomClient.CreatePromise<TRequest, TReply>(request, RoomDefine.RoomApiUrl, path);

    /// <summary>The answer goes to whoever asked, unless he is gone by then.</summary>
    static void Ask<TRequest, TReply>(Component behaviour, string path, TRequest request, Action<TReply>? success, Action? fail = null) where TRequest : class where TReply : class =>
        Ask<TRequest, TReply>(path, request).Then(reply =>
        {
            if (behaviour.Alive() != null)
                success?.Invoke(reply);
        }).Catch(_ => fail?.Invoke());

    static int CodeOf(Exception refusal) => int.TryParse(refusal.Message, System.Globalization.CultureInfo.InvariantCulture, out var code) ? code : 0;

    static string Text(string key) => LocalizationManager.GetLocalizationData(key);

    // Board games that the room watches

    public void RequestGameLive()
    {
        if (RoomMicLogic.Inst.LogicData.GetCurRoomMicType() != RoomMicType.Rebroadcast)
            return;
        Ask<ReqGameLive, RespGameLive>(RoomApiProtocal.get_game_live, new ReqGameLive { RoomId = LogicData.roomId }).Then(reply =>
        {
            if (reply.GameId != 0)
                RebroadcastLogic.Inst.RequestRebroadcast(reply.GameId, reply.ToId);
            else
            {
                // It may have ended while the line was down.
                RebroadcastLogic.Inst.Stop(true);
                RebroadcastLogic.Inst.ClearData();
                if (reply.Status == 1)
                    EventManager.Invoke<UserTinyModel?>(EventEnum.StopGameLive, null);
            }
        });
    }

    public void RequestGameLiveCmd(GameLiveCMD cmd, long gameid, long toid) =>
        Ask<ReqGameLiveCmd, RespGameLiveCmd>(RoomApiProtocal.game_live_cmd, new ReqGameLiveCmd { RoomId = LogicData.roomId, Cmd = cmd, GameId = gameid, ToId = toid }).Then(reply =>
        {
            switch (reply.Cmd)
            {
                case GameLiveCMD.LiveEnd:
                    RebroadcastLogic.Inst.Stop(true);
                    RebroadcastLogic.Inst.ClearData();
                    break;
                case GameLiveCMD.LiveNext when reply.GameId == 0:
                    UIHelper.Toast("broadcast_no_game");
                    break;
                case GameLiveCMD.LiveNext or GameLiveCMD.LiveBegin:
                    EventManager.Invoke(EventEnum.PelmarSettle);
                    UIManager.Inst.DestoryUIForms(UIDataMgr.UIRebroadcastManager);
                    if (reply.Cmd == GameLiveCMD.LiveBegin)
                        UIManager.Inst.DestoryUIForms(UIDataMgr.UIRebroadcastSearchResult);
                    break;
            }
        });

    /// <param name="op">0 reads the settings, 1 saves these.</param>
    public void RequestGameLiveSetting(int op, List<GameLiveMode> modes, List<GameLivePay> pays, List<GameLiveType> types)
    {
        var request = new ReqGameLiveSetting { RoomId = LogicData.roomId, Opt = op };
        if (op == Writes)
        {
            request.Modes.AddRange(modes);
            request.Pays.AddRange(pays);
            request.Types.AddRange(types);
        }
        var setting = RebroadcastLogic.Inst.LogicData.setting;
        Ask<ReqGameLiveSetting, RespGameLiveSetting>(RoomApiProtocal.game_live_setting, request).Then(reply => setting.Value = reply).Catch(_ => setting.ForceUpdate());
    }

    public static void RequestSearchGameLive(long id) =>
        Ask<ReqSearchGameLive, RespSearchGameLive>(RoomApiProtocal.search_game_live, new ReqSearchGameLive { PrettyId = id }).Then(reply =>
        {
            const int unknown = 10005, notPlaying = 10036;
            switch (reply.Code)
            {
                case 0:
                    UIManager.Inst.DestoryUIForms(UIDataMgr.UIRebroadcastSearch);
                    UIManager.Inst.ShowUIForms(UIDataMgr.UIRebroadcastSearchResult, reply);
                    break;
                case unknown:
                    UIHelper.Toast("user_not_exist");
                    break;
                case notPlaying:
                    UIHelper.Toast("broadcast_failed_2");
                    break;
            }
        });

    public void RequestGameLiveConfig() =>
        Ask<ReqGameLiveConf, RespGameLiveConf>(RoomApiProtocal.game_live_conf, new ReqGameLiveConf { RoomId = LogicData.roomId }).Then(reply => RebroadcastLogic.Inst.LogicData.config.Value = reply);

    // Flying messages, phrases, and who may change the layout

    /// <param name="op">0 reads the setting, 1 sets it.</param>
    /// <param name="status">Members may send flying messages.</param>
    public void RequestBarrageSetting(int op, bool status)
    {
        if (op == Writes && !LogicData.isOwnerOrAdmin)
            return;
        var request = new ReqRoomBarrageSetting { OpType = op, RoomId = LogicData.roomId, Status = status ? default : (RoomBarrageStatus)1 };
        Ask<ReqRoomBarrageSetting, RespRoomBarrageSetting>(RoomApiProtocal.barrage_setting, request).Then(reply =>
        {
            if (reply.RoomId != LogicData.roomId)
                return;
            var isAllowed = reply.Status == default;
            RoomData.SetRoomCanSendBarrage(isAllowed);
            if (op == Writes)
                UIManager.Inst.ToastByID(isAllowed ? "room_can_send_barrage_true" : "room_can_send_barrage_false", ToastDelayType.ShortDelay);
        });
    }

    public static void RequestQuickChat(int sence, int num) =>
        Ask<ReqQuickChat, RespQuickChat>(RoomApiProtocal.get_quick_chat, new ReqQuickChat { Scene = (QuickChatShowCase)sence, Num = num }).Then(reply =>
        {
            if ((int)reply.Scene != sence)
                return;
            RoomMessageLogic.Inst.LogicData.m_QuickChat = reply.Lists;
            EventManager.Inst.RoomQuickChat.Invoke(reply);
        });

    /// <param name="opType">0 reads who may change the layout, 1 sets it.</param>
    /// <param name="opCode">1 when admins may.</param>
    public void RequestRoomModeManage(int opType, int opCode, Action<RespRoomMicManage>? success)
    {
        const int unchanged = -1;
        var request = new ReqRoomMicManage
        {
            OpType = opType,
            op = ReqRoomMicManage.Op.RoomMode,
            RoomId = LogicData.roomId,
            MicManage = unchanged,
            BlacklistManage = unchanged,
            RoomModeManage = opCode,
        };
        RoomApi.RoomMicManage(request).Then(reply =>
        {
            LogicData.adminRoomModeManage.ForceValue = reply.RoomModeManage == 1;
            success?.Invoke(reply);
        }).Catch(_ => GoBack(LogicData.adminRoomModeManage, opType));
    }

    /// <summary>Whether admins may lock seats and block people. Without an answer what was known holds.</summary>
    public static void RequestRoomMicManage(Action done)
    {
        var room = Inst.LogicData;
        RoomApi.RoomMicManage(new ReqRoomMicManage { OpType = Reads, RoomId = room.roomId }).Then(reply =>
        {
            room.adminMicManage.Value = reply.MicManage == 1;
            room.blacklistManage.Value = reply.BlacklistManage == 1;
        }).Finally(done);
    }

    // Points

    static bool GivesPoints => RoomIntegrateLogic.Inst.OpenIntegrateCummunity;

    static RoomIntegrateData Points => RoomIntegrateLogic.Inst.LogicData;

    public static void RequestRoomIntegrate(Action<RespMyCommunity>? success)
    {
        if (GivesPoints)
            Ask<ReqMyCommunity, RespMyCommunity>(RoomApiProtocal.my_community, new ReqMyCommunity()).Then(reply =>
            {
                Points.myTotalIntegrate.Value = reply.TotalPoints;
                Points.myTodayIntegrate.Value = reply.PointsTakenToday;
                Points.myTodayActivePoint.Value = reply.ActiveToday;
                Points.myYesterdayActivePoint.Value = reply.ActiveYesterday;
                Points.baseTodayActivePoint.Value = reply.ActiveBase;
                Points.baseYesterdayActivePoint.Value = reply.ActiveBaseYesterday;
                success?.Invoke(reply);
            });
    }

    public void RequestGetRoomIntegrate(CommunityPointsType type, Action<RespCommunityPoints>? success)
    {
        if (GivesPoints)
            Ask<ReqCommunityPoints, RespCommunityPoints>(RoomApiProtocal.community_points, new ReqCommunityPoints { PointsType = type, RoomId = LogicData.roomId }).Then(reply =>
            {
                Points.myTotalIntegrate.Value += reply.Points;
                Points.myTodayIntegrate.Value += reply.Points;
                success?.Invoke(reply);
            });
    }

    public static void RequestIntegrateCommunity(Action<RespCommunityStats>? success)
    {
        if (GivesPoints)
            Ask<ReqCommunityStats, RespCommunityStats>(RoomApiProtocal.community_stats, new ReqCommunityStats()).Then(reply => success?.Invoke(reply));
    }

    public static void RequestIntegrateCommunityRecord(int pageId, Action<RespCommunityPointsRecord>? success)
    {
        if (GivesPoints)
            Ask<ReqCommunityPointsRecord, RespCommunityPointsRecord>(RoomApiProtocal.community_points_record, new ReqCommunityPointsRecord { Page = pageId }).Then(reply => success?.Invoke(reply));
    }

    public static void RequestIntegrateMemberSettment(long roomId, Action<RespCommunityMgInfo>? success)
    {
        if (GivesPoints)
            Ask<ReqCommunityMgInfo, RespCommunityMgInfo>(RoomApiProtocal.community_mg_info, new ReqCommunityMgInfo { RoomId = roomId }).Then(reply => success?.Invoke(reply));
    }

    // Frames, knights, and who is kept out

    public static void RequestFrameList(Action<RespFrameList?>? success) =>
        Ask<ReqFrameList, RespFrameList>(RoomApiProtocal.frame_list, new ReqFrameList()).Then(reply => success?.Invoke(reply)).Catch(_ => success?.Invoke(null));

    public static void FrameUse(long frame_id, Action<RespFrameUse>? success) =>
        Ask<ReqFrameUse, RespFrameUse>(RoomApiProtocal.frame_use, new ReqFrameUse { FrameId = frame_id }).Then(reply =>
        {
            IsUsed(reply.Succ);
            success?.Invoke(reply);
        });

    /// <summary>He can pay for his own room while he is in another one.</summary>
    void SetMyRoomType(int type)
    {
        if (LogicData.webRoomInfo.Value is { } room && room.GetIsHost())
            room.SetRoomType(type);
    }

    /// <param name="done">Gets the new kind.</param>
    public void RequestRoomUpgrade(int type, Action<int>? done) => RoomApi.RoomUpgrade(new ReqUpgradeRoom { RoomType = type }).Then(reply =>
    {
        SetMyRoomType(reply.RoomType);
        UIHelper.Toast("cr_operatesuc");
        done?.Invoke(reply.RoomType);
    });

    /// <param name="checkExpired">Reminds the owner, once a day, that his room is a knight's no longer, or soon.</param>
    public void RequestKnight(Action<RespRoomTypeKnightData>? success, bool checkExpired)
    {
        if (checkExpired && (LogicData.userModel.Value?.GetUserRole() != UserRoleEnum.Owner || PlayerPrefsUtil.IsKeySameDay(KnightExpired, Separator)))
            return;
        Ask<ReqRoomTypeKnightData, RespRoomTypeKnightData>(RoomApiProtocal.knight_data, new ReqRoomTypeKnightData()).Then(reply =>
        {
            // The time of a castle can have ended while he was in it.
            SetMyRoomType(reply.RoomType);
            success?.Invoke(reply);
            if (checkExpired)
                RemindKnight(reply);
        });
    }

    void RemindKnight(RespRoomTypeKnightData knight)
    {
        const int knightRoom = 4, hour = 3600, day = 24 * hour, reminded = 3 * day, forgotten = 2 * day;
        if (knight.RoomType < knightRoom)
            return;
        var items = ItemsShowData.Of(knight.PropLists);
        void Renew() => AskToRenew(knight);
        void Tell(string first, string second, Action? yes)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIKnightTips, new KnightTipsData { content1 = first, content2 = Text(second), buttonYesName = Text("confirm"), items = items, OnButtonYesClick = yes });
            PlayerPrefsUtil.SetKeyTime(KnightExpired, Separator);
        }

        if (knight.AutoPay == 1)
        {
            if (knight.LeftSec is > 0 and < day)
                Tell(TextFormat.Fill(Text("knight_content6"), THelper.GetTimeStrig(knight.LeftSec)), "knight_content9", null);
            return;
        }
        if (knight.LeftSec is > 0 and < reminded)
            Tell(TextFormat.Fill(Text("knight_content4"), knight.LeftSec / day, knight.LeftSec % day / hour), "knight_content9", Renew);
        if (knight.ExpiredAt > 0 && TimeHelper.ServerSeconds - knight.ExpiredAt < forgotten)
            Tell(TextFormat.Fill(Text("knight_content5"), knight.Price), "knight_content11", Renew);
    }

    void AskToRenew(RespRoomTypeKnightData knight)
    {
        var isAutomatic = false;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIKnightTips, new KnightTipsData
        {
            title = Text("notification"),
            content1 = TextFormat.Fill(Text("knight_content8"), $"{knight.Price:N0}", knight.Days),
            activeObject = "AutoPay",
            activeCallback = part =>
            {
                var toggle = part.GetComponentInChildren<Toggle>(true)!;
                toggle.IsOn = false;
                toggle.onChanged.Add(isOn => isAutomatic = isOn);
            },
            buttonYesName = Text("confirm"),
            OnButtonYesClick = () => KnightSubscribe(reply =>
            {
                if (reply.Succ != 1)
                    return;
                KnightServiceAutoPay(isAutomatic, null);
                ShowPayReward(reply.PropLists);
            }),
        });
    }

    /// <summary>What the payment has brought, and the way to the letter about it.</summary>
    public static void ShowPayReward(IEnumerable<GoodsItem> propLists) => UIManager.Inst.ShowUIForms(UIDataMgr.UIKnightTips, new KnightTipsData
    {
        title = Text("congratulations3"),
        content1 = Text("knight_content1"),
        items = ItemsShowData.Of(propLists),
        buttonYesName = Text("view"),
        OnButtonYesClick = () => UIManager.Inst.ShowUIForms(UIDataMgr.UIMail),
    });

    public void KnightSubscribe(Action<RespSubscribeRoomType>? success) =>
        Ask<ReqSubscribeRoomType, RespSubscribeRoomType>(RoomApiProtocal.knight_subscribe, new ReqSubscribeRoomType { RoomType = 1 }).Then(reply =>
        {
            SetMyRoomType(reply.RoomType);
            success?.Invoke(reply);
        }).Catch(refusal =>
        {
            const int tooFewDiamonds = 10008, failed = 10016;
            if (CodeOf(refusal) == failed)
                UIHelper.Toast("consumption_failed");
            else if (CodeOf(refusal) == tooFewDiamonds)
                UIHelper.GoToStore(MoneyType.DIAMOND);
        });

    public static void KnightServiceAutoPay(bool auto, Action<RespServiceAutoPay>? success) =>
        Ask<ReqServiceAutoPay, RespServiceAutoPay>(RoomApiProtocal.service_auto_pay, new ReqServiceAutoPay { ServiceType = 1, AutoPay = auto ? 1 : 0 }).Then(reply => success?.Invoke(reply));

    /// <param name="type">1 asks for it; 0 asks what has come of it.</param>
    public void ClearMemberList(int type, Action<RespClearRoomMemberList>? success)
    {
        if (type == 0 && LogicData.userModel.Value?.GetUserRole() != UserRoleEnum.Owner)
            return;
        Ask<ReqClearRoomMemberList, RespClearRoomMemberList>(RoomApiProtocal.clear_member_list, new ReqClearRoomMemberList { ReqType = type }).Then(reply =>
        {
            TellCleared(type, reply);
            success?.Invoke(reply);
        });
    }

    static void TellCleared(int type, RespClearRoomMemberList reply)
    {
        const int accepted = 0, running = 1, done = 2;
        if (type == 1 && reply.Status is accepted or running)
        {
            UIHelper.Toast(reply.Status == accepted ? "request_clear" : "eliminating");
            return;
        }
        if (reply.Status != done || type == 0 && PlayerPrefsUtil.IsKeySameDay(ClearResult, Separator))
            return;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips1, new YesAndNoData { title = Text("notification"), content = TextFormat.Fill(Text("knight_tips2"), reply.Count), yes = Text("got_it") });
        if (type == 0)
            PlayerPrefsUtil.SetKeyTime(ClearResult, Separator);
    }

    public void RequestBlacklistAdd(long user_id, Action<RespBlacklistAdd>? success) =>
        Ask<ReqBlacklistAdd, RespBlacklistAdd>(RoomApiProtocal.black_list_add, new ReqBlacklistAdd { UserId = user_id, RoomId = LogicData.roomId }).Then(reply => success?.Invoke(reply));

    // Auctions

    public static void Auction(Component behaviour, Action<RespAuction>? success, Action? fail) =>
        Ask(behaviour, RoomApiProtocal.auction, new ReqAuction(), success, fail);

    public static void AuctionDetail(Component behaviour, long id, Action<RespAuctionDetail>? success) =>
        Ask(behaviour, RoomApiProtocal.auction_detail, new ReqAuctionDetail { AuctionId = id }, success);

    public static void AuctionCall(Component behaviour, long id, long price, Action<RespAuctionCall>? success) =>
        Ask(behaviour, RoomApiProtocal.auction_call, new ReqAuctionCall { AuctionId = id, Price = price }, success);

    public static void AuctionRecord(Component behaviour, int page, Action<RespAuctionRecord>? success) =>
        Ask(behaviour, RoomApiProtocal.auction_my_record, new ReqAuctionRecord { Page = page }, success);

    // Bingo

    public void RequestRoomBingoConfig(Action<RespBingoGameConfig>? success) =>
        Ask<ReqBingoGameConfig, RespBingoGameConfig>(RoomApiProtocal.bingo_game_config, new ReqBingoGameConfig { RoomId = LogicData.roomId }).Then(reply => success?.Invoke(reply));

    public void RequestRoomBingoHistory(Component behaviour, Action<RespBingoGameHistory>? success) =>
        Ask<ReqBingoGameHistory, RespBingoGameHistory>(behaviour, RoomApiProtocal.bingo_history, new ReqBingoGameHistory { RoomId = LogicData.roomId }, reply =>
        {
            reply.BingoLists.RemoveAll(static game => string.IsNullOrEmpty(game.BingoId));
            success?.Invoke(reply);
        });

    public void RequestRoomBingoHistoryDetail(Component behaviour, string bingoId, Action<RespBingoGameHistoryDetail>? success) =>
        Ask(behaviour, RoomApiProtocal.bingo_history_detail, new ReqBingoGameHistoryDetail { RoomId = LogicData.roomId, BingoId = bingoId }, success);

    public void RequestRoomBingoLotteryHistory(Component behaviour, Action<RespBingoLotteryHistory>? success) =>
        Ask(behaviour, RoomApiProtocal.bingo_lottery_history, new ReqBingoLotteryHistory { RoomId = LogicData.roomId }, success);

    public void RequestRoomBingoLotteryHistoryDetail(Component behaviour, long bingoId, Action<RespBingoLotteryDetail>? success) =>
        Ask(behaviour, RoomApiProtocal.RoomBingoLotteryDetail, new ReqBingoLotteryDetail { RoomId = LogicData.roomId, GameId = bingoId }, success);

    public static void RequestRoomBingolotteryConfig(Action<RespBingoLotteryConfig>? success) =>
        Ask<ReqBingoLotteryConfig, RespBingoLotteryConfig>(RoomApiProtocal.bingo_lottery_config, new ReqBingoLotteryConfig()).Then(reply => success?.Invoke(reply));

    // The sign of activities, shared gifts, and exchanging seats

    /// <summary>What is known of the sign that leads to activities; asked for once a minute at most.</summary>
    sealed class RoomActivityCache : IUserData<RespActivityIcon>;

    public void RequestRoomActivityActive(Component behaviour, bool forceUpdate, Action<RespActivityIcon?>? success)
    {
        // Two signs ask when the hall of rooms opens, and the answer is still on its way.
        if (!forceUpdate && !_roomActivityCache.NeedUpdate && _roomActivityCache.Value is { } known)
        {
            success?.Invoke(known);
            return;
        }
        Ask<ReqActivityIcon, RespActivityIcon>(RoomApiProtocal.activity_icon, new ReqActivityIcon()).Then(reply =>
        {
            _roomActivityCache.Value = reply;
            if (behaviour.Alive() != null)
                success?.Invoke(reply);
        });
    }

    public static void RequestRoomCrowdFundingGift(Component behaviour, long roomId)
    {
        CrowdFundingLogic.Inst.ClearData();
        Ask<ReqRoomCrowdGiftList, RespRoomCrowdGiftList>(behaviour, RoomApiProtocal.crowd_gift, new ReqRoomCrowdGiftList { RoomId = roomId }, reply => CrowdFundingLogic.Inst.LoadAllItem(reply.Lists, roomId));
    }

    public static void RequestRoomCrowdFundingGiftDetail(Component behaviour, long roomId, long giftId, Action<RespCrowdGiftDetail>? success) =>
        Ask(behaviour, RoomApiProtocal.crowd_gift_detail, new ReqCrowdGiftDetail { RoomId = roomId, GiftId = (int)giftId }, success);

    public void RequestMicSwapConfig(Action<RespMicSwapConfig>? success)
    {
        LogicData.IsMicSwapOpen = false;
        Ask<ReqMicSwapConfig, RespMicSwapConfig>(RoomApiProtocal.mic_swap_config, new ReqMicSwapConfig()).Then(reply =>
        {
            LogicData.IsMicSwapOpen = reply.MicSwapOn == RespMicSwapConfig.Status.On;
            success?.Invoke(reply);
        });
    }

    // Ranks, the feed, and what somebody has got

    public static void RequestFansRank(Component behaviour, long userId, int rankType, Action<RespFansRank>? success) =>
        Ask(behaviour, RoomApiProtocal.fans_rank, new ReqFansRank { UserId = userId, RankType = rankType }, success);

    public static void RequestWaterfallList(int country, int page, int pageSize, bool isVisitor, Action<RespWaterfallList>? success, Action? fail) =>
        Ask<ReqRoomList, RespWaterfallList>(RoomApiProtocal.list_waterfall, new ReqRoomList { Country = country, Page = page, pageSize = pageSize, IsVisitor = isVisitor })
            .Then(reply => success?.Invoke(reply)).Catch(_ => fail?.Invoke());

    public static void RequestGiftWall(Component observer, long userId, Action<RespGiftExhibition>? succ) =>
        Ask(observer, RoomApiProtocal.RoomGiftExhibition, new ReqGiftExhibition { UserId = userId }, succ);

    public static void RequestGiftTitleSponsorship(long userId, long propId, Action<RespGiftRecvExhibition>? succ) =>
        RoomApi.RoomGiftTitleSponsorship(new ReqGiftRecvExhibition { userId = userId, propId = propId }).Then(reply => succ?.Invoke(reply));

    // Gifts in private chat and to games that are watched

    public static void GetPrivatePropList(int type, Action<RespPChatPropList>? success) =>
        Ask<ReqPChatPropList, RespPChatPropList>(RoomApiProtocal.pchat_prop, new ReqPChatPropList { Type = type }).Then(reply => success?.Invoke(reply));

    public static void PrivateChatSendGift(long user_id, long prop_id, int num, Action<RespPChatSendGift>? success) =>
        Ask<ReqPChatSendGift, RespPChatSendGift>(RoomApiProtocal.pchat_send_gift, new ReqPChatSendGift { ToUid = user_id, GiftId = prop_id, Amount = num }).Then(reply => success?.Invoke(reply)).Catch(refusal =>
        {
            const int noFriend = 10005;
            if (CodeOf(refusal) == noFriend)
                UIManager.Inst.ToastByID("pcmsg22", ToastDelayType.ShortDelay);
        });

    public static void LiveSendGift(ReqLiveSendGift req, Action<RespLiveSendGift>? success) =>
        Ask<ReqLiveSendGift, RespLiveSendGift>(RoomApiProtocal.live_send_gift, req).Then(reply =>
        {
            RoomGiftLogic.Inst.LogicData.CommonRecord(req.GiftId);
            success?.Invoke(reply);
        });

    /// <param name="type">0 diamonds, 1 coins.</param>
    public static void UpdateMoney(int type, long balance)
    {
        if (type == 0)
            PlayerData.Inst.SetDiamond(balance);
        else
            PlayerData.Inst.SetGold(balance);
    }

    public static void LiveGetGiftRoomlist(long[] game_ids, Action<RespLiveGetGiftRoomList>? success, Action? fail) =>
        Ask<ReqLiveGetGiftRoomList, RespLiveGetGiftRoomList>(RoomApiProtocal.live_getgift_roomlist, new ReqLiveGetGiftRoomList { GameIds = game_ids })
            .Then(reply => success?.Invoke(reply)).Catch(_ => fail?.Invoke());

    public static void LiveGetGiftDetail(long game_id, long room_id, Action<RespLiveGetGiftRoomDetail>? success, Action<int>? fail) =>
        Ask<ReqLiveGetGiftRoomDetail, RespLiveGetGiftRoomDetail>(RoomApiProtocal.live_getgift_detail, new ReqLiveGetGiftRoomDetail { GameId = game_id, RoomId = room_id })
            .Then(reply => success?.Invoke(reply)).Catch(refusal => fail?.Invoke(CodeOf(refusal)));

    // Votes, the feed's look into the room, stickers, friends by gift, and great gifts

    public static void VoteConfig() => Ask<ReqVoteConfig, RespVoteConfig>(RoomApiProtocal.vote_config, new ReqVoteConfig()).Then(reply => VoteLogic.Inst.LogicData.config.Value = reply);

    /// <param name="isOn">The room may appear in the feed of other players.</param>
    public void PintrestPreview(bool isOn, Action<bool>? success) =>
        Ask<ReqWaterfallPrivate, RespWaterfallPrivate>(RoomApiProtocal.waterfall_private, new ReqWaterfallPrivate { WaterfallOn = isOn }).Then(reply =>
        {
            LogicData.webRoomInfo.Value?.SetWaterfallOn(reply.WaterfallOn);
            success?.Invoke(reply.WaterfallOn);
            UIManager.Inst.MakeToast(Text(reply.WaterfallOn ? "room_preview_on" : "room_preview_off"));
        }).Catch(_ => UIHelper.Toast("room_setting_error"));

    public static void RequestRoyalEmojiConfig(Action<RespNobleSticker>? success = null) =>
        Ask<ReqNobleSticker, RespNobleSticker>(RoomApiProtocal.noble_sticker, new ReqNobleSticker()).Then(reply =>
        {
            RoomEmojiConfigManager.Inst.royalEmojiConfig.Value = reply;
            success?.Invoke(reply);
        });

    public static void CheckGiftAddFriend(long uid, Action<RespGiftAddFriendCheck>? success) =>
        Ask<ReqGiftAddFriendCheck, RespGiftAddFriendCheck>(RoomApiProtocal.gift_add_friend, new ReqGiftAddFriendCheck { TargetId = uid }).Then(reply => success?.Invoke(reply));

    public void RoomEventsBigGift()
    {
        var events = MemberTeamLogic.Inst.LogicData.bigGiftsEvents;
        Ask<ReqRoomEventsBigGift, RespRoomEventsBigGift>(RoomApiProtocal.events_big_gift, new ReqRoomEventsBigGift { RoomId = LogicData.roomId }).Then(reply =>
        {
            if (reply.RoomId == LogicData.roomId)
                events.Value = reply.Lists;
        }).Catch(_ => events.Value = []);
    }

    // The club of the room, and who has given most

    public void RequestPersonalTask() =>
        Ask<ReqRoomPersonalTask, RespRoomPersonalTask>(RoomApiProtocal.MgPersonalTask, new ReqRoomPersonalTask { RoomId = LogicData.roomId }).Then(reply =>
        {
            if (reply.RoomId == LogicData.roomId)
                MemberTeamLogic.Inst.LogicData.taskProgress.Value = reply.Progresses;
        });

    public void RequestRoomMGEvents() =>
        Ask<ReqRoomMGEvents, RespRoomMGEvents>(RoomApiProtocal.mg_room_events, new ReqRoomMGEvents { RoomId = LogicData.roomId }).Then(reply =>
        {
            if (reply.RoomId == LogicData.roomId)
                MemberTeamLogic.Inst.LogicData.roomMGEvents.Value = reply.Events;
        });

    public void RequestRoomMGEventDetail(int id) =>
        Ask<ReqRoomMGEventDetail, RespRoomMGEventDetail>(RoomApiProtocal.mg_room_event_detail, new ReqRoomMGEventDetail { RoomId = LogicData.roomId, Id = id }).Then(reply =>
        {
            if (reply.RoomId == LogicData.roomId)
                MemberTeamLogic.Inst.LogicData.roomMGEventDetail.Value = reply;
        });

    public void RequestRoomActivity()
    {
        if (LogicData.roomId != 0)
            RoomApi.RoomActivity(new ReqRoomActivity { RoomIdx = LogicData.roomId }).Then(reply =>
            {
                if (reply.RoomIdx == LogicData.roomId)
                    LogicData.roomActivity.Value = reply.ActivityLists;
            });
    }

    public void RequestContribRank()
    {
        var room = LogicData.roomId;
        if (room != 0)
            RoomApi.RoomContribRank(new ReqRoomContribRank { RoomId = room }).Then(reply => Show(new ClientRoomContribRank(reply))).Catch(_ => Show(null));

        void Show(ClientRoomContribRank? rank)
        {
            if (room == LogicData.roomId)
                LogicData.roomContribRank.ForceValue = rank;
        }
    }

    // Tickets and draws

    static GameVoucherManager Vouchers => GameVoucherManager.Inst;

    public static void GameTicker(Action<RespGameTicket>? success) =>
        Ask<ReqGameTicket, RespGameTicket>(RoomApiProtocal.game_ticket, new ReqGameTicket()).Then(reply =>
        {
            Vouchers.value = reply.GameTickets;
            Vouchers.BingoLotteryOn = reply.BingoLotteryOn == RespGameTicket.Status.On;
            Vouchers.IsGuessNumberOn = reply.GuessGameOn == RespGameTicket.Status.On;
            Vouchers.FruitPartyOn = reply.FruitPartyOn == RespGameTicket.Status.On;
            success?.Invoke(reply);
        });

    public static void LotteryMainPage(Action<RespLotteryMainPage>? success, Action<int>? fail) =>
        Ask<ReqLotteryMainPage, RespLotteryMainPage>(RoomApiProtocal.lottery_main_page, new ReqLotteryMainPage()).Then(reply => success?.Invoke(reply)).Catch(refusal => fail?.Invoke(CodeOf(refusal)));

    public static void DailyLottery(Action<RespDailyLottery>? success) =>
        Ask<ReqDailyLottery, RespDailyLottery>(RoomApiProtocal.lottery_daily, new ReqDailyLottery()).Then(reply => success?.Invoke(reply));

    public static void LotteryTakeAward(ReqLotteryTakeAward req, Action<RespLotteryTakeAward>? success, Action? fail) =>
        Ask<ReqLotteryTakeAward, RespLotteryTakeAward>(RoomApiProtocal.lottery_take_award, req).Then(reply =>
        {
            success?.Invoke(reply);
            EventManager.Invoke(EventEnum.UpdateVoucher);
        }).Catch(_ => fail?.Invoke());

    public static void LotteryProgressive(Action<RespLotteryProgressive>? success) =>
        Ask<ReqLotteryProgressive, RespLotteryProgressive>(RoomApiProtocal.lottery_progressive, new ReqLotteryProgressive()).Then(reply => success?.Invoke(reply));

    public static void LotteryWeekly(Action<RespLotteryWeekly>? success) =>
        Ask<ReqLotteryWeekly, RespLotteryWeekly>(RoomApiProtocal.lottery_weekly, new ReqLotteryWeekly()).Then(reply => success?.Invoke(reply));

    public static void LotteryDividend(Action<RespLotteryDividend>? success) =>
        Ask<ReqLotteryDividend, RespLotteryDividend>(RoomApiProtocal.lottery_dividend, new ReqLotteryDividend()).Then(reply => success?.Invoke(reply));

    public static void LotteryConfig(Action<RespLotteryConfig>? success) =>
        Ask<ReqLotteryConfig, RespLotteryConfig>(RoomApiProtocal.lottery_config, new ReqLotteryConfig()).Then(reply =>
        {
            (Vouchers.LotteryOpen, Vouchers.SwitchLists) = (reply.LotteryOpen, reply.SwitchLists);
            success?.Invoke(reply);
        });

    /// <summary>The answers are heard under the names of the paths.</summary>
    public static void GiftCarouselList() => Ask<ReqGiftCarouselList, RespGiftCarouselList>(RoomApiProtocal.gift_carousel_list, new ReqGiftCarouselList());

    /// <inheritdoc cref="GiftCarouselList"/>
    public static void GiftCarouselConfirm() => Ask<ReqGiftCarouselConfirm, RespGiftCarouselConfirm>(RoomApiProtocal.gift_carousel_confirm, new ReqGiftCarouselConfirm());

    // Who is new, who has a label, and how good somebody's record is

    public static void RequestCreditScore(Component behaviour, long userId, Action<RespCreditScore>? success) =>
        Ask(behaviour, RoomApiProtocal.CreditScore, new ReqCreditScore { UserId = userId }, success);

    public void RequestReqDeckLabelList() =>
        Ask<ReqDeckLabelList, RespDeckLabelList>(RoomApiProtocal.DeckLabels, new ReqDeckLabelList()).Then(reply => LogicData.deckLabelList.Value = new ClientDeckLabelList(reply));

    public void RequestReqDeckLabelUserList(Action? success = null) =>
        Ask<ReqDeckLabelUserList, RespDeckLabelUserList>(RoomApiProtocal.DeckLabelUsers, new ReqDeckLabelUserList()).Then(reply =>
        {
            LogicData.deckLabelUserList.Value = new ClientDeckLabelUserList(reply);
            success?.Invoke();
        }).Catch(_ => LogicData.deckLabelUserList.Value = null);

    /// <param name="prettyid">Who gets his first label, by the number that he types; 0 for those who have one.</param>
    /// <param name="label">0 takes it away.</param>
    public void RequestReqDeckLabelEdit(long[] userid, long prettyid, int label, Action? success = null) =>
        Ask<ReqDeckLabelEdit, RespDeckLabelEdit>(RoomApiProtocal.DeckLabelEdit, new ReqDeckLabelEdit { UserPrettyId = prettyid, UserIds = userid, Label = label }).Then(reply =>
        {
            if (!reply.Succ)
                return;
            LogicData.deckLabelUserList.Value?.Replace(reply.Lists);
            UIManager.Inst.DestoryUIForms(UIDataMgr.UIRoomTagEditor);
            EventManager.Inst.userListRefresh.Invoke();
            UIHelper.Toast(label == 0 ? "deck_deleted_successfully" : "deck_save_successfully");
            success?.Invoke();
        }).Catch(refusal => UIHelper.Toast(CodeOf(refusal) switch
        {
            10005 => "cr_deck_error3",
            10026 => "cr_deck_error1",
            10030 => "deck_id_has_been_set",
            10031 => "cr_deck_error4",
            _ => "deck_save_failed",
        }));
}
