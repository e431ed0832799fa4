using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A hosted table as others see it: its stake and rules, who sits there, and the way to watch its game.</summary>
public sealed class UIVipRoomItem : HostedRow
{
    [Bind("top/bet")] readonly Text m_bet = null!;
    [Bind("kind/mode")] readonly Text m_mode = null!;
    [Bind("prize/rank")] readonly Text m_winmony = null!;
    [Bind("prize")] readonly Node prize = null!;
    [Bind("player")] readonly Node player = null!;
    [Bind("player/vs")] readonly Node m_vs = null!;
    [Bind("rules/block")] readonly HostedRule _blockImage = null!;
    [Bind("rules/undo")] readonly HostedRule _undoImage = null!;
    [Bind("spectator")] readonly Node m_spectator = null!;
    [Bind("spectator/watch")] readonly Button m_watchBtn = null!;
    [Bind("spectator/number")] readonly Text m_watchnumber = null!;
    [Bind("nospectator")] readonly Node m_nospectator = null!;

    UIVipRoomPlayerItem[] players = [];

    protected override void OnCreated()
    {
        players = HostedTable.SeatsIn(player);
        m_watchBtn.onClick.Add(OnWatchBtnDown);
    }

    protected override void Show(VipRoomData info)
    {
        var isRunning = info.roomStatus == RoomStatus.Running;
        var canWatch = isRunning && info.Visibility == 0 && !HostedTable.IsAt(info, PlayerData.Inst.id);
        _blockImage.Show(info.Block);
        _undoImage.Show(info.Undo);
        m_spectator.SetActive(canWatch);
        m_nospectator.SetActive(isRunning && !canWatch);
        m_watchnumber.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("hosted_watching"), info.watcherNum.ToString(CultureInfo.InvariantCulture));
        m_bet.Content = RollingMoney.Write(info.gamePay);
        m_mode.Content = HostedTable.ModeOf(info);
        var first = HostedTable.FirstPrizeOf(info);
        prize.SetActive(first > 0);
        m_winmony.Content = RollingMoney.Write(first);
        m_vs.SetActive(HostedTable.IsForTeams(info));
        HostedTable.ShowSeats(players, info, isOwn: false);
    }

    void OnWatchBtnDown()
    {
        RevertManager.Inst.RevertJumpParameter();
        var table = m_roomData;
        void Watch() => MatchLogic.Inst.SendWatchGameRequest(Common.WatchGameType.VipRoom, table.createIdx, table.Roomid);
        if (HallData.Inst.myVipRoomInfo is not { } seated)
            Watch();
        else
            UIManager.Inst.ShowUISpecifySelect(SelectType.NORMAL, ReturnType.Return, HostedTable.ClosesWithoutHim(seated) ? "viproom_host" : "viproom2", () =>
            {
                if (HallData.Inst.myVipRoomInfo is not { } own)
                {
                    Watch();
                    return;
                }
                if (!MatchLogic.IsHallThere())
                    return;
                HallData.Inst.m_leaveVipRoomAct = Watch;
                HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Leave, new VipRoomRequestData { roomid = own.Roomid }, false);
            }, null, "confirm", "cancel", "gotit");
    }
}
