using System.Collections;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace SlotMachine;

/// <summary>The reels. What they stop at comes from the server; only what passes by is drawn here.</summary>
public sealed class SlotMachineReels : SlotMachinePart
{
    public const float SlotLineH = 184;

    const int VisibleSlots = 3, SlotsAhead = 6;
    const float LowestSlot = -1084, FallAcceleration = -1500, PauseStep = 0.1f, BreakTime = 0.25f;

    [Bind("reels")] readonly Node rtLines = null!;

    public SlotMachineLineInfo[] NodeLines => field ??= [.. rtLines.Children.Select(static frame => new SlotMachineLineInfo(frame))];

    SlotMachineEffects Effects => field ??= GetComponent<SlotMachineEffects>()!;

    public void SlotUpdateBySpeed()
    {
        foreach (var line in NodeLines)
            if (line.Speed != 0)
                line.Y += Clock.FrameTime * line.Speed;
    }

    public void UpdateSlot()
    {
        LoadSlots();
        UnloadSlots();
    }

    /// <summary>Makes the signs that will come into view from above.</summary>
    public void LoadSlots()
    {
        foreach (var line in NodeLines)
        {
            var passed = (int)MathF.Ceiling(MathF.Abs(line.Y / SlotLineH));
            while (line.LoadIndex < passed + SlotsAhead)
                Place(line, line.LoadIndex++).UpdateIcon(Data.GenRandomItem(), !line.IsAnimation);
        }
    }

    /// <summary>Takes away those that lie far below.</summary>
    public void UnloadSlots()
    {
        foreach (var line in NodeLines)
            for (var place = line.Slots.Count - 1; place >= 0; place--)
                if (line.Slots[place].Node.AnchoredPosition.Y + line.Y < LowestSlot)
                    line.RemoveAt(place);
    }

    static SlotMachineItemWidget Place(SlotMachineLineInfo line, int index)
    {
        var slot = line.Add();
        slot.Index = index;
        slot.MoveToPosition(new(0, (index - VisibleSlots + 1) * SlotLineH));
        return slot;
    }

    /// <summary>Puts a result on the reels as they rest.</summary>
    public void RefreshSlotShow(ISlotMachineResultEffectShow result)
    {
        if (result.GetReels().Count < SlotLines.Reels)
            result = Data.GetDefaultReels();
        foreach (var (line, column) in NodeLines.Zip(result.GetReels()))
        {
            if (column.Rows.Count < VisibleSlots)
                return;
            Rest(line, row => (column.Rows[row].Name, column.Rows[row].scatter2Multi));
        }
        UpdateSlot();
    }

    /// <param name="symbols">Reel after reel, each from below.</param>
    public void RefreshSlotShow(IReadOnlyList<SlotSymbol> symbols)
    {
        foreach (var (reel, line) in NodeLines.Index())
            Rest(line, row => (symbols[reel * VisibleSlots + VisibleSlots - 1 - row], -1));
        UpdateSlot();
    }

    static void Rest(SlotMachineLineInfo line, Func<int, (SlotSymbol Symbol, int Rate)> signOf)
    {
        line.Clear();
        line.BeginSpin();
        line.Y = 0;
        for (var index = 0; index < VisibleSlots; index++)
        {
            var (symbol, rate) = signOf(VisibleSlots - 1 - index);
            Place(line, index).UpdateIcon(symbol, blur: false, rate: rate);
        }
        line.LoadIndex = VisibleSlots;
    }

    // Low signs break before free spins begin, and better ones fall into their places

    public IEnumerator CoFilterSymbols()
    {
        if (Array.Exists(NodeLines, static line => line.TargetIndex == 0 || line.Slots.Count == 0 || line.Slots[0].Index > line.TargetIndex))
            yield break;
        var falling = new List<SlotMachineItemWidget>();
        var symbols = new List<SlotSymbol>();
        UpdateSlot();
        foreach (var (reel, line) in NodeLines.Index())
            Filter(reel, line, falling, symbols);
        Effects.HideAllCellBrokenSoon();
        // What breaks makes room first.
        yield return Yielders.WaitForSeconds(BreakTime);
        for (var time = 0f; falling.Exists(static slot => !slot.AniFinish);)
        {
            if (Data.IsPauseSlotPopup)
            {
                yield return Yielders.WaitForSeconds(PauseStep);
                continue;
            }
            time += Clock.FrameTime;
            foreach (var slot in falling)
                Fall(slot, FallAcceleration * time * time);
            yield return null;
        }
        RefreshSlotShow(symbols);
    }

    void Filter(int reel, SlotMachineLineInfo line, List<SlotMachineItemWidget> falling, List<SlotSymbol> symbols)
    {
        var lowest = line.TargetIndex - line.Slots[0].Index - 1;
        var gaps = 0;
        for (var place = 0; place < VisibleSlots + gaps; place++)
        {
            var slot = line.Slots[lowest + place];
            var isLow = SlotMachineDefine.SymbolFilter.Contains(slot.GetSymbol);
            if (isLow && place < VisibleSlots)
            {
                Effects.ShowCellBroken(slot.GetSymbol, reel, VisibleSlots - 1 - place);
                slot.SetEmpty();
                gaps++;
                continue;
            }
            if (place >= VisibleSlots)
                slot.UpdateIcon(isLow ? SlotMachineData.GetSymbolWithoutLimit() : slot.GetSymbol, blur: false);
            symbols.Add(slot.GetSymbol);
            if (gaps == 0)
                continue;
            slot.SetMoveTargetPosition(gaps * SlotLineH);
            falling.Add(slot);
        }
    }

    static void Fall(SlotMachineItemWidget slot, float way)
    {
        if (slot.AniFinish)
            return;
        var place = slot.OriginPos with { Y = slot.OriginPos.Y + way };
        if (place.Y <= slot.MoveTargetPos.Y)
        {
            place = slot.MoveTargetPos;
            slot.SetFinished();
        }
        slot.MoveToPosition(place);
    }

    public void Clear()
    {
        foreach (var line in NodeLines)
            line.Clear();
    }
}
