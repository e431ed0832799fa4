using ChessGame;
using ChatRoom;
using Common;
using GameHall;
using Vorna.Engine;

// What the connections call and whose feature is still to come. A class or member that gets its own place is deleted here.

namespace Vorna
{
    public enum GameState
    {
        None = 0,
        Logined = 1,
        Playing = 2,
        Finish = 4,
    }

    public enum MatchType
    {
        NONE = 0,
        PRIVATE = 1,
        PUBLIC = 2,
        TEAM = 3,
        VIP = 4,
    }

    public enum VIPMatchType
    {
        NONE = 0,
        VIPNORMAL = 1,
        VIPTEAM = 2,
    }

    public static class LDConfig
    {
        public const int GAMECENTER_MAXMSGS = 40;
    }

    public sealed class LDRoomInfo
    {
        public long roomId;
        public int playerNum;
        public int bet;
        public long showRoomId;
        public int gameMode;

        public MatchType MatchType { get; set; }

        public MatchType matchType => MatchType;

        public VIPMatchType vipmatchType => VIPMatchType.NONE;

        public RoomType roomType { get; set; }

        public ChessGame.TeamInfo? TeamInfo { get; set; }

        public bool IsVipMode => false;

        public void SetGameMode(int mode) => gameMode = mode;
    }

    public sealed class PrivateRoomInfo
    {
        public long roomid;

        public void SetPrivateRoomInfo(PrivateMatchGameResponse info) => roomid = info.Roomid;
    }

    public sealed class LDPlayerInfo(ChessGame.PlayerShowInfo? showInfo)
    {
        public ChessGame.PlayerShowInfo? ShowInfo => showInfo;
    }

    public sealed class GameResultInfo
    {
        public int rank;
        public int money;
        public ChessGame.PlayerShowInfo? info;
    }

    public sealed class GameResults
    {
        public GameID gameID;
        public List<GameResultInfo> infos = [];
        public bool isWin;
        public ChessGame.SkinBox? skinBoxInChessGame;
        public MatchType type;
        public VIPMatchType vipType;
        public List<ChatRoomProp>? chessChatRoomProps;
        public object? coinBox;
        public GameTFPower? TFPower;
    }

    public sealed class TeamMatchData(TeamResponse reply, TeamMatchType type)
    {
        public TeamResponse Reply => reply;
        public TeamMatchType Type => type;
    }

    public enum TeamMatchType
    {
        QUICK = 0,
    }

    public enum TeamReadyOP
    {
        UPDATE_TEAM_MEMBERS = 0,
        START_TEAM_MATCH = 2,
        CANCEL_TEAM = 3,
        RESET = 5,
    }

    public enum TeamMatchOP
    {
        SETINFO = 1,
        PLAYER_MATCHED = 3,
    }

    public enum DeletAccResultOp
    {
        GEIINFO = 1,
    }

    public enum GamePropsOP
    {
        REFRESH_MY_PROP = 1,
    }

    public enum RTCEngineType
    {
        AGORA = 1,
        TRTC = 3,
    }

    public sealed class TopScrollEntranceLogic : SingletonTemplate<TopScrollEntranceLogic>
    {
        public void RequestLdActivity(bool force)
        {
        }

        /// <summary>Tells whether the player goes back into a running game (1) or gives it up (0).</summary>
        public void SendMatchReGameOp(long roomId, int isIn, Action<MatchReGameResponse?>? callback)
        {
            HallNet.Inst.SendMsg<MatchReGameRequest, MatchReGameResponse>(GameHall.Command.MatchRegame,
                new MatchReGameRequest { Roomid = roomId, Idx = PlayerData.Inst.id, Op = isIn }, answer => callback?.Invoke(answer));
            EventManager.Inst.ReMatchRes.Invoke(isIn == 1);
            TopScrollEntranceData.Inst.SetHasMatch(false);
        }
    }

    public sealed class RevertManager : SingletonTemplate<RevertManager>
    {
        public bool m_changeToSocial { get; set; }

        public bool m_changeToVipRoom { get; set; }
    }

    public sealed record UIPopSession(PopIndex index);

    public sealed class FriendCache : TimelyData<FriendList>;

    public sealed class FriendList
    {
        public List<GameHall.PlayerShowInfo> gameFriends = [];

        public void Update(GameHall.PlayerShowInfo player)
        {
        }
    }

    public sealed class ChessHintToggle() : CacheWithID<bool>("game_chess_tip_toggle11", "false");

    public sealed class HallLinkPacks
    {
        public int Count => 0;

        public HallLinkPack? GetPackByConfigId(long id) => null;
    }

    public sealed class HallLinkPack
    {
        public bool IsInTime => true;
    }

    public sealed class GuideManager : SingletonTemplate<GuideManager>
    {
        public bool HasGuide(GuideType type) => false;

        public bool IsLocalGuideFinish(GuideType type) => false;

        public void WeakGuideFinish(GuideType type)
        {
        }
    }

    public sealed class BingoData
    {
        public List<BingoPropConfig> PropConfigs = [];
    }

    public sealed class BingoMatchLogic : SingletonLogic<BingoMatchLogic, BingoMatchData>;

    public sealed class BingoMatchData
    {
        public bool m_showAddPropNum;

        /// <summary>The player learns the game.</summary>
        public bool m_isInGuide;
    }

    public static class HuaWeiAccountManager
    {
        public static string HuaweiAccountName => "";
    }

    public static class IconSwitcher
    {
        public static string GetAppIcon() => "";
    }

    public sealed class AdRewardLogic : SingletonTemplate<AdRewardLogic>
    {
        public void AdBannerSwitchRequest()
        {
        }
    }

    public sealed class NewModuelLogic : SingletonLogic<NewModuelLogic, NewModuelData>;

    public sealed class NewModuelData
    {
        public bool BottomTravelEntryToggleOn;
    }

    public sealed class RightCollectEntranceLogic : SingletonLogic<RightCollectEntranceLogic, CollectEntranceData>;

    public sealed class CollectEntranceData
    {
        public object? InviteData;
    }

    public sealed class SignData
    {
        public SignPlayerInfo? PlayerInfos;
    }

    public sealed class SignPlayerInfo
    {
        public int ResignLimit;
    }

    public static class TRTCData
    {
        static readonly AppStatic<long> id = new(() => 0);

        public static long appId
        {
            get => id.Value;
            set => id.Value = value;
        }
    }

    public static class Awaited
    {
        static readonly AppStatic<State> state = new(() => new State());

        sealed class State
        {
            public readonly LDRoomInfo Room = new();
            public readonly PrivateRoomInfo PrivateRoom = new();
            public readonly Dictionary<int, LDPlayerInfo> Watchers = [];
            public readonly ChessHintToggle Hints = new();
            public GameState GameState;
            public string TicketToken = "";
            public VoiceSDK SDKType;
            public int WatchPlayerId;
            public bool isMicrophone;
            public int DoubleCombo;
            public bool IsBan;
            public List<Common.MultiLanguageConfig>? BanToastLangs;
            public GameResultEarlyResponse? EarlyDrop;
            public int[] ThrowNums = [];
            public PlayerTurnStatus TurnStatus;
            public GameChessCanMoveListResponse? RevertChessMoveList;
            public int m_allMsgCount;
            public int m_teamMsgCount;
            public int msgCount;
            public readonly FriendCache Friends = new();
            public int m_friendMAxLimit = 200;
        }

        extension(LDGameManager)
        {
            public static void OnComboRes(ComboNumResponse res)
            {
            }

            public static void OnPlayGameEntryVfx()
            {
            }
        }

        extension(LDGameManager item)
        {
            public bool ShowRacing
            {
                get => false;
                set { }
            }

            public void OnQuitRoom(bool isChatRoom)
            {
            }

            public ChessMapArea GetPlayerMapArea(int playerId) => ChessMapArea.Red;

            public GameState GameState
            {
                get => state.Value.GameState;
                set => state.Value.GameState = value;
            }

            public string TicketToken
            {
                get => state.Value.TicketToken;
                set => state.Value.TicketToken = value;
            }

            public VoiceSDK SDKType
            {
                get => state.Value.SDKType;
                set => state.Value.SDKType = value;
            }

            public int WatchPlayerId
            {
                get => state.Value.WatchPlayerId;
                set => state.Value.WatchPlayerId = value;
            }

            public bool isMicrophone
            {
                get => state.Value.isMicrophone;
                set => state.Value.isMicrophone = value;
            }

            public int DoubleCombo
            {
                get => state.Value.DoubleCombo;
                set => state.Value.DoubleCombo = value;
            }

            public bool IsBan
            {
                get => state.Value.IsBan;
                set => state.Value.IsBan = value;
            }

            public List<Common.MultiLanguageConfig>? BanToastLangs
            {
                get => state.Value.BanToastLangs;
                set => state.Value.BanToastLangs = value;
            }

            public GameResultEarlyResponse? EarlyDrop
            {
                get => state.Value.EarlyDrop;
                set => state.Value.EarlyDrop = value;
            }

            public int[] ThrowNums
            {
                get => state.Value.ThrowNums;
                set => state.Value.ThrowNums = value;
            }

            public PlayerTurnStatus TurnStatus
            {
                get => state.Value.TurnStatus;
                set => state.Value.TurnStatus = value;
            }

            public GameChessCanMoveListResponse? RevertChessMoveList
            {
                get => state.Value.RevertChessMoveList;
                set => state.Value.RevertChessMoveList = value;
            }

            public int m_allMsgCount
            {
                get => state.Value.m_allMsgCount;
                set => state.Value.m_allMsgCount = value;
            }

            public int m_teamMsgCount
            {
                get => state.Value.m_teamMsgCount;
                set => state.Value.m_teamMsgCount = value;
            }

            public int msgCount
            {
                get => state.Value.msgCount;
                set => state.Value.msgCount = value;
            }

            public LDRoomInfo RoomInfo => state.Value.Room;

            public PrivateRoomInfo PrivateRoomInfo => state.Value.PrivateRoom;

            public ChessGame.PlayerInfo? m_playerInfo => null;

            public Dictionary<int, LDPlayerInfo> watchPlayers => state.Value.Watchers;

            public ChessHintToggle ChessHintToggle => state.Value.Hints;

            public bool IsWatching => false;

            public bool IsUndoOn => true;

            public bool IsCanQuickMove => false;

            public string BanToast => "";

            public string? ActivityDropUrl => null;

            public bool IsPlayerExist(int playerId) => true;

            public LDPlayerInfo? GetPlayerInfoByIdx(int idx) => null;

            public GameState OnQuickEnterRoomRes(QuickEnterRoomResponse result) => item.GameState;

            public void OnGankRoundLeftRes(GankLeftRoundResponse res)
            {
                GameNet.Inst.NextMsg();
            }

            public void OnGankOvertimeStateRes(GankOvertimeStateResponse res)
            {
                GameNet.Inst.NextMsg();
            }

            public void OnGridEvent(GridEventResponse res)
            {
                GameNet.Inst.NextMsg();
            }

            public void OnGamePlayerComplete(GamePlayerCompleteResponse res)
            {
                GameNet.Inst.NextMsg();
            }

            public void OnGameOperateRes(GameOperateResponse result)
            {
                if (result.Operate == GameOperate.Throw)
                    GameNet.Inst.NextMsg();
            }

            public void OnGankRankRes(GankRankResponse res)
            {
            }

            public void OnQuitRoomResponse(ChessGame.QuitRoomResponse res)
            {
            }

            public void OnGankBufferConfigRes(GankRoundStrategyConfigResponse res)
            {
            }

            public void OnGamePlayerColorSelect(GamePlayerColorSelectResponse res)
            {
            }

            public void OnPlayerEnter(ChessGame.PlayerShowInfo res)
            {
            }

            public void OnPlayerChatAll(GameRoomPlayerChatToAllRequestAndResponse res)
            {
            }

            public void UpdateUndoInfo(GameRoomPlayerUndoInfoResponse res)
            {
            }

            public void OnGameRankRes(FlushGameRankInfoResponse? res)
            {
            }

            public void UpdatePlayerInfo(ChessGame.PlayerInfo res)
            {
            }

            public void SetGamePopUpConfig(GamePopUpConfig? res)
            {
            }

            public void AddHeadInfo(ChessGame.PlayerShowInfo res)
            {
            }

            public void AddSitedPlayers(ChessGame.PlayerShowInfo? res)
            {
            }

            public void PlayerStatusChanged(GamePlayerStatusResponse res, bool real)
            {
            }
        }

        extension(LDGiftManager item)
        {
            public int GetGiftInventory(int itemId) => 0;

            public void UpdateGiftInventory(int itemId, int count)
            {
            }
        }

        extension(HallNet item)
        {
            public bool CanShowInvite() => false;

            public void OnMessageInviteGame(MessageInviteGameResponse res)
            {
            }
        }

        extension(FaceBookUtils item)
        {
            public string AppId => "";

            public string LimitNonce => "";

            public string LimitToken => "";

            public string m_id => "";

            public string m_token => "";

            public void LogOut()
            {
            }

            public void GetFaceBookFriendsList()
            {
            }
        }

        extension(FirebaseUtils)
        {
            public static string Token => "";
        }

        extension(OSUtils)
        {
            public static string GetCountryCode() => System.Globalization.RegionInfo.CurrentRegion.TwoLetterISORegionName;

            public static void GetInstallValue(Action<string> answer)
            {
            }

            public static void InitShuzilmSDK()
            {
            }

            public static void InitTidefinSDK()
            {
            }

            public static void UpdateTidefinUserId(int id)
            {
            }
        }

        extension(LoginHttpRequest item)
        {
            public void BindFb(string token, string id, string avatar, int type, string name)
            {
            }

            public void UploadPushServiceToken(string token)
            {
            }
        }

        extension(PlazaHttpRequest item)
        {
            public void FeedbackMsgHasNew()
            {
            }

            public void GetAccountIsBuyPass(Action done, bool force)
            {
            }

            public void GetGoldPass()
            {
            }

            public void UserLostPushModel()
            {
            }

            public void GetDayRewardReceiveTime()
            {
            }

            public void GetGoldPassShowRewardConfig()
            {
            }

            public void RequestGetNewAccountSkinChestInfo()
            {
            }

            public void SendStoreAccountVipInfo()
            {
            }
        }

        extension(RelationLogic item)
        {
            public void LoginInit()
            {
            }

            public void RequestRelationConfig()
            {
            }
        }

        extension(RoomNet item)
        {
            public bool IsAuthIdChange(int id) => false;
        }

        extension(SkinLogic item)
        {
            public void SendSkinRequest()
            {
            }
        }

        extension(ThemeManager item)
        {
            public void PreloadInUse()
            {
            }

            public void ClearBanners()
            {
            }

            public void AddBanners(BannerData banner)
            {
            }

            public void ClearUnlocks()
            {
            }

            public void GetThemeData(int id)
            {
            }

            public void PreloadWatchSkins(SkinWatch skins)
            {
            }

            public List<BannerData> GetBannersWithDateCheck() => [];
        }

        extension(UIManager item)
        {
            public void ClearPopSequence()
            {
            }

            public void HideTopNotice()
            {
            }

            public void RemoveFreeGoldPop()
            {
            }

            public void ShowSystemNotice(string text, int language)
            {
            }

            public void WaitShowUpdate(int level)
            {
            }
        }

        extension(GameData item)
        {
            public FriendCache friendList => state.Value.Friends;

            public int m_friendMAxLimit
            {
                get => state.Value.m_friendMAxLimit;
                set => state.Value.m_friendMAxLimit = value;
            }
        }

        extension(UIManager item)
        {
            public void RemovePopSequence(Predicate<UIPopSession> isMeant)
            {
            }
        }

        extension(StoreLogic item)
        {
            public HallLinkPacks? LinkPacks => null;
        }

        extension(GoldPassBought item)
        {
            public int seasonId => 0;
        }

        extension(RoomDefine)
        {
            public static string AESIV => DeploymentSettings.Current.RoomApiIv;

            public static string RSAKey => DeploymentSettings.Current.RoomPublicKey;

            public static string RoomApiUrl => DeploymentSettings.Current.RoomApiUrl;

            public static string RoomApiVersion => "1";

            public static int SocketVersion => 1;
        }
    }
}

namespace ChatRoom
{
    using Vorna;

    public enum ChatRoomInfoOp
    {
        GetMemeberShowInfo = 2,
    }

    public static class RoomToast
    {
        public static void ShowRoomHttpError(int code) => UIManager.Inst.ToastRoomError(code);
    }

    public static class RoomData
    {
        public static bool roomIsMinify => false;

        public static void AddUserPlayerInfo(GameHall.PlayerShowInfo player)
        {
        }
    }

    public sealed class BannerData(Web.Banner banner)
    {
        public long startTime;
        public long stopTime;

        public Web.Banner Banner => banner;
    }

    public sealed class RebroadcastLogic : SingletonTemplate<RebroadcastLogic>
    {
        public bool CheckWatchGame(long roomId) => false;

        public void Stop(bool flag)
        {
        }

        public void ClearData()
        {
        }
    }
}
