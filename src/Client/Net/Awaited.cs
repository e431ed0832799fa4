using ChessGame;
using ChatRoom;
using Common;
using GameHall;
using Vorna.Engine;

// What the connections call of the board game, until its classes are there: then this file goes.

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
        public int gameId = (int)GameID.LUDO;
        public GameHall.GameType gameType;
        public GameHall.GameGroup gameGroup;
        public int createIdx;

        public void SetPrivateRoomInfo(PrivateMatchGameResponse info) => (roomid, gameId, gameType, gameGroup, createIdx) = (info.Roomid, info.gameId, info.gameType, info.gameGroup, info.createIdx);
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

    public sealed class ChessHintToggle() : CacheWithID<bool>("game_chess_tip_toggle11", "false");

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
    }
}
