using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>A line about somebody in the game's own words.</summary>
/// <param name="content">With markup; his name is literal in it.</param>
public sealed record UserTipsInfo(ClientUserModel userModel, string content);

/// <summary>Who may write in a room.</summary>
public enum ChatLimit { All = 0, MemberAndController = 1, Member = 2, AllMute = 3 }

/// <summary>Somebody has decided who may write.</summary>
public sealed record RoomMessageMuteData(string nickName, UserRoleEnum role, int muteLevel);

/// <summary>Asks a visitor to become a member.</summary>
public sealed record MemberTeamJoin;

/// <summary>Somebody has rolled a dice, or drawn a number.</summary>
public sealed record ClientJoyModel(IUserModel User, ChatType Type, int Value)
{
    /// <summary>When it was seen first.</summary>
    public double? StartTime;
}
