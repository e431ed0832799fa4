using Vorna;
using Xclient;

namespace ChatRoom;

/// <summary>Somebody on a seat, and whether this player wants to hear and see him.</summary>
public sealed class ClientUserMicModel(UserMicModel user) : RoomPerson<UserMicModel>(user)
{
    /// <summary>Somebody who runs the room has switched his microphone off.</summary>
    public readonly BindProperty<bool> micForbidden = new() { SilentValue = user.micForbidden };

    /// <summary>He looks at something else.</summary>
    public readonly BindProperty<bool> backEnd = new() { SilentValue = user.Backend };

    /// <summary>The waves that he has chosen for his voice.</summary>
    public readonly BindProperty<int> micRipple = new() { SilentValue = user.micWave };

    bool micCanListen = !IsMuted(user.Userid), vedioCanSeen = !IsMuted(user.Userid);

    static bool IsMuted(long user) => GameData.Inst.IsInMuteList((int)user);

    public override int GetCountry() => User.Region;
    public int GetMicOrder() => User.micOrder;
    public void SetMicOrder(int value) => User.micOrder = value;
    public bool GetMicVideo() => User.micVideo;
    public void SetMicVideo(bool video) => User.micVideo = video;
    public bool GetMicForbidden() => User.micForbidden;
    public void SetMicForbidden(bool value) => micForbidden.Value = User.micForbidden = value;
    public bool GetSlienced() => User.Silenced;
    public void SetSlienced(bool value) => User.Silenced = value;
    public bool GetBackend() => User.Backend;
    public void SetBackend(bool value) => backEnd.Value = User.Backend = value;

    /// <summary>He has switched his microphone off himself.</summary>
    public bool MicMute { get => User.Mute; set => User.Mute = value; }

    public int GiftScore => RoomMicLogic.Inst.LogicData.GetGiftScoreByUserId(User.Userid);

    /// <summary>Whoever is muted everywhere can't be heard here either.</summary>
    public bool GetMicCanListen() => micCanListen;

    public void SetMicCanListen(bool value) => micCanListen = value && !IsMuted(User.Userid);

    public bool GetVedioCanSeen() => vedioCanSeen;

    public void SetVedioCanSeen(bool value) => vedioCanSeen = value && !IsMuted(User.Userid);

    /// <summary>His camera is on, and the player doesn't look away.</summary>
    public bool CanBeSeen => User.micVideo && vedioCanSeen;

    protected override void AddTo(UserModel model) => (model.hasMic, model.Silenced) = (User.micOrder, User.Silenced);
}
