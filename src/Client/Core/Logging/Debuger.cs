using Vorna.Engine;

namespace Vorna;

/// <summary>The client's log: texts with a tag, a level name and a colour. <see cref="EnableLog"/> silences all but exceptions.</summary>
public static class Debuger
{
    static readonly AppStatic<bool> enabled = new(static () => true);

    public enum Color
    {
        none = 0,
        green = 1,
        black = 2,
        blue = 3,
        cyan = 4,
        white = 5,
        yellow = 6,
        red = 7,
        grey = 8,
        magenta = 9,
    }

    public static bool EnableLog
    {
        get => enabled.Value;
        set => enabled.Value = value;
    }

    public static string Message(object? message, Color color = Color.none, bool bold = false, bool italic = false)
    {
        var text = color == Color.none ? $"{message}" : $"<color={color}>{message}</color>";
        if (bold)
            text = $"<b>{text}</b>";
        return italic ? $"<i>{text}</i>" : text;
    }

    /// <summary>Without a tag nothing is written.</summary>
    public static void Log(object? message, Color color = Color.none)
    {
    }

    public static void Log(string tag, object? message, Color color = Color.none)
    {
        if (EnableLog)
            Engine.Log.Info($"[{tag}]:{Message(message, color)}");
    }

    public static void LogError(object? message, Color color = Color.none)
    {
        if (EnableLog)
            Engine.Log.Error(Message(message, color));
    }

    public static void LogD1(object? message, Color color = Color.none) => LogLevel("D1", message, color);

    public static void LogD1(string tag, object? message, Color color = Color.none) => LogLevel("D1", tag, message, color);

    public static void LogD2(object? message, Color color = Color.none) => LogLevel("D2", message, color);

    public static void LogD2(string tag, object? message, Color color = Color.none) => LogLevel("D2", tag, message, color);

    public static void LogD3(object? message, Color color = Color.none) => LogLevel("D3", message, color);

    public static void LogD3(string tag, object? message, Color color = Color.none) => LogLevel("D3", tag, message, color);

    public static void LogD4(object? message, Color color = Color.none) => LogLevel("D4", message, color);

    public static void LogD4(string tag, object? message, Color color = Color.none) => LogLevel("D4", tag, message, color);

    public static void LogD6(object? message, Color color = Color.none) => LogLevel("D6", message, color);

    public static void LogD6(string tag, object? message, Color color = Color.none) => LogLevel("D6", tag, message, color);

    public static void LogD9(object? message, Color color = Color.none) => LogLevel("D9", message, color);

    public static void LogD9(string tag, object? message, Color color = Color.none) => LogLevel("D9", tag, message, color);

    public static void LogDX(object? message, Color color = Color.none) => LogLevel("DX", message, color);

    public static void LogDX(string tag, object? message, Color color = Color.none) => LogLevel("DX", tag, message, color);

    public static void Warn(string tag, object? message, Color color = Color.none)
    {
        if (EnableLog)
            Engine.Log.Warning($"{Tag(tag, color)}:{Message(message, color)}");
    }

    public static void Error(string tag, object? message, Color color = Color.none)
    {
        if (EnableLog)
            Engine.Log.Error($"{Tag(tag, color)}:{Message(message, color)}");
    }

    /// <summary>Always written, whatever the switch says.</summary>
    public static void LogException(string error) => Engine.Log.Write(error, LogType.Exception, Environment.StackTrace);

    /// <inheritdoc cref="LogException(string)"/>
    public static void LogException(Exception e) => Engine.Log.Write($"{e.GetType().Name}: {e.Message}", LogType.Exception, e.ToString());

    static void LogLevel(string level, object? message, Color color)
    {
        if (EnableLog)
            Engine.Log.Info($"{level}->{Message(message, color)}");
    }

    static void LogLevel(string level, string tag, object? message, Color color)
    {
        if (EnableLog)
            Engine.Log.Info($"{level}->{Tag(tag, color)}:{Message(message, color)}");
    }

    static string Tag(string tag, Color color) => color == Color.none ? $"[{tag}]" : $"<color={color}>[{tag}]</color>";
}
