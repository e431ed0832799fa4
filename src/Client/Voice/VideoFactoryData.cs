using System.Globalization;
using ChatRoom;

namespace Vorna;

/// <summary>What the buttons of microphone, camera and silence show.</summary>
public sealed class VideoFactoryData
{
    const int MostReports = 3;

    /// <summary>In how many reports somebody was heard who should not be.</summary>
    readonly Dictionary<int, int> GostSpeaker = [];

    /// <summary>The player wants to be heard.</summary>
    public readonly BindProperty<bool> myAudioEnable = new() { SilentValue = true };

    /// <summary>Somebody who runs the room has switched his microphone off.</summary>
    public readonly BindProperty<bool> myAudioForbidden = new();

    public readonly BindProperty<bool> myVideoEnable = new();

    public readonly BindProperty<bool> myCameraFront = new() { SilentValue = true };

    /// <summary>The player hears nobody.</summary>
    public readonly BindProperty<bool> muteAll = new();

    public void onUserSpeak(uint uid, uint volume) => EventManager.Inst.onPlayerTalking.Invoke(uid.ToString(CultureInfo.InvariantCulture), volume);

    /// <summary>Somebody who is heard again and again without a seat is silenced, and whom the player has muted at once.</summary>
    public void onUsersSpeak(IReadOnlyList<SpeakInfo> speaks)
    {
        var seats = RoomMicLogic.Inst.LogicData;
        foreach (var speaker in speaks)
        {
            if (!int.TryParse(speaker.id.AsSpan(speaker.id.LastIndexOf('-') + 1), CultureInfo.InvariantCulture, out var id) || id == 0)
                continue;
            // His voice has come before the news of his seat.
            if (seats.MicOnSeatTimeCheck(id))
                return;
            var isMuted = GameData.Inst.IsInMuteList(id);
            GostSpeaker[id] = !isMuted && seats.GetUserModelByUid(id) != null ? 0 : GostSpeaker.GetValueOrDefault(id) + 1;
            if (isMuted || GostSpeaker[id] >= MostReports)
                VideoFactory.Inst.MuteUserTemporaily((uint)id, true);
        }
    }
}
