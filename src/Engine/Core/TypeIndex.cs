using System.Reflection;
using System.Reflection.Metadata;

namespace Vorna.Engine;

/// <summary>
/// The one look through all types of the program, done on a worker while the window opens. Components and handlers are found here.
/// It reads only who descends from whom, as it stands in the files: to load thousands of types takes longer than all else at the start.
/// </summary>
public static class TypeIndex
{
    static readonly Lazy<Index> index = new(Build);

    /// <summary>Begins to build the index on a worker.</summary>
    public static void Prepare() => Task.Run(() => index.Value);

    /// <summary>The component class of a name: the plain name, or with its namespace when several share one.</summary>
    public static Type? Component(string name) => index.Value.Components.GetValueOrDefault(name)?.Type;

    public static IEnumerable<string> ComponentNames => index.Value.Components.Keys;

    /// <summary>All classes that can be made and descend from a class or an interface.</summary>
    public static IEnumerable<Type> Descendants(Type of) => index.Value.Descendants(of).Select(static found => found.Type).Where(of.IsAssignableFrom);

    static Index Build()
    {
        var found = new Index();
        foreach (var assembly in Assemblies())
            found.Read(assembly);
        foreach (var group in found.Descendants(typeof(Component)).GroupBy(static entry => entry.Name))
        {
            if (group.Count() == 1)
                found.Components[group.Key] = group.Single();
            foreach (var entry in group.Where(static entry => entry.Namespace.Length > 0))
                found.Components.TryAdd($"{entry.Namespace}.{entry.Name}", entry);
        }
        return found;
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

    sealed class Index
    {
        /// <summary>Those that name a class or an interface as theirs, by its full name.</summary>
        readonly Dictionary<string, List<Entry>> children = [];

        public Dictionary<string, Entry> Components { get; } = [];

        public IEnumerable<Entry> Descendants(Type of)
        {
            var seen = new HashSet<Entry>();
            var open = new Queue<string>([of.FullName!]);
            while (open.TryDequeue(out var parent))
            {
                foreach (var child in children.GetValueOrDefault(parent, []).Where(seen.Add))
                    open.Enqueue(child.FullName);
            }
            return seen.Where(static entry => !entry.IsAbstract);
        }

        public unsafe void Read(Assembly assembly)
        {
            if (!assembly.TryGetRawMetadata(out var start, out var length))
                return;
            var reader = new MetadataReader(start, length);
            foreach (var handle in reader.TypeDefinitions)
            {
                var type = reader.GetTypeDefinition(handle);
                var parents = type.GetInterfaceImplementations().Select(one => reader.GetInterfaceImplementation(one).Interface).Prepend(type.BaseType)
                    .Select(parent => NameOf(reader, parent)).Where(static name => name != null && !name.StartsWith("System.", StringComparison.Ordinal)).ToList();
                if (parents.Count == 0)
                    continue;
                var entry = new Entry(assembly, reader.GetString(type.Namespace), reader.GetString(type.Name), NameOf(reader, handle)!, (type.Attributes & TypeAttributes.Abstract) != 0);
                foreach (var parent in parents)
                {
                    if (!children.TryGetValue(parent!, out var known))
                        children[parent!] = known = [];
                    known.Add(entry);
                }
            }
        }

        /// <summary>As <see cref="Type.FullName"/> says it, of a generic type without its arguments.</summary>
        static string? NameOf(MetadataReader reader, EntityHandle handle)
        {
            switch (handle.Kind)
            {
                case HandleKind.TypeDefinition when !handle.IsNil:
                    var own = reader.GetTypeDefinition((TypeDefinitionHandle)handle);
                    return Join(reader, own.GetDeclaringType(), own.Namespace, own.Name);
                case HandleKind.TypeReference:
                    var other = reader.GetTypeReference((TypeReferenceHandle)handle);
                    return Join(reader, other.ResolutionScope.Kind == HandleKind.TypeReference ? other.ResolutionScope : default, other.Namespace, other.Name);
                case HandleKind.TypeSpecification:
                    var signature = reader.GetBlobReader(reader.GetTypeSpecification((TypeSpecificationHandle)handle).Signature);
                    if (signature.ReadSignatureTypeCode() != SignatureTypeCode.GenericTypeInstance)
                        return null;
                    signature.ReadCompressedInteger();
                    return NameOf(reader, signature.ReadTypeHandle());
                default:
                    return null;
            }
        }

        static string Join(MetadataReader reader, EntityHandle around, StringHandle space, StringHandle name) =>
            !around.IsNil ? $"{NameOf(reader, around)}+{reader.GetString(name)}" : space.IsNil ? reader.GetString(name) : $"{reader.GetString(space)}.{reader.GetString(name)}";
    }

    sealed class Entry(Assembly assembly, string space, string name, string fullName, bool isAbstract)
    {
        public string Namespace => space;

        public string Name => name;

        public string FullName => fullName;

        public bool IsAbstract => isAbstract;

        public Type Type => field ??= assembly.GetType(fullName, throwOnError: true)!;
    }
}
