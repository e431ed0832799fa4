using System.Globalization;
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vorna;

/// <summary>Numbers from texts; what does not parse is 0.</summary>
public static class NumberUtils
{
    const NumberStyles AnyNumber = NumberStyles.Float | NumberStyles.AllowThousands;

    public static int ToInt(this string? str, CultureInfo? culture = null) => int.TryParse(str, NumberStyles.Integer, Use(culture), out var value) ? value : 0;

    public static long ToLong(this string? str, CultureInfo? culture = null) => long.TryParse(str, NumberStyles.Integer, Use(culture), out var value) ? value : 0;

    public static float ToFloat(this string? str, CultureInfo? culture = null) => float.TryParse(str, AnyNumber, Use(culture), out var value) ? value : 0;

    public static double ToDouble(this string? str, CultureInfo? culture = null) => double.TryParse(str, AnyNumber, Use(culture), out var value) ? value : 0;

    public static bool ToBoolean(this string? str) => bool.TryParse(str, out var value) && value;

    static CultureInfo Use(CultureInfo? culture) => culture ?? CultureInfo.InvariantCulture;

    /// <summary>From "(x, y, z)".</summary>
    public static Vector3 ToVector3(this string str)
    {
        var parts = Parts(str);
        return new Vector3(parts[0].ToFloat(), parts[1].ToFloat(), parts[2].ToFloat());
    }

    /// <summary>From "(x, y)".</summary>
    public static Vector2 ToVector2(this string str)
    {
        var parts = Parts(str);
        return new Vector2(parts[0].ToFloat(), parts[1].ToFloat());
    }

    static string[] Parts(string str) => str.Replace("(", "").Replace(")", "").Split(',');

    public static string SubStringFix(this string st, int startIndex, int length) => st.Substring(startIndex, Math.Max(0, length));
}

/// <summary>Values from JSON whose kind the servers do not keep to. What cannot be read is 0 or false, and logged.</summary>
public static class JsonTreeExtensions
{
    public static int ToInt32(this JsonNode? json) => Read(json, static text => text.ToInt(), static number => unchecked((int)(long)number));

    public static long ToLong(this JsonNode? json) => Read(json, static text => text.ToLong(), static number => (long)number);

    public static float ToFloat(this JsonNode? json) => (float)json.ToDouble();

    public static double ToDouble(this JsonNode? json) => Read(json, static text => text.ToDouble(), static number => (double)number);

    public static bool ToBoolean(this JsonNode? json) => Read(json, static text => text.ToBoolean(), static number => (long)number == 1);

    public static bool ConvertIntToBool(this JsonNode? json) => json?.ToString() == "1";

    public static Vector3 ToVector3(this JsonNode json) => json.ToString().ToVector3();

    public static Vector2 ToVector2(this JsonNode json) => json.ToString().ToVector2();

    /// <summary>The first of several members that is there.</summary>
    public static JsonNode? TryGetValue(this JsonNode? json, params string[] keys) => keys.Select(key => Utils.TryGetMember(json, key)).FirstOrDefault(value => value != null);

    static T Read<T>(JsonNode? json, Func<string, T> fromText, Func<decimal, T> fromNumber) where T : struct
    {
        try
        {
            return json!.GetValueKind() switch
            {
                JsonValueKind.String => fromText(json.ToString()),
                JsonValueKind.Number => fromNumber(decimal.Parse(json.ToJsonString(), NumberStyles.Float, CultureInfo.InvariantCulture)),
                JsonValueKind.True => fromNumber(1),
                _ => default,
            };
        }
        catch (Exception x)
        {
            Debuger.LogException(x);
            return default;
        }
    }
}
