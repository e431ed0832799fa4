using VornaSwagger;

namespace Vorna;

/// <summary>Countries as the player reads them.</summary>
public static class CountryRules
{
    const string World = "World";

    extension(NationalityModel country)
    {
        /// <summary>The country's name in the language of the app.</summary>
        public string LocalizeName
        {
            get
            {
                var own = country.languageContent?.Find(text => text.languageId == LanguageManager.Inst.LangID)?.content;
                return string.IsNullOrEmpty(own) ? LocalizationManager.GetLocalizationData(country.name) : own;
            }
        }

        /// <summary>The whole world first, then by name.</summary>
        public int CompareTo(NationalityModel other) =>
            (country.name == World, other.name == World) switch
            {
                (true, true) => 0,
                (true, false) => -1,
                (false, true) => 1,
                _ => string.Compare(country.LocalizeName, other.LocalizeName, StringComparison.CurrentCulture),
            };
    }
}
