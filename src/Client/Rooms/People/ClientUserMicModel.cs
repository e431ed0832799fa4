using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>Somebody on a seat, and whether this player wants to hear and see him.</summary>
public sealed class ClientUserMicModel(UserMicModel user) : IUserModel
{
    /// <summary>Somebody who runs the room has switched his microphone off.</summary>
    public readonly BindProperty<bool> micForbidden = new() { SilentValue = user.micForbidden };

    /// <summary>He looks at something else.</summary>
    public readonly BindProperty<bool> backEnd = new() { SilentValue = user.Backend };

    /// <summary>The waves that he has chosen for his voice.</summary>
    public readonly BindProperty<int> micRipple = new() { SilentValue = user.micWave };

    bool micCanListen = !IsMuted(user.Userid), vedioCanSeen = !IsMuted(user.Userid);

    static bool IsMuted(long user) => GameData.Inst.IsInMuteList((int)user);

    public long GetUserId() => user.Userid;
    public long GetUserPrettyId() => user.Useridx;
    public string? GetName() => user.Name;
    public int GetSex() => user.Sex;
    public int GetLevel() => user.Level;
    public string? GetHeadPhoto() => user.headPhoto;
    public UserRoleEnum GetUserRole() => (UserRoleEnum)(user.userRole = IUserModel.RoleOf(user.Userid, user.userRole));
    public bool IsOfficial() => GetSysRole() == SysRoleEnum.UserOfficial;
    public int GetHeadSkin() => user.headStyle;
    public VIPLevel GetVipLevel() => VIPLevels.Shown((int)user.Userid, user.nobleLevel);
    public int RoyalLevel { get => user.royalLevel; set => user.royalLevel = value; }
    public List<MedalInfo> GetMedalInfos() => user.Medals;
    public UserSkinInfo GetSkin() => user.Skin ?? new UserSkinInfo();
    public void SetSkin(UserSkinInfo? skin) => user.Skin = skin;
    public int GetCountry() => user.Region;

    /// <inheritdoc cref="ClientUserModel.Look"/>
    public void Look(UserTinyModel now) =>
        (user.Name, user.Sex, user.Level, user.headPhoto, user.headStyle, user.nobleLevel) = (now.Name, now.Sex, now.Level, now.headPhoto, now.headStyle, now.nobleLevel);

    public bool IsMySelf() => user.Userid == PlayerData.Inst.id;
    public SysRoleEnum GetSysRole() => (SysRoleEnum)user.sysRole;

    public int GetMicOrder() => user.micOrder;
    public void SetMicOrder(int value) => user.micOrder = value;
    public bool GetMicVideo() => user.micVideo;
    public void SetMicVideo(bool video) => user.micVideo = video;
    public bool GetMicForbidden() => user.micForbidden;
    public void SetMicForbidden(bool value) => micForbidden.Value = user.micForbidden = value;
    public bool GetSlienced() => user.Silenced;
    public void SetSlienced(bool value) => user.Silenced = value;
    public bool GetBackend() => user.Backend;
    public void SetBackend(bool value) => backEnd.Value = user.Backend = value;

    /// <summary>He has switched his microphone off himself.</summary>
    public bool MicMute { get => user.Mute; set => user.Mute = value; }

    public int GiftScore => RoomMicLogic.Inst.LogicData.GetGiftScoreByUserId(user.Userid);

    /// <summary>Whoever is muted everywhere can't be heard here either.</summary>
    public bool GetMicCanListen() => micCanListen;

    public void SetMicCanListen(bool value) => micCanListen = value && !IsMuted(user.Userid);

    public bool GetVedioCanSeen() => vedioCanSeen;

    public void SetVedioCanSeen(bool value) => vedioCanSeen = value && !IsMuted(user.Userid);

    /// <summary>His camera is on, and the player doesn't look away.</summary>
    public bool CanBeSeen => user.micVideo && vedioCanSeen;

    public ClientUserModel ToClientUserModel()
    {
        var model = new UserModel
        {
            Userid = user.Userid,
            prettyId = user.Useridx,
            Name = user.Name,
            Sex = user.Sex,
            Level = user.Level,
            headPhoto = user.headPhoto,
            headStyle = user.headStyle,
            sysRole = user.sysRole,
            userRole = user.userRole,
            hasMic = user.micOrder,
            Silenced = user.Silenced,
            nobleLevel = user.nobleLevel,
            Skin = user.Skin,
            royalLevel = user.royalLevel,
        };
        model.Medals.AddRange(user.Medals);
        return new ClientUserModel(model);
    }
}
