namespace Vorna.Engine;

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

/// <summary>A line or several that a person types.</summary>
public class InputField : Selectable
{
    [Bind] string content = "";
    [Bind] int limit;
    [Bind] ContentType type;
    [Bind] bool multiline;
    [Bind] bool readOnly;

    public Listeners<string> onChanged { get; } = new();

    /// <summary>The field has lost the focus, or return was pressed.</summary>
    public Listeners<string> onEndEdit { get; } = new();

    public Listeners<string> onSubmit { get; } = new();

    public Listeners onFocus { get; } = new();

    public string Content
    {
        get => content;
        set
        {
            if (content == value)
                return;
            SetWithoutEvent(value);
            onChanged.Invoke(content);
        }
    }

    /// <summary>What stands there while nothing is typed.</summary>
    public string Placeholder { get; set; } = "";

    /// <summary>Most characters, 0 for any number.</summary>
    public int CharacterLimit { get => limit; set => limit = value; }

    public ContentType ContentType { get => type; set => type = value; }

    public bool Multiline { get => multiline; set => multiline = value; }

    public bool ReadOnly { get => readOnly; set => readOnly = value; }

    public bool IsFocused { get; private set; }

    public int Caret { get; set; }

    public void SetWithoutEvent(string text) => content = text;

    public void Focus() => IsFocused = true;

    public void Unfocus() => IsFocused = false;
}
