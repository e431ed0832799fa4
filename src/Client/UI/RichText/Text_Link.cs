using System.Globalization;
using System.Text.RegularExpressions;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// A text written on the server, with links like <c>&lt;a t=room i=1234&gt;our room&lt;/a&gt;</c> that can be tapped, and emoji like <c>&lt;a t=emoji i=smile&gt;&lt;/a&gt;</c>.
/// </summary>
public sealed partial class Text_Link : Text, IPointerDown, IPointerClick
{
    const string LinkColour = "#1E3CD7";
    const float EmojiSize = 1.2f;

    Action<string>? linkFunc_Cb;
    Action? linkFunc_Empty;
    (string Text, bool HasLinks, string Markup) read = ("", false, "");

    /// <summary>Somebody takes the taps. Until then links look like the words around them.</summary>
    bool HasLinks => linkFunc_Cb != null;

    protected override string Markup
    {
        get
        {
            if (read.Text != Content || read.HasLinks != HasLinks)
                read = (Content, HasLinks, Stray().Replace(Link().Replace(Content, Write), ""));
            return read.Markup;
        }
    }

    string Write(Match link)
    {
        var (type, name, text) = (link.Groups[1].Value, link.Groups[2].Value, link.Groups[3].Value);
        if (type != "emoji")
            return HasLinks ? $"<link={name}><color={LinkColour}>{text}</color></link>" : text;
        return EmojiHelper.PathOf(name.ToLowerInvariant(), out var isEmoji) is { } path
            ? string.Create(CultureInfo.InvariantCulture, $"<quad sprite={path} size={EmojiSize}{(isEmoji ? "" : " tint")}>")
            : "";
    }

    /// <summary>Who is told the name of a tapped link, and of taps beside the links.</summary>
    public void Set_TextLinkFuncCB(Action<string>? linkFunc_Cb, Action? linkFunc_Empty = null)
    {
        (this.linkFunc_Cb, this.linkFunc_Empty) = (linkFunc_Cb, linkFunc_Empty);
        Node.Report(Changes.Look | Changes.Layout);
    }

    /// <summary>Only what takes the press gets the click, also on a card that can be tapped itself.</summary>
    public void OnPointerDown(PointerEvent pointer)
    {
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (LinkAt(Node.WorldToLocal(pointer.Position)) is { } name)
            linkFunc_Cb?.Invoke(name);
        else
            linkFunc_Empty?.Invoke();
    }

    [GeneratedRegex(@"<a t=([A-Za-z]+) i=([^>\n\s]+)>(.*?)</a>", RegexOptions.Singleline)]
    private static partial Regex Link();

    /// <summary>What is left of links that are not complete.</summary>
    [GeneratedRegex(@"</?a\b[^<>]*>")]
    private static partial Regex Stray();
}
