/*
 * Adds to a player's record the questions the hall asks about him: whether he can be watched or
 * invited, and which VIP level to show. The getters serve IPlayerInfo and mostly hand on fields of
 * the record. Copy refreshes an existing object in place, so whoever holds it sees the new values.
 */
using System.Reflection;
using Common;
using ProtoBuf;
using Vorna;

namespace GameHall;

public partial class PlayerShowInfo : IPlayerInfo
{
    /// <summary>
    /// With placeId -1 a player can be neither watched nor invited; with 0 he can be invited. With
    /// placeId 7 the room type decides: 1 allows an invitation, another type allows watching.
    /// </summary>
    const int Nowhere = -1;
    const int NoRoom = 0;
    const int PrivateRoom = 1;

    /// <summary>
    /// Found once by reflection, because the search is slow. Only public writable properties marked
    /// with ProtoMember are in it; plain fields must be copied by hand in Copy.
    /// </summary>
    static readonly PropertyInfo[] Fields = typeof(PlayerShowInfo).GetProperties()
        .Where(property => property.CanWrite && property.IsDefined(typeof(ProtoMemberAttribute))).ToArray();

    public VIPLevel vipType = VIPLevel.OTHER;
    /// <summary>
    /// Starts as the server time at which the object was made; Copy replaces it with the time of
    /// the newer record.
    /// </summary>
    public long CacheTime = MessageHost.ServerSeconds;
    public GifAtlasInfo? gifAtlasInfoCache;

    public GifAtlasInfo GifAtlasInfo => gifAtlasInfoCache ??= GifAtlasInfo.Read(dynamicHeaderUrl);

    public bool IsMySelf() => Idx == MessageHost.OwnId();

    /// <summary>Plays in a public game that can be watched.</summary>
    public bool IsSpectate() => placeId is not (Nowhere or NoRoom) && placeRoomType != PrivateRoom;

    /// <summary>Can be invited to a game.</summary>
    public bool IsInvite() => placeId != Nowhere && (placeId == NoRoom || placeRoomType == PrivateRoom);

    public VIPLevel GetSelfVipLevel() => VIPLevels.Shown(Idx, vipLevel2);

    public bool CheckVip(VIPLevel checkVipLevel, VIPCompareType type) => GetSelfVipLevel().Compare(checkVipLevel, type);

    public bool IsVipLevel() => CheckVip(VIPLevel.VIP1, VIPCompareType.GreaterOrEqual);

    /// <summary>Takes over everything that is known of the player from a newer record.</summary>
    public void Copy(PlayerShowInfo showInfo)
    {
        if (showInfo == this)
            return;
        foreach (var field in Fields)
            field.SetValue(this, field.GetValue(showInfo));
        // A new list, so that changes to one record's rates do not reach the other. Other
        // reference values copied by the loop stay shared.
        winRates = [.. showInfo.winRates];
        vipType = showInfo.vipType;
        CacheTime = showInfo.CacheTime;
        // Must come along with the new address, or the getter would go on returning the old
        // picture. A null here makes it read again.
        gifAtlasInfoCache = showInfo.gifAtlasInfoCache;
    }

    public string? GetName() => nikeName;
    public int GetIdx() => Idx;
    public string? GetHeadUrl() => faceUrl;
    public GifAtlasInfo GetGifInfo() => GifAtlasInfo;
    public long GetPrettyId() => prettyId;
    public int GetLevel() => Level;
    public int GetSex() => Sex;
    public string GetSignature() => Signature;
    public ConstellationType GetConstellation() => constellationType;
    public int GetSegId() => segData?.segId ?? 0;
    public int GetStarNum() => segData?.Star ?? 0;
    public int GetVipLevelInt() => vipLevel2;
    public int GetCountry() => Country;
    public VIPLevel GetVipLevel() => GetSelfVipLevel();
    public int GetNobleLevel() => nobleLevel;
    public int GetFrameId() => faceId;
    public List<GameWinRate> GetWinRates() => winRates;
    public UseSkinProto? GetSkinInfo() => useSkinProto;
    public long GetCacheTime() => CacheTime;
}
