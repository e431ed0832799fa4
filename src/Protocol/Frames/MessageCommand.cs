using System.Collections.Concurrent;
using System.Reflection;

namespace Vorna;

/// <summary>The number under which a message travels, read from the message itself.</summary>
public readonly record struct MessageCommand(int Number, bool IsPackaged)
{
    static readonly ConcurrentDictionary<Type, PropertyInfo?> Properties = new();

    public static MessageCommand Of(object message)
    {
        var property = Properties.GetOrAdd(message.GetType(), FindProperty)
            ?? throw new ArgumentException($"{message.GetType()} carries no command: its first field has to be one, with its own as default", nameof(message));
        return new(Convert.ToInt32(property.GetValue(message)), property.PropertyType == typeof(MessageTypeV2));
    }

    static PropertyInfo? FindProperty(Type type) =>
        type.GetProperty("Command") is { PropertyType.IsEnum: true } command ? command : type.GetProperty("messageTypeV2");
}
