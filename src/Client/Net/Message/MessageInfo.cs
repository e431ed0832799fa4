using System.Reflection;

namespace Net.Message;

/// <summary>A handler method, ready to be called with the message, the code and the acknowledgement number, as many as it takes.</summary>
public sealed class MessageInfo(MessageBodyBase mark, MethodInfo method)
{
    public string Command => mark.Command;

    readonly MethodInvoker invoker = MethodInvoker.Create(method);

    public bool InvokeThread => mark.InvokeThread;

    public Type DeclaringType { get; } = method.DeclaringType!;

    public int ParameterCount { get; } = method.GetParameters().Length;

    public Type MessageType { get; } = method.GetParameters().FirstOrDefault()?.ParameterType ?? typeof(void);

    public void Invoke(object handler, object? message, int code, int ack)
    {
        if (message != null && !mark.IsDone(message))
            return;
        switch (ParameterCount)
        {
            case 0:
                invoker.Invoke(handler);
                break;
            case 1:
                invoker.Invoke(handler, message);
                break;
            case 2:
                invoker.Invoke(handler, message, code);
                break;
            case 3:
                invoker.Invoke(handler, message, code, ack);
                break;
        }
    }

    public override string ToString() => $"{DeclaringType}.{method.Name}";
}
