using System.Reflection;

namespace Vorna.LocalServer;

/// <summary>Finds the classes that the server creates at its start.</summary>
static class ServiceTypes
{
    static readonly Type[] marks = [typeof(HandlerAttribute), typeof(EndpointAttribute), typeof(RoomApiAttribute), typeof(HearsAttribute), typeof(BeginsAttribute), typeof(PageFactsAttribute)];

    /// <summary>By their names: who hears of something first doesn't depend on where his file lies.</summary>
    public static IReadOnlyList<Type> In(IEnumerable<Assembly> assemblies) =>
        [.. assemblies.SelectMany(assembly => assembly.GetTypes()).Where(IsService).OrderBy(type => type.FullName, StringComparer.Ordinal)];

    public static IEnumerable<MethodInfo> MethodsOf(Type type) =>
        type.GetMethods(BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly);

    static bool IsService(Type type) => type is { IsClass: true, IsAbstract: false }
        && (type.IsDefined(typeof(ServiceAttribute))
            || MethodsOf(type).Any(method => Array.Exists(marks, method.IsDefined)));
}
