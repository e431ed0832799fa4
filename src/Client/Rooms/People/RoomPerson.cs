using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>Somebody in a room, whichever message told of him. What is changed here is changed for all who have that message.</summary>
public abstract class RoomPerson<TMessage>(TMessage user) : IUserModel where TMessage : class, IRoomPerson
{
    /// <summary>The message that told of him.</summary>
    protected TMessage User => user;

    public long GetUserId() => user.Userid;
    public long GetUserPrettyId() => user.Useridx;
    public virtual string? GetName() => user.Name;
    public int GetSex() => user.Sex;
    public int GetLevel() => user.Level;
    public string? GetHeadPhoto() => user.headPhoto;
    public int GetHeadSkin() => user.headStyle;
    public VIPLevel GetVipLevel() => VIPLevels.Shown((int)user.Userid, user.nobleLevel);
    public int RoyalLevel { get => user.royalLevel; set => user.royalLevel = value; }
    public List<MedalInfo> GetMedalInfos() => user.Medals;
    public int GetUserCharmNickEffect() => user.charmNickEffect > 0 ? user.charmNickEffect : user.spenderNickEffect;
    public virtual int GetCountry() => 0;
    public virtual long GetBadge() => 0;
    public virtual int GetClubLevel() => 0;

    /// <summary>What he wears; empty when he wears nothing.</summary>
    public UserSkinInfo GetSkin() => user.Skin ?? new UserSkinInfo();

    public void SetSkin(UserSkinInfo? skin) => user.Skin = skin;

    /// <summary>He has another name or face, or wears something else.</summary>
    public void Look(UserTinyModel now) =>
        (user.Name, user.Sex, user.Level, user.headPhoto, user.headStyle, user.nobleLevel) = (now.Name, now.Sex, now.Level, now.headPhoto, now.headStyle, now.nobleLevel);

    public bool IsMySelf() => user.Userid == PlayerData.Inst.id;

    /// <summary>What the room knows of his role is newer than the message that told of him.</summary>
    public UserRoleEnum GetUserRole()
    {
        if (RoomLogic.Inst.LogicData.GetPoolUserRole(user.Userid, out var known))
            user.userRole = (int)known;
        return (UserRoleEnum)user.userRole;
    }

    public void SetUserRole(UserRoleEnum role) => user.userRole = (int)role;
    public SysRoleEnum GetSysRole() => (SysRoleEnum)user.sysRole;
    public bool IsOfficial() => GetSysRole() == SysRoleEnum.UserOfficial;

    public ClientUserModel ToClientUserModel()
    {
        var model = user.As<UserModel>();
        model.hasMic = ClientUserModel.NoSeat;
        AddTo(model);
        return new ClientUserModel(model);
    }

    /// <summary>What else this message tells of him.</summary>
    protected virtual void AddTo(UserModel model)
    {
    }
}
