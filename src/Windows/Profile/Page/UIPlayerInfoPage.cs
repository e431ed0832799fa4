using System.Globalization;
using GameHall;
using Vorna;
using Vorna.Engine;
using VornaSwagger;

namespace Game.Hall.PlayerInfo;

/// <summary>The page of a player: the own one, from which everything on it can be changed, or somebody else's.</summary>
public sealed partial class UIPlayerInfoPage : FixedUIBase, IOpensWith<BasicPlayerInfoData?>
{
    const int MostLikesToday = 3, LikeLimit = 99;

    /// <summary>So long it waits to be seen until it is known what he looks like.</summary>
    const float Patience = 0.3f;

    /// <summary>It opens over the page on which the player was seen, and not in its place.</summary>
    [Bind] readonly bool isPopUp;

    [Bind] readonly ScrollView scrollRect = null!;
    [Bind] readonly PlayerCover cover = null!;
    [Bind] readonly PlayerAdornment adornment = null!;
    [Bind("Panel")] readonly StyleGroup styleGroup = null!;
    [Bind] readonly Node goLabelNode = null!;
    [Bind("goLabelNode/text")] readonly Text themeLabel = null!;
    [Bind] readonly FrameDiscountTip headPlace = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Button btnHead = null!;
    [Bind] readonly Node pencil = null!;
    [Bind] readonly PlayerName who = null!;
    [Bind] readonly Image imgCountry = null!;
    [Bind] readonly Image gender = null!;
    [Bind("gender/icon")] readonly Image genderIcon = null!;
    [Bind] readonly Image imgConstellation = null!;
    [Bind] readonly Text txtPlayerId = null!;
    [Bind] readonly Button btnUserIDCopy = null!;
    [Bind] readonly EmojiText.EmojiText txtSignature = null!;
    [Bind] readonly Button btnEditInfo = null!;
    [Bind] readonly Button btnLike = null!;
    [Bind] readonly Text txtLikeNum = null!;
    [Bind] readonly Node goNewLikeNode = null!;
    [Bind] readonly Text txtNewLike = null!;

    [Bind] readonly PlayerLevelInfoModule playerLevelInfoModule = null!;
    [Bind] readonly Node besideEachOther = null!;
    [Bind] readonly PlayerRelationInfoModule playerRelationInfoModule = null!;
    [Bind] readonly PlayerStayRoomInfoModule playerStayRoomInfoModule = null!;
    [Bind] readonly PlayerGameInfoModule playerGameInfoModule = null!;
    [Bind] readonly PlayerMedalInfoModule playerMedalInfoModule = null!;
    [Bind] readonly PlayerRoomInfoModule playerRoomInfoModule = null!;

    int _playerId;
    BasicPlayerInfoData _basicPlayerInfoData = new();
    Action? hidden;
    bool isAwaited, isPersonKnown;

    AlphaGroup Canvas => field ??= m_panel.GetOrAddComponent<AlphaGroup>();

    bool IsMe => _playerId == PlayerData.Inst.id;

    IPlayerInfo? Shown => IsMe ? PlayerData.Inst.m_playershowInfo : _basicPlayerInfoData.PlayerInfo;

    public override void SetBasicInfo()
    {
        if (isPopUp)
            CurrentUIType.Set(UIFormType.PopUp, UIFormShowMode.Normal, UIFormLucenyType.ImPenetrable);
        else
            base.SetBasicInfo();
    }

    // Over another page it comes and goes by itself

    void Await()
    {
        if (!isPopUp)
            return;
        m_panel.KillTweens();
        (Canvas.Alpha, isAwaited, isPersonKnown) = (0, true, PlayersCacheData.Inst.GetPlayer(_playerId, out _));
        After(Patience, Appear);
        AppearOnceKnown();
    }

    /// <summary>His medals would push down what stands below them.</summary>
    void AppearOnceKnown()
    {
        if (isPersonKnown && MedalLogic.Inst.LogicData.PlayerWearedDic.ContainsKey(_playerId))
            Appear();
    }

    void Appear()
    {
        if (isAwaited)
            WindowMotion.Fade(Canvas, 0, 1, WindowMotion.DimTime);
        isAwaited = false;
    }

    protected override void HideTween(Action? func)
    {
        if (!isPopUp || !Node.ActiveInHierarchy)
        {
            Disactive(func);
            return;
        }
        (hidden, isAwaited, Canvas.Interactable) = (func ?? (static () => { }), false, false);
        WindowMotion.Fade(Canvas, Canvas.Alpha, 0, WindowMotion.LeaveTime).Then(FinishHiding);
    }

    public override void FinishHiding()
    {
        if (hidden is not { } then)
            return;
        hidden = null;
        m_panel.KillTweens();
        Canvas.Interactable = true;
        Disactive(then);
    }

    protected override void InitComponent()
    {
        Bind(btnHead, OnClickHead);
        Bind(btnUserIDCopy, CopyId);
        Bind(btnLike, OnClickFavor);
        Bind(btnEditInfo, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIEditPlayerInfo));
        styleGroup.onDressed.Add(SyncThemeLabel);
        scrollRect.onMoved.Add(OnScrollValueChanged);
        BindMenus();
        BindActions();
    }

    protected override void RegisterEvents()
    {
        var events = EventManager.Inst;
        Hear(events.nameChanged, OnWords);
        Hear(events.SignatureChange, OnWords);
        Hear(events.genderChanged, OnNumber);
        Hear(events.ConstellationChange, OnSign);
        Hear(events.areaCodeChanged, OnCountry);
        Hear(events.expChanged, OnExperience);
        Hear(events.OrnamentsResponse, OnExperience);
        Hear(events.LikeInfoUpdate, OnLikes);
        Hear(events.LikedUpdate, ShowLikes);
        Hear(events.LikeOtherUpdate, OnLiked);
        Hear(events.UpdatePlayerInfo, OnPlayerResponse);
        Hear(events.OnResWearedList, (_, _) => AppearOnceKnown());
        Hear(events.OnFriend, OnFriends);
        Hear(events.AddFriendErroy, OnFriends);
        Hear(HallNet.Inst.OnReconnectEvent, ShowRelation);
        Hear(events.GetWinRate, ShowWinRate);
        Hear(events.myProfileChange, OnDressed);
        Hear(events.myProfileDirty, AskAgain);
        Hear(events.UpdateAccountVIPInfo, OnUpdateMyVipInfo);
        Hear(events.onNameEffectClose, OnNameEffectClose);
        Hear<AccountInfoNewModel?>(VornaSwaggerProtocal.AccountProfileInfo, _ => ShowPerson());
    }

    /// <summary>Whoever has seen his page has seen his new likes.</summary>
    protected override void BeforeHide()
    {
        if (IsMe)
            PlayerData.Inst.LikeData.SeeNewLikes();
    }

    /// <param name="arg">The player's id with what the opener knows of him; the own page needs neither.</param>
    public void Display(BasicPlayerInfoData? arg)
    {
        (_playerId, _basicPlayerInfoData) = (arg?.PlayerId ?? PlayerData.Inst.id, arg ?? new BasicPlayerInfoData());
        _markedOpenNameEffectEditor = false;
        Await();
        scrollRect.VerticalPosition = 1;
        CloseMenus();
        ShowAll();
        SyncThemeLabel();
        playerRoomInfoModule.Load(_playerId);
        playerStayRoomInfoModule.Load(_playerId);
    }

    protected override void Ask()
    {
        if (IsMe)
        {
            LoginHttpRequest.Inst.RequestProfileInfo();
            HallNet.Inst.SendLikesListReddotReq();
            HallNet.Inst.SendLikesListReddotClearReq();
            SkinLogic.Inst.RequestWearedSkin();
            StoreLogic.Inst.RequestRoyalInfo(false);
            playerLevelInfoModule.OnDisplay();
            ShowRound();
            headPlace.Show();
        }
        MedalLogic.Inst.GetWearedMedals(_playerId, autoRequest: true);
        HallNet.Inst.RequestLikeInfo(_playerId);
        HallNet.Inst.SendWinRateList(_playerId);
    }

    /// <summary>What is new on the page is news to those who know it. Whoever sees it for the first time learns where his picture is.</summary>
    static void ShowRound()
    {
        var lessons = TutorialController.Inst;
        if (lessons.IsTutorialFinish(TutorialEnum.OpenPhoto))
            lessons.StartTutorial(TutorialEnum.PlayerInfoVersionUpdate);
        else if (lessons.StartTutorial(TutorialEnum.OpenPhoto))
            lessons.FinishTutorialDirectly(TutorialEnum.PlayerInfoVersionUpdate);
    }

    protected override void RedisplayOnce()
    {
        ShowAll();
        MedalLogic.Inst.GetWearedMedals(_playerId, autoRequest: true, forceRequest: IsMe);
        if (!IsMe)
            HallNet.Inst.SendPlayerInfoRequest(_playerId);
        if (_markedOpenNameEffectEditor)
            OnClickNameEffect();
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();

    // Who it is

    void ShowAll()
    {
        ShowPerson();
        ShowLooks();
        ShowLikes();
        ShowRelation();
        ShowGames();
        playerMedalInfoModule.Load(_playerId, _basicPlayerInfoData.fromMedalRank);
    }

    /// <summary>His name has its colours too.</summary>
    void OnDressed()
    {
        ShowPerson();
        ShowLooks();
    }

    void ShowPerson()
    {
        var (own, player) = (PlayerData.Inst, Shown);
        head.ShowsLevel = !IsMe;
        // Each like counts; his own open a list.
        (btnHead.Interactable, btnLike.Repeats) = (IsMe, !IsMe);
        head.Show(player);
        if (player != null)
            who.Show(player, player.GetName() is { Length: > 0 } name ? SentiChecker.Inst.ReplaceChatSenti(name) : LocalizationManager.GetLocalizationData("player_gone"));
        // The flag stands right behind the name, before the signs.
        imgCountry.Node.Parent!.SiblingIndex = 1;
        AssetLoader.GetCountryPic((IsMe ? own.Country : own.GetCountryData(player?.GetCountry() ?? 0, 1))?.flagUrl, imgCountry);
        ShowGender(IsMe ? own.GenderValue : player?.GetSex() ?? 0);
        imgConstellation.Sprite = StarSigns.PictureOf(IsMe ? own.ConstellationType : player?.GetConstellation() ?? default);
        txtPlayerId.Content = $"ID {PrettyId}";
        var words = IsMe ? own.Signature : player?.GetSignature();
        txtSignature.Content = string.IsNullOrEmpty(words)
            ? LocalizationManager.GetLocalizationData(IsMe ? "edit_signature_empty" : "signature_empty")
            : SentiChecker.Inst.ReplaceChatSenti(words);
        playerLevelInfoModule.Load();
    }

    void ShowGender(int sex) => GenderSign.ShowOther(gender, genderIcon, sex);

    /// <summary>Cover, adornment and colours, as the player has chosen them.</summary>
    void ShowLooks()
    {
        cover.Show(Shown);
        adornment.Show(Shown);
        styleGroup.Show(Shown);
    }

    /// <summary>Some styles tell their name.</summary>
    void SyncThemeLabel()
    {
        goLabelNode.SetActive(styleGroup.Theme?.GetConfigBool("has_theme_label", 0) == true);
        themeLabel.Content = styleGroup.Theme?.GetConfigValue("label", LanguageManager.Inst.LangID - 1) ?? "";
    }

    void OnWords(string changed) => ShowPerson();

    void OnNumber(int changed) => ShowPerson();

    void OnSign(ConstellationType changed) => ShowPerson();

    void OnCountry(NationalityModel changed) => ShowPerson();

    void OnExperience(int changed, int level) => ShowPerson();

    /// <summary>Newer facts about the player have come.</summary>
    void OnPlayerResponse(PlayerShowInfo player)
    {
        if (player.Idx != _playerId || IsMe)
            return;
        var hasMoved = _basicPlayerInfoData.PlayerInfo is PlayerShowInfo known && known.placeId != player.placeId;
        _basicPlayerInfoData.PlayerInfo = player;
        ShowAll();
        isPersonKnown = true;
        AppearOnceKnown();
        if (hasMoved)
            playerStayRoomInfoModule.Load(_playerId);
    }

    void OnUpdateMyVipInfo()
    {
        if (!IsMe)
            return;
        ShowPerson();
        LoginHttpRequest.Inst.RequestProfileInfo();
    }

    /// <summary>Whoever pulls the page on at its end wants to see all gifts.</summary>
    void OnScrollValueChanged(System.Numerics.Vector2 place)
    {
        if (place.Y < -0.15f)
            playerRoomInfoModule.OnShowMoreGift();
    }

    void OnClickHead()
    {
        if (!IsMe)
            return;
        UIEditPlayerInfo.OnHeadDown();
    }

    /// <summary>The number that others see.</summary>
    long PrettyId => Shown?.GetPrettyId() is > 0 and var id ? id : _playerId;

    void CopyId()
    {
        Clipboard.Text = PrettyId.ToString(CultureInfo.InvariantCulture);
        UIManager.Inst.ToastByID("ids_toast_id_copy_success", ToastDelayType.ShortDelay);
    }

    // How he plays

    void ShowGames()
    {
        if (IsMe)
            playerGameInfoModule.LoadMe();
        else
            playerGameInfoModule.LoadOther(Shown);
    }

    void ShowWinRate(int playerId, List<GameWinRate> rates)
    {
        if (playerId == _playerId)
            ShowGames();
    }

    // Likes

    void ShowLikes()
    {
        var likes = PlayerData.Inst.LikeData;
        var known = likes.GetCache(_playerId);
        var isNew = IsMe && likes.NewLikes > 0;
        goNewLikeNode.SetActive(isNew);
        txtNewLike.Content = $"+{Math.Min(likes.NewLikes, LikeLimit)}";
        txtLikeNum.Content = !IsMe && known == null ? "" : (IsMe ? Math.Max(likes.TotalLikes, known?.likesCount ?? 0) : known?.likesCount ?? 0).ToString("N0", CultureInfo.InvariantCulture);
        btnLike.Interactable = IsMe || known is not { todayLikesCount: >= MostLikesToday };
    }

    void OnLikes(LikesInfoResponse likes)
    {
        if (likes.infoMenuIdx == _playerId)
            ShowLikes();
    }

    void OnLiked(LikesUpdateResponse answer)
    {
        HallNet.Inst.RequestLikeInfo(_playerId);
        btnLike.Node.Scale = new System.Numerics.Vector2(1.2f);
        btnLike.Node.ScaleTo(1, 0.4f).With(Eases.OutBack);
    }

    void OnClickFavor()
    {
        if (IsMe)
            UIManager.Inst.ShowUIForms(UIDataMgr.UILike);
        else
            HallNet.Inst.RequestLikeOther(_playerId);
    }
}
