using GameHall;

namespace Vorna.LocalServer;

/// <summary>A table for friends. Its number is the public number of the player who opened it.</summary>
sealed class PrivateRoom(int creator, GameType type, long created)
{
    public const int Seats = 4;

    readonly List<(int Player, bool IsReady)> members = [(creator, true)];
    readonly Dictionary<int, TimeSpan> away = [];

    public int Creator => creator;
    public GameType Type => type;
    public long Created => created;
    public IReadOnlyList<int> Members => [.. members.Select(member => member.Player)];

    /// <summary>Who sits in the room now. The others play, or still look at the result.</summary>
    public IEnumerable<int> Present => members.Where(IsThere).Select(member => member.Player);

    public IEnumerable<int> ReadyFlags => members.Select(member => IsThere(member) ? 1 : 0);
    public bool IsFull => members.Count == Seats;
    public bool CanStart => members.Count > 1 && members.All(IsThere);

    bool IsThere((int Player, bool IsReady) member) => member.IsReady && !away.ContainsKey(member.Player);

    /// <summary>His line is broken, and his seat is kept for a while.</summary>
    public void Miss(int player, TimeSpan now) => away[player] = now;

    /// <summary>Whether he hasn't been here since then: a line that breaks again is waited for anew.</summary>
    public bool HasMissed(int player, TimeSpan since) => away.TryGetValue(player, out var last) && last <= since;

    public bool KeepsSeat => members.Exists(member => away.ContainsKey(member.Player));

    /// <summary>False for whoever still looks at the result of a game.</summary>
    public bool ComeBack(int player)
    {
        away.Remove(player);
        return Present.Contains(player);
    }

    public bool Has(int player) => members.Exists(member => member.Player == player);

    /// <summary>Whoever still has a seat takes it again.</summary>
    public void Add(int player)
    {
        away.Remove(player);
        if (Has(player))
            PlayAgain(player);
        else
            members.Add((player, true));
    }

    public void Remove(int player) => members.RemoveAll(member => member.Player == player);

    /// <summary>So many have begun here.</summary>
    public int Games { get; private set; }

    /// <summary>After a game everybody says anew whether he plays again.</summary>
    public void Begin()
    {
        Games++;
        SetReady(_ => true, false);
    }

    public void PlayAgain(int player) => SetReady(member => member == player, true);

    void SetReady(Predicate<int> who, bool isReady)
    {
        for (var index = 0; index < members.Count; index++)
            if (who(members[index].Player))
                members[index] = members[index] with { IsReady = isReady };
    }
}
