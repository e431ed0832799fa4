using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Vorna.Engine;

/// <summary>A field that templates set and copies take over.</summary>
sealed class BoundField
{
    readonly FieldInfo info;
    bool? isOptional;

    public BoundField(FieldInfo field, string? path, bool isOfRecord)
    {
        info = field;
        Name = field.Name.StartsWith('<') ? field.Name[1..field.Name.IndexOf('>')] : field.Name;
        if (isOfRecord)
            Name = char.ToLowerInvariant(Name[0]) + Name[1..];
        Path = path ?? Name;
        Type = field.FieldType;
        ElementType = ElementOf(Type);
        IsReference = IsEngineObject(ElementType ?? Type);
        IsRecord = Records.Is(ElementType ?? Type);
    }

    public string Name { get; }

    public string Path { get; }

    public Type Type { get; }

    /// <summary>The class of the entries, when the field is an array or a list.</summary>
    public Type? ElementType { get; }

    public bool IsReference { get; }

    public bool IsRecord { get; }

    public bool IsOptional => isOptional ??= new NullabilityInfoContext().Create(info).WriteState == NullabilityState.Nullable;

    public object? Get(object owner) => info.GetValue(owner);

    public void Set(object owner, object? value) => info.SetValue(owner, value);

    /// <summary>An array or a list of the field's type.</summary>
    public object Collect(IReadOnlyList<object?> entries)
    {
        var array = Array.CreateInstance(ElementType!, entries.Count);
        for (var i = 0; i < entries.Count; i++)
            array.SetValue(entries[i], i);
        return Type.IsArray ? array : Activator.CreateInstance(typeof(List<>).MakeGenericType(ElementType!), array)!;
    }

    static bool IsEngineObject(Type type) => type == typeof(Node) || type.IsSubclassOf(typeof(Component)) || type == typeof(Component);

    static Type? ElementOf(Type type)
    {
        if (type.IsArray)
            return type.GetElementType();
        if (type.IsGenericType && typeof(IEnumerable).IsAssignableFrom(type) && type.GetGenericArguments() is [var element])
            return element;
        return null;
    }
}

static class BoundFields
{
    const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly ConcurrentDictionary<Type, BoundField[]> known = [];

    /// <summary>The marked fields of a component, or all fields of a record; those of the base classes last.</summary>
    public static BoundField[] Of(Type type) => known.GetOrAdd(type, Find);

    static BoundField[] Find(Type type)
    {
        var all = !type.IsSubclassOf(typeof(Component));
        var found = new List<BoundField>();
        for (var current = type; current != null && current != typeof(object) && current != typeof(Component); current = current.BaseType)
        {
            foreach (var field in current.GetFields(Declared))
            {
                var mark = field.GetCustomAttribute<BindAttribute>();
                if (mark != null || all)
                    found.Add(new BoundField(field, mark?.Path, all));
            }
        }
        return [.. found];
    }
}

/// <summary>Small classes of our own that hold several values for a component: one child element each.</summary>
static class Records
{
    public static bool Is(Type type) =>
        type is { IsPrimitive: false, IsEnum: false, IsAbstract: false, IsGenericType: false, IsArray: false }
        && !typeof(EngineObject).IsAssignableFrom(type)
        && !typeof(Delegate).IsAssignableFrom(type)
        && (type.IsValueType || type.GetConstructor(Type.EmptyTypes) != null)
        && !type.GetMethods(BindingFlags.Static | BindingFlags.Public).Any(method => method.Name == "Parse")
        && type.Assembly.GetName().Name is { } name && (name.StartsWith("Vorna") || name.EndsWith(".Tests"));
}
