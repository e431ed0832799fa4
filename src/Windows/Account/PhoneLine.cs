using Vorna.Engine;

namespace Vorna;

/// <summary>A phone number as it is read, with the flag of its country.</summary>
public sealed class PhoneLine : Component
{
    [Bind("Nation/flag")] readonly Image flag = null!;
    [Bind] readonly Text Text = null!;

    public void Show(string areaCode, string number)
    {
        Text.Content = PhoneNumbers.Write(areaCode, number);
        var chosen = PPDefine.GetUserLoginCountry();
        var country = chosen?.areaCode == areaCode ? chosen : PlayerData.Inst.countryDatas.Find(country => country.areaCode == areaCode);
        AssetLoader.GetCountryPic(country?.flagUrl, flag);
    }
}
