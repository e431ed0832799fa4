using System.Numerics;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The first screen. It lets a known player in by itself, and shows everybody else the ways to sign in.</summary>
public sealed partial class UIStart : MainUIBase, IOpensWith<Action?>
{
    const float RequestFeedbackInterval = 10, TitleTime = 0.1f, TitleWay = 396, SlideTime = 0.5f, LeastWait = 0.5f;

    [Bind("Bg")] readonly Image m_bg = null!;
    [Bind("Title")] readonly Node m_title = null!;
    [Bind("node_button")] readonly Node m_buttons = null!;
    [Bind("Btns/Guest")] readonly Button m_guest = null!;
    [Bind("Others/Fb")] readonly Button m_fb = null!;
    [Bind("Others/Mb")] readonly Button m_mb = null!;
    [Bind("Others/Huawei")] readonly Button m_huawei = null!;
    [Bind("Others/Apple")] readonly Button m_apple = null!;
    [Bind("Service/Toggle")] readonly Toggle m_privacy = null!;
    [Bind("loading")] readonly Node m_loading = null!;
    [Bind("Tips")] readonly Node m_tip = null!;
    [Bind("Tips/Text")] readonly Text m_tipText = null!;
    [Bind("txt_version")] readonly Text m_version = null!;
    [Bind("Trouble")] readonly Node m_trouble = null!;
    [Bind("FeedBackButton")] readonly Button m_feedback = null!;
    [Bind("NetTestButton")] readonly Button m_netTest = null!;

    Vector2 titlePlace, bgPlace;
    bool m_showBtn, startTimeOut;
    double outTime, sendMessageTime;
    int outTimeRetryCount;
    Action? afterDeletion;

    protected override void InitComponent()
    {
        (titlePlace, bgPlace) = (m_title.AnchoredPosition, m_bg.Node.AnchoredPosition);
        m_buttons.SetActive(false);
        m_tip.SetActive(false);
        Bind(m_feedback, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UILoginFeedBack));
        Bind(m_netTest, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UINetworkTest, true));
        Bind(m_fb, OnFacebookDown);
        Bind(m_mb, OnMobileDown);
        Bind(m_guest, OnGuestDown);
        Bind(m_huawei, OnHuaweiDown);
        Bind(m_privacy, OnPrivacyChanged);
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.HallNetConnectError, OnConnectError);
        Hear(EventManager.Inst.lostNet, OnLostNet);
        Hear<ServerNodeDataModel?>(VornaSwaggerProtocal.GetGatewayModels, OnServerList);
        HearError(VornaSwaggerProtocal.GetGatewayModels, _ => DecideOnce());
        Hear<SmsWhiteListResultModel?>(VornaSwaggerProtocal.CheckSmsWhiteList, reply => m_mb.Node.SetActive(m_showBtn && reply is { isShow: true }));
        Hear<ForceUpdateModel?>(VornaSwaggerProtocal.CheckForceVersion, OnForcedVersion);
        Hear(StartOP.SHOWTIP, () => WindowMotion.Show(m_trouble, true));
        Hear(StartOP.SHOW_GUEST, ShowGuest);
        Hear(StartOP.HIDE_GUEST, () => m_guest.Node.SetActive(false));
        Hear(StartOP.SHOW_LOGIN_BTNS, ShowBtnDelay);
        Hear(StartOP.HIDE_LOGIN_BTNS, HideLoginOpts);
        Hear(StartOP.START_TIMEOUT, () => (startTimeOut, outTime) = (true, Clock.RealTime + ConnectTime));
        Hear(StartOP.STOP_TIMEOUT, () => startTimeOut = false);
        Hear(StartOP.RESET_TIMEOUT, () => outTimeRetryCount = 0);
        Hear(StartOP.PRIVACEUPDATE, RefreshPrivacy);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        (startTimeOut, sendMessageTime, outTime, outTimeRetryCount, m_showBtn) = (false, 0, 0, 0, false);
        GameData.IsGoldPassPop = false;
        PlazaHttpRequest.Inst.RequestCountryInfo();
        GameConfigs.Init();
        HideLoginOpts();
        m_loading.SetActive(false);
        Enter();
        ActivityLogic.Inst.RequestBackgroundImage();
        Every(0, RequestFeedbackInterval, PlazaHttpRequest.Inst.LoginFeedbackMsgHasNew);
        RoutineManager.WaitForUntil(static () => Intel.NetworkReachability != NetworkReachability.None, AskWhatIsNew, this);
    }

    protected override void OnStarted()
    {
        AdjustUtils.SendAppOpen();
        if (OSUtils.IsPrivacyOK())
            OSUtils.AfterAgreePrivacy();
    }

    protected override void RemoveEvents()
    {
        foreach (var moving in (Node[])[m_title, m_bg.Node, m_buttons])
            moving.KillTweens();
        CancelScheduled();
    }

    /// <summary>The table slides in from below, and the name rises from the middle to its place.</summary>
    void Enter()
    {
        m_buttons.Scale = Vector2.Zero;
        m_title.AnchoredPosition = titlePlace - new Vector2(0, TitleWay);
        m_title.MoveTo(titlePlace, TitleTime);
        m_bg.Node.AnchoredPosition = bgPlace - new Vector2(0, Node.Size.Y);
        m_bg.Node.MoveTo(bgPlace, SlideTime).With(Eases.OutQuad).Then(OnEntered);
    }

    static void AskWhatIsNew()
    {
        PlazaHttpRequest.Inst.GetClientConfig(0);
        AssetLoader.DownloadPatchManifest();
    }

    void OnEntered()
    {
        m_buttons.ScaleTo(1.1f, 0.2f).Then(() => m_buttons.ScaleTo(1, 0.1f));
        sendMessageTime = Clock.RealTime;
        LoginHttpRequest.Inst.HasServerModel = false;
        LoginHttpRequest.Inst.RequestGatewayUrl();
        WindowMotion.Show(m_tip, true);
        m_loading.SetActive(true);
        PrepareHall();
    }

    /// <summary>The hall is drawn while the server answers.</summary>
    void PrepareHall()
    {
        m_bg.DrawAhead(UIDataMgr.UIMain.path, SeasonPicture.Dress);
        m_bg.DrawAhead(UIDataMgr.UINavBar.path);
    }

    public void Display(Action? arg) => afterDeletion = arg;

    protected override void UpdateInfo()
    {
        m_tipText.Content = LocalizationManager.GetLocalizationToastData($"ids_toast_gameTip{Random.Shared.Next(1, 4)}");
        m_version.Content = GameDefine.buildVersion.Length > 0 ? $"{GameData.Inst.GetShowVersion()} ({GameDefine.buildVersion})" : GameData.Inst.GetShowVersion();
        RefreshPrivacy();
        m_loading.SetActive(false);
        m_trouble.SetActive(false);
        VornaSwaggerApi.CheckForceVersion(new ForceVersionParamModel { version = GameData.Inst.Version });
        GameData.Inst.RequestCheckSmsWhiteList();
        ReportStep(NewPlayerLoginStep.EnterLoginUI);
        CLogPost.Inst.PostLocalInfo();
    }

    static void OnForcedVersion(ForceUpdateModel? reply)
    {
        if (reply is { isForce: true })
            UIManager.Inst.ShowUIForms(UIDataMgr.UIForceUpdate);
    }

    static void ReportStep(NewPlayerLoginStep step) => PlazaHttpRequest.Inst.SendNewPlayerLoginStep(LoginStatisticType.loginReport, step);

    // What other parts of the client tell
}
