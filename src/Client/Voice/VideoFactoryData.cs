using System.Globalization;

namespace Vorna;

/// <summary>What the buttons of microphone, camera and silence show.</summary>
public sealed class VideoFactoryData
{
    /// <summary>The player wants to be heard.</summary>
    public readonly BindProperty<bool> myAudioEnable = new() { SilentValue = true };

    /// <summary>Somebody who runs the room has switched his microphone off.</summary>
    public readonly BindProperty<bool> myAudioForbidden = new();

    public readonly BindProperty<bool> myVideoEnable = new();

    public readonly BindProperty<bool> myCameraFront = new() { SilentValue = true };

    /// <summary>The player hears nobody.</summary>
    public readonly BindProperty<bool> muteAll = new();

    public void onUserSpeak(uint uid, uint volume) => EventManager.Inst.onPlayerTalking.Invoke(uid.ToString(CultureInfo.InvariantCulture), volume);

    public void onUsersSpeak(IReadOnlyList<SpeakInfo> speaks)
    {
    }
}
