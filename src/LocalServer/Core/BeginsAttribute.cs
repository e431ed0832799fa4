using System.Reflection;

namespace Vorna.LocalServer;

/// <summary>
/// Marks a method <c>void Name()</c> with which a service begins as soon as the server plays: what waits for a date, and what the last server has left undone. Somebody may be there
/// by then. What has to be done before anybody comes hears <see cref="ServerBegins"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class BeginsAttribute : Attribute
{
    /// <summary>Each is a step of its own, so nobody waits for all of them.</summary>
    internal static void Plan(object service, ServerClock clock)
    {
        foreach (var method in ServiceTypes.MethodsOf(service.GetType()).Where(static method => method.IsDefined(typeof(BeginsAttribute))))
            clock.After(TimeSpan.Zero, method.CreateDelegate<Action>(service));
    }
}
