namespace Vorna;

/// <summary>What a gift of the chat rooms is like, beside its price.</summary>
public sealed record GiftTraits
{
    /// <summary>The name of its film below the effects; empty without one.</summary>
    public string Effect { get; init; } = "";

    /// <summary>Where the film shows whoever gets the gift: middle, size, and from when to when in seconds.</summary>
    public float[] Head { get; init; } = [];

    /// <summary>It can be given in a row, and the numbers add up.</summary>
    public bool Combo { get; init; }

    /// <summary>The activity that it takes part in, as clients know it: 1 the week's gift, 4 lucky gifts.</summary>
    public int Label { get; init; }

    /// <summary>The level in the room's club from which on it can be given; 0 for everybody.</summary>
    public int Club { get; init; }

    /// <summary>Of a gift that costs nothing: so many at most, and one more after so many seconds in a room.</summary>
    public int Most { get; init; }

    public int Cooldown { get; init; }

    /// <summary>Many give it together: so many of it, within so many seconds, become another gift. 0 for all others.</summary>
    public int Together { get; init; }

    public int TogetherTime { get; init; }

    public int Becomes { get; init; }

    /// <summary>The frame that whoever gets it has with it for some days; null for most.</summary>
    public Making? Brings { get; init; }

    /// <summary>It has come lately, and says so.</summary>
    public bool IsNew { get; init; }

    /// <summary>What can come out of it as a box, with the chances in hundredths of a percent.</summary>
    public IReadOnlyDictionary<int, int> Opens { get; init; } = new Dictionary<int, int>();

    public bool IsBox => Opens.Count > 0;

    /// <summary>It only comes out of boxes; nobody can buy it.</summary>
    public bool IsPrize { get; init; }

    /// <summary>A prize of which the whole room hears.</summary>
    public bool IsHidden { get; init; }

    /// <summary>By language; empty when there is nothing to say.</summary>
    public IReadOnlyDictionary<string, string> About { get; init; } = new Dictionary<string, string>();
}
