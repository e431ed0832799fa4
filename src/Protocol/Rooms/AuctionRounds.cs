namespace Vorna;

/// <summary>The auctions of the house. Their rounds follow from the clock, one every quarter of an hour.</summary>
public static class AuctionRounds
{
    /// <summary>In seconds: from one round to the next, and how long people bid.</summary>
    public const int Length = 900, Open = 600;

    /// <summary>Each bid is at least so much higher.</summary>
    public const int Step = 10;

    /// <summary>So many things have a place in a round, and a number of their own.</summary>
    const int Places = 100;

    const long SecondsOfDay = 86_400;

    static readonly long first = GameDay.On(2026, 1, 1).Start.ToUnixTimeSeconds();

    public static long RoundAt(long seconds) => (seconds - first) / Length;

    public static long BeginOf(long round) => first + round * Length;

    public static long EndOf(long round) => BeginOf(round) + Open;

    public static long LotOf(long round, int place) => round * Places + place;

    public static long RoundOf(long lot) => lot / Places;

    public static int PlaceOf(long lot) => (int)(lot % Places);

    /// <summary>Which one of its day the round of a thing is, from 1 on.</summary>
    public static int NumberOfDay(long lot) => (int)(RoundOf(lot) % (SecondsOfDay / Length)) + 1;
}
