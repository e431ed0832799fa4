using Vorna;
using Vorna.Engine;
using Web;
using Xclient;

namespace ChatRoom;

// Board games that the room watches, and gifts for those who play them.
public sealed partial class RoomLogic
{
    /// <summary>Each choice of games says all that is chosen: when one fails, it takes back nothing while a later one is on its way.</summary>
    int choices;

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

    /// <param name="ended">It was done or refused, or nobody knows.</param>
    public void RequestGameLiveCmd(GameLiveCMD cmd, long gameid, long toid, Action? ended = null) =>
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
        }).Finally(ended);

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
        var (setting, number) = (RebroadcastLogic.Inst.LogicData.setting, ++choices);
        Ask<ReqGameLiveSetting, RespGameLiveSetting>(RoomApiProtocal.game_live_setting, request).Then(reply => setting.Value = reply).Catch(_ =>
        {
            if (number == choices)
                setting.ForceUpdate();
        });
    }

    public static void RequestSearchGameLive(Component asker, long id) =>
        Ask<ReqSearchGameLive, RespSearchGameLive>(asker, RoomApiProtocal.search_game_live, new ReqSearchGameLive { PrettyId = id }, static reply =>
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

    /// <param name="ended">It was taken or refused, or nobody knows.</param>
    public static void LiveSendGift(ReqLiveSendGift req, Action<RespLiveSendGift>? success, Action? ended = null) =>
        AskForAnywhere<ReqLiveSendGift, RespLiveSendGift>(RoomApiProtocal.live_send_gift, req).Then(reply =>
        {
            RoomGiftLogic.Inst.LogicData.CommonRecord(req.GiftId);
            success?.Invoke(reply);
        }).Finally(ended);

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
        AskForAnywhere<ReqLiveGetGiftRoomDetail, RespLiveGetGiftRoomDetail>(RoomApiProtocal.live_getgift_detail, new ReqLiveGetGiftRoomDetail { GameId = game_id, RoomId = room_id })
            .Then(reply => success?.Invoke(reply)).Catch(refusal => fail?.Invoke(CodeOf(refusal)));
}
