using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>What a cell of a long grid shows. It is made once and shows one thing after another.</summary>
public abstract class ItemBase
{
    public Node _self = null!;

    public abstract void InitComponents();

    public abstract void InitEvents();

    public abstract void UpdateView(object data);
}

/// <summary>
/// A long grid for which only the cells in sight exist. It takes its spacing from the grid layout of the content, and its direction from the side on which the
/// content hangs. The rows, or columns, are those of the one list.
/// </summary>
public sealed class ScrollCircleHelper
{
    public enum ScrollMode
    {
        TopToBottom = 0,
        BottomToTop = 1,
        LeftToRight = 2,
        RightToLeft = 3,
    }

    const string Line = "line";

    readonly List<object> _dataSet = [];
    readonly Dictionary<Node, ItemBase[]> _funcMap = [];
    readonly Func<ItemBase> _dataHandler;
    readonly List list;
    readonly int perLine;

    /// <param name="scroll">Its first child's first child is the content.</param>
    /// <param name="item">The template of a cell.</param>
    public ScrollCircleHelper(Node scroll, Node item, Func<ItemBase> dataHandler)
    {
        _dataHandler = dataHandler;
        var content = scroll[0][0];
        Mode = ModeOf(content);
        var view = scroll.GetComponent<ScrollView>()!;
        (view.Viewport, view.Content) = (scroll[0], content);
        (view.Vertical, view.Horizontal) = (!IsAcross, IsAcross);
        var (gaps, padding) = content.GetComponent<Grid>() is { } grid ? (grid.Gaps, grid.Padding) : default;
        list = scroll.GetOrAddComponent<List>();
        (list.Padding, list.FromEnd) = (padding, IsReversed);
        list.Gap = IsAcross ? gaps.X : gaps.Y;

        var (along, size) = (IsAcross ? 1 : 0, view.Viewport.Size);
        var room = size[along] - (IsAcross ? padding.Height : padding.Width);
        perLine = (int)((room + gaps[along]) / (item.Size[along] + gaps[along]));
        if (perLine < 1)
        {
            Log.Error("行列可以包含的最大个数不能是0");
            perLine = 1;
        }
        list.AddTemplate(MakeLine(item, gaps, padding));
        item.SetActive(false);
    }

    public ScrollMode Mode { get; }

    bool IsAcross => Mode is ScrollMode.LeftToRight or ScrollMode.RightToLeft;

    bool IsReversed => Mode is ScrollMode.BottomToTop or ScrollMode.RightToLeft;

    int Lines => (_dataSet.Count + perLine - 1) / perLine;

    static ScrollMode ModeOf(Node content)
    {
        switch (content.AnchorMin, content.AnchorMax)
        {
            case ({ X: 0, Y: 1 }, { X: 1, Y: 1 }):
                return ScrollMode.TopToBottom;
            case ({ X: 0, Y: 0 }, { X: 1, Y: 0 }):
                return ScrollMode.BottomToTop;
            case ({ X: 0, Y: 0 }, { X: 0, Y: 1 }):
                return ScrollMode.LeftToRight;
            case ({ X: 1, Y: 0 }, { X: 1, Y: 1 }):
                return ScrollMode.RightToLeft;
        }
        Log.Error("Cotent需要设置正确的Stretch");
        return ScrollMode.TopToBottom;
    }

    /// <summary>Cells beside each other, or one below the other.</summary>
    Node MakeLine(Node item, Vector2 gaps, Padding padding)
    {
        var step = item.Size + gaps;
        var line = new Node(Line) { AnchorMin = new Vector2(0, 1), AnchorMax = new Vector2(0, 1), Pivot = new Vector2(0, 1), SizeDelta = item.Size };
        for (var place = 0; place < perLine; place++)
        {
            var cell = item.Copy(line);
            cell.SetActive(true);
            (cell.AnchorMin, cell.AnchorMax, cell.Pivot) = (new Vector2(0, 1), new Vector2(0, 1), new Vector2(0, 1));
            cell.AnchoredPosition = IsAcross ? new Vector2(0, -padding.Top - place * step.Y) : new Vector2(padding.Left + place * step.X, 0);
        }
        return line;
    }

    public void Clear() => _dataSet.Clear();

    public void Add(object data) => _dataSet.Add(data);

    /// <summary>Shows what was added, from its first on.</summary>
    public void Start()
    {
        if (list.IsInited)
            list.SetCount(Lines);
        else
            list.Init(Lines, static line => line, ShowLine);
        if (IsReversed)
            list.MoveToEnd();
    }

    ListItem? ShowLine(List rows, int index)
    {
        if (rows.NewItem(Line) is not { } row)
            return null;
        if (!_funcMap.TryGetValue(row.Node, out var cells))
            _funcMap[row.Node] = cells = [.. row.Node.Children.Select(MakeCell)];
        var first = (IsReversed ? Lines - 1 - index : index) * perLine;
        foreach (var (place, cell) in cells.Index())
        {
            cell._self.SetActive(first + place < _dataSet.Count);
            if (first + place < _dataSet.Count)
                cell.UpdateView(_dataSet[first + place]);
        }
        return row;
    }

    ItemBase MakeCell(Node node)
    {
        var cell = _dataHandler();
        cell._self = node;
        cell.InitComponents();
        cell.InitEvents();
        return cell;
    }

    /// <summary>The owner goes.</summary>
    public void OnDestroy()
    {
        _dataSet.Clear();
        _funcMap.Clear();
    }
}
