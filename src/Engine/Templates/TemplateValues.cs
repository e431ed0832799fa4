using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>Turns the text of an attribute into the value of a field.</summary>
static class TemplateValues
{
    static readonly ConcurrentDictionary<Type, Func<string, object?>> readers = new()
    {
        [typeof(string)] = static text => text,
        [typeof(bool)] = static text => bool.Parse(text),
        [typeof(float)] = static text => Numbers(text, 1)[0],
        [typeof(Vector2)] = static text => Vector(text),
        [typeof(Sprite)] = static text => Pictures.Load(text),
        [typeof(SKColor)] = static text => StyleSheet.Colour(text),
    };

    public static object? Read(Type type, string text) => readers.GetOrAdd(Nullable.GetUnderlyingType(type) ?? type, ReaderOf)(text);

    public static string[] Split(string text) =>
        text.Split(text.Contains(';') ? ';' : ' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    public static float[] Numbers(string text, int count)
    {
        var parts = text.Split(',');
        var numbers = new float[parts.Length];
        if (parts.Length != count || !parts.Select((part, i) => float.TryParse(part, CultureInfo.InvariantCulture, out numbers[i])).All(good => good))
            throw new FormatException(count == 1 ? "expected a number" : $"expected {count} numbers");
        return numbers;
    }

    public static Vector2 Vector(string text)
    {
        var numbers = Numbers(text, 2);
        return new Vector2(numbers[0], numbers[1]);
    }

    static Func<string, object?> ReaderOf(Type type)
    {
        if (type.IsEnum)
            return text => Enum.Parse(type, text.Replace("-", ""), ignoreCase: true);

        var parse = type.GetMethod("Parse", BindingFlags.Static | BindingFlags.Public, [typeof(string), typeof(IFormatProvider)]);
        if (parse != null)
            return text => Invoke(parse, text, CultureInfo.InvariantCulture);

        parse = type.GetMethod("Parse", BindingFlags.Static | BindingFlags.Public, [typeof(string)]);
        if (parse != null)
            return text => Invoke(parse, text);

        throw new FormatException($"a template cannot write a {type.Name}");
    }

    static object? Invoke(MethodInfo parse, params object?[] arguments) =>
        parse.Invoke(null, BindingFlags.DoNotWrapExceptions, null, arguments, null);
}
