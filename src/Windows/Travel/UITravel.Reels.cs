using System.Globalization;
using System.Numerics;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

// The reels, their button, and how much a spin costs and brings.
public sealed partial class UITravel
{
    const float SlotSize = 176, SlotPadding = 60, SlotContentSize = 648, TopRateTime = 0.7f;
    const int SlotsAhead = 8;
    const string TopRateEffect = "Blueprints/Vfx/Travel/TopRate";

    /// <summary>From one sign of a reel to the next.</summary>
    public const float SlotLineH = SlotSize + SlotPadding;

    /// <summary>So many signs above the place at which a strip stands lies the one in the middle row.</summary>
    public const int SlotPerStopNum = 2;

    public const float CheckSlotLoadDeltaTime = 0.1f;

    [Bind("Layout/SlotMachine/reels")] readonly Node reels = null!;
    [Bind("Layout/SlotMachine/opMachineMask")] readonly Node opMachineMask = null!;
    [Bind("Layout/SlotMachine/topMachineMask")] readonly Node topMachineMask = null!;
    [Bind("GameMask/DisableAllMask")] readonly Node disableAllMask = null!;
    [Bind("GameMask/AutoTurnSlotMask")] readonly Button btnAutoTurnSlotMask = null!;
    [Bind("Layout/SlotMachine/btn_spin")] readonly Button btnSlot = null!;
    [Bind("Layout/SlotMachine/btn_spin/faces")] readonly Animator slotAnimator = null!;
    [Bind("Layout/SlotMachine/btn_spin/faces/node_turn")] readonly Node nodeTurn = null!;
    [Bind("Layout/SlotMachine/btn_rate")] readonly Button btnRate = null!;
    [Bind("Layout/SlotMachine/btn_rate/txt_rate")] readonly Text txtRate = null!;
    [Bind("Layout/SlotMachine/btn_rate/vfx")] readonly Node newRateVfx = null!;
    [Bind("Layout/SlotMachine/node_deree_toast")] readonly Animator rateToast = null!;
    [Bind("Layout/SlotMachine/node_deree_toast/style_1/Text")] readonly Text txtToast1 = null!;
    [Bind("Layout/SlotMachine/node_deree_toast/style_2/Text")] readonly Text txtToast2 = null!;
    [Bind("Layout/SlotMachine/rate_bubble")] readonly RateBubbleTip rateBubble = null!;
    [Bind("Layout/SlotMachine/newbie")] readonly NewbieClickReminder newbieReminder = null!;
    [Bind("Layout/TopCollider")] readonly Button topCollider = null!;

    public SlotLineInfo[] nodeLines { get; private set; } = [];

    /// <summary>What the next spins should bring, on a server that lets itself be asked.</summary>
    public List<SlotMachineItemType> WantedItems { get; } = [];

    void InitReels()
    {
        nodeLines = [.. reels.Children.Select(static frame => new SlotLineInfo(frame))];
        Bind(btnAutoTurnSlotMask, () => travelController.SetStopLoopSlotNext());
        Bind(btnRate, OnClickRate);
        Bind(topCollider, TouchTopCollider);
        // Without its words the catcher of taps would only cost one.
        rateBubble.Finished = () => topCollider.Node.SetActive(false);
        var touch = EventTriggerListener.Get(btnSlot.Node);
        touch.onDown = _ => OnPointSlotDown();
        touch.onRealUp = _ => OnPointSlotUp();
        touch.onClick = _ => OnSlotStartClick();
    }

    List<SlotMachineItemConfig> RowOf(int reel) => Data.SlotMachine.RowConfigs!.ElementAtOrDefault(reel)?.slotMachineItemConfigs ?? [];

    bool HasRows => Data.SlotMachine.RowConfigs is { Count: >= SlotLineInfo.Count };

    /// <summary>What stands at a place of a reel's own order.</summary>
    public SlotMachineItemType SignOf(int reel, int stop) => HasRows ? RowOf(reel).ElementAtOrDefault(stop)?.slotMachineItemType ?? SlotMachineItemType.Crystal : SlotMachineItemType.Crystal;

    public void RefreshMachineConfig(List<SlotMachineRowConfig>? _) => UpdateSlot(false);

    void ShowContest(TravelFunActivity? activity)
    {
        foreach (var slot in nodeLines.SelectMany(static line => line.slots))
            slot.OnActivityChanged(activity);
    }

    /// <param name="blurred">The reels run.</param>
    public void UpdateSlot(bool blurred)
    {
        LoadSlots(blurred);
        UnloadSlots();
    }

    void LoadSlots(bool blurred)
    {
        if (!HasRows)
            return;
        foreach (var (reel, line) in nodeLines.Index())
        {
            var (row, passed) = (RowOf(reel), (int)MathF.Ceiling(MathF.Abs(line.Y) / SlotLineH));
            while (row.Count > 0 && line.loadIndex < passed + SlotsAhead)
                Place(line, row, blurred);
        }
    }

    void Place(SlotLineInfo line, List<SlotMachineItemConfig> row, bool blurred)
    {
        line.configIdx = (line.configIdx + 1) % row.Count;
        if (row[line.configIdx].slotMachineItemType == SlotMachineItemType.ActivityProps && !travelController.IsNeedShowActivityProp)
            line.configIdx = (line.configIdx + 1) % row.Count;
        var (index, sign) = (line.loadIndex++, row[line.configIdx].slotMachineItemType);
        var slot = line.Take();
        slot.Node.AnchoredPosition = new Vector2(0, SlotSize + index * SlotLineH - SlotContentSize);
        slot.Index = index;
        slot.UpdateIcon(sign, blurred, false);
        line.loadTypes[index] = sign;
        line.slots.Add(slot);
    }

    void UnloadSlots()
    {
        foreach (var line in nodeLines)
            for (var i = line.slots.Count - 1; i >= 0; i--)
                if (line.slots[i].Node.AnchoredPosition.Y + line.Y < -2 * SlotContentSize)
                    line.RemoveAt(i);
    }

    /// <summary>Puts the reels to rest at places of their own order. The first sign of a reel is shown as its last.</summary>
    public void RefreshMachine(int[]? results)
    {
        results ??= new int[SlotLineInfo.Count];
        travelController.SetSlotResults(results);
        if (!HasRows)
            return;
        foreach (var (reel, line) in nodeLines.Index())
        {
            var stop = results.ElementAtOrDefault(reel);
            line.Clear();
            line.Rest();
            line.Y = SlotLineH * (1 - (stop == 0 ? RowOf(reel).Count : stop));
        }
        UpdateSlot(false);
    }

    public void SlotUpdateBySpeed()
    {
        foreach (var line in nodeLines)
            if (line.speed != 0)
                line.Move(Clock.FrameTime);
    }

    // What can be touched

    /// <summary>A raid is shown.</summary>
    public void ActiveMachineMask(bool active) => topMachineMask.SetActive(active);

    /// <summary>The server has not told yet what the player has.</summary>
    public void ActiveOpMachineMask(bool active) => opMachineMask.SetActive(active);

    public void ActiveDisableAllMask(bool active) => disableAllMask.SetActive(active);

    /// <summary>Lies over the button while the reels turn by themselves: a tap ends that.</summary>
    public void ActiveAutoTurnSlotMask(bool active) => btnAutoTurnSlotMask.Node.SetActive(active);

    public void ShowNodeTurn(bool active) => nodeTurn.SetActive(active && CanHold);

    static bool CanHold => Tutorial.IsTutorialFinish(TutorialEnum.TravelLongPress);

    public void EnableSlotButton(bool flag)
    {
        btnSlot.GetComponent<Image>()!.Touchable = flag;
        btnRate.Interactable = flag;
    }

    public void LockSlotBtn(bool locked)
    {
        if (travelController.slotAutoStateMachine.GetCurrentState() is SlotAutoClosedState or null)
        {
            btnSlot.GetComponent<Image>()!.Touchable = !locked;
            if (locked)
                newbieReminder.PauseRemind();
            else
                newbieReminder.PlayRemind();
        }
        btnRate.Interactable = !locked;
    }

    public void PlayRemind() => newbieReminder.PlayRemind();

    public void PressSlotBtn(bool flag)
    {
        slotAnimator.SetBool("Pressed", flag);
        if (!flag)
            slotAnimator.SetBool("Click", false);
    }

    public Node SlotButton => btnSlot.Node;

    public Vector2 GetSlotButtonPos => SlotButton.LocalToWorld(SlotButton.Rect.Centre);

    // The button

    void OnPointSlotDown()
    {
        slotAnimator.SetBool("Click", true);
        MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_SLOT_CLICK);
    }

    void OnPointSlotUp() => PressSlotBtn(false);

    void OnSlotStartClick()
    {
        _ = travelController.StartSlot(false);
        OnPointSlotUp();
    }

    /// <summary>Whoever has seen that holding the button goes on by itself may do so.</summary>
    public void SyncCanLongPress()
    {
        var touch = EventTriggerListener.Get(btnSlot.Node);
        var can = CanHold;
        if (can && !touch.HasRegisterLongClick())
            touch.RegisterLongClick(_ => OnSlotLongPress());
        else if (!can)
            touch.UnregisterLongClick();
    }

    void OnSlotLongPress()
    {
        if (Data.IsCompleteBeginner && travelController.slotAutoStateMachine.GetCurrentState() is SlotAutoClosedState closed)
        {
            closed.GoAuto();
            TravelSellingPoints.ClickLongStart();
        }
        MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_SLOT_PRESS);
    }

    /// <summary>The spin under way is the last that began by itself.</summary>
    public void StopLoopSlotNext()
    {
        if (travelController.slotAutoStateMachine.GetCurrentState() is SlotAutoState or SlotAutoPauseState)
            travelController.SetStopLoopSlotNext();
    }

    public void StopLoopSlotDirect()
    {
        switch (travelController.slotAutoStateMachine.GetCurrentState())
        {
            case SlotAutoState turning:
                turning.GoClosed();
                break;
            case SlotAutoPauseState paused:
                paused.GoClosed();
                break;
            case SlotAutoDisableState held:
                held.GoClosed();
                break;
            case SlotAutoNextCloseState ending:
                ending.SetClosed();
                break;
        }
    }

    // The rate

    /// <param name="showTop">With some glitter when it is the highest.</param>
    public void UpdateSlotRate(int rate, bool showTop)
    {
        var shown = Data.IsCompleteBeginner ? rate : 1;
        txtRate.Content = TravelPart.Times(shown);
        txtCost.Content = (shown * Math.Max(1, Data.basePower)).ToString(CultureInfo.InvariantCulture);
        var isMore = Data.IsCompleteBeginner && shown < Data.LocalTopRate;
        newRateVfx.SetActive(isMore);
        if (!isMore && showTop)
            VFXController.Trigger(btnRate.Node, new VFXConfig { res = TopRateEffect, Duration = TopRateTime }, this);
    }

    void OnClickRate()
    {
        if (Data.IsCompleteBeginner)
            travelController.SwitchRate();
    }

    public void SwitchRate(int rate, bool isTop)
    {
        UpdateSlotRate(rate, true);
        txtToast1.Content = txtToast2.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("travel_slot_rate_change"), rate);
        rateToast.SetTrigger(isTop ? "Toast2" : "Toast1");
        MusicManager.Inst.PlaySoundClip(rate == 1 ? SoundDefine.TRAVEL_RATE_DOWN : SoundDefine.TRAVEL_RATE_UP);
    }

    void OnNewSlotRateUnlock(int rate)
    {
        UpdateSlotRate(Data.CurrentRate, false);
        if (TimeHelper.IsToday(Data.DailyTopSlotRateRemind.Value))
            return;
        Data.DailyTopSlotRateRemind.Value = TimeHelper.ServerSeconds;
        SlotRateTip(rate, false);
    }

    public void SlotRateTip(int rate, bool unlocked)
    {
        if (!Data.IsCompleteBeginner)
            return;
        topCollider.Node.SetActive(true);
        newRateVfx.SetActive(true);
        rateBubble.Load(rate, TextFormat.Fill(LocalizationManager.GetLocalizationData("travel_rate_unlock"), rate));
    }

    void TouchTopCollider() => rateBubble.Finish();
}
