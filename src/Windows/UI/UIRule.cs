using Vorna.Engine;

namespace Vorna;

/// <summary>Names the texts of <see cref="UIRule"/>.</summary>
public sealed class LocalRuleInfo
{
    public string TextTitle = "rules";
    public string TextContent = "";
}

/// <summary>Rules that the client brings along.</summary>
public sealed class UIRule : PopupUIBase
{
    [Bind("Panel/TitleBg/Title")] readonly Text txtTitle = null!;
    [Bind("Panel/Content/Text")] readonly Text txtContent = null!;
    [Bind("Panel/Content")] readonly ScrollView page = null!;

    public override void Display(object? arg)
    {
        base.Display(arg);
        if (arg is LocalRuleInfo info)
            (txtTitle.Key, txtContent.Key) = (info.TextTitle, info.TextContent);
        page.VerticalPosition = 1;
    }
}
