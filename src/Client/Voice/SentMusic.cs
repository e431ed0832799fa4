using Vorna.Engine;

namespace Vorna;

/// <summary>Music that the others in a channel hear too. It is read as it plays here.</summary>
public sealed class SentMusic(SoundClip clip, double seconds, float volume)
{
    /// <summary>Seconds that the others may hear it earlier or later than the player, whose window can stand still for a while. So much of a long song is at hand.</summary>
    const double Apart = 4;

    readonly float[] piece = new float[2048 * clip.Channels];
    double at = seconds * clip.Rate;
    int first, count;
    volatile float here = (float)seconds;

    /// <summary>How far the player has come, in seconds.</summary>
    public float Here
    {
        set => here = value;
    }

    /// <summary>Adds the next piece to what the player says. False at its end.</summary>
    public bool AddTo(Span<float> samples)
    {
        if (at > (here + Apart) * clip.Rate)
            return true;
        at = Math.Max(at, (here - Apart) * clip.Rate);
        for (var i = 0; i < samples.Length; i++, at += (double)clip.Rate / VoicePacket.Rate)
        {
            if (at >= clip.Frames - 1)
                return false;
            samples[i] += volume * SampleAt(at);
        }
        return true;
    }

    float SampleAt(double place)
    {
        var frame = (int)place;
        var (first, second) = (Mono(frame), Mono(frame + 1));
        return first + (second - first) * (float)(place - frame);
    }

    float Mono(int frame)
    {
        if (frame < first || frame >= first + count)
            (first, count) = (frame, clip.Read(frame, piece));
        var sum = 0f;
        for (var channel = 0; channel < clip.Channels && count > 0; channel++)
            sum += piece[(frame - first) * clip.Channels + channel];
        return sum / clip.Channels;
    }
}
