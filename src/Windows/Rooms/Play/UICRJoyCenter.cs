using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>What people play together in a room.</summary>
public sealed class UICRJoyCenter : MovePopup
{
    const string Page = "roomfuncenter";
    const double Pause = 2;
    const int Columns = 4;
    const float HeightWithoutGames = 286, RowHeight = 278;

    [Bind] readonly Button btnRoll = null!;
    [Bind] readonly Button btnLucky = null!;
    [Bind] readonly Button btn_meterTimer = null!;
    [Bind] readonly Button btn_countdownTimer = null!;
    [Bind] readonly Button btn_vote = null!;
    [Bind] readonly Node games = null!;

    double rollTime = double.NegativeInfinity, luckyTime = double.NegativeInfinity;

    protected override void InitComponent()
    {
        Bind(btnRoll, () => Play(ref rollTime, RoomLogic.Inst.RequestJoyRoll, "roll_dice_click", "100052"));
        Bind(btnLucky, () => Play(ref luckyTime, RoomLogic.Inst.RequestJoyLuckyNumber, "lucky_number_click", "100053"));
        // Whoever has opened a game there finds it here, and between two draws there is time for another one.
        Lead("btnSetting", UIDataMgr.UICRJoySetup, static () => Count("setup_click", "100588"), staysOpen: true);
        Lead("btn_bingoLottery", UIDataMgr.UIRoomBingoLottery, static () => Count("bingo_party_click", "100597", "RoomID", $"{RoomLogic.Inst.LogicData.roomId}"), staysOpen: true);
        Bind(Find("btnTurntable"), OpenWheel);
        Lead("btnTruthOrDare", UIDataMgr.UITruthOrDare);
        Lead("btnGuessedNumber", UIDataMgr.UIGuessedNumber, static () => Count("guess_numbers_click", "100595", "RoomID", $"{RoomLogic.Inst.LogicData.roomId}"));
        Lead("btn_bingo", UIDataMgr.UIRoomBingo, static () => Count("bingo_click", "100596"));
        Bind(btn_vote, () =>
        {
            Count("vote_click", "100598");
            if (VoteLogic.Inst.Open())
                CloseUIForm();
        });
        Bind(btn_meterTimer, () => BringOut(TimerType.TimerMeter, "timer_click", "100599"));
        Bind(btn_countdownTimer, () => BringOut(TimerType.TimerCountdown, "stopwatch_click", "100600"));
    }

    static void Count(string button, string number, params string[] more) => TrackEventManager.TagClick("room_game", button, number, more);

    static void Tag(string button, string number) => TrackEventManager.Tag("1000024", "button_click", Page, 1, "button_name", button, "btn_id", number, "current_page_name", Page);

    public override void Display()
    {
        ShowGames();
        SetHeight(HeightForGames);
        base.Display();
    }

    /// <summary>What the house has switched off has no button.</summary>
    /// <returns>Whether others stand there now.</returns>
    bool ShowGames()
    {
        Node[] before = [.. Shown];
        Find("btn_bingo")?.Node.SetActive(RoomBingoLogic.Inst.LogicData.isOn);
        Find("btn_bingoLottery")?.Node.SetActive(RoomBingoLotteryLogic.Inst.LogicData.isOn);
        Find("btnGuessedNumber")?.Node.SetActive(GuessedNumberLogic.Inst.LogicData.config.Value?.AndroidGameOn == Web.RespRoomGuessGameConfig.Status.On);
        return !Shown.SequenceEqual(before);
    }

    /// <summary>Whoever has just come in can open the list before the room has told of all its games. Those that come then move the others.</summary>
    void AddGames()
    {
        if (!ShowGames())
            return;
        Surprise.Note(games);
        games.KillTweens();
        Tweens.Value(m_panel.SizeDelta.Y, HeightForGames, WindowMotion.DimTime, SetHeight).With(Eases.OutQuad).On(games);
    }

    IEnumerable<Node> Shown => games.Children.Where(static game => game.ActiveSelf);

    float HeightForGames => HeightWithoutGames + (Shown.Count() + Columns - 1) / Columns * RowHeight;

    void SetHeight(float height) => m_panel.SizeDelta = m_panel.SizeDelta with { Y = height };

    /// <summary>Whoever runs the room brings the watches out; the bar below the seats shows them to everybody.</summary>
    void BringOut(TimerType kind, string button, string number)
    {
        Count(button, number);
        if (!RoomLogic.Inst.CheckOwnerOrAdmin("only_admins_owner"))
            return;
        TimerAndCounterLogic.UseTimer(kind);
        CloseUIForm();
    }

    /// <summary>Everybody has seen what came out, so there is nothing left to do here.</summary>
    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnRollRes, _ => CloseUIForm());
        Hear(EventManager.Inst.OnLuckyNumberRes, _ => CloseUIForm());
        Hear(EventManager.Inst.RoomRoleChanged, ShowLocks);
        Hear(EventEnum.UpdateSideActivity, () =>
        {
            AddGames();
            ShowLocks();
        });
        Hear(GuessedNumberLogic.Inst.LogicData.config, _ => AddGames());
        Hear(TruthOrDareLogic.Inst.LogicData.gameModel, _ => ShowLocks());
        Hear(VoteLogic.Inst.LogicData.model, _ => ShowLocks());
    }

    protected override void UpdateInfo() => ShowLocks();

    /// <summary>What only those begin who run the room is marked for the others, unless it is on.</summary>
    void ShowLocks()
    {
        Lock("btnTurntable", CRTurntableLogic.Inst.LogicData.IsOnHere);
        Lock("btnTruthOrDare", TruthOrDareLogic.Inst.LogicData.gameModel.Value != null);
        Lock("btn_vote", VoteLogic.Inst.LogicData.model.Value?.State == RecVoteState.RecVoteRunning);
        Lock("btn_meterTimer", false);
        Lock("btn_countdownTimer", false);

        void Lock(string game, bool isOn) => m_panel.FindBelow(game)!.Find("lock")!.SetActive(!isOn && !RoomLogic.Inst.LogicData.isOwnerOrAdmin);
    }

    Button? Find(string name) => m_panel.FindBelow(name)?.GetComponent<Button>();

    void Lead(string button, UIData window, Action? count = null, bool staysOpen = false) => Bind(Find(button), () =>
    {
        count?.Invoke();
        if (!staysOpen)
            CloseUIForm();
        UIHelper.ShowInRoom(window);
    });

    /// <summary>Whoever wants to bring out a wheel hears first that somebody else has done so.</summary>
    void OpenWheel()
    {
        Tag("lucky_spin_click", "100090");
        CloseUIForm();
        if (CRTurntableLogic.Inst.LogicData is { IsOnHere: true, IsOwn: false } wheel && RoomLogic.Inst.LogicData.isOwnerOrAdmin)
            UIManager.Inst.ShowMsgBox(new MsgBoxInfo { MsgBoxType = MsgBoxType.OK, TextValue = "spin_is_out", Params = [wheel.Turntable!.Owner?.Name ?? ""], TextOK = "spin_go_there", FuncOK = Open });
        else
            Open();

        static void Open() => UIHelper.ShowInRoom(UIDataMgr.UICRTurntable);
    }

    static void Play(ref double last, Action request, string button, string number)
    {
        if (Clock.RealTime - last < Pause)
        {
            RoomToast.ShowRoomToast((int)Enums.Code.RecCenterRateLimit);
            return;
        }
        last = Clock.RealTime;
        request();
        Tag(button, number);
    }
}
