using Vorna.Engine;

namespace Vorna;

/// <summary>A named timer that tells its progress and its end. It lives until it completes without repeating, or is stopped.</summary>
public sealed class Timer
{
    static readonly AppStatic<List<Timer>> timers = new(static () => []);
    static readonly AppStatic<bool> showLog = new(static () => GameConfigs.LogEnabled);

    readonly string flag;
    float time;
    bool loop, ignoresTimescale, isPaused;
    double cachedTime, timePassed;
    Action<float>? updated;
    Action? completed;

    Timer(float time, string? flag, bool loop, bool ignoresTimescale)
    {
        this.time = time;
        this.loop = loop;
        this.ignoresTimescale = ignoresTimescale;
        cachedTime = CurrentTime;
        if (ShowLog && timers.Value.Exists(timer => timer.flag == flag))
            Log.Warning($"【TimerTrigger（容错）】:存在相同的标识符【{flag}】！");
        this.flag = string.IsNullOrEmpty(flag) ? Guid.NewGuid().ToString("N") : flag;
    }

    public static bool ShowLog
    {
        get => showLog.Value;
        set => showLog.Value = value;
    }

    public double CurrentTime => ignoresTimescale ? Clock.RealTime : Clock.Time;

    public bool IsFinished { get; private set; }

    public bool IsPause
    {
        get => isPaused;
        set
        {
            if (value)
                Pause();
            else
                Resum();
        }
    }

    public static Timer AddTimer(float time, string? flag = null, bool loop = false, bool ignorTimescale = false)
    {
        TimerTask.Inst?.Dummy();
        var timer = new Timer(time, flag, loop, ignorTimescale);
        timers.Value.Add(timer);
        return timer;
    }

    /// <summary>The first handler stays.</summary>
    public Timer OnCompleted(Action completedEvent)
    {
        completed ??= completedEvent;
        return this;
    }

    /// <summary>Hears of the part of the time that has passed, up to 1. The first handler stays.</summary>
    public Timer OnUpdated(Action<float> updateEvent)
    {
        updated ??= updateEvent;
        return this;
    }

    public Timer Setloop(bool loop)
    {
        if (!IsFinished)
            this.loop = loop;
        return this;
    }

    /// <summary>Goes on by the other clock; what has passed stays.</summary>
    public Timer SetIgnoreTimeScale(bool ignoreTimescale)
    {
        if (IsFinished)
            return this;
        var passed = isPaused ? timePassed : CurrentTime - cachedTime;
        ignoresTimescale = ignoreTimescale;
        cachedTime = CurrentTime - passed;
        return this;
    }

    public void Pause()
    {
        if (!IsFinished)
            isPaused = true;
    }

    public void Resum()
    {
        if (IsFinished || !isPaused)
            return;
        isPaused = false;
        cachedTime = CurrentTime - timePassed;
    }

    public void Stop()
    {
        timers.Value.Remove(this);
        time = -1;
        IsFinished = true;
        isPaused = false;
        completed = null;
        updated = null;
    }

    public static void UpdateAllTimer()
    {
        for (var i = 0; i < timers.Value.Count; i++)
            timers.Value[i].Update();
    }

    void Update()
    {
        if (IsFinished || isPaused)
            return;
        timePassed = CurrentTime - cachedTime;
        if (updated != null)
            Guard.Run(flag, updated, time > 0 ? (float)Math.Clamp(timePassed / time, 0, 1) : 1);
        if (IsFinished || timePassed < time)
            return;

        // A failing handler must not keep the timer alive: it would fail again in every frame.
        if (completed != null)
            Guard.Run(flag, completed);
        if (loop)
            cachedTime = CurrentTime;
        else
            Stop();
    }

    public static void PauseTimer(string flag) => Find(timer => timer.flag == flag)?.Pause();

    public static void ResumTimer(string flag) => Find(timer => timer.flag == flag)?.Resum();

    public static void DelTimer(string flag) => Find(timer => timer.flag == flag)?.Stop();

    public static void DelTimer(Timer? timer)
    {
        if (timer != null && timers.Value.Contains(timer))
            timer.Stop();
    }

    public static void DelTimer(Action completedEvent) => Find(timer => completedEvent.Equals(timer.completed))?.Stop();

    public static void DelTimer(Action<float> updateEvent) => Find(timer => updateEvent.Equals(timer.updated))?.Stop();

    static Timer? Find(Predicate<Timer> match) => timers.Value.Find(match);
}

/// <summary>Moves all timers on in each frame.</summary>
public sealed class TimerTask : Singleton<TimerTask>
{
    protected override void OnUpdate() => Timer.UpdateAllTimer();
}
