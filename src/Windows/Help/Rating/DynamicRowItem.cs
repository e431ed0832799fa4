/*
 * Puts the words of a tag into a label and widens its layout element to fit them.
 */
using Vorna.Engine;
using static Game.Config.CommentTagConfigData;

namespace Game;

/// <summary>A label as wide as its words.</summary>
public sealed class DynamicRowItem : Component
{
    [Bind("Text")] readonly Text content = null!;

    /// <summary>Round the words.</summary>
    [Bind] readonly float offsetWidth;

    CommentData? data;

    /// <summary>
    /// 0 until UpdateContent has been given a tag.
    /// </summary>
    public int Tag => data?.tag ?? 0;

    /// <returns>Its width.</returns>
    public float UpdateContent(CommentData tag)
    {
        data = tag;
        content.Content = tag.content;
        var element = GetComponent<LayoutElement>()!;
        // With a MinWidth of 100 and an offset of 20, words 60 wide give 100 and words 90 wide
        // give 110.
        return element.PreferredWidth = Math.Max(element.MinWidth, content.PreferredWidth + offsetWidth);
    }
}
