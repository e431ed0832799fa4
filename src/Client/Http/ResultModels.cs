/*
 * Carries data between the game backend and the client as plain objects: accounts, passes, gift
 * packs, sign-in, rankings, activities and settings. A JSON decoder fills the public fields and
 * the caller reads them; nothing here validates, computes or clamps a value. Larger replies are
 * trees, in which an outer model holds lists of smaller ones and some reward models are reused
 * across features. A member that the JSON leaves out keeps its C# default: null for text, lists
 * and nested objects, 0 for numbers, false for flags. Readers therefore check for null at each
 * level, and a change to a member's name or type changes what the decoder accepts.
 */
namespace VornaSwagger;

public partial class AccountAcquisitionInfoModel
{
    public int id;
    public bool isShowNew, isShowInvite;
    public string? inviteCode, commitCode;
    public int inviteNum;
    /// <summary>
    /// Despite the suffix, these are plain long numbers, not System.TimeSpan values, so they need
    /// an explicit conversion before date arithmetic. showEndTimeSpan is stored apart from
    /// endTimeSpan, so the two may differ and a check must pick the one it means.
    /// </summary>
    public long beginTimeSpan, endTimeSpan, showEndTimeSpan;
    /// <summary>
    /// Both this list and the rewardModels list inside an entry may be null, so walking down to the
    /// single rewards takes two checks.
    /// </summary>
    public List<AcquisitionGiftPackModel>? giftPackModels;
}

public partial class AccountActivityBoxInfo { public int boxId, boxNum; }

public partial class AccountAdBannerModel { public List<AdBannerModel>? bannerModel; }

public partial class AccountAdChestSpeedModel { public int speedTime, dailyNum, speedNum; public bool isShow; }

public partial class AccountAdFragmentRewardModel
{
    /// <summary>
    /// The counters come as sent, with no clamping. A remainder worked out as dailyNum - receiveNum
    /// can fall below zero, for instance 3 - 4 = -1, so limit it before showing it.
    /// </summary>
    public int receiveNum, dailyNum;
    public bool isShow;
    public List<TreasureInfoModel>? rewardModels;
}

public partial class AccountAdGoldPopupModel { public long id; public int golds; public bool isShow; }

public partial class AccountAdShopModel { public bool canReceive; public List<AdShopConfigModel>? configModels; }

public partial class AccountAdShopNewModel
{
    public bool canReceive;
    /// <summary>
    /// An entry here bundles a list of rewards under one id and one isReceived flag, whereas an
    /// AdShopConfigModel entry describes a single reward. Code written for the one shape can't read
    /// the other.
    /// </summary>
    public List<AdShopConfigNewModel>? configModels;
    public bool homeSwitch;
    public int homeLevelLimit;
    /// <summary>
    /// Test this flag before using doubleRewardMultiple. If the multiple is left out of the JSON it
    /// is 0, and a reward of 50 times 0 would show as 0.
    /// </summary>
    public bool isDouble;
    public int doubleRewardMultiple;
}

public partial class AccountAdUndoModel { public int adUndoNum; public bool isShow, isLimit, isDailyLimit; }

public partial class AccountAvatarForbideContentModel
{
    public string? title;
    /// <summary>
    /// Texts are picked by comparing this id with the client's language. A list may hold no entry
    /// for that language, so the lookup needs a fallback.
    /// </summary>
    public int languageId;
    public string? content;
}

public partial class AccountAvatarForbideModel
{
    public bool isForbide;
    /// <summary>
    /// A number here, while expireTime in AccountVipModel, AccountExperienceAddModel and
    /// AccountSkinChestSlotModel is text with the number in expireTimeSpan. Code copied between
    /// these models has to switch members.
    /// </summary>
    public long expireTime;
    public List<AccountAvatarForbideContentModel>? languageList;
}

public partial class AccountAvatarModel { public string? avatar; }

public partial class AccountAvatarNewModel { public string? headerUrl, dynamicHeader; }

public partial class AccountBuyPassModel
{
    public bool isBuy;
    public int fSeasonId;
    /// <summary>
    /// The same end is carried as text here and as a number in endTimeSpan. Nothing links the two
    /// fields, so code that changes one must change the other; the number is the one to compare
    /// with a clock.
    /// </summary>
    public string? endTime;
    public long endTimeSpan;
    public int redisKeyVersion;
}

public partial class AccountChatRoomGiftPackModel
{
    /// <summary>
    /// Entries are packs that hold their own rewardConfig list, so the rewards sit two levels below
    /// this model.
    /// </summary>
    public List<ChatRoomGiftPackConfigModel>? configModels;
    public bool canBuy;
}

public partial class AccountCoinBoxModel
{
    public long coinBoxId;
    public int productId, currentNum, limitNum, extraNum;
    /// <summary>
    /// Delivered as a value, not worked out from the counts. Raising currentNum to limitNum in
    /// memory, say from 9 to 10 of 10, leaves this flag false until it is set or the model is
    /// loaded again.
    /// </summary>
    public bool isFull;
}

public partial class AccountCoinGiftPackModel
{
    /// <summary>
    /// packId and configId are separate numbers of different width. AccountCoinGiftPackRewardModel
    /// repeats packId as a long, which lets a claim result be matched with its pack.
    /// </summary>
    public long packId;
    public int configId;
    public long accountId;
    public int limitNum, buyNum, productId, spentType, tagId;
    /// <summary>
    /// Prices are binary floating point, so sums can miss an exact decimal: 0.1 + 0.2 is not equal
    /// to 0.3. Compare with a tolerance and round for display.
    /// </summary>
    public double spentAmount, spentDiscount;
    public int sort;
    public string? rewardUrl;
    public int rewardCount, giftPackType;
    public long expireTimeSpan;
    /// <summary>
    /// A single nested object, unlike the reward lists of other packs, and null if the JSON has
    /// none. It has its own limitNum beside its receiveNum; don't mix that up with the pack's
    /// limitNum, which stands beside buyNum.
    /// </summary>
    public AccountCoinGiftPackRewardModel? reward;
}

public partial class AccountCoinGiftPackRewardModel
{
    public long packId;
    public int receiveNum, limitNum;
    public List<TreasureInfoModel>? rewardModels;
}

public partial class AccountDaySignInInfoModel
{
    public int signInType, dayCount;
    public string? dayTime;
    public long dayTimeSpan;
    public bool isSignIn;
    /// <summary>
    /// The retroactive and ad counters appear under the same names in AccountSignInInfoModel, but
    /// the two classes share no base, so a change to one has to be repeated in the other.
    /// </summary>
    public int daySignInType, retroactiveTimes, retroactiveSpend, adReceiveNum, adLimitNum;
    public List<JsonRewardTypeModel>? rewardModels;
}

public partial class AccountExperienceAddModel
{
    /// <summary>
    /// A snapshot from the moment of the reply. It does not flip when the clock passes
    /// expireTimeSpan, so an object kept in memory can still say false after the time has run out.
    /// </summary>
    public bool isExpired;
    public string? expireTime;
    public long expireTimeSpan;
}

public partial class AccountGameHelpSkinchestModel
{
    public int receiveNum, limitNum, helpTime;
    /// <summary>
    /// An entry has separate isHelp, isReceive and isRebate flags for one friendId, so progress is
    /// counted by walking the list with the flag in question, not by its length.
    /// </summary>
    public List<GameHelpFriendModel>? helpModels;
}

public partial class AccountGoldPassDetailModel
{
    /// <summary>
    /// Pairs the season's settings with the account's own progress. The two are decoded
    /// independently, so check both for null before combining them, for instance before comparing
    /// level with maxLevel.
    /// </summary>
    public GoldPassConfigModel? goldPassConfig;
    public AccountGoldPassInfoModel? accountGoldPass;
}

public partial class AccountGoldPassInfoModel
{
    /// <summary>
    /// level, levelType, levelExp and experience are repeated in AccountGoldPassLevelModel and
    /// AccountGoldPassModel without a common base. A cached copy of one is refreshed from another
    /// member by member.
    /// </summary>
    public int level, levelType, levelExp, experience, golds;
    public bool isBuy;
    public int totalExperience;
    public List<AccountGoldPassRewardModel>? accountRewardModels;
}

public partial class AccountGoldPassLevelModel { public int level, levelType, levelExp, experience; }

public partial class AccountGoldPassModel
{
    public int level, levelType, levelExp, experience;
    public bool isHasReward;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
    /// <summary>
    /// Has its own begin and end, apart from beginTimeSpan and endTimeSpan above, so the time for
    /// showing the pass and the time of the season can differ.
    /// </summary>
    public GoldPassShowConfigModel? goldPassShowConfig;
}

public partial class AccountGoldPassRewardModel
{
    /// <summary>
    /// One row describes two rewards side by side: the plain members form one and those starting
    /// with pass the other. Keep the sets apart when mapping them, because their types match and a
    /// mix-up compiles.
    /// </summary>
    public int level, levelType, rewardType, rewardValue, rewardSourceId;
    public string? rewardUrl;
    public int propType, passRewardType, passRewardValue, passRewardSourceId;
    public string? passRewardUrl;
    /// <summary>
    /// status belongs to the plain reward and passStatus to the pass reward. They are separate
    /// numbers, so updating one after a claim leaves the other as it was.
    /// </summary>
    public int passPropType, status, passStatus;
}

public partial class AccountInfoModel
{
    public bool isOffical;
    /// <summary>
    /// Held as a long. The profile has no accountId member, so code that joins it with ranking or
    /// friend data has to take the account id from elsewhere.
    /// </summary>
    public long showNumId;
    public int levelId, experience, gender;
    public string? name, avatar, dynamicHeader;
    /// <summary>
    /// The country is nationalId here and in AccountModel, but nationalityID in the ranking models.
    /// Copying by member name between them would silently leave it at 0.
    /// </summary>
    public int avatarFrameId, nationalId;
    public string? nationalName, nationalIcon;
    public bool isVip;
    public int currentSegmentId, startNum;
    public string? signature;
    public int constellationType, broadcastStatus, likeCount;
    public long nameUpdateTime;
    public int colorfulNickname, cover, decoration, playerInfoTheme;
    /// <summary>
    /// winPercent in an entry is delivered ready-made. Working it out from winCount and
    /// gameTotalCount needs a guard against zero games and a cast, because 3 / 4 on two ints gives
    /// 0.
    /// </summary>
    public List<GameRatePercentModel>? gameRatePercentList;
}

public partial class AccountInfoNewModel
{
    /// <summary>
    /// The profile is one level down, beside the settings with the updateHeaderUrlCD and
    /// updateNameCD values. A null result can come with a filled updateConfig, so check them
    /// separately.
    /// </summary>
    public AccountInfoModel? result;
    public UpdateAccountConfigModel? updateConfig;
}

public partial class AccountLinkGiftPackLinkModel
{
    public long giftPackLinkId;
    public int giftPackLinkConfigId, status;
    /// <summary>
    /// A long, while productId in the other pack models is an int. A cast to int can wrap:
    /// 3000000000 becomes -1294967296 in an unchecked context.
    /// </summary>
    public long productId;
    public bool free;
    public List<LinkGiftPackLinkBoxModel>? rewardModels;
}

public partial class AccountLinkGiftPackListModel
{
    /// <summary>
    /// isHaveNew is a number, so it has to be compared with a value and can't stand alone as a
    /// condition. selectPackId is an int that compiles against both giftPackId and configId of an
    /// entry, so choosing the wrong one gives no error.
    /// </summary>
    public int selectPackId, isHaveNew;
    /// <summary>
    /// Top of a deep tree: a pack holds links, a link holds boxes in rewardModels, and a box holds
    /// the single rewards. The list at each step may be null.
    /// </summary>
    public List<AccountLinkGiftPackModel>? list;
}

// beginTime and endTime are Unix seconds.
public partial class AccountLinkGiftPackModel
{
    public long giftPackId;
    public int configId;
    /// <summary>
    /// Subtracting gives a length in seconds, so a difference of 86400 is one day.
    /// ServerNodeDataModel.serviceCurrentTime counts milliseconds and has to be divided by 1000
    /// before it is compared with these.
    /// </summary>
    public long beginTime, endTime;
    public int status, sort;
    /// <summary>
    /// Images are chosen by the languageId of an entry, and either image address in the chosen
    /// entry may still be null.
    /// </summary>
    public List<GiftPackImgModel>? imgConfigs;
    public List<AccountLinkGiftPackLinkModel>? giftPackLinkModels;
}

public partial class AccountLuckydrawActivityModel
{
    public int id, productId, discount;
    public bool canBuy;
    /// <summary>
    /// buyNum and drawNum count different things and move separately.
    /// LuckydrawActivityDrawResultModel brings a drawNum too, so the number here stays old after a
    /// draw until the caller copies that one over.
    /// </summary>
    public int buyNum, drawNum;
    public long refreshTimeSpan;
    public bool isDaily;
    public int limitNum;
    /// <summary>
    /// An entry is a slot with its own sort and a list of rewards, not a single reward, so a slot
    /// can show several items.
    /// </summary>
    public List<LuckydrawActivityRewardModel>? rewardModels;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
}

public partial class AccountModel
{
    public int id;
    public long showNumId;
    public int gender;
    /// <summary>
    /// token travels in the same object as the display data, so logging or storing the whole
    /// account writes the token out as well.
    /// </summary>
    public string? token, name, avatar, avatarUrl, dynamicHeader;
    public int nationalId;
    public string? nationalName, nationalIcon;
    public int registerType, loginType, languageId;
    public bool isStop, isAddDiamond, isRegister;
    /// <summary>
    /// Host and port of a node, both as text. The port has to be parsed before a socket can use it,
    /// and int.Parse throws on null, so check it first.
    /// </summary>
    public NodeDataModel? zkModel;
}

public partial class AccountNobleCurrencyRecordModel
{
    public int type;
    /// <summary>
    /// The three amounts arrive separately and nothing here ties them together. With 500 before, 20
    /// as count and 480 after, the count has to be subtracted, so read afterCount as given instead
    /// of adding.
    /// </summary>
    public long count, beforeCount, afterCount, tradeTimeSpan;
    public List<NobleChangeTypeLanguageModel>? languageTypeList;
}

public partial class AccountNobleExchangeItemListModel
{
    public int nobleLevel;
    /// <summary>
    /// nowTimeSpan arrives with the items, so their begin and end can be compared with the reply's
    /// own time and not with the device clock. It is fixed when the reply is made; a screen that
    /// stays open has to add the time elapsed since then.
    /// </summary>
    public long nobleCoin, nowTimeSpan;
    public List<AccountNobleExchangeItemModel>? items;
}

public partial class AccountNobleExchangeItemModel
{
    /// <summary>
    /// itemId is an int here but a long in AccountNobleExchangeModel and
    /// AccountNobleExchangeRecordModel. Comparing them widens without loss; storing the long back
    /// here needs a cast.
    /// </summary>
    public int itemId, price, nobleLevel, itemType, itemKey, propType, roomGoodsType, linkGoodsId;
    public List<int>? tags;
    public string? itemUrl;
    public int itemCount, buyCount, limit;
    public long beginTimeSpan, endTimeSpan;
    /// <summary>
    /// isUnlock is an int, not a bool, so a condition has to compare it with a value. A member left
    /// out of the JSON reads as 0.
    /// </summary>
    public int sort, isUnlock;
    public List<NobleExchangeItemLanguageModel>? tipsLanguageList;
    /// <summary>
    /// Text inside the reply: decoding the outer object leaves it as a string, so its content needs
    /// a decode of its own after a check for null.
    /// </summary>
    public string? jsonConfig;
}

public partial class AccountNobleExchangeModel
{
    public long itemId;
    public int itemType, itemCount;
    public long itemValue;
    public string? itemUrl;
    public int price;
}

public partial class AccountNobleExchangeRecordModel
{
    public long itemId;
    public int itemType, itemCount;
    public string? itemUrl;
    public int price;
    public long exchangeTime;
}

public partial class AccountNobleLevelNoticeModel { public int level, beforeLevel; }

public partial class AccountNobleModel
{
    public long id;
    public int level;
    public long wealthNum;
    public string? expireTime;
    public long expireTimeSpan, nobleCurrency, updateTimeSpan;
    /// <summary>
    /// A list in spite of the singular name. To find the settings of the account's level, compare
    /// level with the level of the entries, not with the list index, and allow for no match.
    /// </summary>
    public List<NobleConfigModel>? configModel;
}

public partial class AccountNobleRecordModel
{
    public long id;
    public int changeType;
    /// <summary>
    /// Same pattern as in AccountNobleCurrencyRecordModel but with other member names and no texts
    /// attached; here the texts come through AccountNobleRecordResultModel.
    /// </summary>
    public long changeNum, beforeNum, afterNum;
    public string? createTime;
    public long createTimeSpan;
}

public partial class AccountNobleRecordResultModel
{
    public List<AccountNobleRecordModel>? recordModels;
    /// <summary>
    /// Lookup table for recordModels. A record's changeType selects an entry here, and its
    /// languageModels list then gives the text by languageId; either step can fail to match, so
    /// both need a fallback.
    /// </summary>
    public List<NobleChangeTypeModel>? changeTypeModels;
}

public partial class AccountPinCodeVerifyModel { public long expireTimeSpan; }

public partial class AccountPreferentialGiftPackModel
{
    public int id;
    public string? name;
    public int productId;
    public string? imageUrl;
    public List<PreferentialGiftPackDetailConfigModel>? rewardConfig;
    public int showTime, dayNum, discount;
    public bool isDaily;
    public int limitNum, sort, version;
    /// <summary>
    /// Text forms of the two numbers that follow. Their layout is not fixed by the type, so time
    /// checks are simpler and independent of culture when done on the numbers.
    /// </summary>
    public string? effectiveTime, expireTime;
    public long effectiveTimeSpan, expireTimeSpan;
    public int buyNum;
}

public partial class AccountPrizeQuizModel
{
    public int id, type;
    /// <summary>
    /// Text here, while spends is an int in AccountWagerModel and PrizeWheelConfigModel. It has to
    /// be parsed or split before it can be used in arithmetic.
    /// </summary>
    public string? spends;
    /// <summary>
    /// These are the wagers on offer, with their ranges and odds. accountWagerModels holds the
    /// account's own wagers, with amount and spend, and may be null if there are none.
    /// </summary>
    public List<PrizeQuizWagerModel>? wagerModels;
    public int limitNum, choiceNum;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan, roundId;
    public int roundNo;
    public bool isWager;
    public List<AccountWagerModel>? accountWagerModels;
    public string? roundBeginTime, roundEndTime;
    /// <summary>
    /// A second window inside the model: these two belong to the current round, while beginTimeSpan
    /// and endTimeSpan belong to the quiz as a whole. A countdown to the next draw and a check for
    /// the event's end need different pairs.
    /// </summary>
    public long roundBeginTimeSpan, roundEndTimeSpan;
}

public partial class AccountPrizeWheelModel { public bool isFirstReceive; public int receiveNum, ticketNum; }

public partial class AccountRechargeActivityModel
{
    public int id, packNo, productId;
    /// <summary>
    /// drawRewardConfig is a string, not a list of models, so the rewards in it are unavailable
    /// until that text is decoded separately.
    /// </summary>
    public string? imageUrl, drawRewardConfig;
    public int spentType;
    public double spentAmount;
    public bool isDaily;
    public int limitNum;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
    public bool canBuy;
    /// <summary>
    /// A long, as in RechargeActivityResultModel, which returns canBuy and buyNum after a purchase.
    /// Copy both into this model, otherwise the offer keeps the state from before the purchase.
    /// </summary>
    public long buyNum;
}

public partial class AccountRelateInfoModel
{
    public int registerType;
    public bool isRelated;
    /// <summary>
    /// The phone parts are text, which keeps leading zeros and signs. Turning "0044" into a number
    /// would leave 44.
    /// </summary>
    public string? areaCode, mobile, email, fThirdPartyAccountID;
}

public partial class AccountShopActivityModel { public int type; public long id; public string? giftPackInfo; }

public partial class AccountShopGiftPackModel
{
    /// <summary>
    /// order exists beside sort, which comes last in this class. They are independent numbers, so a
    /// list sorted by one need not follow the other.
    /// </summary>
    public int order;
    public long packId;
    public int configId, type, productId, spentType, spentCount;
    public long expireTimeSpan;
    public string? rewardUrl, rewardTitle, backgroundUrl;
    public int limitNum, buyNum, discount;
    /// <summary>
    /// Titles by language, beside the single rewardTitle. The entry for a language may be absent,
    /// so code using this list needs a rule for what to show then.
    /// </summary>
    public List<ShopGiftPackLanguageConfigModel>? languageConfig;
    public List<ShopGiftPackRewardConfigModel>? rewardConfig;
    public int sort;
}

public partial class AccountShopGiftPackRewardModel
{
    public long packId;
    public int receiveNum, limitNum;
    public List<TreasureInfoModel>? rewardModels;
}

public partial class AccountShopProductModel { public int nobleRebate, nobleLevel; }

public partial class AccountSigninGiftPackModel
{
    public long packId;
    public int productId;
    public string? endTime;
    /// <summary>
    /// nextReceiveTimeSpan is a moment of its own, apart from the end of the pack. A pack can still
    /// be running while the next claim lies ahead, so the two checks don't replace each other.
    /// </summary>
    public long endTimeSpan, nextReceiveTimeSpan;
    public int discount, popupNum, signinNum;
    public bool isBuy;
    public List<SigninGiftPackLanguageConfigModel>? languageConfig;
    /// <summary>
    /// One reward object for the pack as a whole. The rewards by day are in dayRewardConfig, where
    /// an entry has its own list, so a full overview has to read both members.
    /// </summary>
    public SigninGiftPackRewardConfigModel? rewardConfig;
    public List<SigninGiftPackDayRewardConfigModel>? dayRewardConfig;
}

public partial class AccountSigninGiftPackRewardModel
{
    public long packId;
    public bool isEnd;
    public int dayNum;
    /// <summary>
    /// Day entries with canReceive and isReceived, the same flags as in the pack's dayRewardConfig.
    /// After a claim, match them by dayNum to bring a cached AccountSigninGiftPackModel up to date.
    /// </summary>
    public List<SigninGiftPackDayReceiveModel>? receiveModels;
    public List<TreasureInfoModel>? rewardModels;
}

public partial class AccountSignInInfoModel
{
    public int signInType, retroactiveTimes, retroactiveSpend, adReceiveNum, adLimitNum;
    public List<SignInRewardInfoModel>? rewardInfos;
    /// <summary>
    /// Rewards for a number of days reached, kept apart from the rewards of single days in
    /// rewardInfos. They have their own isReceived flags, so claiming a day's reward leaves these
    /// unchanged.
    /// </summary>
    public List<SignInAccumulateRewardModel>? accumulateRewardInfos;
}

public partial class AccountSkinChestSlotModel
{
    public bool isExpired;
    public string? expireTime;
    /// <summary>
    /// Nullable, so no expiry (null) can be told from an expiry of 0. A comparison such as
    /// expireTimeSpan &lt; now is false for null, so handle null explicitly.
    /// </summary>
    public long? expireTimeSpan;
}

public partial class AccountSkinGiftPackModel
{
    public int id;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
    public List<SkinGiftPackInfoModel>? infoModels;
}

public partial class AccountStopUseModel { public bool isShow; public string? pinCode; }

public partial class AccountTokenModel { public string? token; }

public partial class AccountUndocardModel
{
    /// <summary>
    /// What is on sale sits here and what the account holds sits in infoModel. Checking the
    /// purchase limit takes both: limitNum from this object and buyNum from the other.
    /// </summary>
    public UndocardConfigModel? configModel;
    public UndocardInfoModel? infoModel;
}

public partial class AccountVipModel
{
    /// <summary>
    /// isVip is stored separately from vipId and expireTimeSpan, and nothing here makes them agree.
    /// Decide on one of them as the test for membership and use it throughout.
    /// </summary>
    public bool isVip, isIos;
    public int vipId;
    public string? expireTime;
    public long expireTimeSpan;
    public bool isReceived;
    public int subscribeType;
    public double skinChestSpeed;
}

public partial class AccountWagerModel { public int id, wagerNum, spends; }

public partial class AccountWeekcardModel
{
    /// <summary>
    /// Follows the same split as AccountUndocardModel: the offer here, the account's card in
    /// infoModel. Either one can be null without the other.
    /// </summary>
    public WeekcardConfigModel? configModel;
    public WeekcardInfoModel? infoModel;
}

public partial class AcquisitionGiftPackModel
{
    public int type, nodeNum;
    public string? imageUrl;
    public int giftPackNum, status;
    public List<AcquisitionGiftPackRewardModel>? rewardModels;
}

public partial class AcquisitionGiftPackRewardModel
{
    public int rewardType, rewardValue, rewardCount;
    public string? rewardUrl;
    public int propType, rewardSort;
}

public partial class ActivityConditionModel
{
    public int conditionTypeId;
    /// <summary>
    /// Both are doubles, so a progress value of currentCount / count does not throw when count is
    /// 0: 0 / 0 gives NaN and 5 / 0 gives infinity. Check count first, or a progress bar receives
    /// those values.
    /// </summary>
    public double count, currentCount;
    public int sort;
    public bool isComplete;
}

public partial class ActivityDetailInfoModel
{
    public int id, type;
    public bool isHasBanner;
    public string? bannerAddress;
    public int showLevel;
    public string? startTime;
    /// <summary>
    /// Two windows exist, one for the activity and one for showing it, both as text and as numbers.
    /// If it is shown from 100 and starts at 200, then at 150 it is visible but not running.
    /// </summary>
    public long startTimeSpan;
    public string? showStartTime;
    public long showStartTimeSpan;
    public string? endTime;
    public long endTimeSpan;
    public string? showEndTime;
    public long showEndTimeSpan;
    /// <summary>
    /// Raw text beside the decoded rewardModels. No code here turns one into the other, so a filled
    /// string does not imply a filled list.
    /// </summary>
    public string? rewardJsonString;
    /// <summary>
    /// Bounds for the client version as plain numbers. If maxVersionInt is left out of the JSON it
    /// is 0, and a check of version &lt;= maxVersionInt would then turn away all positive versions.
    /// </summary>
    public int minVersionInt, maxVersionInt;
    public List<ActivityRewardModel>? rewardModels;
    public int rewardId;
    /// <summary>
    /// The platform filter is present both as a list and as the single text in plate. A reader has
    /// to know which of the two is filled and treat null as its own case.
    /// </summary>
    public List<string>? plateList;
    public string? plate;
    public int minShowGold;
    public string? enterImageUrl, activeUrl;
    public bool isLocal;
    public int sort, onLineRoomNum;
    public string? newEnterImageUrl;
    public int businessType;
    public bool eventIsShow;
}

public partial class ActivityInfoModel
{
    /// <summary>
    /// All members of this class also occur in ActivityDetailInfoModel, which adds more after
    /// minShowGold. There is no common base, so a method that accepts one does not accept the
    /// other, and changes have to be made twice.
    /// </summary>
    public int id, type;
    public bool isHasBanner;
    public string? bannerAddress;
    public int showLevel;
    public string? startTime;
    public long startTimeSpan;
    public string? showStartTime;
    public long showStartTimeSpan;
    public string? endTime;
    public long endTimeSpan;
    public string? showEndTime;
    public long showEndTimeSpan;
    public string? rewardJsonString;
    public int minVersionInt, maxVersionInt;
    public List<ActivityRewardModel>? rewardModels;
    public int rewardId;
    public List<string>? plateList;
    public string? plate;
    public int minShowGold;
}

public partial class ActivityPopupInfoModel
{
    public int id, activeType, popCount, popType, popDays;
    public long maxAccountId;
    public string? popUrl, activeUrl;
    public int showLevel, propFormType, businessType, avatarId;
    public bool isActive;
    public string? showStartTime;
    /// <summary>
    /// Only the period for showing the popup is carried, with no begin or end of the activity
    /// itself. isActive and the version bounds are further conditions a caller has to combine with
    /// it.
    /// </summary>
    public long showStartTimeSpan;
    public string? showEndTime;
    public long showEndTimeSpan;
    public int minVersionInt, maxVersionInt;
    public List<string>? plateList;
    public string? plate;
}

public partial class ActivityRewardModel
{
    public int rewardId;
    public List<ActivityConditionModel>? conditions;
    public List<JsonRewardTypeModel>? rewards;
    /// <summary>
    /// Two independent flags, so isCanGet does not by itself say that the reward is still open.
    /// Read both before offering a claim, and set isReceived on the cached entry once the claim
    /// succeeds.
    /// </summary>
    public bool isReceived, isCanGet;
}

public partial class ActivitySeasonInfoModel
{
    public int seasonId;
    public string? mode;
    /// <summary>
    /// There is no begin time here, so the model can tell that a season has ended but not whether
    /// it has started.
    /// </summary>
    public long endTimeSpan, showEndTimeSpan;
}

public partial class ActivitySeasonRankInfoModel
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

public partial class ActivitySeasonRankModel
{
    public int seasonId, seasonNo;
    public string? mode;
    public long endTimeSpan, showEndTimeSpan;
    /// <summary>
    /// The ranking comes together with the season data, so a null or empty list can belong to a
    /// valid season that has no entries yet.
    /// </summary>
    public List<ActivitySeasonRankInfoModel>? rankInfos;
}

public partial class ActivitySeasonRewardResultModel
{
    /// <summary>
    /// Check this first. If it is false, rewardModels may be null and rankNo may be no more than
    /// the default 0, which is not a rank to show.
    /// </summary>
    public bool hasReward;
    public int rankNo;
    public List<TreasureInfoModel>? rewardModels;
}

public partial class AdBannerModel { public int adBannerType; public bool isShow; }

public partial class AdConfigModel { public List<AdIdConfigModel>? adIdConfig; }

public partial class AdConfigNewModel { public List<AdIdConfigNewModel>? adIdConfig; }

public partial class AdIdConfigModel
{
    public int type;
    /// <summary>
    /// One member for each placement, so a new placement needs a new field. AdIdConfigNewModel uses
    /// one row for each placement instead, with the name and the id as data.
    /// </summary>
    public string? shop, signIn, skinFragment, undo, chestSpeed, giftPack, chatRoom;
}

public partial class AdIdConfigNewModel { public int type, adType; public string? name, adId; }

public partial class AdShopConfigModel
{
    public int id, rewardType;
    public long rewardKey;
    public string? rewardUrl;
    public int rewardCount, propType, level;
    public bool isReceived;
}

public partial class AdShopConfigNewModel
{
    public int id;
    /// <summary>
    /// A list where AdShopConfigModel keeps the reward members directly. A reward here has no
    /// isReceived flag of its own, since that flag belongs to the entry as a whole.
    /// </summary>
    public List<AdShopRewardConfigModel>? rewardModels;
    public int level;
    public bool isReceived;
}

public partial class AdShopRewardConfigModel
{
    public int rewardType;
    public long rewardKey;
    public string? rewardUrl;
    public int rewardCount, propType;
}

public partial class AvatarModel { public int id; public string? avatar; }

public partial class BackgroundImageModel
{
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
    public int iconId;
    public string? iconBeginTime, iconEndTime;
    /// <summary>
    /// The icon has its own period inside the model. iconId has to be checked against these two and
    /// the images against beginTimeSpan and endTimeSpan, or one would appear or vanish with the
    /// other.
    /// </summary>
    public long iconBeginTimeSpan, iconEndTimeSpan;
    public string? startupImage, homeImage, gamePoleImage;
    public int backUrlImgId;
    /// <summary>
    /// A second set of addresses for the three images above. Members of either set can be null, so
    /// code that prefers one set needs a fallback to the other for each image.
    /// </summary>
    public string? astcHomeImage, astcStartupImage, astcGamePoleImage;
}

public partial class BannerActivityInfoModel
{
    public int id, type;
    public List<BannerImageJsonConfig>? bannerImgList;
    public string? activeUrl;
    public int showLevel, sort;
    public string? showStartTime;
    public long showStartTimeSpan;
    public string? showEndTime;
    public long showEndTimeSpan;
    public int minVersionInt, maxVersionInt;
    public List<string>? plateList;
    public int minShowGold;
}

public partial class BannerImageJsonConfig { public int languageId; public string? imageUrl; }

// The store logic decodes the reply of a purchase validation into it and shows the rewards.
public partial class BaseRewardModels { public List<RewardResultModel>? rewardModels; }

public partial class BingoGameDegreeModel
{
    public int degree;
    public List<GoldRewardModel>? goldModels;
    /// <summary>
    /// The weights come without a total, so a share has to be worked out over the list: 30 among
    /// 30, 50 and 20 is 30 / 100, or 30 percent. Cast before dividing, and guard against a sum of
    /// 0.
    /// </summary>
    public List<SkinChestWeightModel>? chestModels;
}

public partial class BingoGameRewardModel { public int gameMode; public List<BingoGameDegreeModel>? degreeModels; }

public partial class BingoNoviceModel { public bool isFirst; public List<BingoNoviceRewardModel>? rewardModel; }

public partial class BingoNoviceRewardModel { public int propId, propType, count; }

public partial class ChampionShipConfigModel
{
    public int configId;
    public long groupId;
    public string? backgroundImageUrl, propUrl;
    public int unLockRankCount;
    public List<ChampionShipProcessModel>? processModels;
    public List<ChampionShipRankRewardModel>? rankRewardModels;
    /// <summary>
    /// Popup images by language. Match on languageId and provide a fallback, because the list may
    /// be null or have no entry for the language.
    /// </summary>
    public List<ChampionShipPopUrlModel>? popUrlModels;
    public long beginTimeSpan, endTimeSpan, showEndTimeSpan;
}

public partial class ChampionShipEnterModel
{
    public long groupId;
    public string? enterImageUrl, propUrl;
    public long currentPropNum;
    public bool isShowRedPoint;
    public long beginTimeSpan, endTimeSpan, showEndTimeSpan;
}

public partial class ChampionShipPopUrlModel { public int languageId; public string? imageUrl; }

public partial class ChampionShipProcessModel
{
    /// <summary>
    /// An entry tells whether it was received but not whether it was reached. For that, compare
    /// propCount with currentPropNum from ChampionShipRankModel: at 120, steps of 50 and 100 are
    /// reached and one of 200 is not.
    /// </summary>
    public int groupNo, propCount, boxImgId;
    public string? boxImgUrl;
    public List<ChampionShipRewardModel>? rewards;
    public bool isReceived;
    public int sort;
}

public partial class ChampionShipRankInfoModel
{
    public int rankNo;
    public long accountId, prettyId;
    public string? name, headerUrl;
    public long propNum;
}

public partial class ChampionShipRankModel
{
    public ChampionShipConfigModel? championShipConfig;
    public List<ChampionShipRankInfoModel>? championShipRankInfo;
    /// <summary>
    /// The account's own amount, given apart from the ranking. It is usable even if
    /// championShipRankInfo has no row for the account.
    /// </summary>
    public long currentPropNum;
}

public partial class ChampionShipRankRewardModel
{
    public List<ChampionShipRewardModel>? rewards;
    /// <summary>
    /// A range of places, not a single one. With both bounds at 1, place 1 matches only if the
    /// comparison includes both ends.
    /// </summary>
    public int minRank, maxRank;
}

public partial class ChampionShipRewardModel
{
    public int rewardType, propType, limitTime, tagImageId;
    public string? tagImageUrl;
    public int imageId, rewardValue;
    public string? rewardUrl;
    /// <summary>
    /// A long, while count in GiftBoxRewardModel is an int, so code that treats both alike should
    /// work with the wider type.
    /// </summary>
    public long count;
    public int rewardSort;
    /// <summary>
    /// Content of a reward that is itself a box. The nesting stops there, since GiftBoxRewardModel
    /// has no such list; its picture address is imageUrl, not rewardUrl.
    /// </summary>
    public List<GiftBoxRewardModel>? giftBoxRewards;
}

public partial class ChampionShipRewardResultModel
{
    public bool hasReward;
    public int rankNo;
    /// <summary>
    /// Reuses the reward model of the travel game, whose rewardCount is a long, so it can't be
    /// handed to code that expects a list of RewardResultModel.
    /// </summary>
    public List<TravelFunRewardResultModel>? rewardModels;
}

public partial class ChangeMobileRepModel { public int resultCodeEnum; public string? mobile, areaCode; }

public partial class ChatRoomGiftPackConfigModel
{
    public int id;
    public string? name;
    public int productId, rewardType, rewardCount;
    public List<ChatRoomGiftPackDetailConfigModel>? rewardConfig;
    public bool isDefault;
    public int sort, version;
    public string? effectiveTime, expireTime;
    public long effectiveTimeSpan, expireTimeSpan;
    public int lotteryCount, giftPackType;
}

public partial class ChatRoomGiftPackDetailConfigModel
{
    public int propId, propType, rewardCount;
    public string? propImageUrl;
    public int sort;
}

public partial class CheckAccountStopModel { public bool canStop; public long beginTimeSpan; public int stopDays; }

// allowedTimeUnx is Unix seconds.
public partial class CheckCanUnboundResModel
{
    public bool canUnbound;
    /// <summary>
    /// The waiting time is this value minus the current Unix seconds: 1700003600 - 1700000000 =
    /// 3600, one hour. The result is negative once the moment has passed, so limit it to 0 before
    /// showing it.
    /// </summary>
    public long allowedTimeUnx;
    public int operationType;
}

public partial class CheckVisitorAccountModel { public bool hasVisitor, isBind; }

public partial class ClientConfig
{
    public int mailTipShowTimes, jumpGameMode;
    public string? privacyVersion;
    /// <summary>
    /// privacySwitch also exists in ServerNodeDataModel and shuMeng in ClientSwitchModel. They are
    /// separate copies from separate objects, so a change of the source a feature reads can change
    /// its behaviour.
    /// </summary>
    public bool shuMeng, privacySwitch, openInstallSwitch, tidefinSwitch;
}

public partial class ClientSwitchModel { public bool shuMei, crash, emoji, iosMute, shuMeng; }

public partial class CurrencyTypeSelectOption { public int currencyType; public string? display; }

public partial class EmailAndCurrencyType
{
    public string? email;
    /// <summary>
    /// The current choice. Its label comes from the option with the same currencyType; the list may
    /// be null or lack it, so the label needs a fallback.
    /// </summary>
    public int currencyType;
    public List<CurrencyTypeSelectOption>? currencyTypeSelectOptions;
}

public partial class FacebookEnterConfigModel
{
    public bool isShow;
    public int days;
    /// <summary>
    /// Separate from isShow, so the entry in the settings can be switched independently of the
    /// other one. Test the flag that belongs to the place being drawn.
    /// </summary>
    public bool settingIsShow;
    public string? enterUrl;
}

public partial class FaqModuleModel
{
    public int moduleId;
    public string? mTitle;
    /// <summary>
    /// The module's language member is mLanguageId, while its questions use languageId. Filter both
    /// levels, as nothing here forces them to agree.
    /// </summary>
    public int mLanguageId;
    public List<FaqQuestionModel>? faqList;
}

public partial class FaqQuestionModel { public int languageId; public string? title, answer; public int sort; }

public partial class FbUserInfoModel { public string? id, name; }

public partial class FeedbackMsgListNewModel
{
    public long msgId;
    /// <summary>
    /// Stands where FeedbackMsgModel has accountId; the remaining members are the same. A method
    /// for one type still doesn't take the other, because they share no base.
    /// </summary>
    public bool isOther;
    public string? content;
    public bool isRead;
    public long feedbackTimeSpan;
    public string? imgUrl, replyImgUrl, replyUrl;
}

public partial class FeedbackMsgModel
{
    public long msgId;
    public int accountId;
    public string? content;
    public bool isRead;
    public long feedbackTimeSpan;
    public string? imgUrl, replyImgUrl, replyUrl;
}

public partial class FeedbackUpLoadInfoModel
{
    /// <summary>
    /// Text members that an upload uses together, and each may be null. Check the set before
    /// starting, so that a partial reply fails early and not in the middle of a transfer.
    /// </summary>
    public string? identityId, token, bucket, identityPoolId, logins, region, roleArn, feedbackFileAddress;
}

public partial class FilePresignedUrlModel { public string? presignedUrl, fileKey; }

public partial class FileUpLoadInfoModel
{
    /// <summary>
    /// Repeats the members of FeedbackUpLoadInfoModel and adds two further target addresses. Pick
    /// the address by purpose, as the type can't stop a report from going to the feedback address.
    /// </summary>
    public string? identityId, token, bucket, identityPoolId, logins, region, roleArn, fileAddress, feedbackFileAddress,
        reportFileAddress;
}

public partial class ForceUpdateModel { public bool isForce; public string? imageUrl; }

public partial class FragmentComposeConfigModel { public int id, type, spentType, spentNum; }

public partial class FragmentComposeInfoModel
{
    public LimitSkinModel? skinModel;
    public List<FragmentComposeConfigModel>? config;
    public List<FragmentComposeRewardConfigModel>? rewardConfig;
}

public partial class FragmentComposeInfoV2Model
{
    /// <summary>
    /// Replaces the single skinModel of FragmentComposeInfoModel with the current and the next
    /// limited skin, both with a period of their own. Either may be null, for example when no next
    /// skin is set.
    /// </summary>
    public FragmentComposeLimitSkinConfigModel? limitSkinConfig, limitSkinNextConfig;
    public List<FragmentComposeConfigModel>? config;
    public List<FragmentComposeRewardConfigModel>? rewardConfig;
    public List<FragmentComposeRewardModel>? rewardModels;
}

public partial class FragmentComposeLimitSkinConfigModel
{
    public int skinId, skinFragmentCount;
    public string? skinFragmentImageUrl;
    public long beginTimeSpan, endTimeSpan;
}

public partial class FragmentComposeRewardConfigModel
{
    /// <summary>
    /// Text here, while the id in FragmentComposeConfigModel is an int. Comparing the two needs a
    /// conversion, and int.Parse throws if this is null.
    /// </summary>
    public string? id;
    public List<FragmentComposeWeightConfigModel>? weightConfig;
}

public partial class FragmentComposeRewardModel
{
    public int skinId, skinFragmentCount;
    public string? skinFragmentImageUrl;
    public int skinQuality;
}

public partial class FragmentComposeWeightConfigModel { public int type, skinQuality, weight; }

public partial class FruitGameConfigModel
{
    public bool isEnable;
    public string? url, imgUrl;
    public long beginTimeSpan;
    public string? beginTime;
    public long endTimeSpan;
    public string? endTime;
    /// <summary>
    /// A further condition beside isEnable and the period. The three are independent, so passing
    /// one says nothing about the others.
    /// </summary>
    public int minLevel;
    public List<FruitGameLanguageConfigModel>? languageConfig;
}

public partial class FruitGameLanguageConfigModel { public int languageId; public string? title; }

public partial class GameEntranceModel { public int type; public long showStartTimeSpan, showEndTimeSpan; }

public partial class GameHelpFriendModel { public long friendId; public bool isHelp, isReceive, isRebate; }

public partial class GameInfoModel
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

public partial class GameMailAttachmentModel
{
    /// <summary>
    /// gameMailId can be matched with the id of a GameMailModel, which lets an attachment be traced
    /// back once it has been taken out of its mail's list.
    /// </summary>
    public int gameMailId, attachmentId, type, value, sort, count, tradeType, sourceId;
    public string? sourceUrl;
    public int effectiveTime, rewardType;
}

// sendTime and overdueDateTime carry Unix seconds as decimal text.
public partial class GameMailModel
{
    public int id, languageId;
    public string? title, content;
    public int type;
    /// <summary>
    /// Parse sendTime to a long before sorting or comparing. As text, "999999999" sorts after
    /// "1000000000" although it is the earlier moment. long.TryParse returns false for null instead
    /// of throwing.
    /// </summary>
    public string? source, sendTime;
    /// <summary>
    /// Reading a mail and collecting its attachments are tracked apart, so a mail can be read and
    /// still have something to collect.
    /// </summary>
    public bool isRead, isGet;
    public string? overdueDateTime;
    public List<GameMailAttachmentModel>? attachmentList;
    public int appType, minAppVersion, maxAppVersion, isMajor;
}

public partial class GameModelRecommendListModel
{
    public int gameId, gameMode;
    public List<int>? goldFloorsList, gameBet;
    /// <summary>
    /// JSON object keys are text, hence the string key; a number has to be converted before the
    /// lookup. Use TryGetValue, since the indexer throws KeyNotFoundException for an absent key.
    /// </summary>
    public Dictionary<string, long>? enterLimitList;
}

public partial class GameRatePercentModel { public int gameId, gameTotalCount, winCount; public double winPercent; }

public partial class GiftBoxRewardModel
{
    public int propType, rewardValue, count, limitTime, imageId, tagImageId, rewardSort;
    public string? imageUrl, tagImageUrl;
}

public partial class GiftPackDetailConfigModel { public int rewardType, rewardKey, propType, rewardValue; }

public partial class GiftPackImgModel { public int languageId; public string? entranceImageUrl, bottomImageUrl; }

public partial class GiftPackInfoModel
{
    public int id;
    public string? name, title;
    public int productId;
    public List<GiftPackDetailConfigModel>? detailConfig;
    public string? imageUrl;
    public int spentType;
    public double spentAmount;
    public int limitNum, tag, sort, receiveNum;
    public bool canBuy;
}

public partial class GiftPackRewardModel
{
    /// <summary>
    /// Together with the counters below, this is the state after a purchase. Copy receiveNum and
    /// canBuy into the matching GiftPackInfoModel, whose own values do not change by themselves.
    /// </summary>
    public List<GiftPackDetailConfigModel>? rewardModels;
    public int limitNum, receiveNum;
    public bool canBuy;
}

public partial class GoldCoinSkinChestModel
{
    public int gameId, gameMode, goldCoins, chestId, chestType;
    /// <summary>
    /// A list in spite of the singular name, as in SkinChestModel; in SkinChestRewardInfo the same
    /// name is a single string.
    /// </summary>
    public List<string>? rewardImageUrl;
}

public partial class GoldPassConfigModel
{
    public int id, seasonNo;
    public string? seasonName, content, themeUrl, payImageUrl;
    public int maxLevel, levelExp, levelSpends, golds;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
}

public partial class GoldPassNoticeContentModel { public int languageId; public string? content, imageUrl; }

public partial class GoldPassNoticeModel
{
    public bool isNoticeShow, isNoticeEventShow;
    public string? noticeBeginTime, noticeEndTime;
    /// <summary>
    /// The notice has its own period, and two separate flags decide about the notice and its event.
    /// The texts follow by language in noticeContent.
    /// </summary>
    public long noticeBeginTimeSpan, noticeEndTimeSpan;
    public List<GoldPassNoticeContentModel>? noticeContent;
}

public partial class GoldPassShowConfigModel
{
    public bool isShow, isCustomShowTime;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
    public bool isShowRedPoint, isPop;
    public int popType, popDays, popCount;
    public bool isBuyPop;
}

public partial class GoldPassShowRewardConfigModel { public int level, showType; public string? rewardUrl, content; }

public partial class GoldRewardModel { public int rankNo, oddsNum; }

public partial class H5ActivityRedDotModel { public int activityId; public bool isHasNew; }

public partial class HomeActivityInfoModel
{
    public int id, type;
    public string? enterImageUrl, activeUrl;
    public int showLevel, sort;
    public string? showStartTime;
    public long showStartTimeSpan;
    public string? showEndTime;
    public long showEndTimeSpan;
    public int minVersionInt, maxVersionInt;
    public List<string>? plateList;
    public string? plate;
    public int minShowGold;
}

public partial class JsonRewardTypeModel
{
    public int rewardType, rewardTypeValue, propType;
    public string? rewardImgUrl, rewardFragmentImageUrl;
    /// <summary>
    /// The amount is a range. Equal bounds mean a fixed amount, so 5 and 5 can be shown as 5, while
    /// 5 and 10 need "5-10". minVersion and maxVersion limit the entry by client version, with an
    /// omitted maxVersion reading as 0.
    /// </summary>
    public int rewardMinCount, rewardMaxCount, minVersion, maxVersion;
}

public partial class LegendInfoModel
{
    /// <summary>
    /// accountId is an int here and in RichInfoModel, but a long in models such as
    /// RankChartAccountModel. Keep ids as long in shared code to avoid a narrowing cast.
    /// </summary>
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

public partial class LevelModel
{
    public int id;
    public string? name;
    /// <summary>
    /// Bounds of a level. With 100 and 300 and an experience of 150, progress is 50 / 200 = 0.25,
    /// but int division gives 0. Cast first, and check isMax or equal bounds to avoid dividing by
    /// zero.
    /// </summary>
    public int minExperience, maxExperience;
    public string? icon;
    public bool isMax;
}

public partial class LevelRewardModel
{
    public int level;
    /// <summary>
    /// Undecoded text beside the ready list in rewards. Nothing here keeps them in step, so an edit
    /// to one is not seen in the other.
    /// </summary>
    public string? rewardsJsonString;
    public List<JsonRewardTypeModel>? rewards;
    public bool isReceived;
}

public partial class LimitSkinModel { public int skinId; public string? skinFragmentImageUrl; }

public partial class LinkAccountInfo
{
    public string? name;
    public int accountId;
    public long prettyId;
    public string? headImg;
}

public partial class LinkGiftPackLinkBoxModel
{
    /// <summary>
    /// A number, not a flag, so it must be compared with a value. Left out of the JSON, it is 0.
    /// </summary>
    public int showBox;
    public string? boxImgUrl;
    public int boxImgId;
    public List<LinkGiftPackLinkRewardModel>? rewards;
}

public partial class LinkGiftPackLinkRewardModel { public int count, value, type; public string? imgUrl; }

public partial class ListItemInfoParamModel { public int itemId, itemType; }

public partial class LuckydrawActivityDrawResultModel
{
    public List<TreasureInfoModel>? rewardModels;
    public int drawNum, sort;
}

public partial class LuckydrawActivityRewardConfigModel
{
    public int rewardType, rewardId;
    public string? rewardImgUrl;
    public int rewardCount;
}

public partial class LuckydrawActivityRewardModel
{
    public List<LuckydrawActivityRewardConfigModel>? rewardConfig;
    public int sort;
}

public partial class MiniBetGameShowRankListModel
{
    public string? rankTime;
    public long rankTimeSpan;
    public string? updateRankTime;
    public long updateRankTimeSpan;
    public string? segmentTime;
    public long segmentTimeSpan;
    public List<MiniBetGameShowRankModel>? ranks;
    public RewardPoolModel? rewardPool;
    /// <summary>
    /// Same type as the entries of ranks, so one display method can serve both. It is a separate
    /// object even if the account is also listed, so a change to one is not seen in the other, and
    /// it may be null.
    /// </summary>
    public MiniBetGameShowRankModel? myRank;
}

public partial class MiniBetGameShowRankModel
{
    public int rank;
    public long totalScore;
    public int rewardType;
    public double poolProportion;
    /// <summary>
    /// The finished amount. Recomputing it from poolProportion and the pool's sum brings fractions,
    /// for example 0.15 of 1001 is 150.15, and the rounding could differ from the number delivered.
    /// </summary>
    public long rewardSum;
    public MiniBetGameShowRankUserModel? userInfo;
}

public partial class MiniBetGameShowRankUserModel
{
    public long accountId, prettyId;
    public string? name, headUrl, dynamicHeader;
    /// <summary>
    /// colorfulNickName has a capital N here, unlike colorfulNickname in the other models. A
    /// case-sensitive decoder or mapper treats them as two names.
    /// </summary>
    public int avatarFrameId, homeCoverId, colorfulNickName;
}

public partial class MiniGameConfigModel { public int degree, spendType, spendNum; }

public partial class MiniGameRewardModel { public int rewardType, rewardValue, propType; public long rewardCount; }

public partial class NationalityLanguageModel { public int languageId; public string? content; }

public partial class NationalityListModel { public List<NationalityModel>? result; }

public partial class NationalityModel
{
    public int id;
    public string? areaCode, name, shortName, flagUrl;
    /// <summary>
    /// Names by language, beside the single name above. That one can serve as the fallback when the
    /// list is null or has no matching languageId.
    /// </summary>
    public List<NationalityLanguageModel>? languageContent;
}

public partial class NewAccountSkinChestModel
{
    public bool isNewAccountSkinChest;
    public List<SkinChestRewardInfo>? rewardItems;
}

// The store logic decodes the reply of a new-player pack purchase into it under the name "newplaerpack_pay_res", so
// that the REST client raises the event of that name with the model; the new-player pack window and the store's event
// node listen to that event.
public partial class NewplayerPackPayRes : BaseRewardModels { public int id; }

public partial class NobleChangeTypeLanguageModel { public int languageId; public string? content; }

public partial class NobleChangeTypeModel
{
    public int changeType;
    /// <summary>
    /// Texts for one changeType; a record refers to them by that number, so two entries with the
    /// same changeType would make the lookup depend on list order.
    /// </summary>
    public List<NobleChangeTypeLanguageModel>? languageModels;
}

public partial class NobleConfigModel
{
    public int id, level;
    public long wealthNum, relegationNum;
    public int backRatio;
}

public partial class NobleExchangeItemLanguageModel { public int languageId; public string? title, content; }

public partial class NodeDataModel { public string? host, port; public int onlineNum, type, level; }

public partial class OptionContentModel { public int languageId; public string? content; }

public partial class PinCodeModel { public string? pinCode; }

public partial class PreferentialGiftPackDetailConfigModel
{
    public int rewardType, rewardKey, propType, rewardValue;
    public string? rewardUrl;
    public bool isFocus;
    public int sort, skipSort, coinType;
    public long coin;
}

public partial class PreOrderModel { public long id; }

public partial class PrizeQuizBroadcastModel
{
    public long prettyId;
    public string? name;
    public int rewardType;
    public long rewardCount;
}

public partial class PrizeQuizDrawResultModel
{
    /// <summary>
    /// A list of numbers, while PrizeQuizLastResultModel.lastResult is a string. Showing both in
    /// the same way needs a conversion of one of them.
    /// </summary>
    public List<int>? drawResult;
    public bool isWin;
    /// <summary>
    /// prizePool is the value at the time of the draw. A display that was filled from
    /// PrizeQuizPrizePoolModel has to be refreshed from here or by another request.
    /// </summary>
    public long prizeNum, prizePool;
}

public partial class PrizeQuizLastResultModel
{
    public string? lastResult;
    public long lastWin, lastRound;
    /// <summary>
    /// One account can have several wagers in a round, so an entry is identified by roundId
    /// together with wagerId, not by one of them alone.
    /// </summary>
    public List<PrizeQuizResultDetailModel>? resultDetailModels;
}

public partial class PrizeQuizPrizePoolModel { public long prizePool; }

public partial class PrizeQuizRankAccountModel
{
    public long accountId, prettyId;
    public string? name, avatarUrl;
    public int avatarFrameId;
    public long prizeNum;
}

public partial class PrizeQuizRankInfoModel
{
    public long accountId, prettyId;
    public string? name, avatarUrl;
    public int avatarFrameId;
    public long prizeNum;
    /// <summary>
    /// The rank is delivered here, whereas PrizeQuizRankAccountModel has none. Don't replace it by
    /// the list index, which breaks as soon as the list is a part of the ranking.
    /// </summary>
    public int rank;
    public string? dynamicHeader;
}

public partial class PrizeQuizResultDetailModel
{
    public long roundId;
    public int wagerId;
    public string? wagerResult, result;
}

public partial class PrizeQuizWagerModel
{
    /// <summary>
    /// A range of values for one option, paired with its odds. Decide on the treatment of both ends
    /// when matching a result, since a value on the border of two ranges could otherwise fit both
    /// or neither.
    /// </summary>
    public int id, wagerFrom, wagerTo;
    public double wagerOdds;
    public int sort;
}

public partial class PrizeWheelActivityConfigModel
{
    public PrizeWheelConfigModel? config;
    /// <summary>
    /// The wheel's content in two steps: an entry stands for one level, and its configDetail holds
    /// the slots with reward, weight and sort.
    /// </summary>
    public List<PrizeWheelDetailConfigModel>? detailConfig;
}

public partial class PrizeWheelBroadcastModel
{
    public int seasonId, accountId, rewardType, rewardCount;
    public long prettyId;
    public string? name;
}

public partial class PrizeWheelConfigModel
{
    public int id, type, spends;
    public long initNum;
    public int oncePrize, ticketNum;
    public bool showExchange;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
}

public partial class PrizeWheelDetailConfigModel
{
    public int id, seasonId, level;
    public List<PrizeWheelDetailLevelConfigModel>? configDetail;
}

public partial class PrizeWheelDetailLevelConfigModel
{
    /// <summary>
    /// Counts only in relation to the other weights of the same level. Adding or removing a slot
    /// therefore shifts the share of the remaining ones, even if their numbers stay the same.
    /// </summary>
    public int rewardType, rewardKey, rewardValue, weight;
    public bool isMinimum, isBroadcast;
    public int sort;
}

public partial class PrizeWheelDrawRewardModel
{
    public int rewardType, rewardKey, rewardCount;
    public string? rewardSkinFragmentImageUrl;
    public int rewardValueQuality;
}

public partial class PrizeWheelExchangeSkinModel
{
    public int skinId, skinFragmentCount;
    public string? skinFragmentImageUrl;
    public int skinQuality;
}

public partial class PrizeWheelFiveDrawModel
{
    public List<PrizeWheelDrawRewardModel>? rewardModel;
    /// <summary>
    /// One level deeper than rewardPath in PrizeWheelRewardModel: an inner list is one path of
    /// level and sort steps. Nothing ties the outer count to rewardModel, so compare the counts
    /// before walking both by index.
    /// </summary>
    public List<List<PrizeWheelRewardPathModel>>? rewardPath;
}

public partial class PrizeWheelPrizePoolModel { public long prizePool; }

public partial class PrizeWheelRankAccountModel
{
    public long accountId, prettyId;
    public string? name, avatar, avatarUrl;
    public int avatarFrameId, drawNum;
    public long prizeNum;
}

public partial class PrizeWheelRankInfoModel
{
    public long accountId, prettyId;
    public string? name, avatar, avatarUrl;
    public int avatarFrameId, drawNum;
    public long prizeNum;
    /// <summary>
    /// Sets this class apart from PrizeWheelRankAccountModel, which has the same other members.
    /// Code that converts an account row into this one has to supply the rank itself.
    /// </summary>
    public int rank;
}

public partial class PrizeWheelRewardConfigModel
{
    public int id, seasonId, minRank, maxRank;
    /// <summary>
    /// The rewards for the range of places come as text and need a separate decode, unlike
    /// ChampionShipRankRewardModel, where they are already a list.
    /// </summary>
    public string? rewardDetail;
}

public partial class PrizeWheelRewardModel
{
    public int rewardType, rewardKey, rewardValue, rewardCount;
    public string? rewardSkinFragmentImageUrl;
    public int rewardValueQuality;
    public bool isBroadcast;
    /// <summary>
    /// Steps consist of level and sort, the names also used by PrizeWheelDetailConfigModel and its
    /// slots. Keep the order of the list, because it is the order of the steps.
    /// </summary>
    public List<PrizeWheelRewardPathModel>? rewardPath;
}

public partial class PrizeWheelRewardPathModel { public int level, sort; }

public partial class PrizeWheelSkinCardConfigModel
{
    public int skinId;
    public string? skinImageUrl, skinFragmentImageUrl;
    public int exchangeNum, quality, fragmentCount;
    /// <summary>
    /// Given by the reply, not derived from skinCardNum and exchangeNum. After cards are spent, the
    /// cached flag can be out of date until the model is loaded again.
    /// </summary>
    public bool canExchange;
}

public partial class PrizeWheelSkinCardModel
{
    public int skinCardNum;
    public List<PrizeWheelSkinCardConfigModel>? configModel;
}

public partial class RankChartAccountModel
{
    public long accountId;
    public string? name, headerUrl, dynamicHeader;
    public int avatarFrameId, vipId, rankNo, nicknameStatus, nobleLevel, colorfulNickname;
}

public partial class RankChartOrderConfigResultModel
{
    public int rankId;
    public string? rankName;
    /// <summary>
    /// RankChartResultModel carries rankId and rankOrderIndex too, which lets a chart be joined
    /// with its name and version bounds from here. Compare both numbers, as one rankId may occur
    /// with several indexes.
    /// </summary>
    public int rankOrderIndex, minVersion, maxVersion;
}

public partial class RankChartResultModel
{
    public int rankId, rankOrderIndex;
    public bool isLimit;
    /// <summary>
    /// Read it together with isLimit. A chart without a limit may leave it at 0, and a plain
    /// comparison with the clock would then treat that chart as over.
    /// </summary>
    public long showEndTimeSpan;
    public List<RankChartAccountModel>? rankModels;
}

public partial class RechargeActivityResultModel
{
    public List<RewardResultModel>? rewardModels;
    public bool canBuy;
    public int index;
    public long buyNum;
}

public partial class RecruitNewAccountInfoModel
{
    public bool isJoin, isBan, isShowMoreReward, isRedPoint, isHaveReward;
    public long startTimeSpan;
    public bool isInBlackList;
    public long endTimeSpan;
    /// <summary>
    /// Completion and failure are separate flags, so both can be false while a task is running.
    /// Code that reads "not complete" as failed would end the task too early.
    /// </summary>
    public bool isComplete, isFailure;
    public long taskId;
    public string? rewardKey;
    public int rewardType;
    public bool isPhysicalReward;
    public int maxInviteCount, minInviteCount, nowInviteCount, rewardQuantity, priceDisplayUnit;
    /// <summary>
    /// Another end beside endTimeSpan, with the reward in its name. Use the one that matches the
    /// action, since the task and the claim need not close together.
    /// </summary>
    public long rewardEndTimeSpan;
    public double rewardDemandAmount, rewardAmount, rewardAddAmount, rewardAddCount;
    /// <summary>
    /// Texts come in two fixed languages as separate members, not as a list with languageId. A
    /// further language needs new fields here, in RecruitNewRewardModel and in RewardInfo.
    /// </summary>
    public string? rewardImage, rewardNameEs, rewardNameEn;
    public List<string>? tipsEn, tipsEs;
    public string? inviteCode, inviteUrl;
}

public partial class RecruitNewAccountShowInfoModel
{
    public bool isBan, isInBlackList, isJoin, isRedPoint, isShowTask, isComplete, isFailure, isNewAccount;
    public LinkAccountInfo? newLinkAccount;
    public bool isNewReward;
    /// <summary>
    /// Two separate lists, with isNewReward beside them. Both may be null, and nothing prevents a
    /// reward from being in both, so joining them can show it twice.
    /// </summary>
    public List<RewardInfo>? rewardList, newRewardList;
}

public partial class RecruitNewMarqueeConfigModel { public string? contentPre, contentLast, imageUrl; }

public partial class RecruitNewMarqueeModel
{
    public int region;
    public List<RecruitNewMarqueeConfigModel>? awardInformations;
}

public partial class RecruitNewMoreRewardModel
{
    public int rewardType;
    public long totalCount, totalAccount, addCount, addAmount, recruitNewAccount;
    public List<RecruitNewMoreRewardRecordModel>? records;
}

public partial class RecruitNewMoreRewardRecordModel
{
    public long accountId;
    public string? name, headUrl;
    public int rewardType;
    public long allRewardCount;
    public int status;
    public long time;
}

public partial class RecruitNewRewardModel
{
    public int validityPeriod;
    public bool isPhysicalReward;
    public int rewardType;
    public string? rewardKey;
    public int rewardQuantity, priceDisplayUnit;
    public double priceDisplay;
    /// <summary>
    /// The names here are inviteCountMin and inviteCountMax, but minInviteCount and maxInviteCount
    /// in RecruitNewAccountInfoModel. A mapper that goes by name would leave the target at 0.
    /// </summary>
    public int inviteCountMin, inviteCountMax;
    public string? rewardImage, rewardNameEs, rewardNameEn;
    public List<string>? tipsEn, tipsEs;
}

public partial class RecruitNewTaskRecordModel
{
    public string? name, headImg;
    public int type;
    public long accountId;
    public double amount;
    public long time;
}

public partial class ReportModel { public int reportId; }

public partial class RewardGetInfoModel { public List<TreasureInfoModel>? rewardModels; public bool isSuccess; }

public partial class RewardInfo
{
    public int rewardCount;
    public string? rewardImage;
    public bool isPhysicalReward;
    public int priceDisplayUnit;
    public double priceDisplay;
    public string? rewardNameEs, rewardNameEn;
}

public partial class RewardInfoModel { public int rewardType, rewardValue, rewardCount, rewardSort; }

public partial class RewardPoolModel { public string? poolTime; public int type; public long poolRewardSum; }

public partial class RewardReceivedInfoModel
{
    public string? lastReceivedTime;
    public long lastReceivedTimeSpan;
    public bool isAutoReceived;
}

public partial class RewardResultModel
{
    /// <summary>
    /// Shared by store purchases, recharge activities, skin packs and week cards, so a change to a
    /// member reaches the reward display of all four.
    /// </summary>
    public int rewardType, rewardId;
    public string? rewardImgUrl, rewardSkinFragmentImageUrl;
    public int rewardCount, rewardValueQuality, rewardValueType, propType;
}

public partial class RichInfoModel
{
    public int rank, accountId;
    public long prettyId;
    public string? name, avatar;
    public int avatarFrameId;
    public bool isVip;
    public int levelId, currentSegmentId, startNum;
    /// <summary>
    /// An amount as text. Parse it with a fixed culture before comparing, because "1.234" is read
    /// as a fraction in one culture and as over a thousand in another.
    /// </summary>
    public string? acculateSpentAmount;
    public int nationalityID;
    public bool needEmphasize;
}

public partial class SeasonStartAddInfoModel { public int seasonId, minRank, maxRank, startAddNum; }

public partial class SegmentRewardModel { public int segmentId; public List<SegmentRewardRankModel>? rewardRankList; }

public partial class SegmentRewardRankModel { public int minRank, maxRank; public List<RewardInfoModel>? rewardModels; }

public partial class SensitiveWordsModel { public string? keyWork; public int wordType; }

// serviceCurrentTime is the server clock in milliseconds.
public partial class ServerNodeDataModel
{
    /// <summary>
    /// Both lists use the same entry type, so swapping them compiles without a warning. Check for
    /// null or an empty list before picking a node.
    /// </summary>
    public List<NodeDataModel>? serverNode, gameGateNode;
    /// <summary>
    /// To compare it with times in Unix seconds, divide by 1000: 1700000000000 becomes 1700000000.
    /// The value stands still after decoding, so keep the difference to the device clock if a
    /// running server time is needed.
    /// </summary>
    public long serviceCurrentTime;
    public string? healthCheckUrl;
    public bool privacySwitch, elTrackSwitch;
}

public partial class SettlementPercentModel { public int rankNum, rankPercent; }

public partial class ShareConfigModel { public int shareId; public string? imageUrl; }

public partial class ShopGiftPackLanguageConfigModel { public int languageId; public string? title; }

public partial class ShopGiftPackRewardConfigModel
{
    public int rewardType, rewardId, rewardImageId, rewardCount, propType;
    public string? rewardImgUrl;
}

public partial class SignInAccumulateRewardModel
{
    public int dayNum;
    public bool isReceived;
    public string? rewardUrl;
    /// <summary>
    /// Amounts are ranges with a lower and an upper count, so a fixed reward appears with both
    /// equal.
    /// </summary>
    public List<JsonRewardTypeModel>? rewardModels;
}

public partial class SignInfoModel { public List<TreasureInfoModel>? rewardModels; public bool isSuccess; }

public partial class SigninGiftPackDayReceiveModel { public int dayNum; public bool canReceive, isReceived; }

public partial class SigninGiftPackDayRewardConfigModel
{
    public int dayNum;
    /// <summary>
    /// Rewards for one day; canReceive and isReceived below apply to the day as a whole, not to
    /// single rewards in this list.
    /// </summary>
    public List<SigninGiftPackRewardConfigModel>? rewardConfig;
    public bool canReceive, isReceived;
}

public partial class SigninGiftPackLanguageConfigModel
{
    public int languageId;
    public string? titleUrl, backgroundImageUrl;
}

public partial class SigninGiftPackRewardConfigModel
{
    public int rewardType, rewardId, rewardImageId, rewardCount, propType;
    public string? rewardImgUrl;
    public int rewardValueType, sort;
}

public partial class SignInRewardContentModel { public int languageId; public string? title; }

public partial class SignInRewardInfoModel
{
    public int dayCount;
    public string? dayTime;
    public long dayTimeSpan;
    /// <summary>
    /// Whether this day was signed, kept separately from its rewards. Count signed days by this
    /// flag, because the list may also contain days that are still open.
    /// </summary>
    public bool isSignIn;
    public int daySignInType;
    public string? rewardUrl;
    public List<SignInRewardContentModel>? contentModels;
    public List<JsonRewardTypeModel>? rewardModels;
}

public partial class SkinChestGoldCoinModel { public int goldCoin; public List<SkinChestWeightModel>? weightModels; }

// duration is in hours, durationSeconds in seconds; the four optional times are Unix seconds.
public partial class SkinChestModel
{
    public long id;
    /// <summary>
    /// The two lengths need a factor of 3600 before they can be compared: 3 hours is 10800 seconds.
    /// Mixing them up raises no error, as both are ints.
    /// </summary>
    public int type, duration, durationSeconds, unitSpends, index;
    public List<string>? rewardImageUrl;
    public bool isQueue, isSpeed;
    /// <summary>
    /// Nullable, so "no value" differs from a speed of 0. Arithmetic with null gives null and
    /// comparisons with null give false, so supply a default before calculating.
    /// </summary>
    public double? speedNum;
    public string? startTime, endTime;
    /// <summary>
    /// Null means that the moment was not given, for instance because it does not apply yet. A test
    /// such as endTimeSpan &lt;= now is false for null, so a chest without an end is not taken for
    /// finished.
    /// </summary>
    public long? startTimeSpan, endTimeSpan, queueStartTimeSpan, queueEndTimeSpan;
    public int helpSpeedTime;
    public bool isHelpSpeed;
}

public partial class SkinChestResultModel { public int remainTime; public List<SkinChestModel>? skinChestModels; }

public partial class SkinChestRewardInfo
{
    public int rewardType, rewardTypeValue, rewardMinCount, rewardMaxCount, weight, propType;
    public string? rewardImageUrl;
}

public partial class SkinChestWeeklyModel
{
    public int totalNum, openedNum;
    public string? endTime;
    /// <summary>
    /// Nullable here, but a plain long in SkinChestWeeklyNewModel. There, a missing end reads as 0
    /// and can't be told from a real 0.
    /// </summary>
    public long? endTimeSpan;
    public List<SkinChestWeeklyRewardModel>? rewardModels;
}

public partial class SkinChestWeeklyNewModel
{
    public long recordId;
    public int totalNum, openedNum;
    public string? endTime;
    public long endTimeSpan;
    public List<SkinChestWeeklyRewardNewModel>? rewardModels;
}

public partial class SkinChestWeeklyRewardModel
{
    public int rewardType, num;
    public long skinChestId;
    /// <summary>
    /// The new variant of this reward has canReceive in place of isOpened. The two express
    /// different states, so they can't be mapped to each other directly.
    /// </summary>
    public bool isReceived, isOpened;
}

public partial class SkinChestWeeklyRewardNewModel
{
    public int rewardType;
    public string? rewardImageUrl;
    public int rewardValueQuality, rewardCount, num, level;
    public bool canReceive, isReceived;
}

public partial class SkinChestWeightModel { public int type, weight; }

public partial class SkinGiftPackConfigModel
{
    public int id, packNo;
    public bool isShowEnter;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
}

public partial class SkinGiftPackDetailModel
{
    public int skinId, fragmentCount;
    public string? fragmentImageUrl;
    public int skinQuality, skinType, sort;
}

public partial class SkinGiftPackInfoModel
{
    public int id, packId, productId, choiceNum, spentType;
    public double spentAmount;
    public int sort, version;
    public bool isDaily;
    /// <summary>
    /// buyNum is an int here but a long in SkinGiftPackRewardModel, so taking over the count after
    /// a purchase needs a cast.
    /// </summary>
    public int limitNum, buyNum;
    public bool canBuy;
    public List<SkinGiftPackDetailModel>? detailConfig;
}

public partial class SkinGiftPackRewardModel
{
    public List<RewardResultModel>? rewardModels;
    public long buyNum;
    public bool canBuy;
}

public partial class SkinInfoModel
{
    public int id;
    public string? name;
    public int skinType, skinQuality;
    public bool isCanBuy;
    public string? imageUrl, specialEffectUrl, h5ImageBaseUrl;
    public int count, diamondPrice, currencyPrice;
    public string? fragmentImageUrl, fragmentImageUrl2;
    public int sort;
    /// <summary>
    /// Text, not a list of language models as in the shop packs, so the names in it have to be
    /// decoded separately.
    /// </summary>
    public string? languageConfig;
    public bool isOnSale;
    public long lableId;
    public int version, businessType;
    public bool isStoreShow;
    public int activityId;
    public string? activeUrl;
    public long endTimeSpan;
    /// <summary>
    /// A second price for diamonds and for currency, beside diamondPrice and currencyPrice above.
    /// They can differ, so a display and a purchase request have to use the members meant for them.
    /// </summary>
    public int diamondShowPrice, currencyShowPrice, gotType;
    public bool firstPayDisccount, hasAnime;
    public int privilegeLevel;
    public bool isLimitedTime;
    /// <summary>
    /// Meaningful together with isLimitedTime. On its own, 0 could be a missing value as well as a
    /// length of no days.
    /// </summary>
    public int limitedTimeDays;
}

public partial class SkinLang { public string? LanguageId, Name, Content; }

public partial class SkinMallActivityInfoModel
{
    public int id, type;
    public bool isLocal;
    public string? bannerAddress, activeUrl;
    public int sort;
    public string? showStartTime;
    public long showStartTimeSpan;
    public string? showEndTime;
    public long showEndTimeSpan;
}

public partial class SkinSubscribeConfigModel
{
    public int id, golds, diamonds;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
    public List<SkinSubscribeSkinConfigModel>? skinConfigModels;
}

public partial class SkinSubscribeSkinConfigModel
{
    public int id, skinId, fragmentCount;
    public string? fragmentImageUrl;
}

// No code uses it.
public partial class SkinUseInfoModel { public int colorfulNickname, cover, decoration, playerInfoTheme; }

public partial class SkinVersionInfoModel { public string? version, url; }

public partial class SmsWhiteListResultModel { public bool isShow, isShowRelate; }

public partial class TestApiCommonRequest { public string? message; }

// No code uses them.
public partial class TestApiCommonResponse { public int code; public string? message; }

public partial class TravelFunGiftPackImageModel { public List<string>? imageModels; }

// Besides these members it has a callback slot CloseCallback that the travel game fills before it shows the pack; the
// slot is not part of the JSON.
public partial class TravelFunGiftPackModel { public long id; public int triggerMultiple, productId, powerCount; }

public partial class TravelFunGlobalRankInfoModel
{
    /// <summary>
    /// Undecoded text, whereas the account's own row in accountInfo is already a model. The ranking
    /// itself becomes usable after a second decode.
    /// </summary>
    public string? rankData;
    public TravelFunRankInfoModel? accountInfo;
}

public partial class TravelFunOrderRewardModel
{
    public long giftPackId;
    public int giftPackConfigId, giftLinkId, buyCount;
    public List<TravelFunRewardResultModel>? rewardModels;
}

public partial class TravelFunRankInfoModel
{
    public int rankNo;
    public long accountId, prettyId;
    public string? name;
    public int levelId;
    public string? headerUrl;
    /// <summary>
    /// Named starNum here, while other ranking models such as ActivitySeasonRankInfoModel use
    /// startNum. Code that maps by name would lose the value.
    /// </summary>
    public int avatarFrameId, vipId, nationalityID, starNum, nicknameStatus;
}

public partial class TravelFunRewardResultModel
{
    public int rewardType, rewardId;
    public string? rewardImgUrl, rewardSkinFragmentImageUrl;
    /// <summary>
    /// The one difference from RewardResultModel, where the count is an int. Copying into that type
    /// can wrap: 5000000000 becomes 705032704 in an unchecked cast.
    /// </summary>
    public long rewardCount;
    public int rewardValueQuality, rewardValueType, propType;
}

public partial class TravelFunShopModel
{
    public int id, type, productID;
    public long count;
    public bool isFirst;
    /// <summary>
    /// Both count and firstCount are delivered whatever isFirst says, so the caller has to choose
    /// between them.
    /// </summary>
    public long firstCount;
    public int sort;
}

public partial class TreasureBoxOpenInfoModel { public List<TreasureInfoModel>? rewardModels; public bool isSuccess; }

public partial class TreasureInfoModel
{
    /// <summary>
    /// Common reward entry of sign-in, ad, shop pack, luckydraw, season and treasure box results. A
    /// renamed or retyped member affects the decoding of all of these.
    /// </summary>
    public int rewardType, rewardId;
    public string? rewardImgUrl, rewardSkinFragmentImageUrl;
    public int rewardCount, rewardValueQuality, rewardValueType, rewardSourceId;
    /// <summary>
    /// Text that has to be decoded on its own if its parts are needed; it may be null while the
    /// rest of the reward is filled.
    /// </summary>
    public string? rewardLanguageConfig;
    public int rewardRaiseType;
    public double rewardRaiseCost;
    /// <summary>
    /// These counters belong to this reward alone. Outer models such as AccountSignInInfoModel have
    /// members of the same names, so take care which object is read.
    /// </summary>
    public int adReceiveNum, adLimitNum;
}

public partial class UndocardConfigModel
{
    public int productId, discount, undoNum, effectiveTime, limitNum;
    public bool isEnabled, isPopup;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
}

public partial class UndocardInfoModel
{
    /// <summary>
    /// Separate counters with no rule between them here. buyNum is the one to hold against limitNum
    /// in UndocardConfigModel.
    /// </summary>
    public int totalNum, num, oweNum, buyNum;
    public long beginTimeSpan, endTimeSpan;
}

public partial class UnifiedRedDotInfoModel { public int itemId, itemType; public bool isHasNew; }

public partial class UpdateAccountConfigModel { public int updateHeaderUrlCD, updateNameCD; }

public partial class UserDto { public long userId, userIdx; public string? userName; }

public partial class UserLostPushModel
{
    public long recordId;
    public List<UserLostPushOptionModel>? optionModels;
    public List<UserLostPushRewardModel>? rewardModels;
}

public partial class UserLostPushOptionModel
{
    public int id;
    public string? name;
    /// <summary>
    /// One reason in several languages, not several reasons: pick a single entry by languageId. The
    /// reasons themselves are the entries of optionModels.
    /// </summary>
    public List<OptionContentModel>? reason;
    /// <summary>
    /// Tells whether the option comes with a free text field, so the form has to be rebuilt when
    /// another option is selected.
    /// </summary>
    public bool showInput;
    public int sort;
}

public partial class UserLostPushRewardModel
{
    public int rewardType, rewardValue, rewardCount;
    public string? rewardUrl;
    public int rewardSort;
}

public partial class UserLostReasonModel { public int reasonId; public string? content; }

public partial class VerificationCodeRepModel
{
    /// <summary>
    /// An int, not a C# enum, so the compiler can't check that all cases are handled. Give a switch
    /// over it a default branch for unknown codes.
    /// </summary>
    public int resultCodeEnum;
    public bool isSuccess;
    public long sendCd, sendCdUnx;
    public int curOperOperation;
    public string? verifyCode;
}

public partial class VersionInfoModel { public string? version, title, versionDescription; }

public partial class VersionUpdateModel
{
    public int plate, version;
    /// <summary>
    /// versionStr is for display; compare with the number in version. As text, "1.10" sorts before
    /// "1.9".
    /// </summary>
    public string? versionStr, popUrl;
    public bool isNew;
}

public partial class VipSubscriptionConfigModel
{
    public int id, vipId, vipVersion;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
    public List<VipSubscriptionRewardConfigModel>? rewardModels;
}

public partial class VipSubscriptionRewardConfigModel
{
    public int packId, rewardType, rewardValue, rewardCount;
    public string? rewardUrl;
    /// <summary>
    /// Skins this reward can draw from, with a weight for each. The list may be null for rewards
    /// without a pool, so check it before adding up the weights.
    /// </summary>
    public List<VipSubscriptionSkinPoolConfigModel>? skinPoolModels;
    public int sort;
}

public partial class VipSubscriptionSkinPoolConfigModel
{
    public int skinId, weight;
    public string? fragmentImageUrl;
    public int sort;
}

public partial class WagerDetailParamModel { public int wagerId, wagerNum; }

public partial class WeekcardConfigModel
{
    public int productId, discount;
    public List<WeekcardRewardConfigModel>? rewardConfig;
    public bool isEnabled;
    public string? beginTime, endTime;
    public long beginTimeSpan, endTimeSpan;
}

public partial class WeekcardInfoModel
{
    public int totalNum, num;
    public bool isReceived;
    /// <summary>
    /// refreshTimeSpan is a moment apart from the card's end. Passing it does not end the card, but
    /// a cached isReceived may be out of date from then on.
    /// </summary>
    public long beginTimeSpan, refreshTimeSpan, endTimeSpan;
}

public partial class WeekcardRewardConfigModel
{
    /// <summary>
    /// The same members as in ShopGiftPackRewardConfigModel, but as an unrelated type, so a display
    /// method for one needs a conversion or an overload to accept the other.
    /// </summary>
    public int propType, rewardType, rewardId, rewardImageId, rewardCount;
    public string? rewardImgUrl;
}

public partial class WeekcardRewardResultModel { public int receiveNum; public List<RewardResultModel>? rewardModels; }
