using System.Reflection;
using Microsoft.Extensions.Logging;

namespace Vorna.LocalServer;

/// <summary>
/// What features tell each other without knowing who listens: <c>happenings.Tell(new WentOffline(player))</c>. A method that is marked hears it:
/// <c>[Hears] void Leave(WentOffline gone)</c>. Whoever names what several happenings have in common hears them all, like <see cref="IAnyGameEnded"/>.
/// One that fails is logged and harms neither the others nor whoever told it, unless the happening is <see cref="IAllOrNothing"/>.
/// </summary>
public sealed class Happenings(ILogger<Happenings> log)
{
    readonly List<(Type Happening, string Name, Action<object> Hear)> listeners = [];

    /// <summary>Adds the marked methods of a service.</summary>
    public void Add(object service)
    {
        foreach (var method in ServiceTypes.MethodsOf(service.GetType()).Where(method => method.IsDefined(typeof(HearsAttribute))))
        {
            if (method.GetParameters() is not [{ ParameterType: var happening }] || method.ReturnType != typeof(void))
                throw new InvalidOperationException($"{method.DeclaringType?.Name}.{method.Name} hears something and must be: void (happening)");
            var bind = typeof(Happenings).GetMethod(nameof(Bind), BindingFlags.NonPublic | BindingFlags.Static)!.MakeGenericMethod(happening);
            listeners.Add((happening, $"{method.DeclaringType?.Name}.{method.Name}", (Action<object>)bind.Invoke(null, [method, service])!));
        }
    }

    public void Tell(object happening)
    {
        foreach (var (_, name, hear) in listeners.Where(listener => listener.Happening.IsInstanceOfType(happening)))
        {
            try
            {
                hear(happening);
            }
            catch (Exception exception) when (happening is not IAllOrNothing)
            {
                log.LogFailure(exception, $"{name} at {happening}");
            }
        }
    }

    static Action<object> Bind<T>(MethodInfo method, object service)
    {
        var hear = method.CreateDelegate<Action<T>>(method.IsStatic ? null : service);
        return happening => hear((T)happening);
    }
}

/// <summary>Whoever hears of it takes part in it: when one of them fails, so does whoever tells it, and of his transaction nothing is kept.</summary>
public interface IAllOrNothing;

/// <summary>Marks a method <c>void Name(THappening happening)</c> that is called whenever a feature tells it; see <see cref="Happenings"/>.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class HearsAttribute : Attribute;
