using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>A chest that somebody has won and not opened yet.</summary>
/// <param name="Type">Its kind, by the number of the goods.</param>
/// <param name="Place">From 1 on.</param>
/// <param name="Choice">What can be in it.</param>
/// <param name="Start">Server seconds; 0 as long as it only stands there.</param>
/// <param name="IsQueued">It has begun by itself, after another one, or will.</param>
/// <param name="Helped">Seconds that friends have taken off it.</param>
/// <param name="Speed">So many times faster than usual it opens, for VIP.</param>
sealed record WonChest(long Id, int Player, int Type, int Place, int Choice, int Seconds, long Start, long End, bool IsQueued, int Helped, double Speed)
{
    /// <summary>Diamonds for an hour, by the kind.</summary>
    static readonly int[] perHour = [6, 9, 12, 17];

    /// <summary>That of beginners needs no money.</summary>
    public int PerHour => perHour.ElementAtOrDefault(Type - 1);

    public bool IsStarted => Start > 0;

    public bool IsReady(long now) => IsStarted && End <= now;

    public bool IsOpening(long now) => IsStarted && End > now;

    /// <summary>It doesn't only wait for another one.</summary>
    public bool HasBegun(long now) => IsStarted && Start <= now;

    /// <summary>As it will open when it is the next one: friends have helped while none was opening. What waits takes a second at least.</summary>
    public WonChest WithHelp(int saved) => this with { Seconds = Math.Max(1, Seconds - saved), Helped = Math.Min(Seconds, saved) };

    public SkinChestModel AsModel(List<string> inside) => new()
    {
        id = Id,
        type = Type,
        index = Place,
        durationSeconds = Seconds,
        unitSpends = PerHour,
        rewardImageUrl = inside,
        isQueue = IsQueued,
        startTimeSpan = IsStarted && !IsQueued ? Start : null,
        endTimeSpan = IsStarted && !IsQueued ? End : null,
        queueStartTimeSpan = IsStarted && IsQueued ? Start : null,
        queueEndTimeSpan = IsStarted && IsQueued ? End : null,
        isHelpSpeed = Helped > 0,
        helpSpeedTime = Helped / 60,
        isSpeed = Speed > 1,
        speedNum = Speed > 1 ? Speed : null,
    };
}
