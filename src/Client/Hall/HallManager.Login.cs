using System.Collections;
using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

// What runs after every successful login to the hall.
public sealed partial class HallManager
{
    public void OnLoginSuccess(LoginResponse res)
    {
        UIDataMgr.UIStart.Tell(StartOP.STOP_TIMEOUT);
        if (HasPushedInvitation)
            IsAuto = false;
        if (res.Result != GameHall.OperateResult.Success)
            return;

        HallNet.Inst.keepConnect = true;
        HallData.Inst.feedbackHasNew = false;
        PlayerData.Inst.LoginType = PlayerPrefs.GetInt(PPDefine.UserLoginType, 0);
        if (res.Info != null)
            FillHall(res);

        ReportPush();
        TrackEventManager.Tag("1000001", "app_start", "app_start_click", 3);
        PlazaHttpRequest.Inst.SendNewPlayerLoginStep(LoginStatisticType.loginReport, NewPlayerLoginStep.HallLoginSuccss);
    }

    void FillHall(LoginResponse res)
    {
        ShowKnownFrames();
        StartRoutine(RequestAll(res.Info.playerShowInfo, GameData.Inst.ForceRequestPopInfo));
        GameData.Inst.SkipGuideLudo = HasPlayed(res.Info.playerShowInfo);
        GameData.Inst.ForceRequestPopInfo = true;
        GameData.Inst.ForgetAllAsked();
        var isBack = PlayerData.Inst.IsLogined;
        if (isBack || SceneLoader.Inst.IsInCurrentScene(SceneStateType.MAIN))
            AskForLevels();
        if (!isBack)
        {
            PlayerData.Inst.IsLogined = true;
            if (!IsChatting)
                LoadPlaza();
        }
        if (MatchLogic.Inst.HasLeft(res.matchInfo))
            res.matchInfo = null;
        if (res.matchInfo == null)
            MatchLogic.Inst.OnPlaceLost();
        EventManager.Invoke(EventEnum.HallLoginSuccess, res);
        if (isBack)
            EventManager.Inst.LineIsBack.Invoke();
        // At the table nobody is asked whether he goes back.
        TopScrollEntranceLogic.Inst.LogicData.SetHasMatch(res.matchInfo != null && !UIManager.Inst.ExistUI(UIDataMgr.UILudo));
    }

    static void ShowKnownFrames()
    {
        var file = string.Format(CultureInfo.InvariantCulture, PersistPathFile.HeadFrameCache, PlayerData.Inst.id);
        if (Utils.ReadBytesFromCache(file) is { Length: > 0 } known && Utils.Deserialize<OrnamentsResponse>(known) is { } cached)
            GameData.Inst.OnReqHeadFrameRes(cached, false);
    }

    /// <summary>The hall is seen first, and no frame asks for everything.</summary>
    static IEnumerator RequestAll(PlayerShowInfo? player, bool force)
    {
        yield return null;
        GameData.Inst.BlackList.Complete();
        PlazaHttpRequest.Inst.RequestVersionUpdate();
        PlazaHttpRequest.Inst.GetGoldPass();
        ActivityLogic.Inst.RequestEventActivitys(true);
        ActivityLogic.Inst.GetGameEntranceNew();
        EventsUIRequest.Inst.GetLevelRewardModelsNew();
        yield return null;
        HallNet.Inst.SendGetVipRoomCouponInfo();
        PiggyBankLogic.Inst.RequestPiggyBank(null);
        SignLogic.Inst.RequestSignInfos(false, true);
        if (player != null)
            AnalyticsUtils.LoginSuccess(player.Idx);
        yield return null;
        PrivilegeLogic.Inst.RequestPrivilegeInfo(true);
        StoreLogic.Inst.RequestGoodsList();
        StoreLogic.Inst.RequestNewplayerPack(true, force);
        StoreLogic.Inst.RequestStoreActivity(force);
        PlazaHttpRequest.Inst.RequestPopupInfoModels(force);
    }

    /// <summary>Whoever comes into the hall asks for them. After a broken line, and when another player follows in the hall, he is there already.</summary>
    static void AskForLevels()
    {
        PlazaHttpRequest.Inst.SendStoreAccountVipInfo();
        StoreLogic.Inst.RequestRoyalInfo(true);
    }

    static bool HasPlayed(PlayerShowInfo? player) =>
        PlayerPrefsUtil.GetBoolWithID(PPDefine.int_finishLudoGuidePre, false, "") || player?.winRates is [{ totalNum: > 0 }, ..];

    static bool IsChatting => UIManager.Inst.ExistUIInScene(UIDataMgr.UIChatRoom)
        || UIManager.Inst.ExistUI(UIDataMgr.UIMain) && GameHallData.currentMainType == MainType.CHAT;

    /// <summary>Tells that the player came through a message that was meant for this account; any other is forgotten.</summary>
    public static void ReportPush()
    {
        if (!FirebaseUtils.ForceDisplay)
            return;
        if (FirebaseUtils.PushId != 0 && FirebaseUtils.AccountId == PlayerData.Inst.id)
            PlazaHttpRequest.Inst.UserLostPushModel();
        else
            (FirebaseUtils.PushId, FirebaseUtils.AccountId, FirebaseUtils.ForceDisplay) = (0, 0, false);
    }

    // The way into the hall, and an invitation that waits there

    static bool HasPushedInvitation => !string.IsNullOrEmpty(FirebaseUtils.GameType) && !string.IsNullOrEmpty(FirebaseUtils.TeamMessage);

    void LoadPlaza()
    {
        SceneLoader.Inst.LoadPlaza(null, true, MainType.BATTLE);
        if (!HasPushedInvitation)
            return;
        try
        {
            if (ReadInvitation(FirebaseUtils.GameType!, Convert.FromBase64String(FirebaseUtils.TeamMessage!)) is { } invitation)
            {
                UIManager.Inst.ShowUIForms(UIDataMgr.UIInvite, invitation);
                EventManager.Inst.Invited.Invoke();
            }
        }
        catch (Exception x)
        {
            Log.Exception(x, "an invitation that came as a message");
        }
        (FirebaseUtils.TeamMessage, FirebaseUtils.GameType) = (null, null);
    }

    /// <summary>Only an invitation for this player counts.</summary>
    static InviteData? ReadInvitation(string type, byte[] message)
    {
        var me = PlayerData.Inst.id;
        switch (type)
        {
            case "81" when Read<MessageInviteGameResponse>(message) is { } game && game.inviteIdx == me:
                return new InviteData(game.Roomid, game.Player, null, (GameID)game.gameId, game.gameType, InviteType.NORMAL, "", null, 0) { gamePay = game.gamePay };
            case "3" when Read<TeamInviteResponse>(message) is { } team && team.inviteIdx == me:
                return InviteData.ToTeam(team);
            case "54" when Read<VipRoomInviteResponse>(message) is { Result: GameHall.OperateResult.Success } room && room.inviteIdx == me:
                return InviteData.ToHosted(room);
            default:
                return null;
        }
    }

    static T Read<T>(byte[] message)
    {
        using var stream = new MemoryStream(message);
        return ProtoBuf.Serializer.Deserialize<T>(stream);
    }
}
