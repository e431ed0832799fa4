using Vorna.Engine;

namespace Vorna;

/// <summary>Sequences of tweens filed by their owner, so that all of an owner's can be stopped together.</summary>
public static class SequenceManager
{
    static readonly AppStatic<Dictionary<object, List<Sequence>>> sequences = new(static () => new(ReferenceEqualityComparer.Instance));

    public static Sequence Sequence(object observer) => File(observer, observer);

    public static Sequence Sequence(object observer, string id) => File(observer, id);

    static Sequence File(object observer, object id)
    {
        var sequence = Tweens.Sequence();
        sequence.Named(id);
        if (!sequences.Value.TryGetValue(observer, out var owned))
            sequences.Value[observer] = owned = [];
        owned.Add(sequence);
        return sequence;
    }

    public static void KillId(object observer, string id, bool complete = false)
    {
        if (!sequences.Value.TryGetValue(observer, out var owned))
            return;
        var named = owned.Where(sequence => id.Equals(sequence.Id)).ToList();
        foreach (var sequence in named)
            sequence.Kill(complete);
        owned.RemoveAll(named.Contains);
        if (owned.Count == 0)
            sequences.Value.Remove(observer);
    }

    public static void Kill(object observer, bool complete = false)
    {
        if (!sequences.Value.Remove(observer, out var owned))
            return;
        foreach (var sequence in owned)
            sequence.Kill(complete);
    }
}
