using Common;
using GameHall;
using Vorna;

namespace Xclient;

/// <summary>The places that the rank view shows.</summary>
public interface ISlotMachineRank
{
    long GetUpdateTime();
    List<SlotGameUser> GetSlotGameUsers();
}

public partial class NotifySlotGameRank : ISlotMachineRank
{
    public long GetUpdateTime() => updatedAt;
    public List<SlotGameUser> GetSlotGameUsers() => Users;
}

public partial class SlotGameRankBoard : ISlotMachineRank
{
    public long GetUpdateTime() => updatedAt;
    public List<SlotGameUser> GetSlotGameUsers() => Users;
}

public partial class SlotGameRewardMessage
{
    /// <summary>The running number in the feed.</summary>
    public int LoadIndex;

    public string? ShowStr;
}

public partial class SlotGameUser : BasicShowUserModel, IPlayerInfo
{
    protected override string GetDynamicHeaderUrl() => dynamicHeaderUrl;

    public string GetName() => nickName;
    public int GetIdx() => unchecked((int)userId);
    public string GetHeadUrl() => Head;
    public GifAtlasInfo GetGifInfo() => GifAtlasInfo;
    public long GetPrettyId() => prettyId;
    public int GetLevel() => 0;
    public int GetSex() => 0;
    public string GetSignature() => "";
    public ConstellationType GetConstellation() => ConstellationType.ConstellationNone;
    public int GetSegId() => 0;
    public int GetStarNum() => 0;
    public int GetVipLevelInt() => 0;
    public int GetCountry() => 0;
    public VIPLevel GetVipLevel() => VIPLevel.None;
    public int GetNobleLevel() => 0;
    public int GetFrameId() => headStyle;
    public List<GameWinRate>? GetWinRates() => null;
    public UseSkinProto? GetSkinInfo() => new() { colorfulNickname = colorfulNickname };
    public long GetCacheTime() => 0;
}
