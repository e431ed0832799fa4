/*
 * Remembers a component's subscriptions, so that Component can refuse an equal second one and end
 * them singly, on hiding or on destruction.
 */
namespace Vorna.Engine;

/// <summary>What a component listens to. Each subscription knows how it ends.</summary>
sealed class Hearings
{
    readonly List<Hearing> all = [];

    readonly record struct Hearing(object Source, Delegate Handler, bool UntilHidden, Action End);

    /// <summary>
    /// Delegates are equal by target and method, so the same method passed again is found.
    /// </summary>
    public bool Has(object source, Delegate handler) => all.Exists(hearing => hearing.Source.Equals(source) && hearing.Handler.Equals(handler));

    public void Add(object source, Delegate handler, bool untilHidden, Action end) => all.Add(new Hearing(source, handler, untilHidden, end));

    public void End(object source, Delegate handler) => End(hearing => hearing.Source.Equals(source) && hearing.Handler.Equals(handler));

    public void EndThoseUntilHidden() => End(static hearing => hearing.UntilHidden);

    public void EndAll() => End(static _ => true);

    void End(Predicate<Hearing> which)
    {
        // The matches leave the list before their callbacks run, so one that calls back in here
        // neither disturbs the loop nor ends twice.
        var ended = all.FindAll(which);
        all.RemoveAll(which);
        foreach (var hearing in ended)
            hearing.End();
    }
}
