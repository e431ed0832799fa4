using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>The language of the game: chosen from the device's at the first start, then kept.</summary>
public sealed class LanguageManager : SingletonTemplate<LanguageManager>
{
    static readonly Dictionary<string, GameLanguageId> codes = new()
    {
        ["en"] = GameLanguageId.English,
        ["ar"] = GameLanguageId.Arabic,
        ["es"] = GameLanguageId.Spanish,
        ["pt"] = GameLanguageId.Portuguese,
    };

    GameLanguageId lanuge = GameLanguageId.English;

    public GameLanguageId Language
    {
        get => lanuge;
        private set
        {
            lanuge = value;
            LocalizationManager.Language = LanguageStrLower;
            Direction.RightToLeft = value == GameLanguageId.Arabic;
        }
    }

    public int LangID => (int)lanuge;

    public string LanguageStrLower => lanuge.ToString().ToLowerInvariant();

    protected override void Init() => Choose();

    /// <summary>Until the settings can be read, nobody knows which one the player wants.</summary>
    public void Choose()
    {
        if (PlayerPrefs.IsRead)
            InitLanguage(GetSystemLanguage());
        else
            Language = GetSystemLanguage();
        if (codes.TryGetValue(Launch.Language, out var asked))
            Language = asked;
    }

    static GameLanguageId GetSystemLanguage() => codes.GetValueOrDefault(CultureInfo.CurrentUICulture.TwoLetterISOLanguageName, GameLanguageId.English);

    /// <summary>Arabic is never chosen for the player.</summary>
    public void InitLanguage(GameLanguageId systemLanguage)
    {
        if (!PlayerPrefs.HasKey(PPDefine.Language))
            Store(systemLanguage is GameLanguageId.Spanish or GameLanguageId.Portuguese ? GameLanguageId.Spanish : GameLanguageId.English);
        var stored = (GameLanguageId)PlayerPrefs.GetInt(PPDefine.Language, (int)GameLanguageId.English);
        Language = stored is > 0 and < GameLanguageId.Count ? stored : GameLanguageId.English;
        UpdateLanguage(Language);
    }

    /// <summary>What is no language changes nothing.</summary>
    public void UpdateLanguage(GameLanguageId type)
    {
        if (!IsAnother(type))
            return;
        type = Spoken(type);
        Language = type;
        Store(type);
        EventManager.Inst.languageChanged.Invoke(type);
    }

    /// <summary>Whether the game would speak another language from then on.</summary>
    public bool IsAnother(GameLanguageId type) => Spoken(type) != Language && type is > 0 and < GameLanguageId.Count;

    /// <summary>Spanish stands in for Portuguese.</summary>
    static GameLanguageId Spoken(GameLanguageId type) => type == GameLanguageId.Portuguese ? GameLanguageId.Spanish : type;

    static void Store(GameLanguageId language) => PlayerPrefs.SetInt(PPDefine.Language, (int)language);
}
