using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The country whose code is put before a number: its flag and the code. A tap opens the list of countries.</summary>
public sealed class CountryButton : Button
{
    [Bind("Nation/flag")] readonly Image flag = null!;
    [Bind] readonly Text Text = null!;

    protected override void OnCreated() => onClick.Add(static () => UIManager.Inst.ShowUIForms(UIDataMgr.UICountry, true));

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Hear(EventManager.Inst.areaCodeChangedLogin, Show);
        if (PPDefine.GetUserLoginCountry() is { } country)
            Show(country);
    }

    void Show(NationalityModel country)
    {
        Text.Content = PhoneNumbers.AreaText(country.areaCode ?? "");
        AssetLoader.GetCountryPic(country.flagUrl, flag);
    }
}
