using Basic;

namespace Vorna;

/// <summary>The voices and pictures of a chat room.</summary>
public sealed class VideoFactory : SingletonTemplate<VideoFactory>
{
    /// <summary>A channel runs, and plays the sounds too.</summary>
    public static bool IsActive => false;

    public void EnableVideo(bool pauseVideo)
    {
    }

    public static void PlaySound(string clipName, float volume, bool loop, AudioType audioType)
    {
    }

    public static void StopSound(string clipName)
    {
    }

    public static void PlaySoundByPath(string? path, string fallbackSound, float volume, bool loop)
    {
    }
}
