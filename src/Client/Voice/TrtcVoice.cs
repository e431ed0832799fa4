namespace Vorna;

sealed class TrtcVoice : VoiceBase
{
    protected override TimeSpan ReportsEvery => TimeSpan.FromSeconds(1);

    protected override int EffectVolume => 60;

    protected override int FullMusic => 50;
}
