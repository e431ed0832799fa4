using System.Globalization;
using System.Text;
using Vorna.Engine;

namespace Vorna;

/// <summary>Folds a long line to two rows that end in a word; a tap on it shows the whole.</summary>
public sealed class MoreTextClick : Component
{
    /// <summary>So long a line stays once it is unfolded: it is longer than those that are read at a glance.</summary>
    public const float ReadingTime = 10;

    const float GrowTime = 0.18f;
    const float emojiWidth = 44.4f, showHeight = 90, Gap = 3;
    const string Dots = "...";

    [Bind] readonly Button btn = null!;
    [Bind("btn/more")] readonly Text more = null!;
    [Bind("m_txtMsg")] readonly EmojiText.EmojiText msg = null!;

    string full_content = "";

    public event Action? Unfolded;

    public float ShownHeight => Math.Min(msg.PreferredHeight, more.Node.ActiveInHierarchy ? more.PreferredHeight : float.MaxValue);

    static string MoreWord => LocalizationManager.GetLocalizationData("more");

    protected override void OnCreated() => btn.onClick.Add(Unfold);

    public void SetMsg(string text)
    {
        full_content = text;
        msg.Content = text;
        LayoutRebuilder.Now(Node);
        var isLong = msg.PreferredHeight > showHeight;
        btn.Node.SetActive(isLong);
        msg.Alpha = isLong ? 0 : 1;
        if (!isLong)
            return;
        // Whole words take more room than their letters.
        for (var kept = Fold(text); kept.Length > 0; kept = WithoutLastWord(kept))
        {
            more.Content = $"{Text.Literal(kept)}{Dots}<color=#4C7EFF><u>{MoreWord}</u></color>";
            if (more.PreferredHeight <= showHeight)
                break;
        }
    }

    static string WithoutLastWord(string text) => text.LastIndexOf(' ') is > 0 and var end ? text[..end].TrimEnd() : "";

    public void Hide() => btn.Node.SetActive(false);

    /// <summary>The first row as it is wide, and of the second what leaves room for the word.</summary>
    string Fold(string text)
    {
        var (width, used, isSecond) = (msg.Node.Size.X, 0f, false);
        var budget = width;
        var kept = new StringBuilder();
        for (var signs = StringInfo.GetTextElementEnumerator(text); signs.MoveNext();)
        {
            var sign = signs.GetTextElement();
            var wide = IsPicture(sign) ? emojiWidth : msg.GetTextWidth(sign);
            used += wide;
            if (used > budget && isSecond)
                break;
            kept.Append(sign);
            if (used <= budget)
                continue;
            (isSecond, used) = (true, wide);
            budget = width - msg.GetTextWidth(Dots) - msg.GetTextWidth(MoreWord) - Gap;
        }
        return Whole(text, kept.Length);
    }

    /// <summary>A word cut in two is no word, and in Arabic its letters change.</summary>
    static string Whole(string text, int end) =>
        end < text.Length && text[end] != ' ' && WithoutLastWord(text[..end]) is { Length: > 0 } words ? words : text[..end];

    static bool IsPicture(string sign) => char.IsSurrogate(sign[0]) || sign[0] is >= '\u2702' and <= '\u27B0';

    void Unfold()
    {
        btn.Node.SetActive(false);
        msg.Content = full_content;
        Tweens.Value(0, 1, GrowTime, alpha => msg.Alpha = alpha).With(Eases.InCubic).On(Node);
        Tweens.Value(Node.SizeDelta.Y, msg.PreferredHeight + 44, GrowTime, height => Node.SizeDelta = Node.SizeDelta with { Y = height }).With(Eases.OutQuad).On(Node);
        Unfolded?.Invoke();
    }
}
