using GameHall;

namespace Vorna;

/// <summary>Hosted rounds of bingo.</summary>
public sealed class UIVipBingoRoom : HostedLobby
{
    protected override bool IsBingo => true;

    protected override float UnderTable => 1386;

    protected override string PanelPath => "Blueprints/UI/Plaza/VipRooms/vipmybingoroom";

    protected override UIData SearchWindow => UIDataMgr.UIVipBingoSearch;

    protected override UIData HostWindow => UIDataMgr.UIVipBingoCreatRoom;

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        // The round has begun, and its socket can't be reached: he is back here, and not behind a cover.
        Hear(EventManager.Inst.OnGatewayConnectError, UIManager.Inst.HideBigLoading);
    }

    protected override void TakeSeat()
    {
        if (HallData.Inst.vipBingoRoomListInfo.Count == 0)
            UIManager.Inst.ToastSocketError(ErrorCode.ViproomJoinFailNoRoom);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIVipBingoQuickJoinRoom);
    }

    protected override void WriteInvitation(VipRoomData own) => ChatMsgManager.Inst.SendMessageVipInvite(own.Roomid, own.Degree, (int)GameID.BINGO, "0|0");
}
