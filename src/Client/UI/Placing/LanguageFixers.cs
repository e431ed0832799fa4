using System.Numerics;
using Vorna.Engine;

namespace Vorna;

// The screen turns its sides round by itself in Arabic, pictures of arrows included, and every label joins, orders and breaks Arabic letters.
// What is left to fix are sizes, places and gaps that one language needs otherwise. Nothing else of that kind has a component:
// no mirroring by negative scales, no extra room behind labels, no lines broken by hand.

/// <summary>Fixes something for Arabic and puts it back for the other languages.</summary>
public abstract class LanguageFixer : Component
{
    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.languageChanged, Fix);
        Fix((GameLanguageId)LanguageManager.Inst.LangID);
    }

    void Fix(GameLanguageId language) => Fix(language == GameLanguageId.Arabic);

    protected abstract void Fix(bool isArabic);
}

/// <summary>Letters of another size.</summary>
public sealed class ArabicFontFixer : LanguageFixer
{
    [Bind] readonly int m_ArbicSize;
    [Bind] readonly int m_oriSize;

    protected override void Fix(bool isArabic) => GetComponent<Text>()?.FontSize = isArabic ? m_ArbicSize : m_oriSize;
}

/// <summary>Another place, counted from the side where reading begins.</summary>
public sealed class ArabicPosFixer : LanguageFixer
{
    [Bind] readonly Vector2 m_ArbicPos;
    [Bind] readonly Vector2 m_oriPos;

    protected override void Fix(bool isArabic) => Node.AnchoredPosition = isArabic ? m_ArbicPos : m_oriPos;
}

/// <summary>Other gaps between the things of a row.</summary>
public sealed class ArabicSpacing : LanguageFixer
{
    [Bind] readonly float m_arabicSpcing;
    [Bind] readonly float m_norSpcing;
    [Bind] readonly HBox? m_group = null;

    protected override void Fix(bool isArabic) => (m_group ?? GetComponent<HBox>())?.Gap = isArabic ? m_arabicSpcing : m_norSpcing;
}

/// <summary>Shows a text in lines that fit its label, in whatever language it is.</summary>
public static class ArabicLineFixer
{
    public static void FixLine(Text? textComponent, string? str) => textComponent.Alive()?.Content = str ?? "";

    /// <param name="count">How wide a line may be; the label's own width does that here.</param>
    public static void FixLine(Text? textComponent, string? str, int count)
    {
        if (count > 0)
            textComponent.Alive()?.Wrap = true;
        FixLine(textComponent, str);
    }

    public static void FixLineByKey(Text? textComponent, string key, int count) => FixLine(textComponent, LocalizationManager.GetLocalizationData(key), count);
}
