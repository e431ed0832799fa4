namespace Vorna.Engine;

/// <summary>The barrier round every hook, timer, routine step and event handler: a failure is logged, and the rest goes on.</summary>
public static class Guard
{
    public static void Run(string where, Action action)
    {
        try
        {
            action();
        }
        catch (Exception x)
        {
            Log.Exception(x, where);
        }
    }

    public static void Run<T>(string where, Action<T> action, T argument)
    {
        try
        {
            action(argument);
        }
        catch (Exception x)
        {
            Log.Exception(x, where);
        }
    }

    /// <summary>Like the others; names the component and its place in the tree only when something fails.</summary>
    public static void Run(Component component, Action<Component> hook, string what)
    {
        try
        {
            hook(component);
        }
        catch (Exception x)
        {
            Log.Exception(x, $"{component.Describe()}.{what}");
        }
    }
}
