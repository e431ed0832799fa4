using Vorna.Engine;

namespace SlotMachine;

/// <summary>A reel: a strip of signs that moves behind its window.</summary>
public sealed class SlotMachineLineInfo(Node frame)
{
    readonly NodeStock stock = new(frame.FindBelow("slotItemBlueprint")!);

    /// <summary>The strip.</summary>
    public Node Root { get; } = frame.Find("strip")!;

    /// <summary>The signs on it, the lowest first.</summary>
    public List<SlotMachineItemWidget> Slots { get; } = [];

    /// <summary>Units a second; less than 0 is downwards.</summary>
    public float Speed { get; set; }

    /// <summary>The next sign to be made.</summary>
    public int LoadIndex { get; set; }

    /// <summary>The sign that will rest in the middle row; 0 while that is not decided.</summary>
    public int TargetIndex { get; set; }

    /// <summary>It is coming to rest.</summary>
    public bool IsAnimation { get; set; }

    /// <summary>It rests.</summary>
    public bool IsFinish { get; set; }

    public float Y
    {
        get => Root.AnchoredPosition.Y;
        set => Root.AnchoredPosition = Root.AnchoredPosition with { Y = value };
    }

    public SlotMachineItemWidget Add()
    {
        var slot = stock.Take().GetComponent<SlotMachineItemWidget>()!;
        Slots.Add(slot);
        return slot;
    }

    public void RemoveAt(int place)
    {
        stock.Return(Slots[place].Node);
        Slots.RemoveAt(place);
    }

    public void Clear()
    {
        stock.ReturnAll();
        Slots.Clear();
    }

    public void BeginSpin() => (Speed, TargetIndex, IsAnimation, IsFinish) = (0, 0, false, false);
}
