namespace Vorna.Engine;

/// <summary>A decoded sound: samples between −1 and 1, the channels of a frame beside each other.</summary>
public sealed class SoundClip(string name, float[] samples, int rate, int channels)
{
    public string Name => name;

    public float[] Samples => samples;

    public int Rate => rate;

    public int Channels => channels;

    /// <summary>Samples of one channel.</summary>
    public int Frames => samples.Length / channels;

    public float Seconds => (float)Frames / rate;
}

/// <summary>Plays sounds from a node. Mute and volume are independent of each other.</summary>
public sealed class SoundSource : Component
{
    public SoundClip? Clip { get; set; }

    public bool Loop { get; set; }

    public float Volume { get; set; } = 1;

    public bool Mute { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>Seconds from the start of the clip.</summary>
    public float Position { get; set; }

    public void Play() => IsPlaying = Clip != null;

    public void Pause() => IsPlaying = false;

    public void Unpause() => IsPlaying = Clip != null;

    public void Stop() => IsPlaying = false;

    /// <summary>Plays a clip beside whatever plays already.</summary>
    public void PlayOnce(SoundClip clip, float volume = 1)
    {
    }
}
