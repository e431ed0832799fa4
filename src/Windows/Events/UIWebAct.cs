using System.Globalization;

namespace Vorna;

/// <summary>The page of an event. It is opened with the address, or with that and further words for it.</summary>
public sealed class UIWebAct : BaseH5Popup
{
    public override void Display(object? arg)
    {
        base.Display(arg);
        var (url, extra) = arg switch
        {
            string address => (address, ""),
            IReadOnlyList<string> and [var address, var words, ..] => (address, words),
            _ => ("", ""),
        };
        Load(string.Create(CultureInfo.InvariantCulture, $"{url}?lang={LanguageManager.Inst.LangID}&timestamp={TimeHelper.ServerSeconds}{(extra.Length > 0 ? "&" : "")}{extra}"));
    }
}
