using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>Somebody in a room, as its lists and its login tell of him.</summary>
public sealed class ClientUserModel(UserModel user) : IUserModel
{
    public const int NoSeat = -1;

    public readonly BindProperty<bool> slienced = new() { SilentValue = user.Silenced };

    public long GetUserId() => user.Userid;
    public long GetUserPrettyId() => user.prettyId;
    public string? GetName() => user.Name;
    public int GetSex() => user.Sex;
    public int GetLevel() => user.Level;
    public string? GetHeadPhoto() => user.headPhoto;
    public UserRoleEnum GetUserRole() => (UserRoleEnum)(user.userRole = IUserModel.RoleOf(user.Userid, user.userRole));
    public void SetUserRole(UserRoleEnum role) => user.userRole = (int)role;
    public bool IsOfficial() => GetSysRole() == SysRoleEnum.UserOfficial;
    public int GetHeadSkin() => user.headStyle;
    public void SetHeadSkin(int id) => user.headStyle = id;
    public VIPLevel GetVipLevel() => VIPLevels.Shown((int)user.Userid, user.nobleLevel);
    public int RoyalLevel { get => user.royalLevel; set => user.royalLevel = value; }

    /// <summary>What he wears; empty when he wears nothing.</summary>
    public UserSkinInfo GetSkin() => user.Skin ?? new UserSkinInfo();

    public void SetSkin(UserSkinInfo? skin) => user.Skin = skin;

    /// <summary>He has another name or face, or wears something else.</summary>
    public void Look(UserTinyModel now) =>
        (user.Name, user.Sex, user.Level, user.headPhoto, user.headStyle, user.nobleLevel) = (now.Name, now.Sex, now.Level, now.headPhoto, now.headStyle, now.nobleLevel);

    public bool IsMySelf() => user.Userid == PlayerData.Inst.id;

    // Roles

    public SysRoleEnum GetSysRole() => (SysRoleEnum)user.sysRole;
    public PlatRoleEnum GetPlatRole() => (PlatRoleEnum)user.platRole;
    public ManageRoleEnum GetManageRole() => (ManageRoleEnum)user.manageRole;
    public bool HasAdminPriority() => GetUserRole() is UserRoleEnum.Owner or UserRoleEnum.Admin;
    public bool HasGhostPriority() => HasAdminPriority() || GetSysRole() == SysRoleEnum.PatrolManager;

    // His seat

    public int GetHasMic() => user.hasMic;
    public void SetMic(int mic) => user.hasMic = mic;
    public bool IsInMic() => user.hasMic > NoSeat;
    public bool GetSlienced() => user.Silenced;

    public void SetSlienced(bool value) => slienced.Value = user.Silenced = value;

    // What else is told of him

    /// <summary>Where he stands in the lists: the highest comes first.</summary>
    public long GetPriority() => user.Priority;

    public int GetUserCharmNickEffect() => user.charmNickEffect > 0 ? user.charmNickEffect : user.spenderNickEffect;
    public bool IsWeekStar() => user.isWeeklyStar;
    public int GetChatSkin() => user.chatStyle;
    public List<MedalInfo> GetMedalInfos() => user.Medals;

    public void SetMedals(IEnumerable<MedalInfo> worn)
    {
        user.Medals.Clear();
        user.Medals.AddRange(worn);
    }

    public int memberLevel { get => user.memberLevel; set => user.memberLevel = value; }
    public long GetCarID() => user.Car;
    public void SetCarID(long car) => user.Car = car;
    public void SetMicWave(int wave) => user.micWave = wave;
    public int deckSeat => user.deckSeat;
    public int deckLabel => user.deckLabel;
    public long GetBadge() => user.Badge;
    public int GetClubLevel() => user.memberLevel;
    public void SetBadge(long badge) => user.Badge = badge;
    public bool TruthDare { get => user.truthDare; set => user.truthDare = value; }
    public int contribRank => user.contribRank;
    public int micWave { set => user.micWave = value; }
    public int GiftScore => RoomMicLogic.Inst.LogicData.GetGiftScoreByUserId(user.Userid);
    public bool IsNewUserFlag => user.isNewbie;
    public UserModel GetUserModel() => user;

    // In the other forms in which rooms tell of people

    /// <summary>The player's own seat. His room doesn't tell him where he is from.</summary>
    public UserMicModel ToUserMicModel(int mic) => new()
    {
        Region = PlayerData.Inst.Country?.id ?? 0,
        Userid = user.Userid,
        Useridx = user.prettyId,
        Name = user.Name,
        Sex = user.Sex,
        Level = user.Level,
        headPhoto = user.headPhoto,
        headStyle = user.headStyle,
        userRole = user.userRole,
        micWave = user.micWave,
        Skin = user.Skin,
        royalLevel = user.royalLevel,
        nobleLevel = user.nobleLevel,
        micOrder = mic,
    };

    public UserTinyModel ToUserTinyModel()
    {
        var tiny = new UserTinyModel
        {
            Userid = user.Userid,
            Useridx = user.prettyId,
            Name = user.Name,
            Sex = user.Sex,
            Level = user.Level,
            headPhoto = user.headPhoto,
            userRole = user.userRole,
            sysRole = user.sysRole,
            manageRole = user.manageRole,
            nobleLevel = user.nobleLevel,
            royalLevel = user.royalLevel,
            Skin = user.Skin,
        };
        tiny.Medals.AddRange(user.Medals);
        return tiny;
    }

    public ClientUserTinyModel ToClientUserTinyModel() => new(ToUserTinyModel());
}
