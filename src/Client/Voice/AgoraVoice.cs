namespace Vorna;

sealed class AgoraVoice : VoiceBase
{
    protected override TimeSpan ReportsEvery => TimeSpan.FromMilliseconds(500);

    protected override int EffectVolume => 100;

    protected override int FullMusic => 100;
}
