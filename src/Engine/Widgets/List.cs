namespace Vorna.Engine;

/// <summary>A row of a <see cref="List"/>, made from one of its named templates and used again for other indexes.</summary>
public sealed class ListItem : Component
{
    public int Index { get; internal set; }

    public string Template { get; internal set; } = "";

    public List List { get; internal set; } = null!;

    /// <summary>Height in a vertical list, width in a horizontal one. Setting it moves the rows behind.</summary>
    public float Length { get; set; }
}

public enum TipState
{
    None = 1,
    WaitRelease = 2,
    WaitLoad = 4,
    Loaded = 8,
    NoMore = 16,
    NoMoreToNone = 32,
}

/// <summary>The row before or after the data that tells of refreshing or of loading more.</summary>
public sealed class ListTip
{
    public TipState State { get; set; } = TipState.None;

    public float Height { get; set; } = 100;

    /// <summary>Shows the state in the row.</summary>
    public Action<ListItem>? Update { get; set; }

    /// <summary>Asks the owner to load; the owner calls the given action when it is done.</summary>
    public Action<Action<int>>? Request { get; set; }
}

/// <summary>The one list that makes rows only for what is seen and uses them again. It stands on a node with a <see cref="ScrollView"/>.</summary>
public sealed class List : Component
{
    [Bind] float gap;
    [Bind] Padding padding;
    [Bind] bool snap;

    Func<List, int, ListItem?>? make;

    public Listeners onDragBegan { get; } = new();

    public Listeners onDragEnded { get; } = new();

    public Listeners<int> onCountChanged { get; } = new();

    /// <summary>Another item is nearest to the snap point.</summary>
    public Listeners<ListItem> onNearestChanged { get; } = new();

    public Listeners<ListItem> onSnapped { get; } = new();

    public ScrollView View => GetComponent<ScrollView>()!;

    public bool IsInited => make != null;

    /// <summary>Number of items; −1 is endless, with negative indexes too.</summary>
    public int Count { get; private set; }

    public float Gap { get => gap; set => gap = value; }

    public Padding Padding { get => padding; set => padding = value; }

    /// <summary>Comes to rest only with an item at the snap point.</summary>
    public bool Snap { get => snap; set => snap = value; }

    /// <summary>Seconds that snapping takes, about.</summary>
    public float SnapDamping { get; set; } = 0.2f;

    /// <summary>Snapping begins when the list is slower than this.</summary>
    public float SnapSpeed { get; set; } = 600;

    public int NearestIndex { get; private set; }

    public IReadOnlyList<ListItem> Shown { get; } = [];

    public ListTip RefreshTip { get; } = new();

    public ListTip LoadTip { get; } = new();

    /// <summary>The callback makes the item of an index with <see cref="NewItem"/> and fills it; null ends the list there.</summary>
    public void Init(int count, Func<List, int, ListItem?> make)
    {
        this.make = make;
        SetCount(count);
    }

    /// <summary>A row from a named template; without a name from the first.</summary>
    public ListItem? NewItem(string? template = null) => null;

    public void SetCount(int count, bool resetPosition = true)
    {
        Count = count;
        onCountChanged.Invoke(count);
    }

    /// <summary>Fills the shown rows again.</summary>
    public void Refresh()
    {
    }

    public void RefreshItem(int index)
    {
    }

    /// <summary>Makes all rows again from the start.</summary>
    public void Reset()
    {
    }

    public ListItem? ShownItem(int index) => Shown.FirstOrDefault(item => item.Index == index);

    /// <summary>Shows an item at the start of the list, moved by an offset.</summary>
    public void MoveTo(int index, float offset = 0)
    {
    }

    /// <summary>Glides to an item and rests there.</summary>
    public void SnapTo(int index)
    {
    }
}
