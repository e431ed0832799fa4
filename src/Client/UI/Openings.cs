using Vorna.Engine;

namespace Vorna;

/// <summary>What is asked in a window belongs to what it shows then. Once it is closed, or opened for something else, the answer is for nobody.</summary>
public static class Openings
{
    /// <summary>Says whether what the window showed, of which this is a part, is over by now. A window that another one covers goes on.</summary>
    public static Func<bool> EndOfOpening(this Component part)
    {
        var window = part.GetComponentInParent<BaseUI>();
        var opening = window?.Openings;
        return () => part.IsDestroyed || window?.Openings != opening;
    }

    /// <summary>For an answer that is handed on.</summary>
    public static Action WhileOpen(this Component part, Action answer)
    {
        var isOver = part.EndOfOpening();
        return () =>
        {
            if (!isOver())
                answer();
        };
    }

    /// <inheritdoc cref="WhileOpen(Component, Action)"/>
    public static Action<T> WhileOpen<T>(this Component part, Action<T> answer)
    {
        var isOver = part.EndOfOpening();
        return value =>
        {
            if (!isOver())
                answer(value);
        };
    }
}
