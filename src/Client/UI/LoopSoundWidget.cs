using Basic;
using Vorna.Engine;

namespace Vorna;

/// <summary>Repeats one sound while its node is shown.</summary>
public sealed class LoopSoundWidget : BaseBehaviour
{
    SoundSource? source;
    string clipName = "";
    AudioType clipType;

    public void PlaySound(string name, AudioType audioType)
    {
        Stop();
        (clipName, clipType) = (name, audioType);
        if (VideoFactory.Inst.IsActive)
        {
            VideoFactory.Inst.PlaySound(name, 1, true, audioType);
            return;
        }
        AssetLoader.LoadAudioClip(name, clip =>
        {
            if (!IsActiveAndEnabled || clipName != name)
                return;
            source = Node.GetOrAddComponent<SoundSource>();
            source.Clip = clip;
            source.Loop = true;
            source.Play();
        }, audioType);
    }

    protected override void OnEnabled() => Hear<string, AudioType>(EventEnum.StopLoopSound, StopIfPlaying);

    protected override void OnDisabled() => Stop();

    protected override void OnFocused(bool focused)
    {
        if (focused)
            source.Alive()?.Unpause();
        else
            source.Alive()?.Pause();
    }

    void StopIfPlaying(string name, AudioType audioType)
    {
        if (name == clipName)
            Stop();
    }

    void Stop()
    {
        if (clipName.Length == 0)
            return;
        VideoFactory.Inst.StopSound(clipName, clipType);
        source.Alive()?.Stop();
        clipName = "";
    }
}
