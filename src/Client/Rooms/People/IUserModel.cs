using Common;
using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>Somebody in a room, whichever message told of him. Heads, names and player lines take him as he is.</summary>
public interface IUserModel : IPlayerInfo
{
    long GetUserId();
    long GetUserPrettyId();
    string? GetHeadPhoto();
    UserRoleEnum GetUserRole();
    bool IsOfficial();

    /// <summary>The frame round his head.</summary>
    int GetHeadSkin();

    int RoyalLevel { get; set; }

    /// <summary>What he wears beside his name in rooms; 0 for nothing.</summary>
    long GetBadge() => 0;

    /// <summary>What he has reached in the club of his room; 0 for guests.</summary>
    int GetClubLevel() => 0;

    /// <summary>The medals that he wears, each with its place.</summary>
    List<MedalInfo> GetMedalInfos() => [];

    UserSkinInfo GetSkin();

    /// <summary>How his name comes into the chat; 0 for plainly.</summary>
    int GetUserCharmNickEffect() => 0;

    bool IsMySelf => GetUserId() == PlayerData.Inst.id;

    int IPlayerInfo.GetIdx() => (int)GetUserId();
    string? IPlayerInfo.GetHeadUrl() => GetHeadPhoto();
    GifAtlasInfo? IPlayerInfo.GetGifInfo() => GetSkin().GifAtlasInfo;
    long IPlayerInfo.GetPrettyId() => GetUserPrettyId();
    int IPlayerInfo.GetVipLevelInt() => (int)GetVipLevel();
    int IPlayerInfo.GetCountry() => 0;
    int IPlayerInfo.GetNobleLevel() => RoyalLevel;
    int IPlayerInfo.GetFrameId() => GetHeadSkin();
    UseSkinProto? IPlayerInfo.GetSkinInfo() => new()
    {
        colorfulNickname = GetSkin().colorfulNickname,
        entryAnimation = GetSkin().entryAnimation,
        talkSkinId = GetSkin().chatStyle,
        playerInfoTheme = GetSkin().cardTheme,
        Decoration = GetSkin().cardDecoration,
    };
}
