using GameHall;

namespace Vorna;

/// <summary>Hosted tables of the board game.</summary>
public sealed class UIVipRoom : HostedLobby
{
    protected override bool IsBingo => false;

    protected override float UnderTicket => 276;

    protected override float UnderTable => 1078;

    protected override string PanelPath => "Blueprints/UI/Plaza/VipRooms/vipmyroom";

    protected override UIData SearchWindow => UIDataMgr.UIVipSearch;

    protected override UIData HostWindow => UIDataMgr.UIVipCreatRoom;

    /// <summary>The hall chooses a table that suits him.</summary>
    protected override void TakeSeat() => HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Join, new VipRoomRequestData(), false);

    protected override void WriteInvitation(VipRoomData own) =>
        ChatMsgManager.Inst.SendMessageVipInvite(own.Roomid, (int)own.gameType, (int)GameID.LUDO, VipMyRoom.RulesOf(own));
}
