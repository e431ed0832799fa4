using System.Diagnostics;
using System.Text.Json.Nodes;
using Vorna;
using Vorna.Promise;

namespace VornaSwagger;

[StackTraceHidden]
public static class VornaSwaggerApi
{
    public static Promise<List<GameMailModel>?> MailList(MailListV2ParamModel? data) =>
        Post<List<GameMailModel>?>(HttpHead.MailUrl, VornaSwaggerProtocal.MailList, data);
    public static Promise<bool> AddBySecret(DesSecretInfoModel? data) =>
        Post<bool>(HttpHead.MailUrl, VornaSwaggerProtocal.AddBySecret, data);
    public static Promise<bool> DeleteMail(EditMailParamModel? data) =>
        Post<bool>(HttpHead.MailUrl, VornaSwaggerProtocal.DeleteMail, data);
    public static Promise<bool> ReadMail(EditMailParamModel? data) =>
        Post<bool>(HttpHead.MailUrl, VornaSwaggerProtocal.ReadMail, data);
    public static Promise<bool> ReceiveMail(EditMailParamModel? data) =>
        Post<bool>(HttpHead.MailUrl, VornaSwaggerProtocal.ReceiveMail, data);
    public static Promise<long> GetServiceCurrentTime() =>
        Get<long>(HttpHead.AccountUrl, VornaSwaggerProtocal.GetServiceCurrentTime);
    public static Promise<AccountModel?> VisitorLogin(AccountAddV2ParamModel? data) =>
        Post<AccountModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.VisitorLogin, data);
    public static Promise<bool> VisitorBindMobileAndJudgment(BindMobileV2ParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.VisitorBindMobileAndJudgment, data);
    public static Promise<bool> VisitorBindThirdPartyAndJudgment(BindThirdPartyV2ParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.VisitorBindThirdPartyAndJudgment, data);
    public static Promise<CheckVisitorAccountModel?> CheckVisitorAccount(CheckVisitorAccountParamModel? data) =>
        Post<CheckVisitorAccountModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.CheckVisitorAccount, data);
    public static Promise<List<AccountRelateInfoModel>?> AccountRelateInfo() =>
        Post<List<AccountRelateInfoModel>?>(HttpHead.AccountUrl, VornaSwaggerProtocal.AccountRelateInfo);
    public static Promise<bool> AccountRelateMobileAndJudgment(BindMobileV2ParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.AccountRelateMobileAndJudgment, data);
    public static Promise<ChangeMobileRepModel?> AccounChangeMobileAndJudgment(ChangeMobileParamModel? data) =>
        Post<ChangeMobileRepModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.AccounChangeMobileAndJudgment, data);
    public static Promise<VerificationCodeRepModel?> AccounUnbindMobileAndJudgment(ChangeMobileParamModel? data) =>
        Post<VerificationCodeRepModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.AccounUnbindMobileAndJudgment, data);
    public static Promise<AccountModel?> MobileRegisterBySmsCode(MobileAccountAddV2ParamModel? data) =>
        Post<AccountModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.MobileRegisterBySmsCode, data);
    public static Promise<AccountModel?> LoginByMobilePwd(MobileLoginV2ParamModel? data) =>
        Post<AccountModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.LoginByMobilePwd, data);
    public static Promise<AccountModel?> SetPwdBySmsCode(ResetPasswordV2ParamModel? data) =>
        Post<AccountModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.SetPwdBySmsCode, data);
    public static Promise<bool> MobileIsRegister(MobileIsRegisterParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.MobileIsRegister, data);
    public static Promise<AccountModel?> LoginByHuaWei(ThirdPartyAccountAddV2ParamModel? data) =>
        Post<AccountModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.LoginByHuaWei, data);
    public static Promise<bool> FacebookFriendsSynchronous(FriendsSynchronousV2ParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.FacebookFriendsSynchronous, data);
    public static Promise<bool> FacebookFriendsSynchronousByDelete(FriendsSynchronousByDeleteV2ParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.FacebookFriendsSynchronousByDelete, data);
    public static Promise<AccountModel?> LoginByFacebook(ThirdPartyAccountAddV2ParamModel? data) =>
        Post<AccountModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.LoginByFacebook, data);
    public static Promise<AccountModel?> LoginByTwitter(ThirdPartyAccountAddV2ParamModel? data) =>
        Post<AccountModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.LoginByTwitter, data);
    public static Promise<AccountModel?> LoginByIos(ThirdPartyAccountAddV2ParamModel? data) =>
        Post<AccountModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.LoginByIos, data);
    public static Promise<bool> ThirdPartyJudgment(ThirdPartyJudgmentParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.ThirdPartyJudgment, data);
    public static Promise<VerificationCodeRepModel?> SmsCodeJudAddNew(SmsCodeAddV2ParamModel? data) =>
        Post<VerificationCodeRepModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.SmsCodeJudAddNew, data);
    public static Promise<bool> SmsCodeJudAdd(SmsCodeAddV2ParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.SmsCodeJudAdd, data);
    public static Promise<bool> SmsCodeJudAddByAliYun(SmsCodeAddV2ParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.SmsCodeJudAddByAliYun, data);
    public static Promise<bool> SmsCodeJudgment(SmsCodeJudgmentV2ParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.SmsCodeJudgment, data);
    public static Promise<VerificationCodeRepModel?> SmsCodeJudgmentNew(SmsCodeJudgmentV2ParamModel? data) =>
        Post<VerificationCodeRepModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.SmsCodeJudgmentNew, data);
    public static Promise<SmsWhiteListResultModel?> CheckSmsWhiteList(CheckSmsWhiteListParamModel? data) =>
        Post<SmsWhiteListResultModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.CheckSmsWhiteList, data);
    public static Promise<AccountInfoNewModel?> AccountProfileInfo(AccountProfileInfoV2ParamModel? data) =>
        Post<AccountInfoNewModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.AccountProfileInfo, data);
    public static Promise<bool> ProfileEdit(AccountProfileUpdateModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.ProfileEdit, data);
    public static Promise<bool> LoginOut() =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.LoginOut);
    public static Promise<bool> GetServiceModel() =>
        Get<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.GetServiceModel);
    public static Promise<bool> GetServiceModelNew() =>
        Get<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.GetServiceModelNew);
    public static Promise<ServerNodeDataModel?> GetGatewayModels() =>
        Get<ServerNodeDataModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.GetGatewayModels);
    public static Promise<bool> GetPrivateChatModel() =>
        Get<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.GetPrivateChatModel);
    public static Promise<AccountAvatarModel?> RefreshFacebookAvatar(FacebookAvatarUpdateModel? data) =>
        Post<AccountAvatarModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.RefreshFacebookAvatar, data);
    public static Promise<bool> SetAccountAvatar(SetAccountAvatarModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.SetAccountAvatar, data);
    public static Promise<AccountAvatarForbideModel?> SetAccountAvatarNew(SetAccountAvatarModel? data) =>
        Post<AccountAvatarForbideModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.SetAccountAvatarNew, data);
    public static Promise<AccountTokenModel?> RefreshAccountToken(RefreshAccountTokenParamModel? data) =>
        Post<AccountTokenModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.RefreshAccountToken, data);
    public static Promise<bool> GetAccountAvatar(GetAccountAvatarModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.GetAccountAvatar, data);
    // PlazaHttpRequest sends this path itself: data is the configuration of deletion reasons, not a bool.
    public static Promise<List<DeleteReasonModel>?> AccountDeleteReasonConfig() =>
        Get<List<DeleteReasonModel>?>(HttpHead.AccountUrl, VornaSwaggerProtocal.AccountDeleteReasonConfig);
    public static Promise<CheckAccountStopModel?> CheckAccountStoped() =>
        Post<CheckAccountStopModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.CheckAccountStoped);
    public static Promise<bool> StopUseAccount(StopUseAccountParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.StopUseAccount, data);
    public static Promise<bool> ResumeAccount() =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.ResumeAccount);
    public static Promise<AccountStopUseModel?> AccountStopUseInfo() =>
        Post<AccountStopUseModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.AccountStopUseInfo);
    public static Promise<PinCodeModel?> GeneratePinCode() =>
        Post<PinCodeModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.GeneratePinCode);
    public static Promise<AccountPinCodeVerifyModel?> AccountPinCodeVerify(AccountPinCodeVerifyParamModel? data) =>
        Post<AccountPinCodeVerifyModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.AccountPinCodeVerify, data);
    public static Promise<AccountPinCodeVerifyModel?> StopUseAccountByPinCode(AccountPinCodeDeleteParamModel? data) =>
        Post<AccountPinCodeVerifyModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.StopUseAccountByPinCode, data);
    public static Promise<VerificationCodeRepModel?> SendEmailCode(SendEmailCodeParamModel? data) =>
        Post<VerificationCodeRepModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.SendEmailCode, data);
    public static Promise<VerificationCodeRepModel?> SendEmailCodeNew(SendEmailCodeParamModel? data) =>
        Post<VerificationCodeRepModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.SendEmailCodeNew, data);
    public static Promise<bool> GetEmail() =>
        Get<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.GetEmail);
    public static Promise<CheckCanUnboundResModel?> CheckCanUnbound(CheckCanUnbound? data) =>
        Post<CheckCanUnboundResModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.CheckCanUnbound, data);
    public static Promise<VerificationCodeRepModel?> VerificationEmailCode(VerificationCodeModel? data) =>
        Post<VerificationCodeRepModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.VerificationEmailCode, data);
    public static Promise<VerificationCodeRepModel?> OnlyVerificationEmailCode(VerificationCodeModel? data) =>
        Post<VerificationCodeRepModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.OnlyVerificationEmailCode, data);
    // LoginHttpRequest sends this path itself: data may be an object with the text verifyCode.
    public static Promise<JsonNode?> GeeTestJudAddV2(SmsCodeAddV2ParamModel? data) =>
        Post<JsonNode?>(HttpHead.AccountUrl, VornaSwaggerProtocal.GeeTestJudAddV2, data);
    public static Promise<VerificationCodeRepModel?> GeeTestJudAddNewV2(SmsCodeAddV2ParamModel? data) =>
        Post<VerificationCodeRepModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.GeeTestJudAddNewV2, data);
    public static Promise<VerificationCodeRepModel?> SmsCodeJudAddNewV2(SmsCodeAddV3ParamModel? data) =>
        Post<VerificationCodeRepModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.SmsCodeJudAddNewV2, data);
    // LoginHttpRequest sends this path itself: data may be an object with the text verifyCode.
    public static Promise<JsonNode?> SmsCodeJudAddV2(SmsCodeAddV3ParamModel? data) =>
        Post<JsonNode?>(HttpHead.AccountUrl, VornaSwaggerProtocal.SmsCodeJudAddV2, data);
    public static Promise<AccountTokenModel?> RefreshAccountTokenV2(RefreshAccountTokenV2ParamModel? data) =>
        Post<AccountTokenModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.RefreshAccountTokenV2, data);
    public static Promise<AccountAvatarNewModel?> GetAccountAvatarV2(GetAccountAvatarModel? data) =>
        Post<AccountAvatarNewModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.GetAccountAvatarV2, data);
    public static Promise<FileUpLoadInfoModel?> GetFileUploadInfo() =>
        Post<FileUpLoadInfoModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.GetFileUploadInfo);
    public static Promise<FeedbackUpLoadInfoModel?> GetFeedbackUploadInfo(FeedbackTokenParamModel? data) =>
        Post<FeedbackUpLoadInfoModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.GetFeedbackUploadInfo, data);
    public static Promise<FilePresignedUrlModel?> GetFilePresignedUrl(FilePresignedUrlParamModel? data) =>
        Post<FilePresignedUrlModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.GetFilePresignedUrl, data);
    public static Promise<FilePresignedUrlModel?> GetFeedbackPresignedUrl(FilePresignedUrlParamModel? data) =>
        Post<FilePresignedUrlModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.GetFeedbackPresignedUrl, data);
    public static Promise<List<LevelModel>?> GetLevelList() =>
        Get<List<LevelModel>?>(HttpHead.AccountUrl, VornaSwaggerProtocal.GetLevelList);
    public static Promise<List<AvatarModel>?> GetAvatarList() =>
        Get<List<AvatarModel>?>(HttpHead.AccountUrl, VornaSwaggerProtocal.GetAvatarList);
    // PlazaHttpRequest sends this path itself: data is {"result": list of NationalityModel}.
    public static Promise<NationalityListModel?> NationalityList() =>
        Get<NationalityListModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.NationalityList);
    public static Promise<List<GameInfoModel>?> GetGameList(VersionV2ParamModel? data) =>
        Post<List<GameInfoModel>?>(HttpHead.AccountUrl, VornaSwaggerProtocal.GetGameList, data);
    public static Promise<List<GameInfoModel>?> GetGameListAndroid(VersionV2ParamModel? data) =>
        Post<List<GameInfoModel>?>(HttpHead.AccountUrl, VornaSwaggerProtocal.GetGameListAndroid, data);
    public static Promise<bool> PushDevIdAdd(PushIdUpdateParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.PushDevIdAdd, data);
    public static Promise<bool> FeedbackMsgAdd(FeedbackAddV2ParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.FeedbackMsgAdd, data);
    public static Promise<List<FeedbackMsgModel>?> FeedbackMsgList(FeedBackMsgListV2ParamModel? data) =>
        Post<List<FeedbackMsgModel>?>(HttpHead.AccountUrl, VornaSwaggerProtocal.FeedbackMsgList, data);
    public static Promise<bool> FeedbackMsgHasNew() =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.FeedbackMsgHasNew);
    public static Promise<bool> FeedbackMsgAddByContact(FeedbackAddV3ParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.FeedbackMsgAddByContact, data);
    public static Promise<List<FeedbackMsgListNewModel>?> FeedbackMsgListByDeviceId(FeedBackMsgListV3ParamModel? data) =>
        Post<List<FeedbackMsgListNewModel>?>(HttpHead.AccountUrl, VornaSwaggerProtocal.FeedbackMsgListByDeviceId, data);
    public static Promise<bool> FeedbackMsgHasNewByDeviceId(FeedbackNewParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.FeedbackMsgHasNewByDeviceId, data);
    public static Promise<bool> ShareRecordAdd(ShareRecordAddV2ParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.ShareRecordAdd, data);
    public static Promise<int> GetFiledValueByVersion(VersionV2ParamModel? data) =>
        Post<int>(HttpHead.AccountUrl, VornaSwaggerProtocal.GetFiledValueByVersion, data);
    public static Promise<bool> GameRoomCreateRecordAdd() =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.GameRoomCreateRecordAdd);
    public static Promise<bool> OverTimeRecordAdd(OverTimeRecordV2ParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.OverTimeRecordAdd, data);
    public static Promise<VersionInfoModel?> VersionUpdate(VersionConfigListV2ParamModel? data) =>
        Post<VersionInfoModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.VersionUpdate, data);
    public static Promise<bool> LoggerWrite(LogWriteV2ParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.LoggerWrite, data);
    public static Promise<List<SettlementPercentModel>?> SettlementPercentInfo() =>
        Get<List<SettlementPercentModel>?>(HttpHead.AccountUrl, VornaSwaggerProtocal.SettlementPercentInfo);
    public static Promise<List<SegmentRewardModel>?> SegmentRewardList() =>
        Get<List<SegmentRewardModel>?>(HttpHead.AccountUrl, VornaSwaggerProtocal.SegmentRewardList);
    public static Promise<List<SeasonStartAddInfoModel>?> SegmentStartConfigList() =>
        Get<List<SeasonStartAddInfoModel>?>(HttpHead.AccountUrl, VornaSwaggerProtocal.SegmentStartConfigList);
    public static Promise<List<GameModelRecommendListModel>?> GameModeRecommendModels() =>
        Get<List<GameModelRecommendListModel>?>(HttpHead.AccountUrl, VornaSwaggerProtocal.GameModeRecommendModels);
    public static Promise<bool> ShuMeiSetting() =>
        Get<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.ShuMeiSetting);
    public static Promise<bool> CrashSwitch() =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.CrashSwitch);
    public static Promise<ClientSwitchModel?> ClientSwitch(ClientSwitchParamModel? data) =>
        Post<ClientSwitchModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.ClientSwitch, data);
    public static Promise<List<FaqModuleModel>?> FaqList() =>
        Get<List<FaqModuleModel>?>(HttpHead.AccountUrl, VornaSwaggerProtocal.FaqList);
    public static Promise<ClientConfig?> GetClientConfig() =>
        Get<ClientConfig?>(HttpHead.AccountUrl, VornaSwaggerProtocal.GetClientConfig);
    public static Promise<List<SensitiveWordsModel>?> GetSensitiveWordsModels() =>
        Get<List<SensitiveWordsModel>?>(HttpHead.AccountUrl, VornaSwaggerProtocal.GetSensitiveWordsModels);
    public static Promise<bool> VoiceStatistic(VoiceStatisticAddParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.VoiceStatistic, data);
    public static Promise<bool> FingerIdAdd(FingerIdAddParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.FingerIdAdd, data);
    public static Promise<bool> TidefinInfoAdd(TidefinInfoParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.TidefinInfoAdd, data);
    public static Promise<ForceUpdateModel?> CheckForceVersion(ForceVersionParamModel? data) =>
        Post<ForceUpdateModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.CheckForceVersion, data);
    public static Promise<VersionUpdateModel?> VersionUpdateV2(VersionConfigListV2ParamModel? data) =>
        Post<VersionUpdateModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.VersionUpdateV2, data);
    public static Promise<bool> SyncFile(DesSecretInfoModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.SyncFile, data);
    public static Promise<bool> CommonWarnKafkaAdd(CommonWarnKafkaAddModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.CommonWarnKafkaAdd, data);
    public static Promise<bool> BlockPlayer(BlockPlayerParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.BlockPlayer, data);
    public static Promise<List<int>?> BlockedPlayers() =>
        Post<List<int>?>(HttpHead.AccountUrl, VornaSwaggerProtocal.BlockedPlayers);
    public static Promise<bool> InvitationStands(InvitationModel invitation) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.InvitationStands, invitation);
    public static Promise<ReportModel?> SendReport(ReportParamModel? data) =>
        Post<ReportModel?>(HttpHead.AccountUrl, VornaSwaggerProtocal.SendReport, data);
    public static Promise<bool> SetReportPicUrl(ReportPicParamModel? data) =>
        Post<bool>(HttpHead.AccountUrl, VornaSwaggerProtocal.SetReportPicUrl, data);
    public static Promise<JsonNode?> GooglePayValidate(GoogleOrderValidateV2ParamModel? data) =>
        Post<JsonNode?>(HttpHead.PayUrl, VornaSwaggerProtocal.GooglePayValidate, data);
    public static Promise<bool> IosPayJudgment(IosOrderValidateV2ParamModel? data) =>
        Post<bool>(HttpHead.PayUrl, VornaSwaggerProtocal.IosPayJudgment, data);
    public static Promise<bool> HuaWeiPayValidate(HuaWeiOrderValidateV2ParamModel? data) =>
        Post<bool>(HttpHead.PayUrl, VornaSwaggerProtocal.HuaWeiPayValidate, data);
    public static Promise<bool> ReplenishmentOrder(DesSecretInfoV2Model? data) =>
        Post<bool>(HttpHead.PayUrl, VornaSwaggerProtocal.ReplenishmentOrder, data);
    public static Promise<bool> ReplenishmentSubscriptionOrder(DesSecretInfoV2Model? data) =>
        Post<bool>(HttpHead.PayUrl, VornaSwaggerProtocal.ReplenishmentSubscriptionOrder, data);
    public static Promise<JsonNode?> GooglePaySubscriptionValidate(GoogleOrderValidateV2ParamModel? data) =>
        Post<JsonNode?>(HttpHead.PayUrl, VornaSwaggerProtocal.GooglePaySubscriptionValidate, data);
    public static Promise<bool> IosPaySubscriptionJudgment(IosOrderValidateV2ParamModel? data) =>
        Post<bool>(HttpHead.PayUrl, VornaSwaggerProtocal.IosPaySubscriptionJudgment, data);
    public static Promise<bool> HuaWeiPaySubscriptionValidate(HuaWeiSubscriptionValidateV2ParamModel? data) =>
        Post<bool>(HttpHead.PayUrl, VornaSwaggerProtocal.HuaWeiPaySubscriptionValidate, data);
    public static Promise<bool> GooglePaySubscriptionNotification() =>
        Post<bool>(HttpHead.PayUrl, VornaSwaggerProtocal.GooglePaySubscriptionNotification);
    public static Promise<bool> IosPaySubscriptionNotification() =>
        Post<bool>(HttpHead.PayUrl, VornaSwaggerProtocal.IosPaySubscriptionNotification);
    public static Promise<bool> HuaWeiPaySubscriptionNotification() =>
        Post<bool>(HttpHead.PayUrl, VornaSwaggerProtocal.HuaWeiPaySubscriptionNotification);
    public static Promise<PreOrderModel?> AddPreOrder(PreOrderAddParamModel? data) =>
        Post<PreOrderModel?>(HttpHead.PayUrl, VornaSwaggerProtocal.AddPreOrder, data);
    public static Promise<List<GiftPackInfoModel>?> GiftPackModels(GiftPackInfoParamModel? data) =>
        Post<List<GiftPackInfoModel>?>(HttpHead.PayUrl, VornaSwaggerProtocal.GiftPackModels, data);
    public static Promise<GiftPackRewardModel?> GiftPackReceived(GiftPackReceivedParamModel? data) =>
        Post<GiftPackRewardModel?>(HttpHead.PayUrl, VornaSwaggerProtocal.GiftPackReceived, data);
    public static Promise<SkinGiftPackConfigModel?> SkinGiftPackConfig() =>
        Get<SkinGiftPackConfigModel?>(HttpHead.PayUrl, VornaSwaggerProtocal.SkinGiftPackConfig);
    public static Promise<AccountSkinGiftPackModel?> AccountSkinGiftPack(GiftPackInfoParamModel? data) =>
        Post<AccountSkinGiftPackModel?>(HttpHead.PayUrl, VornaSwaggerProtocal.AccountSkinGiftPack, data);
    public static Promise<SkinGiftPackRewardModel?> SkinGiftPackReceived(SkinGiftPackReceivedParamModel? data) =>
        Post<SkinGiftPackRewardModel?>(HttpHead.PayUrl, VornaSwaggerProtocal.SkinGiftPackReceived, data);
    public static Promise<List<AccountPreferentialGiftPackModel>?> AccountPreferentialGiftPack(GiftPackInfoParamModel? data) =>
        Post<List<AccountPreferentialGiftPackModel>?>(HttpHead.PayUrl, VornaSwaggerProtocal.AccountPreferentialGiftPack, data);
    public static Promise<AccountChatRoomGiftPackModel?> AccountChatRoomGiftPack(GiftPackInfoParamModel? data) =>
        Post<AccountChatRoomGiftPackModel?>(HttpHead.PayUrl, VornaSwaggerProtocal.AccountChatRoomGiftPack, data);
    public static Promise<AccountNobleModel?> AccountNoble(AccountNobleParamModel? data) =>
        Post<AccountNobleModel?>(HttpHead.PayUrl, VornaSwaggerProtocal.AccountNoble, data);
    public static Promise<AccountNobleLevelNoticeModel?> AccountNobleLevelNotice(AccountNobleParamModel? data) =>
        Post<AccountNobleLevelNoticeModel?>(HttpHead.PayUrl, VornaSwaggerProtocal.AccountNobleLevelNotice, data);
    public static Promise<bool> SetAccountNobleLevelNoticeSuccess(AccountNobleParamModel? data) =>
        Post<bool>(HttpHead.PayUrl, VornaSwaggerProtocal.SetAccountNobleLevelNoticeSuccess, data);
    public static Promise<AccountNobleRecordResultModel?> AccountNobleRecord(AccountNobleParamModel? data) =>
        Post<AccountNobleRecordResultModel?>(HttpHead.PayUrl, VornaSwaggerProtocal.AccountNobleRecord, data);
    public static Promise<AccountNobleExchangeItemListModel?> GetNobleExchangeItem(AccountNobleParamModel? data) =>
        Post<AccountNobleExchangeItemListModel?>(HttpHead.PayUrl, VornaSwaggerProtocal.GetNobleExchangeItem, data);
    public static Promise<List<AccountNobleExchangeModel>?> NobleExchange(AccountNobleExchangeParamModel? data) =>
        Post<List<AccountNobleExchangeModel>?>(HttpHead.PayUrl, VornaSwaggerProtocal.NobleExchange, data);
    public static Promise<List<AccountNobleExchangeRecordModel>?> NobleExchangeRecord(AccountNobleParamModel? data) =>
        Post<List<AccountNobleExchangeRecordModel>?>(HttpHead.PayUrl, VornaSwaggerProtocal.NobleExchangeRecord, data);
    public static Promise<List<AccountNobleCurrencyRecordModel>?> NobleCurrencyRecord(AccountNobleParamModel? data) =>
        Post<List<AccountNobleCurrencyRecordModel>?>(HttpHead.PayUrl, VornaSwaggerProtocal.NobleCurrencyRecord, data);
    public static Promise<AccountUndocardModel?> AccountUndocard() =>
        Post<AccountUndocardModel?>(HttpHead.PayUrl, VornaSwaggerProtocal.AccountUndocard);
    public static Promise<AccountWeekcardModel?> AccountWeekcard() =>
        Post<AccountWeekcardModel?>(HttpHead.PayUrl, VornaSwaggerProtocal.AccountWeekcard);
    public static Promise<WeekcardRewardResultModel?> WeekcardRewardReceived() =>
        Post<WeekcardRewardResultModel?>(HttpHead.PayUrl, VornaSwaggerProtocal.WeekcardRewardReceived);
    public static Promise<AccountShopProductModel?> AccountShopProductModel() =>
        Post<AccountShopProductModel?>(HttpHead.PayUrl, VornaSwaggerProtocal.AccountShopProductModel);
    public static Promise<List<TravelFunShopModel>?> TravelFunShopModels() =>
        Post<List<TravelFunShopModel>?>(HttpHead.PayUrl, VornaSwaggerProtocal.TravelFunShopModels);
    public static Promise<List<TravelFunGiftPackModel>?> TravelFunPowerGiftPackModels() =>
        Post<List<TravelFunGiftPackModel>?>(HttpHead.PayUrl, VornaSwaggerProtocal.TravelFunPowerGiftPackModels);
    public static Promise<TravelFunOrderRewardModel?> TravelFunGiftLinkReceived(TravelFunGiftLinkReceiveParamModel? data) =>
        Post<TravelFunOrderRewardModel?>(HttpHead.PayUrl, VornaSwaggerProtocal.TravelFunGiftLinkReceived, data);
    public static Promise<TravelFunOrderRewardModel?> TravelFunGiftPackReceived(TravelFunGiftPackReceiveParamModel? data) =>
        Post<TravelFunOrderRewardModel?>(HttpHead.PayUrl, VornaSwaggerProtocal.TravelFunGiftPackReceived, data);
    public static Promise<TravelFunGiftPackImageModel?> TravelFunGiftPackImageModels() =>
        Post<TravelFunGiftPackImageModel?>(HttpHead.PayUrl, VornaSwaggerProtocal.TravelFunGiftPackImageModels);
    public static Promise<RechargeActivityResultModel?> RechargeActivityDraw(RechargeActivityParamModel? data) =>
        Post<RechargeActivityResultModel?>(HttpHead.PayUrl, VornaSwaggerProtocal.RechargeActivityDraw, data);
    public static Promise<UserDto?> GetUser(UserRequestDto? data) =>
        Post<UserDto?>(HttpHead.PayUrl, VornaSwaggerProtocal.GetUser, data);
    public static Promise<int> PayOps(PayOpsRequestDto? data) =>
        Post<int>(HttpHead.PayUrl, VornaSwaggerProtocal.PayOps, data);
    public static Promise<List<UnifiedRedDotInfoModel>?> GetRedDotInfo(UnifiedRedDotInfoV2ParamModel? data) =>
        Post<List<UnifiedRedDotInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GetRedDotInfo, data);
    public static Promise<List<GameEntranceModel>?> GetGameEntranceNew(GameEntranceNewParamModel? data) =>
        Post<List<GameEntranceModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GetGameEntranceNew, data);
    public static Promise<List<LevelRewardModel>?> LevelRewardModels() =>
        Post<List<LevelRewardModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.LevelRewardModels);
    public static Promise<List<LevelRewardModel>?> LevelRewardModelsNew(LevelRewardModelsParamModel? data) =>
        Post<List<LevelRewardModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.LevelRewardModelsNew, data);
    public static Promise<bool> LevelRewardReceive(LevelRewardGetV2ParamModel? data) =>
        Post<bool>(HttpHead.ActivityUrl, VornaSwaggerProtocal.LevelRewardReceive, data);
    public static Promise<List<ActivityDetailInfoModel>?> ActivityModelsGet(ActivityListV2ParamModel? data) =>
        Post<List<ActivityDetailInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.ActivityModelsGet, data);
    public static Promise<ActivityInfoModel?> ActivityInfo(ActivityInfoV2ParamModel? data) =>
        Post<ActivityInfoModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.ActivityInfo, data);
    public static Promise<RewardGetInfoModel?> ActivityRewardGet(ActivityRewardGetV2ParamModel? data) =>
        Post<RewardGetInfoModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.ActivityRewardGet, data);
    public static Promise<TreasureBoxOpenInfoModel?> TreasureBoxOpen(TreasureBoxOpenV2ParamModel? data) =>
        Post<TreasureBoxOpenInfoModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.TreasureBoxOpen, data);
    public static Promise<AccountActivityBoxInfo?> AccountActivityTreasureBoxInfo(ActivityInfoV2ParamModel? data) =>
        Post<AccountActivityBoxInfo?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountActivityTreasureBoxInfo, data);
    public static Promise<bool> ActivityRewardGetMgr(DesSecretInfoModel? data) =>
        Post<bool>(HttpHead.ActivityUrl, VornaSwaggerProtocal.ActivityRewardGetMgr, data);
    public static Promise<List<H5ActivityRedDotModel>?> H5ActivityRedPoint(H5ActivityRedDotParamModel? data) =>
        Post<List<H5ActivityRedDotModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.H5ActivityRedPoint, data);
    public static Promise<List<HomeActivityInfoModel>?> HomeActivityModels(ActivityListV2ParamModel? data) =>
        Post<List<HomeActivityInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.HomeActivityModels, data);
    public static Promise<List<BannerActivityInfoModel>?> BannerActivityModels(ActivityListV2ParamModel? data) =>
        Post<List<BannerActivityInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.BannerActivityModels, data);
    public static Promise<List<ShareConfigModel>?> ShareConfigModels() =>
        Get<List<ShareConfigModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.ShareConfigModels);
    public static Promise<FacebookEnterConfigModel?> FacebookEnterConfig() =>
        Get<FacebookEnterConfigModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.FacebookEnterConfig);
    public static Promise<List<ActivityPopupInfoModel>?> ActivityPopupInfoModels(ActivityListV2ParamModel? data) =>
        Post<List<ActivityPopupInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.ActivityPopupInfoModels, data);
    public static Promise<BackgroundImageModel?> BackgroundImageConfig() =>
        Get<BackgroundImageModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.BackgroundImageConfig);
    public static Promise<AccountRechargeActivityModel?> AccountRechargeActivity() =>
        Post<AccountRechargeActivityModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountRechargeActivity);
    public static Promise<List<SkinMallActivityInfoModel>?> SkinMallActivityModels(ActivityListV2ParamModel? data) =>
        Post<List<SkinMallActivityInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.SkinMallActivityModels, data);
    public static Promise<UserLostPushModel?> UserLostPushModel(UserLostPushParamModel? data) =>
        Post<UserLostPushModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.UserLostPushModel, data);
    public static Promise<List<TreasureInfoModel>?> UserLostCommit(UserLostCommitParamModel? data) =>
        Post<List<TreasureInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.UserLostCommit, data);
    public static Promise<AccountLuckydrawActivityModel?> AccountLuckydrawActivity() =>
        Post<AccountLuckydrawActivityModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountLuckydrawActivity);
    public static Promise<LuckydrawActivityDrawResultModel?> LuckydrawActivityDraw(LuckydrawActivityParamModel? data) =>
        Post<LuckydrawActivityDrawResultModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.LuckydrawActivityDraw, data);
    public static Promise<FruitGameConfigModel?> FruitGameConfig(FruitGameParamModel? data) =>
        Post<FruitGameConfigModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.FruitGameConfig, data);
    public static Promise<AccountAcquisitionInfoModel?> AccountAcquisitionInfo(AccountAcquisitionInfoParamModel? data) =>
        Post<AccountAcquisitionInfoModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountAcquisitionInfo, data);
    public static Promise<bool> InviteCodeCommit(InviteCodeCommitParamModel? data) =>
        Post<bool>(HttpHead.ActivityUrl, VornaSwaggerProtocal.InviteCodeCommit, data);
    public static Promise<List<TreasureInfoModel>?> AcquisitionReceiveReward(AcquisitionReceiveRewardParamModel? data) =>
        Post<List<TreasureInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AcquisitionReceiveReward, data);
    public static Promise<FilmModel?> FilmBegin(FilmParamModel? data) =>
        Post<FilmModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.FilmBegin, data);
    public static Promise<bool> FilmEnd(FilmEndParamModel? data) =>
        Post<bool>(HttpHead.ActivityUrl, VornaSwaggerProtocal.FilmEnd, data);
    public static Promise<AdConfigModel?> AdConfig(AdConfigParamModel? data) =>
        Post<AdConfigModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AdConfig, data);
    public static Promise<AdConfigNewModel?> AdConfigNew(AdConfigParamModel? data) =>
        Post<AdConfigNewModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AdConfigNew, data);
    public static Promise<AccountAdShopModel?> AccountAdShop() =>
        Post<AccountAdShopModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountAdShop);
    public static Promise<bool> GoogleAdMobNotification() =>
        Get<bool>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GoogleAdMobNotification);
    public static Promise<bool> IosAdMobNotification() =>
        Get<bool>(HttpHead.ActivityUrl, VornaSwaggerProtocal.IosAdMobNotification);
    public static Promise<List<TreasureInfoModel>?> AdMobReceiveReward(AdShopReceiveRewardParamModel? data) =>
        Post<List<TreasureInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AdMobReceiveReward, data);
    public static Promise<AccountAdUndoModel?> AccountAdUndo() =>
        Post<AccountAdUndoModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountAdUndo);
    public static Promise<AccountAdUndoModel?> AddAdUndo(AddAdUndoParamModel? data) =>
        Post<AccountAdUndoModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AddAdUndo, data);
    public static Promise<AccountAdFragmentRewardModel?> AccountAdFragmentReward() =>
        Post<AccountAdFragmentRewardModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountAdFragmentReward);
    public static Promise<AccountAdFragmentRewardModel?> AddAdFragmentReward(AddAdFragmentRewardParamModel? data) =>
        Post<AccountAdFragmentRewardModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AddAdFragmentReward, data);
    public static Promise<AccountAdBannerModel?> AccountAdBanner() =>
        Post<AccountAdBannerModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountAdBanner);
    public static Promise<AccountAdGoldPopupModel?> AccountAdGoldPopup() =>
        Post<AccountAdGoldPopupModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountAdGoldPopup);
    public static Promise<List<TreasureInfoModel>?> AdGoldPopupReceiveReward(AdGoldPopupRewardParamModel? data) =>
        Post<List<TreasureInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AdGoldPopupReceiveReward, data);
    public static Promise<AccountAdShopNewModel?> AccountAdShopV2() =>
        Post<AccountAdShopNewModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountAdShopV2);
    public static Promise<List<TreasureInfoModel>?> AdMobReceiveRewardV2(AdShopReceiveRewardParamModel? data) =>
        Post<List<TreasureInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AdMobReceiveRewardV2, data);
    public static Promise<AccountGoldPassModel?> AccountGoldPassInfo() =>
        Post<AccountGoldPassModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountGoldPassInfo);
    public static Promise<AccountGoldPassDetailModel?> AccountGoldPassDetail() =>
        Post<AccountGoldPassDetailModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountGoldPassDetail);
    public static Promise<List<GoldPassShowRewardConfigModel>?> GoldPassShowRewardConfig() =>
        Get<List<GoldPassShowRewardConfigModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GoldPassShowRewardConfig);
    public static Promise<AccountGoldPassLevelModel?> GoldPassLevelUp(GoldPassSeasonParamModel? data) =>
        Post<AccountGoldPassLevelModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GoldPassLevelUp, data);
    // PlazaHttpRequest sends this path itself: isPass is sent as the text True or False.
    public static Promise<List<TreasureInfoModel>?> GoldPassReceiveReward(GoldPassReceiveRewardParamModel? data) =>
        Post<List<TreasureInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GoldPassReceiveReward, data);
    // PlazaHttpRequest sends this path itself: data is an integer, the gold won.
    public static Promise<int> GoldPassReceiveGolds(GoldPassReceiveGoldsParamModel? data) =>
        Post<int>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GoldPassReceiveGolds, data);
    public static Promise<AccountBuyPassModel?> AccountIsBuyPass() =>
        Post<AccountBuyPassModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountIsBuyPass);
    public static Promise<GoldPassNoticeModel?> GoldPassNoticeConfig() =>
        Get<GoldPassNoticeModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GoldPassNoticeConfig);
    public static Promise<RewardReceivedInfoModel?> DayRewardReceivedLastTime() =>
        Post<RewardReceivedInfoModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.DayRewardReceivedLastTime);
    // PlazaHttpRequest sends this path itself: data is an integer, the gold won.
    public static Promise<int> DayRewardAdd() =>
        Post<int>(HttpHead.ActivityUrl, VornaSwaggerProtocal.DayRewardAdd);
    public static Promise<bool> DayRewardRaise() =>
        Post<bool>(HttpHead.ActivityUrl, VornaSwaggerProtocal.DayRewardRaise);
    public static Promise<AccountExperienceAddModel?> ExperienceAdd() =>
        Post<AccountExperienceAddModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.ExperienceAdd);
    public static Promise<AccountCoinBoxModel?> AccountCoinBox() =>
        Post<AccountCoinBoxModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountCoinBox);
    public static Promise<List<MiniGameConfigModel>?> MiniGameConfig() =>
        Get<List<MiniGameConfigModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.MiniGameConfig);
    public static Promise<MiniGameRewardModel?> MiniGameDraw(MiniGameDrawParamModel? data) =>
        Post<MiniGameRewardModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.MiniGameDraw, data);
    public static Promise<BingoNoviceModel?> BingoNoviceReward() =>
        Post<BingoNoviceModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.BingoNoviceReward);
    public static Promise<List<BingoGameRewardModel>?> GetBingoGameRewardConfig() =>
        Get<List<BingoGameRewardModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GetBingoGameRewardConfig);
    public static Promise<ChampionShipEnterModel?> ChampionShipEnterInfo(ChampionShipRankParamModel? data) =>
        Post<ChampionShipEnterModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.ChampionShipEnterInfo, data);
    public static Promise<ChampionShipRankModel?> ChampionShipRank(ChampionShipRankParamModel? data) =>
        Post<ChampionShipRankModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.ChampionShipRank, data);
    public static Promise<List<TreasureInfoModel>?> ChampionShipReceiveReward(ChampionShipReceiveRewardParamModel? data) =>
        Post<List<TreasureInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.ChampionShipReceiveReward, data);
    public static Promise<ChampionShipRewardResultModel?> CheckChampionShipReward() =>
        Post<ChampionShipRewardResultModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.CheckChampionShipReward);
    public static Promise<AccountGameHelpSkinchestModel?> AccountGameHelpSkinchest() =>
        Post<AccountGameHelpSkinchestModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountGameHelpSkinchest);
    public static Promise<AccountGameHelpSkinchestModel?> AddSkinchestHelp(SkinchestHelpParamModel? data) =>
        Post<AccountGameHelpSkinchestModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AddSkinchestHelp, data);
    public static Promise<AccountGameHelpSkinchestModel?> SkinchestHelpReceived(SkinchestHelpParamModel? data) =>
        Post<AccountGameHelpSkinchestModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.SkinchestHelpReceived, data);
    public static Promise<AccountGameHelpSkinchestModel?> SkinchestBatchHelpAndReceived() =>
        Post<AccountGameHelpSkinchestModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.SkinchestBatchHelpAndReceived);
    public static Promise<AccountPrizeQuizModel?> AccountPrizeQuiz() =>
        Post<AccountPrizeQuizModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountPrizeQuiz);
    public static Promise<bool> PrizeQuizWager(PrizeQuizWagerParamModel? data) =>
        Post<bool>(HttpHead.ActivityUrl, VornaSwaggerProtocal.PrizeQuizWager, data);
    public static Promise<PrizeQuizDrawResultModel?> PrizeQuizDrawResult(PrizeQuizRoundParamModel? data) =>
        Post<PrizeQuizDrawResultModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.PrizeQuizDrawResult, data);
    public static Promise<PrizeQuizPrizePoolModel?> PrizeQuizPrizePool(PrizeQuizSeasonParamModel? data) =>
        Post<PrizeQuizPrizePoolModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.PrizeQuizPrizePool, data);
    public static Promise<List<PrizeQuizBroadcastModel>?> PrizeQuizBroadcast(PrizeQuizSeasonParamModel? data) =>
        Post<List<PrizeQuizBroadcastModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.PrizeQuizBroadcast, data);
    public static Promise<List<PrizeQuizRankInfoModel>?> PrizeQuizRankList(PrizeQuizSeasonParamModel? data) =>
        Post<List<PrizeQuizRankInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.PrizeQuizRankList, data);
    public static Promise<PrizeQuizRankAccountModel?> PrizeQuizRankAccountInfo(PrizeQuizSeasonParamModel? data) =>
        Post<PrizeQuizRankAccountModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.PrizeQuizRankAccountInfo, data);
    public static Promise<List<PrizeQuizRankInfoModel>?> PrizeQuizFriendRankList(PrizeQuizSeasonParamModel? data) =>
        Post<List<PrizeQuizRankInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.PrizeQuizFriendRankList, data);
    public static Promise<PrizeQuizLastResultModel?> PrizeQuizLastResult(PrizeQuizSeasonParamModel? data) =>
        Post<PrizeQuizLastResultModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.PrizeQuizLastResult, data);
    public static Promise<PrizeWheelActivityConfigModel?> PrizeWheelActivityConfig() =>
        Get<PrizeWheelActivityConfigModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.PrizeWheelActivityConfig);
    public static Promise<PrizeWheelRewardConfigModel?> PrizeWheelRewardConfig() =>
        Get<PrizeWheelRewardConfigModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.PrizeWheelRewardConfig);
    public static Promise<AccountPrizeWheelModel?> AccountPrizeWheel(PrizeWheelSeasonParamModel? data) =>
        Post<AccountPrizeWheelModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountPrizeWheel, data);
    public static Promise<PrizeWheelRewardModel?> AccountPrizeWheelDraw(PrizeWheelDrawParamModel? data) =>
        Post<PrizeWheelRewardModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountPrizeWheelDraw, data);
    public static Promise<PrizeWheelFiveDrawModel?> AccountPrizeWheelFiveDraw(PrizeWheelFiveDrawParamModel? data) =>
        Post<PrizeWheelFiveDrawModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountPrizeWheelFiveDraw, data);
    public static Promise<PrizeWheelPrizePoolModel?> PrizeWheelPrizePool(PrizeWheelSeasonParamModel? data) =>
        Post<PrizeWheelPrizePoolModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.PrizeWheelPrizePool, data);
    public static Promise<List<PrizeWheelBroadcastModel>?> PrizeWheelBroadcast(PrizeWheelSeasonParamModel? data) =>
        Post<List<PrizeWheelBroadcastModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.PrizeWheelBroadcast, data);
    public static Promise<List<PrizeWheelRankInfoModel>?> GetPrizeWheelRankList(PrizeWheelSeasonParamModel? data) =>
        Post<List<PrizeWheelRankInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GetPrizeWheelRankList, data);
    public static Promise<PrizeWheelRankAccountModel?> PrizeWheelRankAccountInfo(PrizeWheelSeasonParamModel? data) =>
        Post<PrizeWheelRankAccountModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.PrizeWheelRankAccountInfo, data);
    public static Promise<PrizeWheelSkinCardModel?> AccountPrizeWheelSkinCard(PrizeWheelSeasonParamModel? data) =>
        Post<PrizeWheelSkinCardModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountPrizeWheelSkinCard, data);
    public static Promise<PrizeWheelExchangeSkinModel?> AccountPrizeWheelExchangeSkin(PrizeWheelExchangeSkinParamModel? data) =>
        Post<PrizeWheelExchangeSkinModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountPrizeWheelExchangeSkin, data);
    public static Promise<List<RichInfoModel>?> GetRichList() =>
        Post<List<RichInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GetRichList);
    public static Promise<List<LegendInfoModel>?> GetLegendList() =>
        Post<List<LegendInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GetLegendList);
    public static Promise<List<RankChartOrderConfigResultModel>?> GetRankChartOrderConfig() =>
        Post<List<RankChartOrderConfigResultModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GetRankChartOrderConfig);
    public static Promise<List<RankChartOrderConfigResultModel>?> GetRankChartOrderConfigNew(RankChartOrderParamModel? data) =>
        Post<List<RankChartOrderConfigResultModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GetRankChartOrderConfigNew, data);
    public static Promise<List<RankChartResultModel>?> GetRankChartModels(RankChartOrderParamModel? data) =>
        Post<List<RankChartResultModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GetRankChartModels, data);
    public static Promise<ActivitySeasonInfoModel?> GetActivitySeasonInfo() =>
        Post<ActivitySeasonInfoModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GetActivitySeasonInfo);
    public static Promise<ActivitySeasonRankModel?> GetActivitySeasonRank() =>
        Post<ActivitySeasonRankModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GetActivitySeasonRank);
    public static Promise<ActivitySeasonRankInfoModel?> ActivitySeasonRankAccountInfo() =>
        Post<ActivitySeasonRankInfoModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.ActivitySeasonRankAccountInfo);
    public static Promise<ActivitySeasonRewardResultModel?> ActivitySeasonRewardReceived() =>
        Post<ActivitySeasonRewardResultModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.ActivitySeasonRewardReceived);
    public static Promise<List<RankChartResultModel>?> GetTravelFunRankModels(RankChartOrderParamModel? data) =>
        Post<List<RankChartResultModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GetTravelFunRankModels, data);
    public static Promise<TravelFunGlobalRankInfoModel?> GetTravelFunGlobalRank() =>
        Post<TravelFunGlobalRankInfoModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GetTravelFunGlobalRank);
    public static Promise<List<TravelFunRankInfoModel>?> GetTravelFunFriendRank() =>
        Post<List<TravelFunRankInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GetTravelFunFriendRank);
    public static Promise<TravelFunRankInfoModel?> GetTravelFunRankAccountInfo() =>
        Post<TravelFunRankInfoModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GetTravelFunRankAccountInfo);
    public static Promise<MiniBetGameShowRankListModel?> GetMiniBetGameShowRankList() =>
        Post<MiniBetGameShowRankListModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GetMiniBetGameShowRankList);
    public static Promise<RecruitNewAccountShowInfoModel?> AccountRecruitNewShowInfo(RecruitNewShowParamModel? data) =>
        Post<RecruitNewAccountShowInfoModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountRecruitNewShowInfo, data);
    public static Promise<RecruitNewAccountInfoModel?> AccountRecruitNewInfo(RecruitNewParamModel? data) =>
        Post<RecruitNewAccountInfoModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountRecruitNewInfo, data);
    public static Promise<List<RecruitNewTaskRecordModel>?> AccountTaskRecord(RecruitNewParamModel? data) =>
        Post<List<RecruitNewTaskRecordModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountTaskRecord, data);
    public static Promise<bool> AccountRecruitNewShowTaskIsOk(RecruitNewTipParamModel? data) =>
        Post<bool>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountRecruitNewShowTaskIsOk, data);
    public static Promise<bool> RecruitNewLinkAccount(RecruitNewLinkParamModel? data) =>
        Post<bool>(HttpHead.ActivityUrl, VornaSwaggerProtocal.RecruitNewLinkAccount, data);
    public static Promise<RecruitNewMoreRewardModel?> RecruitNewMoreReward(RecruitNewParamModel? data) =>
        Post<RecruitNewMoreRewardModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.RecruitNewMoreReward, data);
    public static Promise<bool> WriteInvitationCode(RecruitNewLinkParamModel? data) =>
        Post<bool>(HttpHead.ActivityUrl, VornaSwaggerProtocal.WriteInvitationCode, data);
    public static Promise<List<RecruitNewRewardModel>?> RewardList(RecruitNewParamModel? data) =>
        Post<List<RecruitNewRewardModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.RewardList, data);
    public static Promise<bool> ChooseTaskReward(RecruitNewChooseRewardParamModel? data) =>
        Post<bool>(HttpHead.ActivityUrl, VornaSwaggerProtocal.ChooseTaskReward, data);
    public static Promise<List<RecruitNewMarqueeModel>?> GetAwardInformations(RecruitNewParamModel? data) =>
        Post<List<RecruitNewMarqueeModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GetAwardInformations, data);
    public static Promise<EmailAndCurrencyType?> GetEmailAndCurrencyType(RecruitNewParamModel? data) =>
        Post<EmailAndCurrencyType?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GetEmailAndCurrencyType, data);
    public static Promise<bool> UpdateCurrencyType(UpdateCurrencyTypeModel? data) =>
        Post<bool>(HttpHead.ActivityUrl, VornaSwaggerProtocal.UpdateCurrencyType, data);
    public static Promise<List<AccountCoinGiftPackModel>?> AccountCoinGiftPack(CoinGiftPackParamModel? data) =>
        Post<List<AccountCoinGiftPackModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountCoinGiftPack, data);
    public static Promise<AccountLinkGiftPackListModel?> AccountLinkGiftPackModels(LinkGiftPackParamModel? data) =>
        Post<AccountLinkGiftPackListModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountLinkGiftPackModels, data);
    public static Promise<List<AccountShopGiftPackModel>?> AccountShopGiftPackModels(ShopGiftPackParamModel? data) =>
        Post<List<AccountShopGiftPackModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountShopGiftPackModels, data);
    public static Promise<AccountShopGiftPackRewardModel?> AccountShopDailydraw(ShopDailydrawParamModel? data) =>
        Post<AccountShopGiftPackRewardModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountShopDailydraw, data);
    public static Promise<AccountShopGiftPackRewardModel?> AccountShopGiftPackReceived(ShopGiftPackReceivedParamModel? data) =>
        Post<AccountShopGiftPackRewardModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountShopGiftPackReceived, data);
    public static Promise<List<AccountSigninGiftPackModel>?> AccountSigninGiftPackModels(SigninGiftPackParamModel? data) =>
        Post<List<AccountSigninGiftPackModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountSigninGiftPackModels, data);
    public static Promise<List<AccountShopActivityModel>?> AccountShopActivityModels(AccountShopActivityParamModel? data) =>
        Post<List<AccountShopActivityModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountShopActivityModels, data);
    public static Promise<AccountSigninGiftPackRewardModel?> AccountSigninGiftPackReceived(SigninGiftPackReceivedParamModel? data) =>
        Post<AccountSigninGiftPackRewardModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountSigninGiftPackReceived, data);
    public static Promise<int> AccountSignInType() =>
        Post<int>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountSignInType);
    public static Promise<bool> IsShowSignInModule() =>
        Post<bool>(HttpHead.ActivityUrl, VornaSwaggerProtocal.IsShowSignInModule);
    public static Promise<List<AccountDaySignInInfoModel>?> AccountSignInTimeInfo() =>
        Post<List<AccountDaySignInInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountSignInTimeInfo);
    public static Promise<SignInfoModel?> SignInRecordAdd(SignV2ParamModel? data) =>
        Post<SignInfoModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.SignInRecordAdd, data);
    public static Promise<List<TreasureInfoModel>?> AccumulateSignInRecordAdd(AccumulateSignParamModel? data) =>
        Post<List<TreasureInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccumulateSignInRecordAdd, data);
    public static Promise<bool> IsShowSignInModuleV2(SignInTimeInfoParamModel? data) =>
        Post<bool>(HttpHead.ActivityUrl, VornaSwaggerProtocal.IsShowSignInModuleV2, data);
    public static Promise<AccountSignInInfoModel?> AccountSignInTimeInfoV2(SignInTimeInfoParamModel? data) =>
        Post<AccountSignInInfoModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountSignInTimeInfoV2, data);
    public static Promise<List<SkinInfoModel>?> SkinInfoModels() =>
        Get<List<SkinInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.SkinInfoModels);
    public static Promise<SkinVersionInfoModel?> SkinVersionInfo() =>
        Get<SkinVersionInfoModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.SkinVersionInfo);
    public static Promise<SkinSubscribeConfigModel?> SkinSubscribeConfigs() =>
        Get<SkinSubscribeConfigModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.SkinSubscribeConfigs);
    public static Promise<FragmentComposeInfoModel?> FragmentComposeConfig() =>
        Get<FragmentComposeInfoModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.FragmentComposeConfig);
    public static Promise<List<FragmentComposeRewardModel>?> SkinFragmentComposed(FragmentComposeParamModel? data) =>
        Post<List<FragmentComposeRewardModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.SkinFragmentComposed, data);
    public static Promise<FragmentComposeInfoV2Model?> FragmentComposeConfigV2() =>
        Get<FragmentComposeInfoV2Model?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.FragmentComposeConfigV2);
    public static Promise<List<SkinChestModel>?> SkinChestModels() =>
        Post<List<SkinChestModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.SkinChestModels);
    public static Promise<bool> AddSkinChest(AddSkinChestParamModel? data) =>
        Post<bool>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AddSkinChest, data);
    public static Promise<SkinChestModel?> SkinChestStartTiming(SkinChestStartTimingParamModel? data) =>
        Post<SkinChestModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.SkinChestStartTiming, data);
    public static Promise<List<TreasureInfoModel>?> SkinChestOpened(SkinChestOpenedParamModel? data) =>
        Post<List<TreasureInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.SkinChestOpened, data);
    public static Promise<AccountSkinChestSlotModel?> SkinChestSlot() =>
        Post<AccountSkinChestSlotModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.SkinChestSlot);
    public static Promise<SkinChestWeeklyModel?> SkinChestWeekly() =>
        Post<SkinChestWeeklyModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.SkinChestWeekly);
    public static Promise<List<TreasureInfoModel>?> SkinChestWeeklyRewardOpened(SkinChestWeeklyRewardParamModel? data) =>
        Post<List<TreasureInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.SkinChestWeeklyRewardOpened, data);
    public static Promise<SkinChestModel?> SkinChestQueueUp(SkinChestQueueUpParamModel? data) =>
        Post<SkinChestModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.SkinChestQueueUp, data);
    public static Promise<TreasureInfoModel?> SkinChestRewardRaise(SkinChestRewardRaiseParamModel? data) =>
        Post<TreasureInfoModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.SkinChestRewardRaise, data);
    public static Promise<AccountAdChestSpeedModel?> AccountAdChestSpeed() =>
        Post<AccountAdChestSpeedModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountAdChestSpeed);
    public static Promise<AccountAdChestSpeedModel?> AddAdChestSpeed(AddAdChestSpeedParamModel? data) =>
        Post<AccountAdChestSpeedModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AddAdChestSpeed, data);
    public static Promise<bool> AddSkinChestSpeed(AccountSkinChestParamModel? data) =>
        Post<bool>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AddSkinChestSpeed, data);
    public static Promise<List<SkinChestGoldCoinModel>?> GetSkinChestWeightConfig(SkinChestWeightParamModel? data) =>
        Post<List<SkinChestGoldCoinModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GetSkinChestWeightConfig, data);
    public static Promise<NewAccountSkinChestModel?> GetNewAccountSkinChestInfo() =>
        Post<NewAccountSkinChestModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GetNewAccountSkinChestInfo);
    public static Promise<List<GoldCoinSkinChestModel>?> GoldCoinSkinChestModels() =>
        Get<List<GoldCoinSkinChestModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.GoldCoinSkinChestModels);
    public static Promise<List<GoldCoinSkinChestModel>?> VipGoldCoinSkinChestModels() =>
        Get<List<GoldCoinSkinChestModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.VipGoldCoinSkinChestModels);
    public static Promise<SkinChestWeeklyNewModel?> SkinChestWeeklyV2() =>
        Post<SkinChestWeeklyNewModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.SkinChestWeeklyV2);
    public static Promise<List<TreasureInfoModel>?> SkinChestWeeklyRewardReceivedV2(SkinChestWeeklyRewardReceivedParamModel? data) =>
        Post<List<TreasureInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.SkinChestWeeklyRewardReceivedV2, data);
    public static Promise<SkinChestResultModel?> SkinChestModelsV2() =>
        Post<SkinChestResultModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.SkinChestModelsV2);
    public static Promise<SkinSubscribeConfigModel?> VipSubscribeConfigs() =>
        Get<SkinSubscribeConfigModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.VipSubscribeConfigs);
    public static Promise<AccountVipModel?> AccountVipInfo() =>
        Post<AccountVipModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountVipInfo);
    public static Promise<List<TreasureInfoModel>?> AccountVipReceiveReward(VipRewardReceivedParamModel? data) =>
        Post<List<TreasureInfoModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.AccountVipReceiveReward, data);
    public static Promise<AccountVipModel?> VipRenewal(VipRenewalParamModel? data) =>
        Post<AccountVipModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.VipRenewal, data);
    public static Promise<SkinSubscribeConfigModel?> VipAdvanceSubscribeConfigs() =>
        Get<SkinSubscribeConfigModel?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.VipAdvanceSubscribeConfigs);
    public static Promise<List<VipSubscriptionConfigModel>?> VipSubscriptionConfigs() =>
        Get<List<VipSubscriptionConfigModel>?>(HttpHead.ActivityUrl, VornaSwaggerProtocal.VipSubscriptionConfigs);

    static Promise<T> Get<T>(string host, string path) =>
        VornaSwaggerClient.CreatePromise<object, T>(null, host, path, RequestType.Get);

    static Promise<T> Post<T>(string host, string path, object? data = null) =>
        VornaSwaggerClient.CreatePromise<object, T>(data, host, path, RequestType.Post);
}
