using GameHall;

namespace Vorna.LocalServer;

/// <summary>One of the games that people can host: what a host may wish, what a seat costs, and how it begins.</summary>
abstract class HostedGame
{
    public abstract int Id { get; }

    public abstract bool Allows(HostedWish wish);

    public abstract int PriceOf(HostedWish wish, int cards);

    /// <summary>Whether the host can begin before every seat is taken.</summary>
    public abstract bool CanBegin(HostedTable table);

    /// <summary>What the first place wins with those who sit there now.</summary>
    public abstract long FirstPrizeOf(HostedTable table);

    public virtual int WatchersOf(HostedTable table) => 0;

    /// <summary>Something that a host whom the server plays would like.</summary>
    public abstract HostedWish Imagine();

    /// <summary>Opens the game with everybody who sits there, and calls back when it is over.</summary>
    public abstract void Begin(HostedTable table, Action ended);
}
