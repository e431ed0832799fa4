using Vorna;
using Web;
using Xclient;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>Somebody among those who have given most in a room.</summary>
public sealed class ClientMemberContrib(RoomMemberContrib row) : IUserModel
{
    public long GetUserId() => row.UserId;

    /// <summary>These ranks show no number.</summary>
    public long GetUserPrettyId() => 0;

    public string? GetName() => row.Name;
    public int GetSex() => row.Gender;
    public int GetLevel() => row.Level;
    public string? GetHeadPhoto() => row.Avatar;
    public UserRoleEnum GetUserRole() => UserRoleEnum.Guest;
    public bool IsOfficial() => false;
    public int GetHeadSkin() => row.SkinId;
    public VIPLevel GetVipLevel() => VIPLevels.Shown((int)row.UserId, row.Vip);
    public int RoyalLevel { get => row.Noble; set => row.Noble = value; }
    public int GetRank() => row.Rank;
    public long GetPoints() => row.Points;
    public int GetCharmNicknameLoadEffect() => row.charmNickEffect;
    public UserSkinInfo GetSkin() => new() { colorfulNickname = row.ColorfulNickname, dynamicHeaderUrl = row.dynamicHeaderUrl };
    public List<Xclient.MedalInfo> GetMedalInfos() => [.. row.Medals.Select(static medal => new Xclient.MedalInfo { medalConfigId = medal.medalConfigId, medalLevel = medal.medalLevel, Site = medal.Site })];

    public ClientUserModel ToClientUserModel()
    {
        var model = new UserModel
        {
            Userid = row.UserId,
            Name = row.Name,
            Sex = row.Gender,
            Level = row.Level,
            headPhoto = row.Avatar,
            headStyle = row.SkinId,
            Skin = GetSkin(),
            hasMic = ClientUserModel.NoSeat,
            Medals = [.. GetMedalInfos()],
        };
        return new ClientUserModel(model);
    }
}
