namespace Vorna;

/// <summary>A seat at a hosted table of the board game.</summary>
public sealed class UIVipRoomPlayerItem : HostedSeat
{
    protected override bool IsBingo => false;

    protected override bool CanChange => HostedTable.IsForTeams(room);

    protected override string Rules => VipMyRoom.RulesOf(room);

    protected override void SitDown()
    {
        if (!PlayerData.Inst.CostMoney(MoneyType.GOLD, room.gamePay))
            return;
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIInvite);
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Join,
            new VipRoomRequestData { roomid = room.createIdx, gamepay = room.gamePay, stool = HostedTable.IsForTeams(room) ? m_seatIndex : -1 }, false);
    }
}
