namespace Vorna;

/// <summary>What the window with a web page and one button opens with.</summary>
public sealed class H5PopInfo
{
    public H5RuleType RuleType;
    public string title = "";
    public string okTxt = "";
    public Action? okAction;
    public Action? closeAction;
}
