namespace Vorna.Engine;

public enum TipState
{
    None = 1,
    WaitRelease = 2,
    WaitLoad = 4,
    Loaded = 8,
    NoMore = 16,
    NoMoreToNone = 32,
}

/// <summary>The first or last row when it tells of refreshing or of loading more.</summary>
/// <param name="next">The thing next to it.</param>
public sealed class ListTip(Func<object?> next)
{
    /// <summary>In place of 0, from an owner who has got no answer.</summary>
    public const int NoAnswer = -1;

    /// <summary>Seconds after which it asks again what nobody has answered, unless the line is back before.</summary>
    const float Rest = 15;

    /// <summary>Most answers come sooner, and a mark would only flash.</summary>
    const float Unseen = 0.3f;

    /// <summary>Nothing goes on there.</summary>
    object? end;

    int questions;
    double askedAt, restsUntil;

    public TipState State { get; set; } = TipState.None;

    /// <summary>How far the list must be pulled beyond its end.</summary>
    public float Height { get; set; } = 100;

    /// <summary>Makes a row of its own for it.</summary>
    public Func<ListItem?>? Make { get; set; }

    /// <summary>Shows the state in the row. Without it the list has no such tip.</summary>
    public Action<ListItem>? Update { get; set; }

    /// <summary>Asks the owner to load; he calls the given action when he has an answer, or with <see cref="NoAnswer"/>.</summary>
    public Action<Action<int>>? Request { get; set; }

    /// <summary>Whoever sees the row gets more without a pull, until an answer brings nothing new.</summary>
    public bool LoadsWhenSeen { get; set; }

    /// <summary>Where it goes on: at the thing next to it, unless the owner knows better. Null when there is nothing more.</summary>
    public Func<object?> GoesOnAt { get; set; } = next;

    /// <summary>A question is on its way.</summary>
    public bool IsAsking { get; private set; }

    /// <summary>It has to ask, whoever looks at it.</summary>
    internal bool IsOwed { get; set; }

    internal bool HasMore => LoadsWhenSeen && GoesOnAt() is { } place && !place.Equals(end);

    internal bool MayAsk => !IsAsking && State is TipState.None or TipState.NoMore && Clock.RealTime >= restsUntil;

    internal bool IsLate => IsAsking && State == TipState.None && Clock.RealTime - askedAt > Unseen;

    internal void Ask(Action look)
    {
        var (question, place) = (++questions, GoesOnAt());
        (IsAsking, askedAt) = (true, Clock.RealTime);
        if (State == TipState.NoMore)
            State = TipState.None;
        Request?.Invoke(code =>
        {
            // On a slow line it comes also when nobody expects it any more.
            var isAwaited = question == questions && (IsAsking || code != NoAnswer);
            if (isAwaited)
                Take(code, place);
            if (isAwaited || code != NoAnswer)
                look();
            if (isAwaited && !Equals(end, GoesOnAt()))
                end = null;
        });
    }

    void Take(int code, object? place)
    {
        IsAsking = false;
        if (State == TipState.WaitLoad)
            State = TipState.None;
        if (code == NoAnswer)
            restsUntil = Clock.RealTime + Rest;
        else
            (IsOwed, end, restsUntil) = (false, place, 0);
    }

    /// <summary>What got lost with the line is asked again.</summary>
    internal void EndRest() => restsUntil = 0;

    /// <summary>The list is another one, and what is still on its way isn't for it.</summary>
    internal void Forget()
    {
        questions++;
        (IsAsking, IsOwed, end, restsUntil, State) = (false, false, null, 0, TipState.None);
    }
}
