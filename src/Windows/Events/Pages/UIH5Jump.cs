using System.Globalization;
using VornaSwagger;

namespace Vorna;

/// <summary>Tells of an event, and leads there.</summary>
public sealed class UIH5Jump : BaseH5Popup, IOpensWith<ActivityPopupInfoModel>
{
    public void Display(ActivityPopupInfoModel arg)
    {
        if (arg is { activeUrl: { Length: > 0 } url })
            Load(string.Create(CultureInfo.InvariantCulture, $"{url}?lang={LanguageManager.Inst.LangID}"));
    }
}
