using System.Collections.Concurrent;
using System.Reflection;
using ProtoBuf;

namespace Vorna;

/// <summary>Refuses a body whose lengths promise more than it holds, before the decoder takes memory for them.</summary>
static class BodyCheck
{
    const int MostLevels = 100;

    static readonly ConcurrentDictionary<Type, Dictionary<int, Type>> PartsByType = new();

    public static void Check(Type type, ReadOnlySpan<byte> body, int levels = MostLevels)
    {
        if (levels == 0)
            throw new InvalidDataException("The message is nested too deeply.");
        var parts = PartsByType.GetOrAdd(type, PartsOf);
        while (!body.IsEmpty)
        {
            var tag = TakeNumber(ref body);
            switch (tag & 7)
            {
                case 0:
                    TakeNumber(ref body);
                    break;
                case 1:
                    Take(ref body, 8);
                    break;
                case 2:
                    var content = Take(ref body, TakeNumber(ref body));
                    if (parts.TryGetValue((int)(tag >> 3), out var part))
                        Check(part, content, levels - 1);
                    break;
                case 5:
                    Take(ref body, 4);
                    break;
                default:
                    throw new InvalidDataException($"A field has the unknown wire type {tag & 7}.");
            }
        }
    }

    static ReadOnlySpan<byte> Take(ref ReadOnlySpan<byte> body, ulong length)
    {
        if (length > (ulong)body.Length)
            throw new InvalidDataException("The body ends within a field.");
        var taken = body[..(int)length];
        body = body[(int)length..];
        return taken;
    }

    static ulong TakeNumber(ref ReadOnlySpan<byte> body)
    {
        ulong number = 0;
        for (var shift = 0; shift < 70; shift += 7)
        {
            var next = Take(ref body, 1)[0];
            number |= (ulong)(next & 0x7f) << shift;
            if (next < 0x80)
                return number;
        }
        throw new InvalidDataException("A number has no end.");
    }

    /// <summary>The fields that hold messages themselves.</summary>
    static Dictionary<int, Type> PartsOf(Type type)
    {
        if (IsMapEntry(type))
            return type.GenericTypeArguments[1] is var value && IsMessage(value) ? new() { [2] = value } : [];
        return type.GetProperties()
            .Select(property => (Field: property.GetCustomAttribute<ProtoMemberAttribute>(), Type: ElementOf(property.PropertyType)))
            .Where(property => property.Field != null && (IsMessage(property.Type) || IsMapEntry(property.Type)))
            .ToDictionary(property => property.Field!.Tag, property => property.Type);
    }

    static Type ElementOf(Type type)
    {
        if (!type.IsGenericType)
            return type;
        var arguments = type.GenericTypeArguments;
        return arguments.Length == 2 ? typeof(KeyValuePair<,>).MakeGenericType(arguments) : arguments[0];
    }

    static bool IsMapEntry(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(KeyValuePair<,>);

    static bool IsMessage(Type type) => type.IsClass && type.IsDefined(typeof(ProtoContractAttribute));
}
