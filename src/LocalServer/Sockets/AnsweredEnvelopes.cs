namespace Vorna.LocalServer;

/// <summary>
/// A client of the gateway that has missed an answer may send its envelope again. It gets the same answer, and nothing happens twice.
/// </summary>
[Service]
sealed class AnsweredEnvelopes
{
    /// <summary>So many a player's client can have on their way.</summary>
    const int Kept = 16;

    /// <summary>Nobody needs more for a number.</summary>
    const int Longest = 64;

    readonly Dictionary<int, Queue<(string Envelope, IReadOnlyList<object> Answers)>> answered = [];

    /// <param name="envelope">Its number; empty where there is none.</param>
    public void Once(Connection from, string envelope, Action handle)
    {
        if (envelope.Length is 0 or > Longest)
        {
            handle();
            return;
        }
        if (!answered.TryGetValue(from.PlayerId, out var last))
            answered[from.PlayerId] = last = [];
        if (last.FirstOrDefault(before => before.Envelope == envelope) is { Answers: { } answers })
        {
            foreach (var answer in answers)
                from.Send(answer);
            return;
        }
        from.Said = [];
        try
        {
            handle();
            last.Enqueue((envelope, from.Said));
            if (last.Count > Kept)
                last.Dequeue();
        }
        finally
        {
            from.Said = null;
        }
    }

    [Hears]
    void Forget(WentOffline gone) => answered.Remove(gone.Player);
}
