using Common;
using TravelFunGame;

namespace Vorna;

/// <summary>What stops and countries are called in the language of the app.</summary>
public static class TravelPlaces
{
    public static string NameOf(SpotConfig spot) => spot.spotNames.Count == 0 ? "Unknown"
        : spot.spotNames.Find(static name => name.languageId == (LanguageIdPelmar)LanguageManager.Inst.LangID)?.Content ?? "";

    public static VornaSwagger.NationalityModel? CountryOf(int id) => id == 0 ? null : PlayerData.Inst.countryDatas.Find(country => country.id == id);
}
