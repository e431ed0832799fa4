using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A country in the list, with its code when a number is to be typed.</summary>
public sealed class CountryItemLogin : Component
{
    [Bind("Flag/flag")] readonly Image flag = null!;
    [Bind("name")] readonly Text label = null!;
    [Bind("Id")] readonly Text code = null!;
    [Bind] readonly Node select = null!;

    int place;

    /// <summary>Runs with the row's place in the list.</summary>
    public Action<int>? m_OnClick { get; set; }

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() => m_OnClick?.Invoke(place));

    public void SetInfo(int place, NationalityModel info, bool isShowCode)
    {
        this.place = place;
        AssetLoader.GetCountryPic(info.flagUrl, flag);
        label.Content = info.LocalizeName;
        code.Content = PhoneNumbers.AreaText(info.areaCode ?? "");
        code.Node.SetActive(isShowCode);
    }

    public void SetColor(bool isSelected)
    {
        select.SetActive(isSelected);
        GetComponent<Image>()!.Style = isSelected ? "row self" : "row";
        code.Color = StyleSheet.Colour(isSelected ? "ink" : "ink-soft");
    }
}
