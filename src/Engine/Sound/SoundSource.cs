namespace Vorna.Engine;

/// <summary>Plays sounds from a node. Mute and volume are independent of each other; hiding the node ends what it plays.</summary>
public sealed class SoundSource : Component
{
    /// <summary>In seconds: nobody hears two beginnings that are closer.</summary>
    const float Moment = 0.03f;

    readonly List<Voice> once = [];
    Voice? voice;
    float pausedAt;
    bool isPaused;

    public SoundClip? Clip { get; set; }

    public bool Loop { get; set; }

    public float Volume { get; set; } = 1;

    public bool Mute { get; set; }

    /// <summary>It is heard also while the window is minimised.</summary>
    public bool IsForUnseen { get; set; }

    public bool IsPlaying => voice != null;

    /// <summary>The clip has come to its end by itself.</summary>
    public Listeners onEnded { get; } = new();

    /// <summary>Seconds from the start of the clip.</summary>
    public float Position
    {
        get => voice != null ? (float)voice.Position : pausedAt;
        set
        {
            pausedAt = value;
            if (voice != null)
                Begin(value);
        }
    }

    float Gain => Mute || Mixer.IsUnseen && !IsForUnseen ? 0 : Math.Clamp(Volume, 0, 1);

    public void Play() => Begin(0);

    void Begin(float position)
    {
        End();
        if (Clip == null || !IsLive)
            return;
        (isPaused, pausedAt) = (false, 0);
        voice = new Voice(Clip, position, 1);
        voice.Advance(0, Loop, Gain);
    }

    void End()
    {
        voice?.Dispose();
        voice = null;
    }

    public void Pause()
    {
        if (voice == null)
            return;
        (isPaused, pausedAt) = (true, (float)voice.Position);
        End();
    }

    public void Unpause()
    {
        if (isPaused)
            Begin(pausedAt);
    }

    public void Stop()
    {
        End();
        (isPaused, pausedAt) = (false, 0);
    }

    /// <summary>Plays a clip beside whatever plays already. One that has begun this very moment isn't begun again: it would only be louder.</summary>
    public void PlayOnce(SoundClip clip, float volume = 1)
    {
        if (!IsLive || once.Exists(other => other.Clip == clip && other.Position < Moment))
            return;
        var next = new Voice(clip, 0, volume);
        next.Advance(0, false, Gain);
        once.Add(next);
    }

    protected internal override void OnLateUpdate()
    {
        var time = Clock.UnscaledFrameTime;
        for (var i = once.Count - 1; i >= 0; i--)
        {
            if (once[i].Advance(time, false, Gain))
                continue;
            once[i].Dispose();
            once.RemoveAt(i);
        }
        if (voice == null || voice.Advance(time, Loop, Gain))
            return;
        Stop();
        onEnded.Invoke();
    }

    protected internal override void OnDisabled()
    {
        Stop();
        foreach (var sound in once)
            sound.Dispose();
        once.Clear();
    }
}
