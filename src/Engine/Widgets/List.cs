using System.Numerics;

namespace Vorna.Engine;

/// <summary>
/// The one list that makes rows only for what is seen and uses them again. Its owner says once what it shows (<see cref="Rows{TRow,T}(Func{IReadOnlyList{T}},
/// Func{T,object},Action{TRow,T},Func{T,string})"/>), and calls <see cref="Refresh()"/> whenever that can have changed. It stands on a node with a
/// <see cref="ScrollView"/>; the children of the content are its templates. Rows can be of any length and change it.
/// </summary>
public sealed partial class List : Component
{
    const float FadeTime = 0.18f;

    [Bind] float gap;
    [Bind] Padding padding;
    [Bind] bool snap;
    [Bind] bool fromEnd;

    /// <summary>Says that there is nothing to show. It comes only once that is known.</summary>
    [Bind] readonly Node? nobody = null;

    readonly ListTemplates templates;

    /// <summary>Looks again how many rows there are; null when nothing is known yet.</summary>
    Func<int?>? look;

    int? known;

    Func<int, object?> subjectOf = static _ => null;
    Func<List, int, ListItem?>? make;
    ScrollView? view;
    long emptySince;

    /// <summary>There was something to show before it was said what that is: its owner has not been seen yet.</summary>
    bool isAwaited;

    public List()
    {
        templates = new ListTemplates(this);
        Snapping = new ListSnapping(this);
        Pulling = new ListPulling(this);
    }

    public float Gap { get => gap; set => gap = value; }

    public Padding Padding { get => padding; set => padding = value; }

    /// <summary>Rows that don't fill the view stand at its end, as in a conversation.</summary>
    public bool FromEnd { get => fromEnd; set => fromEnd = value; }

    /// <summary>Comes to rest only with an item in the middle.</summary>
    public bool Snap { get => snap; set => snap = value; }

    /// <summary>Seconds that snapping takes, about.</summary>
    public float SnapDamping { get; set; } = 0.12f;

    public Listeners onDragBegan { get; } = new();

    public Listeners onDragEnded { get; } = new();

    public Listeners<int> onCountChanged { get; } = new();

    /// <summary>Another item is nearest to the snap point.</summary>
    public Listeners<ListItem> onNearestChanged { get; } = new();

    public Listeners<ListItem> onSnapped { get; } = new();

    public ScrollView View => view ??= GetComponent<ScrollView>()!;

    public bool IsInited => make != null;

    /// <summary>Number of rows; −1 is endless, with negative indexes too.</summary>
    public int Count { get; private set; }

    public ListTip RefreshTip => Pulling.Refreshing;

    public ListTip LoadTip => Pulling.Loading;

    internal ListSnapping Snapping { get; }

    internal ListPulling Pulling { get; }

    // What it shows

    /// <summary>A row for each thing, from the list's template.</summary>
    /// <param name="things">What there is now. Null means that nothing is known yet, an empty list that there is nothing.</param>
    /// <param name="idOf">
    /// Who or what a row is about, whatever else is told of it now. So whoever looks through the list keeps his rows before him when others come or go above
    /// them, and a tap on a row is never taken for whoever has just come to its place.
    /// </param>
    /// <param name="show">Fills the row.</param>
    /// <param name="template">The name of the template for a thing, where there are several.</param>
    public void Rows<TRow, T>(Func<IReadOnlyList<T>?> things, Func<T, object?> idOf, Action<TRow, T> show, Func<T, string>? template = null) where TRow : Component =>
        Rows<TRow, T>(things, idOf, (row, thing, _) => show(row, thing), template);

    /// <summary>The same for rows that also show which one they are, from 0.</summary>
    public void Rows<TRow, T>(Func<IReadOnlyList<T>?> things, Func<T, object?> idOf, Action<TRow, T, int> show, Func<T, string>? template = null) where TRow : Component
    {
        IReadOnlyList<T> known = [];
        look = () =>
        {
            var now = things();
            known = now ?? [];
            return now?.Count;
        };
        Init(0, index => IsThing(index) ? idOf(known[index - Pulling.Before]) : null, (_, index) =>
        {
            if (!IsThing(index) || NewItem(template?.Invoke(known[index - Pulling.Before])) is not { } row)
                return null;
            show(PartOf<TRow>(row), known[index - Pulling.Before], index - Pulling.Before);
            return row;
        });
        if (isAwaited)
            Refresh();

        bool IsThing(int index) => index >= Pulling.Before && index - Pulling.Before < known.Count;
    }

    /// <summary>The same for things that stand side by side, so many in a row. The template has at least the first of them; the others are like it.</summary>
    public void Tiles<TTile, T>(int inRow, Func<IReadOnlyList<T>?> things, Func<T, object?> idOf, Action<TTile, T> show) where TTile : Component =>
        Tiles(() => inRow, things, idOf, show);

    /// <summary>Where not every page has as many in a row.</summary>
    public void Tiles<TTile, T>(Func<int> inRow, Func<IReadOnlyList<T>?> things, Func<T, object?> idOf, Action<TTile, T> show) where TTile : Component =>
        Rows<TTile, T[]>(() => things()?.Chunk(inRow()).ToArray(), row => string.Join(' ', row.Select(idOf)), (first, row) => ShowTiles(first.Node.Parent!, row, show));

    static void ShowTiles<TTile, T>(Node row, T[] things, Action<TTile, T> show) where TTile : Component
    {
        for (var place = 0; place < Math.Max(things.Length, row.Children.Count); place++)
        {
            var tile = place < row.Children.Count ? row[place] : row[0].Copy(row);
            tile.SetActive(place < things.Length);
            if (place < things.Length)
                show(tile.GetComponent<TTile>()!, things[place]);
        }
    }

    static T PartOf<T>(ListItem row) where T : Component => row as T ?? row.GetComponent<T>() ?? row.GetComponentInChildren<T>(withInactive: true)!;

    /// <summary>
    /// For rows without end, and for whoever counts by himself (<see cref="SetCount"/>). The callback makes the row of an index with <see cref="NewItem"/> and
    /// fills it; null ends the list there.
    /// </summary>
    /// <param name="subjectOf">Who or what the row of an index is about, or null for nobody in particular.</param>
    public void Init(int count, Func<int, object?> subjectOf, Func<List, int, ListItem?> make)
    {
        (this.subjectOf, this.make) = (subjectOf, make);
        Prepare();
        SetCount(count);
    }

    /// <summary>A row from a named template; without a name from the first.</summary>
    public ListItem? NewItem(string? template = null) => templates.Take(template);

    /// <summary>Adds a template for rows; its name is that of the node.</summary>
    public void AddTemplate(Node template) => templates.Add(template);

    public bool HasTemplate(string name) => templates.Has(name);

    // It can have changed

    /// <summary>Looks again what there is. Whoever looks through the list stays where he is.</summary>
    public void Refresh() => Refresh(fromTop: false);

    /// <summary>The same; another list begins at its top.</summary>
    public void Refresh(bool fromTop)
    {
        if (make == null)
            isAwaited = true;
        else if (look == null)
            FillAgain();
        else
        {
            Refresh(Look(), fromTop);
            ShowWhetherEmpty();
        }
    }

    /// <summary>There are so many rows now, and they can tell something else.</summary>
    public void Refresh(int count, bool fromTop = false)
    {
        if (fromTop)
            LoadTip.Forget();
        var isMadeAnew = fromTop || shown.Count == 0;
        if (!isMadeAnew)
            FollowRows(count);
        SetCount(count, resetPosition: fromTop);
        if (!isMadeAnew)
            FillAgain();
    }

    /// <summary>A conversation has gone on. Its newest line is shown, unless he reads older ones, and what is still the same isn't made again.</summary>
    public void GoOn(bool toEnd)
    {
        GoOn(Look(), toEnd);
        ShowWhetherEmpty();
    }

    void GoOn(int count, bool toEnd)
    {
        var isSame = shown.TrueForAll(IsStill);
        if (!isSame && !toEnd)
        {
            Refresh(count);
            return;
        }
        SetCount(count, resetPosition: false);
        if (toEnd && isSame)
            MoveToEnd();
        else if (toEnd)
            MoveTo(count - 1);
    }

    /// <summary>There are so many rows now; those that are seen stay as they are.</summary>
    public void SetCount(int count, bool resetPosition = true)
    {
        var changed = Count != count;
        if (changed && Count == 0 && Clock.Frame > emptySince + 1)
            FadeIn();
        if (count == 0)
            emptySince = Clock.Frame;
        Count = count;
        ForgetEnds();
        if (resetPosition)
            MoveTo(0);
        else
            KeepRows();
        if (changed)
            onCountChanged.Invoke(count);
    }

    int Look() => ((known = look!()) ?? 0) + Pulling.Before + Pulling.Behind;

    void ShowWhetherEmpty() => nobody?.SetActive(known == 0 && Pulling.IsSettled);

    /// <summary>Asks for the first rows, as if it had been pulled. Until they are there it says neither that there is nothing nor what comes behind them.</summary>
    public void Begin() => Pulling.Begin();

    /// <summary>The line is back: what nobody has answered is asked again at once.</summary>
    public void AskAgain()
    {
        RefreshTip.EndRest();
        LoadTip.EndRest();
    }

    /// <summary>The first rows of a list that was seen without any.</summary>
    void FadeIn()
    {
        // On a page that was never opened there is nothing yet.
        if (View.Content?.GetOrAddComponent<AlphaGroup>() is not { } rows)
            return;
        rows.Alpha = 0;
        rows.FadeTo(1, FadeTime);
    }

    // Its node

    protected internal override void OnCreated() => Prepare();

    protected internal override void OnEnabled() => emptySince = Clock.Frame;

    /// <summary>What lies in the view are the templates. The rows come into a node that is as wide as the view.</summary>
    void Prepare()
    {
        if (View.Rows == this)
            return;
        View.Rows = this;
        var content = View.Content ?? View.Viewport.Children.FirstOrDefault();
        var holder = content;
        if (content == null || content.GetComponent<LayoutGroup>() == null && content.Children.Count == 0 || content.GetComponent<Graphic>() != null)
        {
            // The templates lie directly in the view.
            holder = new Node("content", View.Viewport);
            content = View.Viewport;
        }
        foreach (var template in content.Children.Where(child => child != holder).ToArray())
        {
            templates.Add(template);
            template.SetActive(false);
        }
        if (holder!.GetComponent<LayoutGroup>() is { } group)
            group.Enabled = false;
        (holder.AnchorMin, holder.AnchorMax) = Axis == 1 ? (new Vector2(0, 1), Vector2.One) : (Vector2.Zero, new Vector2(0, 1));
        holder.SizeDelta = Vector2.Zero;
        View.Content = holder;
    }
}
