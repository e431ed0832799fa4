using System.Diagnostics;
using GameHall;

namespace Vorna;

/// <summary>One attempt to find players, for the statistics.</summary>
public sealed class MatchTrackEvent
{
    public long bet;
    public int playerNum;
    public GameType gameType;
    public bool isTeam;
    public bool isVip;
    public bool isPrivate;
    public readonly MatchWatch matchWatch = new();
}

public sealed class MatchWatch
{
    readonly Stopwatch watch = new();

    public bool IsRuning => watch.IsRunning;

    /// <summary>In milliseconds.</summary>
    public long PassTime => watch.ElapsedMilliseconds;

    public void Restart() => watch.Restart();

    public void Stop() => watch.Stop();
}
