using Basic;
using Vorna.Engine;

namespace Vorna;

/// <summary>Which sounds a voice channel plays, and from which file: none while they are switched off, and no click twice in a moment.</summary>
sealed class SoundGate
{
    const float AudioPlayInterval = 0.15f;

    readonly Dictionary<string, float> LastAudioPlayTime = [];

    /// <summary>The file to play, or null.</summary>
    public string? Open(string clipName, AudioType audioType)
    {
        var isRepeated = clipName.Contains(SoundDefine.click) && LastAudioPlayTime.TryGetValue(clipName, out var last) && Clock.RealTime - last < AudioPlayInterval;
        if (isRepeated || !MusicManager.Inst.SoundSwitch || MusicManager.Inst.DeviceSilence || AssetLoader.FindSound(clipName, audioType) is not { } path)
            return null;
        LastAudioPlayTime[clipName] = (float)Clock.RealTime;
        return path;
    }
}
