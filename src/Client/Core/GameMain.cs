using System.Diagnostics;
using ChatRoom;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The root of the client. It starts everything in one order, in which a later step may use whatever an earlier one has made;
/// then it ticks once a second of the server's time, and turns input, pauses and the end into events.
/// </summary>
public sealed class GameMain : BaseBehaviour
{
    const string IgnoredTag = "Ignore Brocast";

    static readonly AppStatic<State> state = new(static () => new State());

    double pauseTime;
    double? clockAhead;

    /// <summary>The server's second that was told last.</summary>
    long ticked;

    bool backWasPressed;
    PointerEvent? press;

    public static GameMain m_inst => state.Value.Instance!;

    /// <summary>From a pause until the app comes back.</summary>
    public static bool GamePause
    {
        get => state.Value.IsPaused;
        private set => state.Value.IsPaused = value;
    }

    public static int MainThreadId => state.Value.MainThreadId;

    /// <summary>How the player logged in during this run.</summary>
    public LoginType LoginType { get; set; } = LoginType.NULL;

    protected override void OnCreated()
    {
        state.Value.Instance = this;
        state.Value.MainThreadId = Environment.CurrentManagedThreadId;
        foreach (var (name, step) in StartUp())
        {
            try
            {
                step();
            }
            catch (Exception x)
            {
                // One feature that fails must not keep the others from starting.
                Log.Exception(x, $"start-up: {name}");
            }
        }
    }

    IEnumerable<(string Name, Action Step)> StartUp() =>
    [
        ("messages", ConnectMessages),
        ("main thread", static () => Loom.Initialize(TimeSpan.FromMilliseconds(8))),
        ("purchases", CreatePurchases),
        ("old settings", ForgetOldSettings),
        ("log", SetLog),
        ("environment", () => GameData.BuildConfig.BuildEnv = GameConfigs.EnvType),
        ("data", () => GameData.Inst.InitParams()),
        ("window", OwnWindow.Begin),
        ("login", () => SceneLoader.Inst.LoadLoginState()),
        ("counters", RedPointSystem.Init),
        ("logic", CreateLogic),
        ("components", AddComponents),
        ("message handlers", () => Net.Message.MessageManager.Inst.RegisterHandlers()),
        ("clock", () => Hear(EventEnum.ON_TIME_SYNC, CheckTime)),
        ("countries", LoadCountries),
        ("hot countries", () => PlazaHttpRequest.Inst.RequestHotCountry()),
        ("place", () => PlazaHttpRequest.Inst.SendGetIPInfo()),
        ("encryption", EncryptionHelper.InitRsaKey),
        ("rooms", RoomDefine.Init),
        ("skins", () => ThemeManager.Inst.InitSkinJsonCongfigs(true)),
        ("emojis", EmojiHelper.PreLoadAsset),
        ("hall", PrepareHall),
        ("sharing", () => GameData.Inst.RequestShareConfig()),
    ];

    static void ConnectMessages()
    {
        MessageHost.ServerMilliseconds = static () => TimeHelper.ServerMilliseconds;
        MessageHost.OwnId = static () => PlayerData.Inst.id;
        MessageHost.OwnLevel = static () => PlayerData.Inst.level;
        MessageHost.OwnGold = static () => PlayerData.Inst.gold;
        MessageHost.GameRankPlayers = static () => LdActivityLogic.Inst.ActivityData.Value;
        MessageHost.OwnVipLevel = static () => SkinScribeVIPModel.Inst.vipInfo.Level;
        MessageHost.ShownVipLevel = static () => GameDefine.ShowVIP ? GameDefine.vipLevel : null;
        Task.Run(Messages.Prepare);
        Net.Message.MessageManager.Prepare();
    }

    /// <summary>They must know of purchases before the result of any can arrive.</summary>
    static void CreatePurchases()
    {
        DiscountGiftLogic.Inst.Dummy();
        RoomRechargeLogic.Inst.Dummy();
        PiggyBankLogic.Inst.Dummy();
        LuckyDrawLogic.Inst.Dummy();
        StoreLogic.Inst.Dummy();
        IapLogic.Inst.Dummy();
    }

    static void ForgetOldSettings()
    {
        PlayerPrefs.DeleteKey(PPDefine.SegmentStartConfig);
        PlayerPrefs.DeleteKey(PPDefine.SegmentRewardConfig);
    }

    static void SetLog()
    {
        var isOn = GameConfigs.LogEnabled;
        Log.Filter = _ => isOn;
        Debuger.EnableLog = isOn;
    }

    static void CreateLogic()
    {
        LanguageManager.Inst.Dummy();
        RoomNet.Inst.Dummy();
        RoomLogic.Inst.Dummy();
        RoomMessageLogic.Inst.Dummy();
        RoomWaterfallLogic.Inst.Dummy();
        RoomMicLogic.Inst.Dummy();
        BackgroundLogic.Inst.Dummy();
        HallNet.Inst.Dummy();
        GameNet.Inst.Dummy();
        CRPlazaLogic.Inst.Dummy();
        FaceBookUtils.Inst.Dummy();
    }

    void AddComponents()
    {
        Add<HallManager>();
        Add<IAPTools>();
        Add<SentiChecker>();
        Add<Intel>();
        Add<AndroidCallReceive>();
        Add<SDKCallback>();
        Add<FrameRateManager>();
        Add<AssetBundleManager>();
        Add<EffectPlayer>();
        Add<VoiceFactory>();
        Add<PicCacheManager>();
        Add<HeadCacheManager>();
        Add<RoomPicCacheManager>();
        Add<RoomBannerCacheManager>();
        Add<GifHeadCacheManager>();
        Add<FPSDisplayBase>();
        Add<RoomMain>();
        if (GameConfigs.LogEnabled)
        {
            Add<DebugHelper>();
            AddDeveloperKeys();
        }
        Add<FirebaseUtils>();
    }

    /// <summary>Players get the game without them: they lead to a page that may be closed, and to a line that can make the game forget who plays.</summary>
    [Conditional("DEBUG")]
    void AddDeveloperKeys() => Add<HotKeyTest>();

    /// <summary>Not again when an earlier step has already used it.</summary>
    void Add<T>() where T : Component, new() => Node.GetOrAddComponent<T>();

    /// <summary>What its first frames would wait for is done on workers, while the player looks at the start screen.</summary>
    static void PrepareHall()
    {
        UIManager.Inst.PreloadUIAsync(UIDataMgr.UIMain);
        RoutineManager.WaitForSeconds(0.3f, static () =>
        {
            SQLiteHelper.Inst.Dummy();
            Workers.Run(static () => Array.ForEach(
                [typeof(Net.Message.Handle.Hall.LoginHandler), typeof(HallManager), typeof(HallNet), typeof(PlayerData), typeof(SceneLoader), typeof(UIManager), typeof(RedDotManager), typeof(RedDotConditions)],
                ReadyCode.Prepare));
        });
        ThemeManager.Prepare();
        EmojiText.EmojiText.Prepare();
        Workers.Run(static () => TutorialConfigManager.Inst);
    }

    static void LoadCountries()
    {
        // It once lay in the settings too, which are written whole at each change.
        PlayerPrefs.DeleteKey(PPDefine.NationalityList);
        PlazaHttpRequest.Inst.OnCountryRes(AssetLoader.LoadText("Txts/AllCountryInfo"));
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.changeNet, ChangeNet);
        Hear(Keys.Back, NoteBack);
        Hear(Pointer.Pressed, NotePress);
    }

    static void ChangeNet() => PlazaHttpRequest.Inst?.SendGetIPInfo();

    protected override void OnStarted()
    {
        CheckTime();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStart, null);
    }

    /// <summary>Lets the tick fall on whole seconds of the server, and never twice in one. A frame that came just before its second would show the last one again, and the next would skip one.</summary>
    void CheckTime()
    {
        const float behind = 0.03f;
        var wait = TimeHelper.TimeSecondDValue + behind;
        // That of this second is still to come.
        if (wait > TimeHelper.OneSecond && ticked != SecondNow)
            wait -= TimeHelper.OneSecond;
        Every(wait, TimeHelper.OneSecond, TimePass);
    }

    static long SecondNow => TimeHelper.ServerMilliseconds / 1000;

    void TimePass()
    {
        ticked = SecondNow;
        AskWhenClockIsSet();
        EventManager.Invoke(EventEnum.TIMEPASS);
    }

    /// <summary>The server's time is reckoned from the computer's clock. When somebody sets that, the server is asked again.</summary>
    void AskWhenClockIsSet()
    {
        var ahead = TimeHelper.NowTimeStampMillisecond / 1000d - Clock.RealTime;
        if (clockAhead is { } before && Math.Abs(ahead - before) > TimeHelper.OneSecond)
            LoginHttpRequest.Inst.SyncTime(true);
        clockAhead = ahead;
    }

    // Input

    void NoteBack() => backWasPressed = true;

    void NotePress(PointerEvent pointer) => press = pointer;

    protected override void OnUpdate()
    {
        var (back, pointer) = (backWasPressed, press);
        (backWasPressed, press) = (false, null);
        if (back)
            Surprise.Answer(static () => EventManager.Invoke(EventEnum.INPUT_ESC));
        else if (pointer != null && Pointer.IsOverUI(pointer.PressPosition) && Pointer.Selected?.Tag != IgnoredTag)
            EventManager.Invoke(EventEnum.TOUCH_ANY_UI, Pointer.Selected?.Tag ?? "");
    }

    protected override void OnLateUpdate()
    {
        FrameUpdateSet.Update();
        FrameUpdateCushionSet.Update();
        FrameOnceSet.Update();
    }

    // Pause and end

    /// <summary>Who fails to hear of a pause does not keep the clock from being set again, or the settings from being saved.</summary>
    protected override void OnPaused(bool paused)
    {
        GamePause = paused;
        if (paused)
        {
            Guard.Run("pause", EventManager.Inst.onApplicationPause.Invoke);
            pauseTime = Clock.RealTime;
            PlayerPrefs.Save();
        }
        else
        {
            Guard.Run("resume", EventManager.Inst.onApplicationResume.Invoke, (int)(Clock.RealTime - pauseTime));
            LoginHttpRequest.Inst.SyncTime(true);
        }
        EventManager.Invoke(EventEnum.ON_APP_PAUSE, paused);
    }

    protected override void OnQuit() => EventManager.Inst.onAppQuit.Invoke();

    protected override void OnDestroyed() => PlayerPrefs.Save();

    // Phones keep the app alive in a voice room while they show a notice; a desktop does so anyway.

    public void StartCheckerService()
    {
    }

    public void StopCheckerService()
    {
    }

    sealed class State
    {
        public GameMain? Instance;
        public bool IsPaused;
        public int MainThreadId;
    }
}
