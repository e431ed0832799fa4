using Basic;
using Vorna.Engine;

namespace Vorna;

/// <summary>Repeats one sound while its node is shown.</summary>
public sealed class LoopSoundWidget : BaseBehaviour
{
    SoundSource? source;
    string clipName = "";
    AudioType clipType;

    /// <summary>Whatever it belongs to waits, and isn't heard meanwhile. Then it begins again.</summary>
    public bool IsWaiting
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value)
                Silence();
            else
                Begin();
        }
    }

    public void PlaySound(string name, AudioType audioType)
    {
        Stop();
        (clipName, clipType) = (name, audioType);
        Begin();
    }

    void Begin()
    {
        if (IsWaiting || clipName.Length == 0)
            return;
        if (VideoFactory.Inst.IsActive)
        {
            VideoFactory.Inst.PlaySound(clipName, 1, true, clipType);
            return;
        }
        var name = clipName;
        AssetLoader.LoadAudioClip(name, clip =>
        {
            if (!IsActiveAndEnabled || IsWaiting || clipName != name)
                return;
            source = Node.GetOrAddComponent<SoundSource>();
            source.Clip = clip;
            source.Loop = true;
            source.Play();
        }, clipType);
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
        Silence();
        clipName = "";
    }

    void Silence()
    {
        if (clipName.Length == 0)
            return;
        VideoFactory.Inst.StopSound(clipName, clipType);
        source.Alive()?.Stop();
    }
}
