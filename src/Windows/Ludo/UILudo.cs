using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The screen of a board game, from the colours to the result.</summary>
public sealed class UILudo : MainUIBase
{
    const float MicTipTime = 2;

    [Bind] LudoBoard ludoBoard = null!;
    [Bind("btn_auto")] Button m_btnAuto = null!;
    [Bind] Node goMicTip = null!;
    [Bind] Text txt_room = null!;
    [Bind] Text txt_watching = null!;
    [Bind("diamonds/text")] Text txt_diamonds = null!;
    [Bind] Button btn_settings = null!;
    [Bind] Button[] laterButtons = [];

    string voiceToken = "";

    static LDGameManager Game => LDGameManager.Inst;

    public override void SetBasicInfo()
    {
        IsStatic = true;
        CurrentUIType.Set(UIFormType.Normal, UIFormShowMode.Normal, UIFormLucenyType.None);
    }

    protected override void InitComponent()
    {
        GameNet.Inst.ResumeMsgCenter();
        m_btnAuto.onClick.Add(OnAutoDown);
        btn_settings.onClick.Add(LeaveTable.Ask);
        foreach (var button in laterButtons)
            button.onClick.Add(() => UIManager.Inst.NotOpenYet());
    }

    protected override void RegisterEvents()
    {
        EventManager.Inst.PelmarStartSelectColor += OnPelmarStartSelectColor;
        EventManager.Inst.OnUpdateSpectators += ShowSpectators;
        EventManager.Inst.moneyChanged += ShowMoney;
        EventManager.AddEvent("pelmar_login_res", this, OnPelmarLoginRes);
        EventManager.AddEvent<RTCEngineType, string, string>("pelmar_video_token_res", this, OnPelmarVideoTokenRes);
        EventManager.AddEvent<int, bool>("update_pelmar_auto_status", this, SetAutoStatus);
        EventManager.AddEvent<GameResults>("pelmar_game_result", this, OnGameResult);
        EventManager.AddEvent("pelmar_early_settle", this, EarlySettle);
        EventManager.AddEvent("undocard_pay_success", this, OnUndocardPaySuccess);
        EventManager.AddEvent("ludo_mic_tip_show", this, OnLudoMicTipShow);
    }

    protected override void RemoveEvents()
    {
        EventManager.Inst.PelmarStartSelectColor -= OnPelmarStartSelectColor;
        EventManager.Inst.OnUpdateSpectators -= ShowSpectators;
        EventManager.Inst.moneyChanged -= ShowMoney;
    }

    protected override void UpdateInfo()
    {
        ludoBoard.HideIfGuide(Game.isGuide);
        m_btnAuto.Node.SetActive(Game.IsAuto);
        goMicTip.SetActive(false);
        OnPelmarLoginRes();
        foreach (var window in new[] { UIDataMgr.UIMain, UIDataMgr.UITeamMatch, UIDataMgr.UITeamReady, UIDataMgr.UISelectLudoPublic, UIDataMgr.UISelectGank })
            UIManager.Inst.DestoryUIForms(window);
        ShowSpectators();
        ShowMoney(PlayerData.Inst.gold, PlayerData.Inst.diamond);
        if (Game.GetLudoCheckIsNeedMicTipShow())
            OnLudoMicTipShow();
    }

    protected override void BeforeDestroy() => ludoBoard.BeforeClose();

    void ShowSpectators() => txt_watching.Content = Game.watchPlayers.Count.ToString();

    void ShowMoney(long gold, long diamond) => txt_diamonds.Content = diamond.ToString("N0", System.Globalization.CultureInfo.InvariantCulture);

    void OnPelmarStartSelectColor(GamePlayerColorSelectResponse res) =>
        txt_room.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("ids_ui_table_room"), Game.RoomInfo.showRoomId);

    public override bool GoBack()
    {
        LeaveTable.Ask();
        return true;
    }

    // The server plays for the player

    void SetAutoStatus(int seat, bool shown)
    {
        if (seat == LDConfig.MyselfSitId)
            m_btnAuto.Node.SetActive(shown);
    }

    static void OnAutoDown()
    {
        GameNet.Inst.SendCancelSystemTrust();
        EventManager.Invoke("pelmar_cancel_auto");
    }

    // Voice

    void OnPelmarLoginRes()
    {
        if (voiceToken.Length == 0)
            GameNet.Inst.SendGetVoiceToken(Game.SDKType);
        ludoBoard.MicShow(Game.isMicrophone);
    }

    void OnPelmarVideoTokenRes(RTCEngineType vendor, string token, string roomId)
    {
        VoiceFactory.Inst.StartEngine(vendor);
        VoiceFactory.Inst.JoinChannel(token, roomId);
        voiceToken = token;
        if (Game.IsWatching)
            VoiceFactory.Inst.EnableMic(false, true);
        else
            EventManager.Invoke("pelmar_micro_update");
    }

    void OnLudoMicTipShow()
    {
        LDGameManager.LudoMicOpenTipShowSave();
        goMicTip.SetActive(true);
        After(MicTipTime, () => goMicTip.SetActive(false));
    }

    static void OnUndocardPaySuccess() => GameNet.Inst.SendMsg(Command.PlayerUndoInfo, new GameRoomPlayerUndoInfoRequest { Idx = PlayerData.Inst.id });

    // The end

    static void OnGameResult(GameResults result) => UIManager.Inst.ShowUIForms(result.isWin ? UIDataMgr.UIDominoEndWin : UIDataMgr.UIDominoEndLoss, result);

    /// <summary>The player has finished and doesn't wait for the others: the result is put together here.</summary>
    static void EarlySettle()
    {
        GameNet.Inst.SendQuitRoom();
        GameNet.Inst.DisConnect(1);
        var room = Game.RoomInfo;
        var prizes = GameData.Inst.GetRankInfo(room.playerNum, (long)room.playerNum * room.cost);
        var rows = new List<GameResultInfo>();
        for (var place = 1; place <= Math.Min(2, prizes.Count); place++)
        {
            var id = Game.playerWinStatus.FirstOrDefault(entry => entry.Value == place).Key;
            if (Game.GetPlayerSitInfo(id) is not { } player)
                continue;
            rows.Add(new GameResultInfo(id == PlayerData.Inst.id, place - 1, (int)prizes[place - 1], player.ShowInfo));
            Game.RemovePlayerSitted(id);
        }
        rows.AddRange(Game.GamePlayers.Select(player => new GameResultInfo(false, -1, 0, player.ShowInfo)));

        EventManager.Inst.ShowFeedback.Invoke(GameHallV2.GoogleCommentType.RegisterAfterWinNGames);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDominoEndWin, new GameResults
        {
            gameID = GameID.LUDO,
            infos = rows,
            isWin = true,
            vipType = VIPMatchType.NONE,
            skinBoxInChessGame = Game.EarlyDrop?.skinBox,
            chessChatRoomProps = Game.EarlyDrop?.chatRoomProps,
            coinBox = Game.EarlyDrop?.coinBox,
            TFPower = Game.EarlyDrop?.gameTFPower,
        });
    }
}
