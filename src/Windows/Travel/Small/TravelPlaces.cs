using Common;
using TravelFunGame;

namespace Vorna;

/// <summary>What stops and countries are called in the language of the app.</summary>
public static class TravelPlaces
{
    public static string NameOf(SpotConfig spot) => spot.spotNames.Count == 0 ? "Unknown"
        : spot.spotNames.Find(static name => name.languageId == (LanguageIdPelmar)LanguageManager.Inst.LangID)?.Content ?? "";

    /// <summary>By its name in any language: the player may have chosen another one since he was told it.</summary>
    public static SpotConfig? Named(string name) => VornaTravelLogic.Inst.LogicData.SpotConfigs.Find(spot => spot.spotNames.Exists(known => known.Content == name));

    public static VornaSwagger.NationalityModel? CountryOf(int id) => id == 0 ? null : PlayerData.Inst.countryDatas.Find(country => country.id == id);
}
