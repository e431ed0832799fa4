using System.Globalization;

namespace Vorna;

// What pages remember: for everybody on this device, for one player, or until the game ends. The game's own settings are out of their reach.
public sealed partial class PageBridge
{
    /// <summary>The answer for a number that nobody has stored.</summary>
    const int Missing = -9999;

    static string DontPop(string popup) => PPDefine.H5_ACTIVITY_DONT_POP.Replace("{0}", popup);

    void AddMemory()
    {
        Get("getIntMem", "getIntMemRes", static key => PlayerPrefs.GetInt(key, Missing));
        Get("getFloatMem", "getFloatMemRes", static key => PlayerPrefs.GetFloat(key, Missing));
        Get("getStrMem", "getStrMemRes", static key => PlayerPrefs.GetString(key));
        Get("getUserStrMem", "getUserStrMemRes", static key => PlayerPrefsUtil.GetStringWithID(key, "", "_"));
        Get("getIntCache", "getIntCacheRes", static key => GameData.Inst.GetCacheByKey(key, Missing));
        Set("setIntMem", "setIntMemRes", static (key, value) => PlayerPrefs.SetInt(key, (int)NumberOf(value)));
        Set("setFloatMem", "setFloatMemRes", static (key, value) => PlayerPrefs.SetFloat(key, (float)NumberOf(value)));
        Set("setStrMem", "setStrMemRes", static (key, value) => PlayerPrefs.SetString(key, value));
        Set("setUserStrMem", "setUserStrMemRes", static (key, value) => PlayerPrefsUtil.SetStringWithID(key, value, "_"));
        Set("setIntCache", "setIntCacheRes", static (key, value) => GameData.Inst.SetCacheByKey(key, (int)NumberOf(value)));
        Name("setMemKey", "setMemKeyRes", static key => GameData.Inst.SetWebMemKey(key));
        Name("deleteMemKey", "deleteMemKeyRes", static key => GameData.Inst.DeleteWebMemKey(key));
        Name("setCacheKey", "setCacheKeyRes", static key => GameData.Inst.SetWebMemCache(key));
        Name("deleteCacheKey", "deleteCacheRes", static key => GameData.Inst.DeleteWebCacheKey(key));
        Actions["getDontPopupAgain"] = message => WithNumber(message, "id", id => Answer("getDontPopupAgainRes", PlayerPrefsUtil.GetIntWithID(DontPop($"{id}"), 0, "_")));
        Actions["setDontPopupAgain"] = message => WithNumber(message, "id", id => WithNumber(message, "value", value =>
        {
            PlayerPrefsUtil.SetIntWithID(DontPop($"{id}"), value, "_");
            Answer("setDontPopupAgainRes", value);
        }));
    }

    void Get(string question, string answer, Func<string, object> read) => Actions[question] = message =>
    {
        if (GameData.IsForPages(message["key"]))
            Answer(answer, read(message["key"]));
    };

    void Set(string question, string answer, Action<string, string> write) => Actions[question] = message =>
    {
        if (message.Read("message") is not { } pair || pair["key"]?.ToString() is not { } key || !GameData.IsForPages(key))
            return;
        write(key, pair["value"]?.ToString() ?? "");
        Answer(answer);
    };

    void Name(string question, string answer, Action<string> remember) => Actions[question] = message =>
    {
        if (message["key"].Length > 0 && !GameData.IsForPages(message["key"]))
            return;
        remember(message["key"]);
        Answer(answer);
    };

    static double NumberOf(string value) => value == "true" ? 1
        : double.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && Math.Abs(number) <= int.MaxValue ? number : 0;
}
