using System.Collections;
using TravelFunGame;
using Vorna.Engine;
using VornaTravel;

namespace Vorna;

/// <summary>
/// The journey round the world: above the road, below the reels. The controller keeps the rules and says what happens; here it is seen and heard.
/// Who waits for whom stands in <see cref="TravelWait"/>.
/// </summary>
public sealed partial class UITravel : MainUIBase, IOpensWith<bool>
{
    const float MinLoginDuration = 2, UpdateSceneDeltaTime = 0.8f, UpdatePerSecondTime = 1, StepRewardTimeoutDuration = 10, LoadingTime = 30, NavBarTime = 3, TallScreen = 1.78f;

    static readonly AppStatic<UITravel?> current = new(static () => null);

    [Bind("Loading")] readonly Node loading = null!;
    [Bind("Background/top_deco")] readonly Node topDeco = null!;
    [Bind("Background/bottom_deco")] readonly Node bottomDeco = null!;
    [Bind("blueprint")] readonly Node travelBlueprint = null!;
    [Bind("Layout/Top/node_scene")] readonly TravelRoad road = null!;
    [Bind("Layout/Top/node_scene/layer/player")] readonly MeTravelPlayer meTravelPlayer = null!;
    [Bind("Layout/Top/node_base")] readonly TravelEntries entries = null!;
    [Bind("Layout/Top/node_base/bottom_entry")] readonly TravelProgress progress = null!;
    [Bind("Layout/Top/node_base/ActivityGroup")] readonly TravelActivityGroup activityGroup = null!;
    [Bind("TopMask/CheckInMask")] readonly UICheckIn checkIn = null!;
    [Bind("Layout/Top/btn_close")] readonly Button btnClose = null!;
    [Bind("Layout/SlotMachine")] readonly TravelMachine machine = null!;
    [Bind("Layout/SlotMachine")] readonly TravelRate rate = null!;
    [Bind("Layout/SlotMachine/reels")] readonly TravelReels reels = null!;
    [Bind("Layout/TopCollider")] readonly Button topCollider = null!;
    [Bind("GameMask/DisableAllMask")] readonly Node disableAllMask = null!;
    [Bind("GameMask/AutoTurnSlotMask")] readonly Button btnAutoTurnSlotMask = null!;
    [Bind("Vfx")] readonly TravelEffects effects = null!;
    [Bind("Curtain")] readonly TravelCurtain curtain = null!;
    [Bind("Layout/Top/node_other")] readonly OtherRoad otherRoad = null!;
    [Bind("Layout/Top/node_mask")] readonly TravelTheft theft = null!;
    [Bind("Vfx/ToastReward")] readonly RaidToast raidToast = null!;
    [Bind("Lists/attack_list")] readonly TravelAttackList attackList = null!;

    /// <summary>What the curtain over the beginning waits for.</summary>
    readonly Dictionary<MessageTypeV2, bool> messageReceived = new()
    {
        [MessageTypeV2.LoginTravelFun] = false,
        [MessageTypeV2.PlayerProperty] = false,
        [MessageTypeV2.SlotMachineItemConfig] = false,
        [MessageTypeV2.TravelFunCarConfigCmd] = false,
        [MessageTypeV2.FlushCurrentTravel] = false,
        [MessageTypeV2.CurrentCompletedConditionRateCmd] = false,
    };

    TravelController travelController = null!;
    bool isOnForeground, isNeedLogin, isRefused, isReceivedPlayerInfo, isNewcomer, isAllInit, CloseNav;
    float updateSceneTime, updateEnergyRecoverTime;
    double lastLoginTime;
    Routine? coStepRewardTimeout;

    /// <summary>The screen of the journey while somebody is on it.</summary>
    public static UITravel? Current => current.Value.Alive();

    public TravelController Controller => travelController;

    /// <summary>What the next spins should bring, on a server that lets itself be asked.</summary>
    public List<SlotMachineItemType> WantedItems { get; } = [];

    public TravelRoad Road => road;

    public TravelEntries Entries => entries;

    public TravelProgress Progress => progress;

    public TravelActivityGroup ActivityGroup => activityGroup;

    public UICheckIn CheckIn => checkIn;

    public TravelMachine Machine => machine;

    public TravelRate Rate => rate;

    public TravelReels Reels => reels;

    public TravelEffects Effects => effects;

    public TravelCurtain Curtain => curtain;

    public OtherRoad OtherRoad => otherRoad;

    public TravelTheft Theft => theft;

    public RaidToast RaidToast => raidToast;

    public TravelAttackList AttackList => attackList;

    public MeTravelPlayer Me => meTravelPlayer;

    static VornaTravelLogic Logic => VornaTravelLogic.Inst;

    static VornaTravelData Data => VornaTravelLogic.Inst.LogicData;

    static TutorialController Tutorial => TutorialController.Inst;

    public override void SetBasicInfo()
    {
        NotHideNav = true;
        base.SetBasicInfo();
    }

    protected override void InitComponent()
    {
        current.Value = this;
        travelController = new TravelController();
        travelController.Init(this);
        Bind(btnAutoTurnSlotMask, () => travelController.SetStopLoopSlotNext());
        Bind(topCollider, rate.Bubble.Finish);
        // Without its words the catcher of taps would only cost one.
        rate.Bubble.Shown = topCollider.Node.SetActive;
        InitMenu();
        road.Blueprint = travelBlueprint;
        effects.Source = machine.Centre;
        InitCounters();
        InitCars();
        Bind(btnClose, OnCloseBtnDown);
        var isTall = Node.Size.Y / Node.Size.X > TallScreen;
        topDeco.SetActive(isTall);
        bottomDeco.SetActive(isTall);
        Logic.RequestTravelPackPicture();
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.GatewayStartConnect, LostNet);
        Hear(EventManager.Inst.GatewayConnected, OnGatewayConnected);
        Hear(EventManager.Inst.OnGatewayTimeout, OnGatewayTimeout);
        Hear(EventEnum.ON_TIME_SYNC, OnTimeSync);
        Hear<LoginResponse>(MessageTypeV2.LoginTravelFun, OnLoginRes);
        Hear<TurnSlotMachineResponse>(MessageTypeV2.TurnSlotMachine, travelController.TurnSlotRes);
        Hear<RestoreStrengthResponse>(MessageTypeV2.RestoreStrength, travelController.OnRestoreEnergyRes);
        Hear<UseBombResponse>(MessageTypeV2.UseBomb, travelController.OnUseBombRes);
        Hear<UpdateCarResponse>(MessageTypeV2.UpdateCar, travelController.OnCarUpgradeRes);
        Hear<ClockInResponse>(MessageTypeV2.ClockIn, travelController.OnTravelClockRes);
        Hear<UseMascotResponse>(MessageTypeV2.UseMascot, travelController.OnUseMascotRes);
        Hear<TravelFunClaimCarRewardsResponse>(MessageTypeV2.TravelFunClaimCarRewardsCmd, travelController.OnCarRewardedRes);
        Hear<BombAndMascotInfoResponse>(MessageTypeV2.BombAndMascotInfoCmd, travelController.OnAttackedOrStealByOther);
        Hear<TravelFunRepairCarResponse>(MessageTypeV2.RepairCarCmd, travelController.OnCarRepairRes);
        Hear<CancelMascotOrBombResponse>(MessageTypeV2.CancelMascotOrBombCmd, OnCancelMascotOrBombRes);
        Hear<KickedOffLineResponse>(MessageTypeV2.SystemKickedOffline, news => KickOut(news.customToast?.Content));
        Hear<SlotMachineItemConfigResponse>(MessageTypeV2.SlotMachineItemConfig, OnReelsRes);
        Hear<PlayerPropertyResponse>(MessageTypeV2.PlayerProperty, OnPlayerPropertyRes);
        Hear<FlushCurrentTravelResponse>(MessageTypeV2.FlushCurrentTravel, OnTravelRes);
        Hear<TravelFunCarConfigResponse>(MessageTypeV2.TravelFunCarConfigCmd, OnCarsRes);
        Hear<CurrentCompletedConditionRateResponse>(MessageTypeV2.CurrentCompletedConditionRateCmd, OnRatesRes);
        Hear<PlayerInfoResponse>(MessageTypeV2.PlayerInfoCmd, OnPlayerInfoRes);
        Hear<PushGiftInfoResponse>(MessageTypeV2.PushGiftInfoCmd, OnPackPush);
        Hear(EventEnum.TravelPopEnergyTip, PopEnergyTip);
        Hear(EventEnum.TravelRefreshRes, RefreshStepRewardRes);
        Hear<bool>(EventEnum.TravelMachinePauseByStepReward, OnTravelMachinePauseByStepReward);
        Hear(EventManager.Inst.TravelStepRewardShown, OnStepRewardShown);
        Hear<UIData>(EventEnum.AnyUIClose, _ => CheckTravelPop());
        Hear<string>(EventEnum.TOUCH_ANY_UI, _ => OnTouchAnyUI());
        RegisterLessons();
    }

    protected override void RemoveEvents()
    {
        CancelScheduled(nameof(HideNavBar));
        energyVfxInBtn.SetActive(false);
    }

    // Coming and going

    /// <param name="closeNav">Opened from a place that has no navigation bar.</param>
    public void Display(bool closeNav)
    {
        CloseNav = closeNav;
        energyBar.Enabled = false;
        base.Display();
        foreach (var type in messageReceived.Keys)
            messageReceived[type] = false;
        Restart();
        StartLoading();
        if (CloseNav)
            UIManager.Inst.CloseUIForms(UIDataMgr.UINavBar);
    }

    protected override void RedisplayOnce()
    {
        base.RedisplayOnce();
        Restart();
        GiveUpBar();
    }

    /// <summary>A bar that was cut short won't end: its prize is told now, here or in the hall, and nothing stays for the next one to open too soon.</summary>
    static void GiveUpBar() => EventMarkAndExecute.GiveUp(EventMarkAndExecute.StepAwardFinished);

    public void Restart()
    {
        current.Value = this;
        Logic.StartTravel();
        road.LoadScene();
        travelController.travelState = TravelState.None;
        checkIn.Node.SetActive(false);
        HideCarList();
        HideMenu();
        meTravelPlayer.InitMePlayerSkeleton();
        meTravelPlayer.SetDefaultCarState();
    }

    protected override void BeforeHide() => CallEnd();

    protected override void BeforeClose() => GiveUpBar();

    /// <summary>Whoever is sent back to the start doesn't leave by the door.</summary>
    protected override void BeforeDestroy()
    {
        CallEnd();
        GiveUpBar();
        travelController.Dispose();
    }

    protected override void OnCloseBtnDown()
    {
        base.OnCloseBtnDown();
        TravelSellingPoints.ClickTravelExit();
    }

    /// <summary>What is open over the road goes first, and from the road of somebody else one comes back to the own.</summary>
    public override bool GoBack()
    {
        if (travelController.pvpState != TravelPvpState.None && !attackList.Node.ActiveSelf)
        {
            travelController.LetRaidBe();
        }
        else if (nodeCar.ActiveSelf || panelMenu.Node.ActiveSelf || attackList.Node.ActiveSelf)
        {
            CloseAllGamePopup();
            attackList.CloseAttackList();
        }
        else
        {
            OnCloseBtnDown();
        }
        return true;
    }

    public void CallEnd()
    {
        if (!Logic.IsInTravel)
            return;
        travelController.Exit();
        StopLoading();
        Logic.EndTravel();
        checkIn.Node.SetActive(false);
        isOnForeground = isNeedLogin = isRefused = false;
        StopRoutines();
        otherRoad.Hide();
        raidToast.Clear();
        meTravelPlayer.CloseAllTalk();
        MusicManager.Inst.StopPlayMusic();
    }

    // The login

    void OnGatewayConnected()
    {
        isNeedLogin = true;
        TravelLogin();
    }

    void TravelLogin()
    {
        lastLoginTime = Clock.RealTime;
        machine.ActiveOpMachineMask(true);
        Logic.RequestTravelLogin();
    }

    void OnLoginRes(LoginResponse reply)
    {
        if (reply.Result != Common.OperateResult.Success)
        {
            OnLoginRefused(reply.Code);
            return;
        }
        (isNeedLogin, isRefused) = (false, false);
        GatewayOverlay.Hide();
        TravelPayLogic.Inst.RequestGoodsList(false);
        TravelPayLogic.Inst.RequestEnergyPacks(false);
        Tutorial.Finish();
        checkIn.SetAlpha(1);
        if (Tutorial.HaveInit && !Tutorial.IsTutorialFinish(TutorialEnum.NewTravel))
            UIManager.Inst.ShowUIForms(UIDataMgr.UIWelcomeTravel);
        else if (!Tutorial.StartTutorial(TutorialEnum.EnergyShow))
            hasSeenEnergy = true;
        isReceivedPlayerInfo = false;
        machine.ShowNodeTurn(true);
        InitAll();
        OnReceiveMessage(MessageTypeV2.LoginTravelFun);
        isAllInit = false;
    }

    void OnLoginRefused(Common.ErrorCode code)
    {
        switch (code)
        {
            case Common.ErrorCode.TravelFunNeedLogin:
                (isNeedLogin, isRefused) = (true, true);
                HallNet.Inst.SendTimeSync();
                break;
            case Common.ErrorCode.SystemServerClosed:
                KickOut(null);
                break;
            case Common.ErrorCode.OtherLogin:
                isNeedLogin = false;
                break;
        }
    }

    /// <summary>Whatever was going on when the line broke is over.</summary>
    void InitAll()
    {
        StopRoutines();
        curtain.GiveUp();
        MusicManager.Inst.StopLoopSound(SoundDefine.TRAVEL_SLOT_SCROLL);
        road.LoadScene();
        checkIn.Node.SetActive(false);
        attackList.CloseAttackList();
        meTravelPlayer.SetDefaultCarState();
        travelController.travelState = TravelState.None;
        meTravelPlayer.InitMePlayerSkeleton();
        coStepRewardTimeout = null;
        rate.Bubble.Finish();
        (travelController.isServerCheckCanCheckIn, travelController.moveSpeed) = (false, 0);
        travelController.ResetTempState();
        travelController.slotStateMachine.Init();
        travelController.slotAutoStateMachine.Init();
        travelController.slotAutoStateMachine.SwitchTo(SlotAutoMachineState.Closed);
        if (travelController.pvpState != TravelPvpState.None)
            ChangePvpToMe(true);
        MusicManager.Inst.PlayMusic(SoundDefine.TRAVEL_BGM);
        isOnForeground = true;
        RedDotManager.Inst.NotifyAll(RedDotType.TravelMapPhotoNew);
        RedDotManager.Inst.NotifyAll(RedDotType.TravelPhotoUncheckList);
        travelController.WebsocketRequestManager.Clear();
        checkIn.Reset();
        GiveUpBar();
    }

    /// <summary>The first news of what the player has are shown: windows may open by themselves now.</summary>
    public void OnFinishInit()
    {
        travelController.CheckPointController.AddToSequence((int)CheckPointGroup.Login);
        travelController.CheckPointController.StartSequence();
        TravelPayLogic.Inst.RequestBannerPacks();
        isAllInit = true;
        Data.SyncToLocalTopRate();
        rate.UpdateSlotRate(Data.CurrentRate, false);
        machine.SyncCanLongPress();
    }

    // The curtain over the beginning

    void StartLoading()
    {
        loading.SetActive(true);
        EventManager.Invoke(EventEnum.StartLoading, UIFormType.TopPopUp);
        CancelScheduled(nameof(OnLoadingTimeout));
        After(LoadingTime, OnLoadingTimeout, nameof(OnLoadingTimeout));
    }

    void StopLoading()
    {
        CancelScheduled(nameof(OnLoadingTimeout));
        if (!loading.ActiveSelf)
            return;
        loading.SetActive(false);
        EventManager.Invoke(EventEnum.StopLoading, UIFormType.TopPopUp);
    }

    void OnLoadingTimeout()
    {
        if (!Logic.IsInTravel)
            return;
        StopLoading();
        UIManager.Inst.ReconnectBox(() =>
        {
            Logic.Disconnect();
            Logic.Connect();
            StartLoading();
        }, LeaveToHall);
    }

    void OnReceiveMessage(MessageTypeV2 type)
    {
        if (!messageReceived.ContainsKey(type))
            return;
        messageReceived[type] = true;
        if (messageReceived.ContainsValue(false))
            return;
        StopLoading();
        if (CloseNav)
            return;
        CancelScheduled(nameof(HideNavBar));
        After(NavBarTime, HideNavBar, nameof(HideNavBar));
    }

    static void HideNavBar() => EventManager.Invoke(EventEnum.HideNav);

    void OnTouchAnyUI()
    {
        if (loading.ActiveSelf || !IsScheduled(nameof(HideNavBar)) || UIManager.Inst.ExistUI(UIDataMgr.UILoading))
            return;
        CancelScheduled(nameof(HideNavBar));
        HideNavBar();
    }

    // What the server tells

    void OnReelsRes(SlotMachineItemConfigResponse news)
    {
        travelController.SlotMachineConfigRes(news);
        OnReceiveMessage(news.messageTypeV2);
    }

    void OnPlayerPropertyRes(PlayerPropertyResponse news)
    {
        if (isAllInit)
            Data.CheckUpLocalTopRate();
        travelController.CurrentPlayerPropertyResponse(news);
        OnReceiveMessage(MessageTypeV2.PlayerProperty);
    }

    void OnTravelRes(FlushCurrentTravelResponse news)
    {
        travelController.OnRefreshTravelRes(news);
        if (Data.SpotConfigs.Count > 0)
            meTravelPlayer.SetTalkCountry(Data.SpotAt(news.currentSpotId)?.Country ?? -1);
        OnReceiveMessage(MessageTypeV2.FlushCurrentTravel);
    }

    void OnCarsRes(TravelFunCarConfigResponse news)
    {
        if (nodeCar.ActiveSelf)
            OpenCarList(true);
        meTravelPlayer.UpdateCarUpgrade();
        OnReceiveMessage(MessageTypeV2.TravelFunCarConfigCmd);
    }

    void OnRatesRes(CurrentCompletedConditionRateResponse news)
    {
        if (isAllInit)
            Data.CheckUpLocalTopRate();
        ShowGrowEnergy(news.addPower);
        OnReceiveMessage(MessageTypeV2.CurrentCompletedConditionRateCmd);
    }

    void OnPlayerInfoRes(PlayerInfoResponse news)
    {
        var hasLearned = isNewcomer && news.isCompleteBeginner;
        isNewcomer = !news.isCompleteBeginner;
        if (Data.IsCompleteBeginner)
            machine.Reminder.CloseRemind();
        else
            machine.Reminder.OpenRemind();
        meTravelPlayer.ShowTalk(Data.IsCompleteBeginner);
        if (isReceivedPlayerInfo && UIManager.Inst.ExistUI(UIDataMgr.UITutorial))
            return;
        CheckNewbieShowed();
        isReceivedPlayerInfo = true;
        if (hasLearned)
            EventManager.Invoke(EventEnum.FinishWholeTravelTutorial);
    }

    void OnPackPush(PushGiftInfoResponse news)
    {
        if (!isAllInit)
            return;
        travelController.CheckPointController.AddToSequence((int)CheckPointGroup.ReceivePack);
        travelController.CheckPointController.StartSequence();
    }

    /// <summary>The server's clock may have been set, or the computer has slept: by now the car can be much further.</summary>
    void OnTimeSync()
    {
        if (isOnForeground && travelController.travelState == TravelState.Traveling)
            Logic.RequestTravelInfo();
    }

    // Frames

    protected override void OnUpdate()
    {
        if (isNeedLogin && (isOnForeground || isRefused && Logic.IsInTravel) && Clock.RealTime - lastLoginTime > MinLoginDuration)
            TravelLogin();
        if (!isOnForeground)
            return;
        var seconds = Clock.FrameTime;
        updateSceneTime += seconds;
        road.UpdateTravelScene(seconds);
        var isTime = updateSceneTime > UpdateSceneDeltaTime;
        if (isTime)
        {
            updateSceneTime = 0;
            road.LoadScene();
        }
        progress.UpdateTravelProgress(isTime);
        updateEnergyRecoverTime += seconds;
        if (updateEnergyRecoverTime > UpdatePerSecondTime)
        {
            updateEnergyRecoverTime = 0;
            UpdateEnergyView();
        }
        travelController.OnUpdate(seconds);
        if (travelController.slotStateMachine.GetCurrentState() is SlotIdleState)
            Leisure.Note();
    }

    protected override void OnFixedUpdate()
    {
        if (isOnForeground)
            travelController.OnFixedUpdate((int)Clock.Frame);
    }

    public void ActiveDisableAllMask(bool active) => disableAllMask.SetActive(active);

    /// <summary>Lies over the button while the reels turn by themselves: a tap ends that.</summary>
    public void ActiveAutoTurnSlotMask(bool active) => btnAutoTurnSlotMask.Node.SetActive(active);

    /// <summary>Waits for something of the table, as long as it says.</summary>
    public IEnumerator Await(TravelWait wait)
    {
        for (var left = wait.AtMost; !wait.IsOver(this); left -= Clock.FrameTime)
        {
            if (left <= 0)
            {
                wait.Late?.Invoke(this);
                yield break;
            }
            yield return null;
        }
    }

    // The own road, and that of somebody whom he raids

    public void SwitchToOtherView(bool isTheft)
    {
        ShowOwnThings(false);
        raidToast.Clear();
        meTravelPlayer.ShowTalk(false);
        if (!Tutorial.IsTutorialFinish(TutorialEnum.TravelUpgradeCar))
            meTravelPlayer.SetDefaultCarState();
        otherRoad.Show(road.AnyTown, isTheft);
    }

    void ShowOwnThings(bool areThere)
    {
        foreach (var thing in (Node[])[entries.Node, btnClose.Node, coinCustomDisplay.Node])
            thing.SetActive(areThere);
        btnDriving.Interactable = btnMenu.Interactable = areThere;
        if (areThere)
            machine.Reminder.PlayRemind();
        else
            machine.Reminder.PauseRemind();
    }

    /// <param name="preState">What has ended; None when its time was up.</param>
    public void SwitchToMyself(TravelPvpState preState, Action? done)
    {
        if (travelController.pvpState == TravelPvpState.None)
            return;
        curtain.PlayCutScene(() => ChangePvpToMe(false), () =>
        {
            meTravelPlayer.ShowTalk(true);
            if (!checkIn.Node.ActiveSelf)
                entries.ReplayShowOrHideCheckInAni();
            done?.Invoke();
        }, null, () =>
        {
            travelController.CheckPointController.AddToSequence((int)(preState == TravelPvpState.WaitingBoom ? CheckPointGroup.FinishAttack : CheckPointGroup.FinishPvp));
            travelController.CheckPointController.StartSequence();
        }, PvpFinish);
        otherRoad.HideMarks();
    }

    /// <param name="directly">Without a curtain, which would end the raid.</param>
    void ChangePvpToMe(bool directly)
    {
        raidToast.Clear();
        otherRoad.Hide();
        ShowOwnThings(true);
        meTravelPlayer.ShowDamage();
        road.LoadScene();
        if (Data.TravelInfo.IsReachTop)
            entries.HideWay();
        MusicManager.Inst.PlayMusic(SoundDefine.TRAVEL_BGM);
        if (directly)
            PvpFinish();
    }

    void PvpFinish()
    {
        travelController.pvpState = TravelPvpState.None;
        (travelController.slotStateMachine.GetCurrentState() as SlotDisplayTopState)?.SetFinished();
        (travelController.slotAutoStateMachine.GetCurrentState() as SlotAutoDisableState)?.SetFinish();
        meTravelPlayer.UpdateCarState();
    }

    /// <summary>Nothing at the edges can be tapped while the curtain moves, or over the card of a stop.</summary>
    public void BlockEntries(bool isMoving) => entries.Block(isMoving || checkIn.Node.ActiveSelf);

    // The card of a stop

    public void ShowCheckIn()
    {
        checkIn.Node.SetActive(true);
        checkIn.Show(Data.TravelInfo.CurrentSpotId + 1);
        meTravelPlayer.PlayAnimation(TravelPlayerAnimationEnum.Idle);
        meTravelPlayer.ShowPopups(false);
        CloseAllGamePopup();
        entries.HideTravelEntry(true);
        travelController.SetStopLoopSlotNext();
        machine.Reminder.PauseRemind();
        meTravelPlayer.ShowTalk(false);
    }

    void HideCheckIn()
    {
        checkIn.Node.SetActive(false);
        entries.HideTravelEntry(false);
        meTravelPlayer.ShowPopups(true);
        machine.Reminder.PlayRemind();
        meTravelPlayer.ShowTalk(true);
    }

    public void OnCheckinResRefresh(ClockInResponse reply)
    {
        Data.CheckUpLocalTopRate();
        OnRefreshCoin();
        OnRefreshEnergy();
        HideCheckIn();
    }

    public void ContinueTravel()
    {
        HideCheckIn();
        meTravelPlayer.PlayAnimation(TravelPlayerAnimationEnum.Run);
    }

    // A prize of a contest is due: the reels that turn by themselves wait for it

    void OnTravelMachinePauseByStepReward(bool pause)
    {
        FinishStepRewardTimeout();
        if (pause)
        {
            travelController.AddSlotAutoToDisable(AutoToSlotDisableEnum.StepReward);
            coStepRewardTimeout = StartRoutine(CoStepRewardTimeout());
        }
        else
        {
            travelController.RemoveSlotAutoToDisable(AutoToSlotDisableEnum.StepReward);
        }
        switch (travelController.slotAutoStateMachine.GetCurrentState())
        {
            case SlotAutoState turning when pause:
                turning.GoPause();
                break;
            case SlotAutoDisableState held when pause:
                held.SetPaused();
                break;
            case SlotAutoDisableState held:
                held.SetResumePause();
                break;
            case SlotAutoPauseState paused when !pause:
                paused.GoResume();
                break;
        }
    }

    IEnumerator CoStepRewardTimeout()
    {
        yield return Yielders.WaitForSeconds(StepRewardTimeoutDuration);
        coStepRewardTimeout = null;
        OnTravelMachinePauseByStepReward(false);
    }

    public void FinishStepRewardTimeout()
    {
        coStepRewardTimeout?.Stop();
        coStepRewardTimeout = null;
    }

    void OnStepRewardShown(int[] stages)
    {
        FinishStepRewardTimeout();
        TravelSellingPoints.ExpoStepAwardGet(stages);
    }

    // The line

    void LostNet()
    {
        if (!loading.ActiveSelf)
            GatewayOverlay.Show(LeaveToHall);
    }

    void LeaveToHall()
    {
        CallEnd();
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
    }

    void KickOut(string? text)
    {
        LeaveToHall();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
        {
            title = Util.TextLocalization("tip"),
            content = string.IsNullOrEmpty(text) ? LocalizationManager.GetLocalizationToastData("ids_toast_travel_finished") : text,
            yes = Util.TextLocalization("ok"),
            OnYes = static () => true,
        });
        NewModuelLogic.Inst.RequestFunctionOpenConfig();
    }

    void OnGatewayTimeout(MessageTypeV2 command)
    {
        var requests = travelController.WebsocketRequestManager;
        switch (command)
        {
            case MessageTypeV2.TurnSlotMachine:
                travelController.SetSlotError();
                break;
            case MessageTypeV2.UpdateCar:
                ResetMePlayer();
                requests.ConfirmRequest(WebsocketRequestEnum.Upgrade);
                break;
            case MessageTypeV2.RepairCarCmd:
                ResetMePlayer();
                requests.ConfirmRequest(WebsocketRequestEnum.Repair);
                break;
            case MessageTypeV2.ClockIn:
                checkIn.Reset();
                requests.ConfirmRequest(WebsocketRequestEnum.CheckIn);
                break;
        }
    }

    public void ResetMePlayer() => meTravelPlayer.ResetWebsocketTimeout();
}
