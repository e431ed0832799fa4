using Vorna.Engine;

namespace Vorna;

/// <summary>Several who wait for one thing. One that fails does not cost the others their result.</summary>
static class Callbacks
{
    public static void RunEach<T>(this Action<T>? callbacks, T result, string what)
    {
        foreach (var callback in Delegate.EnumerateInvocationList(callbacks))
            Guard.Run(what, callback, result);
    }
}
