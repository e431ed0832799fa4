using ChessGame;
using Common;
using Vorna.Engine;
using PlayerShowInfo = ChessGame.PlayerShowInfo;

namespace Vorna;

/// <summary>
/// Everything the client knows about the board game it is in. The server decides the game; this object applies what it reports
/// and tells the board by events.
/// </summary>
public sealed partial class LDGameManager : Singleton<LDGameManager>
{
    const int MostGamesForMicTip = 5;
    const string MicTipShown = "ludo_mic_open_tip_show";

    Routine? waitForPlaying;

    // Room
    public string TicketToken = "";
    public GameID lastGameId = GameID.LUDO;
    public ChessGame.PlayerInfo? m_playerInfo;
    public GameState GameState;
    public VoiceSDK SDKType;
    public bool ShowRacing;
    public readonly LDRoomInfo RoomInfo = new();
    public PrivateRoomInfo PrivateRoomInfo = new();
    public readonly GankModeInfo GankModeInfo = new();
    public readonly UndoInfo UndoInfo = new();
    public GameRankData? GameRankData;
    public string? ActivityDropUrl;
    public int ActivityDropPropId;
    public int PelmarSkinId;
    public int ExpRate = 1;
    public GameResultEarlyResponse? EarlyDrop;
    bool _otherRealPlayer;

    /// <summary>The same until he leaves the table. A room that stops showing its game takes nobody's clock.</summary>
    bool isAmongPeople;

    // Who is here
    public int FirstPersonId;
    public int WatchPlayerId;
    public WatchGameType WatchType;
    public ChessMapArea FirstPersonArea = ChessMapArea.Orange;
    public readonly Dictionary<int, LDPlayerInfo> InSitePlayers = [];
    public readonly Dictionary<int, LDPlayerInfo> watchPlayers = [];
    public readonly Dictionary<int, LDPlayerInfo> PlayerHistorys = [];
    public readonly HashSet<int> netleftPlayers = [];
    public readonly Dictionary<int, int> playerWinStatus = [];

    // The turn
    public int FocusSitId = -1;
    public int FocusPlayerId = -1;
    public PlayerTurnStatus TurnStatus;
    public bool IsAuto;

    /// <summary>The server began to play for him, and he has not said that he is back; also when the game is over.</summary>
    public bool IsAway { get; private set; }

    public int DoubleCombo;

    /// <summary>The last throw is among them, which golden dice never are. Taken back, it no longer is.</summary>
    public bool IsDoubleCounted;

    public int[] ThrowNums = [];
    public int[] GoldenDiceNums = new int[4];

    /// <summary>The movable pieces that came while the board could not take them.</summary>
    public GameChessCanMoveListResponse? RevertChessMoveList;

    // Talking
    public bool isMicrophone;
    public long MutedUntil;
    public bool IsBan => TimeHelper.ServerMilliseconds < MutedUntil;
    public List<MultiLanguageConfig>? BanToastLangs;
    public int m_allMsgCount;
    public int m_teamMsgCount;
    public int msgCount;
    public LDMsgType msgPanelType;

    // The scripted first game
    public bool isGuide;
    public bool isMatchGuide;

    public GamePopUpConfig? GamePopUpConfig { get; private set; }

    public GameUserPerform PelmarUserPerform { get; private set; }

    public int GameDiamondUndoCount { get; private set; }

    /// <summary>Whether the own moves are hinted on the board.</summary>
    public ChessHintToggle ChessHintToggle { get; } = new();

    public bool IsWatching => WatchType != WatchGameType.WatchGameTypeNone || WatchPlayerId > 0;

    /// <summary>Whoever plays below learns the game among computer players: no clock runs for him, also for those who look on.</summary>
    public bool IsUnhurried => FirstGames.Unhurried(
        IsWatching ? GetPlayerSitInfo(WatchPlayerId)?.ShowInfo?.fPlayerInfo.totalCount ?? 0 : PlayerData.Inst.ludoWins.count, isAmongPeople);

    public List<LDPlayerInfo> GamePlayers => [.. InSitePlayers.Values.Where(player => player.SitId != LDConfig.InvaildSitId)];

    public List<LDPlayerInfo> AvailableToSendPlayers =>
        [.. InSitePlayers.Where(entry => !netleftPlayers.Contains(entry.Key) && entry.Key != PlayerData.Inst.id).Select(entry => entry.Value)];

    public List<LDPlayerInfo> AvailableToSendGamePlayers => [.. AvailableToSendPlayers.Where(player => player.SitId != LDConfig.InvaildSitId)];

    public string BanToast => BanToastLangs.GetLang();

    /// <summary>Whether undos are offered; kept for the device.</summary>
    public bool IsUndoOn
    {
        get => PlayerPrefsUtil.GetBool(PPDefine.IsUndoOn, true);
        set => PlayerPrefsUtil.SetBool(PPDefine.IsUndoOn, value);
    }

    protected override void OnEnabled()
    {
        EventManager.Inst.QuitLDRoom += OnQuitRoom;
        EventManager.Inst.LudoStartRevert += LudoBack;
        EventManager.AddEvent<int>(EventEnum.PelmarDiceFinish, this, UseGoldenDice);
    }

    protected override void OnDisabled()
    {
        EventManager.Inst.QuitLDRoom -= OnQuitRoom;
        EventManager.Inst.LudoStartRevert -= LudoBack;
        EventManager.RemoveEventObserver(this, null);
    }

    // Players

    public bool IsPlayerExist(int playerId) => InSitePlayers.ContainsKey(playerId);

    public bool IsPlayerExisted(int playerId) => PlayerHistorys.ContainsKey(playerId);

    /// <summary>By which people know the table. A private one has that of its host, whom those who come to look on haven't met.</summary>
    public long TableNumber => RoomInfo.gameMode == LDRoomInfo.PrivateMode && PrivateRoomInfo.roomid > 0 ? PrivateRoomInfo.roomid : RoomInfo.showRoomId;

    public bool IsPlayerLeft(int playerId) => netleftPlayers.Contains(playerId);

    public bool IsFinish(int id) => playerWinStatus.ContainsKey(id);

    public LDPlayerInfo? GetPlayerSitInfo(int playerId) => InSitePlayers.GetValueOrDefault(playerId);

    public LDPlayerInfo? GetPlayerInfoByIdx(int idx) => InSitePlayers.GetValueOrDefault(idx) ?? watchPlayers.GetValueOrDefault(idx);

    public int GetPlayerSitId(int playerId) =>
        playerId == (IsWatching ? WatchPlayerId : FirstPersonId) ? LDConfig.MyselfSitId : GetPlayerSitInfo(playerId)?.SitId ?? LDConfig.InvaildSitId;

    public ChessMapArea GetPlayerMapArea(int playerId) => GetPlayerSitInfo(playerId)?.MapArea ?? ChessMapArea.Red;

    /// <summary>His entrance is seen only when it is there before the game begins, and his dice and pieces shall not change under everybody's eyes.</summary>
    public void AddPlayerSitted(int id, LDPlayerInfo info)
    {
        InSitePlayers[id] = info;
        if (info.ShowInfo?.fPlayerInfo?.useSkinProto is not { } skin)
            return;
        AssetBundleManager.Inst.PreLoadAssetBundle(skin.entryAnimation);
        AssetBundleManager.Inst.ReadAhead(skin.diceSkinId);
        AssetBundleManager.Inst.ReadAhead(skin.chessSkinId);
    }

    public void RemovePlayerSitted(int id) => InSitePlayers.Remove(id);

    public void AddLeftPlayers(int pid) => netleftPlayers.Add(pid);

    public void AddWatchPlayer(PlayerShowInfo? showInfo)
    {
        if (showInfo != null)
            watchPlayers[showInfo.fPlayerInfo.Idx] = new LDPlayerInfo(showInfo);
    }

    public void AddHeadInfo(PlayerShowInfo info)
    {
        if (PlayerHistorys.TryGetValue(info.fPlayerInfo.Idx, out var known))
            known.UpdatePlayerInfo(info);
        else
            PlayerHistorys[info.fPlayerInfo.Idx] = new LDPlayerInfo(info);
    }

    public void AddSitedPlayers(PlayerShowInfo? showInfo)
    {
        if (showInfo == null)
            return;
        InSitePlayers[showInfo.fPlayerInfo.Idx] = new LDPlayerInfo(showInfo);
        AddWatchPlayer(showInfo);
    }

    public void UpdatePlayerInfo(ChessGame.PlayerInfo info)
    {
        m_playerInfo = info;
        FirstPersonId = info.playerShowInfo.fPlayerInfo.Idx;
        PlayerData.Inst.SetMoney(info.Money, info.Gold);
    }

    public void SetGamePopUpConfig(GamePopUpConfig? config) => GamePopUpConfig = config;

    public void UpdateWinStatus(int index, int idx)
    {
        if (index > 0)
            playerWinStatus[idx] = index;
        EventManager.Invoke(EventEnum.UpdatePelmarWinStatus, GetPlayerSitId(idx), index);
    }

    /// <summary>The board is drawn with the local player's colour at seat 0; the others follow counter-clockwise.</summary>
    public int GetPlayerSitIdByColor(ChessMapArea area) => area < FirstPersonArea ? area - FirstPersonArea + 4 : area - FirstPersonArea;

    public static void SetMuteStatus(int id, bool isMute) => VoiceFactory.Inst.MuteOthers(id.ToString(), isMute);

    // Teams: opposite colours play together

    public static ChessMapArea GetTeamArea(ChessMapArea area) => area switch
    {
        ChessMapArea.Red => ChessMapArea.Yellow,
        ChessMapArea.Green => ChessMapArea.Blue,
        ChessMapArea.Blue => ChessMapArea.Green,
        _ => ChessMapArea.Red,
    };

    public static bool IsTeammate(ChessMapArea teammateArea, ChessMapArea compareArea) => compareArea == GetTeamArea(teammateArea);

    public int GetTeammateIdx(int idx) => RoomInfo.TeamInfo switch
    {
        null => -1,
        var team when idx == team.teamAPlayer1 => team.teamAPlayer2,
        var team when idx == team.teamAPlayer2 => team.teamAPlayer1,
        var team when idx == team.teamBPlayer1 => team.teamBPlayer2,
        var team when idx == team.teamBPlayer2 => team.teamBPlayer1,
        _ => -1,
    };

    /// <summary>0 for team A, 1 for team B, −1 for neither.</summary>
    public int GetTeamSide(int idx) => RoomInfo.TeamInfo switch
    {
        null => -1,
        var team when idx == team.teamAPlayer1 || idx == team.teamAPlayer2 => 0,
        var team when idx == team.teamBPlayer1 || idx == team.teamBPlayer2 => 1,
        _ => -1,
    };

    // Entering a room

    /// <summary>Takes in the whole room, at the start and after a reconnect.</summary>
    /// <returns>The state before.</returns>
    public GameState OnQuickEnterRoomRes(QuickEnterRoomResponse result)
    {
        var before = GameState;
        if (PlayerData.Inst.ludoWins.count == 0 && !UIManager.Inst.ExistUI(UIDataMgr.UILudo))
            AnalyticsUtils.SendEvent("gg_pelmar_first_completed");

        GameRankData = result.gameRankData;
        RoomInfo.SetLDRoomInfo(result);
        ExpRate = result.vip3AddExpRate;
        ActivityDropPropId = result.activityPropId;
        ActivityDropUrl = WatchType == WatchGameType.ChatRoom ? null : result.propUrl;
        PelmarSkinId = result.sceneId;
        AssetBundleManager.Inst.ReadAhead(PelmarSkinId);

        var players = result.Player?.Players ?? [];
        var seated = UpdatePlayers(players);
        foreach (var skin in seated.Select(static player => player.useSkinProto).OfType<Common.UseSkinProto>())
        {
            AssetBundleManager.Inst.ReadAhead(skin.chessSkinId);
            AssetBundleManager.Inst.ReadAhead(skin.diceSkinId);
        }
        RoomInfo.playerNum = seated.Count;
        RoomInfo.SetGameType();
        var shares = RoomInfo.IsTeam ? seated.Count / 2 : seated.Count;
        GameData.Inst.SetRankInfo(shares, (long)shares * result.Cost);

        if (result.Status is GameStatus.GameResult or GameStatus.GameEnd)
        {
            GameState = GameState.Finish;
            return before;
        }
        if (GameState == GameState.None)
            GameState = GameState.Logined;

        EventManager.Inst.OnUpdateSpectators.Invoke();
        EventManager.Invoke(EventEnum.SetPelmarSkin, result.sceneId);
        UpdateUndoInfo(result);
        _otherRealPlayer = isAmongPeople = result.otherRealPlayer;
        if (isMicrophone && GetLudoCheckIsNeedMicTipShow())
            EventManager.Invoke(EventEnum.LudoMicTipShow);
        if (GameState != GameState.Playing)
            EventManager.Invoke(EventEnum.PelmarQuickStartTip, RoomInfo, seated);

        RestoreWhenPlaying(result);
        return before;
    }

    List<FPlayerShowInfo> UpdatePlayers(List<PlayerShowInfo> players)
    {
        var ids = players.Select(player => player.fPlayerInfo.Idx).ToHashSet();
        foreach (var gone in InSitePlayers.Keys.Where(id => !ids.Contains(id)).ToArray())
            InSitePlayers.Remove(gone);

        var seated = new List<FPlayerShowInfo>();
        foreach (var player in players)
        {
            var id = player.fPlayerInfo.Idx;
            if (id == PlayerData.Inst.id && m_playerInfo?.playerShowInfo is { } own)
                own.isInExpAddModel = player.isInExpAddModel;
            if (GetPlayerSitInfo(id) is { } known)
                known.UpdatePlayerInfo(player);
            else
                AddPlayerSitted(id, new LDPlayerInfo(player));
            if (player.sitNum == LDConfig.InvaildSitId)
                AddWatchPlayer(player);
            else
                seated.Add(player.fPlayerInfo);
            AddHeadInfo(player);
        }
        return seated;
    }

    /// <summary>
    /// Only one wait lives at a time, so that an old room never pours its pieces into the next one. In a running game everything is restored at once:
    /// what comes after the snapshot builds on it.
    /// </summary>
    void RestoreWhenPlaying(QuickEnterRoomResponse result)
    {
        waitForPlaying?.Stop();
        waitForPlaying = RoutineManager.WaitForUntil(() => GameState == GameState.Playing, () =>
        {
            OnGameDataRevert(result);
            EventManager.Invoke(EventEnum.PelmarQuickStart, result);
        }, this);
    }

    void OnGameDataRevert(QuickEnterRoomResponse result)
    {
        if (result.Gamedata == null || result.Player == null)
            return;
        foreach (var player in result.Player.Players.Where(player => player.sitNum != LDConfig.InvaildSitId))
        {
            try
            {
                RestorePlayer(player, result.Player.Players.Count, result.Gamedata.currentPlayId);
            }
            catch (Exception x)
            {
                Debuger.LogException(x);
            }
        }
    }

    void RestorePlayer(PlayerShowInfo player, int listed, int onTurn)
    {
        var id = player.fPlayerInfo.Idx;
        if (player.isLeft == 1 && !RoomInfo.IsTeam && player.winIndex < 1 && listed != netleftPlayers.Count + 2)
        {
            AddLeftPlayers(id);
            EventManager.Invoke(EventEnum.PelmarPlayerLeave, id, true);
        }
        UpdateWinStatus(player.winIndex, id);
        EventManager.Invoke(EventEnum.PelmarChatToggle, id, player.isInChatOff == 1);
        OnSystemTrust(id, player.isInSysTrust == 1 && !IsPlayerLeft(id) ? GameOperate.SystemTrust : GameOperate.SystemTrustCancel);
        if (GetPlayerSitId(id) == LDConfig.MyselfSitId && !IsWatching)
        {
            IsUndoOn = player.isUndo == 1;
            RestoreDoubles(player, id == onTurn);
        }
    }

    /// <summary>Of a turn that goes on he has counted those that he saw. The line can have broken before the last one was told.</summary>
    void RestoreDoubles(PlayerShowInfo own, bool isOnTurn)
    {
        if (!isOnTurn)
            DoubleCombo = 0;
        else if (TurnStatus == PlayerTurnStatus.ThrowStart && !IsDoubleCounted && own.diceInfoes is [var first, var second, ..] && first.Num == second.Num)
            (DoubleCombo, IsDoubleCounted) = (DoubleCombo + 1, true);
    }

    void UpdateUndoInfo(QuickEnterRoomResponse result)
    {
        UndoInfo.maxUndoNum = result.maxReThrowNum;
        UndoInfo.maxTurnUndoNum = result.maxTurnReThrowNum;
        UndoInfo.currentUndoNum = result.currentReThrowNum;
        UndoInfo.currentTurnUndoNum = result.currentTurnReThrowNum;
        UndoInfo.undoFees = result.reThrowCosts ?? [];
        UndoInfo.adUndoNum = result.adUndoNum;
        UndoInfo.undoCardInfo = result.undoCardInfo;
    }

    // Colours

    /// <summary>The server has given everybody a colour: the board opens, and the game runs.</summary>
    public void OnGamePlayerColorSelect(GamePlayerColorSelectResponse res)
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.UIPrivateMatching);
        if (GameState > GameState.Logined)
            return;

        FirstPersonArea = res.Pcolors.Find(color => color.Idx == FirstPersonId || color.Idx == WatchPlayerId)?.Color ?? ChessMapArea.Red;
        var accepted = res.Pcolors.Count(UserSelectColor);
        if (WatchType != WatchGameType.ChatRoom)
            CheckAndShowBoard();
        EventManager.Inst.PelmarStartSelectColor.Invoke(res);
        EventManager.Inst.OnUpdateSpectators.Invoke();
        if (!IsWatching && GetPlayerInfoByIdx(FirstPersonId)?.ShowInfo is { } own)
            EventManager.Invoke(EventEnum.UpdatePelmarAutoStatus, 0, own.isInSysTrust == 1);
        if (accepted == res.Pcolors.Count)
            GameState = GameState.Playing;
    }

    bool UserSelectColor(PlayerColorSelect color)
    {
        if (!PlayerHistorys.TryGetValue(color.Idx, out var head) || !InSitePlayers.TryGetValue(color.Idx, out var player))
            return false;
        var seat = GetPlayerSitIdByColor(color.Color);
        head.SetMapArea(color.Color, seat);
        player.SetMapArea(color.Color, seat);
        SetMuteStatus(color.Idx, GameData.Inst.IsInMuteList(color.Idx));
        return true;
    }

    public static bool CheckAndShowBoard()
    {
        if (UIManager.Inst.ExistUI(UIDataMgr.UILudo))
            return true;
        SceneLoader.Inst.LoadLudo();
        UIManager.Inst.DestroyAll(!Inst.isGuide, true);
        if (!UIManager.Inst.ExistUI(UIDataMgr.UILudo))
            UIManager.Inst.ShowUIForms(UIDataMgr.UILudo);
        return false;
    }

    // Counters of the running game

    public void AddPelmarUserPerform(GameUserPerform flag) => PelmarUserPerform |= flag;

    public bool HasPelmarUserPerform(GameUserPerform flag) => (PelmarUserPerform & flag) != 0;

    public void ClearPelmarUserPerform() => PelmarUserPerform = GameUserPerform.None;

    public void AddDiamondUndoNum() => GameDiamondUndoCount++;

    public bool GetLudoCheckIsNeedMicTipShow() =>
        _otherRealPlayer && !IsWatching && PlayerData.Inst.ludoWins.count <= MostGamesForMicTip && !PlayerPrefsUtil.HasKeyWithID(MicTipShown, "_");

    public static void LudoMicOpenTipShowSave()
    {
        if (!PlayerPrefsUtil.HasKeyWithID(MicTipShown, "_"))
            PlayerPrefsUtil.SetBoolWithID(MicTipShown, true, "_");
    }
}

/// <summary>The player's switch for hints to his moves.</summary>
public sealed class ChessHintToggle() : CacheWithID<bool>(PPDefine.PelmarChessHintToggle, "false");
