namespace Vorna;

sealed class TrtcVideo : VideoBase
{
    const int LoudestEffect = 40;

    protected override int UsualVolume => 100;

    protected override TimeSpan ReportsEvery => TimeSpan.FromSeconds(1);

    protected override int EffectVolume(float volume) => (int)(volume * LoudestEffect * SoundFactor);

    protected override int MusicVolume(int volume) => volume / 2;

    protected override void TellMusic(AUDIO_MIXING_STATE_TYPE state, AUDIO_MIXING_REASON_TYPE reason) =>
        EventManager.Inst.OnTRTCMediaMixStateChangeMainThread.Invoke(state, reason);
}
