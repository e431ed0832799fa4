using Vorna.Engine;

namespace Vorna;

/// <summary>The heading of a page of the skin shop.</summary>
public sealed class ThemeTitleItem : Component
{
    [Bind("Text")] readonly Text m_txt = null!;

    public void SetTxt(string key) => m_txt.Key = key;
}
