using Xclient;

namespace ChatRoom;

/// <summary>Somebody in a chat room.</summary>
public sealed class ClientUserModel(UserModel user)
{
    public long GetUserId() => user.Userid;

    public string GetHeadPhoto() => user.headPhoto;

    /// <summary>What he wears; empty when he wears nothing.</summary>
    public UserSkinInfo GetSkin() => user.Skin ?? new UserSkinInfo();
}
