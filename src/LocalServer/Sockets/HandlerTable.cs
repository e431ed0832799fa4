using System.Reflection;

namespace Vorna.LocalServer;

sealed record Handler(string Name, Type Message, bool BeforeLogin, Action<Connection, object> Handle);

/// <summary>Which method answers which command, built once from the marked methods.</summary>
sealed class HandlerTable(RoomCalls rooms, PresentGuard guard)
{
    readonly Dictionary<(SocketKind Socket, int Command, bool IsPackaged), Handler> handlers = [];

    public Handler? Find(SocketKind socket, int command, bool isPackaged) => handlers.GetValueOrDefault((socket, command, isPackaged));

    /// <summary>Adds the marked methods of a service. A second one for the same command is an error.</summary>
    public void Add(object service)
    {
        foreach (var method in ServiceTypes.MethodsOf(service.GetType()))
            foreach (var mark in method.GetCustomAttributes<HandlerAttribute>())
                Add(mark, method, service);
    }

    void Add(HandlerAttribute mark, MethodInfo method, object service)
    {
        var name = $"{method.DeclaringType?.Name}.{method.Name}";
        var (message, handle) = mark is RoomCommandAttribute room && method.ReturnType != typeof(void)
            ? (method.GetParameters()[1].ParameterType, rooms.Bind(room, method, service))
            : Bind(name, method, service);
        if (!handlers.TryAdd((mark.Socket, mark.Command, mark.IsPackaged), new Handler(name, message, mark.BeforeLogin, mark.IsPlay ? handle : (from, said) => guard.Run(mark.Name.ToString(), mark.GivesAgain, () => handle(from, said)))))
            throw new InvalidOperationException($"{name} is a second handler of {mark.Socket} command {mark.Command}");
    }

    static (Type Message, Action<Connection, object> Handle) Bind(string name, MethodInfo method, object service)
    {
        if (method.GetParameters() is not [{ ParameterType: var from }, { ParameterType: var message }]
            || from != typeof(Connection) || method.ReturnType != typeof(void))
            throw new InvalidOperationException($"{name} answers a command and must be: void (Connection, message)");
        var bind = typeof(HandlerTable).GetMethod(nameof(BindTo), BindingFlags.NonPublic | BindingFlags.Static)!.MakeGenericMethod(message);
        return (message, (Action<Connection, object>)bind.Invoke(null, [method, service])!);
    }

    static Action<Connection, object> BindTo<TMessage>(MethodInfo method, object service)
    {
        var call = method.CreateDelegate<Action<Connection, TMessage>>(method.IsStatic ? null : service);
        return (from, message) => call(from, (TMessage)message);
    }
}
