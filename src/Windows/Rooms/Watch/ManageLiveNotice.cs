using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>Who has stopped the show.</summary>
public sealed class ManageLiveNotice : Component
{
    const float RoomForName = 420;

    [Bind] readonly Node row = null!;
    [Bind] readonly Node admin = null!;
    [Bind] readonly Node owner = null!;
    [Bind] readonly EmojiText.EmojiText txtName = null!;
    [Bind] readonly ScrollName txtlongName = null!;
    [Bind] readonly Text txtTip = null!;

    /// <param name="user">Null when nobody knows who it was.</param>
    public void SetInfo(UserTinyModel? user)
    {
        row.SetActive(user != null);
        txtTip.Content = LocalizationManager.GetLocalizationData(user == null ? "broadcast_empty" : "manager_stop_broadcast");
        if (user == null)
            return;
        txtName.Content = user.Name;
        var isLong = txtName.GetTextWidth(user.Name) > RoomForName;
        txtName.Node.SetActive(!isLong);
        txtlongName.Node.SetActive(isLong);
        if (isLong)
            txtlongName.Name = user.Name;
        var role = new ClientUserTinyModel(user).ToClientUserModel().GetUserRole();
        admin.SetActive(role == RoomEnum.UserRoleEnum.Admin);
        owner.SetActive(role == RoomEnum.UserRoleEnum.Owner);
    }
}
