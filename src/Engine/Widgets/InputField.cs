using System.Globalization;
using System.Numerics;
using System.Text;

namespace Vorna.Engine;

/// <summary>
/// A line or several that a person types. The label "Text" shows it, "Placeholder" stands there while it is empty;
/// a field without these parts makes them.
/// </summary>
public class InputField : Selectable, IDeselect, IDrag, IBeginDrag, ITextTarget
{
    /// <summary>The caret doesn't stand on the first letter of the hint.</summary>
    const float BesideCaret = 8;

    const float SideRoom = 32, BlinkTime = 0.53f;

    /// <summary>Numbers are read digit by digit, so they are written bolder than words.</summary>
    const int NumberWeight = 700;

    /// <summary>Without a limit of its own a field takes this much; more could not be laid out within a frame.</summary>
    const int LongestText = 20_000;

    [Bind] string content = "";
    [Bind] string hint = "";
    [Bind] string hintKey = "";
    [Bind] readonly string textColour = "ink";
    [Bind] readonly string hintColour = "stone-ink";

    /// <summary>Of the letters; 0 for the usual one.</summary>
    [Bind] readonly float textSize;

    [Bind] int limit;
    [Bind] ContentType contentType;
    [Bind] bool multiline;
    [Bind] bool readOnly;

    /// <summary>What stands there is chosen when somebody comes to it, so that the number that he types takes its place.</summary>
    [Bind] readonly bool replaces;

    [Bind] float lead;
    [Bind] readonly float trail;
    [Bind("Text")] Text? label;
    [Bind("Placeholder")] Text? placeholder;

    readonly EditHistory history = new();
    EditedText edited;
    Signs shown = new([]);
    string composing = "";
    string usualStyle = "";
    EditMarks? marks;
    double blinkStart, shownAt, cameAt;
    bool hasTurnedAway, isInUse;

    public InputField() => edited = new EditedText("", SignsOf);

    public Listeners<string> onChanged { get; } = new();

    /// <summary>The field has lost the focus, or return was pressed.</summary>
    public Listeners<string> onEndEdit { get; } = new();

    /// <summary>Return sends what stands here and the next line follows at once, as in a conversation.</summary>
    public bool SendsLines { get; set; }

    /// <summary>Return was pressed in a single line.</summary>
    public Listeners<string> onSubmit { get; } = new();

    /// <summary>Editing was broken off with the back key.</summary>
    public Listeners onCancel { get; } = new();

    /// <summary>Backspace was pressed where the text begins: what an owner shows before it can go.</summary>
    public Listeners onBackAtStart { get; } = new();

    /// <summary>Not all of what was typed or pasted had room.</summary>
    public Listeners onCut { get; } = new();

    public Listeners onFocus { get; } = new();

    public Listeners onUnfocus { get; } = new();

    public string Content
    {
        get => content;
        set
        {
            var before = content;
            SetWithoutEvent(value);
            if (content != before)
                onChanged.Invoke(content);
        }
    }

    /// <summary>What stands there while nothing is typed.</summary>
    public string Placeholder
    {
        get => placeholder?.Content ?? hint;
        set
        {
            hint = value;
            if (placeholder != null)
                placeholder.Content = value;
        }
    }

    public Text? Label => label;

    /// <summary>Most characters, 0 for any number.</summary>
    public int CharacterLimit { get => limit; set => limit = value; }

    /// <summary>How much of the limit a text takes, when that is not its length.</summary>
    public Func<string, int> Weigh { get; set; } = static text => text.Length;

    /// <summary>Room that is kept free before the text, for what an owner shows there; "trail" keeps some behind it.</summary>
    public float Lead
    {
        get => lead;
        set
        {
            var more = value - lead;
            lead = value;
            KeepFree(more, 0);
            Show();
        }
    }

    /// <summary>Whether what stands in <see cref="Lead"/> says enough. Beside it the hint would run out of a narrow field.</summary>
    public bool HidesHint { get; set; }

    void KeepFree(float before, float behind)
    {
        foreach (var part in new[] { label?.Node.Parent, placeholder?.Node })
        {
            part?.OffsetMin += new Vector2(before, 0);
            part?.OffsetMax -= new Vector2(behind, 0);
        }
    }

    public ContentType ContentType
    {
        get => contentType;
        set
        {
            contentType = value;
            Show();
        }
    }

    public bool Multiline { get => multiline; set => multiline = value; }

    public bool ReadOnly { get => readOnly; set => readOnly = value; }

    /// <summary>Refuses characters one by one, beside the kind of content.</summary>
    public Func<char, bool>? Accepts { get; set; }

    public bool IsFocused { get; private set; }

    /// <summary>The caret is as high as its row, but no higher than this.</summary>
    public float CaretLimit { get; set; } = float.MaxValue;

    /// <summary>Where the next character goes.</summary>
    public int Caret
    {
        get => edited.Caret;
        set => Edit(() => edited.MoveTo(value, false));
    }

    public string SelectedText => edited.Selected;

    public void Select(int from, int to) => Edit(() => edited.Select(from, to));

    public void SetWithoutEvent(string text)
    {
        var next = Fit(Filter(text ?? "", ""), 0);
        if (next == content)
            return;
        content = next;
        edited = new EditedText(content, SignsOf);
        history.Clear();
        composing = "";
        Show();
    }

    /// <summary>Whether Enter can do anything with what stands here. As long as it can't, he writes on.</summary>
    public Func<bool>? CanSubmit { get; set; }

    /// <summary>Enter does what the button does.</summary>
    public void SubmitWith(Button button)
    {
        CanSubmit = () => button.CanUse;
        onSubmit.Add(_ => button.onClick.Invoke());
    }

    public void Focus()
    {
        Pointer.Select(Node);
        // It can have been chosen while it was hidden or off, and heard nothing of it.
        if (IsActiveAndEnabled)
            OnSelect();
    }

    public void Unfocus()
    {
        if (Pointer.Selected == Node)
            Pointer.Select(null);
    }

    // Parts

    protected internal override void OnCreated()
    {
        content = Fit(Filter(content, ""), 0);
        if (GetComponent<Image>() is { Style: "", Sprite: null, Fill: "" } image)
            image.Style = "input";
        usualStyle = GetComponent<Image>()?.Style ?? "";

        label ??= MakeLabel("Text", textColour);
        placeholder ??= hint.Length > 0 || hintKey.Length > 0 ? MakeLabel("Placeholder", hintColour) : null;
        if (placeholder != null && hintKey.Length > 0)
            placeholder.Key = hintKey;
        else if (placeholder != null && hint.Length > 0)
            placeholder.Content = hint;

        placeholder?.Node.OffsetMin += new Vector2(BesideCaret, 0);

        // The label lies in an area of its own, which cuts off what does not fit.
        if (label.Node.Parent!.GetComponent<RectMask>() == null)
        {
            var area = new Node("area", label.Node.Parent);
            area.TakeOver(label.Node);
            area.SiblingIndex = label.Node.SiblingIndex;
            area.AddComponent<RectMask>();
            label.Node.SetParent(area);
        }
        var holder = label.Node.Parent!;
        (label.Rich, label.Wrap, label.MaxLines, label.SmallestSize, label.IsEdited) = (false, multiline, 0, 0, true);
        edited = new EditedText(content, SignsOf);
        (label.Node.AnchorMin, label.Node.AnchorMax, label.Node.AnchoredPosition, label.Node.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.Zero);
        var lines = new Node("marks", holder) { AnchorMax = Vector2.One, AnchorMin = Vector2.Zero };
        lines.SetAsFirstSibling();
        marks = lines.AddComponent<EditMarks>();
        KeepFree(lead, trail);
        Show();
    }

    /// <summary>Has a label of another class show the text, in the same place and with the same looks.</summary>
    public T UseLabel<T>() where T : Text, new()
    {
        if (label is T known)
            return known;
        var next = new T();
        foreach (var looks in BoundFields.Of(typeof(Text)))
            looks.Set(next, looks.Get(label!));
        next.IsEdited = true;
        label!.Node.Attach(next);
        label.DestroyNow();
        label = next;
        edited = new EditedText(content, SignsOf);
        Show();
        return next;
    }

    Text MakeLabel(string name, string colour)
    {
        var node = new Node(name, Node) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One };
        var room = multiline ? SideRoom * 0.7f : 0;
        (node.OffsetMin, node.OffsetMax) = (new Vector2(SideRoom, room), new Vector2(-SideRoom, -room));
        var text = node.AddComponent<Text>();
        (text.Style, text.Color, text.Touchable) = ("body", StyleSheet.Colour(colour), false);
        if (textSize > 0)
            text.FontSize = textSize;
        if (contentType == ContentType.Number && name == "Text")
            text.FontWeight = NumberWeight;
        (text.Alignment, text.Wrap) = (multiline ? "left top" : "left", multiline);
        return text;
    }

    // Focus

    /// <summary>He goes on where he was when something came over it.</summary>
    public void FocusAgain()
    {
        isInUse |= cameAt > shownAt;
        Focus();
        shownAt = Clock.Time;
    }

    public override void OnSelect()
    {
        if (!CanUse || IsFocused)
            return;
        (IsFocused, cameAt) = (true, Clock.Time);
        Keys.Target = this;
        if (replaces)
            edited.Select(0, content.Length);
        if (GetComponent<Image>() is { Style: "input" or "input error" } image)
            image.Style = "input focus";
        Show();
        onFocus.Invoke();
    }

    public void OnDeselect()
    {
        if (!IsFocused)
            return;
        IsFocused = false;
        EndWord();
        if (Keys.Target == this)
            Keys.Target = null;
        if (GetComponent<Image>() is { Style: "input focus" } image)
            image.Style = usualStyle;
        edited.MoveTo(edited.Caret, false);
        Show();
        onEndEdit.Invoke(content);
        onUnfocus.Invoke();
    }

    /// <summary>Whoever turns away has done with the word, whatever his input method thinks.</summary>
    void EndWord()
    {
        hasTurnedAway = false;
        if (composing.Length == 0)
            return;
        ((ITextTarget)this).Type(composing);
        Keys.HasLeftWord = true;
    }

    protected internal override void OnFocused(bool focused) => hasTurnedAway = !focused;

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        (shownAt, isInUse) = (Clock.Time, false);
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        Unfocus();
        // A hidden node hears no events, and would believe for ever that it has the keys.
        OnDeselect();
    }

    // The finger sets the caret and selects

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        isInUse = true;
        if (Pointer.Selected == Node)
            Focus();
        // The tap with which he comes leaves the number chosen.
        if (!IsFocused || replaces && cameAt == Clock.Time)
            return;
        var at = IndexAt(pointer.Position);
        Edit(() =>
        {
            if (pointer.ClickCount == 2)
                edited.SelectWord(at);
            else if (pointer.ClickCount > 2)
                edited.Select(LineEdge(at, end: false), LineEdge(at, end: true));
            else
                edited.MoveTo(at, false);
            if (pointer.ClickCount == 1 && IsFreeRoom(pointer.Position))
                edited.MoveTo(RowEdge(end: true), false);
        });
    }

    /// <summary>Whoever draws his finger from there over the words chooses them.</summary>
    public void OnBeginDrag(PointerEvent pointer)
    {
        if (IsFocused && pointer.ClickCount == 1 && IsFreeRoom(pointer.PressPosition))
            Edit(() => edited.MoveTo(IndexAt(pointer.PressPosition), false));
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (IsFocused)
            Edit(() => edited.MoveTo(IndexAt(pointer.Position), true));
    }

    int IndexAt(Vector2 point) =>
        content.Length == 0 || label == null ? 0 : FromShown(label.CodePointAt(label.Node.WorldToLocal(point)));

    /// <summary>
    /// Beside words that are read the other way than the screen, such as an address on an Arabic one. Their beginning lies nearer, and whoever taps there goes on at their end.
    /// </summary>
    bool IsFreeRoom(Vector2 point)
    {
        if (content.Length == 0 || label == null || Direction.IsFromRight(content) == label.Node.ReadsFromRight)
            return false;
        var (place, area, isAtLeft) = (label.Node.WorldToLocal(point), label.Node.Rect, label.Node.ReadsFromRight);
        var first = label.CodePointAt(place with { X = isAtLeft ? area.X : area.Max.X });
        return label.CodePointAt(place) == first && (isAtLeft ? place.X < label.CaretAt(first).X : place.X > label.CaretAt(first).X);
    }

    // The keyboard

    Rect ITextTarget.CaretPlace
    {
        get
        {
            if (label == null)
                return default;
            var caret = label.CaretAt(ToShown(edited.Caret));
            return new Rect(label.Node.LocalToWorld(caret.Min).X, label.Node.LocalToWorld(caret.Min).Y, 0, caret.Height);
        }
    }

    bool ITextTarget.IsBetweenLines => SendsLines && content.Length == 0 && composing.Length == 0;

    void ITextTarget.Type(string text)
    {
        composing = "";
        Insert(text);
    }

    void ITextTarget.Compose(string text)
    {
        composing = readOnly ? "" : text;
        Show();
    }

    void Insert(string text)
    {
        if (readOnly)
            return;
        var wanted = Filter(text, content);
        var clean = Fit(wanted, Weigh(content) - Weigh(edited.Selected));
        if (clean.Length > 0 || text.Length == 0)
            Edit(() => edited.Insert(clean));
        else
            Show();
        if (clean.Length < wanted.Length)
            onCut.Invoke();
    }

    bool ITextTarget.Press(KeyPress key)
    {
        // While an input method is at work the keys are its own.
        if (composing.Length > 0)
            return true;

        switch (key.Name)
        {
            case "Left" or "Right":
                var isForward = key.Name == "Right" != Direction.IsFromRight(content);
                Edit(() => edited.Step(isForward, key.Control, key.Shift));
                return true;
            case "Up" or "Down" when multiline:
                Edit(() => edited.MoveTo(LineAway(key.Name == "Up" ? 1 : -1), key.Shift));
                return true;
            case "Home" or "End" when multiline && !key.Control:
                Edit(() => edited.MoveTo(RowEdge(key.Name == "End"), key.Shift));
                return true;
            case "Home" or "Up":
                Edit(() => edited.MoveTo(0, key.Shift));
                return true;
            case "End" or "Down":
                Edit(() => edited.MoveTo(content.Length, key.Shift));
                return true;
            case "Z" or "Y" when key.Control && !readOnly:
                Change(() => edited.State = history.Step(edited.State, back: key.Name == "Z" && !key.Shift));
                return true;
            case "Backspace" when edited.End == 0:
                onBackAtStart.Invoke();
                return true;
            case "Backspace" or "Delete" when !readOnly:
                Edit(() => edited.Delete(key.Name == "Delete", key.Control));
                return true;
            // It is meant for the box that he sees, not for the half line below it.
            case "Return" or "Keypad Enter" when Pointer.IsBehindBox(Node):
                return false;
            case "Return" or "Keypad Enter" when multiline && !key.Control:
                Insert("\n");
                return true;
            // Some searches follow each letter, and wait for no Enter.
            case "Return" or "Keypad Enter" when key.Repeated || CanSubmit?.Invoke() == false || onSubmit.Count + onEndEdit.Count == 0:
                return true;
            case "Return" or "Keypad Enter":
                var isWritten = !string.IsNullOrWhiteSpace(content);
                onSubmit.Invoke(content);
                if (isWritten && !SendsLines)
                    Unfocus();
                return true;
            // What has come over the field goes first, and he writes on. A window that has given him the keyboard by itself goes at once.
            case "Escape" when !Pointer.Reaches(Node):
                return false;
            case "Escape":
                var isBrokenOff = isInUse || cameAt > shownAt;
                onCancel.Invoke();
                Unfocus();
                return isBrokenOff;
            case "Tab":
                FocusNext(key.Shift);
                return true;
            case "A" when key.Control:
                Select(0, content.Length);
                return true;
            case "C" or "X" when key.Control:
                // What is not shown is not taken along either.
                if (IsMasked || edited.Selected.Length == 0)
                    return true;
                Clipboard.Text = edited.Selected;
                if (key.Name == "X" && !readOnly)
                    Edit(() => edited.Insert(""));
                return true;
            case "V" when key.Control:
                Insert(Clipboard.Text);
                return true;
            default:
                return !key.Name.StartsWith('F') || key.Name.Length == 1;
        }
    }

    int LineAway(int up)
    {
        var caret = label!.CaretAt(ToShown(edited.Caret));
        return FromShown(label.CodePointAt(new Vector2(caret.X, caret.Centre.Y + up * caret.Height)));
    }

    /// <summary>Where the row in which the caret stands begins or ends, also when it was broken for want of room.</summary>
    int RowEdge(bool end)
    {
        var caret = label!.CaretAt(ToShown(edited.Caret));
        var area = label.Node.Rect;
        var isAtRight = end != Direction.IsFromRight(content);
        var edge = label.CodePointAt(new Vector2(isAtRight ? area.Max.X : area.X, caret.Centre.Y));

        // Behind the space at which the text was broken the next row begins.
        if (end && edge > 0 && Math.Abs(label.CaretAt(edge).Y - caret.Y) > 1)
            edge--;
        return FromShown(edge);
    }

    /// <summary>Where the line of a place begins or ends.</summary>
    int LineEdge(int at, bool end)
    {
        var edge = end ? content.IndexOf('\n', at) : content.LastIndexOf('\n', Math.Max(0, at - 1)) + 1;
        return edge < 0 ? content.Length : edge;
    }

    void FocusNext(bool back)
    {
        // The nearest part of the screen that has other fields, but none that lies under this window.
        List<InputField> fields = [this];
        for (var around = Node.Parent; around != null && fields.Count == 1; around = around.Parent)
            fields = [.. around.GetComponentsInChildren<InputField>().Where(field => field == this || field.CanUse && Pointer.Reaches(field.Node))];
        var next = fields[(fields.IndexOf(this) + (back ? fields.Count - 1 : 1)) % fields.Count];
        if (next == this)
            return;
        next.Focus();
        next.Select(0, next.Content.Length);
    }

    // What may stand in the field

    string Filter(string text, string around)
    {
        var kept = new StringBuilder(text.Length);
        for (var i = 0; i < text.Length; i++)
        {
            var next = text[i] is '\n' && !multiline ? ' ' : text[i];
            if (IsHalfSign(text, i) || next is '\r' or '\0' or >= '\u202A' and <= '\u202E' or >= '\u2066' and <= '\u2069' || char.IsControl(next) && next != '\n')
                continue;
            if (char.IsDigit(next) && contentType is ContentType.Number or ContentType.Decimal or ContentType.Pin)
                next = (char)('0' + CharUnicodeInfo.GetDecimalDigitValue(next));
            var fits = contentType switch
            {
                ContentType.Number => char.IsAsciiDigit(next) || next == '-' && kept.Length == 0 && edited.Start == 0 && !around.StartsWith('-'),
                ContentType.Decimal => char.IsAsciiDigit(next) || next == '.' && !around.Contains('.') && !kept.ToString().Contains('.') || next == '-' && kept.Length == 0 && edited.Start == 0,
                ContentType.Pin => char.IsAsciiDigit(next),
                ContentType.Letters => char.IsLetterOrDigit(next),
                ContentType.Email => !char.IsWhiteSpace(next),
                _ => true,
            };
            if (fits && Accepts?.Invoke(next) != false)
                kept.Append(next);
        }
        return kept.ToString();
    }

    static bool IsHalfSign(string text, int at) =>
        char.IsSurrogate(text[at]) && !(at + 1 < text.Length && char.IsSurrogatePair(text[at], text[at + 1])) && !(at > 0 && char.IsSurrogatePair(text[at - 1], text[at]));

    /// <summary>As much of a text as there is room for, without cutting a sign in two.</summary>
    string Fit(string text, int taken)
    {
        var most = limit > 0 ? limit : LongestText;
        if (taken + Weigh(text) <= most)
            return text;

        // Not even a text of which nothing counts is read to its end.
        text = text[..Math.Min(text.Length, LongestText)];
        var length = 0;
        foreach (var sign in ReadSigns(text))
        {
            taken += Weigh(text.Substring(length, sign.Length));
            if (taken > most)
                break;
            length += sign.Length;
        }
        return text[..length];
    }

    IEnumerable<Sign> ReadSigns(string text) => label?.SignsOf(text) ?? Sign.Of(text);

    Signs SignsOf(string text) => new(IsMasked ? ReadSigns(text).Select(static sign => sign with { Shown = 1 }) : ReadSigns(text));

    void Edit(Action change)
    {
        var before = edited.State;
        Change(() =>
        {
            change();
            history.Add(before, edited.State);
        });
    }

    void Change(Action change)
    {
        change();
        var changed = edited.Text != content;
        content = edited.Text;
        Show();
        isInUse |= changed;
        if (changed)
            onChanged.Invoke(content);
    }

    // Showing it

    bool IsMasked => contentType is ContentType.Password or ContentType.Pin;

    void Show()
    {
        if (label == null || marks == null)
            return;
        var whole = composing.Length == 0 ? content : content[..edited.Start] + composing + content[edited.End..];
        shown = SignsOf(whole);
        // The space gives an empty last line a place where the caret can stand.
        label.Content = IsMasked ? new string('•', shown.ToShown(whole.Length)) : whole.EndsWith('\n') ? whole + ' ' : whole;
        placeholder?.Node.SetActive(whole.Length == 0 && !HidesHint);
        blinkStart = Clock.RealTime;
        PlaceMarks();
    }

    protected internal override void OnLateUpdate()
    {
        // An input method that ends the word itself has said so by now. Of one that doesn't nothing more is heard, and the keys would stay its own.
        if (hasTurnedAway)
            EndWord();
        if (IsFocused)
            PlaceMarks();
    }

    void PlaceMarks()
    {
        if (label == null || marks == null)
            return;
        if (!IsFocused)
        {
            marks.Show([], default, [], false);
            label.Node.AnchoredPosition = Vector2.Zero;
            return;
        }
        var caret = label.CaretAt(ToShown(composing.Length > 0 ? edited.Start + composing.Length : edited.Caret));
        Follow(caret);
        var moved = label.Node.LocalPosition - marks.Node.LocalPosition;
        var isOn = (Clock.RealTime - blinkStart) % (BlinkTime * 2) < BlinkTime;
        var selected = composing.Length > 0 ? [] : Rows(ToShown(edited.Start), ToShown(edited.End), moved);
        var composed = composing.Length > 0 ? Rows(ToShown(edited.Start), ToShown(edited.Start + composing.Length), moved) : [];
        var height = Math.Min(caret.Height, CaretLimit);
        marks.Show(selected, new Rect(caret.X + moved.X, caret.Centre.Y - height / 2 + moved.Y, 0, height), composed, isOn && !readOnly);
    }

    /// <summary>Moves a text that is longer than the field so that the caret is seen, and no room stays empty behind its end.</summary>
    void Follow(Rect caret)
    {
        const float exact = 0.1f;
        var (node, text, axis) = (label!.Node, label.Written, multiline ? 1 : 0);
        var area = node.Parent!.Rect;
        var (from, to) = multiline ? (area.Y, area.Max.Y) : (area.X + 2, area.Max.X - 4);
        // The caret can stand behind spaces, which don't count as written.
        var (start, end) = (Math.Min(text.Min[axis], caret.Min[axis]), Math.Max(text.Max[axis], caret.Max[axis]));
        if (end - start <= to - from)
        {
            node.AnchoredPosition = Vector2.Zero;
            return;
        }
        var at = node.LocalPosition[axis];
        var way = Vector2.Zero;
        way[axis] = Math.Clamp(Math.Max(from - at - caret.Min[axis], Math.Min(0, to - at - caret.Max[axis])), to - at - end, from - at - start);
        if (way.Length() > exact)
            node.LocalPosition += way;
    }

    /// <summary>One stretch for every line between two places.</summary>
    List<Rect> Rows(int from, int to, Vector2 moved)
    {
        var rows = new List<Rect>();
        if (from == to)
            return rows;
        for (var i = from; i <= to; i++)
        {
            var place = label!.CaretAt(i);
            place = place with { X = place.X + moved.X, Y = place.Y + moved.Y };
            if (rows.Count > 0 && Math.Abs(rows[^1].Y - place.Y) < 1)
            {
                var left = Math.Min(rows[^1].X, place.X);
                rows[^1] = rows[^1] with { X = left, Width = Math.Max(rows[^1].Max.X, place.X) - left };
            }
            else
                rows.Add(place);
        }
        return rows;
    }

    /// <summary>The layout counts code points.</summary>
    int ToShown(int index) => shown.ToShown(index);

    int FromShown(int codePoint) => shown.FromShown(codePoint);
}

public enum ContentType
{
    Any,
    Number,
    Decimal,
    Letters,
    Email,
    Password,
    Pin,
}
