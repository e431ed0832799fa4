using System.Reflection;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>
/// Calls the methods that answer the commands of the chat rooms. They get the guest handed to them, and through him his room:
/// <code>
/// [RoomCommand(Pck.RoomMicUp)]
/// static Answer&lt;MicUpRes&gt; SitDown(RoomGuest guest, MicUpReq request)
/// </code>
/// Whoever is in no room, or only looks in, is refused before. They return what the client reads, or a code where they refuse; a method that has nothing else to say
/// returns just a Code. Who need not be in a room is a Connection instead.
/// </summary>
sealed class RoomCalls(Rooms rooms, ServerClock clock)
{
    public Action<Connection, object> Bind(RoomCommandAttribute mark, MethodInfo method, object service)
    {
        var command = mark.Pck;
        var row = RoomCommands.Table[command] ?? throw new InvalidOperationException($"{method.DeclaringType?.Name}.{method.Name} answers {command}, for which {nameof(RoomCommands)} needs a line");
        var result = method.ReturnType.IsGenericType ? method.ReturnType.GetGenericArguments()[0] : method.ReturnType;
        if (row.Reply == null || result != row.Reply && result != typeof(Code) || method.GetParameters() is not [{ ParameterType: var who }, { ParameterType: var request }]
            || request != row.Request || who != typeof(RoomGuest) && who != typeof(Connection))
            throw new InvalidOperationException($"{method.DeclaringType?.Name}.{method.Name} answers {command} and must be: Answer<{row.Reply?.Name}> (RoomGuest, {row.Request?.Name})");
        var bind = typeof(RoomCalls).GetMethod(who == typeof(RoomGuest) ? nameof(ForGuest) : nameof(ForAnybody), BindingFlags.NonPublic | BindingFlags.Static)!;
        var call = (Func<Connection, RoomGuest?, object, object?>)bind.MakeGenericMethod(request, method.ReturnType).Invoke(null, [method, method.IsStatic ? null : service])!;
        var code = row.Reply.GetProperty(nameof(Xclient.MicUpRes.Code));
        return (from, message) =>
        {
            var before = rooms.GuestOf(from);
            var result = !rooms.MannersOf(from.PlayerId).Commands.Take(clock.Elapsed) ? Code.ServerBusy
                : before is { LooksIn: true } && who == typeof(RoomGuest) && !mark.WhileLookingIn ? Code.ROOMPreEnterOptBan
                : call(from, before, message);
            var (answer, refusal) = result switch
            {
                IAnswer { Value: Code found } => (null, found),
                IAnswer { Value: var found } => (found, Code.Succ),
                Code found => (null, found),
                var found => (found, Code.Succ),
            };
            answer ??= Activator.CreateInstance(row.Reply)!;
            if (code?.GetValue(answer) is 0)
                code.SetValue(answer, (int)refusal);
            from.Send(command, answer, (rooms.GuestOf(from) ?? before)?.Room.Id ?? 0, refusal);
        };
    }

    /// <summary>A command has thrown: its client needn't wait for an answer.</summary>
    public static void Fail(Connection from, Pck command)
    {
        if (RoomCommands.Table[command]?.Reply is not { } reply)
            return;
        var answer = Activator.CreateInstance(reply)!;
        if (reply.GetProperty(nameof(Xclient.MicUpRes.Code)) is { PropertyType: var type } code && type == typeof(int))
            code.SetValue(answer, (int)Code.Fail);
        from.Send(command, answer, code: Code.Fail);
    }

    static Func<Connection, RoomGuest?, object, object?> ForGuest<TRequest, TResult>(MethodInfo method, object? service)
    {
        var call = method.CreateDelegate<Func<RoomGuest, TRequest, TResult>>(service);
        return (_, guest, message) => guest == null ? Code.UserNotInroom : call(guest, (TRequest)message);
    }

    static Func<Connection, RoomGuest?, object, object?> ForAnybody<TRequest, TResult>(MethodInfo method, object? service)
    {
        var call = method.CreateDelegate<Func<Connection, TRequest, TResult>>(service);
        return (from, _, message) => call(from, (TRequest)message);
    }
}
