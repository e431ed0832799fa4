namespace Vorna.Engine;

// Who hears of an event: the nearest node, from the touched one up, with a component that wants it, and there every component that does.
public static partial class Pointer
{
    /// <summary>Calls the handlers of this node only; says whether there are any.</summary>
    public static bool Send<T>(Node node, Action<T> call) where T : class
    {
        if (!Handles<T>(node))
            return false;
        foreach (var component in node.Components.ToArray())
        {
            if (component is not T handler || !component.IsActiveAndEnabled)
                continue;
            try
            {
                call(handler);
            }
            catch (Exception x)
            {
                Log.Exception(x, $"{component.Describe()}.{typeof(T).Name}");
            }
        }
        return true;
    }

    /// <summary>Calls the handlers of the nearest node, from this one up, that has any; gives that node.</summary>
    public static Node? SendUp<T>(Node? node, Action<T> call) where T : class
    {
        var handler = HandlerOf<T>(node);
        if (handler != null)
            Send(handler, call);
        return handler;
    }

    /// <summary>The nearest node, from this one up, that handles an event.</summary>
    public static Node? HandlerOf<T>(Node? node) where T : class
    {
        while (node != null && !Handles<T>(node))
            node = node.Parent;
        return node;
    }

    static bool Handles<T>(Node node) where T : class
    {
        foreach (var component in node.ComponentsNow)
        {
            if (component is T && component.IsActiveAndEnabled)
                return true;
        }
        return false;
    }
}
