namespace Vorna.LocalServer;

/// <summary>One of the games that people can host: what a host may wish, what a seat costs, and how it begins.</summary>
abstract class HostedGame
{
    public abstract int Id { get; }

    public abstract bool Allows(HostedWish wish);

    /// <param name="cards">With how many he wants to play, where a game has cards.</param>
    public virtual bool AllowsCards(int cards) => true;

    public abstract int PriceOf(HostedWish wish, int cards);

    /// <summary>Whether the host can begin before every seat is taken.</summary>
    public abstract bool CanBegin(HostedTable table);

    /// <summary>Hosts whom the server plays begin as soon as they can, and don't wait for the last seat.</summary>
    public virtual bool BeginsEarly => false;

    /// <summary>How many tables the server's own people host, and how many of them play at a time for others to watch.</summary>
    public virtual (int Tables, int Games) Company => (7, 2);

    /// <summary>With how many cards somebody plays whom the server sends.</summary>
    public virtual int CardsOfComputer => 0;

    /// <summary>What the first place wins with those who sit there now.</summary>
    public abstract long FirstPrizeOf(HostedTable table);

    public virtual int WatchersOf(HostedTable table) => 0;

    /// <summary>Something that a host whom the server plays would like.</summary>
    public abstract HostedWish Imagine();

    /// <summary>
    /// Makes the stakes of everybody who sits there those of one game. What comes back opens it when that is written down, since a game can't be taken back, and
    /// calls back when it is over.
    /// </summary>
    public abstract Action<Action> Gather(HostedTable table);
}
