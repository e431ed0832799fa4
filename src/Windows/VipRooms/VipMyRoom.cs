using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>The hosted table at which the player waits: its number for his friends, who is there, and the host's start button.</summary>
public sealed class VipMyRoom : Component
{
    const int cutDownTime = 10;

    [Bind("node/top/bet")] readonly Text bet = null!;
    [Bind("node/top/mode")] readonly Text mode = null!;
    [Bind("btnReward/rank")] readonly Text rank = null!;
    [Bind] readonly Button btnReward = null!;
    [Bind("roomID/roomid")] readonly Text roomid = null!;
    [Bind("roomID/copy")] readonly Button copy = null!;
    [Bind] readonly Button _undoblockRuleBtn = null!;
    [Bind("_undoblockRuleBtn/block")] readonly HostedRule _blockImage = null!;
    [Bind("_undoblockRuleBtn/undo")] readonly HostedRule _undoImage = null!;
    [Bind("node/player")] readonly Node player = null!;
    [Bind("node/player/vs")] readonly Node vs = null!;
    [Bind] readonly Button leave = null!;
    [Bind] readonly Button start = null!;
    [Bind("wait")] readonly Node readStart = null!;
    [Bind("wait/time")] readonly Text time = null!;
    [Bind("node")] readonly VipRoomDropInfo dropInfo = null!;

    UIVipRoomPlayerItem[] players = [];
    VipRoomData roomInfo = new();
    long targetTime;
    bool isVisitorCutDown;

    /// <summary>Which rules hold, as an invitation says it.</summary>
    public static string RulesOf(VipRoomData table) => string.Create(CultureInfo.InvariantCulture, $"{table.Undo}|{table.Block}");

    protected override void OnCreated()
    {
        players = HostedTable.SeatsIn(player);
        copy.onClick.Add(() => UIPrivateMatching.Copy(Number));
        leave.onClick.Add(AskToLeave);
        start.onClick.Add(OnStartDown);
        btnReward.onClick.Add(OnRewardDown);
        _undoblockRuleBtn.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp,
            new H5RuleInfo(H5RuleType.VIPRoomUndoBlock) { ParamsDict = { ["mode"] = ((int)roomInfo.gameType).ToString(CultureInfo.InvariantCulture) } }));
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        StopCountdown();
    }

    string Number => (roomInfo.Players.Find(seat => seat.Player?.playerShowInfo?.Idx == roomInfo.createIdx)?.Player?.playerShowInfo?.prettyId is > 0 and var number ? number : roomInfo.createIdx)
        .ToString(CultureInfo.InvariantCulture);

    public void SetInfo(VipRoomData info, bool allIsReady)
    {
        roomInfo = info;
        var (isOwner, isForTeams) = (info.createIdx == PlayerData.Inst.id, HostedTable.IsForTeams(info));
        var canStart = allIsReady && info.Players.Count == info.maxPlayerNum;
        vs.SetActive(isForTeams);
        _blockImage.Show(info.Block);
        _undoImage.Show(info.Undo);
        bet.Content = RollingMoney.Write(info.gamePay);
        mode.Content = HostedTable.ModeOf(info);
        rank.Content = RollingMoney.Write(HostedTable.FirstPrizeOf(info));
        roomid.Content = Number;
        HostedTable.ShowSeats(players, info, isOwn: true);

        // A full table begins by itself, and one for two has no other way.
        var hasButton = isOwner && !canStart && !isForTeams && info.maxPlayerNum > 2;
        start.Node.SetActive(hasButton);
        start.Interactable = allIsReady && info.Players.Count > 1;
        readStart.SetActive(!hasButton);
        if (!canStart)
        {
            StopCountdown();
            HallData.Inst.StartVipGame = false;
            time.Content = LocalizationManager.GetLocalizationData("hosted_begins_full");
        }
        else if (!isVisitorCutDown)
            StartCountdown();
    }

    void StartCountdown()
    {
        targetTime = TimeHelper.ServerSeconds + cutDownTime;
        isVisitorCutDown = HallData.Inst.StartVipGame = true;
        Every(0, 1, CountDown);
    }

    void CountDown()
    {
        var left = targetTime - TimeHelper.ServerSeconds;
        if (left >= 0)
            time.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("hosted_begins_in"), left);
        else
        {
            StopCountdown();
            HallData.Inst.StartVipGame = false;
        }
    }

    void StopCountdown()
    {
        CancelScheduled(nameof(CountDown));
        isVisitorCutDown = false;
    }

    /// <param name="phrase">The key of a text, or what somebody says.</param>
    public void ShowChatMsg(string phrase, int idx) => Array.Find(players, seat => seat.PlayerId == idx)
        ?.ShowChatMsg(HostedPhrases.All.Contains(phrase) ? LocalizationManager.GetLocalizationData(phrase) : phrase);

    void AskToLeave() => AskToLeave(null);

    public static void AskToLeave(Action? left)
    {
        if (HallData.Inst.myVipRoomInfo is not { } own)
            return;
        UIManager.Inst.ShowUISpecifySelect(SelectType.NORMAL, ReturnType.Return, "viproom3", () =>
        {
            left?.Invoke();
            HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Leave, new VipRoomRequestData { roomid = own.Roomid }, false);
        }, null, "table_leave", "stay", "gotit");
    }

    void OnStartDown()
    {
        start.Interactable = false;
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Start, new VipRoomRequestData { roomid = roomInfo.Roomid }, false);
    }

    void OnRewardDown()
    {
        if (dropInfo.IsShown)
            dropInfo.Hide();
        else
            dropInfo.Show(roomInfo.gameType, roomInfo.gamePay, HostedTable.IsForTeams(roomInfo) ? 2 : roomInfo.maxPlayerNum);
    }
}
