using Vorna.Engine;
using VornaSwagger;
using Web;

namespace Vorna;

/// <summary>The settings page, and the way out of the account. A guest finds the ways to keep his account in that place.</summary>
public sealed class UISetting : PopupUIBase
{
    [Bind("Feedback/button")] readonly Button feedback = null!;
    [Bind("RateUs/button")] readonly Button rateUs = null!;
    [Bind("Share/button")] readonly Button share = null!;
    [Bind("Mail/button")] readonly Button mail = null!;
    [Bind] readonly Node mailTip = null!;
    [Bind("Sound")] readonly Button soundRow = null!;
    [Bind("Sound/switch")] readonly Toggle sound = null!;
    [Bind("Music")] readonly Button musicRow = null!;
    [Bind("Music/switch")] readonly Toggle music = null!;
    [Bind("ChooseLang")] readonly Button chooseLang = null!;
    [Bind("ChooseLang/value")] readonly Text language = null!;
    [Bind("Broadcast")] readonly Button broadcastRow = null!;
    [Bind("Broadcast/switch")] readonly Toggle broadcast = null!;
    [Bind("ShowActiveRoom")] readonly Button showRoomRow = null!;
    [Bind("ShowActiveRoom/switch")] readonly Toggle showActiveRoom = null!;
    [Bind("Link")] readonly Button link = null!;
    [Bind("NetworkTest")] readonly Button networkTest = null!;
    [Bind("NetworkTest/line")] readonly Node lineBeforeDeletion = null!;
    [Bind("DeletAccount")] readonly Button deletAccount = null!;
    [Bind("Mobile")] readonly Button mobile = null!;
    [Bind("FaceBook")] readonly Button faceBook = null!;
    [Bind("Huawei")] readonly Button huawei = null!;
    [Bind("LogOut")] readonly Button logOut = null!;
    [Bind("FollowUs")] readonly Button followUs = null!;
    [Bind("Terms")] readonly Button terms = null!;
    [Bind("Policy")] readonly Button policy = null!;
    [Bind("Ver")] readonly Button ver = null!;
    [Bind("VersionText")] readonly Text version = null!;

    bool isShowDeleteType, isTellingBroadcast, isTellingShowRoom, hasPresent, isTipDue;
    string pinCode = "";

    static bool ShowsRoom
    {
        get => PlayerPrefsUtil.GetBool(PPDefine.int_ShowAcitiveRoom, true);
        set => PlayerPrefsUtil.SetBool(PPDefine.int_ShowAcitiveRoom, value);
    }

    protected override void InitComponent()
    {
        version.Content = GameData.Inst.GetShowVersion();
        Bind(sound, static on => MusicManager.Inst.SoundSwitch = on);
        Bind(music, static on => MusicManager.Inst.MusicSwitch = on);
        Bind(broadcast, _ => TellBroadcast());
        Bind(showActiveRoom, _ => TellShowRoom());
        foreach (var (row, toggle) in ((Button, Toggle)[])[(soundRow, sound), (musicRow, music), (broadcastRow, broadcast), (showRoomRow, showActiveRoom)])
            Bind(row, () => toggle.IsOn = !toggle.IsOn);

        Lead(chooseLang, UIDataMgr.UILanguage);
        Lead(feedback, UIDataMgr.UIFaq);
        Lead(link, UIDataMgr.UILinkAcc);
        Lead(networkTest, UIDataMgr.UINetworkTest.With(false));
        Lead(terms, UIDataMgr.UIAgreement.With(AgreementType.Terms));
        Lead(policy, UIDataMgr.UIAgreement.With(AgreementType.Policy));
        Bind(rateUs, static () => OSUtils.GotoStore("no_rating_page"));
        Bind(share, OnShareDown);
        Bind(mail, OpenMail);
        Bind(deletAccount, PlazaHttpRequest.Inst.SendCheckAccountStoped);
        Bind(followUs, static () => OSUtils.OpenURL(GameData.Inst.FacebookConfig?.enterUrl ?? ""));
        Bind(ver, OnVerBtnDown);

        Bind(mobile, OnMobileDown);
        Bind(faceBook, static () => SignIn(LoginType.FACEBOOK, static () => FaceBookUtils.Inst.Login(["public_profile", "user_friends"])));
        Bind(huawei, static () => SignIn(LoginType.HUAWEI, HuaWeiAccountManager.Login));
        Bind(logOut, OnLogOutDown);
    }

    static void Lead(Button button, UIOpening window) => Bind(button, () => UIManager.Inst.ShowUIForms(window));

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.ShowDeletAccount, ShowDeletAccountPop);
        Hear(EventManager.Inst.OnAccountBind, OnAccountBind);
        Hear<GameHall.LoginResponse>(EventEnum.HallLoginSuccess, _ => ShowLogOut());
        Hear<AccountInfoNewModel?>(VornaSwaggerProtocal.AccountProfileInfo, _ => ShowBroadcast());
        Hear<AccountStopUseModel?>(VornaSwaggerProtocal.AccountStopUseInfo, DeleteAccountInfo);
        Hear<SmsWhiteListResultModel?>(VornaSwaggerProtocal.CheckSmsWhiteList, _ => ShowLogOut());
        Hear<RespGetPrivate?>(RoomApiProtocal.GetPrivate, CRPrivateSetting);
        Hear<List<GameMailModel>?>(VornaSwaggerProtocal.MailList, _ => TellOfPresent());
    }

    protected override void UpdateInfo()
    {
        Learn(sound, MusicManager.Inst.SoundSwitch);
        Learn(music, MusicManager.Inst.MusicSwitch);
        Learn(showActiveRoom, ShowsRoom);
        Learn(broadcast, PlayerData.Inst.InRoomBroadcast);
        language.Key = LanguageManager.Inst.LanguageStrLower;
        followUs.Node.SetActive(GameData.Inst.FacebookConfig is { settingIsShow: true });
        ShowLogOut();
        ShowDeletion(!PlayerData.Inst.IsTourist, isKnown: false);

        hasPresent = HasPresent;
        isTipDue = mailTip.ActiveSelf && !MailLogic.Inst.AreKnown;
        if (isTipDue)
            mailTip.SetActive(false);
    }

    protected override void Ask()
    {
        PlazaHttpRequest.Inst.RequestDeleteAccountInfo();
        ChatRoom.RoomLogic.RequestGetPrivate(PlayerData.Inst.id);
        GameData.Inst.RequestCheckSmsWhiteList();
        LoginHttpRequest.Inst.RequestProfileInfo();
        MailLogic.Inst.RequestMailList(true);
    }

    /// <summary>It doesn't slide as if somebody had tapped it.</summary>
    static void Learn(Toggle row, bool isOn)
    {
        row.SetWithoutEvent(isOn);
        row.Rest();
    }

    static void OpenMail()
    {
        if (MailLogic.Inst.Mails.Count < MailLogic.MaxMail)
            Open();
        else
            UIManager.Inst.ShowMsgBox(new MsgBoxInfo { MsgValueFrom = MsgValueFrom.Toast, TextValue = "mailfull", FuncOK = Open });

        static void Open() => UIManager.Inst.ShowUIForms(UIDataMgr.UIMail);
    }

    static bool HasPresent => MailLogic.Inst.LogicData.Value?.HasReward == true;

    /// <summary>One can come while the page is open, and the letters can be known only now.</summary>
    void TellOfPresent()
    {
        var isNew = HasPresent && !hasPresent || isTipDue;
        (hasPresent, isTipDue) = (HasPresent, false);
        if (!isNew)
            return;
        mailTip.SetActive(false);
        WindowMotion.Show(mailTip, true);
    }

    static void OnShareDown()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIShareTools, (ShareType.SettingShare, false));
        TrackEventManager.TagClick("share_pop", "setting_share_click", "100556");
    }

    // The account

    void ShowLogOut()
    {
        var isGuest = PlayerData.Inst.IsTourist;
        var isHuawei = GameData.Inst.m_downloadChaneId == DownloadChannel.HUAWEI;
        mobile.Node.SetActive(isGuest && GameData.Inst.CanLoginByMobile);
        huawei.Node.SetActive(isGuest && isHuawei && DeploymentSettings.Current.HasSignIn("huawei"));
        faceBook.Node.SetActive(isGuest && !isHuawei && DeploymentSettings.Current.HasSignIn("facebook"));
        logOut.Node.SetActive(!isGuest);
        link.Node.SetActive(GameData.Inst.CanLinkByMobile);
    }

    void OnAccountBind()
    {
        ShowLogOut();
        PlazaHttpRequest.Inst.RequestDeleteAccountInfo();
    }

    static void SignIn(LoginType type, Action way)
    {
        GameMain.m_inst.LoginType = type;
        way();
    }

    static void OnMobileDown() =>
        SignIn(LoginType.MOBILE, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UILogin, (true, null, LoginPanelType.Normal)));

    static void OnLogOutDown()
    {
        PlayerPrefs.SetInt(PPDefine.int_guestLogin, 1);
        LoginHttpRequest.Inst.LoginOut();
    }

    void DeleteAccountInfo(AccountStopUseModel? info)
    {
        (isShowDeleteType, pinCode) = (info?.isShow ?? false, info?.pinCode ?? "");
        ShowDeletion(isShowDeleteType && !PlayerData.Inst.IsTourist, isKnown: true);
    }

    /// <summary>Its place is kept until it is known, so that the page doesn't grow before the player's eyes.</summary>
    void ShowDeletion(bool isOffered, bool isKnown)
    {
        foreach (var part in (Node[])[deletAccount.Node, lineBeforeDeletion])
        {
            part.SetActive(isOffered);
            var group = part.GetOrAddComponent<AlphaGroup>();
            group.Interactable = isKnown;
            if (!isKnown)
                group.Alpha = 0;
            else if (group.Alpha < 1)
                WindowMotion.Fade(group, group.Alpha, 1, WindowMotion.DimTime);
        }
    }

    void ShowDeletAccountPop()
    {
        if (isShowDeleteType)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIDeletAccPanel, pinCode);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIDeletAccountAgree);
        DestroyUIForm();
    }

    // What others see and send

    /// <summary>What was asked before his tap doesn't take it back.</summary>
    void ShowBroadcast()
    {
        if (!isTellingBroadcast)
            Learn(broadcast, PlayerData.Inst.InRoomBroadcast);
    }

    /// <summary>One after the other, so that the last tap counts; a switch that could not be told goes back.</summary>
    void TellBroadcast()
    {
        var player = PlayerData.Inst;
        var isOn = broadcast.IsOn;
        if (isTellingBroadcast || isOn == player.InRoomBroadcast)
            return;
        isTellingBroadcast = true;
        VornaSwaggerApi.ProfileEdit(new AccountProfileUpdateModel
        {
            name = player.name,
            avatar = player.avatarUrl,
            nationalityId = player.nationalId,
            gender = player.GenderValue,
            broadcastStatus = isOn ? 2 : 1,
        }).Then(_ =>
        {
            isTellingBroadcast = false;
            player.InRoomBroadcast = isOn;
            if (!IsDestroyed && Node.ActiveInHierarchy)
                UIManager.Inst.MakeSpecifyToast(isOn ? "broadcast_on" : "broadcast_off");
            TellBroadcast();
        }).Catch(_ =>
        {
            isTellingBroadcast = false;
            broadcast.Alive()?.SetWithoutEvent(player.InRoomBroadcast);
        });
    }

    /// <summary>The page of a friend asks the same about him, and may have closed before its answer.</summary>
    void CRPrivateSetting(RespGetPrivate? reply)
    {
        if (isTellingShowRoom || reply != null && reply.UserId != PlayerData.Inst.id)
            return;
        var isOn = reply is { Private: UserRoomPrivate.On };
        Learn(showActiveRoom, isOn);
        ShowsRoom = isOn;
    }

    void TellShowRoom()
    {
        var isOn = showActiveRoom.IsOn;
        if (isTellingShowRoom || isOn == ShowsRoom)
            return;
        isTellingShowRoom = true;
        ChatRoom.RoomLogic.RequestSetPrivate(isOn).Then(reply =>
        {
            isTellingShowRoom = false;
            if (isOn != reply is { Private: UserRoomPrivate.On })
            {
                showActiveRoom.Alive()?.SetWithoutEvent(!isOn);
                UIManager.Inst.MakeSpecifyToast("ids_toast_show_acitiveroom_error");
                return;
            }
            ShowsRoom = isOn;
            UIManager.Inst.MakeSpecifyToast(isOn ? "ids_toast_show_acitiveroom_on" : "ids_toast_show_acitiveroom_off");
            TellShowRoom();
        }).Catch(_ =>
        {
            isTellingShowRoom = false;
            showActiveRoom.Alive()?.SetWithoutEvent(ShowsRoom);
        });
    }

    // The version

    void OnVerBtnDown()
    {
        if (HallManager.m_inst.ServerVersion.Length == 0)
            return;
        HallManager.m_inst.RecordNoticeVersion();
        OSUtils.GotoStore();
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();
}
