using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Vorna.Engine;

/// <summary>
/// What was published is compiled ahead, but the runtime still looks up each method when it is first called, with all that it names. For a page that
/// is new that was half of its first frame, so it is done on workers.
/// </summary>
public static class ReadyCode
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    static readonly ConcurrentDictionary<Type, bool> known = [];

    /// <summary>Looks up the methods of a class, of those it descends from, and what stands within them. Without code that was compiled ahead it would only compile what nobody calls.</summary>
    public static void Prepare(Type type)
    {
        if (!AssetFolder.IsPublished)
            return;
        for (var own = type; own != null && own.Assembly != typeof(object).Assembly && known.TryAdd(own, true); own = own.BaseType)
        {
            foreach (var method in own.GetMembers(Own).OfType<MethodBase>())
            {
                if (!method.IsAbstract && !method.ContainsGenericParameters)
                    RuntimeHelpers.PrepareMethod(method.MethodHandle, own.IsGenericType ? [.. own.GenericTypeArguments.Select(static argument => argument.TypeHandle)] : null);
            }
            foreach (var part in own.GetNestedTypes(BindingFlags.NonPublic))
            {
                if (!part.ContainsGenericParameters && part.IsDefined(typeof(CompilerGeneratedAttribute), false))
                    Prepare(part);
            }
        }
    }
}
