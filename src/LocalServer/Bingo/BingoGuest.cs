using BingoGame;

namespace Vorna.LocalServer.Bingo;

/// <summary>Somebody who plays a round, with his cards and what his helper is doing.</summary>
public sealed class BingoGuest
{
    public BingoGuest(PlayerInfo info, int cards, bool isComputer, Random chance)
    {
        (Info, IsComputer) = (info, isComputer);
        Cards = [.. Enumerable.Range(0, cards).Select(index => new BingoCard(index, chance))];
    }

    public PlayerInfo Info { get; }

    public int Id => Info.Idx;

    public bool IsComputer { get; }

    public IReadOnlyList<BingoCard> Cards { get; }

    /// <summary>Charged by marks; its time is the end of its rest, in milliseconds.</summary>
    public PropData Helper { get; set; } = new();

    public bool HasBought { get; set; }

    /// <summary>So many times as much experience for each mark.</summary>
    public int Experienced { get; set; } = 1;

    /// <summary>He has his result, or has left.</summary>
    public bool IsDone { get; set; }

    public long Coins { get; private set; }

    public long Diamonds { get; private set; }

    public int Experience { get; set; }

    public int Marks { get; set; }

    public IReadOnlyList<Reward> Found => found;

    readonly List<Reward> found = [];

    public void Find(Reward reward)
    {
        if (reward.Enum == RewardEnum.Diamond)
            Diamonds += reward.Num;
        else
            Coins += reward.Num;
        if (found.Find(other => other.Enum == reward.Enum) is { } same)
            same.Num += reward.Num;
        else
            found.Add(new Reward { Enum = reward.Enum, Num = reward.Num });
    }
}
