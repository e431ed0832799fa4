using System.Numerics;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The three reels. Only those signs of them are there that can be seen soon.</summary>
public sealed class TravelReels : TravelPart
{
    const float SlotSize = 176, SlotPadding = 60, SlotContentSize = 648;
    const int SlotsAhead = 8;

    /// <summary>From one sign of a reel to the next.</summary>
    public const float SlotLineH = SlotSize + SlotPadding;

    /// <summary>So many signs above the place at which a strip stands lies the one in the middle row.</summary>
    public const int SlotPerStopNum = 2;

    public SlotLineInfo[] nodeLines => field ??= [.. Node.Children.Select(static frame => new SlotLineInfo(frame))];

    static bool HasRows => Data.SlotMachine.RowConfigs is { Count: >= SlotLineInfo.Count };

    protected override void OnEnabled() => Hear(Data.travelFunActivity, ShowContest);

    static List<SlotMachineItemConfig> RowOf(int reel) => Data.SlotMachine.RowConfigs!.ElementAtOrDefault(reel)?.slotMachineItemConfigs ?? [];

    /// <summary>What stands at a place of a reel's own order.</summary>
    public static SlotMachineItemType SignOf(int reel, int stop) => HasRows ? RowOf(reel).ElementAtOrDefault(stop)?.slotMachineItemType ?? SlotMachineItemType.Crystal : SlotMachineItemType.Crystal;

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

    static void Place(SlotLineInfo line, List<SlotMachineItemConfig> row, bool blurred)
    {
        line.configIdx = (line.configIdx + 1) % row.Count;
        if (row[line.configIdx].slotMachineItemType == SlotMachineItemType.ActivityProps && !Rules.IsNeedShowActivityProp)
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

    /// <summary>After a break in the middle of a spin. Signs that stand there stay.</summary>
    public void Settle(int[] results)
    {
        if (!nodeLines.All(static line => line.IsAtRest))
            RefreshMachine(results);
    }

    /// <summary>Puts the reels to rest at places of their own order. The first sign of a reel is shown as its last.</summary>
    public void RefreshMachine(int[]? results)
    {
        results ??= new int[SlotLineInfo.Count];
        Rules.SetSlotResults(results);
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
}
