namespace Vorna;

/// <summary>What is done with a hosted table.</summary>
public static class VipRoomOperation
{
    public const int List = 0;
    public const int Create = 1;
    public const int Join = 3;
    public const int Leave = 4;
    public const int RemovePlayer = 5;
    public const int Start = 7;
    public const int LeaveLobby = 8;
    public const int Followed = 10;
    public const int Invite = 12;
    public const int Chat = 14;
    public const int Search = 18;
    public const int ChangeSeat = 19;

    /// <summary>Only the hall says this, by itself.</summary>
    public const int News = 20;

    public const int PlayAgain = 22;
    public const int OpenCreatePage = 23;
}
