using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>Somebody in a room, as its lists and its login tell of him.</summary>
public sealed class ClientUserModel(UserModel user) : RoomPerson<UserModel>(user)
{
    public const int NoSeat = -1;

    public readonly BindProperty<bool> slienced = new() { SilentValue = user.Silenced };

    public void SetHeadSkin(int id) => User.headStyle = id;

    // Roles

    public PlatRoleEnum GetPlatRole() => (PlatRoleEnum)User.platRole;
    public ManageRoleEnum GetManageRole() => (ManageRoleEnum)User.manageRole;
    public bool HasAdminPriority() => GetUserRole() is UserRoleEnum.Owner or UserRoleEnum.Admin;
    public bool HasGhostPriority() => HasAdminPriority() || GetSysRole() == SysRoleEnum.PatrolManager;

    // His seat

    public int GetHasMic() => User.hasMic;
    public void SetMic(int mic) => User.hasMic = mic;
    public bool IsInMic() => User.hasMic > NoSeat;
    public bool GetSlienced() => User.Silenced;

    public void SetSlienced(bool value) => slienced.Value = User.Silenced = value;

    // What else is told of him

    /// <summary>Where he stands in the lists: the highest comes first.</summary>
    public long GetPriority() => User.Priority;

    public bool IsWeekStar() => User.isWeeklyStar;
    public int GetChatSkin() => User.chatStyle;

    public void SetMedals(IEnumerable<MedalInfo> worn) => User.Medals = [.. worn];

    public int memberLevel { get => User.memberLevel; set => User.memberLevel = value; }
    public long GetCarID() => User.Car;
    public void SetCarID(long car) => User.Car = car;
    public void SetMicWave(int wave) => User.micWave = wave;
    public int deckSeat => User.deckSeat;
    public int deckLabel => User.deckLabel;
    public override long GetBadge() => User.Badge;
    public override int GetClubLevel() => User.memberLevel;
    public void SetBadge(long badge) => User.Badge = badge;
    public bool TruthDare { get => User.truthDare; set => User.truthDare = value; }
    public int contribRank => User.contribRank;
    public int micWave { set => User.micWave = value; }
    public int GiftScore => RoomMicLogic.Inst.LogicData.GetGiftScoreByUserId(User.Userid);
    public bool IsNewUserFlag => User.isNewbie;
    public UserModel GetUserModel() => User;

    // In the other forms in which rooms tell of people

    /// <summary>The player's own seat. His room doesn't tell him where he is from.</summary>
    public UserMicModel ToUserMicModel(int mic)
    {
        var seated = User.As<UserMicModel>();
        (seated.micOrder, seated.micWave, seated.Region) = (mic, User.micWave, PlayerData.Inst.Country?.id ?? 0);
        return seated;
    }

    /// <summary>Whoever is named there has no frame.</summary>
    public UserTinyModel ToUserTinyModel()
    {
        var named = User.As<UserTinyModel>();
        (named.manageRole, named.headStyle) = (User.manageRole, 0);
        return named;
    }

    public ClientUserTinyModel ToClientUserTinyModel() => new(ToUserTinyModel());
}
