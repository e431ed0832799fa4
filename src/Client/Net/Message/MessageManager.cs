using System.Collections.Concurrent;
using System.Reflection;
using Vorna;
using Vorna.Engine;

namespace Net.Message;

/// <summary>Brings each received body to the method that handles its command, and then raises the event named after the command.</summary>
public sealed class MessageManager
{
    static readonly AppStatic<MessageManager> inst = new(() => new MessageManager());

    /// <summary>The methods of each handler class that take messages. They stay the same in every run.</summary>
    static readonly ConcurrentDictionary<Type, MessageInfo[]> marked = [];

    readonly Dictionary<string, MessageInfo> _methodInfos = [];
    readonly Dictionary<Type, object> _handlers = [];

    public static MessageManager Inst => inst.Value;

    static IEnumerable<Type> Handlers => TypeIndex.Descendants(typeof(Handle.IBaseHandler));

    /// <summary>Looks through all handlers on a worker, before they are registered.</summary>
    public static void Prepare() => Workers.Run(static () =>
    {
        foreach (var type in Handlers)
            marked.GetOrAdd(type, FindMarked);
    });

    /// <summary>Registers the handler objects of all features, in the order of their names.</summary>
    public void RegisterHandlers()
    {
        foreach (var type in Handlers.OrderBy(type => type.FullName, StringComparer.Ordinal))
            Guard.Run($"handler {type.FullName}", () => RegisterHandler(Create(type)));
    }

    /// <summary>A singleton brings its one instance; any other handler is a plain object made here.</summary>
    static object Create(Type type)
    {
        const BindingFlags found = BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy;
        return type.GetProperty("Inst", found)?.GetValue(null) ?? Activator.CreateInstance(type)!;
    }

    public void RegisterHandler(object handler)
    {
        _handlers[handler.GetType()] = handler;
        foreach (var method in marked.GetOrAdd(handler.GetType(), FindMarked))
        {
            if (_methodInfos.TryGetValue(method.Command, out var former) && former.DeclaringType != method.DeclaringType)
                Log.Error($"two handlers for {method.Command}: {former} and {method}");
            _methodInfos[method.Command] = method;
        }
    }

    static MessageInfo[] FindMarked(Type handler) =>
    [
        .. from method in handler.GetMethods(BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
           let mark = method.GetCustomAttribute<MessageBodyBase>()
           where mark != null
           select new MessageInfo(mark, method),
    ];

    public void ClearHandlers()
    {
        _methodInfos.Clear();
        _handlers.Clear();
    }

    /// <summary>Answers the decoded message, or null when nobody handles the command or the body is damaged.</summary>
    /// <param name="cause">The press of which it comes, 0 for none.</param>
    public object? DispatchMessage<T>(int cmd, byte[]? data, out Type? paramType, int code, int ack, string eventType, long cause = 0) where T : MessageBodyBase
    {
        paramType = null;
        if (Find<T>(cmd) is not var (info, handler))
        {
            Log.Error(Wiring.Fault($"{eventType} ({cmd}) arrived, but no method of the client is marked [{typeof(T).Name}] with it"));
            return null;
        }

        paramType = info.MessageType;
        if (!Messages.TryDecode(info.MessageType, data, out var message, out var failure))
        {
            Debuger.LogError($"InvokeDeserialize exception:{failure.Message} code : {code} handler : {handler}");
            return null;
        }

        Run(info, handler, eventType, message, info.MessageType, code, ack, cause);
        return message;
    }

    /// <summary>Tells the handler of a command that the server answered with an error code and no body.</summary>
    public void DispatchGatewayError<T>(int cmd, int code, string eventType, long cause = 0) where T : MessageBodyBase
    {
        if (Find<T>(cmd) is var (info, handler) && info.ParameterCount == 2)
            Run(info, handler, eventType, null, info.MessageType, code, 0, cause);
    }

    (MessageInfo Info, object Handler)? Find<T>(int cmd) where T : MessageBodyBase
    {
        if (!_methodInfos.TryGetValue(MessageBodyBase.KeyOf(typeof(T), cmd), out var info) || info.ParameterCount == 0)
            return null;
        return _handlers.TryGetValue(info.DeclaringType, out var handler)
            ? (info, handler)
            : throw new InvalidOperationException($"{info.DeclaringType.FullName} register fail");
    }

    static void Run(MessageInfo info, object handler, string eventType, object? message, Type paramType, int code, int ack, long cause)
    {
        try
        {
            if (info.InvokeThread && GameMain.GamePause)
                info.Invoke(handler, message, code, ack);
            else
                Loom.QueueOnMainThread(() => Surprise.Follow(cause, () =>
                {
                    KnownChanges.Note(eventType);
                    info.Invoke(handler, message, code, ack);
                }));
            Loom.QueueOnMainThread(() => Surprise.Follow(cause, () => EventManager.Invoke(eventType, message, argType: paramType)));
        }
        catch (Exception x)
        {
            Debuger.LogException(new InvalidOperationException($"InvokeDeserialize exception:{x.Message} code : {code} handler : {handler}", x));
        }
    }
}
