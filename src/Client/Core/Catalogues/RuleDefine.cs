/*
 * Maps each rule topic to the file name of its web page and turns such a name into a full address.
 * The constants are names only; ConcatH5Url puts the page root of the current deployment in front.
 * With Faq it gives PageUrl followed by "/front/RulePages/faq.html". Several constant names differ
 * from the page names, so look up a page by its value.
 */
namespace Vorna;

/// <summary>The pages with rules, by the name of their file.</summary>
public static class RuleDefine
{
    /// <summary>
    /// Read from the deployment settings on each use, so addresses follow the current deployment.
    /// The path brings its own leading slash, so PageUrl is expected to end without one.
    /// </summary>
    static string H5RulePageRoot => DeploymentSettings.Current.PageUrl + "/front/RulePages";

    /// <summary>
    /// The page is inserted as it stands, without escaping, so it may carry a query.
    /// WebUrl.PrivacyUpdate relies on this: its {0} and {1} come through untouched for a later
    /// string.Format.
    /// </summary>
    public static string ConcatH5Url(string page) => $"{H5RulePageRoot}/{page}";

    public const string TurnTableRule = "wheel.html";
    public const string MedalRule = "medalRule.html";
    public const string MemberClubRule = "memberClubRule.html";
    public const string CreditPoints = "creditPointRule.html";
    public const string TransportationsRule = "vehicleRule.html";
    public const string BingoRule = "bingoRule.html";
    public const string ThemeStoreRule = "skinShopRule.html";
    public const string BingoDegreeRule = "rewardLevelRule.html";
    public const string SuperStarRule = "supernovaStarRankRule.html";
    public const string Bag = "roomBackpackRule.html";
    public const string Deck = "deckRule.html";
    public const string EvenetPass = "passport.html";
    public const string UndoAndBlock = "blockAndUndoRule.html";
    /// <summary>
    /// A different page from TurnTableRule: "wheelRule.html" here, "wheel.html" there.
    /// </summary>
    public const string CRTurntable = "wheelRule.html";
    public const string DiceGame = "diceRule.html";
    public const string Badge = "diceRule.html";
    public const string Fusion = "fragmentCompoundRule.html";
    public const string CoinBox = "savingPotRule.html";
    public const string TruthOrDare = "trueWordsRule.html";
    public const string MicRipple = "wheatWaveRule.html";
    /// <summary>
    /// Starts with a capital, unlike most names here. Web paths can be case-sensitive, so keep the
    /// case exactly as the server has it.
    /// </summary>
    public const string Frame = "PicFrameRule.html";
    public const string GuessedNumber = "guessNumber.html";
    /// <summary>
    /// The page for the player who invites; InvitedNew below is the one for the player who was
    /// invited.
    /// </summary>
    public const string InviteNew = "PullNewInviteRule.html";
    public const string InvitedNew = "PullNewBeInviteRule.html";
    public const string GameGankRule = "gameRuleGank.html";
    public const string IntegrateCardRule = "CommunityPointsGetRule.html";
    public const string ActiveCardRule = "CommunityPointsGetActiveRule.html";
    public const string CommunityPointsAuctionRule = "CommunityPointsAuctionRule.html";
    public const string CommunityPointsWeeklyResultRule = "CommunityPointsWeeklyResultRule.html";
    public const string TravelEntry = "travelEnergyRule.html";
    public const string TravelGlobalRank = "travelRankGlobalRule.html";
    public const string TravelFriendRank = "travelRankFriendRule.html";
    /// <summary>
    /// Shares its page with BingoRule, so renaming that file means changing both constants.
    /// BingoLottery has a page of its own.
    /// </summary>
    public const string BingoPropRule = "bingoRule.html";
    public const string BingoLottery = "roomBingoRule.html";
    public const string LDActivity = "aircraftActivityRule.html";
    public const string NewTeamUp = "newTeamUpPop.html";
    public const string Vote = "votingToolRule.html";
    public const string Royal = "royalRule.html";
    public const string LevelRewardRule = "levelRewardRule.html";
    public const string SlotMachineRule = "slotMachineRule.html";
    public const string BlockEliminationRule = "colorBlockRule.html";
    public const string SyntheticFruitsRule = "fruitMergeRule.html";
    public const string RankActiveRankRule = "activeRankRule.html";
    /// <summary>
    /// The guide page, separate from the rules in RankActiveRankRule.
    /// </summary>
    public const string RankActiveRankGuideRule = "activeRankGuide.html";
    public const string RankSupernovaGuideRule = "supernovaRule.html";
    public const string Faq = "faq.html";
    public const string PelmarRule = "rule.html";
    /// <summary>
    /// One of several team pages, next to NewTeamUp and TeamUpRule; each has its own file, so they
    /// cannot stand in for one another.
    /// </summary>
    public const string RuleNewTeamDefault = "ruleNewTeamDefault.html";
    public const string FragmentRule = "fragmentRule.html";
    public const string TeamUpRule = "teamUp.html";
    public const string GlobalRule = "globeRule.html";
    public const string FriendRule = "friendsRule.html";
    public const string LeagueRule = "leagueRule.html";
    public const string LeagueStarRule = "legendStarRule.html";
    public const string SubscribeSkin = "subscribeSkin.html";
    public const string AboutSubscribe = "aboutsubscribe.html";
    public const string InteractiveRank = "interactiveRank.html";
    public const string VipFaq = "vipFaq.html";
    public const string PullNewUserRule = "pullNewRule.html";
    /// <summary>
    /// Goes with PullNewUserRule but opens a separate page on the further rewards.
    /// </summary>
    public const string PullNewUserMore = "pullNewMoreRewardRule.html";
    public const string GameVoucherRule = "gameTicketRule.html";
    public const string GamblingRule = "hundredPeopleRule.html";
}
