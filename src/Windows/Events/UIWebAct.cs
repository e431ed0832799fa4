using System.Globalization;

namespace Vorna;

/// <summary>The page of an event. It is opened with its address, which may have words for the page already.</summary>
public sealed class UIWebAct : BaseH5Popup, IOpensWith<string>
{
    public void Display(string address)
    {
        base.Display();
        Load(string.Create(CultureInfo.InvariantCulture, $"{address}{(address?.Contains('?') == true ? '&' : '?')}lang={LanguageManager.Inst.LangID}&timestamp={TimeHelper.ServerSeconds}"));
    }
}
