using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>Somebody in a room, as lines and notices name him.</summary>
public sealed class ClientUserTinyModel(UserTinyModel user) : IUserModel
{
    public long GetUserId() => user.Userid;
    public long GetUserPrettyId() => user.Useridx;
    public string? GetName() => SideName(user.Userid) ?? user.Name;

    /// <summary>Somebody at a watched table who doesn't want to be known is called by his colour. His number, below 0, says which one.</summary>
    public static string? SideName(long userId) =>
        userId < 0 ? Vorna.LocalizationManager.GetLocalizationData($"broadcast_{(ChessGame.ChessMapArea)(-1 - userId)}_player".ToLowerInvariant()) : null;

    public int GetSex() => user.Sex;
    public int GetLevel() => user.Level;
    public string? GetHeadPhoto() => user.headPhoto;
    public UserRoleEnum GetUserRole() => (UserRoleEnum)(user.userRole = IUserModel.RoleOf(user.Userid, user.userRole));
    public void SetUserRole(UserRoleEnum role) => user.userRole = (int)role;
    public bool IsOfficial() => GetSysRole() == SysRoleEnum.UserOfficial;
    public int GetHeadSkin() => user.headStyle;
    public VIPLevel GetVipLevel() => VIPLevels.Shown((int)user.Userid, user.nobleLevel);
    public int RoyalLevel { get => user.royalLevel; set => user.royalLevel = value; }
    public UserSkinInfo GetSkin() => user.Skin ?? new UserSkinInfo();
    public SysRoleEnum GetSysRole() => (SysRoleEnum)user.sysRole;
    public ManageRoleEnum GetManageRole() => (ManageRoleEnum)user.manageRole;
    public long GetBadge() => user.Badge;
    public int GetClubLevel() => user.memberLevel;
    public int GetRegion() => user.Region;
    public int GetCountry() => user.Region;
    public List<MedalInfo> GetMedalInfos() => user.Medals;
    public int GetChatSkin() => user.chatStyle;
    public int GetUserCharmNickEffect() => user.charmNickEffect > 0 ? user.charmNickEffect : user.spenderNickEffect;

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
            userRole = user.userRole,
            sysRole = user.sysRole,
            nobleLevel = user.nobleLevel,
            chatStyle = user.chatStyle,
            memberLevel = user.memberLevel,
            Badge = user.Badge,
            royalLevel = user.royalLevel,
            Skin = user.Skin,
            charmNickEffect = user.charmNickEffect,
            spenderNickEffect = user.spenderNickEffect,
            hasMic = ClientUserModel.NoSeat,
        };
        model.Medals.AddRange(user.Medals);
        return new ClientUserModel(model);
    }
}
