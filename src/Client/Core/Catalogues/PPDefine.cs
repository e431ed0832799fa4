using VornaSwagger;

namespace Vorna;

/// <summary>
/// The keys of the settings: a value is found again only under the same text. "{0}" takes an id or a date.
/// </summary>
public static class PPDefine
{
    public const int DefaultCountryId = 1;
    public const int DefaultLoginCountry = 81;
    public const int int_true = 1;
    public const int int_false = 0;
    /// <summary>Where somebody who could not come in wanted his answer.</summary>
    public const string UserMail = "usermail";

    public const int int_saveGameTypeMaster = 0;
    public const int int_saveGameTypeNormal = 1;
    public const int int_saveGameTypeQuick = 2;
    public const int int_saveGameTypeProp = 5;
    public const int int_savePublicMode2 = 2;
    public const int int_savePublicMode4 = 4;

    // App core
    public const string BLACK_LIST = "black_list";
    public const string PROTO_REQUEST_DATE = "proto_request_date_{0}_{1}";
    public const string DiscountFrameDisplayCache = "discount_frame_display_cache";
    public const string Language = "UserLanguage";
    public const string UnheardLanguage = "UnheardLanguage";
    public const string SoundSwitch = "SoundDown";
    public const string MusicSwitch = "MusicDown";
    public const string UserLoginInfo = "UserLoginInfo";
    public const string StayGameID = "pPlazaNamePre";
    public const string PrivateVersion = "mPrivateversionKey";
    public const string HasMagicRulePop = "showMagicRule";

    // Start-up and HTTP caches
    public const string NationalityList = "NationalityList";
    public const string SegmentStartConfig = "SegmentStartConfig";
    public const string SegmentRewardConfig = "SegmentReward";
    public const string GatewayCache = "GatewayServerCache";
    public const string UserLogined = "UserLoged";
    public const string NEWPLAYER_PACK_POP_CACHE_F = "newplayer_pack_pop_cache_{0}";
    public const string ActivityPopCache = "activity_popinfo_cache";
    public const string ActivityPopCacheF = "activity_popinfo_cache_{0}_{1}";

    // Board-game messages
    public const string PelmarChessHint = "pelmar_step_hint";

    // Account and player data
    public const string APP_OPENED = "app_opened";
    public const string int_userCountryID = "UserCountry";
    public const string int_userCountryIDLogin = "userCountryIDLogin";
    public const string int_ShowAcitiveRoom = "ShowAcitiveRoomDown";
    public const string UserLoginType = "UserLoginType";
    public const string UserCoinCache = "UserGold";
    public const string UserDiamondCache = "UserDia";
    public const string UserLevelCache = "UserLevel";
    public const string str_userLastPhone = "UserLastPhone";
    public const string int_guestLogin = "GuestLogined";
    public const string LostTutoristTip = "int_lossVisitorAccount";
    public const string PLAY_GAME_FLAG = "play_game_flag";
    public const string PLAY_GAME_TIMES = "play_game_times";
    public const string PLAY_BINGO_GAME_FLAG = "play_bingo_game_flag";
    public const string PLAY_CHAT_FLAG = "play_chat_flag";
    public const string PrivacyToggle = "gameServiceOff";

    // Board game and its screens
    public const string DAILY_PLAY_LUDO_COUNT_CACHE = "daily_play_ludo_count_cache";
    public const string UserVoiceOn = "UserVoiceOn";
    public const string MicrophoneAllowed = "MicrophoneAllowed";
    public const string PelmarChessHintToggle = "game_chess_tip_toggle11";
    public const string IsUndoOn = "isServerUndo";
    public const string GANK_STAGE_TIP = "gank_stage_tip_{0}";
    public const string BulletChatToggle = "BulletChatKey";
    public const string GameChatoff = "gameChatOff";
    public const string GameShakeOn = "gameShakeOff";
    public const string PelmarMode = "pelmar_mode_{0}";
    public const string ShowRuleTip = "showRuleTip";
    public const string LUDO_MODE_POP_RULE_TIPS = "ludo_mode_pop_rule_tips";
    public const string NEW_TEAM_RULE_POPPED = "new_team_rule_popped";
    public const string NEW_TEAM_RULE_POPPED2 = "new_team_rule_popped2";

    // Game hall
    public const string NewGuestFirstLoginDate = "new_guest_first_login_date";
    public const string NewGuestBindPopDate = "new_guest_bind_pop_date";
    public const string int_finishLudoGuidePre = "finishLudoGuide";
    public const string int_mingameEntranceTabRedPoint = "int_mingameEntranceTabRedPoint";
    public const string int_pPublicModeNumber = "int_pPublicModeNumber";
    public const string VersionUpdateNotice = "version_update_notice";
    public const string SHOW_NEW_SKIN_UNLOCK_BUBBLE = "show_new_skin_unlock_bubble";
    public const string SHOW_REGISTER_USER_GROUP_GUIDE = "show_register_user_group_guide";
    public const string SHOW_VERSION_UPDATE_TIP = "show_version_update_tip";
    public const string H5_NEW_RULE_STATUS = "H5NewRuleStatus";
    public const string NEW_TEAM_RULE_CACHE = "new_team_rule_cache";

    // Chat rooms
    public const string User_Room_Car_Setting = "user_room_car_setting";
    public const string CHATROOM_SEND_BARRAGE = "chatroom_send_barrage";
    public const string CHATROOM_SEE_BARRAGE = "chatroom_see_barrage";
    public const string CHATROOM_SEND_BARRAGE_TIME = "chatroom_send_barrage_time";
    public const string FIRST_CRGIFT_LOG = "first_cr_gift_log";
    public const string SECOND_CRGIFT_LOG = "second_cr_gift_log";
    public const string CrowdFundingWidgetPosCache = "crowd_funding_widget_pos_cache";
    public const string CR_TURNTABLE_TYPE = "cr_turntable_type";
    public const string TurnTableRemindCache = "turn_table_remind_cache";
    public const string STR_MY_CHAT_ROOM = "my_chat_room";
    public const string STR_RECENTLY_ROOM = "recently_rooms";
    public const string STR_ROOM_LABEL = "room_label";
    public const string STR_ROOM_SEARCH_HISTORY = "room_search_history";
    public const string STR_ROOM_MUSIC_LIST = "room_music_list";

    // Social and private chat
    public const string str_chatMaxTime = "ChatMaxTime";
    public const string int_sqliteVersion = "SqliteVersion";
    public const string str_chatLastShowTime = "ChatListShowTime";
    public const string str_friendRequest = "FriendRequest";
    public const string JOIN_TRAVEL = "join_travel_new";
    public const string RelationWillDownGradeInsertCache = "relation_will_down_grade_insert_cache";
    public const string RelationWarnPopCache = "relation_warn_pop_cache";

    // Store and purchases
    public const string PAY_ORDER = "pay_order_new";
    public const string LOST_ORDER = "lost_order_new";
    public const string NEWPLAYER_PACK_DONT_POP_F = "newplayer_pack_dont_pop_today_{0}";
    public const string DAILY_UNDO_CARD_PURCHASE_POP = "daily_undo_card_purchase_pop";
    public const string DayRewardLastTime = "userUnlock_";
    public const string RaiseTips = "int_raisetips";
    public const string DISCOUNT_GIFT_PUSH = "discount_gift_push";
    public const string PIGGY_BANK_ADD = "piggy_rank_add";
    public const string PIGGY_RED_DOT = "piggy_red_dot";
    public const string SHOW_AD_UNDO_BUBBLE = "show_ad_undo_bubble";
    public const string LDGIF_PAKAGE_CACHE = "ld_gift_package_cache";

    // Skins, chests and VIP
    public const string SKIN_REDDOT = "skin_reddot";
    public const string VIP_OPENED_NEW_PRIVILEGE = "vip_opened_new_privilege1";
    public const string EverScrollPrivilegePageCache = "ever_scroll_privilege_page_cache";
    public const string FUSION_SKIN_NOT_HAVE_TIP = "fusion_skin_not_have_tip";
    public const string SHOW_VIP_CARD_BUBBLE = "show_vip_card_bubble";
    public const string ROYAL_NEW_PRIVILEGE_SAW = "royal_new_privilege_saw_{0}";
    public const string ThemeUnlockRemindOpen = "theme_unlock_remind_open";
    public const string STR_THEME_BACKGROUND = "theme_background";
    public const string BackgroundCache = "background_cache";

    // Ranks and leagues
    public const string Show_Super_Star_Bubble = "show_super_star_bubble";
    public const string SHOW_ACTIVITY_RANK_OPEN_BUBBLE = "show_activity_rank_open_bubble";
    public const string SHOW_ACTIVITY_RANK_OPEN_REDPOINT = "show_activity_rank_open_redPoint";
    public const string SHOW_AVTIVITY_RULES_TIP = "show_avtivity_rules_tip";
    public const string LD_ACTIVITY_NOT_NOTICE = "ld_activity_not_notice_{0}";
    public const string LD_ACTIVITY_RULE_POP = "ld_activity_rule_pop_{0}";

    // Events and passes
    public const string SignPopTime = "sign_7";
    public const string SignPopTimes = "str_sign_autoPopNum";
    public const string NewPlayerSignShow = "new_player_sign_show";
    public const string int_lastEventPassTotalExp = "int_lastEventPassTotalExp";
    public const string H5_ACTIVITY_DONT_POP = "h5_activity_dont_pop_{0}";

    // Profile pages
    public const string CURRENT_DISCOUNT_SHOW_CACHE = "current_discount_show_cache";
    public const string SHOW_PLAYER_INFO_TIP = "show_player_info_tip";
    public const string SHOW_ACTIVITY_MEDAL_BUBBLE = "show_activity_medal_bubble";
    public const string SHOW_ACTIVITY_MEDAL_REDPOINT = "show_activity_medal_redPoint";

    // VIP rooms
    public const string VipRoomFirstDegreeBet = "int_vipRoomCreatGold";
    public const string int_vipRoomUndo = "int_vipRoomUndo";
    public const string int_vipRoomBlock = "int_vipRoomBlock";
    public const string PelmarVipCanWatch = "vip_room_allow";
    public const string PelmarVipRoomType = "vip_room_roomtype";
    public const string PelmarVipGameType = "vip_room_gametype";
    public const string Bingo_VipRoom_CardNumber = "bingo_vipRoom_cardNumber";
    public const string Bingo_VipRoom_Degree = "bingo_vipRoom_degress";

    // Bingo
    public const string BINGO_AUTO_USE_PROP = "bingo_auto_use_prop";
    public const string BINGO_LAST_COST = "bingo_last_cost";
    public const string BINGO_MIC_POSITION = "bingo_mic_position";
    public const string BINGO_PROP_PURCHASE_TIP = "bingo_prop_purchase_tip";
    public const string BINGO_MIC_TOGGLE = "bingo_mic_toggle";
    public const string BINGO_DEGREE_STATE = "bingo_degree_state";
    public const string BINGO_DEGREE = "bingo_degree";
    public const string BINGO_CARD_NUMBER = "bingo_card_number";

    // Betting games
    public const string GamblingPackDailyCache = "gambling_pack_daily_cache";
    public const string int_saveEnterFirstDiceGame = "saveEnterFirstDiceGame_{0}";
    public const string SHOW_AUTO_BET_TIP = "show_auto_bet_tip";
    public const string GAMBLING_AUTO_BET_NOT_ASK = "gambling_auto_bet_not_ask";

    // Slot machine
    public const string SlotMachineSlotBetIndex = "slot_machine_slot_bet_index";

    // Travel game
    public const string SLOT_RATE_INDEX = "slot_rate_index";
    public const string PHOTO_UNCHECK_LIST = "photo_uncheck_list";
    public const string TOP_SLOT_RATE = "top_slot_rate";
    public const string DAILY_SLOT_RATE = "daily_slot_rate";
    public const string TURN_SLOT_TIME = "turn_slot_time";
    public const string DAILY_TOP_SLOT_RATE_REMIND = "daily_top_slot_rate_remind";
    public const string TRAVEL_DAILY_INVITE_TIMES = "travel_daily_invite_times";
    public const string OPENED_ACTIVITY_ID = "opened_activity_id";
    public const string ACTIVITY_SHOW_NUM = "activity_show_num";
    public const string TRAVEL_GAMES_SPENT = "travel_games_spent";
    public const string TRAVEL_MAX_SHIELD = "travel_max_shield";
    public const string TRAVEL_VERION = "travel_version";
    public const string TravelPackPopHistory = "travel_pack_pop_history";

    // Platform bridges
    public const string FAKE_SIM_COUNTRY = "fake_sim_country";

    // Guides
    public const string LEAGUE_GUIDE_STATE = "league_guide_state_{0}";
    public const string SUPERSTAR_GUIDE_STATE = "superstar_guide_state_{0}";
    public const string GUIDE_STATE = "guide_{0}_state";

    // Not read any more; kept because stored files may hold them
    public const string LAST_ORDER = "lastest_order";
    public const string SlotMachineLastResult = "slot_machine_last_result";
    public const string MAP_PHOTO_NEW_FLAG = "map_photo_new_flag";
    public const string LOCAL_TOP_SLOT_RATE = "local_top_slot_rate";
    public const string ACTIVITY_FINISH_SHOW_REWARD = "activity_finish_show_reward";
    public const string HasSetLanguage = "HasSetUserLanguage";
    public const string activityList = "activityList";
    public const string int_finishMicroGuidePre = "finishMircoGuide";
    public const string str_prefSingleHistory = "prefSingleHistroy";
    public const string str_internalStrs = "internalStrs";
    public const string str_internalBools = "internalBools";
    public const string str_ffmpegParas = "ffmepgParas";
    public const string INT_CHATROOM_TIP = "chatroom_tip";
    public const string CHATROOM_TIP_TIME = "chatroom_tip_time";
    public const string ActivityPopInfoCache = "str_activityPopInfoNew";
    public const string PelmarVipNum = "vip_room_number";
    public const string DICE_GAME_STATE = "Dice_Game_State_{0}";
    public const string int_saveDiceGameReq = "saveDiceGameReq_{0}";
    public const string STR_SHOWCRCHARGEPACK_PRE = "showchargepack";
    public const string STR_CHARGEPACK_FINISH = "chargepack_finish";
    public const string VIP_NEW_PRIVILEGE = "vip_new_privilege";
    public const string SHOW_CHAT_ROOM_REDPOINT_AND_TIP = "show_chat_room_redPoint_and_tip";
    public const string SHOW_NEW_INVITATION_BUBBLE = "show_new_invitation_bubble";
    public const string NEW_MODUEL_CONFIG = "new_module_config";
    public const string HEAD_FRAMES_CACHE = "GetHeadFrameList";

    public static int GetUserCountryID() => PlayerPrefs.GetInt(int_userCountryID, DefaultLoginCountry);

    public static void SetUserCountryID(int id) => PlayerPrefs.SetInt(int_userCountryID, id);

    public static bool GetUserCountryIDBool() => PlayerPrefs.HasKey(int_userCountryID);

    public static void SetUserCountryIDLogin(NationalityModel nation)
    {
        PlayerPrefs.SetInt(int_userCountryIDLogin, nation.id);
        EventManager.Inst.areaCodeChangedLogin.Invoke(nation);
    }

    public static int GetUserCountryIDLogin() => PlayerPrefs.HasKey(int_userCountryIDLogin)
        ? PlayerPrefs.GetInt(int_userCountryIDLogin)
        : PlayerData.Inst.GetCountryByDeviceInfo()?.id ?? DefaultLoginCountry;

    /// <summary>The country whose dialling code the login offers.</summary>
    public static NationalityModel? GetUserLoginCountry()
    {
        if (!PlayerPrefs.HasKey(int_userCountryIDLogin))
            return PlayerData.Inst.GetCountryByDeviceInfo();
        var id = PlayerPrefs.GetInt(int_userCountryIDLogin);
        return PlayerData.Inst.GetCountryData(id == DefaultCountryId ? DefaultLoginCountry : id, DefaultLoginCountry);
    }
}
