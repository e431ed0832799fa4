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

    /// <summary>Keeps the button off until the answer to its request has come, or is for nobody any more.</summary>
    /// <returns>Is told when the request has ended, however it has: for <see cref="Promise.Promise{TResolve, TReject}.Finally"/>.</returns>
    public static Action AwaitAnswer(this Button button)
    {
        button.IsBusy = true;
        return button.WhileOpen(() => button.IsBusy = false);
    }
}
