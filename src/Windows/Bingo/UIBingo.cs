using System.Globalization;
using System.Numerics;
using BingoGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// A round of bingo. The numbers appear by the server's clock, which everybody shares; what the player does goes to <see cref="BingoLogic"/>, and
/// the server's answer is what is shown.
/// </summary>
public sealed partial class UIBingo : MainUIBase
{
    const int BALL_COUNT = 75;
    const float Tick = 1 / 6f, BALL_INTERVAL = 5, TIP_DELAY = 3, BetTime = 3, ResultDelay = 2.34f;

    /// <summary>A window whose line is dead closes all the same.</summary>
    const float LongestGoodbye = 3;

    const string Yes = "bingo_leave";

    [Bind("Top/btn_setting")] readonly Button btnSetting = null!;
    [Bind("Top/btn_bet")] readonly Button btnBet = null!;
    [Bind("Top/node_tip/txt_tip")] readonly Text txtTip = null!;
    [Bind("node_ball_out")] readonly BingoRail rail = null!;
    [Bind] readonly Node node_map = null!;
    [Bind] readonly Button node_setting = null!;
    [Bind("node_setting/node/btn_sound")] readonly Toggle btnSound = null!;
    [Bind("node_setting/node/btn_music")] readonly Toggle btnMusic = null!;
    [Bind("node_setting/node/btn_rule")] readonly Button btnRule = null!;
    [Bind("node_setting/node/btn_exit")] readonly Button btnExit = null!;
    [Bind] readonly Button btn_setting_close = null!;
    [Bind] readonly Button node_bet = null!;
    [Bind] readonly Button btn_bet_close = null!;
    [Bind("node_bet/rows")] readonly Node betRows = null!;
    [Bind("node_bet/Id")] readonly Text roomId = null!;
    [Bind] readonly BingoMoment great = null!;

    readonly HashSet<int> BallPass = [];

    int[] m_allBalls = [];
    int currentIndex = -1;
    bool isPlaying, isGameFinish, hasResult, hasLeft, closes;

    static BingoLogic Logic => BingoLogic.Inst;

    static QuickEnterRoomResponse? Room => Logic.LogicData.RoomData;

    protected override void InitComponent()
    {
        Bind(btnSetting, () => WindowMotion.Show(node_setting.Node, true, node_setting.Node[0]));
        Bind(node_setting, () => WindowMotion.Show(node_setting.Node, false, node_setting.Node[0]));
        Bind(btn_setting_close, () => WindowMotion.Show(node_setting.Node, false, node_setting.Node[0]));
        Bind(btnSound, static isOn => MusicManager.Inst.SoundSwitch = isOn);
        Bind(btnMusic, static isOn =>
        {
            MusicManager.Inst.MusicSwitch = isOn;
            VoiceFactory.Inst.MuteAudioMixing(!isOn);
        });
        Bind(btnRule, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.Bingo)));
        Bind(btnExit, AskToLeave);
        Bind(btnBet, ShowBet);
        Bind(node_bet, HideBet);
        Bind(btn_bet_close, HideBet);
        InitHelpers();
        InitRanks();
        InitVoices();
    }

    protected override void RegisterEvents()
    {
        var events = EventManager.Inst;
        Hear(events.BingoEnterRoom, _ => Restore());
        Every(0, Tick, FollowClock);
        Hear(events.OnBingoGridClick, OnClickGridRes);
        Hear(events.OnBingoRes, OnOwnBingo);
        Hear(events.OnBingoNoticeRes, OnBingoNotice);
        Hear(events.OnBingoGameRes, OnBingoGameRes);
        Hear(events.OnBingoOperate, OnBingoOperateRes);
        Hear(events.OnPropUsed, OnUsePropRes);
        Hear(events.OnPropMsgRes, OnPropMsgRes);
        Hear(events.OnJoinBingoFail, OnJoinBingoFail);
        Hear(events.GatewayStartConnect, OnGatewayStartConnect);
        Hear(events.GatewayConnected, HideReconnect);
        Hear(events.OnGatewayTimeout, OnGatewayTimeout);
        Hear(events.onApplicationResume, _ => Logic.RequestBingoLogin(0, ""));
        RegisterRanks();
        RegisterVoices();
        GameWindow.StaysOpen = AskToClose;
    }

    protected override void RemoveEvents()
    {
        GameWindow.StaysOpen = null;
        (isPlaying, isGameFinish, hasResult, hasLeft) = (false, false, false, false);
        StopRoutines();
        LeaveChannel();
    }

    protected override void UpdateInfo()
    {
        ChatRoom.RoomBreak.Inst.Begin();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIInvite);
        UIManager.Inst.HideBigLoading();
        foreach (var panel in (Node[])[node_setting.Node, node_bet.Node, node_rank.Node, node_mic_list.Node, great.Node])
            panel.SetActive(false);
        btnSound.SetWithoutEvent(MusicManager.Inst.SoundSwitch);
        btnMusic.SetWithoutEvent(MusicManager.Inst.MusicSwitch);
        Restore();
        ShowAutoUse();
        PlayGameMusic();
        PlayerPrefsUtil.SetBoolWithID(PPDefine.PLAY_BINGO_GAME_FLAG, true, "_");
        PlayerData.Inst.BattleEveryDay.AddTimes(BattleType.Bingo);
        if (Room is { Gamedata: not null } room)
            TrackEventManager.PostEventImmediatelyLimitWin("battle_bingo_enter_game", "1000002", true, BattleType.Bingo, "room_id", room.Roomid.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>What happened behind another page, the result too, the server tells again.</summary>
    protected override void RedisplayOnce()
    {
        Restore();
        PlayGameMusic();
        // A new line begins with the login by itself.
        if (!GatewayOverlay.ShowIfBroken(LeaveRoom))
            Logic.RequestBingoLogin(0, "");
    }

    // The room

    void Restore()
    {
        if (Room is not { } room)
            return;
        (isPlaying, isGameFinish) = (true, room.leftBingo == 0);
        RestoreBalls(room.Gamedata?.allBolls ?? []);
        RestoreMap(room.Gamedata?.gameMaps ?? []);
        ShowLeft(room.leftBingo, animated: false);
        UpdateProp();
        UpdatePropByDiamond();
        ShowHelpers();
        UpdateRank();
        ShowPrizes(room);
        JoinVoiceChannel();
        HallNet.Inst.RequestTodayLikesCount(room.Players.Select(static player => player.Idx));
    }

    void ShowLeft(int left, bool animated)
    {
        txtTip.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData(left < 2 ? "bingo_left_1" : "bingo_left_2"), left, Room?.winMoneys?.Length ?? 0);
        if (!animated)
            return;
        txtTip.Node.Scale = new Vector2(1.3f);
        txtTip.Node.ScaleTo(1, 0.3f).With(Eases.OutBack);
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.BINGO_LEFT);
    }

    /// <summary>Places that win the same stand in one row.</summary>
    void ShowPrizes(QuickEnterRoomResponse room)
    {
        var rows = new List<(long Win, int From, int To)>();
        foreach (var (place, win) in (room.winMoneys ?? []).Index())
        {
            if (rows is [.., var last] && last.Win == win)
                rows[^1] = last with { To = place + 1 };
            else
                rows.Add((win, place + 1, place + 1));
        }
        betRows.ShowRows(rows, static (row, prize) =>
        {
            row.Find<Text>("Rank")!.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("bingo_rank_other"),
                prize.From == prize.To ? $"{prize.From}" : $"{prize.From}-{prize.To}");
            row.FindBelow("Num")!.GetComponent<Text>()!.Content = prize.Win.ToString("N0", CultureInfo.InvariantCulture);
        });
        roomId.Content = room.Roomid.ToString(CultureInfo.InvariantCulture);
    }

    void ShowBet()
    {
        WindowMotion.ShowFor(BetTime, node_bet.Node, node_bet.Node[0]);
    }

    void HideBet() => WindowMotion.Show(node_bet.Node, false, node_bet.Node[0]);

    // The numbers

    int IndexNow => (int)Math.Min(BALL_COUNT - 1, Math.Floor((TimeHelper.ServerSeconds - Logic.LogicData.GameStartTime) / (double)BALL_INTERVAL));

    void FollowClock()
    {
        foreach (var card in Cards)
            card.Tick();
        ShowCharge();
        if (!isPlaying || isGameFinish || m_allBalls.Length == 0 || IndexNow is var now && now <= currentIndex)
            return;
        // Whoever was held up for a while must not lose what was called meanwhile.
        for (var index = currentIndex + 1; index <= now; index++)
            Reveal(m_allBalls[index], isNewest: index == now);
        currentIndex = now;
    }

    void Reveal(int ball, bool isNewest)
    {
        BallPass.Add(ball);
        EventManager.Inst.BingoBallOut.Invoke(ball, TIP_DELAY);
        if (isNewest)
            rail.RollIn(ball);
    }

    void RestoreBalls(int[] balls)
    {
        BallPass.Clear();
        m_allBalls = balls;
        currentIndex = balls.Length == 0 ? -1 : Math.Max(-1, IndexNow);
        BallPass.UnionWith(balls.Take(currentIndex + 1));
        rail.Show([.. balls.Take(currentIndex + 1)]);
    }

    // The cards

    IEnumerable<BingoMapWidget> Cards => node_map.Children.Where(static card => card.ActiveSelf).Select(static card => card.GetComponent<BingoMapWidget>()!);

    BingoMapWidget? FindCard(int index) => Cards.ElementAtOrDefault(index);

    static readonly (float Scale, Vector2[] Places)[] layouts =
    [
        (1.75f, [new(0, 0)]),
        (1, [new(-262, 0), new(262, 0)]),
        (1, [new(-262, 352), new(262, 352), new(-262, -352), new(262, -352)]),
    ];

    void RestoreMap(List<GameMap> maps)
    {
        var (scale, places) = layouts[Math.Clamp(maps.Count, 1, layouts.Length) - 1];
        node_map.ShowRows(maps, (card, map) =>
        {
            card.Scale = new Vector2(scale);
            card.AnchoredPosition = places[maps.IndexOf(map) % places.Length];
            card.GetComponent<BingoMapWidget>()!.InitMap(map, BallPass.Contains);
        });
        // The middle is marked from the start.
        if (maps.Exists(static map => !map.Grids.Exists(static cell => cell.Click)))
            CLogPost.Inst.PostLog(HttpLogLevel.Error, $"Bingo Map Data Exception:{Utils.JSerializeObject(maps)}", LogTag.GameClientError);
    }

    void OnClickGridRes(ClickResponse mark) => FindCard(mark.Place.Index)?.Confirm(mark);

    void OnOwnBingo(BingoResponse reply)
    {
        if (reply.winIndex > 0)
            great.Play(reply.winIndex);
        if (!AreHelpersNeeded)
            Leave(node_prop);
    }

    void OnBingoNotice(BingoAllMessageResponse notice)
    {
        ShowLeft(notice.leftBingo, animated: true);
        UpdateRank();
    }

    // Leaving

    /// <summary>Whoever closes the window in a round is asked the same; whoever closes it again means it.</summary>
    bool AskToClose()
    {
        if (!isPlaying || isGameFinish || UIManager.Inst.Question?.TextOK == Yes)
            return false;
        AskToLeave();
        return closes = true;
    }

    /// <summary>When the round is over there is nothing to leave: its result comes.</summary>
    void AskToLeave()
    {
        if (hasResult)
            return;
        closes = false;
        WindowMotion.Show(node_setting.Node, false, node_setting.Node[0]);
        var won = Cards.Count(static card => card.GameMap.Bingo > 0);
        UIManager.Inst.ShowMsgBox(new MsgBoxInfo
        {
            MsgValueFrom = MsgValueFrom.Toast,
            TextValue = won == 0 ? "bingo_exit_0" : won < Cards.Count() ? "bingo_exit_1" : "bingo_exit_2",
            TextOK = Yes,
            TextCancel = "table_stay",
            FuncOK = () =>
            {
                hasLeft = true;
                Logic.QuitRoomRequest();
                if (closes)
                    After(LongestGoodbye, GameWindow.CloseAll);
            },
        });
    }

    public override bool GoBack()
    {
        if (node_setting.Node.ActiveSelf || node_bet.Node.ActiveSelf || node_rank.Node.ActiveSelf || node_mic_list.Node.ActiveSelf)
        {
            foreach (var panel in (Node[])[node_setting.Node, node_bet.Node, node_rank.Node, node_mic_list.Node])
                WindowMotion.Show(panel, false, panel[0]);
        }
        else
        {
            AskToLeave();
        }
        return true;
    }

    /// <summary>Back to the hall without a result.</summary>
    static void LeaveRoom()
    {
        Logic.DisConnect();
        HideReconnect();
        StopGameMusic();
        SceneLoader.SetPlazaName(GameID.BINGO, false);
        SceneLoader.Inst.LoadPlaza(null, true, MainType.BATTLE);
    }

    void OnBingoGameRes(GameResultResponse result)
    {
        isGameFinish = hasResult = true;
        LeaveChannel();
        StopGameMusic();
        Logic.DisConnect();
        if (hasLeft && closes)
            GameWindow.CloseAll();
        else
            After(result.exitDelay ? ResultDelay : 0, () => ShowResult(result));
    }

    void ShowResult(GameResultResponse result)
    {
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIH5RulePopUp);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UISelect);
        var hasWon = (result.Wins?.Length ?? 0) + result.Rewards.Count > 0;
        if (hasWon)
            EventManager.Inst.ShowFeedback.Invoke(GameHallV2.GoogleCommentType.RegisterAfterWinNGames);
        UIManager.Inst.ShowUIForms(hasWon ? UIDataMgr.UIDominoEndWin : UIDataMgr.UIDominoEndLoss, new GameResults
        {
            gameID = GameID.BINGO,
            isWin = hasWon,
            hasLeft = hasLeft,
            rewardsInBingoGame = result.Rewards,
            winsInBingoGame = result.Wins ?? [],
            skinBoxInBingoGame = result.skinBox,
            bingoChatRoomProps = result.chatRoomProps,
            coinBox = result.coinBox,
            TFPower = result.gameTFPower,
        });
    }

    // The line

    void OnJoinBingoFail()
    {
        StopGameMusic();
        if (hasResult)
            return;
        UIManager.Inst.CloseUIForms(UIDataMgr.UIH5RulePopUp);
        UIManager.Inst.ShowMsgBox(new MsgBoxInfo
        {
            MsgBoxType = MsgBoxType.OK,
            MsgValueFrom = MsgValueFrom.Toast,
            // Whoever was away for long comes back to a round that nobody remembers.
            TextValue = isGameFinish || IndexNow == BALL_COUNT - 1 ? "ids_toast_gamefinish" : "ids_toast_bingo_login_fail",
            FuncOK = LeaveRoom,
        });
    }

    void OnGatewayTimeout(MessageTypeV2 command)
    {
        if (command == MessageTypeV2.Gameoperate)
            UIManager.Inst.ToastByID("ids_toast_noNetError");
        else if (command == MessageTypeV2.QuitRoom)
            LeaveRoom();
    }

    void OnGatewayStartConnect()
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.UIH5RulePopUp);
        GatewayOverlay.Show(LeaveRoom);
    }

    static void HideReconnect() => GatewayOverlay.Hide();
}
