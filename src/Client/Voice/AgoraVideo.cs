namespace Vorna;

sealed class AgoraVideo : VideoBase
{
    protected override int UsualVolume => 120;

    protected override TimeSpan ReportsEvery => TimeSpan.FromMilliseconds(400);

    protected override int EffectVolume(float volume) => (int)(volume * 100 * SoundFactor);

    protected override int MusicVolume(int volume) => volume;

    protected override void TellMusic(AUDIO_MIXING_STATE_TYPE state, AUDIO_MIXING_REASON_TYPE reason)
    {
        EventManager.Inst.OnAudioMixStateChange.Invoke(state, reason);
        EventManager.Inst.OnAudioMixStateChangeMainThread.Invoke(state, reason);
        if (reason == AUDIO_MIXING_REASON_TYPE.AUDIO_MIXING_REASON_ALL_LOOPS_COMPLETED)
            EventManager.Inst.OnAudioMixFinished.Invoke();
    }
}
