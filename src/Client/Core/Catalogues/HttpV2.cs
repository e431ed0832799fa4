using VornaSwagger;

namespace Vorna;

/// <summary>Whole paths of web services, by the names that requests from before the contract use. Those that are not constant are changed to test failures.</summary>
public static class HttpV2
{
    public const string FeedbackMsgListByDeviceId = VornaSwaggerProtocal.FeedbackMsgListByDeviceId;
    public const string FeedbackMsgHasNewByDeviceId = VornaSwaggerProtocal.FeedbackMsgHasNewByDeviceId;
    public const string GetFileUploadInfo = VornaSwaggerProtocal.GetFileUploadInfo;
    public const string PushDevIdAdd = VornaSwaggerProtocal.PushDevIdAdd;
    public const string GameModeRecommendModels = VornaSwaggerProtocal.GameModeRecommendModels;
    public const string GetGameListAndroid = VornaSwaggerProtocal.GetGameListAndroid;
    public const string GetGameList = VornaSwaggerProtocal.GetGameList;
    public const string CrashSwitch = VornaSwaggerProtocal.CrashSwitch;
    public const string ClientSwitch = VornaSwaggerProtocal.ClientSwitch;

    public const string AccountRelateMobileAndJudgment = VornaSwaggerProtocal.AccountRelateMobileAndJudgment;
    public const string SmsCodeJudgment = VornaSwaggerProtocal.SmsCodeJudgment;
    public const string MobileRegisterBySmsCode = VornaSwaggerProtocal.MobileRegisterBySmsCode;
    public const string VisitorBindMobileAndJudgment = VornaSwaggerProtocal.VisitorBindMobileAndJudgment;
    public const string MobileIsRegister = VornaSwaggerProtocal.MobileIsRegister;
    public const string SetPwdBySmsCode = VornaSwaggerProtocal.SetPwdBySmsCode;
    public const string FacebookFriendsSynchronousByDelete = VornaSwaggerProtocal.FacebookFriendsSynchronousByDelete;
    public const string RefreshFacebookAvatar = VornaSwaggerProtocal.RefreshFacebookAvatar;
    public const string RefreshAccountToken = VornaSwaggerProtocal.RefreshAccountToken;
    public const string GetGatewayModels = VornaSwaggerProtocal.GetGatewayModels;

    public const string GeeTestJudgeCode = VornaSwaggerProtocal.GeeTestJudAddV2;
    public const string SMSJudgeCode = VornaSwaggerProtocal.SmsCodeJudAddV2;

    public const string VipDayReward = "/VornaGame/VipDayReward/AccountVipInfo";

    public const string VipProduct = "/VornaGame/Order/VipProduct";
    public const string VipOrderAdd = "/VornaGame/Order/VipOrderAdd";
    public const string IOSVipValidate = "/VornaGame/Order/IosVipOrderJudgment";
    public const string IOSVipRenewValidate = "/VornaGame/Order/IosVipRenewJudgment";
    public const string GoogleVipValidate = "/VornaGame/Order/GoogleVipPayJudgmentByNewPlate";
    public static string GoogleValidate = VornaSwaggerProtocal.GooglePayValidate;
    public static string IosPayJudgement = VornaSwaggerProtocal.IosPayJudgment;
    public static string HuaWeiPayValidate = VornaSwaggerProtocal.HuaWeiPayValidate;
    public static string GooglePaySubscriptionValidate = VornaSwaggerProtocal.GooglePaySubscriptionValidate;
    public static string IosPaySubscriptionJudgment = VornaSwaggerProtocal.IosPaySubscriptionJudgment;
    public static string HuaWeiPaySubscriptionValidate = VornaSwaggerProtocal.HuaWeiPaySubscriptionValidate;

    public const string DayRewardAdd = VornaSwaggerProtocal.DayRewardAdd;
    public const string DayRewardReceivedLastTime = VornaSwaggerProtocal.DayRewardReceivedLastTime;
    public const string DayRewardRaise = VornaSwaggerProtocal.DayRewardRaise;

    public const string SkinChestModels = VornaSwaggerProtocal.SkinChestModels;
    public const string AddSkinChest = VornaSwaggerProtocal.AddSkinChest;
    public const string SkinChestStartTiming = VornaSwaggerProtocal.SkinChestStartTiming;
    public const string SkinChestQueueUp = VornaSwaggerProtocal.SkinChestQueueUp;
    public const string SkinChestSlot = VornaSwaggerProtocal.SkinChestSlot;
    public const string SkinChestWeekly = VornaSwaggerProtocal.SkinChestWeekly;
    public const string SkinChestWeeklyRewardOpened = VornaSwaggerProtocal.SkinChestWeeklyRewardOpened;
    public const string SkinChestRewardRaise = VornaSwaggerProtocal.SkinChestRewardRaise;
    public static string SkinChestOpened = VornaSwaggerProtocal.SkinChestOpened;

    public const string ExperienceAdd = VornaSwaggerProtocal.ExperienceAdd;

    public const string GuideStatistic = "/VornaGame/Statistics/GuideStatistic";
    public const string LoggerWrite = "/VornaGame/Statistics/LoggerWrite";
    public const string ExposureStatistic = "/VornaGame/Statistics/ExposureStatistic";
    public const string ShareStatistic = "/VornaGame/Statistics/ShareStatistic";
    public const string MatchEnterStatistic = "/VornaGame/Statistics/MatchEnterStatistic";
    public const string ClientEventStatistic = "/VornaGame/Statistics/ClientEventStatistic";
    public const string ClientStatisticAdd = "/VornaGame/Statistics/ClientStatisticAdd";
    public const string ClientNoLoginStatisticAdd = "/VornaGame/Statistics/ClientNoLoginStatisticAdd";
    public const string GameWatchStatistic = "/VornaGame/Statistics/GameWatchStatistic";
    public const string ClickStatistic = "/VornaGame/Statistics/ClickStatistic";
    public const string LoginStatistic = "/VornaGame/Statistics/LoginStatistic";
    public const string DeviceStatistic = "/VornaGame/Statistics/DeviceStatistic";
    public static string ReceiptRecordAdd = "/VornaGame/Statistics/ReceiptRecordAdd";

    public const string MeshNetworkDownloadSpeed = "/VornaGame/MeshSpeed/MeshNetworkDownloadSpeed";
    public const string MeshNetworkUploadSpeed = "/VornaGame/MeshSpeed/MeshNetworkUploadSpeed";

    public const string VipSubscriptionConfigs = VornaSwaggerProtocal.VipSubscriptionConfigs;
    public const string StoreAccountVipInfo = VornaSwaggerProtocal.AccountVipInfo;
    public const string AccountVipReceiveReward = VornaSwaggerProtocal.AccountVipReceiveReward;

    public const string ShareConfigModels = VornaSwaggerProtocal.ShareConfigModels;
    public const string SkinMallActivityModels = VornaSwaggerProtocal.SkinMallActivityModels;
    public const string AccountRechargeActivity = VornaSwaggerProtocal.AccountRechargeActivity;
    public const string RechargeActivityDraw = VornaSwaggerProtocal.RechargeActivityDraw;

    public const string GiftPack = VornaSwaggerProtocal.GiftPackModels;
    public const string GiftPackReceived = VornaSwaggerProtocal.GiftPackReceived;
    public const string SkinGiftPack = VornaSwaggerProtocal.SkinGiftPackConfig;
    public const string AccountSkinGiftPack = VornaSwaggerProtocal.AccountSkinGiftPack;
    public const string SkinGiftPackReceived = VornaSwaggerProtocal.SkinGiftPackReceived;
    public const string ChatRoomRechargeGiftBag = VornaSwaggerProtocal.AccountChatRoomGiftPack;

    public const string BingoNoiveReward = VornaSwaggerProtocal.BingoNoviceReward;

    public const string AccountPrizeQuizModel = VornaSwaggerProtocal.AccountPrizeQuiz;
    public const string PrizeQuizWager = VornaSwaggerProtocal.PrizeQuizWager;
    public const string PrizeQuizDrawResultModel = VornaSwaggerProtocal.PrizeQuizDrawResult;
    public const string PrizeQuizPrizePoolModel = VornaSwaggerProtocal.PrizeQuizPrizePool;
    public const string PrizeQuizBroadcastModel = VornaSwaggerProtocal.PrizeQuizBroadcast;
    public const string PrizeQuizRankList = VornaSwaggerProtocal.PrizeQuizRankList;
    public const string PrizeQuizRankAccountInfo = VornaSwaggerProtocal.PrizeQuizRankAccountInfo;
    public const string PrizeQuizFriendRankList = VornaSwaggerProtocal.PrizeQuizFriendRankList;
}
