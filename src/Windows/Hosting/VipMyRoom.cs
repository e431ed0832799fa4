using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>The own hosted table of the board game.</summary>
public sealed class VipMyRoom : HostedPanel
{
    [Bind("node/top/mode")] readonly Text mode = null!;
    [Bind] readonly Button btnReward = null!;
    [Bind] readonly Button _undoblockRuleBtn = null!;
    [Bind("_undoblockRuleBtn/block")] readonly HostedRule _blockImage = null!;
    [Bind("_undoblockRuleBtn/undo")] readonly HostedRule _undoImage = null!;
    [Bind("node/player")] readonly Node player = null!;
    [Bind("node/player/vs")] readonly Node vs = null!;
    [Bind("node")] readonly VipRoomDropInfo dropInfo = null!;

    UIVipRoomPlayerItem[] players = [];

    /// <summary>Which rules hold, as an invitation says it.</summary>
    public static string RulesOf(VipRoomData table) => string.Create(CultureInfo.InvariantCulture, $"{table.Undo}|{table.Block}");

    protected override bool IsBingo => false;

    protected override bool HasStart => !HostedTable.IsForTeams(roomInfo) && roomInfo.maxPlayerNum > 2;

    protected override bool CanStart => roomInfo.Players.Count > 1;

    protected override long FirstPrize => HostedTable.FirstPrizeOf(roomInfo);

    protected override void OnCreated()
    {
        base.OnCreated();
        players = HostedTable.SeatsIn(player);
        btnReward.onClick.Add(OnRewardDown);
        _undoblockRuleBtn.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp,
            new H5RuleInfo(H5RuleType.VIPRoomUndoBlock) { ParamsDict = { ["mode"] = ((int)roomInfo.gameType).ToString(CultureInfo.InvariantCulture) } }));
    }

    protected override void Show(VipRoomData info)
    {
        vs.SetActive(HostedTable.IsForTeams(info));
        _blockImage.Show(info.Block);
        _undoImage.Show(info.Undo);
        mode.Content = HostedTable.ModeOf(info);
        HostedTable.ShowSeats(players, info, isOwn: true);
    }

    protected override HostedSeat? SeatOf(int idx) => Array.Find(players, seat => seat.PlayerId == idx);

    void OnRewardDown()
    {
        if (dropInfo.IsShown)
            dropInfo.Hide();
        else
            dropInfo.Show(roomInfo.gameType, roomInfo.gamePay, HostedTable.IsForTeams(roomInfo) ? 2 : roomInfo.maxPlayerNum);
    }
}
