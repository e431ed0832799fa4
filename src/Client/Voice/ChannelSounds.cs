namespace Vorna;

/// <summary>The sounds and the music that go with the voices of a game. The kinds of engine differ in how loud they are.</summary>
public abstract class ChannelSounds
{
    int musicVolume = 100;

    /// <summary>The loudness of every effect, in percent.</summary>
    protected abstract int EffectVolume { get; }

    /// <summary>The loudness of music that is asked for at full volume, in percent.</summary>
    protected abstract int FullMusic { get; }

    protected static EffectPlayer Effects => EffectPlayer.Inst;

    public void PlaySoundByPath(string path) => Effects.Play(StringIdsManager.GetStringId(path), path, EffectVolume / 100f, loop: false);

    public static void StopSoundByPath(string path)
    {
        if (StringIdsManager.TryGetStringId(path, out var id))
            Effects.Stop(id);
    }

    /// <param name="cycle">How often it plays; −1 is without end.</param>
    /// <param name="volume">1 is full.</param>
    public void StartAudioMixing(string path, int cycle, float volume)
    {
        musicVolume = (int)(volume * FullMusic);
        Effects.MusicVolume = musicVolume / 100f;
        Effects.StartMusic(path, cycle);
    }

    public void MuteAudioMixing(bool mute) => Effects.MusicVolume = mute ? 0 : musicVolume / 100f;

    public static void StopAudioMixing() => Effects.StopMusic();
}
