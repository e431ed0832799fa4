using System.Globalization;
using Enums;
using PelmarStore;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace SlotMachine;

/// <summary>
/// The slot machine. It is played over the rooms' line, but in no room. The controller says when the reels run and what is shown; here stand the ways in and out,
/// and everything round the reels.
/// </summary>
public sealed partial class UISlotMachine : MainUIBase, IOpensWith<long>
{
    const double MinLoginDuration = 2;
    const int LowestRankTold = 20, Patience = 30, SecondPatience = 10;
    const float Second = 1, CoinTime = 1.233f, BannerAway = -414, BannerSlide = 0.5f, BannerTime = 3;

    [Bind("Top/btnSetting")] readonly Button btnClose = null!;
    [Bind("Top/btnRule")] readonly Button btnRule = null!;
    [Bind("Top/time/txtRemainTime")] readonly Text txtRemainTime = null!;
    [Bind("pool/txtPool")] readonly SpeedLimitGrowText txtPool = null!;
    [Bind("Bottom/txtName")] readonly PlayerName txtName = null!;
    [Bind("Bottom/money/text")] readonly Text txtGold = null!;
    [Bind("Bottom/money/btn_add")] readonly Button btnStore = null!;
    [Bind("buttons/btnPack")] readonly Button btnPack = null!;
    [Bind("buttons/btnRank")] readonly Button btnRank = null!;
    [Bind("buttons/btnRank/head")] readonly HeadInfo imgHead = null!;
    [Bind("buttons/btnRank/pool")] readonly Node poolEntrance = null!;
    [Bind("buttons/btnStart")] readonly Button btnStart = null!;
    [Bind("buttons/btnStart/faces")] readonly Animator animatorSlotStart = null!;
    [Bind("buttons/btnStart/faces/spin")] readonly Node goBtnSpin = null!;
    [Bind("buttons/btnStart/faces/stop")] readonly Node goBtnStop = null!;
    [Bind("buttons/btnStart/faces/free")] readonly Node goBtnFree = null!;
    [Bind("buttons/btnStart/faces/free/txtFreeNum")] readonly Text txtFreeNum = null!;
    [Bind("bet/txtBet")] readonly Text txtBet = null!;
    [Bind("bet/btnBetAdd")] readonly Button btnBetAdd = null!;
    [Bind("bet/btnBetDec")] readonly Button btnBetDec = null!;
    [Bind("reward/win")] readonly Node goWin = null!;
    [Bind("reward/win/txtReward")] readonly Text txtReward = null!;
    [Bind("reward/goodLuck")] readonly Node goGoodLuck = null!;
    [Bind("bulbs")] readonly Animator aniRewardLight = null!;
    [Bind] readonly Node goFreeSpin = null!;
    [Bind] readonly Particles spineNormalWin = null!;
    [Bind] readonly Particles spineCoinAppear = null!;
    [Bind] readonly Node rtRankBoard = null!;
    [Bind("rtRankBoard/txtRank")] readonly Text txtRank = null!;
    [Bind] readonly Node topMachineMask = null!;
    [Bind] readonly Node opMachineMask = null!;
    [Bind] readonly Node disableSlotFuncMask = null!;
    [Bind("Loading")] readonly Node goLoading = null!;
    [Bind] readonly Node goLoopSound1 = null!;

    SlotMachineController _controller = null!;
    bool _isOnForeground, _isNeedLogin;
    float _timer;
    long _lastRefreshCoin, _lastLoginTime;

    public SlotMachineController Controller => _controller;

    public Node GoLoopSound1 => goLoopSound1;

    static SlotMachineLogic Logic => SlotMachineLogic.Inst;

    static SlotMachineData Data => Logic.LogicData;

    protected override void InitComponent()
    {
        _controller = new SlotMachineController(this);
        Bind(btnStore, OnClickStore);
        Bind(btnClose, OnClickSetting);
        Bind(btnPack, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGamblingPack, true));
        Bind(btnBetAdd, () => _controller.SwitchBet(true));
        Bind(btnBetDec, () => _controller.SwitchBet(false));
        Bind(btnRule, OpenRules);
        Bind(btnRank, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UISlotMachineRank));
        var touch = EventTriggerListener.Get(btnStart.Node);
        touch.onClick = _ => OnSlotStartClick();
        touch.onLongClick = _ => OnSlotStartLongPress();
        if (Launch.ForcedReels)
            Templates.Create("Blueprints/UI/SlotMachine/TestReels", Node);
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.RoomNetStartConnect, LostNet);
        Hear(EventManager.Inst.RoomNetConnected, OnNetConnected);
        Hear(EventManager.Inst.moneyChanged, (_, _) => OnChangeMoney());
        Hear<EnterSlotGameRes?>(Pck.RECREATIONSlotEnter, OnLoginRes);
        Hear<StartSlotGameRes?>(Pck.RECREATIONSlotStart, res => _controller.TurnSlotRes(res));
        Hear<AuthRes?>(Pck.Authentication, OnAuthentication);
        Hear<SlotGameShowRankRes?>(Pck.RECREATIONSlotRank, OnRankRes);
        Hear<NotifySlotGameRank?>(Pck.RECREATIONSlotNotifyRank, board => ShowFirst(board?.Users));
        Hear<NotifySlotMachinePool?>(Pck.RECREATIONSlotNotifyPool, notice => txtPool.SetTarget(notice?.Pool));
        Hear(EventEnum.GuideStartSlot, OnSlotStartClick);
        Hear(EventEnum.SlotMachineMyRankChange, ShowMyRankChange);
        Hear(EventEnum.SlotGameEnterMiss, Login);
        Hear(EventEnum.SlotGameKickOut, KickOut);
        Hear(EventEnum.SlotGameSpinTimeout, OnSpinTimeout);
    }

    // Coming and going

    /// <param name="end">When the machine closes, in seconds of the server.</param>
    public void Display(long end)
    {
        base.Display();
        if (end <= 0)
        {
            CloseUIForm();
            return;
        }
        Data.SetEndTime(end);
        SetLoading(true);
        Restart();
        txtName.Show(PlayerData.Inst.m_playershowInfo!);
        ShowGoodLuck();
        ShowRemainTime();
        TrackEventManager.PostEventImmediately(3, "3000051", "slot_machine_show_expo", "page_name", "slot_machine_page");
    }

    protected override void RedisplayOnce() => Restart();

    void Restart()
    {
        (_isOnForeground, _isNeedLogin) = (true, false);
        Logic.StartSlotMachine(_controller.WebsocketRequestManager);
        Login();
        if (!RoomNet.Inst.Authed)
            RoomNet.Inst.StartConnect();
    }

    void SetLoading(bool isOn)
    {
        goLoading.SetActive(isOn);
        EventManager.Invoke(isOn ? EventEnum.StartLoading : EventEnum.StopLoading, UIFormType.TopPopUp);
    }

    protected override void BeforeHide()
    {
        CallEnd();
        if (!ChatRoom.RoomLogic.Inst.LogicData.roomIsMinify)
            MusicManager.Inst.StopPlayMusic();
    }

    protected override void BeforeDestroy() => _controller.Clear();

    void CallEnd()
    {
        if (!_isOnForeground)
            return;
        _controller.Clear();
        Logic.EndSlotMachine();
        _isOnForeground = false;
        StopRoutines();
        ReturnAllObjects();
        rtRankBoard.KillTweens();
        rtRankBoard.AnchoredPosition = new(BannerAway, rtRankBoard.AnchoredPosition.Y);
    }

    public override bool GoBack()
    {
        OnClickSetting();
        return true;
    }

    // The login

    void Login()
    {
        _lastLoginTime = TimeHelper.ServerSeconds;
        if (!_controller.ShowsResult)
            ActiveOpMachineMask(true);
        Logic.RequestSlotMachineLogin();
    }

    void OnLoginRes(EnterSlotGameRes? reply)
    {
        switch ((Code?)reply?.Code)
        {
            case Code.Succ:
                Enter(reply!.M);
                break;
            case Code.LoginEntered:
                _isNeedLogin = false;
                break;
            case Code.LoginSignError:
                _isNeedLogin = true;
                break;
        }
    }

    void Enter(SlotMachineModel model)
    {
        (_isNeedLogin, _lastLoginTime) = (false, TimeHelper.ServerSeconds);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIReconnectBox);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIGatewayReconnect);
        TutorialController.Inst.Finish();
        // What was drawn before the line broke goes on as if nothing had been.
        if (_controller.ShowsResult)
            _controller.WebsocketRequestManager.Clear();
        else
            InitAll();
        SetLoading(false);
        ActiveOpMachineMask(false);
        txtPool.SetTarget(model.Pool);
        ShowFirst(model.Board?.Users);
        btnRank.Node.SetActive(model.enableRankBoard);
        if (!TutorialController.Inst.IsTutorialFinish(TutorialEnum.SlotMachine))
            UIManager.Inst.ShowUIForms(UIDataMgr.UISlotMachineGuide);
    }

    void InitAll()
    {
        MusicManager.Inst.PlayMusic(SoundDefine.SlotMachineBGM, true, 0);
        ReturnAllObjects();
        StopRoutines();
        MusicManager.Inst.StopLoopSound(SoundDefine.SlotMachineGoldNum);
        MusicManager.Inst.StopLoopSound(SoundDefine.SlotMachineRoll);
        _controller.Begin();
        SyncBet();
        OnRefreshCoin();
    }

    protected override void OnUpdate()
    {
        if (!_isOnForeground)
            return;
        if (_isNeedLogin && TimeHelper.ServerSeconds - _lastLoginTime > MinLoginDuration)
            Login();
        _controller.OnUpdate(Clock.FrameTime);
        _timer += Clock.FrameTime;
        if (_timer < Second)
            return;
        _timer = 0;
        ShowRemainTime();
    }

    // The line

    void OnNetConnected()
    {
        (_isNeedLogin, _lastLoginTime) = (true, 0);
        Login();
    }

    void OnAuthentication(AuthRes? reply)
    {
        if (reply?.Code == (int)Code.Succ)
            Login();
    }

    void LostNet()
    {
        if (!UIManager.Inst.ExistUIs(UIDataMgr.UIGatewayReconnect, UIDataMgr.UIReconnectBox) && !goLoading.ActiveSelf)
            ShowReconnect(Patience);
        _controller.WebsocketRequestManager.Clear();
    }

    void ShowReconnect(int seconds) =>
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGatewayReconnect, new ReconnectData(ReconenctMode.ReconnectMode, seconds, "", false, StopReconnect));

    void StopReconnect()
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGatewayReconnect);
        UIManager.Inst.ReconnectBox(() =>
        {
            if (RoomNet.Inst is not { IsDispose: false, Authed: false })
                return;
            RoomNet.Inst.StartConnect();
            ShowReconnect(SecondPatience);
        }, LeaveToHall);
    }

    void LeaveToHall()
    {
        CallEnd();
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
    }

    void KickOut()
    {
        LeaveToHall();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
        {
            title = Util.TextLocalization("tip"),
            content = LocalizationManager.GetLocalizationToastData("ids_toast_function_not_open"),
            yes = Util.TextLocalization("ok"),
            OnYes = static () => true,
        });
    }

    void OnSpinTimeout()
    {
        UIManager.Inst.ToastByID("ids_toast_slot_machine_spin_timeout");
        _controller.SlotError = true;
    }

    // What the player does

    void OnSlotStartClick()
    {
        if (_controller.AutoState == SlotAutoMachineState.Closed)
        {
            _controller.StartSlot(isAuto: false);
        }
        else
        {
            _controller.SetStopLoopSlotNext();
            SyncStartBtn();
        }
    }

    void OnSlotStartLongPress()
    {
        if (_controller.slotAutoStateMachine.GetCurrentState() is SlotMachineAutoClosedState closed)
            closed.GoAuto();
    }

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

    // What stands round the reels

    static string Number(long number) => number.ToString("N0", CultureInfo.InvariantCulture);

    void ShowRemainTime() => txtRemainTime.Content = EndDurationStr(Data.EndTimeSpan - TimeHelper.ServerSeconds);

    public static string EndDurationStr(long value)
    {
        var left = TimeSpan.FromSeconds(Math.Max(0, value));
        var (days, hours, minutes) = (left.Days, left.Hours, left.Minutes);
        var label = Util.TextLocalization("ids_ui_slot_machine_remain_time");
        return days < 1
            ? $"{label} {Part(hours, "hr", "hrs")} {Part(minutes, "n_min", "n_mins")}"
            : $"{label} {Part(days, "day", "days")} {Part(hours, "hr", "hrs")}";

        static string Part(int count, string one, string many) => $"<color=#FFE07A>{count}</color>{Util.TextLocalization(count > 1 ? many : one)}";
    }

    void ShowFirst(List<SlotGameUser>? users)
    {
        var first = users?.FirstOrDefault();
        imgHead.Node.SetActive(first != null);
        poolEntrance.SetActive(first == null);
        if (first != null)
            imgHead.Show(first);
    }

    void OnRankRes(SlotGameShowRankRes? reply)
    {
        if (reply?.Code == (int)Code.RECSlotGameRankClosed)
            btnRank.Node.SetActive(false);
    }

    void ShowMyRankChange()
    {
        if (Data.CurrentMyRank > LowestRankTold)
            return;
        txtRank.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("ids_ui_slot_machine_current_ranking"), Data.CurrentMyRank);
        rtRankBoard.KillTweens();
        rtRankBoard.AnchoredPosition = rtRankBoard.AnchoredPosition with { X = BannerAway };
        rtRankBoard.TweenAnchorPosXSafe(0, BannerSlide).With(Eases.OutQuad);
        rtRankBoard.DelayCall(BannerSlide + BannerTime, () => rtRankBoard.TweenAnchorPosXSafe(BannerAway, BannerSlide).With(Eases.OutQuad));
    }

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
        txtGold.Content = Number(coin);
    }

    public void SyncBet() => txtBet.Content = Number(Data.CurrentBet);

    public void EnableSlotButton(bool flag)
    {
        if (_controller.IsAuto)
            return;
        btnStart.GetComponent<Image>()!.Touchable = flag;
        SlotBetBtnEnable(flag);
    }

    public void LockSlotBtn(bool flag)
    {
        if (!_controller.IsAuto)
            SlotBetBtnEnable(!flag);
    }

    public void SlotBetBtnEnable(bool flag) => btnBetAdd.Interactable = btnBetDec.Interactable = flag;

    public void SetSlotBtnDisable(bool flag) => animatorSlotStart.SetBool("Disabled", flag);

    public void SetSlotBtnAutoDisable(bool flag) => animatorSlotStart.SetBool("AutoDisabled", flag);

    /// <summary>It looks held as long as spins begin by themselves.</summary>
    public void PressSlotBtn(bool flag) => animatorSlotStart.SetBool("Pressed", flag);

    public void SyncStartBtn()
    {
        var isOwn = _controller.AutoState is null or SlotAutoMachineState.Closed or SlotAutoMachineState.NextClose;
        goBtnFree.SetActive(false);
        goBtnSpin.SetActive(isOwn);
        goBtnStop.SetActive(!isOwn);
    }

    public void SetStartBtnFree()
    {
        goBtnFree.SetActive(true);
        goBtnSpin.SetActive(false);
        goBtnStop.SetActive(false);
    }

    public void SetFreeNum(int num) => txtFreeNum.Content = num.ToString(CultureInfo.InvariantCulture);

    public void ShowFreeSpin(bool flag) => goFreeSpin.SetActive(flag);

    public void ActiveMachineMask(bool active) => topMachineMask.SetActive(active);

    public void ActiveOpMachineMask(bool active) => opMachineMask.SetActive(active);

    public void ActiveDisableSlotFuncMask(bool active) => disableSlotFuncMask.SetActive(active);

    public void SetRewardNum(long goldNum) => txtReward.Content = Number(goldNum);

    void ShowFace(bool isWin)
    {
        goWin.SetActive(isWin);
        goGoodLuck.SetActive(!isWin);
    }

    public void ShowRewardWin() => ShowFace(true);

    public void ShowGoodLuck() => ShowFace(false);

    public void ShowRewardLight(bool flag)
    {
        aniRewardLight.SetBool("Blink", flag);
        if (flag)
            spineNormalWin.Play();
    }

    public void HideSpineNormalWin() => spineNormalWin.Stop();

    public void ShowCoinAppear()
    {
        spineCoinAppear.Play();
        After(CoinTime, spineCoinAppear.Stop);
    }
}
