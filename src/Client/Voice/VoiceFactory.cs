using Basic;

namespace Vorna;

/// <summary>The voices of a board game.</summary>
public sealed class VoiceFactory : Singleton<VoiceFactory>
{
    /// <summary>A voice channel runs, and plays the sounds too.</summary>
    public static bool IsActive => false;

    public static void PlaySound(string clipName, AudioType audioType)
    {
    }

    public static void PlaySoundByPath(string? path, string fallbackSound)
    {
    }

    public void StartEngine(RTCEngineType type)
    {
    }

    /// <param name="finish">Runs when the channel is joined, which without a voice engine it is at once.</param>
    public void JoinChannel(string token, string channelName, Action finish) => finish();

    public void QuitRoom()
    {
    }

    public void EnableMic(bool isOn, bool remember)
    {
    }

    public void MuteOthers(string userId, bool isMute)
    {
    }
}
