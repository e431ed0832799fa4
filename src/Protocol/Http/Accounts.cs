/*
 * Holds the data exchanged over HTTP about accounts: profiles, login and registration, phone and
 * mail codes, linked third-party accounts and deletion. Answers come first, and from
 * AccountAddV2ParamModel on mostly the parameters of requests. The classes are plain containers
 * without checks, so callers must fill and validate them. No attribute maps a member to another
 * name, so renaming one also changes the name a serializer uses. Values left out stay 0, false or
 * null, and a missing number cannot be told from a real 0.
 */
using Vorna;

namespace VornaSwagger;

public class AccountAvatarForbideContentModel
{
    public string? title;
    public int languageId;
    public string? content;
}

/// <summary>
/// One ban notice with its text in several languages; the entry is to be picked by languageId, and
/// languageList can be null.
/// </summary>
public class AccountAvatarForbideModel
{
    public bool isForbide;
    public long expireTime;
    public List<AccountAvatarForbideContentModel>? languageList;
}

public class AccountAvatarModel { public string? avatar; }

public class AccountAvatarNewModel { public string? headerUrl, dynamicHeader; }

public class AccountInfoModel
{
    public bool isOffical;
    public long showNumId;
    public int levelId, experience, gender;
    public string? name, avatar, dynamicHeader;
    public int avatarFrameId, nationalId;
    public string? nationalName, nationalIcon;
    public bool isVip;
    public int currentSegmentId, startNum;
    public string? signature;
    public int constellationType, broadcastStatus, likeCount;
    public long nameUpdateTime;
    public int colorfulNickname, cover, decoration, playerInfoTheme;
    public List<GameRatePercentModel>? gameRatePercentList;

    /// <summary>
    /// Private, so it is a cache and no part of the exchanged data.
    /// </summary>
    GifAtlasInfo? gifAtlasInfo;

    /// <summary>
    /// Read from dynamicHeader on first use and then kept. Set dynamicHeader before asking, because
    /// a later change does not renew the result.
    /// </summary>
    public GifAtlasInfo GifAtlasInfo => gifAtlasInfo ??= GifAtlasInfo.Read(dynamicHeader);
}

/// <summary>
/// The profile together with the waiting times for changing picture and name. Each half can be null
/// on its own.
/// </summary>
public class AccountInfoNewModel
{
    public AccountInfoModel? result;
    public UpdateAccountConfigModel? updateConfig;
}

/// <summary>
/// Carries two numbers for one account: id is an int and showNumId a long, and they are not
/// interchangeable. zkModel can be null and must be checked before its host is used.
/// </summary>
public class AccountModel
{
    public int id;
    public long showNumId;
    public int gender;
    public string? token, name, avatar, avatarUrl, dynamicHeader;
    public int nationalId;
    public string? nationalName, nationalIcon;
    public int registerType, loginType, languageId;
    public bool isStop, isAddDiamond, isRegister;
    public NodeDataModel? zkModel;
}

/// <summary>
/// Despite its name the value is a bare long, not a TimeSpan, and the type does not tell its unit.
/// </summary>
public class AccountPinCodeVerifyModel { public long expireTimeSpan; }

public class AccountRelateInfoModel
{
    public int registerType;
    public bool isRelated;
    public string? areaCode, mobile, email, fThirdPartyAccountID;
}

public class AccountStopUseModel { public bool isShow; public string? pinCode; }

public class AccountTokenModel { public string? token; }

/// <summary>
/// The result code is kept as an int, so a code that the client has no name for can still be read.
/// </summary>
public class ChangeMobileRepModel { public int resultCodeEnum; public string? mobile, areaCode; }

public class CheckAccountStopModel { public bool canStop; public long beginTimeSpan; public int stopDays; }

// allowedTimeUnx is Unix seconds.
public class CheckCanUnboundResModel
{
    public bool canUnbound;
    public long allowedTimeUnx;
    public int operationType;
}

/// <summary>Whether the device has a guest, with what he owns, and whether the number has an account.</summary>
public class CheckVisitorAccountModel
{
    public bool hasVisitor, isBind;
    public int visitorLevel;
    public long visitorCoins, visitorDiamonds;
}

/// <summary>A reason to leave, of which the player picks one. The content is a JSON list of <see cref="DeleteReasonText"/>.</summary>
public class DeleteReasonModel { public int id; public string? content; }

/// <summary>
/// One entry of the list inside DeleteReasonModel.content. That content is itself a text, so it
/// needs a second parse after the answer has been read. The capital F in the names matters to a
/// reader that distinguishes case.
/// </summary>
public class DeleteReasonText { public int FLanguageId; public string? FContent; }

public class FbUserInfoModel { public string? id, name; }

/// <summary>
/// winPercent is delivered beside the counts and not worked out from them here, so a changed
/// winCount leaves it as it was.
/// </summary>
public class GameRatePercentModel { public int gameId, gameTotalCount, winCount; public double winPercent; }

/// <summary>
/// The port is a text and must be converted before a socket can use it. The same shape serves
/// serverNode, gameGateNode and zkModel, so a change here reaches all three.
/// </summary>
public class NodeDataModel { public string? host, port; public int onlineNum, type, level; }

public class PinCodeModel { public string? pinCode; }

// serviceCurrentTime is the server clock in milliseconds.
public class ServerNodeDataModel
{
    /// <summary>
    /// Either list can be null as well as empty; check both before choosing a node.
    /// </summary>
    public List<NodeDataModel>? serverNode, gameGateNode;
    public long serviceCurrentTime;
    public string? healthCheckUrl;
    public bool privacySwitch, elTrackSwitch;
}

public class SmsWhiteListResultModel { public bool isShow, isShowRelate; }

public class UpdateAccountConfigModel { public int updateHeaderUrlCD, updateNameCD; }

/// <summary>
/// resultCodeEnum and isSuccess are separate values, and nothing here keeps them in agreement.
/// </summary>
public class VerificationCodeRepModel
{
    public int resultCodeEnum;
    public bool isSuccess;
    public long sendCd, sendCdUnx;
    public int curOperOperation;
    public string? verifyCode;
}

/// <summary>
/// Registers by device. MobileAccountAddV2ParamModel and ThirdPartyAccountAddV2ParamModel repeat
/// its device and version fields instead of inheriting them, so a new common field has to be added
/// in all three.
/// </summary>
public class AccountAddV2ParamModel
{
    public string? deviceId;
    public int deviceType, downloadChannelId, languageId;

    /// <summary>The country of the device, 0 when it is not known.</summary>
    public int nationalityId;
    public bool ignoreOther, isBind;
    public string? version, boxId, shuzilmId, shuzilmOAID;
    /// <summary>
    /// Travels beside the text in version; neither is derived from the other, so the caller must
    /// set both to match.
    /// </summary>
    public int versionInt;
}

/// <summary>
/// Repeats the showId and pinCode of AccountPinCodeVerifyParamModel and adds the reason, as a
/// number and as free text.
/// </summary>
public class AccountPinCodeDeleteParamModel
{
    public long showId;
    public string? pinCode;
    public int reasonId;
    public string? reasonText;
}

public class AccountPinCodeVerifyParamModel { public long showId; public string? pinCode; }

/// <summary>
/// accountId is an int here but a long in GetAccountAvatarModel and CheckCanUnbound. Narrowing a
/// long above 2,147,483,647 to fit would give a wrong number.
/// </summary>
public class AccountProfileInfoV2ParamModel { public int accountId; }

// token, timeSpan and sign are overwritten by the request core.
public class AccountProfileUpdateModel
{
    public string? token, timeSpan, sign, name, avatar;
    public int nationalityId, languageId, gender, broadcastStatus;
}

public class BindMobileV2ParamModel
{
    public string? smsCode, mobile, areaCode, password;
    public int nationalityId;
    public string? version;
}

public class BindThirdPartyV2ParamModel
{
    public int type;
    public string? thirdPartyName, avatarUrl, thirdPartyUserId, thirdPartyToken, thirdPartySecret, version,
        authenticationToken, nonce, appId;
}

/// <summary>
/// Carries the old and the new phone number together, each with its own area code; mixing up the
/// pairs would still compile.
/// </summary>
public class ChangeMobileParamModel
{
    public string? smsCode, firstVerifyCode, oldMobile, oldAreaCode, mobile, areaCode;
    public int nationalityId, verificationType;
    public string? version;
}

public class CheckCanUnbound { public long accountId; public int verificationType, operationType; }

public class CheckSmsWhiteListParamModel { public int deviceType; public string? device, countryCode; }

public class CheckVisitorAccountParamModel
{
    public string? deviceId;
    public int registerType;
    public string? areaCode, mobile, thirdPartyUserId;
}

/// <summary>
/// Has room for thirdPartyToken as well as for authenticationToken with its nonce. What is not
/// filled in stays null.
/// </summary>
public class FacebookAvatarUpdateModel
{
    public string? thirdPartyUserId, thirdPartyToken, version, authenticationToken, nonce, appId;
}

/// <summary>
/// A null list and an empty one are different values here; the class does not turn one into the
/// other.
/// </summary>
public class FriendsSynchronousByDeleteV2ParamModel { public List<FbUserInfoModel>? friendsModel; }

public class FriendsSynchronousV2ParamModel { public string? fbUserId, fbToken; }

public class GetAccountAvatarModel { public long accountId; }

/// <summary>
/// The common registration fields, followed by the phone number, its code and the password.
/// </summary>
public class MobileAccountAddV2ParamModel
{
    public string? deviceId;
    public int deviceType, downloadChannelId, languageId;
    public bool ignoreOther, isBind;
    public string? version, boxId, shuzilmId, shuzilmOAID;
    public int versionInt;
    public string? smsCode, mobile, areaCode, password;
    public int nationalityId;
}

public class MobileIsRegisterParamModel { public string? mobile, areaCode; }

public class MobileLoginV2ParamModel
{
    public string? mobile, areaCode, password;
    public int languageId;
    public string? version;
}

public class RefreshAccountTokenParamModel { public int accountId; }

public class RefreshAccountTokenV2ParamModel { public int accountId; public string? token; }

public class ResetPasswordV2ParamModel { public string? smsCode, mobile, areaCode, newPwd, version; }

public class SendEmailCodeParamModel
{
    public string? email;
    public int verificationCodeTypeEnum;
    public long accountId;
    public int region;
    public string? device, userAgent;
    public int deviceType;
    public string? version;
}

/// <summary>
/// The frame values describe the moving picture and remain 0 when only a still one is set.
/// </summary>
public class SetAccountAvatarModel
{
    public string? imageUrl, dynamicImageUrl;
    public int imageFrames, imageWidth, imageFrameRate;
}

public class SmsCodeAddV2ParamModel
{
    public int codeType;
    public string? mobile, areaCode, version, device, userAgent, countryCode;
    public int deviceType;
}

/// <summary>
/// Has all fields of SmsCodeAddV2ParamModel and adds isIos, verifyCode and verifyData. There is no
/// inheritance, so changes to the shared fields must be made in both classes.
/// </summary>
public class SmsCodeAddV3ParamModel
{
    public int codeType;
    public string? mobile, areaCode, version, device, userAgent, countryCode;
    public int deviceType;
    public bool isIos;
    public string? verifyCode, verifyData;
}

public class SmsCodeJudgmentV2ParamModel { public int codeType; public string? smsCode, mobile, areaCode; }

/// <summary>
/// Has room for proof by phone code and for proof by third-party token in one class; the fields of
/// the way not taken stay null.
/// </summary>
public class StopUseAccountParamModel
{
    public string? smsCode, mobile, areaCode;
    public int type;
    public string? thirdPartyUserId, thirdPartyToken;
    public int reasonId;
    public string? reasonText, version, authenticationToken, nonce, appId;
}

/// <summary>
/// Unlike the other two registrations it has no nationalityId.
/// </summary>
public class ThirdPartyAccountAddV2ParamModel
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

/// <summary>
/// The same credentials as in FacebookAvatarUpdateModel, with type added to tell the third party.
/// </summary>
public class ThirdPartyJudgmentParamModel
{
    public int type;
    public string? thirdPartyUserId, thirdPartyToken, version, authenticationToken, nonce, appId;
}

/// <summary>
/// Shares email, verificationCodeTypeEnum and accountId with SendEmailCodeParamModel, and adds the
/// code to be checked.
/// </summary>
public class VerificationCodeModel
{
    public string? email;
    public int verificationCodeTypeEnum;
    public long accountId;
    public string? emailCode;
}
