using System.Globalization;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>How many stars the player got while the seats were shining.</summary>
public sealed class UILightingGameTips : PopupUIBase, IOpensWith<LightingGameSummaryRes>
{
    [Bind] readonly Text before = null!;
    [Bind] readonly Text count = null!;
    [Bind] readonly Text after = null!;

    /// <summary>The number stands large between the words, wherever a language puts it.</summary>
    public void Display(LightingGameSummaryRes sum)
    {
        const string Place = "|";
        var words = TextFormat.Fill(LocalizationManager.GetLocalizationData("star_received_end"), sum.Support, new Marked(Place)).Split(Place);
        (before.Content, after.Content) = (words[0].Trim(), words.Length > 1 ? words[1].Trim() : "");
        before.Node.SetActive(before.Content.Length > 0);
        after.Node.SetActive(after.Content.Length > 0);
        count.Content = sum.Support.ToString("N0", CultureInfo.InvariantCulture);
    }
}
