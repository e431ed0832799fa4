using System.Reflection;
using Vorna;
using Vorna.Engine;

namespace Net.Message;

/// <summary>Brings each received body to the method that handles its command, and then raises the event named after the command.</summary>
public sealed class MessageManager
{
    static readonly AppStatic<MessageManager> inst = new(() => new MessageManager());

    readonly Dictionary<string, MessageInfo> _methodInfos = [];
    readonly Dictionary<Type, object> _handlers = [];

    public static MessageManager Inst => inst.Value;

    /// <summary>Registers the handler objects of all features, in the order of their names.</summary>
    public void RegisterHandlers()
    {
        foreach (var type in TypeIndex.All.Where(IsHandler).OrderBy(type => type.FullName, StringComparer.Ordinal))
            Guard.Run($"handler {type.FullName}", () => RegisterHandler(Create(type)));
    }

    static bool IsHandler(Type type) => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(Handle.IBaseHandler));

    /// <summary>A singleton brings its one instance; any other handler is a plain object made here.</summary>
    static object Create(Type type)
    {
        const BindingFlags found = BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy;
        return type.GetProperty("Inst", found)?.GetValue(null) ?? Activator.CreateInstance(type)!;
    }

    public void RegisterHandler(object handler)
    {
        _handlers[handler.GetType()] = handler;
        foreach (var method in handler.GetType().GetMethods(BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
        {
            if (method.GetCustomAttribute<MessageBodyBase>() is not { } body)
                continue;
            if (_methodInfos.TryGetValue(body.Command, out var former) && former.DeclaringType != method.DeclaringType)
                Log.Error($"two handlers for {body.Command}: {former} and {method.DeclaringType}.{method.Name}");
            _methodInfos[body.Command] = new MessageInfo(body.InvokeThread, method);
        }
    }

    public void ClearHandlers()
    {
        _methodInfos.Clear();
        _handlers.Clear();
    }

    /// <summary>Answers the decoded message, or null when nobody handles the command or the body is damaged.</summary>
    public object? DispatchMessage<T>(int cmd, byte[]? data, out Type? paramType, int code, int ack, string eventType) where T : MessageBodyBase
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

        Run(info, handler, eventType, message, info.MessageType, code, ack);
        return message;
    }

    /// <summary>Tells the handler of a command that the server answered with an error code and no body.</summary>
    public void DispatchGatewayError<T>(int cmd, int code, string eventType) where T : MessageBodyBase
    {
        if (Find<T>(cmd) is var (info, handler) && info.ParameterCount == 2)
            Run(info, handler, eventType, null, info.MessageType, code, 0);
    }

    (MessageInfo Info, object Handler)? Find<T>(int cmd) where T : MessageBodyBase
    {
        if (!_methodInfos.TryGetValue(MessageBodyBase.KeyOf(typeof(T), cmd), out var info) || info.ParameterCount == 0)
            return null;
        return _handlers.TryGetValue(info.DeclaringType, out var handler)
            ? (info, handler)
            : throw new InvalidOperationException($"{info.DeclaringType.FullName} register fail");
    }

    static void Run(MessageInfo info, object handler, string eventType, object? message, Type paramType, int code, int ack)
    {
        try
        {
            if (info.InvokeThread && GameMain.GamePause)
                info.Invoke(handler, message, code, ack);
            else
                Loom.QueueOnMainThread(() => info.Invoke(handler, message, code, ack));
            Loom.QueueOnMainThread(() => EventManager.Invoke(eventType, message, argType: paramType));
        }
        catch (Exception x)
        {
            Debuger.LogException(new InvalidOperationException($"InvokeDeserialize exception:{x.Message} code : {code} handler : {handler}", x));
        }
    }
}
