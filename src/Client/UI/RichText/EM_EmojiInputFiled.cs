using Vorna;
using Vorna.Engine;

namespace EmojiText;

/// <summary>
/// Stands beside an input field: what is typed shows its emoji as the pictures of the game and keeps to a length, and a mention can stand before it.
/// </summary>
public sealed class EM_EmojiInputFiled : Component
{
    /// <summary>Of the field's width a mention takes at most this much.</summary>
    const float MentionPart = 0.45f;

    const float MentionGap = 12;

    [Bind] int maxCharLength = 16;
    [Bind] readonly string mentionColour = "lagoon-3";
    [Bind] readonly bool m_popRichText = false;
    [Bind] readonly string[] m_richTags = ["b", "i", "size", "color", "material"];

    InputField? mInputField;
    EmojiText? mEmojiText, atText;
    string atUser = "";
    Action<string>? changeAction, endAction;

    /// <summary>How long the text can be; an ideograph counts two.</summary>
    public int MaxCharLength
    {
        get => maxCharLength;
        set
        {
            maxCharLength = value;
            Limit();
        }
    }

    /// <summary>A mention like "@Omar " that belongs to the text and stands before it. Backspace at the start takes it away.</summary>
    public string m_atUser
    {
        get => atUser;
        set
        {
            atUser = value ?? "";
            Limit();
            ShowMention();
        }
    }

    /// <summary>The whole text, the mention included.</summary>
    public string InputFieldText => Field is { } input ? atUser + input.Content : "";

    public string GetInputText() => InputFieldText;

    InputField? Field => mInputField ??= GetComponent<InputField>();

    protected override void OnCreated()
    {
        if (Field is not { } input)
        {
            Log.Error($"{Describe()}: there is no input field beside it");
            return;
        }
        mEmojiText = input.UseLabel<EmojiText>();
        input.Weigh = KestroHelper.GetEmojiTextLength;
        Limit();
        input.onChanged.Add(OnInputChange);
        input.onEndEdit.Add(OnInputEnd);
        input.onBackAtStart.Add(DropMention);
    }

    void Limit() => Field?.CharacterLimit = Math.Max(1, maxCharLength - KestroHelper.GetEmojiTextLength(atUser));

    public void RegisterChangeAction(Action<string>? action) => changeAction = action ?? changeAction;

    public void RegisterEndAction(Action<string>? action) => endAction = action ?? endAction;

    public void SetAtUser(string str) => m_atUser = str;

    public void SetInputText(string? str) => Field?.Content = atUser.Length > 0 ? (str ?? "").Replace(atUser, "") : str ?? "";

    /// <summary>Puts a name into the field, shortened until it fits.</summary>
    public string OptimizeName(string name, int len, bool endstr = true, float maxWidth = 0, bool lessLenShowEndStr = false)
    {
        var fitting = mEmojiText?.OptimizeName(name, len, endstr, maxWidth, lessLenShowEndStr) ?? name;
        SetInputText(fitting);
        return fitting;
    }

    public void ClearText()
    {
        m_atUser = "";
        Field?.SetWithoutEvent("");
    }

    void OnInputChange(string value)
    {
        if (m_popRichText && CheckRichText(value) is { } broken)
        {
            value = value.Replace(broken, "");
            Field!.SetWithoutEvent(value);
        }
        changeAction?.Invoke(atUser + value);
    }

    void OnInputEnd(string value) => endAction?.Invoke(atUser + value);

    /// <summary>A mention whose closing tag has lost its end, or null.</summary>
    string? CheckRichText(string value)
    {
        if (m_richTags.FirstOrDefault(tag => value.EndsWith($"</{tag}", StringComparison.Ordinal)) is not { } name)
            return null;
        var start = value.LastIndexOf($"<{name}", StringComparison.Ordinal);
        return start >= 0 && value.IndexOf('@', start) >= 0 ? value[start..] : null;
    }

    // The mention

    void DropMention()
    {
        if (atUser.Length == 0)
            return;
        m_atUser = "";
        changeAction?.Invoke(InputFieldText);
    }

    /// <summary>As much of it as fits into the field, which may have another width now.</summary>
    public void ShowMention()
    {
        if (mEmojiText == null || atUser.Length == 0 && atText == null)
            return;
        atText ??= MakeMention(mEmojiText);
        atText.Node.SetActive(atUser.Length > 0);
        atText.OptimizeName(atUser.Trim(), atUser.Length, maxWidth: Node.Size.X * MentionPart);
        atText.Node.Size = atText.Node.Size with { X = atText.PreferredWidth };
        Field!.HidesHint = atUser.Length > 0;
        Field.Lead = atUser.Length > 0 ? atText.PreferredWidth + MentionGap : 0;
    }

    EmojiText MakeMention(EmojiText typed)
    {
        var area = typed.Node.Parent!;
        var node = new Node("AtText", area.Parent) { AnchorMin = new(0, 0), AnchorMax = new(0, 1), Pivot = new(0, 0.5f), AnchoredPosition = new(area.OffsetMin.X, 0) };
        var label = node.AddComponent<EmojiText>();
        (label.Style, label.FontSize, label.Alignment, label.Touchable) = ("body", typed.FontSize, "left", false);
        label.Color = StyleSheet.Colour(mentionColour);
        return label;
    }
}
