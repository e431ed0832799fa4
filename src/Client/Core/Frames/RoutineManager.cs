global using CoroutineManager = Vorna.RoutineManager;

using System.Collections;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Waits: runs an action later, on a component or on its own. Nothing starts on a missing or inactive node, nor once the app has quit.
/// </summary>
public sealed class RoutineManager : Singleton<RoutineManager>
{
    static bool HasQuit => MonoContext.IsApplicationQuit;

    public static Routine? StartCoroutine(IEnumerator routine) => StartCoroutine(routine, Inst);

    public static Routine? StartCoroutine(IEnumerator routine, Component? behaviour) => NullCheck.IsNull(behaviour) ? null : behaviour.StartRoutine(routine);

    public static void StopCoroutine(IEnumerator? routine) => StopCoroutine(routine, Inst);

    public static void StopCoroutine(IEnumerator? routine, Component behaviour)
    {
        if (!HasQuit && routine != null)
            behaviour.StopRoutine(routine);
    }

    public static void StopCoroutine(Routine? handle)
    {
        if (!HasQuit)
            handle?.Stop();
    }

    public static Routine? WaitForEndOfFrame(Action? operation) => HasQuit ? null : WaitForEndOfFrame(operation, Inst);

    public static Routine? WaitForEndOfFrame(Action? operation, Component? behaviour) => WaitForYield(Yielders.WaitForEndOfFrame, operation, behaviour);

    public static Routine? WaitForSeconds(float delay, Action? operation) => HasQuit ? null : WaitForSeconds(delay, operation, Inst);

    /// <summary>Without a delay the action runs at once, inside the call.</summary>
    public static Routine? WaitForSeconds(float delay, Action? operation, Component? behaviour)
    {
        if (operation == null || HasQuit || NullCheck.IsNull(behaviour))
            return null;
        if (delay > 0)
            return WaitForYield(Yielders.WaitForSeconds(delay), operation, behaviour);
        operation();
        return null;
    }

    public static Routine? WaitForYield(Wait delay, Action? operation) => HasQuit ? null : WaitForYield(delay, operation, Inst);

    public static Routine? WaitForYield(Wait delay, Action? operation, Component? behaviour) =>
        operation != null && CanStartOn(behaviour) ? behaviour!.StartRoutine(CoWaitForYield(behaviour, delay, operation)) : null;

    public static Routine? WaitForUntil(Func<bool>? waitFor, Action? operation) => HasQuit ? null : WaitForUntil(waitFor, operation, Inst);

    /// <summary>When the condition already holds, the action runs inside the call.</summary>
    public static Routine? WaitForUntil(Func<bool>? waitFor, Action? operation, Component? behaviour) =>
        operation != null && CanStartOn(behaviour) ? behaviour!.StartRoutine(CoWaitForUntil(waitFor, operation)) : null;

    static bool CanStartOn(Component? behaviour) => !HasQuit && !NullCheck.IsNull(behaviour) && behaviour.Node.ActiveInHierarchy;

    static IEnumerator CoWaitForYield(Component invoker, Wait delay, Action operation)
    {
        yield return delay;
        if (invoker.Alive() is { Node.ActiveInHierarchy: true } && !HasQuit)
            Run(operation);
    }

    static IEnumerator CoWaitForUntil(Func<bool>? waitFor, Action operation)
    {
        while (waitFor?.Invoke() == false)
            yield return null;
        Run(operation);
    }

    static void Run(Action operation)
    {
        try
        {
            operation();
        }
        catch (Exception x)
        {
            Debuger.LogException(x);
        }
    }
}
