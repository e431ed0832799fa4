using ChatRoom;
using GameHall;
using PelmarStore;
using TravelFunGame;
using VornaSwagger;
using Web;
using Xclient;

namespace Vorna;

/// <summary>The catalogue: one record for each window. They are built once and never replaced. What a window is to the others says its <see cref="UIKind"/>.</summary>
public static class UIDataMgr
{
    public static readonly UIData<Action?> UIStart = new(nameof(UIStart), "Blueprints/UI/Start/UIStart");
    public static readonly UIData<AgreementType> UIAgreement = new(nameof(UIAgreement), "Blueprints/UI/Start/UIAgreement");
    public static readonly UIData<(bool isBind, Action? action, LoginPanelType type)?> UILogin = new(nameof(UILogin), "Blueprints/UI/Start/UILogin");
    public static readonly UIData<bool> UICountry = new(nameof(UICountry), "Blueprints/UI/Start/UICountry");
    public static readonly UIData UILoginFeedBack = new("UINewLoginFeedback", "Blueprints/UI/Start/UINewLoginFeedback");
    public static readonly UIData UIAgreementAuto = new(nameof(UIAgreementAuto), "Blueprints/UI/Start/UIAgreementAuto");

    public static readonly UIData<MainType?> UIMain = new(nameof(UIMain), "Blueprints/UI/Plaza/UIMain");
    public static readonly UIData<MainType?> UINavBar = new(nameof(UINavBar), "Blueprints/UI/Plaza/UINavBar");
    public static readonly UIData<PlayerShowInfo?> UIInviteGame = new(nameof(UIInviteGame), "Blueprints/UI/Plaza/UIInviteGame");
    public static readonly UIData<ReconnectData> UILoading = new(nameof(UILoading), "Blueprints/UI/Plaza/UILoading", "", true);
    public static readonly UIData UITopestCollider = new(nameof(UITopestCollider), "Blueprints/UI/Plaza/UITopestCollider");
    public static readonly UIData UISetting = new(nameof(UISetting), "Blueprints/UI/Plaza/UISetting");
    public static readonly UIData UIMail = new(nameof(UIMail), "Blueprints/UI/Plaza/UIMail") { Kind = UIKind.ForPages };
    public static readonly UIData<GameMailModel> UIMailDetail = new(nameof(UIMailDetail), "Blueprints/UI/Plaza/UIMailDetail");
    public static readonly UIData UIChest = new(nameof(UIChest), "Blueprints/UI/Plaza/UIChest") { Kind = UIKind.ForPages };
    public static readonly UIData<int> UIRaise = new(nameof(UIRaise), "Blueprints/UI/Plaza/UIRaise");
    public static readonly UIData UILanguage = new(nameof(UILanguage), "Blueprints/UI/Plaza/UILanguage");
    public static readonly UIData<SelectLudoData?> UISelectLudoPublic = new(nameof(UISelectLudoPublic), "Blueprints/UI/Plaza/UISelectLudoPublic") { Kind = UIKind.WayToTable };
    public static readonly UIData<SelectLudoData?> UISelectGank = new(nameof(UISelectGank), "Blueprints/UI/Plaza/UISelectGank") { Kind = UIKind.WayToTable };
    public static readonly UIData UIFaq = new(nameof(UIFaq), "Blueprints/UI/Plaza/UIFaq");
    public static readonly UIData<AccountAdGoldPopupModel?> UICoinRewardAd = new(nameof(UICoinRewardAd), "Blueprints/UI/Plaza/UICoinRewardAd");
    public static readonly UIData UIDailyBonus_7 = new(nameof(UIDailyBonus_7), "Blueprints/UI/Plaza/UIDailyBonus_7") { Kind = UIKind.ForPages };
    public static readonly UIData UIDailyBonus_14 = new(nameof(UIDailyBonus_14), "Blueprints/UI/Plaza/UIDailyBonus_14") { Kind = UIKind.ForPages };
    public static readonly UIData UIDailyBonus_30 = new(nameof(UIDailyBonus_30), "Blueprints/UI/Plaza/UIDailyBonus_30") { Kind = UIKind.ForPages };
    public static readonly UIData UIDailyTask = new(nameof(UIDailyTask), "Blueprints/UI/Plaza/UIDailyTask") { Kind = UIKind.ForPages };
    public static readonly UIData UIFeedBack = new(nameof(UIFeedBack), "Blueprints/UI/Plaza/UIFeedBack");
    public static readonly UIData UINameEdit = new(nameof(UINameEdit), "Blueprints/UI/Plaza/UINameEdit");
    public static readonly UIData UISexEdit = new(nameof(UISexEdit), "Blueprints/UI/Plaza/UISexEdit");
    public static readonly UIData UISignatureEdit = new(nameof(UISignatureEdit), "Blueprints/UI/Plaza/UISignatureEdit");
    public static readonly UIData UICountryEdit = new(nameof(UICountryEdit), "Blueprints/UI/Plaza/UICountryEdit");
    public static readonly UIData UIConstellationEdit = new(nameof(UIConstellationEdit), "Blueprints/UI/Plaza/UIConstellationEdit");
    public static readonly UIData UILike = new(nameof(UILike), "Blueprints/UI/Plaza/UILike");
    public static readonly UIData<AddFriendData> UIAddFriend = new(nameof(UIAddFriend), "Blueprints/UI/Plaza/UIAddFriend");
    public static readonly UIData<UIGetData> UIGet = new(nameof(UIGet), "Blueprints/UI/Plaza/UIGet", nameof(UIChatRoom), false);
    public static readonly UIData<UIGetObjectData> UIGetObject = new(nameof(UIGetObject), "Blueprints/UI/Plaza/UIGetObject", nameof(UIChatRoom), false);
    public static readonly UIData<UIGetObjectData> UIGetObjectOneByOne = new(nameof(UIGetObjectOneByOne), "Blueprints/UI/Plaza/UIGetObjectOneByOne", nameof(UIChatRoom), false);
    public static readonly UIData<int?> UIUpdate = new(nameof(UIUpdate), "Blueprints/UI/Plaza/UIUpdate");
    public static readonly UIData<ReconnectData> UIReconnect = new(nameof(UIReconnect), "Blueprints/UI/Plaza/UIReconnect", "", true);
    public static readonly UIData<string?> UIFaceBookLogin = new(nameof(UIFaceBookLogin), "Blueprints/UI/Plaza/UIFaceBookLogin");
    public static readonly UIData UIForceUpdate = new(nameof(UIForceUpdate), "Blueprints/UI/Plaza/UIForceUpdate");
    public static readonly UIData UISearchRoom = new(nameof(UISearchRoom), "Blueprints/UI/Plaza/UISearchRoom");
    public static readonly UIData UILeague = new(nameof(UILeague), "Blueprints/UI/Plaza/UILeague");
    public static readonly UIData UIThemeStore = new(nameof(UIThemeStore), "Blueprints/UI/Plaza/UIThemeStore");
    public static readonly UIData UIDivision = new(nameof(UIDivision), "Blueprints/UI/Plaza/UIDivision");
    public static readonly UIData UILeagueRule = new(nameof(UILeagueRule), "Blueprints/UI/Plaza/UILeagueRule");
    public static readonly UIData UILevelReward = new(nameof(UILevelReward), "Blueprints/UI/Plaza/UILevelReward") { Kind = UIKind.ForPages };
    public static readonly UIData<LeagueChange> UIRankUp = new(nameof(UIRankUp), "Blueprints/UI/Plaza/UIRankUp");
    public static readonly UIData UIVipRoom = new(nameof(UIVipRoom), "Blueprints/UI/Plaza/UIVipRoom") { Kind = UIKind.WayToTable };
    public static readonly UIData UIBattle = new(nameof(UIBattle), "Blueprints/UI/Plaza/UIBattle");
    public static readonly UIData UISocial = new(nameof(UISocial), "Blueprints/UI/Plaza/UISocial");
    public static readonly UIData<ReportData> UIReport = new(nameof(UIReport), "Blueprints/UI/Plaza/UIReport", nameof(UIChatRoom), false);
    public static readonly UIData<string> UIWebAct = new(nameof(UIWebAct), "Blueprints/UI/Plaza/UIWebAct") { Kind = UIKind.WayToRoom };
    public static readonly UIData<TeamResponse> UITeamReady = new(nameof(UITeamReady), "Blueprints/UI/Plaza/UITeamReady") { Kind = UIKind.Matching };
    public static readonly UIData<TeamMatchData> UITeamMatch = new(nameof(UITeamMatch), "Blueprints/UI/Plaza/UITeamMatch") { Kind = UIKind.Matching };
    public static readonly UIData UIBuySlot = new(nameof(UIBuySlot), "Blueprints/UI/Plaza/UIBuySlot");
    public static readonly UIData<BaseS3Upload> UIUpload = new(nameof(UIUpload), "Blueprints/UI/Plaza/UIUpload", nameof(UIChatRoom), false);
    public static readonly UIData<GuideGameMode?> UIGuideTip1 = new(nameof(UIGuideTip1), "Blueprints/UI/Plaza/UIGuideTip1");
    public static readonly UIData UIHallGameGuideTip = new(nameof(UIHallGameGuideTip), "Blueprints/UI/Plaza/UIHallGameGuideTip");
    public static readonly UIData UIGuideBingo = new(nameof(UIGuideBingo), "Blueprints/UI/Plaza/UIGuideBingo") { Kind = UIKind.Undisturbed };
    public static readonly UIData<bool> UINetworkTest = new(nameof(UINetworkTest), "Blueprints/UI/Plaza/UINetworkTest");
    public static readonly UIData<(int left, int total, IReadOnlyList<ReceiveReward> rewards)> UIFreegold = new(nameof(UIFreegold), "Blueprints/UI/Plaza/UIFreegold");
    public static readonly UIData<(GoldPassRewardType type, int id, bool useChest, bool showTips)> UIGoldPassPreview = new(nameof(UIGoldPassPreview), "Blueprints/UI/Plaza/UIGoldPassPreview");
    public static readonly UIData UIBuyGoldPass = new(nameof(UIBuyGoldPass), "Blueprints/UI/Plaza/UIBuyGoldPass") { Kind = UIKind.ForPages };
    public static readonly UIData<SkinChestModel> UIConfirmQueuing = new(nameof(UIConfirmQueuing), "Blueprints/UI/Plaza/UIConfirmQueuing");
    public static readonly UIData UIEventPass = new(nameof(UIEventPass), "Blueprints/UI/Plaza/UIEventPass") { Kind = UIKind.Undisturbed | UIKind.ForPages };
    public static readonly UIData<System.Text.Json.Nodes.JsonNode> UIEventPassLevelLock = new(nameof(UIEventPassLevelLock), "Blueprints/UI/Plaza/UIEventPassLevelLock");
    public static readonly UIData UICanUnlockTheme = new(nameof(UICanUnlockTheme), "Blueprints/UI/Plaza/UICanUnlockTheme");
    public static readonly UIData<AccountUndocardModel?> UIUndoCardPurchase = new(nameof(UIUndoCardPurchase), "Blueprints/UI/Plaza/UIUndoCardPurchase");
    public static readonly UIData UINameEffectEdit = new(nameof(UINameEffectEdit), "Blueprints/UI/Plaza/UINameEffectEdit");
    public static readonly UIData<UILoadingCloseData> UILoadingClose = new(nameof(UILoadingClose), "Blueprints/UI/Plaza/UILoadingClose");
    public static readonly UIData<bool> UIGamblingPack = new(nameof(UIGamblingPack), "Blueprints/UI/Plaza/UIGamblingPack");
    public static readonly UIData UIWinShare = new(nameof(UIWinShare), "Blueprints/UI/Plaza/UIWinShare");
    public static readonly UIData UIRankShare = new(nameof(UIRankShare), "Blueprints/UI/Plaza/UIRankShare");
    public static readonly UIData UIGlobalShare = new(nameof(UIGlobalShare), "Blueprints/UI/Plaza/UIGlobalShare");
    public static readonly UIData UIAmusementShare = new(nameof(UIAmusementShare), "Blueprints/UI/Plaza/UIAmusementShare");
    public static readonly UIData UILeagueShare = new(nameof(UILeagueShare), "Blueprints/UI/Plaza/UILeagueShare");
    public static readonly UIData UILevelUpShare = new(nameof(UILevelUpShare), "Blueprints/UI/Plaza/UILevelUpShare");
    public static readonly UIData<ShareInfo?> UIShare = new(nameof(UIShare), "Blueprints/UI/Plaza/UIShare");
    public static readonly UIData<(ShareType type, bool hasPicture)> UIShareTools = new(nameof(UIShareTools), "Blueprints/UI/Plaza/UIShareTools");
    public static readonly UIData<(int type, int level)> UIPrivilege = new(nameof(UIPrivilege), "Blueprints/UI/Plaza/UIPrivilege");
    public static readonly UIData UIVipCreatRoom = new(nameof(UIVipCreatRoom), "Blueprints/UI/Plaza/UIVipCreatRoom");
    public static readonly UIData UIVipSearch = new(nameof(UIVipSearch), "Blueprints/UI/Plaza/UIVipSearch");
    public static readonly UIData UILinkAcc = new(nameof(UILinkAcc), "Blueprints/UI/Plaza/UILinkAcc");
    public static readonly UIData<ActivityPopupInfoModel> UIH5Jump = new(nameof(UIH5Jump), "Blueprints/UI/Plaza/UIH5Jump");
    public static readonly UIData<ActivityPopupInfoModel> UIActivityPop = new(nameof(UIActivityPop), "Blueprints/UI/Plaza/UIActivityPop");
    public static readonly UIData UIGoldPassNotice = new(nameof(UIGoldPassNotice), "Blueprints/UI/Plaza/UIGoldPassNotice");
    public static readonly UIData UIDeletAccountAgree = new(nameof(UIDeletAccountAgree), "Blueprints/UI/Plaza/UIDeletAccountAgree");
    public static readonly UIData UIDeletAccreson = new(nameof(UIDeletAccreson), "Blueprints/UI/Plaza/UIDeletAccreson");
    public static readonly UIData UIDeletAccLastSure = new(nameof(UIDeletAccLastSure), "Blueprints/UI/Plaza/UIDeletAccLastSure");
    public static readonly UIData UIDeletAccType = new(nameof(UIDeletAccType), "Blueprints/UI/Plaza/UIDeletAccType");
    public static readonly UIData<MobileInfo> UIDeletCheck = new(nameof(UIDeletCheck), "Blueprints/UI/Plaza/UIDeletCheck");
    public static readonly UIData UIDeletAccResult = new(nameof(UIDeletAccResult), "Blueprints/UI/Plaza/UIDeletAccResult");
    public static readonly UIData UIDeletAccSure = new(nameof(UIDeletAccSure), "Blueprints/UI/Plaza/UIDeletAccSure");
    public static readonly UIData<string?> UIDeletAccPanel = new(nameof(UIDeletAccPanel), "Blueprints/UI/Plaza/UIDeletAccPanel");
    public static readonly UIData<string?> UIDeletAccPanelByOfficial = new(nameof(UIDeletAccPanelByOfficial), "Blueprints/UI/Plaza/UIDeletAccPanelByOfficial");
    public static readonly UIData UIActivityAcc = new(nameof(UIActivityAcc), "Blueprints/UI/Plaza/UIActivityAcc");
    public static readonly UIData<string?> UIZoomPic = new(nameof(UIZoomPic), "Blueprints/UI/Plaza/UIZoomPic");
    public static readonly UIData<H5RuleInfo> UIH5RulePopUp = new(nameof(UIH5RulePopUp), "Blueprints/UI/Plaza/UIH5RulePopUp", nameof(UIChatRoom), false) { Kind = UIKind.EndsWithGame };
    public static readonly UIData<H5PopInfo> UIH5InfoPopUp = new(nameof(UIH5InfoPopUp), "Blueprints/UI/Plaza/UIH5InfoPopUp", nameof(UIChatRoom), false);
    public static readonly UIData<H5RuleInfo> UIH5RuleGenrPopUp = new(nameof(UIH5RuleGenrPopUp), "Blueprints/UI/Plaza/UIH5RuleGenrPopUp", nameof(UIChatRoom), false);
    public static readonly UIData UIBingoMatching = new(nameof(UIBingoMatching), "Blueprints/UI/Plaza/UIBingoMatching") { Kind = UIKind.Matching };
    public static readonly UIData UILinkToMail = new(nameof(UILinkToMail), "Blueprints/UI/Plaza/UILinkToMail");
    public static readonly UIData UILinkToMobile = new(nameof(UILinkToMobile), "Blueprints/UI/Plaza/UILinkToMobile");
    public static readonly UIData<ReconnectData> UIGatewayReconnect = new(nameof(UIGatewayReconnect), "Blueprints/UI/Plaza/UIReconnect");
    public static readonly UIData<bool> UIGameProps = new(nameof(UIGameProps), "Blueprints/UI/Plaza/UIGameProps");
    public static readonly UIData UIBingoMatchWait = new(nameof(UIBingoMatchWait), "Blueprints/UI/Plaza/UIBingoMatchWait") { Kind = UIKind.Matching };
    public static readonly UIData UIVipBingoCreatRoom = new(nameof(UIVipBingoCreatRoom), "Blueprints/UI/Plaza/UIVipBingoCreatRoom");
    public static readonly UIData UIVipBingoRoom = new(nameof(UIVipBingoRoom), "Blueprints/UI/Plaza/UIVipBingoRoom") { Kind = UIKind.WayToTable };
    public static readonly UIData<(long roomId, int degree, bool isInvited)> UIVipBingoJoinRoom = new(nameof(UIVipBingoJoinRoom), "Blueprints/UI/Plaza/UIVipBingoJoinRoom");
    public static readonly UIData UIVipBingoSearch = new(nameof(UIVipBingoSearch), "Blueprints/UI/Plaza/UIVipBingoSearch");
    public static readonly UIData UIVipBingoQuickJoinRoom = new(nameof(UIVipBingoQuickJoinRoom), "Blueprints/UI/Plaza/UIVipBingoQuickJoinRoom");
    public static readonly UIData<AuthTipData> UIAuthTip = new(nameof(UIAuthTip), "Blueprints/UI/Plaza/UIAuthTip", nameof(UIChatRoom), false);
    public static readonly UIData<AccountPreferentialGiftPackModel> UIDiscountGift = new(nameof(UIDiscountGift), "Blueprints/UI/Plaza/UIDiscountGift");
    public static readonly UIData UIFrozenMarquee = new(nameof(UIFrozenMarquee), "Blueprints/UI/Plaza/UIFrozenMarquee", "", true);
    public static readonly UIData UIPiggyBank = new(nameof(UIPiggyBank), "Blueprints/UI/Plaza/UIPiggyBank") { Kind = UIKind.ForPages };
    public static readonly UIData<(AccountAdShopNewModel model, int source)> UIAdvertisingMall = new(nameof(UIAdvertisingMall), "Blueprints/UI/Plaza/UIAdvertisingMall");
    public static readonly UIData UIAssessment = new(nameof(UIAssessment), "Blueprints/UI/Plaza/UIAssessment");
    public static readonly UIData UIAssessmentStar = new(nameof(UIAssessmentStar), "Blueprints/UI/Plaza/UIAssessmentStar");
    public static readonly UIData<int> UIAssessmentTip = new(nameof(UIAssessmentTip), "Blueprints/UI/Plaza/UIAssessmentTip");
    public static readonly UIData<UserLostPushModel> UILeaveReson = new(nameof(UILeaveReson), "Blueprints/UI/Plaza/UILeaveReson");
    public static readonly UIData UIBasicInfo = new(nameof(UIBasicInfo), "Blueprints/UI/Plaza/UIBasicInfo") { Kind = UIKind.WayToRoom };
    public static readonly UIData UIBasicHallPlayerInfo = new(nameof(UIBasicHallPlayerInfo), "Blueprints/UI/Plaza/UIBasicHallPlayerInfo", nameof(UIChatRoom), false);
    public static readonly UIData UIBasicGamePlayerInfo = new(nameof(UIBasicGamePlayerInfo), "Blueprints/UI/Plaza/UIBasicGamePlayerInfoNew");
    public static readonly UIData UIBasicHallPlayerVIPInfo = new(nameof(UIBasicHallPlayerVIPInfo), "Blueprints/UI/Plaza/UIBasicHallPlayerVIPInfo", nameof(UIChatRoom), false);
    public static readonly UIData UIBasicGamePlayerVIPInfo = new(nameof(UIBasicGamePlayerVIPInfo), "Blueprints/UI/Plaza/UIBasicGamePlayerVIPInfo");
    public static readonly UIData<BasicPlayerInfoData> UIGamePlayerInfo = new(nameof(UIGamePlayerInfo), "Blueprints/UI/Plaza/UIGamePlayerInfoNew");
    public static readonly UIData<(int type, int level)> UIRelationPrivilege = new(nameof(UIRelationPrivilege), "Blueprints/UI/Plaza/UIRelationPrivilege");
    public static readonly UIData<PlayerShowInfo> UIFriendRelation = new(nameof(UIFriendRelation), "Blueprints/UI/Plaza/UIFriendRelation");
    public static readonly UIData<RelationLvChangeData> UIRelationLvChange = new(nameof(UIRelationLvChange), "Blueprints/UI/Plaza/UIRelationLvChange");
    public static readonly UIData<RelationWillChangeData> UIRemindRelationWillChangeMuti = new(nameof(UIRemindRelationWillChangeMuti), "Blueprints/UI/Plaza/UIRemindRelationWillChangeMuti");
    public static readonly UIData<RelationWillChangeData> UIRemindRelationWillChangeSingle = new(nameof(UIRemindRelationWillChangeSingle), "Blueprints/UI/Plaza/UIRemindRelationWillChangeSingle");
    public static readonly UIData<(int type, int level)> UIRoyalPrivilege = new(nameof(UIRoyalPrivilege), "Blueprints/UI/Plaza/UIRoyalPrivilege");
    public static readonly UIData<AccountAcquisitionInfoModel> UIInvitation = new(nameof(UIInvitation), "Blueprints/UI/Plaza/Invitations/UIInvitation");
    public static readonly UIData UIBarrageSetting = new(nameof(UIBarrageSetting), "Blueprints/UI/Plaza/UIBarrageSetting") { Kind = UIKind.EndsWithRoom };
    public static readonly UIData UISendBarrage = new(nameof(UISendBarrage), "Blueprints/UI/Plaza/UISendBarrage") { Kind = UIKind.EndsWithRoom };
    public static readonly UIData<List<VornaSwagger.RankChartResultModel>?> UIRankEnterNew = new("UIRankEnter", "Blueprints/UI/Plaza/UIRankEnterNew");
    public static readonly UIData<Game.Hall.RankPage> UIRankGlobalJoy = new(nameof(UIRankGlobalJoy), "Blueprints/UI/Plaza/UIRankGlobalJoy");
    public static readonly UIData<Game.Hall.RankPage> UIRankLegendStar = new(nameof(UIRankLegendStar), "Blueprints/UI/Plaza/UIRankLegendStar");
    public static readonly UIData<Game.Hall.RankPage> UIRankFriend = new(nameof(UIRankFriend), "Blueprints/UI/Plaza/UIRankFriend");
    public static readonly UIData<Game.Hall.RankPage> UIRankSupernova = new(nameof(UIRankSupernova), "Blueprints/UI/Plaza/UIRankSupernova");
    public static readonly UIData<Game.Hall.RankPage> UIRankActivity = new(nameof(UIRankActivity), "Blueprints/UI/Plaza/UIRankActivity");
    public static readonly UIData<AccountShopGiftPackModel> UISurprise = new(nameof(UISurprise), "Blueprints/UI/Store/UISurprise");
    public static readonly UIData<AccountSigninGiftPackModel?> UINewPlayerPack = new(nameof(UINewPlayerPack), "Blueprints/UI/Plaza/UINewPlayerPack");
    public static readonly UIData UILDActivity = new(nameof(UILDActivity), "Blueprints/UI/Plaza/UILdActivity");
    public static readonly UIData<GameHallV2.GameRankRewardResponse> UILDActivitySettle = new(nameof(UILDActivitySettle), "Blueprints/UI/Plaza/UILDActivitySettle");
    public static readonly UIData<MsgBoxInfo> UILdActivityNotice = new(nameof(UILdActivityNotice), "Blueprints/UI/Plaza/UILdActivityNotice");
    public static readonly UIData UIPullNewUsersSelect = new(nameof(UIPullNewUsersSelect), "Blueprints/UI/Plaza/Invitations/UIPullNewUsersSelect");
    public static readonly UIData UIPullNewUsers = new(nameof(UIPullNewUsers), "Blueprints/UI/Plaza/Invitations/UIPullNewUsers");
    public static readonly UIData UIPullNewUsersMore = new(nameof(UIPullNewUsersMore), "Blueprints/UI/Plaza/Invitations/UIPullNewUsersMore");
    public static readonly UIData<ShareInfo?> UISharePullNew = new(nameof(UISharePullNew), "Blueprints/UI/Plaza/UISharePullNew");
    public static readonly UIData UIPullNewUsersExchangeInfo = new(nameof(UIPullNewUsersExchangeInfo), "Blueprints/UI/Plaza/Invitations/UIPullNewUsersExchangeInfo");
    public static readonly UIData<UIPullNewUsersAwardData> UIPullNewUsersAward = new(nameof(UIPullNewUsersAward), "Blueprints/UI/Plaza/Invitations/UIPullNewUsersAward");
    public static readonly UIData UIPullNewUsersInputCode = new(nameof(UIPullNewUsersInputCode), "Blueprints/UI/Plaza/Invitations/UIPullNewUsersInputCode");
    public static readonly UIData<string> UIPullNewUsersFail = new(nameof(UIPullNewUsersFail), "Blueprints/UI/Plaza/Invitations/UIPullNewUsersFail");
    public static readonly UIData<H5RuleInfo> UIPullNewH5Rule = new(nameof(UIPullNewH5Rule), UIH5RulePopUp.path);
    public static readonly UIData<UnpackInfo> UIUnpackInfo = new(nameof(UIUnpackInfo), "Blueprints/UI/Plaza/UIUnpackInfo");

    public static readonly UIData<TutorialStepConfig> UITutorial = new(nameof(UITutorial), "Blueprints/UI/UITutorial") { Kind = UIKind.Undisturbed };
    public static readonly UIData UITutorialEditor = new(nameof(UITutorialEditor), "Blueprints/UI/UITutorialEditor");
    public static readonly UIData UIRules = new(nameof(UIRules), "Blueprints/UI/UIRules");
    public static readonly UIData<AdInfo> UIFilm = new(nameof(UIFilm), "Blueprints/UI/Films/UIFilm");
    public static readonly UIData<CashierQuestion> UICashier = new(nameof(UICashier), "Blueprints/UI/Store/UICashier");
    public static readonly UIData UIShopLoading = new(nameof(UIShopLoading), "Blueprints/UI/UIShopLoading");
    public static readonly UIData UIGuide = new(nameof(UIGuide), "Blueprints/UI/UIGuide", nameof(UIChatRoom), false) { Kind = UIKind.Undisturbed };
    public static readonly UIData<(int needGold, int seasonID)> UIPassLvUpTips = new(nameof(UIPassLvUpTips), "Blueprints/UI/UIPassLvUpTips");
    public static readonly UIData<ActiveTipsData> UIActiveTips = new(nameof(UIActiveTips), "Blueprints/UI/UIActiveTips", nameof(UIChatRoom), false);

    public static readonly UIData<MsgBoxInfo> UIMsgBox = new(nameof(UIMsgBox), "Blueprints/UI/Tool/UIMsgBox") { Kind = UIKind.Question | UIKind.EndsWithGame };
    public static readonly UIData<MsgBoxInfo> UIMsgBoxStyle2 = new(nameof(UIMsgBoxStyle2), "Blueprints/UI/Tool/UIMsgBoxStyle2") { Kind = UIKind.Question | UIKind.EndsWithGame };
    public static readonly UIData<MsgBoxInfo> UIMsgBoxTopest = new(nameof(UIMsgBoxTopest), "Blueprints/UI/Tool/UIMsgBoxTopest");
    public static readonly UIData<MsgBoxInfo> UITripleMsgBox = new(nameof(UITripleMsgBox), "Blueprints/UI/Tool/UITripleMsgBox");
    public static readonly UIData<MsgBoxInfo> UITripleMsgBoxWarn = new(nameof(UITripleMsgBoxWarn), "Blueprints/UI/Tool/UITripleMsgBoxWarn");
    public static readonly UIData<MsgBoxInfo> UITripleMsgBoxTopest = new("UITripleMsgBox", "Blueprints/UI/Tool/UITripleMsgBoxTopest");
    public static readonly UIData<MsgBoxInfo> UIReconnectBox = new("UIReconnectedBox", "Blueprints/UI/Tool/UIMsgBoxTopest");
    public static readonly UIData<MsgBoxInfo> UIAdMsgBox = new(nameof(UIAdMsgBox), "Blueprints/UI/Tool/UIAdMsgBox");
    public static readonly UIData<MsgBoxInfo> UIPrivacyAsk = new(nameof(UIPrivacyAsk), "Blueprints/UI/Tool/UIPrivacyAsk");
    public static readonly UIData<LocalRuleInfo> UIRule = new(nameof(UIRule), "Blueprints/UI/Tool/UIRule");
    public static readonly UIData<AnchoredToast> UIAnchoredToast = new(nameof(UIAnchoredToast), "Blueprints/UI/Tool/UIAnchoredToast");
    public static readonly UIData<SelectInfo> UISelect = new(nameof(UISelect), "Blueprints/UI/Tool/UISelect", "", true) { Kind = UIKind.Question | UIKind.EndsWithGame };
    public static readonly UIData<IReadOnlyList<Action?>> UILoginTips = new(nameof(UILoginTips), "Blueprints/UI/Tool/UILoginTips");
    public static readonly UIData<YesAndNoData> UIYesAndNoTips2 = new(nameof(UIYesAndNoTips2), "Blueprints/UI/Tool/UIYesAndNoTips2", nameof(UIChatRoom), false) { Kind = UIKind.Question };
    public static readonly UIData<YesAndNoData> UIYesAndNoTips1 = new(nameof(UIYesAndNoTips1), "Blueprints/UI/Tool/UIYesAndNoTips1", nameof(UIChatRoom), false) { Kind = UIKind.Question };
    public static readonly UIData UIOKTips = new(nameof(UIOKTips), "Blueprints/UI/Tool/UIOKTips");

    public static readonly UIData UILudo = new(nameof(UILudo), "Blueprints/UI/Game/Ludo/Game/UILudo") { Kind = UIKind.Table };
    public static readonly UIData UIGMDice = new(nameof(UIGMDice), "Blueprints/UI/Game/Ludo/Game/UIGMDice");

    public static readonly UIData UIMatching = new(nameof(UIMatching), "Blueprints/UI/Game/Ludo/Matching/UIMatching") { Kind = UIKind.Matching };

    public static readonly UIData UILDSetting = new(nameof(UILDSetting), "Blueprints/UI/Game/Ludo/UILDSetting");
    public static readonly UIData UILDRoomInfo = new(nameof(UILDRoomInfo), "Blueprints/UI/Game/Ludo/UILDRoomInfo");
    public static readonly UIData UILDQuickChat = new(nameof(UILDQuickChat), "Blueprints/UI/Game/Ludo/UILDQuickChat");
    public static readonly UIData UILDEmojiChat = new(nameof(UILDEmojiChat), "Blueprints/UI/Game/Ludo/UILDEmojiChat");
    public static readonly UIData UILDMsg = new(nameof(UILDMsg), "Blueprints/UI/Game/Ludo/UILDMsg");
    public static readonly UIData<Action?> UIQuickBuy = new("UIQuickbuy", "Blueprints/UI/Game/Ludo/UIQuickBuy");
    public static readonly UIData UIUndoDice = new(nameof(UIUndoDice), "Blueprints/UI/Game/Ludo/UIUndoDice");
    public static readonly UIData<MatchGameInfoResponse?> UIPrivateMatching = new(nameof(UIPrivateMatching), "Blueprints/UI/Game/Ludo/UIPrivateMatching") { Kind = UIKind.Matching };
    public static readonly UIData<InviteData> UIInvite = new(nameof(UIInvite), "Blueprints/UI/Game/Ludo/UIInvite", "", true) { Kind = UIKind.OverRoom };
    public static readonly UIData<FriendListData> UIFriendList = new(nameof(UIFriendList), "Blueprints/UI/Game/Ludo/UIFriendList");
    public static readonly UIData UISpectator = new(nameof(UISpectator), "Blueprints/UI/Game/Ludo/UISpectator");
    public static readonly UIData<LudoGuideData> UILudoGuide = new(nameof(UILudoGuide), "Blueprints/UI/Game/Ludo/UILudoGuide");
    public static readonly UIData<GiftTarget> UILDGift = new(nameof(UILDGift), "Blueprints/UI/Game/Ludo/UILDGift");
    public static readonly UIData UISkinGuideMatch = new(nameof(UISkinGuideMatch), "Blueprints/UI/Game/Ludo/UISkinGuideMatch");
    public static readonly UIData UIInviteChatRoom = new(nameof(UIInviteChatRoom), "Blueprints/UI/Game/Ludo/UIInviteChatRoom");
    public static readonly UIData<GameStoreType?> UIGameStore = new(nameof(UIGameStore), "Blueprints/UI/Game/Ludo/UIGameStore");

    public static readonly UIData<GameResults> UIDominoEndWin = new(nameof(UIDominoEndWin), "Blueprints/UI/Game/SettleWin/UIDominoEndWin");

    public static readonly UIData<GameResults> UIDominoEndLoss = new(nameof(UIDominoEndLoss), "Blueprints/UI/Game/SettleFail/UIDominoEndLoss");

    public static readonly UIData UIHead = new(nameof(UIHead), "Blueprints/UI/Plaza/UIHead/UIHead");

    public static readonly UIData<StoreParam?> UIStoreNew = new(nameof(UIStoreNew), "Blueprints/UI/Store/Main/UIStoreNew") { Kind = UIKind.OverRoom };
    public static readonly UIData UIRoyalHistory = new(nameof(UIRoyalHistory), "Blueprints/UI/Store/Main/UIRoyalHistory");
    public static readonly UIData<AccountNobleLevelNoticeModel> UIRoyalLevelNotice = new(nameof(UIRoyalLevelNotice), "Blueprints/UI/Store/Main/UIRoyalLevelNotice");
    public static readonly UIData UIExchangeStore = new(nameof(UIExchangeStore), "Blueprints/UI/Store/Main/UIExchangeStore");
    public static readonly UIData UIRoyalExchangeStoreHistory = new(nameof(UIRoyalExchangeStoreHistory), "Blueprints/UI/Store/Main/UIRoyalExchangeStoreHistory");

    public static readonly UIData<(ThemeType type, SubTheme? page)?> UIGameTheme = new(nameof(UIGameTheme), "Blueprints/UI/Plaza/Theme/UIGameTheme");
    public static readonly UIData<(SkinItem skin, bool isFrozen, bool isPreview)> UIChooseTheme = new(nameof(UIChooseTheme), "Blueprints/UI/Plaza/Theme/UIChooseTheme");

    public static readonly UIData UIEvents = new(nameof(UIEvents), "Blueprints/UI/Plaza/UIEvent/UIEvents");

    public static readonly UIData UISkinBoxNew = new(nameof(UISkinBoxNew), "Blueprints/UI/Plaza/SkinBox/UISkinBoxNew");

    public static readonly UIData UIGameSendGifts = new(nameof(UIGameSendGifts), "Blueprints/UI/Game/Ludo/LdWatchSendGift/UIGameSendGifts") { Kind = UIKind.EndsWithGame };

    public static readonly UIData<RespRoomGuide> UISeduceEnterRoom = new(nameof(UISeduceEnterRoom), "Blueprints/UI/Room/UISeduceEnterRoom");
    public static readonly UIData UIRoomMinify = new(nameof(UIRoomMinify), "Blueprints/UI/Room/UIRoomMinify");
    public static readonly UIData<ClientUserMicModel?> UIRoomMineCard = new(nameof(UIRoomMineCard), "Blueprints/UI/Room/UIRoomMineCard", nameof(UIChatRoom), false);
    public static readonly UIData<int> UIRoomOwnerCard = new(nameof(UIRoomOwnerCard), "Blueprints/UI/Room/UIRoomOwnerCard", nameof(UIChatRoom), false);
    public static readonly UIData<(ClientUserModel user, PermissionHelper.KickPermission permission)> UIRoomPlayerCard = new(nameof(UIRoomPlayerCard), "Blueprints/UI/Room/UIRoomPlayerCard", nameof(UIChatRoom), false);
    public static readonly UIData UICreditPointsRule = new(nameof(UICreditPointsRule), "Blueprints/UI/Room/UICreditPointsRule");
    public static readonly UIData UIRoomMiniClose = new(nameof(UIRoomMiniClose), "Blueprints/UI/Room/UIRoomMiniClose") { Kind = UIKind.EndsWithRoom };
    public static readonly UIData UIRoomMore = new(nameof(UIRoomMore), "Blueprints/UI/Room/UIRoomMore") { Kind = UIKind.EndsWithRoom };
    public static readonly UIData UIRoomUpgrade = new(nameof(UIRoomUpgrade), "Blueprints/UI/Room/UIRoomUpgrade", nameof(UIChatRoom), false);
    public static readonly UIData UIRoomUpgradeKnight = new(nameof(UIRoomUpgradeKnight), "Blueprints/UI/Room/UIRoomUpgradeKnight", nameof(UIChatRoom), false);
    public static readonly UIData<KnightTipsData> UIKnightTips = new(nameof(UIKnightTips), "Blueprints/UI/Room/UIKnightTips", nameof(UIChatRoom), false);
    public static readonly UIData UIRoomOnline = new(nameof(UIRoomOnline), "Blueprints/UI/Room/UIRoomOnline", nameof(UIChatRoom), false);
    public static readonly UIData UIChatRoomInfo = new(nameof(UIChatRoomInfo), "Blueprints/UI/Room/UIChatRoomInfo", nameof(UIChatRoom), false);
    public static readonly UIData UIChatRoomInfoSet = new(nameof(UIChatRoomInfoSet), "Blueprints/UI/Room/UIChatRoomInfoSet", nameof(UIChatRoom), false);
    public static readonly UIData UICREnterFee = new(nameof(UICREnterFee), "Blueprints/UI/Room/UICREnterFee", nameof(UIChatRoom), false);
    public static readonly UIData<CRTagsPanelType> UICRTags = new(nameof(UICRTags), "Blueprints/UI/Room/UICRTags", nameof(UIChatRoom), false);
    public static readonly UIData<CRInfoPanelType> UICRInfoEdit = new(nameof(UICRInfoEdit), "Blueprints/UI/Room/UICRInfoEdit", nameof(UIChatRoom), false);
    public static readonly UIData<long?> UIReportRoom = new(nameof(UIReportRoom), "Blueprints/UI/Room/UIReportRoom", nameof(UIChatRoom), false);
    public static readonly UIData UICRLevel = new(nameof(UICRLevel), "Blueprints/UI/Room/UICRLevel", nameof(UIChatRoom), false);
    public static readonly UIData UICRJoinRoom = new(nameof(UICRJoinRoom), "Blueprints/UI/Room/UICRJoinRoom", nameof(UIChatRoom), false);
    public static readonly UIData UICRMemberTip = new(nameof(UICRMemberTip), "Blueprints/UI/Room/UICRMemberTip", nameof(UIChatRoom), false);
    public static readonly UIData<(RoomEnum.UserRoleEnum role, IPlayerInfo person)> UICRSetRole = new(nameof(UICRSetRole), "Blueprints/UI/Room/UICRSetRole", nameof(UIChatRoom), false);
    public static readonly UIData<IUserModel> UICRSetRoleReport = new(nameof(UICRSetRoleReport), "Blueprints/UI/Room/UICRSetRoleReport", nameof(UIChatRoom), false);
    public static readonly UIData<IUserModel> UICRSetRoleInvite = new(nameof(UICRSetRoleInvite), "Blueprints/UI/Room/UICRSetRoleInvite", nameof(UIChatRoom), false);
    public static readonly UIData<CRGiftsOpening?> UICRGifts = new(nameof(UICRGifts), "Blueprints/UI/Room/UICRGifts", nameof(UIChatRoom), false);
    public static readonly UIData<string?> UIBag = new(nameof(UIBag), "Blueprints/UI/Room/UIBag", nameof(UIChatRoom), false);
    public static readonly UIData UIGiftHeat = new(nameof(UIGiftHeat), "Blueprints/UI/Room/UIGiftHeat", nameof(UIChatRoom), false);
    public static readonly UIData UICRSalary = new(nameof(UICRSalary), "Blueprints/UI/Room/UICRSalary", nameof(UIChatRoom), false);
    public static readonly UIData<RespRoomWageInfo?> UISalaryDetails = new(nameof(UISalaryDetails), "Blueprints/UI/Room/UISalaryDetails", nameof(UIChatRoom), false);
    public static readonly UIData UIRoomRank = new(nameof(UIRoomRank), "Blueprints/UI/Room/UIRoomRank", nameof(UIChatRoom), false);
    public static readonly UIData UIRoomRankRule = new(nameof(UIRoomRankRule), "Blueprints/UI/Room/UIRoomRankRule", nameof(UIChatRoom), false);
    public static readonly UIData<int?> UIRoomMemberTeamImportantRule = new(nameof(UIRoomMemberTeamImportantRule), "Blueprints/UI/Room/UIRoomMemberTeamImportantRule", nameof(UIChatRoom), false);
    public static readonly UIData UIRoomBingo = new(nameof(UIRoomBingo), "Blueprints/UI/Room/UIRoomBingo", nameof(UIChatRoom), false);
    public static readonly UIData UIRoomBingoRule = new(nameof(UIRoomBingoRule), "Blueprints/UI/Room/UIRoomBingoRule", nameof(UIChatRoom), false);
    public static readonly UIData UIVoteCounterTime = new(nameof(UIVoteCounterTime), "Blueprints/UI/Room/UIVoteCounterTime", nameof(UIChatRoom), false) { Kind = UIKind.ForAdmins };
    public static readonly UIData<NotifyEndVote> UIVoteRankDetails = new(nameof(UIVoteRankDetails), "Blueprints/UI/Room/UIVoteRankDetails", nameof(UIChatRoom), false);
    public static readonly UIData<AddFriendWithGiftItem> UIGiftsMakeFriendReceive = new(nameof(UIGiftsMakeFriendReceive), "Blueprints/UI/Room/UIGiftsMakeFriendReceive", nameof(UIChatRoom), false);
    public static readonly UIData<ClientUserModel> UIGiftsMakeFriendRequest = new(nameof(UIGiftsMakeFriendRequest), "Blueprints/UI/Room/UIGiftsMakeFriendRequest", nameof(UIChatRoom), false);
    public static readonly UIData UIGameVoucher = new(nameof(UIGameVoucher), "Blueprints/UI/Room/UIGameVoucher", nameof(UIChatRoom), false);
    public static readonly UIData<int> UIGameVoucherRule = new(nameof(UIGameVoucherRule), "Blueprints/UI/Room/UIGameVoucherRule", nameof(UIChatRoom), false);
    public static readonly UIData<RespLotteryWeekly> UIGameVoucherWeekLottery = new(nameof(UIGameVoucherWeekLottery), "Blueprints/UI/Room/UIGameVoucherWeekLottery", nameof(UIChatRoom), false);
    public static readonly UIData UIGameVoucherWeekGiftBag = new(nameof(UIGameVoucherWeekGiftBag), "Blueprints/UI/Room/UIGameVoucherWeekGiftBag", nameof(UIChatRoom), false);
    public static readonly UIData<int> UIGameVoucherGetVoucherLottery = new(nameof(UIGameVoucherGetVoucherLottery), "Blueprints/UI/Room/UIGameVoucherGetVoucherLottery", nameof(UIChatRoom), false);
    public static readonly UIData<BingoCall> UIRoomBingoRemindSignUp = new(nameof(UIRoomBingoRemindSignUp), "Blueprints/UI/Room/UIRoomBingoRemindSignUp", nameof(UIChatRoom), false);
    public static readonly UIData UIGlobalRoomRankRule = new(nameof(UIGlobalRoomRankRule), "Blueprints/UI/Room/UIGlobalRoomRankRule", nameof(UIChatRoom), false);
    public static readonly UIData UIGlobalRoomRank = new(nameof(UIGlobalRoomRank), "Blueprints/UI/Room/UIGlobalRoomRank", nameof(UIChatRoom), false);
    public static readonly UIData UIPlayerUpgrade = new(nameof(UIPlayerUpgrade), "Blueprints/UI/Room/UIPlayerUpgrade");
    public static readonly UIData<int?> UICRDecorateCenter = new(nameof(UICRDecorateCenter), "Blueprints/UI/Room/UICRDecorateCenter", nameof(UIChatRoom), false);
    public static readonly UIData<int?> UICRRoomDecorateCenter = new(nameof(UICRRoomDecorateCenter), "Blueprints/UI/Room/UICRRoomDecorateCenter", nameof(UIChatRoom), false);
    public static readonly UIData<MessageReport> UIRoomMessageHandler = new(nameof(UIRoomMessageHandler), "Blueprints/UI/Room/UIRoomMessageHandler", nameof(UIChatRoom), false);
    public static readonly UIData<MessageReport> UIMessageReport = new(nameof(UIMessageReport), "Blueprints/UI/Room/UIMessageReport", nameof(UIChatRoom), false);
    public static readonly UIData UICRMode = new(nameof(UICRMode), "Blueprints/UI/Room/UICRMode", nameof(UIChatRoom), false) { Kind = UIKind.ForAdmins };
    public static readonly UIData UICRGhostDetect = new(nameof(UICRGhostDetect), "Blueprints/UI/Room/UICRGhostDetect", nameof(UIChatRoom), false) { Kind = UIKind.ForAdmins };
    public static readonly UIData UIFullScreenWebView = new(nameof(UIFullScreenWebView), "Blueprints/UI/Room/UIFullScreenWebView", nameof(UIChatRoom), false);
    public static readonly UIData UIKickList = new(nameof(UIKickList), "Blueprints/UI/Room/UIKickList", nameof(UIChatRoom), false) { Kind = UIKind.ForAdmins };
    public static readonly UIData<AccountChatRoomGiftPackModel> UIRechargeGiftBag = new(nameof(UIRechargeGiftBag), "Blueprints/UI/Room/UIRechargeGiftBag", nameof(UIChatRoom), false);
    public static readonly UIData<LightingGameSummaryRes> UILightingGameTips = new(nameof(UILightingGameTips), "Blueprints/UI/Room/UILightingGameTips", nameof(UIChatRoom), false);
    public static readonly UIData<LightingGameSummaryRes> UIStarGiftTips = new(nameof(UIStarGiftTips), "Blueprints/UI/Room/UIStarGiftTips", nameof(UIChatRoom), false);
    public static readonly UIData UIBadgeRule = new(nameof(UIBadgeRule), "Blueprints/UI/Room/UIBadgeRule", nameof(UIChatRoom), false);
    public static readonly UIData UITruthOrDare = new(nameof(UITruthOrDare), "Blueprints/UI/Room/UITruthOrDare", nameof(UIChatRoom), false);
    public static readonly UIData<int> UIInviteSeat = new(nameof(UIInviteSeat), "Blueprints/UI/Room/UIInviteSeat", nameof(UIChatRoom), false) { Kind = UIKind.ForAdmins };
    public static readonly UIData UIGuessedNumber = new(nameof(UIGuessedNumber), "Blueprints/UI/Room/UIGuessedNumber", nameof(UIChatRoom), false);
    public static readonly UIData UIGuessedNumberRank = new(nameof(UIGuessedNumberRank), "Blueprints/UI/Room/UIGuessedNumberRank", nameof(UIChatRoom), false);
    public static readonly UIData UIGuessedNumberGameRecord = new(nameof(UIGuessedNumberGameRecord), "Blueprints/UI/Room/UIGuessedNumberGameRecord", nameof(UIChatRoom), false);
    public static readonly UIData UIRebroadcastManager = new(nameof(UIRebroadcastManager), "Blueprints/UI/Room/UIRebroadcastManager", nameof(UIChatRoom), false) { Kind = UIKind.ForAdmins };
    public static readonly UIData UIRebroadcastSetting = new(nameof(UIRebroadcastSetting), "Blueprints/UI/Room/UIRebroadcastSetting", nameof(UIChatRoom), false) { Kind = UIKind.ForAdmins };
    public static readonly UIData<UIData?> UIRebroadcastSearch = new(nameof(UIRebroadcastSearch), "Blueprints/UI/Room/UIRebroadcastSearch", nameof(UIChatRoom), false) { Kind = UIKind.ForAdmins };
    public static readonly UIData<RespSearchGameLive> UIRebroadcastSearchResult = new(nameof(UIRebroadcastSearchResult), "Blueprints/UI/Room/UIRebroadcastSearchResult", nameof(UIChatRoom), false) { Kind = UIKind.ForAdmins };
    public static readonly UIData UIRebroadcastStopTips = new(nameof(UIRebroadcastStopTips), "Blueprints/UI/Room/UIRebroadcastStopTips", nameof(UIChatRoom), false);
    public static readonly UIData UICounterTime = new(nameof(UICounterTime), "Blueprints/UI/Room/UICounterTime", nameof(UIChatRoom), false) { Kind = UIKind.ForAdmins };
    public static readonly UIData UIAuction = new(nameof(UIAuction), "Blueprints/UI/Room/UIAuction", nameof(UIChatRoom), false);
    public static readonly UIData<AuctionItem?> UIAuctionGoods = new(nameof(UIAuctionGoods), "Blueprints/UI/Room/UIAuctionGoods", nameof(UIChatRoom), false);
    public static readonly UIData UIAuctionRule = new(nameof(UIAuctionRule), "Blueprints/UI/Room/UIAuctionRule", nameof(UIChatRoom), false);
    public static readonly UIData UIAuctionRecord = new(nameof(UIAuctionRecord), "Blueprints/UI/Room/UIAuctionRecord", nameof(UIChatRoom), false);
    public static readonly UIData UIKnightAutoPayRule = new(nameof(UIKnightAutoPayRule), "Blueprints/UI/Room/UIKnightAutoPayRule", nameof(UIChatRoom), false);
    public static readonly UIData<long> UICrowdFundingList = new(nameof(UICrowdFundingList), "Blueprints/UI/Room/UICrowdFundingList", nameof(UIChatRoom), false);
    public static readonly UIData UITopFansRule = new(nameof(UITopFansRule), "Blueprints/UI/Room/UITopFansRule", nameof(UIChatRoom), false);
    public static readonly UIData UIShareRoom = new(nameof(UIShareRoom), "Blueprints/UI/Room/UIShareRoom", nameof(UIChatRoom), false);
    public static readonly UIData<ShareRoomEditorData> UIShareRoomEditor = new(nameof(UIShareRoomEditor), "Blueprints/UI/Room/UIShareRoomEditor", nameof(UIChatRoom), false);
    public static readonly UIData UIBlacklist = new(nameof(UIBlacklist), "Blueprints/UI/Room/UIBlacklist", nameof(UIChatRoom), false);
    public static readonly UIData UIBlacklistSearch = new(nameof(UIBlacklistSearch), "Blueprints/UI/Room/UIBlacklistSearch", nameof(UIChatRoom), false);
    public static readonly UIData UIMusic = new(nameof(UIMusic), "Blueprints/UI/Room/UIMusic");
    public static readonly UIData UIRoomMiscEntra = new(nameof(UIRoomMiscEntra), "Blueprints/UI/Room/UIRoomMiscEntra", nameof(UIChatRoom), false);
    public static readonly UIData UIRoomMessageSetting = new(nameof(UIRoomMessageSetting), "Blueprints/UI/Room/UIRoomMessageSetting", nameof(UIChatRoom), false) { Kind = UIKind.ForAdmins };
    public static readonly UIData UICRJoyCenter = new(nameof(UICRJoyCenter), "Blueprints/UI/Room/UICRJoyCenter", nameof(UIChatRoom), false);
    public static readonly UIData UICRJoySetup = new(nameof(UICRJoySetup), "Blueprints/UI/Room/UICRJoySetup", nameof(UIChatRoom), false);
    public static readonly UIData UICRTurntable = new(nameof(UICRTurntable), "Blueprints/UI/Room/UICRTurntable", nameof(UIChatRoom), false);
    public static readonly UIData UICRTurntableStartTips = new(nameof(UICRTurntableStartTips), "Blueprints/UI/Room/UICRTurntableStartTips", nameof(UIChatRoom), false);
    public static readonly UIData<Xclient.NoticeTurntableLottery> UICRTurnableNotice = new(nameof(UICRTurnableNotice), "Blueprints/UI/Room/UICRTurnableNotice", nameof(UIChatRoom), false);
    public static readonly UIData<Xclient.TurntableResultsRes> UICRTurntableResult = new(nameof(UICRTurntableResult), "Blueprints/UI/Room/UICRTurntableResult", nameof(UIChatRoom), false);
    public static readonly UIData<CRGiftTitleSponsorshipTransData> UICRGiftTitleSponsorship = new(nameof(UICRGiftTitleSponsorship), "Blueprints/UI/Room/UICRGiftTitleSponsorship", nameof(UIChatRoom), false);
    public static readonly UIData<NotifyUnpackBoxGift> UIBlindboxUnboxing = new(nameof(UIBlindboxUnboxing), "Blueprints/UI/Room/UIBlindboxUnboxing", nameof(UIChatRoom), false);
    public static readonly UIData<Prop?> UIBlindboxRule = new(nameof(UIBlindboxRule), "Blueprints/UI/Room/UIBlindboxRule", nameof(UIChatRoom), false);
    public static readonly UIData UIRoomDiamondRank = new(nameof(UIRoomDiamondRank), "Blueprints/UI/Room/UIRoomDiamondRank");
    public static readonly UIData<RoomEnum.DiamondRankType> UIRoomDiamondRankRule = new(nameof(UIRoomDiamondRankRule), "Blueprints/UI/Room/UIRoomDiamondRankRule");
    public static readonly UIData UICRMicEmoji = new(nameof(UICRMicEmoji), "Blueprints/UI/Room/UICRMicEmoji", nameof(UIChatRoom), false);
    public static readonly UIData UICREmoji = new(nameof(UICREmoji), "Blueprints/UI/Room/UICREmoji", nameof(UIChatRoom), false);
    public static readonly UIData<int?> UICRMsgBox = new(nameof(UICRMsgBox), "Blueprints/UI/Room/UICRMsgBox", nameof(UIChatRoom), false) { Kind = UIKind.WayToRoom };
    public static readonly UIData<ClientUserModel> UICRGiftWall = new(nameof(UICRGiftWall), "Blueprints/UI/Room/UICRGiftWall", nameof(UIChatRoom), false);
    public static readonly UIData<ClientUserModel> UICRGiftContributeRank = new(nameof(UICRGiftContributeRank), "Blueprints/UI/Room/UICRGiftContributeRank", nameof(UIChatRoom), false);
    public static readonly UIData UIReconfirmBarrageTip = new(nameof(UIReconfirmBarrageTip), "Blueprints/UI/Room/UIReconfirmBarrageTip", nameof(UIChatRoom), false);
    public static readonly UIData UIRedPack = new(nameof(UIRedPack), "Blueprints/UI/Room/UIRedPack", nameof(UIChatRoom), false);
    public static readonly UIData UIRoomTagSetting = new(nameof(UIRoomTagSetting), "Blueprints/UI/Room/UIRoomTagSetting", nameof(UIChatRoom), false);
    public static readonly UIData<DeckLabelUser?> UIRoomTagEditor = new(nameof(UIRoomTagEditor), "Blueprints/UI/Room/UIRoomTagEditor", nameof(UIChatRoom), false);
    public static readonly UIData UIQuickChat = new(nameof(UIQuickChat), "Blueprints/UI/Room/UIQuickChat", nameof(UIChatRoom), false);
    public static readonly UIData<IReadOnlyList<MicVideoCond>> UIChatVideoTip = new(nameof(UIChatVideoTip), "Blueprints/UI/Room/UIChatVideoTip", nameof(UIChatRoom), false);
    public static readonly UIData<UIOpening?> UIRoomIntegrate = new(nameof(UIRoomIntegrate), "Blueprints/UI/Room/UIRoomIntegrate", nameof(UIChatRoom), false);
    public static readonly UIData UIRoomIntegrateDescription = new(nameof(UIRoomIntegrateDescription), "Blueprints/UI/Room/UIRoomIntegrateDescription", nameof(UIChatRoom), false);
    public static readonly UIData UIRoomIntegrateRecord = new(nameof(UIRoomIntegrateRecord), "Blueprints/UI/Room/UIRoomIntegrateRecord", nameof(UIChatRoom), false);
    public static readonly UIData<MGCommunityPoints> UIIntegrateTeamSettlement = new(nameof(UIIntegrateTeamSettlement), "Blueprints/UI/Room/UIIntegrateTeamSettlement", nameof(UIChatRoom), false);
    public static readonly UIData<MGCommunityPoints> UIIntegrateTeamLessSettlement = new(nameof(UIIntegrateTeamLessSettlement), "Blueprints/UI/Room/UIIntegrateTeamLessSettlement", nameof(UIChatRoom), false);
    public static readonly UIData<long?> UIIntegratePrivateSettlement = new(nameof(UIIntegratePrivateSettlement), "Blueprints/UI/Room/UIIntegratePrivateSettlement", nameof(UIChatRoom), false);
    public static readonly UIData<long?> UIIntegratePrivateLessSettlement = new(nameof(UIIntegratePrivateLessSettlement), "Blueprints/UI/Room/UIIntegratePrivateLessSettlement", nameof(UIChatRoom), false);
    public static readonly UIData<ChessGame.PlayerShowInfo> UIRebroadcastPlayerCard = new(nameof(UIRebroadcastPlayerCard), "Blueprints/UI/Room/UIRebroadcastPlayerCard", nameof(UIChatRoom), false);

    public static readonly UIData UIEditPlayerInfo = new(nameof(UIEditPlayerInfo), "Blueprints/UI/Plaza/PlayerInfo/UIEditPlayerInfo");
    public static readonly UIData<BasicPlayerInfoData?> UIPlayerInfoPage = new(nameof(UIPlayerInfoPage), "Blueprints/UI/Plaza/PlayerInfo/UIPlayerInfoPage") { Kind = UIKind.WayToRoom | UIKind.OverRoom };
    public static readonly UIData<BasicPlayerInfoData?> UIPlayerInfoPagePopUp = new(nameof(UIPlayerInfoPagePopUp), "Blueprints/UI/Plaza/PlayerInfo/UIPlayerInfoPagePopUp") { Kind = UIKind.WayToRoom | UIKind.OverRoom };

    public static readonly UIData<long> UISlotMachine = new(nameof(UISlotMachine), "Blueprints/UI/SlotMachine/SlotMachineMain/UISlotMachine") { Kind = UIKind.Game };

    public static readonly UIData<SlotMachine.SlotMachineBaseRewardParam> UISlotMachineBaseReward = new(nameof(UISlotMachineBaseReward), "Blueprints/UI/SlotMachine/UISlotMachineBaseReward");
    public static readonly UIData<SlotMachine.SlotMachineOtherRewardParam> UISlotMachineOtherReward = new(nameof(UISlotMachineOtherReward), "Blueprints/UI/SlotMachine/UISlotMachineOtherReward");
    public static readonly UIData<SlotMachine.SlotMachineFreeSlotStartParam> UISlotMachineFreeSlotStart = new(nameof(UISlotMachineFreeSlotStart), "Blueprints/UI/SlotMachine/UISlotMachineFreeSlotStart");
    public static readonly UIData UISlotMachineSetting = new(nameof(UISlotMachineSetting), "Blueprints/UI/SlotMachine/UISlotMachineSetting");
    public static readonly UIData UISlotMachineRank = new(nameof(UISlotMachineRank), "Blueprints/UI/SlotMachine/UISlotMachineRank");
    public static readonly UIData UISlotMachineGuide = new(nameof(UISlotMachineGuide), "Blueprints/UI/SlotMachine/UISlotMachineGuide");

    public static readonly UIData UITrendChart = new(nameof(UITrendChart), "Blueprints/UI/Gambling/UITrendChart");
    public static readonly UIData UIGamblingRank = new(nameof(UIGamblingRank), "Blueprints/UI/Gambling/UIGamblingRank");
    public static readonly UIData UIGamblingSetting = new(nameof(UIGamblingSetting), "Blueprints/UI/Gambling/UIGamblingSetting");
    public static readonly UIData<MiniBetGame.GameConfig> UIGamblingBankupTip = new(nameof(UIGamblingBankupTip), "Blueprints/UI/Gambling/UIGamblingBankupTip");
    public static readonly UIData UIGamblingPlayers = new(nameof(UIGamblingPlayers), "Blueprints/UI/Gambling/UIGamblingPlayers");
    public static readonly UIData<GiftTarget> UILDGiftGambling = new(nameof(UILDGiftGambling), "Blueprints/UI/Gambling/UILDGiftGambling");
    public static readonly UIData UILDMsgGambling = new(nameof(UILDMsgGambling), "Blueprints/UI/Gambling/UILDMsgGambling");
    public static readonly UIData UILDQuickChatGambling = new(nameof(UILDQuickChatGambling), "Blueprints/UI/Gambling/UILDQuickChatGambling");

    public static readonly UIData UIChatRoom = new(nameof(UIChatRoom), "Blueprints/UI/Room/MainView/UIChatRoom");

    public static readonly UIData UIChatHall = new(nameof(UIChatHall), "Blueprints/UI/Room/Plaza/UIChatHall");
    public static readonly UIData<string?> UIChatSearch = new(nameof(UIChatSearch), "Blueprints/UI/Room/Plaza/UIChatSearch");

    public static readonly UIData UIRoomBingoLottery = new(nameof(UIRoomBingoLottery), "Blueprints/UI/Room/BingoLottery/UIRoomBingoLottery", nameof(UIChatRoom), false);

    public static readonly UIData<PrivateChatData> UIPrivateChatSession = new(nameof(UIPrivateChatSession), "Blueprints/UI/Plaza/PrivateChat/UIPrivateChatSession") { Kind = UIKind.WayToRoom };
    public static readonly UIData UISystemNotice = new(nameof(UISystemNotice), "Blueprints/UI/Plaza/PrivateChat/UISystemNotice") { Kind = UIKind.WayToRoom };
    public static readonly UIData UIFriendRequest = new(nameof(UIFriendRequest), "Blueprints/UI/Plaza/PrivateChat/UIFriendRequest");
    public static readonly UIData UIPrivateEmoji = new(nameof(UIPrivateEmoji), "Blueprints/UI/Plaza/PrivateChat/UIPrivateEmoji");
    public static readonly UIData UIPrivateGift = new(nameof(UIPrivateGift), "Blueprints/UI/Plaza/PrivateChat/UIPrivateGift");
    public static readonly UIData<ChatSessionRecord> UIWatchReceiveGift = new(nameof(UIWatchReceiveGift), "Blueprints/UI/Plaza/PrivateChat/UIWatchReceiveGift") { Kind = UIKind.WayToRoom };
    public static readonly UIData<LiveGiftSenderRoomView> UIWatchReceiveGiftDetails = new(nameof(UIWatchReceiveGiftDetails), "Blueprints/UI/Plaza/PrivateChat/UIWatchReceiveGiftDetails") { Kind = UIKind.WayToRoom };

    public static readonly UIData UIMusicPlayer = new(nameof(UIMusicPlayer), "Blueprints/UI/Room/Music/UIMusicPlayer", nameof(UIChatRoom), false);
    public static readonly UIData UIMusicList = new(nameof(UIMusicList), "Blueprints/UI/Room/Music/UIMusicList", nameof(UIChatRoom), false);

    public static readonly UIData UIBackgroundList = new(nameof(UIBackgroundList), "Blueprints/UI/Room/Background/UIBackgroundList", nameof(UIChatRoom), false);

    public static readonly UIData<UIMedalParam?> UIMedal = new(nameof(UIMedal), "Blueprints/UI/Plaza/UIMedal/UIMedal");
    public static readonly UIData<UIMedalParam?> UIMedalWithOutRank = new(nameof(UIMedalWithOutRank), "Blueprints/UI/Plaza/UIMedal/UIMedal");
    public static readonly UIData<UIMedalParam?> UIMedalMyselfWithRank = new(nameof(UIMedalMyselfWithRank), "Blueprints/UI/Plaza/UIMedal/UIMedal") { Kind = UIKind.WayToRoom | UIKind.OverRoom };
    public static readonly UIData<UIMedalParam?> UIMedalMyselfWithOutRank = new(nameof(UIMedalMyselfWithOutRank), "Blueprints/UI/Plaza/UIMedal/UIMedal");
    public static readonly UIData UIMedalRank = new(nameof(UIMedalRank), "Blueprints/UI/Plaza/UIMedal/UIMedalRank") { Kind = UIKind.WayToRoom | UIKind.OverRoom };

    public static readonly UIData<int?> UIMemberTeam = new(nameof(UIMemberTeam), "Blueprints/UI/Room/MemberTeam/UIMemberTeam", nameof(UIChatRoom), false) { Kind = UIKind.ForMembers };
    public static readonly UIData UIMemberTeamRank = new(nameof(UIMemberTeamRank), "Blueprints/UI/Room/MemberTeam/UIMemberTeamRank", nameof(UIChatRoom), false);
    public static readonly UIData UIMemberTeamRankRule = new(nameof(UIMemberTeamRankRule), "Blueprints/UI/Room/MemberTeam/UIMemberTeamRankRule", nameof(UIChatRoom), false);
    public static readonly UIData<int?> UIMemberTeamImportantEvents = new(nameof(UIMemberTeamImportantEvents), "Blueprints/UI/Room/MemberTeam/UIMemberTeamImportantEvents", nameof(UIChatRoom), false);

    public static readonly UIData UIBingo = new(nameof(UIBingo), "Blueprints/UI/Bingo/UIBingo") { Kind = UIKind.Table };

    public static readonly UIData UIChatRoomWaterfall = new(nameof(UIChatRoomWaterfall), "Blueprints/UI/Room/RoomWaterfall/UIChatRoomWaterfall");

    public static readonly UIData UILimitedTimeGiftBag = new(nameof(UILimitedTimeGiftBag), "Blueprints/UI/Plaza/LimitPack/UILimitedTimeGiftBag");
    public static readonly UIData<(SkinGiftPackInfoModel pack, int index)> UISelectMore = new(nameof(UISelectMore), "Blueprints/UI/Plaza/LimitPack/UISelectMore");

    public static readonly UIData UILuckyDraw = new(nameof(UILuckyDraw), "Blueprints/UI/Plaza/LuckyDraw/UILuckyDraw") { Kind = UIKind.ForPages };

    public static readonly UIData UIPrizeQuiz = new(nameof(UIPrizeQuiz), "Blueprints/UI/Plaza/Prize/UIPrizeQuiz");
    public static readonly UIData UIPrizeQuizRank = new(nameof(UIPrizeQuizRank), "Blueprints/UI/Plaza/Prize/UIPrizeQuizRank");
    public static readonly UIData UITossResult = new(nameof(UITossResult), "Blueprints/UI/Plaza/Prize/UITossResult");

    public static readonly UIData UIFusion = new(nameof(UIFusion), "Blueprints/UI/Plaza/Fusion/UIFusion");

    public static readonly UIData UIRecordInfo = new(nameof(UIRecordInfo), "Blueprints/UI/Plaza/CostRecord/UIRecordInfo");

    public static readonly UIData<bool> UITravel = new(nameof(UITravel), "Blueprints/UI/VornaTravel/MainTravel/UITravel");
    public static readonly UIData UITravelStepAward = new(nameof(UITravelStepAward), "Blueprints/UI/VornaTravel/MainTravel/UITravelStepAward");

    public static readonly UIData<TravelStoreType> UITravelStore = new(nameof(UITravelStore), "Blueprints/UI/VornaTravel/Store/UITravelStore");

    public static readonly UIData UITravelFriend = new(nameof(UITravelFriend), "Blueprints/UI/VornaTravel/UITravelFriend");
    public static readonly UIData UITravelRank = new(nameof(UITravelRank), "Blueprints/UI/VornaTravel/UITravelRank");
    public static readonly UIData<TravelRankType> UITravelRankDetail = new(nameof(UITravelRankDetail), "Blueprints/UI/VornaTravel/UITravelRankDetail");
    public static readonly UIData UITravelMessage = new(nameof(UITravelMessage), "Blueprints/UI/VornaTravel/UITravelMessage");
    public static readonly UIData UIWelcomeTravel = new(nameof(UIWelcomeTravel), "Blueprints/UI/VornaTravel/UIWelcomeTravel");
    public static readonly UIData<TravelFunGiftPackModel> UIEnergyPack = new(nameof(UIEnergyPack), "Blueprints/UI/VornaTravel/UIEnergyPack");
    public static readonly UIData<PackPopInfo> UITravelPack = new(nameof(UITravelPack), "Blueprints/UI/VornaTravel/UITravelPack");
    public static readonly UIData<PackPopInfo> UITravelSpotPack = new(nameof(UITravelSpotPack), "Blueprints/UI/VornaTravel/UITravelSpotPack");
    public static readonly UIData<PackPopInfo> UITravelStepPack = new(nameof(UITravelStepPack), "Blueprints/UI/VornaTravel/UITravelStepPack");
    public static readonly UIData<AttackRewardResultData> UIAttackRewardResult = new(nameof(UIAttackRewardResult), "Blueprints/UI/VornaTravel/AttackRewardResult");
    public static readonly UIData UITravelEmpty = new(nameof(UITravelEmpty), "Blueprints/UI/VornaTravel/UITravelEmpty");
    public static readonly UIData UITravelPowerLackJump = new(nameof(UITravelPowerLackJump), "Blueprints/UI/VornaTravel/UITravelPowerLackJump");
    public static readonly UIData<UITravelInviteData> UITravelInvite = new(nameof(UITravelInvite), "Blueprints/UI/VornaTravel/UITravelInvite");
    public static readonly UIData UITravelLongPressTutorial = new(nameof(UITravelLongPressTutorial), "Blueprints/UI/VornaTravel/UITravelLongPressTutorial");

    public static readonly UIData UITravelMap = new(nameof(UITravelMap), "Blueprints/UI/VornaTravel/Map/UITravelMap");

    public static readonly UIData<PackPopInfo> UITravelLinkPack = new("UILinkPack", "Blueprints/UI/VornaTravel/LinkPack/UILinkPack");

    public static readonly UIData UITravelPhotos = new(nameof(UITravelPhotos), "Blueprints/UI/VornaTravel/Photo/UITravelPhotosNew");
    public static readonly UIData<UITravelDetailPhotoData> UITravelDetailPhoto = new(nameof(UITravelDetailPhoto), "Blueprints/UI/VornaTravel/Photo/UITravelDetailPhoto");
    public static readonly UIData<UITravelAutoCloseDetailPhotoData> UITravelAutoCloseDetailPhoto = new(nameof(UITravelAutoCloseDetailPhoto), "Blueprints/UI/VornaTravel/Photo/UITravelAutoCloseDetailPhoto");

    public static readonly UIData<Action?> UITravelActivity = new(nameof(UITravelActivity), "Blueprints/UI/VornaTravel/Activity/UITravelActivity");

    public static readonly UIData<PowerMaxChangeData> PowerMaxChangePanel = new(nameof(PowerMaxChangePanel), "Blueprints/UI/VornaTravel/PowerMax/PowerMaxChangePanel");

    public static readonly UIData UIGambling = new(nameof(UIGambling), "Blueprints/UI/Gambling/Game/UIGambling") { Kind = UIKind.Table };

    public static readonly UIData UISyntheticFruits = new(nameof(UISyntheticFruits), "Blueprints/UI/SyntheticFruits/UISyntheticFruits") { Kind = UIKind.Game };
    public static readonly UIData UISynthetisFruitsSetting = new(nameof(UISynthetisFruitsSetting), "Blueprints/UI/SyntheticFruits/UISynthetisFruitsSetting");
    public static readonly UIData UISyntheticFruitsRevive = new(nameof(UISyntheticFruitsRevive), "Blueprints/UI/SyntheticFruits/UISyntheticFruitsRevive");
    public static readonly UIData UISyntheticFruitsGuide = new(nameof(UISyntheticFruitsGuide), "Blueprints/UI/SyntheticFruits/UISyntheticFruitsGuide");
    public static readonly UIData UISyntheticFruitsResult = new(nameof(UISyntheticFruitsResult), "Blueprints/UI/SyntheticFruits/UISyntheticFruitsResult");
    public static readonly UIData<MiniGame.IMiniGameRankData> UISyntheticFruitsRank = new(nameof(UISyntheticFruitsRank), "Blueprints/UI/SyntheticFruits/UISyntheticFruitsRankNew");

    public static readonly UIData UIBlockElimination = new(nameof(UIBlockElimination), "Blueprints/UI/BlockElimination/UIBlockElimination") { Kind = UIKind.Game };
    public static readonly UIData UIBlockEliminationSetting = new(nameof(UIBlockEliminationSetting), "Blueprints/UI/BlockElimination/UIBlockEliminationSetting");
    public static readonly UIData UIBlockEliminationResult = new(nameof(UIBlockEliminationResult), "Blueprints/UI/BlockElimination/UIBlockEliminationResult");
    public static readonly UIData UIBlockEliminationRevive = new(nameof(UIBlockEliminationRevive), "Blueprints/UI/BlockElimination/UIBlockEliminationRevive");
    public static readonly UIData<MiniGame.IMiniGameRankData> UIBlockEliminationRank = new(nameof(UIBlockEliminationRank), "Blueprints/UI/BlockElimination/UIBlockEliminationRankNew");
    public static readonly UIData<MiniGame.EndRequestTipsData> UIEndRequestTips = new(nameof(UIEndRequestTips), "Blueprints/UI/BlockElimination/UIEndRequestTips");

    public static readonly UIData<long?> UIHallLinkPack = new(nameof(UIHallLinkPack), "Blueprints/UI/Store/HallLinkPack/UIHallLinkPack");

    /// <summary>The window of each kind of travel gift pack.</summary>
    public static readonly IReadOnlyDictionary<GiftPackType, UIData<PackPopInfo>> PackUIMap = new Dictionary<GiftPackType, UIData<PackPopInfo>>
    {
        [GiftPackType.RestrictedType] = UITravelPack,
        [GiftPackType.LinkType] = UITravelLinkPack,
        [GiftPackType.ActivityType] = UITravelStepPack,
        [GiftPackType.AchievementType] = UITravelSpotPack,
    };

    public static UIData? GetUIData(GiftPackType type) => PackUIMap.GetValueOrDefault(type);

    public static UIData? Find(string name) => typeof(UIDataMgr).GetField(name)?.GetValue(null) as UIData;
}
