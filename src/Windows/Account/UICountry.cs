using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The countries, first those that are often chosen where the player's language is spoken.</summary>
public sealed class UICountry : PopupUIBase, IOpensWith<bool>
{
    const string World = "World";
    const int RowsWithoutScrolling = 6;

    [Bind] readonly List Scroll = null!;
    [Bind] readonly Button Confrim = null!;

    /// <summary>The rows in order; without a country they are headings.</summary>
    readonly List<(string Template, NationalityModel? Country)> m_items = [];

    bool m_isShowCode;
    int m_currentItem;

    sealed class HotCountry
    {
        public List<HotCountryData>? datas;
    }

    sealed class HotCountryData
    {
        public int name;
        public List<string>? hots;
    }

    protected override void InitComponent()
    {
        Bind(Confrim, OnConfrimBtnDown);
        Scroll.Rows(() => m_items, static line => line, (ListItem row, (string Template, NationalityModel? Country) line, int place) =>
        {
            if (line.Country != null)
                ShowCountry(row.GetComponent<CountryItemLogin>()!, line.Country, place);
        }, static line => line.Template);
    }

    /// <param name="arg">Whether the codes are shown.</param>
    public void Display(bool arg)
    {
        m_isShowCode = arg;
        var names = PlayerData.Inst.countryDatas.Where(static country => country.name != World).Select(static country => (country, name: country.LocalizeName));
        var countries = names.OrderBy(static entry => entry.name, StringComparer.CurrentCulture).Select(static entry => entry.country).ToList();
        var hot = ReadHotCountries();
        m_items.Clear();
        if (countries.Exists(IsHot))
        {
            m_items.Add(("hot", null));
            m_items.AddRange(countries.Where(IsHot).Select(Row));
        }
        m_items.Add(("all", null));
        m_items.AddRange(countries.Select(Row));

        var chosen = PPDefine.GetUserCountryIDLogin();
        m_currentItem = m_items.FindIndex(row => row.Country?.id == chosen);
        Scroll.Refresh(fromTop: true);
        if (m_currentItem > RowsWithoutScrolling)
            Scroll.MoveTo(m_currentItem - 1);

        bool IsHot(NationalityModel country) => hot.Contains(country.id.ToString(CultureInfo.InvariantCulture));
        static (string, NationalityModel?) Row(NationalityModel country) => ("Item", country);
    }

    static HashSet<string> ReadHotCountries()
    {
        var all = Utils.JDeserializeObject<HotCountry>(PlayerData.Inst.countryInfo)?.datas ?? [];
        return [.. all.Where(static entry => entry.name == (int)LanguageManager.Inst.Language).SelectMany(static entry => entry.hots ?? [])];
    }

    void ShowCountry(CountryItemLogin row, NationalityModel country, int index)
    {
        row.SetInfo(index, country, m_isShowCode);
        row.SetColor(index == m_currentItem);
        row.m_OnClick = Select;
    }

    void Select(int index)
    {
        var before = m_currentItem;
        m_currentItem = index;
        ShowChoice(before);
        ShowChoice(index);
    }

    void ShowChoice(int index) => Scroll.ShownItem(index)?.GetComponent<CountryItemLogin>()?.SetColor(index == m_currentItem);

    void OnConfrimBtnDown()
    {
        CloseUIForm();
        if (m_items.ElementAtOrDefault(m_currentItem).Country is not { } country)
            return;
        PPDefine.SetUserCountryIDLogin(country);
        // Whoever has an account has his country there, wherever his phone comes from.
        if (PlayerData.Inst.id == 0)
            PlayerData.Inst.Country = country;
    }
}
