using Vorna;

namespace VornaSwagger;

public partial class NationalityModel : IComparable<NationalityModel>
{
    const string World = "World";

    /// <summary>The country's name in the language of the app.</summary>
    public string LocalizeName
    {
        get
        {
            var own = languageContent?.Find(text => text.languageId == LanguageManager.Inst.LangID)?.content;
            return string.IsNullOrEmpty(own) ? LocalizationManager.GetLocalizationData(name) : own;
        }
    }

    /// <summary>The whole world first, then by name.</summary>
    public int CompareTo(NationalityModel? other) =>
        (name == World, other?.name == World) switch
        {
            (true, true) => 0,
            (true, false) => -1,
            (false, true) => 1,
            _ => string.Compare(LocalizeName, other?.LocalizeName, StringComparison.CurrentCulture),
        };
}
