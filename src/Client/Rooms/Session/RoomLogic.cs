using System.Collections;
using Enums;
using Vorna;
using Vorna.Engine;
using Vorna.Promise;
using Web;
using Xclient;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>What the player asks of the room in which he is. The answers change <see cref="RoomData"/>.</summary>
public sealed partial class RoomLogic : SingletonLogic<RoomLogic, RoomData>
{
    const int FollowsNow = 0, FollowsNoMore = 1;

    bool owesFarewell;

    static void Send<T>(Pck command, T request) where T : class => RoomNet.Inst.SendMsg(command, request);

    protected override void Init()
    {
        base.Init();
        EventManager.AddEvent<LeaveRoomReason>(EventEnum.ExitChatRoom, this, ExitToast);
        EventManager.Inst.OnResWearedList += (worn, player) => LogicData.UpdateMedals(worn, player);
        RoomData.HearForReports();
    }

    static void ExitToast(LeaveRoomReason reason)
    {
        if (reason == LeaveRoomReason.Other)
            UIHelper.Toast("leave_room");
    }

    /// <summary>Whether the player runs the room; if not, he can be told.</summary>
    public bool CheckOwnerOrAdmin(string toast = "")
    {
        if (LogicData.isOwnerOrAdmin)
            return true;
        if (toast.Length > 0)
            UIHelper.Toast(toast);
        return false;
    }

    /// <summary>Seconds since he came in.</summary>
    public double InRoomTime() => Clock.RealTime - LogicData.enterRoomTime;

    public static bool IsVideoMode() => RoomMicLogic.Inst.LogicData.GetCurRoomMicType() is not (RoomMicType.MicNum8 or RoomMicType.Rebroadcast or RoomMicType.Recreation);

    // In and out

    public void RequestRoomLogin(long roomId, bool isPreEnter)
    {
        // If there are lights, he is told of them anew, before the answer.
        LogicData.roomNoticeLightingGame.Value = null;
        RoomNet.Inst.SendFirst(Pck.RoomLogin, new LogInReq
        {
            roomId = roomId,
            userId = PlayerData.Inst.id,
            Version = RoomDefine.SocketVersion,
            Password = "",
            reConnect = LogicData.reConnect,
            preEnter = isPreEnter,
        });
    }

    public void RequestConfirmRoomEnter()
    {
        if (LogicData.CurrentPhase == RoomPhaseEnum.Pre)
            Send(Pck.RoomComfirmPreEnter, new ConfirmPreviewEnterReq());
    }

    public static void RequestRoomStatReq() => Send(Pck.ROOMPullStat, new PullRoomStatReq());

    /// <summary>False when he is in no room, or his line is broken; then the room is told as soon as there is one.</summary>
    public bool RequestLogout()
    {
        LogicData.reConnect = false;
        if (!LogicData.roomLogined.Value)
        {
            owesFarewell = LogicData.roomId != 0;
            return false;
        }
        Send(Pck.RoomLogout, new LogOutReq());
        return true;
    }

    /// <summary>The rooms know the player again: he goes back into his room, and on from there if he was about to, or leaves the one that he has closed meanwhile.</summary>
    public void Return()
    {
        if (LogicData.roomId > 0)
            RequestRoomLogin(LogicData.roomId, LogicData.IsWaterfallPreEnter());
        if (LogicData.nextRoom > 0)
            RequestJumpRoom(LogicData.nextRoom);
        SayFarewell();
    }

    /// <summary>The player has left a room that had not let him in yet, or without a line. Another room into which he goes tells it by itself.</summary>
    public void SayFarewell()
    {
        if (owesFarewell && LogicData.roomId == 0)
            Send(Pck.RoomLogout, new LogOutReq());
        owesFarewell = false;
    }

    public void RequestJumpRoom(long roomId)
    {
        LogicData.nextRoom = roomId;
        Send(Pck.RoomGoto, new JumpRoomReq { roomId = roomId, frontRoomId = LogicData.roomId, Password = "", Version = RoomDefine.SocketVersion });
    }

    /// <summary>What the room's screen needs to know next.</summary>
    public void RequestRoomState() => RoutineManager.StartCoroutine(AskForRoom(LogicData.roomId, LogicData.enterRoomTime));

    /// <summary>The room is seen first, then what has been said; then the questions leave, spread over frames so that nothing jerks.</summary>
    IEnumerator AskForRoom(long room, double entered)
    {
        yield return null;
        yield return null;
        if (!IsStillHere())
            yield break;
        RequestRoomInfo(room);
        RequestLoadUserList(0, 0, UserListType.Default);
        Send(Pck.ROOMWCPullMsg, new PullWorldChannelMsgReq());
        RoomGiftLogic.Inst.GetPropList();
        yield return null;
        if (!IsStillHere())
            yield break;
        RequestRoyalEmojiConfig();
        RequestReqDeckLabelList();
        RequestBadgeList();
        RequestBadgeConfig();
        MedalLogic.Inst.SendMedalConfigRequestIfNotExist();
        GiftsMakeFriendLogic.Inst.RequestPropConifg();
        RoutineManager.WaitForSeconds(Glance, () =>
        {
            if (IsStillHere())
                RequestGames();
        });
        RoutineManager.WaitForSeconds(Breath, () =>
        {
            if (!IsStillHere())
                return;
            GiftHeatLogic.RequestHotPlayConfigRes();
            RequestRoomTypeInfo();
            RequestRoomExpInfos();
            RequestBarrageSetting(0, true);
            BagLogic.Inst.RequestBag();
            RequestKnight(null, true);
            RequestContribRank();
            VornaSwagger.VornaSwaggerApi.FruitGameConfig(new VornaSwagger.FruitGameParamModel { languageId = LanguageManager.Inst.LangID, version = GameConfigs.InsideVersion });
            RequestRoomActivity();
            RequestRoomCars();
            Ask<ReqCreditScore, RespCreditScore>(RoomApiProtocal.CreditScore, new ReqCreditScore { UserId = PlayerData.Inst.id }).Then(static reply => (PlayerData.Inst.CreditScore, PlayerData.Inst.CheckYellowInterval) = (reply.Score, reply.Interval));
        });

        bool IsStillHere() => LogicData.roomId == room && LogicData.enterRoomTime == entered;
    }

    void RequestGames()
    {
        RequestQuickChat(ForRooms, Phrases);
        RequestMicSwapConfig(null);
        RequestRoomGuessGameConfig();
        RoomBingoLogic.Inst.RequestConfig();
        RoomBingoLotteryLogic.Inst.RequestConfig();
        VoteConfig();
        CRTurntableLogic.RequestTableView();
        TruthOrDareLogic.RequestGameView();
    }

    /// <summary>Seconds after which the first frame of the room has been drawn.</summary>
    const float Glance = 0.03f;

    /// <summary>Seconds after which the room's screen is there, so that the rest can be asked.</summary>
    const float Breath = 0.8f;

    /// <summary>So many ready-made phrases for rooms.</summary>
    public const int ForRooms = 1, Phrases = 11;

    // People

    /// <summary>The page after the named user; from the beginning with zeros.</summary>
    public void RequestLoadUserList(long userId, long priority, UserListType type) => Send(Pck.RoomLoadList, new LoadUserListReq { Userid = userId, Priority = priority, LType = type });

    public void RequestRefreshUserList(UserListType type) => Send(Pck.RoomRefreshList, new RefreshUserListReq { LType = type });

    /// <summary>Whoever pulls the list of people gets the first page again, and whoever sees its end the next one. Not everybody who is known has to stand in it.</summary>
    public void LoadUsers(List list, UserListType type, Action? onPull = null)
    {
        list.OnPull(done =>
        {
            onPull?.Invoke();
            RoomNet.Inst.AskForList(Pck.RoomRefreshList, new RefreshUserListReq { LType = type }, done);
        }, done =>
        {
            if (LogicData.LastBeforeNextPage(type) is { } last)
                RoomNet.Inst.AskForList(Pck.RoomLoadList, new LoadUserListReq { Userid = last.GetUserId(), Priority = last.GetPriority(), LType = type }, done);
            else
                done(0);
        });
        list.LoadTip.GoesOnAt = () => LogicData.LastBeforeNextPage(type)?.GetUserId();
    }

    public static void RequestUserSlience(long userId, bool enable) => Send(Pck.RoomSilence, new RoomUserSilenceReq { userId = userId, Enable = enable });

    /// <summary>What the player does not want to hear and see of somebody, in any room.</summary>
    public static void Block(int uid) => SetBlocked(uid, true);

    public static void Unblock(int uid) => SetBlocked(uid, false);

    static void SetBlocked(int uid, bool isBlocked)
    {
        if (isBlocked)
            GameData.Inst.Block(uid);
        else
            GameData.Inst.ChangeAndSaveMutes(false, uid);
        if (RoomMicLogic.Inst.LogicData.GetUserModelByUid(uid) is { } seated)
        {
            seated.SetMicCanListen(!isBlocked);
            seated.SetVedioCanSeen(!isBlocked);
            VideoFactory.Inst.MuteUserTemporaily((uint)uid, isBlocked);
            RoomViewHelper.GetRoomMicView()?.OnMicUp(seated);
        }
        UIHelper.Toast(isBlocked ? "block" : "unblock");
        EventManager.Invoke(EventEnum.BlackChanged);
    }

    public static void ClearGiftScore(long userId) => Send(Pck.ROOMMICGSReset, new ResetGiftScoreReq { userId = userId });

    /// <summary>Whoever dresses while he is in a room is seen so there too.</summary>
    public void RequestModifyRoomUserSkin()
    {
        if (LogicData.roomLogined.Value)
            Send(Pck.ROOMModifyUserSkin, new ModifyRoomUserSkinReq());
    }

    public static void RequestRoomUserKick(long userId, bool isBan) => Send(Pck.RoomKick, new RoomUserKickReq { userId = userId, Ban = isBan });

    public static void RequestRoomManagerDown(long userId) => Send(Pck.RoomManagerDown, new RoomManagerDownReq { userId = userId });

    public static void RequestRoomManagerRemove(long userId) => Send(Pck.RoomManagerRemove, new RoomManagerRemoveReq { userId = userId });

    public static void RequestMemberUp(long userId) => Send(Pck.RoomMemberUp, new RoomMemberUpReq { userId = userId });

    public static void RequestMemberInvite(long userId) => Send(Pck.RoomMemberInvite, new RoomMemberInviteReq { userId = userId });

    public static void RequestMemberRemove(long userId) => Send(Pck.RoomMemberRemove, new RoomMemberRemoveReq { userId = userId });

    /// <param name="opUid">Who has invited him, or 0.</param>
    /// <param name="success">He belongs to the room now.</param>
    public static void RequestRoomJoin(long opUid, Action? success = null)
    {
        if (PlayerData.Inst.IsTourist)
            GuestWish.Inst.AskToLink(GuestWish.ToJoin, Inst.LogicData.WhileHere(() => RequestRoomJoin(opUid, success)));
        else
            RoomNet.Inst.SendMsg<RoomMemberJoinReq, RoomMemberJoinRes>(Pck.RoomJoin, new RoomMemberJoinReq { opUid = opUid }, _ => success?.Invoke());
    }

    public static void RequestMemberUnJoin(bool unFollowed) => Send(Pck.RoomUnjoin, new RoomMemberUnJoinReq { unFollowed = unFollowed });

    // Dice and numbers

    /// <summary>Which games the room allows.</summary>
    public void RequestJoyCenterConfig() => Send(Pck.RoomRecCenterView, new GetRecCenterReq { roomId = LogicData.roomId });

    /// <summary>Allows a game or closes it: 1 and 2, and 0 for the one that stays as it is.</summary>
    public void RequestJoyCenterUpdate(RecreationCenterConf change) => Send(Pck.RoomRecCenterUpdate, new UpdateRecCenterReq { roomId = LogicData.roomId, Config = change });

    public void RequestJoyRoll() => Send(Pck.RoomRecCenterRoll, new RecCenterRollReq { roomId = LogicData.roomId, userId = PlayerData.Inst.id });

    public void RequestJoyLuckyNumber() => Send(Pck.RoomRecCenterLuckyNumber, new RecCenterRollReq { roomId = LogicData.roomId, userId = PlayerData.Inst.id });

    // The room

    public static void RequestChangeRoomNotice(string context) => Send(Pck.RoomRoomNotice, new ChangeRoomNoticeReq { Context = context });

    public static void RequestChangeRoomDues(int dues) => Send(Pck.RoomRoomDues, new ChangeRoomDuesReq { Dues = dues });

    public static void RequestRenewChannelKey() => Send(Pck.RoomRenewChannelToken, new RenewChannelKeyReq());

    public void RequestRoomInfo(long roomId) => RoomApi.RoomRoomInfo(new ReqRoomInfo { RoomIdx = roomId }).Then(reply =>
    {
        var info = new ClientWebRoomInfo(reply);
        LogicData.webRoomInfo.Value = info;
        if (!LogicData.IsWaterfallPreEnter())
            CRPlazaLogic.Inst.OnEnterRoom(info.ToWebRoomView());
    });

    public void RequestFollow(bool isFollowed)
    {
        var room = LogicData.roomId;
        RoomApi.RoomFollow(new ReqFollowRoom { RoomIdxLists = [room], Type = isFollowed ? FollowsNow : FollowsNoMore }).Then(reply =>
        {
            if (room != LogicData.roomId || reply.RoomIdxLists?.Contains(room) != true)
                return;
            LogicData.webRoomInfo.Value?.SetFollow(isFollowed ? FollowStatus.Followed : FollowStatus.UnFollowed);
            LogicData.webRoomInfo.ForceUpdate();
            UIHelper.Toast(isFollowed ? "cr_followed" : "cr_operatesuc");
        });
    }

    /// <summary>Asks whether others may know in which room a player is. Whoever shows it hears the answer under the path's name.</summary>
    public static void RequestGetPrivate(int userId) => RoomApi.GetPrivate(new ReqGetPrivate { UserId = userId });

    public static Promise<RespMultiUserCurrentRoom> RequestMultiUserCurrentRoom(long[] userIds) =>
        RoomApi.MultiUserCurrentRoom(new ReqMultiUserCurrentRoom { UserIds = userIds });

    public static Promise<RespSetPrivate> RequestSetPrivate(bool isShown) =>
        RoomApi.SetPrivate(new ReqSetPrivate { Private = isShown ? UserRoomPrivate.On : UserRoomPrivate.Off });
}
