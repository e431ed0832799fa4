/*
 * Holds the data of assorted web service calls: settings, feedback, uploads, games, levels,
 * nationalities, rankings and versions. Most types are plain fields that JsonText fills or writes
 * by name, and LevelModel alone computes something. What a reply leaves out keeps its default, so
 * lists and texts can be null and numbers 0. In the other direction JsonText.Options leaves
 * nothing out: an unset field of a request is written as null, 0 or false.
 */
namespace VornaSwagger;

public class AvatarModel { public int id; public string? avatar; }

public class ClientConfig
{
    public int mailTipShowTimes, jumpGameMode;
    public string? privacyVersion;
    public bool shuMeng, privacySwitch, openInstallSwitch, tidefinSwitch;
}

/// <summary>
/// A switch that is missing from the JSON stays false, so absent and switched off look the same to
/// the reader.
/// </summary>
public class ClientSwitchModel { public bool shuMei, crash, emoji, iosMute, shuMeng; }

public class FaqModuleModel
{
    public int moduleId;
    public string? mTitle;
    public int mLanguageId;
    public List<FaqQuestionModel>? faqList;
}

public class FaqQuestionModel { public int languageId; public string? title, answer; public int sort; }

/// <summary>
/// Has isOther where FeedbackMsgModel has accountId; the other fields are the same. JSON of one
/// form read as the other raises no error under JsonText.Options, it just leaves that field at its
/// default.
/// </summary>
public class FeedbackMsgListNewModel
{
    public long msgId;
    public bool isOther;
    public string? content;
    public bool isRead;
    public long feedbackTimeSpan;
    public string? imgUrl, replyImgUrl, replyUrl;
}

public class FeedbackMsgModel
{
    public long msgId;
    public int accountId;
    public string? content;
    public bool isRead;
    public long feedbackTimeSpan;
    public string? imgUrl, replyImgUrl, replyUrl;
}

public class FeedbackUpLoadInfoModel
{
    public string? identityId, token, bucket, identityPoolId, logins, region, roleArn, feedbackFileAddress;
}

public class FilePresignedUrlModel { public string? presignedUrl, fileKey; }

/// <summary>
/// Has the fields of FeedbackUpLoadInfoModel and two more addresses, so a change to the shared ones
/// concerns both types.
/// </summary>
public class FileUpLoadInfoModel
{
    public string? identityId, token, bucket, identityPoolId, logins, region, roleArn, fileAddress, feedbackFileAddress,
        reportFileAddress;
}

public class ForceUpdateModel { public bool isForce; public string? imageUrl; }

public class GameInfoModel
{
    public int id;
    public string? name;
    public bool isHorizontal;
    public int sort, language;
    public string? packUrl;
    public bool isEnable;
    public string? imgUrl;
    public int minLevel;
    public string? verificationCode;
    public double royalty;
    public int versionIntValue;
}

public class GameModelRecommendListModel
{
    public int gameId, gameMode;
    public List<int>? goldFloorsList, gameBet;
    /// <summary>
    /// The keys stay as the JSON spells them. Ignoring case applies to the names of members, not to
    /// the keys of a dictionary, so a lookup needs the exact text.
    /// </summary>
    public Dictionary<string, long>? enterLimitList;
}

/// <summary>
/// WayOf measures experience from the start of the level. With bounds of 100 and 300, 150 gives
/// (50, 200), 50 gives (0, 200) and 350 gives (200, 200). In the last level it gives (0, 0), so
/// whoever divides Done by Whole has to check for zero first.
/// </summary>
public class LevelModel
{
    public int id;
    public string? name;
    /// <summary>
    /// Unless isMax is set, maxExperience must not be below minExperience: WayOf clamps to their
    /// difference, and Math.Clamp throws when its upper bound is negative here.
    /// </summary>
    public int minExperience, maxExperience;
    public string? icon;
    public bool isMax;

    /// <summary>How far somebody is on the way through this level; nothing is left to do in the last one.</summary>
    public (int Done, int Whole) WayOf(int experience) => isMax ? default : (Math.Clamp(experience - minExperience, 0, maxExperience - minExperience), maxExperience - minExperience);
}

/// <summary>Something to measure a line with.</summary>
public class MeshSpeedModel { public string? data; }

public class NationalityLanguageModel { public int languageId; public string? content; }

/// <summary>
/// The list sits under the name result, so the JSON is an object around the array and not the array
/// itself.
/// </summary>
public class NationalityListModel { public List<NationalityModel>? result; }

public class NationalityModel
{
    public int id;
    public string? areaCode, name, shortName, flagUrl;
    public List<NationalityLanguageModel>? languageContent;
}

public class RewardInfoModel { public int rewardType, rewardValue, rewardCount, rewardSort; }

public class SeasonStartAddInfoModel { public int seasonId, minRank, maxRank, startAddNum; }

/// <summary>
/// Rewards lie two lists deep: a segment holds ranges of ranks, and a range holds its rewards.
/// Either list can be null.
/// </summary>
public class SegmentRewardModel { public int segmentId; public List<SegmentRewardRankModel>? rewardRankList; }

public class SegmentRewardRankModel { public int minRank, maxRank; public List<RewardInfoModel>? rewardModels; }

/// <summary>
/// The odd spelling of keyWork is also the name in the JSON; renaming the field changes what is
/// read and written.
/// </summary>
public class SensitiveWordsModel { public string? keyWork; public int wordType; }

public class SettlementPercentModel { public int rankNum, rankPercent; }

public class TestApiCommonRequest { public string? message; }

// No code uses them.
public class TestApiCommonResponse { public int code; public string? message; }

public class VersionInfoModel { public string? version, title, versionDescription; }

public class VersionUpdateModel
{
    public int plate, version;
    public string? versionStr, popUrl;
    public bool isNew;
}

public class ClientSwitchParamModel { public string? version, deviceId; }

public class CommonWarnKafkaAddModel { public string? msg; }

// The request of the endpoints SyncFile, ActivityRewardGetMgr and AddBySecret, which no client code calls.
public class DesSecretInfoModel { public string? paramString; }

public class FeedbackAddV2ParamModel
{
    public string? content;
    public int parentMsgId;
    public string? phoneModel, imgUrl, userAgent;
}

/// <summary>
/// Unlike FeedbackAddV2ParamModel it names no parent message, but it brings the device, a contact,
/// the language and the plate type along.
/// </summary>
public class FeedbackAddV3ParamModel
{
    public string? deviceId, contact, content, phoneModel, imgUrl, enterMsg;
    public int languageId, plateType;
    public string? userAgent;
}

public class FeedBackMsgListV2ParamModel { public int pageIndex, pageSize; }

public class FeedBackMsgListV3ParamModel { public string? deviceId; public int pageIndex, pageSize; }

public class FeedbackNewParamModel { public string? deviceId; }

public class FeedbackTokenParamModel { public string? deviceId; }

public class FilePresignedUrlParamModel { public int type; public string? fileName, deviceId; }

public class FingerIdAddParamModel { public string? boxId, shuzilmId, shuzilmOAID, version, tidefinData; }

public class ForceVersionParamModel { public string? version; }

public class LogWriteV2ParamModel { public string? tag, msg; }

public class OverTimeRecordV2ParamModel { public string? serverAddress; }

/// <summary>
/// timeSpan is a text here and is written in quotes, unlike the long feedbackTimeSpan of the
/// feedback messages.
/// </summary>
public class PushIdUpdateParamModel { public string? token, timeSpan, sign, pushDevId; }

public class ShareRecordAddV2ParamModel { public int moduleId, channelId; public string? target, content; }

/// <summary>
/// The same five fields as FingerIdAddParamModel, held separately, so a field added to one does not
/// appear in the other.
/// </summary>
public class TidefinInfoParamModel { public string? boxId, shuzilmId, shuzilmOAID, version, tidefinData; }

public class VersionConfigListV2ParamModel { public int plate; public string? version; }

public class VersionV2ParamModel { public string? version; }

public class VoiceStatisticAddParamModel
{
    public int gameId, gameType, gameMode, roomId, roomUserNum, roomCost, type;
}
