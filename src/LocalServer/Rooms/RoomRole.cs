namespace Vorna.LocalServer;

/// <summary>What somebody is in a room; the lower of those above 0 may do more.</summary>
public enum RoomRole
{
    Visitor = 0,
    Owner = 1,
    Admin = 2,
    Member = 3,
}
