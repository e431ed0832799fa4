namespace Vorna;

/// <summary>How the music in a voice channel runs.</summary>
public enum AUDIO_MIXING_STATE_TYPE
{
    AUDIO_MIXING_STATE_PLAYING = 710,
    AUDIO_MIXING_STATE_PAUSED = 711,
    AUDIO_MIXING_STATE_STOPPED = 713,
    AUDIO_MIXING_STATE_FAILED = 714,
}
