using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>Tests that log what is missing. A destroyed node or component counts as missing.</summary>
public static class NullCheck
{
    const string DefaultMessage = "NullCheck - NullReferenceException: Object reference not set to an instance of an object";

    public static bool IsNotNull([NotNullWhen(true)] object? obj) => !IsNull(obj);

    public static bool IsNotNull([NotNullWhen(true)] object? obj, string format, params object?[] param) => !IsNull(obj, format, param);

    public static bool IsNull([NotNullWhen(false)] object? obj)
    {
        if (Exists(obj))
            return false;
        LogMessage("");
        return true;
    }

    public static bool IsNull([NotNullWhen(false)] object? obj, string format, params object?[] param)
    {
        if (Exists(obj))
            return false;
        LogMessage(Format(format, param));
        return true;
    }

    public static void LogMessage(string? message) => Log.Error(string.IsNullOrEmpty(message) ? DefaultMessage : message);

    static bool Exists([NotNullWhen(true)] object? obj) => obj is not null and not EngineObject { IsDestroyed: true };

    static string Format(string format, object?[] param)
    {
        try
        {
            return string.Format(CultureInfo.InvariantCulture, format, param);
        }
        catch (FormatException x)
        {
            return $"Log message formatting failed. Format: {format}, Error: {x.Message}";
        }
    }
}
