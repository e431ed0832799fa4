using Xclient;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>Somebody in a room, as lines and notices name him.</summary>
public sealed class ClientUserTinyModel(UserTinyModel user) : RoomPerson<UserTinyModel>(user)
{
    public override string? GetName() => SideName(User.Userid) ?? User.Name;

    /// <summary>Somebody at a watched table who doesn't want to be known is called by his colour. His number, below 0, says which one.</summary>
    public static string? SideName(long userId) =>
        userId < 0 ? Vorna.LocalizationManager.GetLocalizationData($"broadcast_{(ChessGame.ChessMapArea)(-1 - userId)}_player".ToLowerInvariant()) : null;

    public ManageRoleEnum GetManageRole() => (ManageRoleEnum)User.manageRole;
    public override long GetBadge() => User.Badge;
    public override int GetClubLevel() => User.memberLevel;
    public int GetRegion() => User.Region;
    public override int GetCountry() => User.Region;
    public int GetChatSkin() => User.chatStyle;

    protected override void AddTo(UserModel model) => (model.chatStyle, model.memberLevel, model.Badge) = (User.chatStyle, User.memberLevel, User.Badge);
}
