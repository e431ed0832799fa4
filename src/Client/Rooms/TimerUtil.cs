using Vorna.Engine;

namespace ChatRoom;

/// <summary>Pauses between two things that would annoy others at once, and how times on a stopwatch are written.</summary>
public static class TimerUtil
{
    const long Hour = 3_600_000;

    static readonly AppStatic<Dictionary<string, double>> dict = new(() => []);

    /// <summary>Whether more seconds than this have passed since it last said so.</summary>
    public static bool CD(string key, float time) => CDTime(key, time) == 0;

    /// <summary>0 when it may be done again, else the seconds since it was done.</summary>
    public static float CDTime(string key, float time)
    {
        var now = Clock.RealTime;
        if (dict.Value.TryGetValue(key, out var last) && now - last <= time)
            return Math.Max(float.Epsilon, (float)(now - last));
        dict.Value[key] = now;
        return 0;
    }

    public static string TimeFormat(long milliseconds) => milliseconds switch
    {
        <= 0 => "00:00.000",
        >= Hour => "60:00.000",
        _ => TimeSpan.FromMilliseconds(milliseconds).ToString(@"mm\:ss\.fff", null),
    };
}
