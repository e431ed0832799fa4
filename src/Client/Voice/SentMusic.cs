using Vorna.Engine;

namespace Vorna;

/// <summary>Music that the others in a channel hear too. It is read as it plays here.</summary>
public sealed class SentMusic(SoundClip clip, double seconds, float volume, bool loops)
{
    double at = seconds * clip.Rate;

    /// <summary>Adds the next piece to what the player says. False at its end.</summary>
    public bool AddTo(Span<float> samples)
    {
        for (var i = 0; i < samples.Length; i++, at += (double)clip.Rate / VoicePacket.Rate)
        {
            if (at >= clip.Frames - 1)
            {
                if (!loops || clip.Frames < 2)
                    return false;
                at %= clip.Frames - 1;
            }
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
        var sum = 0f;
        for (var channel = 0; channel < clip.Channels; channel++)
            sum += clip.Samples[frame * clip.Channels + channel];
        return sum / clip.Channels;
    }
}
