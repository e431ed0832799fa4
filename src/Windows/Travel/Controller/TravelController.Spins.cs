/*
 * Takes a spin from the press of the button to the moment its prize has landed. StartSlot moves
 * the idle reel machine to its request; the reply reaches TurnSlotRes, which keeps it and the
 * numbers at which the reels stop. Once the reels stand, Drops reads the kept reply, picks one
 * effect and clears IsDropping, at once or when the effect calls back. TurnSlotRes therefore has
 * to come before Drops. The rest chooses the rate, which multiplies the price of a spin, and
 * decides when the player is reminded of a higher one.
 */
using Common;
using TravelFunGame;

namespace Vorna;

// Spins, from the button to what drops out.
public sealed partial class TravelController
{
    const int Reels = 3, FirstPositions = 7;

    /// <summary>
    /// Holds one item for each kind, filled anew by each Drops that has items; of two items of the
    /// same kind the later one stays.
    /// </summary>
    readonly Dictionary<SlotMachineItemType, ItemInfo> dropHash = [];
    /// <summary>
    /// Null means that no result is there yet, which is what HasSlotResult asks; three zeros
    /// already count as a result.
    /// </summary>
    int[]? _results;
    TurnSlotMachineResponse? _currentSlotRes;
    bool _isSlotConfigLoad, _showNewbieRateTip, _isNextShowTopRate;

    /// <summary>The spin came to nothing.</summary>
    public bool SlotError { get; private set; }

    /// <summary>What the last spin brought is still flying to its place.</summary>
    public bool IsDropping { get; set; }

    /// <summary>Counts the spins, so that what comes late from one of them doesn't end the next.</summary>
    public int DropVersion { get; set; }

    public bool IsLastDropActivityProp { get; set; }

    /// <returns>Whether there was too little energy, and the player is told so.</returns>
    public bool StartSlot(bool isAuto)
    {
        // False covers a refused press as well as a spin that has begun, so a caller can't tell
        // from it that the reels turn.
        if (slotStateMachine.GetCurrentState() is not SlotIdleState idle || pvpState != TravelPvpState.None
            || travelState is not (TravelState.Traveling or TravelState.Arriving) || UIManager.Inst.HasAutoClosePop)
            return false;
        CheckPointController.FinishAll();
        if (!Logic.EnoughToTurnSlot())
        {
            // The reels stay idle here: nothing is requested, and the check points lead the player
            // on.
            CheckPointController.AddToSequence((int)CheckPointGroup.NotEnoughPower);
            CheckPointController.StartSequence();
            return true;
        }
        // TurnSlotRes only ever adds to this flag, so it has to be lowered before each request.
        IsLastDropActivityProp = false;
        idle.GoRequest();
        ShowRateTip();
        // With a rate of 3 and a base power of 10 the spin is reported at a cost of 30.
        var cost = Data.CurrentRate * Data.basePower;
        if (isAuto)
            TravelSellingPoints.LongTurn(cost);
        else
            TravelSellingPoints.ClickTurn(Data.CurrentRate, cost);
        return false;
    }

    void ShowRateTip()
    {
        // Has to run first, as it may raise _isNextShowTopRate, which the next condition reads.
        CheckShowDailyRateTip();
        if ((_showNewbieRateTip || _isNextShowTopRate) && Data.LocalTopRate > 1 && Data.LocalTopRate != Data.CurrentRate)
            uiTravel.Rate.SlotRateTip(Data.LocalTopRate);
        // Both are lowered even if no tip was shown, so a reminder lasts for one spin only.
        _showNewbieRateTip = _isNextShowTopRate = false;
    }

    public void SetSlotError() => SlotError = true;

    public void EmptySlotRes() => (_results, SlotError) = (null, false);

    public bool HasSlotResult => _results != null;

    public void SetSlotResults(int[] result)
    {
        // A result that comes when the reels no longer wait for one is dropped.
        if (slotStateMachine.GetCurrentState() is SlotRequestState)
            _results = result;
    }

    /// <summary>
    /// Gives 0 when there is no result or the index lies outside it.
    /// </summary>
    public int GetSlotResult(int idx) => _results?.ElementAtOrDefault(idx) ?? 0;

    public int[]? GetSlotResults() => _results;

    public void TurnSlotRes(TurnSlotMachineResponse reply)
    {
        if (reply.Result != OperateResult.Success)
        {
            // _results and _currentSlotRes stay as they were; only the flag tells of the failure,
            // until EmptySlotRes lowers it.
            SlotError = true;
            return;
        }
        _currentSlotRes = reply;
        IsLastDropActivityProp |= reply.itemInfoes.Exists(static item => item.slotMachineItemType == SlotMachineItemType.ActivityProps);
        // A reply with fewer than three stops becomes 0, 0, 0, so that each reel finds a number;
        // otherwise the numbers are taken over in their order.
        _results = reply.slotMachineOutputItems.Count < Reels ? new int[Reels] : [.. reply.slotMachineOutputItems.Select(static stop => stop.slotMachineItemNumber)];
        if (reply.itemInfoes.Exists(static item => item.slotMachineItemType == SlotMachineItemType.Strength))
        {
            // Won energy may lift the rate as well as lower it. The return skips OnRefreshEnergy,
            // which would show the new total before the energy effects in Drops can count up to
            // it.
            SyncLocalRate(false);
            return;
        }
        if (Data.CheckDownLocalTopRate(false))
            uiTravel.Rate.UpdateSlotRate(Data.CurrentRate, false);
        uiTravel.Energy.OnRefreshEnergy();
    }

    /// <summary>The last reel stands. One thing at most is shown of what the spin has brought.</summary>
    public void Drops()
    {
        // Done compares this copy with the current number: if an effect began at 4 and DropVersion
        // is 5 by the time it ends, IsDropping is left to the newer spin.
        var version = DropVersion;
        if (_currentSlotRes is not { itemInfoes: { Count: > 0 } items } reply)
        {
            IsDropping = false;
            return;
        }
        dropHash.Clear();
        foreach (var item in items)
        {
            dropHash[item.slotMachineItemType] = item;
            if (item.slotMachineItemType != SlotMachineItemType.ActivityProps)
                continue;
            // Medals are booked and shown here for each such item, beside whatever effect is
            // chosen below.
            Data.UpdateItemNum(item.newNum);
            uiTravel.ActivityGroup.ShowWonMedals();
        }

        // The order below is the rank: crystals, energy with a shield, energy, shield, bomb,
        // mascot. Energy together with a shield means that the shields were full, so that pair
        // must be asked before energy alone.
        var energy = dropHash.GetValueOrDefault(SlotMachineItemType.Strength);
        // The level counts from 1 and the effect from 0, so level 1 plays effect 0.
        if (dropHash.TryGetValue(SlotMachineItemType.Crystal, out var crystals))
            uiTravel.Crystals.ShowCrystalDrop(crystals.itemShowLevel - 1, Done);
        else if (energy != null && dropHash.ContainsKey(SlotMachineItemType.Shield))
            uiTravel.Energy.ShowFullShieldEffect(energy.oldNum, energy.newNum, Done);
        else if (energy != null)
        {
            uiTravel.Energy.ShowEnergyEffect(energy.oldNum, energy.newNum, Done);
            MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_POWER_FLY);
        }
        else if (dropHash.TryGetValue(SlotMachineItemType.Shield, out var shield))
            uiTravel.Shields.ShowShieldEffect(shield.oldNum, shield.newNum, Done);
        else if (dropHash.ContainsKey(SlotMachineItemType.Bomb) && reply.travelSimpleAccountInfo is { } target)
        {
            (pvpState, PvpError) = (TravelPvpState.WaitingBoom, false);
            uiTravel.OtherRoad.Bomb.StartBoomPlayer(target);
            // No effect calls Done here. pvpState is what holds StartSlot back from now on.
            IsDropping = false;
            TutorialController.Inst.StartTutorial(TutorialEnum.TravelAttack);
        }
        else if (dropHash.ContainsKey(SlotMachineItemType.Mascot) && reply.travelSimpleAccountInfo is { } victim)
        {
            MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_THIEF_START);
            (pvpState, PvpError) = (TravelPvpState.WaitingSteal, false);
            uiTravel.Theft.StartSteal(victim);
            IsDropping = false;
            TutorialController.Inst.StartTutorial(TutorialEnum.TravelSteal);
        }
        else
            IsDropping = false;

        void Done()
        {
            if (version == DropVersion)
                IsDropping = false;
        }
    }

    /// <summary>
    /// Energy with an Add of 20 becomes one TravelFunPower reward of 20; null and the kinds not
    /// named here give an empty list.
    /// </summary>
    public static List<CommonReward> ConvertSlotToRewards(ItemInfo? info) => info?.slotMachineItemType switch
    {
        SlotMachineItemType.Strength => [new CommonReward { Type = ItemType.TravelFunPower, Num = info.Add }],
        SlotMachineItemType.Crystal => [new CommonReward { Type = ItemType.TravelFunGold, Num = info.Add }],
        _ => [],
    };

    /// <summary>What is collected for a contest lies on the reels only while it runs.</summary>
    public bool IsNeedShowActivityProp => Data.travelFunActivity.Value is { } activity && Data.currentFunActivityStageConfig.Value != null
        && (IsLastDropActivityProp && slotStateMachine.GetCurrentState() is SlotStopState || TimeHelper.ServerMilliseconds < activity.endTime);

    public void SlotMachineConfigRes(SlotMachineItemConfigResponse news)
    {
        uiTravel.Reels.UpdateSlot(false);
        // Without rows the flag stays down, so a later config can still fill the reels; after the
        // first filling they are not shuffled again.
        if (_isSlotConfigLoad || Data.SlotMachine.RowConfigs == null)
            return;
        _isSlotConfigLoad = true;
        // Three random positions from 0 to 6, as the upper bound is exclusive.
        uiTravel.Reels.RefreshMachine([.. Enumerable.Range(0, Reels).Select(static _ => Random.Shared.Next(FirstPositions))]);
    }

    // Rates

    public void SwitchRate()
    {
        // The rate sets the price, so it can't be switched while a spin is under way or the reels
        // turn by themselves.
        if (slotAutoStateMachine.GetCurrentState() is not SlotAutoClosedState || slotStateMachine.GetCurrentState() is not SlotIdleState)
            return;
        SyncLocalRate(false);
        var (rate, isTop) = Logic.SlotRateIncrease();
        uiTravel.Rate.SwitchRate(rate, isTop);
        // With a top rate of 5, choosing 3 raises the reminder. Going on to 5 doesn't lower it,
        // but ShowRateTip then stays silent because both rates are equal.
        _isNextShowTopRate |= rate != Data.LocalTopRate;
    }

    void SyncLocalRate(bool isForce)
    {
        // The check downwards runs only if the one upwards returned false, and the display is
        // updated only if the second returned true.
        if (!Data.CheckUpLocalTopRate() && Data.CheckDownLocalTopRate(isForce))
            uiTravel.Rate.UpdateSlotRate(Data.CurrentRate, false);
    }

    /// <summary>Whoever stays below what he could use is reminded with the first spin of a day.</summary>
    void CheckShowDailyRateTip()
    {
        if (TimeHelper.IsToday(Data.DailySlotRateCache.Value))
            return;
        // Stamped even when no reminder is due, so the comparison is made once a day.
        Data.DailySlotRateCache.Value = TimeHelper.ServerSeconds;
        _isNextShowTopRate |= Data.CurrentRate < Data.LocalTopRate;
    }

    public void SetNewbieShowRateTip() => _showNewbieRateTip = true;

    // The lesson of the long press

    const int SingleTurnSlotTimes = 3;

    public void RecordAndCheckLongPressTutorial()
    {
        if (!Data.IsCompleteBeginner || TutorialController.Inst.IsTutorialFinish(TutorialEnum.TravelLongPress))
            return;
        // Counts 1, 2, 3 and then stays at 3, so from the third call on the lesson comes up each
        // time until it is finished, unless the other tutorial is open.
        Data.TurnSlotTimeCache.Value = Math.Min(SingleTurnSlotTimes, Data.TurnSlotTimeCache.Value + 1);
        UIManager.Inst.CloseUIForms(UIDataMgr.UITravelLongPressTutorial);
        if (Data.TurnSlotTimeCache.Value >= SingleTurnSlotTimes && !UIManager.Inst.ExistUI(UIDataMgr.UITutorial))
            UIManager.Inst.ShowUIForms(UIDataMgr.UITravelLongPressTutorial);
    }
}
