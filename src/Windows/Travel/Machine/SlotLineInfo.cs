using SlotMachine;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>One of the reels: a strip of signs that moves behind its window.</summary>
public sealed class SlotLineInfo(Node frame)
{
    /// <summary>So many stand side by side.</summary>
    public const int Count = 3;

    /// <summary>A slow machine must not jump over the sign at which a reel has to stop.</summary>
    const float LongestStep = TravelReels.SlotLineH * 0.45f;

    /// <summary>Units a second; below 0 it runs downwards.</summary>
    public float speed;

    /// <summary>The next sign that is made, counted from the beginning of the strip.</summary>
    public int loadIndex;

    /// <summary>Where in the reel's own order the last one stood.</summary>
    public int configIdx = -1;

    public readonly Node root = frame.Find("strip")!;

    /// <summary>The signs that are there, the lowest first.</summary>
    public readonly List<SlotItemWidget> slots = [];

    public readonly Dictionary<int, SlotMachineItemType> loadTypes = [];

    /// <summary>It is snapping into its place.</summary>
    public bool isAnimation;

    public bool isFinish;

    public bool IsAtRest => slots.Count > 0 && speed == 0 && (isFinish || !isAnimation);

    public float Y
    {
        get => root.AnchoredPosition.Y;
        set => root.AnchoredPosition = root.AnchoredPosition with { Y = value };
    }

    readonly NodeStock stock = new(frame.FindBelow("slotItemBlueprint")!);

    public SlotItemWidget Take() => stock.Take().GetComponent<SlotItemWidget>()!;

    public void RemoveAt(int i)
    {
        loadTypes.Remove(slots[i].Index);
        stock.Return(slots[i].Node);
        slots.RemoveAt(i);
    }

    /// <summary>An empty strip at its beginning.</summary>
    public void Clear()
    {
        stock.ReturnAll();
        slots.Clear();
        loadTypes.Clear();
        (loadIndex, configIdx) = (0, -1);
    }

    public void Rest() => (isAnimation, isFinish, speed) = (false, false, 0);

    public void Move(float seconds) => Y += Math.Max(speed * seconds, -LongestStep);

    public void Sharpen()
    {
        foreach (var slot in slots)
            slot.UpdateIcon(default, blur: false, useOld: true);
    }
}
