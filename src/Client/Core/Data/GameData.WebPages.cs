using System.Reflection;
using Vorna.Engine;

namespace Vorna;

// What activity pages keep in the client. They name the keys, so the client's own keys are out of their reach.
public sealed partial class GameData
{
    const int Forgotten = -9999;

    static readonly Lazy<string[]> ownKeys = new(static () =>
    [
        .. typeof(PPDefine).GetFields(BindingFlags.Public | BindingFlags.Static).Select(field => field.GetValue(null)).OfType<string>().Select(key => key.Split('{')[0]),
        "CachePlayersList", "hotCountryInfo", "ReportClientVersionRequest", "AttactMessage", "BagItemExpireCache", "GiftPopularCache", "tutorial",
        "MicUpGuideCache", "PrivateChatGiftCommonCache", "PrivateChatGiftEffectPlay", "goldpass", "startPopTime", "nextStartPopTime",
    ]);

    readonly Dictionary<string, int> m_webCaches = [];
    public string m_webMemKey = "";
    public string m_webCacheKey = "";

    public void SetWebMemKey(string? key) => m_webMemKey = key ?? "";

    public void SetWebMemCache(string? key) => m_webCacheKey = key ?? "";

    public void DeleteWebMemKey(string? key)
    {
        if (IsForPages(key))
            PlayerPrefs.DeleteKey(key!);
    }

    /// <summary>Marks the page's key instead of deleting it.</summary>
    public void DeleteWebMemKeySelf()
    {
        if (IsForPages(m_webMemKey))
            PlayerPrefs.SetInt(m_webMemKey, Forgotten);
    }

    public static bool IsForPages(string? key)
    {
        if (string.IsNullOrEmpty(key))
            return false;
        if (!ownKeys.Value.Any(own => own.Length > 0 && key.StartsWith(own, StringComparison.OrdinalIgnoreCase)))
            return true;
        Log.Warning($"A page asked for the client's own setting {key}");
        return false;
    }

    public int GetCacheByKey(string key, int defaultVal) => m_webCaches.GetValueOrDefault(key, defaultVal);

    public void SetCacheByKey(string key, int val) => m_webCaches[key] = val;

    public void DeleteWebCacheKey(string? key) => m_webCaches.Remove(key ?? "");

    public void DeleteWebCacheSelf() => DeleteWebCacheKey(m_webCacheKey);
}
