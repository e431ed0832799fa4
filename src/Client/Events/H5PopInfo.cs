namespace Vorna;

/// <summary>What the window with a page and up to two buttons opens with. A button without an action is not shown.</summary>
public sealed class H5PopInfo
{
    public H5RuleType RuleType;
    public string title = "";
    public Action? cancelAction;
    public Action? okAction;
    public Action? closeAction;
    public string cancelTxt = "";
    public string okTxt = "";
    public object?[]? Params;
}
