using System.Numerics;

namespace Vorna.Engine;

/// <summary>One choice of several. A tap opens the list below, or above where there is no room; a tap beside closes it.</summary>
public sealed class Dropdown : Selectable, IPointerClick
{
    const float RowHeight = 88, Room = 16, MostRows = 7;

    [Bind] List<string> options = [];
    [Bind] int value;
    [Bind("Text")] Text? label;

    Node? list;

    public Listeners<int> onChanged { get; } = new();

    public IReadOnlyList<string> Options
    {
        get => options;
        set
        {
            options = [.. value];
            Hide();
            SetWithoutEvent(this.value);
        }
    }

    public int Value
    {
        get => value;
        set
        {
            var before = this.value;
            SetWithoutEvent(value);
            if (this.value != before)
                onChanged.Invoke(this.value);
        }
    }

    public bool IsOpen => list.Alive() != null;

    public void SetWithoutEvent(int index)
    {
        value = Math.Clamp(index, 0, Math.Max(0, options.Count - 1));
        if (label != null)
            label.Content = value < options.Count ? options[value] : "";
    }

    protected internal override void OnCreated()
    {
        if (GetComponent<Image>() is { Style: "", Sprite: null, Fill: "" } image)
            image.Style = "input";
        if (label == null)
        {
            label = MakeLabel(Node, new Vector2(26, 0), new Vector2(-80, 0));
            var arrow = new Node("arrow", Node) { AnchorMin = new Vector2(1, 0.5f), AnchorMax = new Vector2(1, 0.5f), AnchoredPosition = new Vector2(-46, 0), SizeDelta = new Vector2(40) };
            var sign = arrow.AddComponent<Image>();
            (sign.Sprite, sign.Color, sign.Touchable) = (Pictures.Load("Textures/Icons/caret-down-bold"), StyleSheet.Colour("ink-soft"), false);
        }
        SetWithoutEvent(value);
    }

    static Text MakeLabel(Node parent, Vector2 from, Vector2 to)
    {
        var text = new Node("Text", parent) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, OffsetMin = from, OffsetMax = to }.AddComponent<Text>();
        (text.Style, text.Alignment, text.MaxLines, text.Touchable) = ("body", "left", 1, false);
        return text;
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        Hide();
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (!CanUse)
            return;
        if (IsOpen)
            Hide();
        else
            Show();
    }

    public void Show()
    {
        if (IsOpen || options.Count == 0)
            return;

        // It lies over everything, and whatever is tapped beside it only closes it.
        var screen = Scene.Current.Root;
        list = new Node("dropdown", screen) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One };
        list.AddComponent<TouchArea>();
        list.AddComponent<Button>().onClick.Add(Hide);
        Keys.Back.Add(Hide);

        var own = Node.WorldCorners();
        var (bottom, top) = (own.Min(corner => corner.Y), own.Max(corner => corner.Y));
        var height = Math.Min(options.Count, MostRows) * RowHeight + Room * 2;
        var opensUp = bottom - height < -screen.Size.Y / 2 + Room && top + height < screen.Size.Y / 2;
        var panel = new Node("panel", list) { SizeDelta = new Vector2(own.Max(corner => corner.X) - own.Min(corner => corner.X), height), Pivot = new Vector2(0.5f, opensUp ? 0 : 1) };
        panel.Position = new Vector2(own.Average(corner => corner.X), opensUp ? top + Room : bottom - Room);
        panel.AddComponent<Image>().Style = "card";

        var view = new Node("view", panel) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, OffsetMin = new Vector2(Room), OffsetMax = new Vector2(-Room) };
        var rows = new Node("rows", view) { AnchorMin = new Vector2(0, 1), AnchorMax = Vector2.One, SizeDelta = new Vector2(0, options.Count * RowHeight) };
        for (var i = 0; i < options.Count; i++)
            MakeRow(rows, i);
        view.AddComponent<ScrollView>().Offset = new Vector2(0, Math.Max(0, (value + 1 - MostRows) * RowHeight));
        panel.Scale = new Vector2(1, 0.8f);
        panel.ScaleTo(1, 0.15f).With(Eases.OutBack);
    }

    void MakeRow(Node rows, int index)
    {
        var row = new Node("row", rows)
        {
            AnchorMin = new Vector2(0, 1),
            AnchorMax = Vector2.One,
            Pivot = new Vector2(0.5f, 1),
            AnchoredPosition = new Vector2(0, -index * RowHeight),
            SizeDelta = new Vector2(0, RowHeight),
        };
        var back = row.AddComponent<Image>();
        if (index == value)
            back.Style = "well";
        row.AddComponent<Button>().onClick.Add(() =>
        {
            Hide();
            Value = index;
        });
        MakeLabel(row, new Vector2(20, 0), new Vector2(-20, 0)).Content = options[index];
    }

    public void Hide()
    {
        if (list.Alive() == null)
            return;
        Keys.Back.Remove(Hide);
        list!.Destroy();
        list.SetActive(false);
        list = null;
    }
}
