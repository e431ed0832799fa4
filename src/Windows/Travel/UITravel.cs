using System.Collections;
using System.Numerics;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The journey round the world: above the road, below the reels. Each of its parts shows itself, and the controller keeps the rules; this one comes and goes, logs in,
/// and leads to the roads of others and back. Who waits for whom stands in <see cref="TravelWait"/>.
/// </summary>
public sealed class UITravel : MainUIBase, IOpensWith<bool>
{
    const float MinLoginDuration = 2, UpdateSceneDeltaTime = 0.8f, UpdatePerSecondTime = 1, NavBarTime = 3, Moment = 0.5f, TallScreen = 1.78f, LongestLine = 398.2f, OneLine = 60, LineRoom = 200;

    static readonly AppStatic<UITravel?> current = new(static () => null);

    /// <summary>What the player has tapped and waits for, by the message that asks for it.</summary>
    static readonly Dictionary<MessageTypeV2, WebsocketRequestEnum> requests = new()
    {
        [MessageTypeV2.UpdateCar] = WebsocketRequestEnum.Upgrade,
        [MessageTypeV2.RepairCarCmd] = WebsocketRequestEnum.Repair,
        [MessageTypeV2.ClockIn] = WebsocketRequestEnum.CheckIn,
        [MessageTypeV2.UseBomb] = WebsocketRequestEnum.UseBomb,
        [MessageTypeV2.UseMascot] = WebsocketRequestEnum.UseMascot,
    };

    [Bind("Background/top_deco")] readonly Node topDeco = null!;
    [Bind("Background/bottom_deco")] readonly Node bottomDeco = null!;
    [Bind("blueprint")] readonly Node travelBlueprint = null!;
    [Bind("Loading")] readonly TravelLoading loading = null!;
    [Bind("Layout/Top/btn_close")] readonly Button btnClose = null!;
    [Bind("Layout/SlotMachine/btn_driving")] readonly Button btnDriving = null!;
    [Bind("Layout/SlotMachine/btn_menu")] readonly Button btnMenu = null!;
    [Bind("Layout/Top/node_base/star_entry/node_travel")] readonly Button btnStar = null!;
    [Bind("Layout/TopCollider")] readonly Button topCollider = null!;
    [Bind("GameMask/DisableAllMask")] readonly Node disableAllMask = null!;
    [Bind("GameMask/AutoTurnSlotMask")] readonly Button btnAutoTurnSlotMask = null!;
    [Bind("CalculateText")] readonly Text calculateText = null!;

    bool isOnForeground, isNeedLogin, isRefused, CloseNav;
    float updateSceneTime, updateEnergyRecoverTime;
    double lastLoginTime;

    /// <summary>The screen of the journey while somebody is on it.</summary>
    public static UITravel? Current => current.Value.Alive();

    public TravelController Controller { get; private set; } = null!;

    /// <summary>Since the login the server has told what the player has.</summary>
    public bool IsAllInit { get; private set; }

    /// <summary>What the next spins should bring, on a server that lets itself be asked.</summary>
    public List<SlotMachineItemType> WantedItems { get; } = [];

    // Its parts

    [field: Bind("Layout")] public TravelLessons Lessons { get; } = null!;

    [field: Bind("Layout/Top/node_scene")] public TravelRoad Road { get; } = null!;

    [field: Bind("Layout/Top/node_scene/layer/player")] public MeTravelPlayer Me { get; } = null!;

    [field: Bind("Layout/Top/node_scene/layer/player")] public TravelWorkshop Workshop { get; } = null!;

    [field: Bind("Layout/Top/node_base")] public TravelEntries Entries { get; } = null!;

    [field: Bind("Layout/Top/node_base/bottom_entry")] public TravelProgress Progress { get; } = null!;

    [field: Bind("Layout/Top/node_base/ActivityGroup")] public TravelActivityGroup ActivityGroup { get; } = null!;

    [field: Bind("Layout/Top/node_base/star_entry/node_travel")] public TravelStars Stars { get; } = null!;

    [field: Bind("Layout/Top/node_base/top_entry/shields")] public UITravelShields Shields { get; } = null!;

    [field: Bind("Layout/Top/crystals")] public TravelCrystals Crystals { get; } = null!;

    [field: Bind("Layout/Top/node_other")] public OtherRoad OtherRoad { get; } = null!;

    [field: Bind("Layout/Top/node_mask")] public TravelTheft Theft { get; } = null!;

    [field: Bind("Layout/SlotMachine")] public TravelMachine Machine { get; } = null!;

    [field: Bind("Layout/SlotMachine")] public TravelRate Rate { get; } = null!;

    [field: Bind("Layout/SlotMachine")] public SpinEnergy Energy { get; } = null!;

    [field: Bind("Layout/SlotMachine/reels")] public TravelReels Reels { get; } = null!;

    [field: Bind("Panels/node_car")] public TravelCarList Cars { get; } = null!;

    [field: Bind("Panels/panel_menu")] public TravelMenu Menu { get; } = null!;

    [field: Bind("TopMask/CheckInMask")] public UICheckIn CheckIn { get; } = null!;

    [field: Bind("Vfx")] public TravelEffects Effects { get; } = null!;

    [field: Bind("ToastReward")] public RaidToast RaidToast { get; } = null!;

    [field: Bind("Lists/attack_list")] public TravelAttackList AttackList { get; } = null!;

    [field: Bind("Curtain")] public TravelCurtain Curtain { get; } = null!;

    static VornaTravelLogic Logic => VornaTravelLogic.Inst;

    static VornaTravelData Data => VornaTravelLogic.Inst.LogicData;

    public override void SetBasicInfo()
    {
        NotHideNav = true;
        base.SetBasicInfo();
    }

    protected override void InitComponent()
    {
        current.Value = this;
        (Road.Blueprint, Effects.Source) = (travelBlueprint, Machine.Centre);
        Controller = new TravelController();
        Controller.Init(this);
        Bind(btnMenu, Menu.OnClickMenu);
        Bind(btnStar, Menu.OpenRanking);
        Bind(btnDriving, () =>
        {
            if (Cars.IsOpen)
                Cars.HideCarList();
            else
                Cars.OpenCarList(false);
        });
        Bind(btnAutoTurnSlotMask, Controller.SetStopLoopSlotNext);
        Bind(topCollider, Rate.Bubble.Finish);
        // Without its words the catcher of taps would only cost one.
        Rate.Bubble.Shown = topCollider.Node.SetActive;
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
        Hear(EventManager.Inst.DayBegan, static () => TravelPayLogic.Inst.RequestEnergyPacks(true));
        Hear<LoginResponse>(MessageTypeV2.LoginTravelFun, OnLoginRes);
        Hear<TurnSlotMachineResponse>(MessageTypeV2.TurnSlotMachine, Controller.TurnSlotRes);
        Hear<RestoreStrengthResponse>(MessageTypeV2.RestoreStrength, Controller.OnRestoreEnergyRes);
        Hear<UseBombResponse>(MessageTypeV2.UseBomb, Controller.OnUseBombRes);
        Hear<UpdateCarResponse>(MessageTypeV2.UpdateCar, Controller.OnCarUpgradeRes);
        Hear<ClockInResponse>(MessageTypeV2.ClockIn, Controller.OnTravelClockRes);
        Hear<UseMascotResponse>(MessageTypeV2.UseMascot, Controller.OnUseMascotRes);
        Hear<TravelFunClaimCarRewardsResponse>(MessageTypeV2.TravelFunClaimCarRewardsCmd, Controller.OnCarRewardedRes);
        Hear<BombAndMascotInfoResponse>(MessageTypeV2.BombAndMascotInfoCmd, Controller.OnAttackedOrStealByOther);
        Hear<TravelFunRepairCarResponse>(MessageTypeV2.RepairCarCmd, Controller.OnCarRepairRes);
        Hear<KickedOffLineResponse>(MessageTypeV2.SystemKickedOffline, news => KickOut(news.customToast?.Content));
        Hear<SlotMachineItemConfigResponse>(MessageTypeV2.SlotMachineItemConfig, Controller.SlotMachineConfigRes);
        Hear<PlayerPropertyResponse>(MessageTypeV2.PlayerProperty, Controller.CurrentPlayerPropertyResponse);
        Hear<FlushCurrentTravelResponse>(MessageTypeV2.FlushCurrentTravel, Controller.OnRefreshTravelRes);
        Hear<PushGiftInfoResponse>(MessageTypeV2.PushGiftInfoCmd, OnPackPush);
        Hear(EventEnum.TravelRefreshRes, RefreshStepRewardRes);
        Hear<bool>(EventEnum.TravelMachinePauseByStepReward, Controller.OnTravelMachinePauseByStepReward);
        Hear(EventManager.Inst.TravelStepRewardShown, Controller.OnStepRewardShown);
        Hear<UIData>(EventEnum.AnyUIClose, _ => CheckTravelPop());
        Hear<string>(EventEnum.TOUCH_ANY_UI, _ => OnTouchAnyUI());
    }

    // Coming and going

    /// <param name="closeNav">Opened from a place that has no navigation bar.</param>
    public void Display(bool closeNav)
    {
        CloseNav = closeNav;
        Energy.HideBar();
        if (TutorialController.Inst.HaveInit)
            Machine.ShowNodeTurn(true);
        Restart();
        loading.StartLoading();
        if (CloseNav)
            UIManager.Inst.CloseUIForms(UIDataMgr.UINavBar);
    }

    protected override void RedisplayOnce()
    {
        base.RedisplayOnce();
        Restart();
        ActiveDisableAllMask(true);
        TellPrizes();
    }

    /// <summary>A bar or a stamp that was cut short won't end: its prize is told now, here or in the hall, and nothing stays for the next one to open too soon.</summary>
    static void TellPrizes()
    {
        EventMarkAndExecute.GiveUp(EventMarkAndExecute.StepAwardFinished);
        EventMarkAndExecute.GiveUp(EventMarkAndExecute.StampShown);
    }

    public void Restart()
    {
        current.Value = this;
        Logic.StartTravel();
        CloseAllGamePopup();
        BeginAnew();
    }

    /// <summary>The car stands until the server has told where it is.</summary>
    void BeginAnew()
    {
        Road.LoadScene();
        Controller.travelState = TravelState.None;
        CheckIn.Node.SetActive(false);
        Me.InitMePlayerSkeleton();
        Me.SetDefaultCarState();
        if (Data.TravelInfo.IsReachTop)
            Entries.HideWay(directly: true);
    }

    protected override void BeforeHide() => CallEnd();

    protected override void BeforeClose() => TellPrizes();

    /// <summary>Whoever is sent back to the start doesn't leave by the door.</summary>
    protected override void BeforeDestroy()
    {
        CallEnd();
        TellPrizes();
        Controller.Dispose();
    }

    protected override void OnCloseBtnDown()
    {
        base.OnCloseBtnDown();
        TravelSellingPoints.ClickTravelExit();
    }

    /// <summary>What is open over the road goes first, and from the road of somebody else one comes back to the own.</summary>
    public override bool GoBack()
    {
        if (Controller.pvpState != TravelPvpState.None && !AttackList.IsOpen)
        {
            Controller.LetRaidBe();
        }
        else if (Cars.IsOpen || Menu.IsOpen || AttackList.IsOpen)
        {
            CloseAllGamePopup();
            AttackList.CloseAttackList();
        }
        // Whatever he taps then ends only that.
        else if (btnAutoTurnSlotMask.Node.ActiveSelf)
        {
            Controller.SetStopLoopSlotNext();
        }
        else
        {
            OnCloseBtnDown();
        }
        return true;
    }

    public void CloseAllGamePopup()
    {
        Cars.HideCarList();
        Menu.HideMenu();
    }

    public void CallEnd()
    {
        if (!Logic.IsInTravel)
            return;
        Controller.Exit();
        loading.StopLoading();
        Logic.EndTravel();
        CheckIn.Node.SetActive(false);
        isOnForeground = isNeedLogin = isRefused = false;
        StopRoutines();
        OtherRoad.Hide();
        ShowOwnThings(true);
        Effects.Hide();
        RaidToast.Clear();
        Me.CloseAllTalk();
        MusicManager.Inst.StopPlayMusic();
    }

    /// <summary>For another game, which brings energy too.</summary>
    public void GoTo(Action open)
    {
        if (UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom))
            ChatRoom.UIHelper.ExitChatRoom(false, true, true, true, ChatRoom.LeaveRoomReason.Other);
        CallEnd();
        SceneLoader.Inst.TransferFromPlaza(open, true);
    }

    // The login

    void OnGatewayConnected()
    {
        isNeedLogin = true;
        TravelLogin();
    }

    /// <summary>On a slow line the answer is on its way. To be let in once more would end what he has begun since.</summary>
    double LoginPause => isRefused ? MinLoginDuration : SocketThread.LongestSilence.TotalSeconds;

    void TravelLogin()
    {
        (lastLoginTime, isRefused) = (Clock.RealTime, false);
        Machine.ActiveOpMachineMask(true);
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
        CheckIn.SetAlpha(1);
        Lessons.Begin();
        Machine.ShowNodeTurn(true);
        InitAll();
        IsAllInit = false;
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
        Curtain.GiveUp();
        ActiveDisableAllMask(false);
        MusicManager.Inst.StopLoopSound(SoundDefine.TRAVEL_SLOT_SCROLL);
        AttackList.CloseAttackList();
        BeginAnew();
        Rate.Bubble.Finish();
        Controller.BeginAnew();
        if (Controller.pvpState != TravelPvpState.None)
            OtherRoad.ChangePvpToMe(true);
        MusicManager.Inst.PlayMusic(SoundDefine.TRAVEL_BGM);
        isOnForeground = true;
        CheckIn.Reset();
        TellPrizes();
    }

    /// <summary>The first news of what the player has are shown: windows may open by themselves now.</summary>
    public void OnFinishInit()
    {
        // First he sees what energy other games have brought.
        if (Data.OtherGameAddPower > 0)
            After(SpinEnergy.OtherEnergyTime, Greet);
        else
            Greet();
        TravelPayLogic.Inst.RequestBannerPacks();
        IsAllInit = true;
        Data.SyncToLocalTopRate();
        Rate.UpdateSlotRate(Data.CurrentRate, false);
        Machine.SyncCanLongPress();
        if (CloseNav)
            return;
        AfterIfSeen(NavBarTime, HideNavBar);
    }

    void Greet()
    {
        Controller.CheckPointController.AddToSequence((int)CheckPointGroup.Login);
        Controller.CheckPointController.StartSequence();
    }

    static void HideNavBar() => EventManager.Invoke(EventEnum.HideNav);

    /// <summary>Whoever touches the bar itself wants to go elsewhere: it must not sink under his finger.</summary>
    void OnTouchAnyUI()
    {
        if (loading.IsOpen || !IsScheduled(nameof(HideNavBar)) || UIManager.Inst.ExistUI(UIDataMgr.UILoading) || Pointer.Selected?.GetComponentInParent<UINavBar>() != null)
            return;
        CancelScheduled(nameof(HideNavBar));
        HideNavBar();
    }

    // What the server tells

    void OnPackPush(PushGiftInfoResponse news)
    {
        if (!IsAllInit)
            return;
        Controller.CheckPointController.AddToSequence((int)CheckPointGroup.ReceivePack);
        Controller.CheckPointController.StartSequence();
    }

    /// <summary>A pack opens when nothing else is in its way.</summary>
    public bool CheckTravelPop() => IsAllInit && Data.IsCompleteBeginner && Controller.travelState != TravelState.WaitingClock && Controller.pvpState == TravelPvpState.None
        && !UIManager.Inst.HasOpenedPopup && !UIManager.Inst.ExistUI(UIDataMgr.UITutorial) && TravelPayLogic.Inst.PopPack();

    /// <summary>The server's clock may have been set, or the computer has slept: by now the car can be much further.</summary>
    void OnTimeSync()
    {
        if (isOnForeground && Controller.travelState == TravelState.Traveling)
            Logic.RequestTravelInfo();
    }

    void RefreshStepRewardRes()
    {
        Crystals.OnRefreshCoin();
        Shields.OnRefreshShield();
        Stars.OnRefreshStar();
        Data.CheckUpLocalTopRate();
        Energy.OnRefreshEnergy();
    }

    // Frames

    protected override void OnUpdate()
    {
        if (isNeedLogin && (isOnForeground || isRefused && Logic.IsInTravel) && Clock.RealTime - lastLoginTime > LoginPause)
            TravelLogin();
        if (!isOnForeground)
            return;
        var seconds = Clock.FrameTime;
        updateSceneTime += seconds;
        Road.UpdateTravelScene(seconds);
        var isTime = updateSceneTime > UpdateSceneDeltaTime;
        if (isTime)
        {
            updateSceneTime = 0;
            Road.LoadScene();
        }
        Progress.UpdateTravelProgress(isTime);
        updateEnergyRecoverTime += seconds;
        if (updateEnergyRecoverTime > UpdatePerSecondTime)
        {
            updateEnergyRecoverTime = 0;
            Energy.UpdateEnergyView();
        }
        Controller.OnUpdate(seconds);
        if (Controller.slotStateMachine.GetCurrentState() is SlotIdleState)
            Leisure.Note();
    }

    protected override void OnFixedUpdate()
    {
        if (isOnForeground)
            Controller.OnFixedUpdate((int)Clock.Frame);
    }

    public void ActiveDisableAllMask(bool active) => disableAllMask.SetActive(active);

    /// <summary>Lies over the button while the reels turn by themselves: a tap ends that.</summary>
    public void ActiveAutoTurnSlotMask(bool active)
    {
        if (!active && btnAutoTurnSlotMask.Node.ActiveSelf)
            Surprise.Note(Machine.SlotButton, isOther: true);
        btnAutoTurnSlotMask.Node.SetActive(active);
        Energy.UpdateEnergyView();
    }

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

    /// <summary>Whether the way back or the crystals are there.</summary>
    public bool IsInHead(Vector2 place) => Array.Exists([btnClose.Node, Crystals.Node], thing => thing.Rect.Contains(thing.WorldToLocal(place)));

    /// <summary>On the road of somebody else they would be in the way.</summary>
    public void ShowOwnThings(bool areThere)
    {
        foreach (var thing in (Node[])[Entries.Node, btnClose.Node, Crystals.Node])
            thing.SetActive(areThere);
        btnDriving.Interactable = btnMenu.Interactable = areThere;
        if (areThere)
            Machine.Reminder.PlayRemind();
        else
            Machine.Reminder.PauseRemind();
    }

    /// <summary>Nothing at the edges can be tapped while the curtain moves, or under the card of a stop.</summary>
    public void BlockEntries(bool isMoving) => Entries.Block(isMoving || CheckIn.IsOpen);

    // The line

    void LostNet()
    {
        if (isOnForeground)
            TellLost();
        else if (!IsScheduled(nameof(TellLost)))
            // Whoever comes back from another page has no line yet. Mostly it stands at once.
            AfterIfSeen(Moment, TellLost);
    }

    void TellLost()
    {
        if (!loading.IsOpen && Logic.IsInTravel && !(isOnForeground && GatewayNet.Inst.IsConnected))
            GatewayOverlay.Show(LeaveToHall);
    }

    public void LeaveToHall()
    {
        CallEnd();
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
    }

    void KickOut(string? text)
    {
        LeaveToHall();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
        {
            title = Say("tip"),
            content = string.IsNullOrEmpty(text) ? LocalizationManager.GetLocalizationToastData("ids_toast_travel_finished") : text,
            yes = Say("ok"),
            OnYes = static () => true,
        });
        NewModuelLogic.Inst.RequestFunctionOpenConfig();
    }

    /// <summary>On a slow line the answer still comes, and he has paid for what it brings: nothing is given up before the line has said all or has ended.</summary>
    void OnGatewayTimeout(MessageTypeV2 command) => GatewayNet.Inst.WhenAnswered(this.WhileOpen(() => GiveUp(command)));

    void GiveUp(MessageTypeV2 command)
    {
        if (requests.TryGetValue(command, out var request))
            Controller.WebsocketRequestManager.GiveUp(request);
        else if (command == MessageTypeV2.TurnSlotMachine && !Controller.HasSlotResult)
            Controller.SetSlotError();
    }

    // For others

    public Vector2 GetMenuPos => btnMenu.Node.LocalToWorld(btnMenu.Node.Rect.Centre);

    /// <summary>What the rider says is as wide as it needs.</summary>
    public Vector2 GetCalculateTextSize(string text)
    {
        calculateText.Node.Size = new Vector2(LongestLine, LineRoom);
        calculateText.Content = text;
        var size = calculateText.PreferredSize;
        return size.Y > OneLine ? size with { X = LongestLine } : size;
    }
}
