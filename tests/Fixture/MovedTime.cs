namespace Vorna.Tests;

/// <summary>A clock of the computer that a test moves. Nobody sets it: its stopwatch counts the same.</summary>
public abstract class MovedTime : TimeProvider
{
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => GetUtcNow().Ticks;
}

/// <summary>Somebody has put the computer's clock forward, or back.</summary>
public sealed class SetTime(TimeProvider clock, TimeSpan by) : TimeProvider
{
    public override long TimestampFrequency => clock.TimestampFrequency;

    public override long GetTimestamp() => clock.GetTimestamp();

    public override DateTimeOffset GetUtcNow() => clock.GetUtcNow() + by;
}
