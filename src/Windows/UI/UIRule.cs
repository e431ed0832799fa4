using Vorna.Engine;

namespace Vorna;

/// <summary>Rules that the client brings along.</summary>
public sealed class UIRule : PopupUIBase, IOpensWith<LocalRuleInfo>
{
    [Bind("Panel/TitleBg/Title")] readonly Text txtTitle = null!;
    [Bind("Panel/Content/Text")] readonly Text txtContent = null!;
    [Bind("Panel/Content")] readonly ScrollView page = null!;

    public void Display(LocalRuleInfo info)
    {
        (txtTitle.Key, txtContent.Content) = (info.TextTitle, TextFormat.Fill(LocalizationManager.GetLocalizationData(info.TextContent), info.Values));
        page.VerticalPosition = 1;
    }
}
