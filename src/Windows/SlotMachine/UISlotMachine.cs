using Enums;
using PelmarStore;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace SlotMachine;

/// <summary>
/// The slot machine. It is played over the rooms' line, but in no room. The controller says when the reels run, and each of the <see cref="SlotMachinePart"/>s
/// shows one thing of it; here stand the ways in and out.
/// </summary>
public sealed class UISlotMachine : MainUIBase, IOpensWith<long>
{
    [Bind("Top/btnSetting")] readonly Button btnClose = null!;
    [Bind("Top/btnRule")] readonly Button btnRule = null!;
    [Bind("Top/time")] readonly SlotMachineTimeLeft timeLeft = null!;
    [Bind("pool/txtPool")] readonly SpeedLimitGrowText txtPool = null!;
    [Bind("Bottom/txtName")] readonly PlayerName txtName = null!;
    [Bind("Bottom/money/text")] readonly Text txtGold = null!;
    [Bind("Bottom/money/btn_add")] readonly Button btnStore = null!;
    [Bind("buttons/btnPack")] readonly Button btnPack = null!;
    [Bind("buttons/btnRank")] readonly SlotMachineRankEntrance rankEntrance = null!;
    [Bind("buttons/btnStart")] readonly SlotMachineStartButton startButton = null!;
    [Bind("bet")] readonly SlotMachineStake stake = null!;
    [Bind("reward")] readonly SlotMachineWin win = null!;
    [Bind("board")] readonly SlotMachineReels reels = null!;
    [Bind("board")] readonly SlotMachineEffects effects = null!;
    [Bind] readonly Node goFreeSpin = null!;
    [Bind] readonly Node topMachineMask = null!;
    [Bind] readonly Node opMachineMask = null!;
    [Bind] readonly Node disableSlotFuncMask = null!;
    [Bind] readonly Node goLoopSound1 = null!;

    SlotMachineController _controller = null!;
    bool _isOnForeground;
    long _lastRefreshCoin;

    public SlotMachineController Controller => _controller;

    SlotMachineLogin Login => field ??= GetComponent<SlotMachineLogin>()!;

    public SlotMachineReels Reels => reels;

    public SlotMachineEffects Effects => effects;

    public SlotMachineStartButton StartButton => startButton;

    public SlotMachineStake Stake => stake;

    public SlotMachineWin Win => win;

    public Node GoLoopSound1 => goLoopSound1;

    static SlotMachineLogic Logic => SlotMachineLogic.Inst;

    static SlotMachineData Data => Logic.LogicData;

    protected override void InitComponent()
    {
        _controller = new SlotMachineController(this);
        Bind(btnStore, OnClickStore);
        Bind(btnClose, OnClickSetting);
        Bind(btnPack, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGamblingPack, true));
        Bind(btnRule, OpenRules);
        if (Launch.ForcedReels)
            Templates.Create("Blueprints/UI/SlotMachine/TestReels", Node);
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.moneyChanged, (_, _) => OnChangeMoney());
        Hear<StartSlotGameRes?>(Pck.RECREATIONSlotStart, res => _controller.TurnSlotRes(res));
        Hear<NotifySlotMachinePool?>(Pck.RECREATIONSlotNotifyPool, notice => txtPool.SetTarget(notice?.Pool));
        Hear(EventEnum.SlotGameKickOut, KickOut);
        Hear(EventEnum.SlotGameSpinTimeout, OnSpinTimeout);
    }

    // Coming and going

    /// <param name="end">When the machine closes, in seconds of the server.</param>
    public void Display(long end)
    {
        if (end <= 0)
        {
            CloseUIForm();
            return;
        }
        Data.SetEndTime(end);
        Login.SetLoading(true);
        Restart();
        txtName.Show(PlayerData.Inst.m_playershowInfo!);
        win.ShowGoodLuck();
        timeLeft.ShowRemainTime();
        TrackEventManager.PostEventImmediately(3, "3000051", "slot_machine_show_expo", "page_name", "slot_machine_page");
    }

    protected override void RedisplayOnce() => Restart();

    void Restart()
    {
        _isOnForeground = true;
        Logic.StartSlotMachine(_controller.WebsocketRequestManager);
        Login.Begin();
    }

    protected override void BeforeHide()
    {
        CallEnd();
        if (!ChatRoom.RoomLogic.Inst.LogicData.roomIsMinify)
            MusicManager.Inst.StopPlayMusic();
    }

    /// <summary>When a table to which he belongs begins, all pages go at once.</summary>
    protected override void BeforeDestroy()
    {
        if (_isOnForeground)
            BeforeHide();
    }

    void CallEnd()
    {
        if (!_isOnForeground)
            return;
        _controller.Clear();
        Logic.EndSlotMachine();
        _isOnForeground = false;
        StopRoutines();
        ClearBoard();
    }

    void ClearBoard()
    {
        reels.Clear();
        effects.HideAll();
    }

    public void LeaveToHall()
    {
        CallEnd();
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
    }

    void KickOut()
    {
        LeaveToHall();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
        {
            title = Say("tip"),
            content = LocalizationManager.GetLocalizationToastData("ids_toast_function_not_open"),
            yes = Say("ok"),
            OnYes = static () => true,
        });
    }

    // The game

    /// <summary>The server has let him in, for the first time or after his line was broken.</summary>
    /// <param name="isAgain">He had come just as his line opened, and has asked twice: he plays already, and the answer to his spin is on its way.</param>
    public void Enter(SlotMachineModel model, bool isAgain)
    {
        TutorialController.Inst.Finish();
        // What was drawn before the line broke goes on as if nothing had been.
        if (_controller.ShowsResult)
            _controller.WebsocketRequestManager.Clear();
        else if (!isAgain)
            InitAll();
        Login.SetLoading(false);
        ActiveOpMachineMask(false);
        txtPool.SetTarget(model.Pool);
        rankEntrance.Show(model);
        if (!TutorialController.Inst.IsTutorialFinish(TutorialEnum.SlotMachine))
            UIManager.Inst.ShowUIForms(UIDataMgr.UISlotMachineGuide);
    }

    void InitAll()
    {
        MusicManager.Inst.PlayMusic(SoundDefine.SlotMachineBGM, true, 0);
        ClearBoard();
        StopRoutines();
        MusicManager.Inst.StopLoopSound(SoundDefine.SlotMachineGoldNum);
        MusicManager.Inst.StopLoopSound(SoundDefine.SlotMachineRoll);
        _controller.Begin();
        // He had more when he chose it.
        if (!_controller.CanPay)
            Data.PreferBet();
        stake.SyncBet();
        OnRefreshCoin();
    }

    protected override void OnUpdate()
    {
        if (_isOnForeground)
            _controller.OnUpdate(Clock.FrameTime);
        // Reels that wait while he is in the store are not heard there.
        if (goLoopSound1.GetComponent<LoopSoundWidget>() is { } rolling)
            rolling.IsWaiting = Data.IsPauseSlotPopup || !MusicManager.Inst.SoundSwitch;
    }

    void OnSpinTimeout()
    {
        UIManager.Inst.ToastByID("ids_toast_slot_machine_spin_timeout");
        _controller.SlotError = true;
    }

    // The ways to other windows

    static void OnClickStore()
    {
        Data.SlotPopupStart();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(MoneyType.GOLD) { CloseAction = Data.SlotPopupFinish });
    }

    public static void OpenRules() => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.SlotMachineRule)
    {
        ActionStart = Data.SlotPopupStart,
        ActionClose = Data.SlotPopupFinish,
    });

    static void OnClickSetting() => UIManager.Inst.ShowUIForms(UIDataMgr.UISlotMachineSetting);

    // His coins

    /// <summary>While the reels show what was won, his coins grow with it and not before.</summary>
    void OnChangeMoney()
    {
        if (_controller.State == SlotMachineState.Idle)
            OnRefreshCoin(PlayerData.Inst.gold, false);
    }

    public void OnRefreshCoin() => OnRefreshCoin(PlayerData.Inst.gold, true);

    public void OnRefreshCoin(long coin, bool force)
    {
        if (coin == _lastRefreshCoin && !force)
            return;
        _lastRefreshCoin = coin;
        txtGold.Content = SlotMachinePart.Number(coin);
    }

    // What takes a touch

    public void EnableSlotButton(bool flag)
    {
        if (_controller.IsAuto)
            return;
        startButton.SetTouchable(flag);
        stake.SlotBetBtnEnable(flag);
    }

    public void LockSlotBtn(bool flag)
    {
        if (!_controller.IsAuto)
            stake.SlotBetBtnEnable(!flag);
    }

    public void ShowFreeSpin(bool flag) => WindowMotion.Show(goFreeSpin, flag);

    public void ActiveMachineMask(bool active) => topMachineMask.SetActive(active);

    public void ActiveOpMachineMask(bool active) => opMachineMask.SetActive(active);

    public void ActiveDisableSlotFuncMask(bool active) => disableSlotFuncMask.SetActive(active);
}
