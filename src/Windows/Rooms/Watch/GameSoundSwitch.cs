using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Whether the player hears the games that his room watches.</summary>
public sealed class GameSoundSwitch : Component
{
    const string Key = "PlayGameMusic";

    [Bind("PlayGameMusic")] readonly RToggle toggle = null!;

    protected override void OnCreated() => toggle.onChanged.Add(static isOn =>
    {
        UIHelper.Toast(isOn ? "broadcast_music_on" : "broadcast_music_off");
        PlayerPrefsUtil.SetBoolWithID(Key, isOn, "_");
    });

    protected override void OnEnabled() => toggle.SetWithoutEvent(PlayerPrefsUtil.GetBoolWithID(Key, true, "_"));
}
