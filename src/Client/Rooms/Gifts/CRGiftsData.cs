using Vorna;

namespace ChatRoom;

/// <summary>What the gift panel is opened with.</summary>
public abstract class CRGiftsOpening;

/// <summary>Opens the gift panel on a certain gift, and for a certain person.</summary>
public sealed class CRGiftsData(int count, ClientUserModel? userModel, long giftId) : CRGiftsOpening
{
    public int giftCount = count;
    public ClientUserModel? userModel = userModel;
    public long giftId = giftId;

    /// <summary>Not among the gifts given lately.</summary>
    public bool isCommonTabDisabled;

    /// <summary>He goes on with what he has chosen before.</summary>
    public bool goesOn;
}

/// <summary>Opens the gift panel for the players of the game that the room watches.</summary>
public sealed class CRGiftsBroadcastData : CRGiftsOpening
{
    public CRGiftsData? giftData;
    public LDPlayerInfo? send_target;
    public List<LDPlayerInfo> playerInfos = [];
}
