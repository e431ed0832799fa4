using System.Reflection;

namespace Vorna;

/// <summary>
/// A way through a feature that somebody walks: a static method that takes the <see cref="Walker"/> and returns a task. It stands in a file of
/// the feature and is found by this mark; `walk` and the tests go all ways.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class WayAttribute : Attribute
{
    /// <summary>He meets others on it, who play in windows of their own.</summary>
    public bool HasCompany { get; init; }

    /// <summary>It takes minutes, so he sets out before all others.</summary>
    public bool IsLong { get; init; }

    /// <summary>He has never been here, and is shown what there is. All others know it.</summary>
    public bool IsNew { get; init; }

    /// <summary>
    /// The server's clock goes as in life, for people who meet or have only so much time (a vote, a raid); elsewhere it is eight times as fast. <see cref="Walker.Pace"/> hurries
    /// it where nobody has to keep up.
    /// </summary>
    public bool InRealTime { get; init; }
}

/// <summary>All ways, by the name of their class and method.</summary>
public static class Ways
{
    const BindingFlags AnyStatic = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    public static IReadOnlyList<string> All { get; } = [.. Marked.Select(NameOf).Order(StringComparer.Ordinal)];

    /// <summary>Those that one client can go without a window.</summary>
    public static IReadOnlyList<string> Lonely { get; } =
        [.. Marked.Where(method => !method.GetCustomAttribute<WayAttribute>()!.HasCompany).Select(NameOf).Order(StringComparer.Ordinal)];

    /// <summary>In the order in which everybody is back soonest: the longest first, and those with company before who goes alone.</summary>
    public static IEnumerable<string> LongestFirst(IEnumerable<string> ways)
    {
        var longest = Marked.Where(static method => method.GetCustomAttribute<WayAttribute>()!.IsLong).Select(NameOf).ToHashSet();
        return ways.OrderByDescending(longest.Contains).ThenBy(Lonely.Contains);
    }

    static IEnumerable<MethodInfo> Marked => typeof(Ways).Assembly.GetTypes().SelectMany(type => type.GetMethods(AnyStatic)).Where(method => method.IsDefined(typeof(WayAttribute)));

    /// <summary>Whether whoever goes it has never been here.</summary>
    public static bool IsNew(Func<Walker, Task> way) => way.Method.GetCustomAttribute<WayAttribute>() is { IsNew: true };

    /// <summary>Whether the server's clock goes as in life on it.</summary>
    public static bool IsInRealTime(Func<Walker, Task> way) => way.Method.GetCustomAttribute<WayAttribute>() is { InRealTime: true };

    internal static string NameOf(MethodInfo method) => $"{method.DeclaringType!.Name}.{method.Name}";

    /// <summary>A way by its name; also one without a mark, on which somebody was brought along.</summary>
    public static Func<Walker, Task>? Find(string name)
    {
        if (name.Split('.') is not [var type, var method])
            return All.FirstOrDefault(way => way.EndsWith("." + name, StringComparison.Ordinal)) is { } whole ? Find(whole) : null;
        return typeof(Ways).Assembly.GetTypes().FirstOrDefault(found => found.Name == type)?.GetMethod(method, AnyStatic)?.CreateDelegate<Func<Walker, Task>>();
    }
}
