namespace Vorna;

/// <summary>Whole paths of web services. Those that are not constant are changed to test failures.</summary>
public static class HttpV2
{
    public const string FeedbackMsgListByDeviceId = "/VornaGame/SundryInfo/FeedbackMsgListByDeviceId";
    public const string FeedbackMsgHasNewByDeviceId = "/VornaGame/SundryInfo/FeedbackMsgHasNewByDeviceId";
    public const string GetFileUploadInfo = "/VornaGame/SundryInfo/GetFileUploadInfo";
    public const string PushDevIdAdd = "/VornaGame/SundryInfo/PushDevIdAdd";
    public const string GameModeRecommendModels = "/VornaGame/SundryInfo/GameModeRecommendModels";
    public const string GetGameListAndroid = "/VornaGame/SundryInfo/GetGameListAndroid";
    public const string GetGameList = "/VornaGame/SundryInfo/GetGameList";
    public const string CrashSwitch = "/VornaGame/SundryInfo/CrashSwitch";
    public const string ClientSwitch = "/VornaGame/SundryInfo/ClientSwitch";

    public const string AccountRelateMobileAndJudgment = "/VornaGame/AccountRelation/AccountRelateMobileAndJudgment";
    public const string SmsCodeJudgment = "/VornaGame/AccountRelation/SmsCodeJudgment";
    public const string MobileRegisterBySmsCode = "/VornaGame/AccountRelation/MobileRegisterBySmsCode";
    public const string VisitorBindMobileAndJudgment = "/VornaGame/AccountRelation/VisitorBindMobileAndJudgment";
    public const string MobileIsRegister = "/VornaGame/AccountRelation/MobileIsRegister";
    public const string SetPwdBySmsCode = "/VornaGame/AccountRelation/SetPwdBySmsCode";
    public const string FacebookFriendsSynchronousByDelete = "/VornaGame/AccountRelation/FacebookFriendsSynchronousByDelete";
    public const string RefreshFacebookAvatar = "/VornaGame/AccountRelation/RefreshFacebookAvatar";
    public const string RefreshAccountToken = "/VornaGame/AccountRelation/RefreshAccountToken";
    public const string GetGatewayModels = "/VornaGame/AccountRelation/GetGatewayModels";

    public const string GeeTestJudgeCode = "/VornaGame/V2/AccountRelation/GeeTestJudAdd";
    public const string SMSJudgeCode = "/VornaGame/V2/AccountRelation/SmsCodeJudAdd";

    public const string VipDayReward = "/VornaGame/VipDayReward/AccountVipInfo";

    public const string VipProduct = "/VornaGame/Order/VipProduct";
    public const string VipOrderAdd = "/VornaGame/Order/VipOrderAdd";
    public const string IOSVipValidate = "/VornaGame/Order/IosVipOrderJudgment";
    public const string IOSVipRenewValidate = "/VornaGame/Order/IosVipRenewJudgment";
    public const string GoogleVipValidate = "/VornaGame/Order/GoogleVipPayJudgmentByNewPlate";
    public static string GoogleValidate = "/VornaGame/Order/GooglePayValidate";
    public static string IosPayJudgement = "/VornaGame/Order/IosPayJudgment";
    public static string HuaWeiPayValidate = "/VornaGame/Order/HuaWeiPayValidate";
    public static string GooglePaySubscriptionValidate = "/VornaGame/Order/GooglePaySubscriptionValidate";
    public static string IosPaySubscriptionJudgment = "/VornaGame/Order/IosPaySubscriptionJudgment";
    public static string HuaWeiPaySubscriptionValidate = "/VornaGame/Order/HuaWeiPaySubscriptionValidate";

    public const string DayRewardAdd = "/VornaGame/OnLineActivity/DayRewardAdd";
    public const string DayRewardReceivedLastTime = "/VornaGame/OnLineActivity/DayRewardReceivedLastTime";
    public const string DayRewardRaise = "/VornaGame/OnLineActivity/DayRewardRaise";

    public const string SkinChestModels = "/VornaGame/SkinChest/SkinChestModels";
    public const string AddSkinChest = "/VornaGame/SkinChest/AddSkinChest";
    public const string SkinChestStartTiming = "/VornaGame/SkinChest/SkinChestStartTiming";
    public const string SkinChestQueueUp = "/VornaGame/SkinChest/SkinChestQueueUp";
    public const string SkinChestSlot = "/VornaGame/SkinChest/SkinChestSlot";
    public const string SkinChestWeekly = "/VornaGame/SkinChest/SkinChestWeekly";
    public const string SkinChestWeeklyRewardOpened = "/VornaGame/SkinChest/SkinChestWeeklyRewardOpened";
    public const string SkinChestRewardRaise = "/VornaGame/SkinChest/SkinChestRewardRaise";
    public static string SkinChestOpened = "/VornaGame/SkinChest/SkinChestOpened";

    public const string ExperienceAdd = "/VornaGame/ExperienceAdd/ExperienceAdd";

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

    public const string VipSubscriptionConfigs = "/VornaGame/Vip/VipSubscriptionConfigs";
    public const string StoreAccountVipInfo = "/VornaGame/Vip/AccountVipInfo";
    public const string AccountVipReceiveReward = "/VornaGame/Vip/AccountVipReceiveReward";

    public const string ShareConfigModels = "/VornaGame/Activity/ShareConfigModels";
    public const string SkinMallActivityModels = "/VornaGame/Activity/SkinMallActivityModels";
    public const string AccountRechargeActivity = "/VornaGame/Activity/AccountRechargeActivity";
    public const string RechargeActivityDraw = "/VornaGame/Activity/RechargeActivityDraw";

    public const string GiftPack = "/VornaGame/GiftPack/GiftPackModels";
    public const string GiftPackReceived = "/VornaGame/GiftPack/GiftPackReceived";
    public const string SkinGiftPack = "/VornaGame/GiftPack/SkinGiftPackConfig";
    public const string AccountSkinGiftPack = "/VornaGame/GiftPack/AccountSkinGiftPack";
    public const string SkinGiftPackReceived = "/VornaGame/GiftPack/SkinGiftPackReceived";
    public const string ChatRoomRechargeGiftBag = "/VornaGame/GiftPack/AccountChatRoomGiftPack";

    public const string BingoNoiveReward = "/VornaGame/BingoGame/BingoNoviceReward";

    public const string AccountPrizeQuizModel = "/VornaGame/PrizeQuiz/AccountPrizeQuiz";
    public const string PrizeQuizWager = "/VornaGame/PrizeQuiz/PrizeQuizWager";
    public const string PrizeQuizDrawResultModel = "/VornaGame/PrizeQuiz/PrizeQuizDrawResult";
    public const string PrizeQuizPrizePoolModel = "/VornaGame/PrizeQuiz/PrizeQuizPrizePool";
    public const string PrizeQuizBroadcastModel = "/VornaGame/PrizeQuiz/PrizeQuizBroadcast";
    public const string PrizeQuizRankList = "/VornaGame/PrizeQuiz/PrizeQuizRankList";
    public const string PrizeQuizRankAccountInfo = "/VornaGame/PrizeQuiz/PrizeQuizRankAccountInfo";
    public const string PrizeQuizFriendRankList = "/VornaGame/PrizeQuiz/PrizeQuizFriendRankList";
}
