using System.Globalization;

namespace Vorna;

/// <summary>Settings by player: the key is followed by a separator and the player's id, 0 while nobody is logged in.</summary>
public static class PlayerPrefsUtil
{
    public static void SetBool(string key, bool value) => PlayerPrefs.SetInt(key, value ? 1 : 0);

    public static bool GetBool(string key, bool defaultValue) => PlayerPrefs.GetInt(key, defaultValue ? 1 : 0) > 0;

    public static void SetBoolWithID(string key, bool value, string splitValue) => SetBool(WithID(key, splitValue), value);

    public static bool GetBoolWithID(string key, bool defaultValue, string splitValue) => GetBool(WithID(key, splitValue), defaultValue);

    public static void SetIntWithID(string key, int value, string splitValue) => PlayerPrefs.SetInt(WithID(key, splitValue), value);

    public static int GetIntWithID(string key, int defaultValue, string splitValue) => PlayerPrefs.GetInt(WithID(key, splitValue), defaultValue);

    public static void SetFloatWithID(string key, float value, string splitValue) => PlayerPrefs.SetFloat(WithID(key, splitValue), value);

    public static float GetFloatWithID(string key, float defaultValue, string splitValue) => PlayerPrefs.GetFloat(WithID(key, splitValue), defaultValue);

    public static void SetStringWithID(string key, string value, string splitValue) => PlayerPrefs.SetString(WithID(key, splitValue), value);

    public static string GetStringWithID(string key, string defaultValue, string splitValue) => PlayerPrefs.GetString(WithID(key, splitValue), defaultValue);

    public static bool HasKeyWithID(string key, string splitValue) => PlayerPrefs.HasKey(WithID(key, splitValue));

    public static void DeleteKeyWithID(string key, string splitValue) => PlayerPrefs.DeleteKey(WithID(key, splitValue));

    /// <summary>Marks the key for today, by the device's calendar.</summary>
    public static void SetKeyTime(string key, string splitValue) =>
        SetStringWithID(key, Now.Ticks.ToString(CultureInfo.InvariantCulture), splitValue);

    public static bool IsKeySameDay(string key, string splitValue) =>
        long.TryParse(GetStringWithID(key, "", splitValue), NumberStyles.Integer, CultureInfo.InvariantCulture, out var ticks)
        && ticks >= 0 && ticks <= DateTime.MaxValue.Ticks
        && new DateTime(ticks).Date == Now.Date;

    static DateTime Now => Device.Clock.GetLocalNow().DateTime;

    static string WithID(string key, string splitValue) => string.Create(CultureInfo.InvariantCulture, $"{key}{splitValue}{PlayerData.Inst.id}");
}
