using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>The hosted table at which the player waits: its number for his friends, who is there, and the host's start button.</summary>
public abstract class HostedPanel : Component
{
    const int cutDownTime = 10;

    [Bind("node/top/bet")] readonly Text bet = null!;
    [Bind("btnReward/rank")] readonly Text rank = null!;
    [Bind("roomID/roomid")] readonly Text roomid = null!;
    [Bind("roomID/copy")] readonly Button copy = null!;
    [Bind] readonly Button leave = null!;
    [Bind] readonly Button start = null!;
    [Bind("wait")] readonly Node readStart = null!;
    [Bind("wait/time")] readonly Text time = null!;

    long targetTime;
    bool isVisitorCutDown;

    protected VipRoomData roomInfo { get; private set; } = new();

    protected bool IsOwner => roomInfo.createIdx == PlayerData.Inst.id;

    protected abstract bool IsBingo { get; }

    /// <summary>Whether its host can begin before it is full.</summary>
    protected abstract bool HasStart { get; }

    protected abstract bool CanStart { get; }

    protected abstract long FirstPrize { get; }

    protected override void OnCreated()
    {
        copy.onClick.Add(OnCopyDown);
        leave.onClick.Add(() => AskToLeave(IsBingo, null));
        start.onClick.Add(OnStartDown);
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
        var hasAll = info.Players.Count == info.maxPlayerNum;
        var isFull = allIsReady && hasAll;
        bet.Content = RollingMoney.Write(info.gamePay);
        rank.Content = RollingMoney.Write(FirstPrize);
        roomid.Content = Number;
        Show(info);

        // A full table begins by itself.
        var hasButton = IsOwner && !isFull && HasStart;
        start.Node.SetActive(hasButton);
        start.Interactable = allIsReady && CanStart;
        readStart.SetActive(!hasButton);
        if (!isFull)
        {
            StopCountdown();
            targetTime = 0;
            HostedTable.SetStarting(IsBingo, false);
            time.Content = LocalizationManager.GetLocalizationData(hasAll ? "hosted_begins_back" : HasStart ? "hosted_host_begins" : "hosted_begins_full");
        }
        else if (!isVisitorCutDown)
            StartCountdown();
    }

    protected abstract void Show(VipRoomData info);

    /// <summary>It has gone on while another page covered it.</summary>
    void StartCountdown()
    {
        if (targetTime < TimeHelper.ServerSeconds)
            targetTime = TimeHelper.ServerSeconds + cutDownTime;
        // There is no seat left for those whom he was choosing there.
        UIManager.Inst.CloseUIForms(UIDataMgr.UIFriendList);
        HostedTable.SetStarting(IsBingo, isVisitorCutDown = true);
        Every(0, 1, CountDown);
    }

    /// <summary>Somebody was away for a moment, and the hall waits its whole time again.</summary>
    public void CountAnew()
    {
        StopCountdown();
        targetTime = 0;
    }

    void CountDown()
    {
        var left = targetTime - TimeHelper.ServerSeconds;
        if (left >= 0)
            time.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("hosted_begins_in"), left);
        else
        {
            StopCountdown();
            HostedTable.SetStarting(IsBingo, false);
        }
    }

    void StopCountdown()
    {
        CancelScheduled(nameof(CountDown));
        isVisitorCutDown = false;
    }

    /// <param name="phrase">The key of a text, or what somebody says.</param>
    public void ShowChatMsg(string phrase, int idx) => SeatOf(idx)?.ShowChatMsg(HostedPhrases.All.Contains(phrase) ? LocalizationManager.GetLocalizationData(phrase) : phrase);

    protected abstract HostedSeat? SeatOf(int player);

    /// <param name="left">Is done before he leaves.</param>
    public static void AskToLeave(bool isBingo, Action? left)
    {
        if (HostedTable.OwnOf(isBingo) is not { } own)
            return;
        UIManager.Inst.ShowUISpecifySelect(SelectType.NORMAL, ReturnType.Return, HostedTable.ClosesWithoutHim(own) ? "viproom_host" : "viproom3", () =>
        {
            left?.Invoke();
            HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Leave, new VipRoomRequestData { roomid = own.Roomid }, isBingo);
        }, null, "table_leave", "stay", "gotit");
    }

    /// <summary>Whoever is sent the number finds a seat.</summary>
    void OnCopyDown()
    {
        UIPrivateMatching.Copy(Number);
        HallNet.Inst.KeepSeats();
    }

    void OnStartDown()
    {
        start.Interactable = false;
        if (IsBingo)
            EventManager.Inst.OnBingoVipRoomStart.Invoke();
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Start, new VipRoomRequestData { roomid = roomInfo.Roomid }, IsBingo);
    }
}
