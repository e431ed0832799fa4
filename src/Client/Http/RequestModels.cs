namespace VornaSwagger;

public partial class AccountAcquisitionInfoParamModel { public string? version; }

public partial class AccountAddV2ParamModel
{
    public string? deviceId;
    public int deviceType, downloadChannelId, languageId;
    public bool ignoreOther, isBind;
    public string? version, boxId, shuzilmId, shuzilmOAID;
    public int versionInt;
}

public partial class AccountNobleExchangeParamModel { public int itemId; public string? version; }

public partial class AccountNobleParamModel { public string? version; }

public partial class AccountPinCodeDeleteParamModel
{
    public long showId;
    public string? pinCode;
    public int reasonId;
    public string? reasonText;
}

public partial class AccountPinCodeVerifyParamModel { public long showId; public string? pinCode; }

public partial class AccountProfileInfoV2ParamModel { public int accountId; }

// token, timeSpan and sign are overwritten by the request core.
public partial class AccountProfileUpdateModel
{
    public string? token, timeSpan, sign, name, avatar;
    public int nationalityId, languageId, gender, broadcastStatus;
}

public partial class AccountShopActivityParamModel { public string? version; }

public partial class AccountSkinChestParamModel { public int skinChestId; }

public partial class AccumulateSignParamModel { public int dayNum; }

public partial class AcquisitionReceiveRewardParamModel { public int configId, type, nodeNum, receiveNum; }

public partial class ActivityInfoV2ParamModel { public int activityId, activityTypeId; }

public partial class ActivityListV2ParamModel { public int plate, languageId; public string? version; }

public partial class ActivityRewardGetV2ParamModel { public int activityId, activityTypeId, rewardId; }

public partial class AdConfigParamModel { public string? adId; }

public partial class AddAdChestSpeedParamModel { public string? uuId; public long skinChestId; }

public partial class AddAdFragmentRewardParamModel { public string? uuId; }

public partial class AddAdUndoParamModel { public string? uuId; }

public partial class AddSkinChestParamModel { public int type; }

public partial class AdGoldPopupRewardParamModel { public long id; public string? uuId; }

public partial class AdShopReceiveRewardParamModel { public string? uuId; }

public partial class BindMobileV2ParamModel
{
    public string? smsCode, mobile, areaCode, password;
    public int nationalityId;
    public string? version;
}

public partial class BindThirdPartyV2ParamModel
{
    public int type;
    public string? thirdPartyName, avatarUrl, thirdPartyUserId, thirdPartyToken, thirdPartySecret, version,
        authenticationToken, nonce, appId;
}

public partial class ChampionShipRankParamModel { public string? version; }

public partial class ChampionShipReceiveRewardParamModel { public long groupId; public int propCount; }

public partial class ChangeMobileParamModel
{
    public string? smsCode, firstVerifyCode, oldMobile, oldAreaCode, mobile, areaCode;
    public int nationalityId, verificationType;
    public string? version;
}

public partial class CheckCanUnbound { public long accountId; public int verificationType, operationType; }

public partial class CheckSmsWhiteListParamModel { public int deviceType; public string? device, countryCode; }

public partial class CheckVisitorAccountParamModel
{
    public string? deviceId;
    public int registerType;
    public string? areaCode, mobile, thirdPartyUserId;
}

public partial class ClientSwitchParamModel { public string? version, deviceId; }

public partial class CoinGiftPackParamModel { public string? version; public int giftPackType; }

public partial class CommonWarnKafkaAddModel { public string? msg; }

// The request of the endpoints SyncFile, ActivityRewardGetMgr and AddBySecret, which no client code calls.
public partial class DesSecretInfoModel { public string? paramString; }

public partial class DesSecretInfoV2Model { public string? paramString; }

public partial class EditMailParamModel { public List<int>? mailIds; public int mailId; public string? version; }

public partial class FacebookAvatarUpdateModel
{
    public string? thirdPartyUserId, thirdPartyToken, version, authenticationToken, nonce, appId;
}

public partial class FeedbackAddV2ParamModel
{
    public string? content;
    public int parentMsgId;
    public string? phoneModel, imgUrl, userAgent;
}

public partial class FeedbackAddV3ParamModel
{
    public string? deviceId, contact, content, phoneModel, imgUrl, enterMsg;
    public int languageId, plateType;
    public string? userAgent;
}

public partial class FeedBackMsgListV2ParamModel { public int pageIndex, pageSize; }

public partial class FeedBackMsgListV3ParamModel { public string? deviceId; public int pageIndex, pageSize; }

public partial class FeedbackNewParamModel { public string? deviceId; }

public partial class FeedbackTokenParamModel { public string? deviceId; }

public partial class FilePresignedUrlParamModel { public int type; public string? fileName, deviceId; }

public partial class FingerIdAddParamModel { public string? boxId, shuzilmId, shuzilmOAID, version, tidefinData; }

public partial class ForceVersionParamModel { public string? version; }

public partial class FragmentComposeParamModel
{
    public string? version;
    public int configId;
    public List<int>? skinIds;
}

public partial class FriendsSynchronousByDeleteV2ParamModel { public List<FbUserInfoModel>? friendsModel; }

public partial class FriendsSynchronousV2ParamModel { public string? fbUserId, fbToken; }

public partial class FruitGameParamModel { public int plate, languageId; public string? version; }

public partial class GameEntranceNewParamModel { public int plate; public string? version; }

public partial class GetAccountAvatarModel { public long accountId; }

public partial class GiftPackInfoParamModel { public string? version; public int giftPackType; }

public partial class GiftPackReceivedParamModel { public int giftPackId; public string? uuId; }

public partial class GoldPassReceiveGoldsParamModel { public int seasonId, golds; }

public partial class GoldPassReceiveRewardParamModel { public int seasonId, rewardLevel; public bool isPass; }

public partial class GoldPassSeasonParamModel { public int seasonId; }

public partial class GoogleOrderValidateV2ParamModel
{
    public int productId, giftPackId, activityId;
    public long coinBoxId;
    public string? skinIds;
    public int productType, payType, spentType;
    public string? thirdPartyId, version;
    public int sourceType;
    public bool isUpgrade;
    public string? region, deviceId;
    public bool isNormalDev;
    public int replenishmentType;
    public bool isCheck;
    public long preOrderId;
    public string? purchaseToken;
    public int plateType;
}

public partial class H5ActivityRedDotParamModel { public List<int>? activityIds; }

public partial class HuaWeiOrderValidateV2ParamModel
{
    public int productId, giftPackId, activityId;
    public long coinBoxId;
    public string? skinIds;
    public int productType, payType, spentType;
    public string? thirdPartyId, version;
    public int sourceType;
    public bool isUpgrade;
    public string? region, deviceId;
    public bool isNormalDev;
    public int replenishmentType;
    public bool isCheck;
    public long preOrderId;
    public string? purchaseToken;
    public int plateType;
}

public partial class HuaWeiSubscriptionValidateV2ParamModel
{
    public int productId, giftPackId, activityId;
    public long coinBoxId;
    public string? skinIds;
    public int productType, payType, spentType;
    public string? thirdPartyId, version;
    public int sourceType;
    public bool isUpgrade;
    public string? region, deviceId;
    public bool isNormalDev;
    public int replenishmentType;
    public bool isCheck;
    public long preOrderId;
    public string? purchaseToken, subscriptionId;
    public int plateType;
}

public partial class InviteCodeCommitParamModel
{
    public int configId;
    public string? inviteCode, boxId, shuzilmId, shuzilmOAID, version;
}

public partial class IosOrderValidateV2ParamModel
{
    public int productId, giftPackId, activityId;
    public long coinBoxId;
    public string? skinIds;
    public int productType, payType, spentType;
    public string? thirdPartyId, version;
    public int sourceType;
    public bool isUpgrade;
    public string? region, deviceId;
    public bool isNormalDev;
    public int replenishmentType;
    public string? purchaseToken;
    public bool isCheck;
    public long preOrderId;
    public string? receipt;
    public int plateType;
}

public partial class LevelRewardGetV2ParamModel { public int level; public string? version; }

public partial class LevelRewardModelsParamModel { public string? version; }

public partial class LinkGiftPackParamModel { public string? version; public int giftPackId; }

public partial class LogWriteV2ParamModel { public string? tag, msg; }

public partial class LuckydrawActivityParamModel { public int activityId; }

public partial class MailListV2ParamModel { public string? version; public int maxId, limitNum, languageId; }

public partial class MiniGameDrawParamModel { public int degree; }

public partial class MobileAccountAddV2ParamModel
{
    public string? deviceId;
    public int deviceType, downloadChannelId, languageId;
    public bool ignoreOther, isBind;
    public string? version, boxId, shuzilmId, shuzilmOAID;
    public int versionInt;
    public string? smsCode, mobile, areaCode, password;
    public int nationalityId;
}

public partial class MobileIsRegisterParamModel { public string? mobile, areaCode; }

public partial class MobileLoginV2ParamModel
{
    public string? mobile, areaCode, password;
    public int languageId;
    public string? version;
}

public partial class OverTimeRecordV2ParamModel { public string? serverAddress; }

public partial class PayOpsRequestDto
{
    public long currentTimeStamp, userId, userIdx;
    public int opsType;
    public string? orderTime, payTime;
    public int coinType;
    public double amount, count;
    public string? countryCode, orderNo;
    public int payType;
    public string? payOrder;
    public bool fIsTest;
}

// It also holds the goods record it was built from (goods), which is not sent; token, timeSpan and sign are overwritten
// by the request core.
public partial class PreOrderAddParamModel
{
    public string? token, timeSpan, sign;
    public int productId, activityId;
    public long giftId;
    public int giftIndex, productType, payType, spentType;
    public string? thirdPartyId;
}

public partial class PrizeQuizRoundParamModel { public int seasonId; public long roundId; }

public partial class PrizeQuizSeasonParamModel { public int seasonId; }

public partial class PrizeQuizWagerParamModel
{
    public int seasonId;
    public long roundId;
    public int spends;
    public List<WagerDetailParamModel>? wagerDetails;
}

public partial class PrizeWheelDrawParamModel { public int seasonId; public bool isBuy; }

public partial class PrizeWheelExchangeSkinParamModel { public int seasonId, skinId; }

public partial class PrizeWheelFiveDrawParamModel { public int seasonId; public bool isBuy; public int ticketNum; }

public partial class PrizeWheelSeasonParamModel { public int seasonId; }

public partial class PushIdUpdateParamModel { public string? token, timeSpan, sign, pushDevId; }

public partial class RankChartOrderParamModel { public string? version; }

public partial class RechargeActivityParamModel { public int activityId; }

public partial class RecruitNewChooseRewardParamModel
{
    public string? version;
    public int plate;
    public string? shuzilmId, shuzilmOAID, deviceId, tidefinData, rewardKey;
}

public partial class RecruitNewLinkParamModel
{
    public string? version;
    public int plate;
    public string? shuzilmId, shuzilmOAID, deviceId, tidefinData, recruitNewCode;
}

public partial class RecruitNewParamModel
{
    public string? version;
    public int plate;
    public string? shuzilmId, shuzilmOAID, deviceId, tidefinData;
}

public partial class RecruitNewShowParamModel
{
    public string? version;
    public int plate;
    public string? shuzilmId, shuzilmOAID, deviceId, tidefinData;
}

public partial class RecruitNewTipParamModel
{
    public string? version;
    public int plate;
    public string? shuzilmId, shuzilmOAID, deviceId, tidefinData;
    public int tipType;
}

public partial class RefreshAccountTokenParamModel { public int accountId; }

public partial class RefreshAccountTokenV2ParamModel { public int accountId; public string? token; }

public partial class ReportParamModel
{
    public int source;
    public long sourceId;
    public int type;
    public string? content;
    public int accountId, moudle, region;
    public long roomId;
    public List<int>? userList;
}

public partial class ReportPicParamModel { public int reportId; public string? imageUrl; public int accountId; }

public partial class ResetPasswordV2ParamModel { public string? smsCode, mobile, areaCode, newPwd, version; }

public partial class SendEmailCodeParamModel
{
    public string? email;
    public int verificationCodeTypeEnum;
    public long accountId;
    public int region;
    public string? device, userAgent;
    public int deviceType;
    public string? version;
}

public partial class SetAccountAvatarModel
{
    public string? imageUrl, dynamicImageUrl;
    public int imageFrames, imageWidth, imageFrameRate;
}

public partial class ShareRecordAddV2ParamModel { public int moduleId, channelId; public string? target, content; }

public partial class ShopDailydrawParamModel { public int configId; }

public partial class ShopGiftPackParamModel { public string? version; }

public partial class ShopGiftPackReceivedParamModel { public long packId; }

public partial class SigninGiftPackParamModel { public string? version; }

public partial class SigninGiftPackReceivedParamModel { public long packId; public int dayNum; }

public partial class SignInTimeInfoParamModel { public int plate; }

public partial class SignV2ParamModel
{
    public int signInType, isRetroactive;
    public long retroactiveTimeSpan, signInTimeSpan;
    public bool isAd;
    public string? adUuid;
}

public partial class SkinchestHelpParamModel { public long friendId; }

public partial class SkinChestOpenedParamModel
{
    public int skinChestId;
    public bool isCostDiamond;
    public string? version;
}

public partial class SkinChestQueueUpParamModel { public int skinChestId; }

public partial class SkinChestRewardRaiseParamModel
{
    public int skinChestId, rewardId, rewardType;
    public bool isAd;
    public string? adUuid;
}

public partial class SkinChestStartTimingParamModel { public int skinChestId; public string? version; }

public partial class SkinChestWeeklyRewardParamModel { public int skinChestId; }

public partial class SkinChestWeeklyRewardReceivedParamModel { public long recordId; public int level; }

public partial class SkinChestWeightParamModel { public string? version; }

public partial class SkinGiftPackReceivedParamModel { public int activityId, giftPackId; public List<int>? skinIds; }

public partial class SmsCodeAddV2ParamModel
{
    public int codeType;
    public string? mobile, areaCode, version, device, userAgent, countryCode;
    public int deviceType;
}

public partial class SmsCodeAddV3ParamModel
{
    public int codeType;
    public string? mobile, areaCode, version, device, userAgent, countryCode;
    public int deviceType;
    public bool isIos;
    public string? verifyCode, verifyData;
}

public partial class SmsCodeJudgmentV2ParamModel { public int codeType; public string? smsCode, mobile, areaCode; }

public partial class StopUseAccountParamModel
{
    public string? smsCode, mobile, areaCode;
    public int type;
    public string? thirdPartyUserId, thirdPartyToken;
    public int reasonId;
    public string? reasonText, version, authenticationToken, nonce, appId;
}

public partial class ThirdPartyAccountAddV2ParamModel
{
    public string? deviceId;
    public int deviceType, downloadChannelId, languageId;
    public bool ignoreOther, isBind;
    public string? version, boxId, shuzilmId, shuzilmOAID;
    public int versionInt, plateType;
    public string? thirdPartyUserName, avatarUrl, thirdPartyUserId;
    public int thirdPartyUserType;
    public string? thirdPartyToken, thirdPartySecret, authenticationToken, nonce, appId;
}

public partial class ThirdPartyJudgmentParamModel
{
    public int type;
    public string? thirdPartyUserId, thirdPartyToken, version, authenticationToken, nonce, appId;
}

public partial class TidefinInfoParamModel { public string? boxId, shuzilmId, shuzilmOAID, version, tidefinData; }

public partial class TravelFunGiftLinkReceiveParamModel { public long giftId; public int giftLinkId; }

public partial class TravelFunGiftPackReceiveParamModel { public long giftId; }

public partial class TreasureBoxOpenV2ParamModel { public int activityId, activityType, boxId; }

public partial class UnifiedRedDotInfoV2ParamModel { public List<ListItemInfoParamModel>? itemTypeList; }

public partial class UpdateCurrencyTypeModel
{
    public string? version;
    public int plate;
    public string? shuzilmId, shuzilmOAID, deviceId, tidefinData;
    public int currencyType;
}

public partial class UserLostCommitParamModel { public long recordId; public List<UserLostReasonModel>? reasonModels; }

public partial class UserLostPushParamModel { public long recordId; }

public partial class UserRequestDto { public long currentTimeStamp, userIdx; }

public partial class VerificationCodeModel
{
    public string? email;
    public int verificationCodeTypeEnum;
    public long accountId;
    public string? emailCode;
}

public partial class VersionConfigListV2ParamModel { public int plate; public string? version; }

public partial class VersionV2ParamModel { public string? version; }

public partial class VipRewardReceivedParamModel { public int vipId; }

public partial class VoiceStatisticAddParamModel
{
    public int gameId, gameType, gameMode, roomId, roomUserNum, roomCost, type;
}
