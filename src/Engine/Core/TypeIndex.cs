using System.Reflection;

namespace Vorna.Engine;

/// <summary>
/// The one look through all types of the program, done on a worker while the window opens. Handlers, components and endpoints are found here.
/// </summary>
public static class TypeIndex
{
    static readonly Lazy<Index> index = new(Build);

    /// <summary>Begins to build the index on a worker.</summary>
    public static void Prepare() => Task.Run(() => index.Value);

    public static IReadOnlyList<Type> All => index.Value.Types;

    /// <summary>The component class of a name: the plain name, or with its namespace when several share one.</summary>
    public static Type? Component(string name) => index.Value.Components.GetValueOrDefault(name);

    public static IEnumerable<string> ComponentNames => index.Value.Components.Keys;

    public static IEnumerable<(Type Type, TAttribute Attribute)> With<TAttribute>() where TAttribute : Attribute =>
        from type in All
        from attribute in type.GetCustomAttributes<TAttribute>(false)
        select (type, attribute);

    public static IEnumerable<Type> DerivedFrom(Type baseType) => All.Where(type => !type.IsAbstract && type.IsSubclassOf(baseType));

    static Index Build()
    {
        var types = Assemblies().SelectMany(assembly => assembly.GetTypes()).ToList();
        var components = new Dictionary<string, Type>();
        foreach (var group in types.Where(type => type.IsSubclassOf(typeof(Component)) && !type.IsAbstract).GroupBy(type => type.Name))
        {
            if (group.Count() == 1)
                components[group.Key] = group.Single();
            foreach (var type in group.Where(type => type.Namespace != null))
                components.TryAdd($"{type.Namespace}.{type.Name}", type);
        }
        return new Index(types, components);
    }

    static IEnumerable<Assembly> Assemblies()
    {
        var found = new Dictionary<string, Assembly>();
        var open = new Queue<Assembly>(AppDomain.CurrentDomain.GetAssemblies().Where(IsOurs));

        // Windows and endpoints are found by name alone, so no code needs to mention their assembly.
        foreach (var file in Directory.EnumerateFiles(AppContext.BaseDirectory, "Vorna.*.dll"))
            open.Enqueue(Assembly.Load(Path.GetFileNameWithoutExtension(file)));
        while (open.TryDequeue(out var assembly))
        {
            if (!found.TryAdd(assembly.GetName().Name!, assembly))
                continue;
            foreach (var name in assembly.GetReferencedAssemblies().Where(name => IsOurs(name.Name)))
                open.Enqueue(Assembly.Load(name));
        }
        return found.Values.Where(assembly => assembly.GetName().Name != "Vorna.Protocol");
    }

    static bool IsOurs(Assembly assembly) => !assembly.IsDynamic && IsOurs(assembly.GetName().Name);

    static bool IsOurs(string? name) =>
        name != null && (name == "Vorna" || name.StartsWith("Vorna.") || name.EndsWith(".Tests") || name == "Benchmarks");

    sealed record Index(IReadOnlyList<Type> Types, IReadOnlyDictionary<string, Type> Components);
}
