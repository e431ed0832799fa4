using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>Hosted rounds of bingo.</summary>
public sealed class UIVipBingoRoom : HostedLobby
{
    /// <summary>Begun rounds take the player along within this time.</summary>
    const float Start = 10;

    /// <summary>Nothing can be touched while the own round begins.</summary>
    [Bind] readonly Node m_mask = null!;

    protected override bool IsBingo => true;

    protected override float UnderTicket => 287;

    protected override float UnderTable => 1356;

    protected override string PanelPath => "Blueprints/UI/Plaza/VipRooms/vipmybingoroom";

    protected override UIData SearchWindow => UIDataMgr.UIVipBingoSearch;

    protected override UIData HostWindow => UIDataMgr.UIVipBingoCreatRoom;

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        // The round has begun, and its socket can't be reached: he is back here, and not behind a cover.
        Hear(EventManager.Inst.OnGatewayConnectError, () =>
        {
            UIManager.Inst.HideBigLoading();
            Uncover();
            AskForList();
        });
        Hear(EventManager.Inst.OnBingoVipRoomStart, OnBingoVipGameStart);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Uncover();
    }

    /// <summary>Somebody can leave in the moment in which the host begins. Then he is told his table anew, and goes on there.</summary>
    protected override void OnOwnTable(VipRoomData? own)
    {
        Uncover();
        base.OnOwnTable(own);
    }

    void OnBingoVipGameStart()
    {
        m_mask.SetActive(true);
        After(Start, Uncover);
    }

    void Uncover()
    {
        CancelScheduled(nameof(Uncover));
        m_mask.SetActive(false);
    }

    protected override void TakeSeat()
    {
        if (IsEmpty)
            UIManager.Inst.ToastSocketError(ErrorCode.ViproomJoinFailNoRoom);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIVipBingoQuickJoinRoom);
    }

    protected override void WriteInvitation(VipRoomData own) => ChatMsgManager.Inst.SendMessageVipInvite(own.Roomid, own.Degree, (int)GameID.BINGO, "0|0");
}
