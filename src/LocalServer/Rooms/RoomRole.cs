namespace Vorna.LocalServer;

/// <summary>What somebody is in a room; the lower of those above 0 may do more.</summary>
public enum RoomRole
{
    Visitor = 0,
    Owner = 1,
    Admin = 2,
    Member = 3,
}

/// <summary>What an owner can leave to his admins, or keep to himself.</summary>
[Flags]
public enum RoomRights
{
    None = 0,
    Seats = 1,
    Blacklist = 2,
    Layout = 4,
    All = Seats | Blacklist | Layout,
}

static class RoomRoles
{
    public static bool IsAtLeast(this RoomRole own, RoomRole least) => least == RoomRole.Visitor || own != RoomRole.Visitor && own <= least;

    /// <summary>An admin can do nothing against the owner or another admin.</summary>
    public static bool MayManage(this RoomRole own, RoomRole other) =>
        own == RoomRole.Owner ? other != RoomRole.Owner : own == RoomRole.Admin && other is not (RoomRole.Owner or RoomRole.Admin);
}
