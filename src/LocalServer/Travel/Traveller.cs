namespace Vorna.LocalServer.Travel;

/// <summary>Somebody on the road, as he was at a moment. Where he is now follows from the clock.</summary>
/// <param name="Stop">The last one that he has reached.</param>
/// <param name="Distance">How far he had come from there, in metres.</param>
/// <param name="Since">The moment, in milliseconds.</param>
/// <param name="Fault">0 for a sound car, up to 3.</param>
/// <param name="RestedAt">Until when his energy has come back by itself.</param>
/// <param name="Begun">When he set out.</param>
/// <param name="Seen">When he was last here.</param>
public sealed record Traveller(int Player, int Stop, long Distance, long Since, int Car, int Fault, long RestedAt, long Begun, long Seen)
{
    const int Second = 1000;

    public long DistanceAt(long now, TravelRules rules) => Stop >= rules.Minutes.Count ? 0
        : Math.Min(rules.LengthTo(Stop + 1), Distance + Math.Max(0, now - Since) * rules.SpeedOf(Car, Fault) / Second);

    /// <summary>He waits at the next stop.</summary>
    public bool HasArrived(long now, TravelRules rules) => Stop < rules.Minutes.Count && DistanceAt(now, rules) >= rules.LengthTo(Stop + 1);

    /// <summary>What drives at another speed from now on has come so far. A moment before the last one takes no time back.</summary>
    public Traveller At(long now, TravelRules rules) => this with { Distance = DistanceAt(now, rules), Since = Math.Max(now, Since) };
}
