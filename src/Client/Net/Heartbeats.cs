namespace Vorna;

/// <summary>
/// The heartbeats of one line. They come back in order, and behind everything that the server had to say before: whoever wants to know that
/// nothing is on its way any more lets one beat more go out.
/// </summary>
sealed class Heartbeats
{
    readonly Queue<Action?> underway = [];

    /// <summary>A beat goes out.</summary>
    public void Leave(Action? whenBack = null) => underway.Enqueue(whenBack);

    /// <summary>The oldest has come back.</summary>
    public void ComeBack()
    {
        if (underway.TryDequeue(out var act))
            act?.Invoke();
    }

    /// <summary>The line is gone, and with it all that was on its way.</summary>
    public void End()
    {
        while (underway.Count > 0)
            ComeBack();
    }
}
