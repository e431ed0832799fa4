using Common;
using GameHall;
using Vorna;

namespace VornaSwagger;

public class ActivitySeasonInfoModel
{
    public int seasonId;
    public string? mode;
    public long endTimeSpan, showEndTimeSpan;
}

public class ActivitySeasonRankInfoModel
{
    public int rankNo;
    public long accountId, prettyId;
    public string? name;
    public int levelId;
    public string? headerUrl, dynamicHeader;
    public int avatarFrameId, vipId;
    public long expNum;
    public int nationalityID, segmentId, startNum, nicknameStatus, nobleLevel, colorfulNickname, decoration,
        playerInfoTheme, homeCoverId;
    public string? createTime;
}

public class ActivitySeasonRankModel
{
    public int seasonId, seasonNo;
    public string? mode;
    public long endTimeSpan, showEndTimeSpan;
    public List<ActivitySeasonRankInfoModel>? rankInfos;
}

public class ActivitySeasonRewardResultModel
{
    public bool hasReward;
    public int rankNo;
    public List<TreasureInfoModel>? rewardModels;
}

public class LegendInfoModel
{
    public int rank, accountId;
    public long prettyId;
    public string? name, avatar, dynamicHeader;
    public int avatarFrameId, startNum;
    public bool isVip;
    public int vipId, levelId, currentSegmentId, nationalityID;
    public long lastWeekGoldNum;
    public bool needEmphasize, ownerLegendMark;
    public int sex;
    public string? signature;
    public int constellationType, nicknameStatus, nobleLevel, colorfulNickname, decoration, playerInfoTheme,
        homeCoverId;
}

public class MiniBetGameShowRankListModel
{
    public string? rankTime;
    public long rankTimeSpan;
    public string? updateRankTime;
    public long updateRankTimeSpan;
    public string? segmentTime;
    public long segmentTimeSpan;
    public List<MiniBetGameShowRankModel>? ranks;
    public RewardPoolModel? rewardPool;
    public MiniBetGameShowRankModel? myRank;
}

public class MiniBetGameShowRankModel
{
    public int rank;
    public long totalScore;
    public int rewardType;
    public double poolProportion;
    public long rewardSum;
    public MiniBetGameShowRankUserModel? userInfo;
}

public class MiniBetGameShowRankUserModel : BasicShowUserModel, IPlayerInfo
{
    public long accountId, prettyId;
    public string? name, headUrl, dynamicHeader;
    public int avatarFrameId, homeCoverId, colorfulNickName;

    protected override string? GetDynamicHeaderUrl() => dynamicHeader;

    public string? GetName() => name;
    public int GetIdx() => unchecked((int)accountId);
    public string? GetHeadUrl() => headUrl;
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
    public int GetFrameId() => avatarFrameId;
    public List<GameWinRate>? GetWinRates() => null;
    public UseSkinProto? GetSkinInfo() => new() { colorfulNickname = colorfulNickName };
    public long GetCacheTime() => 0;
}

public class RankChartAccountModel : IPlayerInfo
{
    public long accountId;
    public string? name, headerUrl, dynamicHeader;
    public int avatarFrameId, vipId, rankNo, nicknameStatus, nobleLevel, colorfulNickname;

    GifAtlasInfo? gifAtlasInfo;

    public string? GetName() => name;
    public int GetIdx() => unchecked((int)accountId);
    public string? GetHeadUrl() => headerUrl;
    public GifAtlasInfo GetGifInfo() => gifAtlasInfo ??= GifAtlasInfo.Read(dynamicHeader);
    public long GetPrettyId() => accountId;
    public int GetLevel() => 0;
    public int GetVipLevelInt() => vipId;
    public int GetCountry() => 0;
    public VIPLevel GetVipLevel() => VIPLevels.Shown(GetIdx(), vipId);
    public int GetNobleLevel() => nobleLevel;
    public int GetFrameId() => avatarFrameId;
    public UseSkinProto? GetSkinInfo() => new() { colorfulNickname = colorfulNickname };
}

public class RankChartOrderConfigResultModel
{
    public int rankId;
    public string? rankName;
    public int rankOrderIndex, minVersion, maxVersion;
}

public class RankChartResultModel
{
    public int rankId, rankOrderIndex;
    public bool isLimit;
    public long showEndTimeSpan;
    public List<RankChartAccountModel>? rankModels;
}

public class RewardPoolModel { public string? poolTime; public int type; public long poolRewardSum; }

public class RichInfoModel
{
    public int rank, accountId;
    public long prettyId;
    public string? name, avatar;
    public int avatarFrameId;
    public bool isVip;
    public int levelId, currentSegmentId, startNum;
    public string? acculateSpentAmount;
    public int nationalityID;
    public bool needEmphasize;
}

public class TravelFunGlobalRankInfoModel
{
    public string? rankData;
    public TravelFunRankInfoModel? accountInfo;
}

public class TravelFunRankInfoModel
{
    public int rankNo;
    public long accountId, prettyId;
    public string? name;
    public int levelId;
    public string? headerUrl;
    public int avatarFrameId, vipId, nationalityID, starNum, nicknameStatus;
}

public class RankChartOrderParamModel { public string? version; }
