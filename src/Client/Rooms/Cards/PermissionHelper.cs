using ChatRoom;

namespace Vorna;

/// <summary>Who may do what with whom in a room.</summary>
public static class PermissionHelper
{
    public enum UserRoleEnum
    {
        GuestSystem = 0,
        Guest = 1,
        Member = 5,
        Admin = 50,
        Owner = 100,
    }

    /// <summary>How well somebody is protected from being sent out, by where his card was opened.</summary>
    public enum KickPermission
    {
        None = 6,
        Mic = 7,
        Chat = 8,
        Sofa = 101,
    }

    public enum PermissionChanger
    {
        CrenitScoreLow = 51,
        VIP = 200,
    }

    public static UserRoleEnum ConvertPermissionRole(RoomEnum.UserRoleEnum role) => role switch
    {
        RoomEnum.UserRoleEnum.GuestSystem => UserRoleEnum.GuestSystem,
        RoomEnum.UserRoleEnum.Guest => UserRoleEnum.Guest,
        RoomEnum.UserRoleEnum.Member => UserRoleEnum.Member,
        RoomEnum.UserRoleEnum.Admin => UserRoleEnum.Admin,
        RoomEnum.UserRoleEnum.Owner => UserRoleEnum.Owner,
        _ => (UserRoleEnum)(int)role,
    };
}

/// <summary>The level that something needs.</summary>
public sealed class PermissionEvent(PermissionHelper.KickPermission level)
{
    public int level = (int)level;
}

/// <summary>The level of a role, and what is added to it for one question.</summary>
public sealed class PermissionRole(PermissionHelper.UserRoleEnum role)
{
    public static readonly PermissionRole Admin = new(PermissionHelper.UserRoleEnum.Admin), Owner = new(PermissionHelper.UserRoleEnum.Owner);

    readonly List<int> buffs = [];

    public int level { get; } = (int)role;

    public void AddPermissionBuff(PermissionHelper.PermissionChanger buff) => buffs.Add((int)buff);

    public bool CanHandle(PermissionEvent wanted) => level + buffs.Sum() >= wanted.level;

    /// <summary>Owners act on everybody, admins on those below them.</summary>
    public bool CanManage(PermissionRole other) => level == Owner.level || level >= Admin.level && level > other.level;
}
