using System.Globalization;
using GameHall;
using PelmarStore;
using Vorna;
using Vorna.Engine;
using VornaSwagger;

namespace Game.Hall.PlayerInfo;

/// <summary>The player's own card: all that he has and tells, and the ways to change it.</summary>
public sealed class UIBasicInfo : FixedUIBase
{
    const int LikeLimit = 99, On = 1;

    [Bind] readonly Button btnUI2VIP = null!;
    [Bind("btnUI2VIP/Text")] readonly Text lookText = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Button btnHead = null!;
    [Bind] readonly FrameDiscountTip headPlace = null!;
    [Bind] readonly PlayerName who = null!;
    [Bind] readonly Button btnName = null!;
    [Bind] readonly Button btn_vipName = null!;

    /// <summary>The look of VIPs is something new until the player has tapped it.</summary>
    [Bind("btnUI2VIP")] readonly UIItemNewState vipLookIsNew = null!;

    [Bind] readonly Button sex = null!;
    [Bind("sex/label")] readonly Text txtSex = null!;
    [Bind("sex/sign")] readonly Image sexSign = null!;
    [Bind("sex/icon")] readonly Image sexIcon = null!;
    [Bind] readonly Button constellation = null!;
    [Bind("constellation/label")] readonly Text txtConstellation = null!;
    [Bind("constellation/icon")] readonly Image imgConstellation = null!;
    [Bind] readonly Button nation = null!;
    [Bind("nation/label")] readonly Text txtNation = null!;
    [Bind("nation/icon")] readonly Image imgNation = null!;
    [Bind] readonly Button player_id = null!;
    [Bind] readonly Text txt_player_id = null!;
    [Bind] readonly Button signature = null!;
    [Bind] readonly EmojiText.EmojiText txt_signature = null!;
    [Bind] readonly Text txt_gold = null!;
    [Bind] readonly Text txt_diamond = null!;
    [Bind] readonly Button record = null!;
    [Bind] readonly Button node_like = null!;
    [Bind("node_like/Text")] readonly Text txt_num = null!;
    [Bind] readonly Node node_new = null!;
    [Bind] readonly Text txt_new_like = null!;
    [Bind] readonly PlayerLevelInfoModule playerLevelInfoModule = null!;
    [Bind] readonly PlayerGameInfoModule playerGameInfoModule = null!;
    [Bind] readonly PlayerMedalInfoModule playerMedalInfoModule = null!;
    [Bind] readonly PlayerRoomInfoModule playerRoomInfoModule = null!;

    UIInfoSet uiSet = null!;

    static PlayerData Own => PlayerData.Inst;

    protected override void InitComponent()
    {
        uiSet = new UIInfoSet(GetComponent<StyleGroup>()!);
        Bind(btnUI2VIP, OnChangeVIPUI);
        Bind(btnHead, UIEditPlayerInfo.OnHeadDown);
        Bind(btnName, UIEditPlayerInfo.OnNameDown);
        Bind(btn_vipName, OnChangeNameEffect);
        Bind(sex, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UISexEdit));
        Bind(constellation, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIConstellationEdit));
        Bind(nation, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UICountryEdit));
        Bind(player_id, UIEditPlayerInfo.CopyId);
        Bind(signature, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UISignatureEdit));
        Bind(record, static () =>
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRecordInfo);
            TrackEventManager.TagClick("user_basci_info", "consumption_record_click", "100340");
        });
        Bind(node_like, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UILike));
    }

    protected override void RegisterEvents()
    {
        var events = EventManager.Inst;
        Hear(events.nameChanged, OnWords);
        Hear(events.SignatureChange, OnWords);
        Hear(events.genderChanged, OnNumber);
        Hear(events.ConstellationChange, OnSign);
        Hear(events.areaCodeChanged, OnCountry);
        Hear(events.moneyChanged, SetMoney);
        Hear(events.expChanged, OnExperience);
        Hear(events.OrnamentsResponse, OnExperience);
        Hear(events.LikeInfoUpdate, OnLikes);
        Hear(events.LikedUpdate, SetLikeInfo);
        Hear(events.UpdateAccountVIPInfo, UpdateVipInfo);
        Hear(events.UpdateVipCard, Show);
        Hear<AccountInfoNewModel?>(VornaSwaggerProtocal.AccountProfileInfo, _ => Show());
    }

    protected override void Ask()
    {
        LoginHttpRequest.Inst.RequestProfileInfo();
        HallNet.Inst.SendLikesListReddotReq();
        HallNet.Inst.SendLikesListReddotClearReq();
        HallNet.Inst.RequestLikeInfo(Own.id);
        HallNet.Inst.SendWinRateList(Own.id);
        MedalLogic.Inst.GetWearedMedals(Own.id, autoRequest: true, forceRequest: true);
    }

    protected override void UpdateInfo()
    {
        playerLevelInfoModule.OnDisplay();
        playerRoomInfoModule.Load(Own.id);
        headPlace.Show();
        UpdateVipInfo();
    }

    /// <summary>Whoever has seen his card has seen his new likes.</summary>
    protected override void BeforeHide() => Own.LikeData.SeeNewLikes();

    protected override void RedisplayOnce() => Show();

    protected override void OnCloseBtnDown() => DestroyUIForm();

    void Show()
    {
        head.ShowMe();
        if (Own.m_playershowInfo is { } player)
            who.Show(player, SentiChecker.Inst.ReplaceChatSenti(Own.name));
        GenderSign.ShowOwn(sexSign, sexIcon, txtSex, Own.GenderValue);
        if (StarSigns.Find(Own.ConstellationType) is { } sign)
            txtConstellation.Key = sign.Name;
        imgConstellation.Sprite = StarSigns.PictureOf(Own.ConstellationType);
        txtNation.Content = Own.Country?.LocalizeName ?? "";
        AssetLoader.GetCountryPic(Own.Country?.flagUrl, imgNation);
        txt_player_id.Content = $"ID {Own.m_prettyID}";
        txt_signature.Content = Own.Signature.Length > 0 ? SentiChecker.Inst.ReplaceChatSenti(Own.Signature) : LocalizationManager.GetLocalizationData("edit_signature_empty");
        playerLevelInfoModule.Load();
        SetMoney(Own.gold, Own.diamond);
        SetLikeInfo();
        playerGameInfoModule.LoadMe();
        playerMedalInfoModule.Load(Own.id, false);
        UpdateVIPUI();
    }

    void OnWords(string changed) => Show();

    void OnNumber(int changed) => Show();

    void OnSign(ConstellationType changed) => Show();

    void OnCountry(NationalityModel changed) => Show();

    void OnExperience(int changed, int level) => Show();

    void SetMoney(long gold, long diamond)
    {
        txt_gold.Content = gold.ToString("N0", CultureInfo.InvariantCulture);
        txt_diamond.Content = diamond.ToString("N0", CultureInfo.InvariantCulture);
    }

    void OnLikes(LikesInfoResponse likes) => SetLikeInfo();

    void SetLikeInfo()
    {
        var likes = Own.LikeData;
        node_new.SetActive(likes.NewLikes > 0);
        txt_new_like.Content = $"+{Math.Min(likes.NewLikes, LikeLimit)}";
        txt_num.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("card_likes"), likes.TotalLikes);
    }

    // What a VIP can do

    /// <summary>The look of VIPs goes with the rights to it.</summary>
    void UpdateVipInfo()
    {
        if (Own.VipCard == On && !IsHighVip())
            ChangeVIPUI();
        Show();
    }

    void UpdateVIPUI()
    {
        vipLookIsNew.ShowPoint(VipPrivilegeType.ProfileCard);
        uiSet.ChangeUI(Own.IsVipShow());
        lookText.Key = Own.IsVipShow() ? "card_usual_look" : "card_vip_look";
    }

    static bool IsHighVip() => Own.CheckVip(VIPLevel.VIP3, VIPCompareType.GreaterOrEqual);

    static void OnBuyVIP() => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(VipType.Vip3));

    void OnChangeVIPUI()
    {
        vipLookIsNew.ClosePoint();
        var isOn = Own.IsVipShow();
        AskOnce(PPDefine.SHOW_PLAYER_INFO_TIP, isOn ? "to_normal_ui" : IsHighVip() ? "to_vip_ui" : Own.IsVip() ? "update_vip" : "get_vip", isOn || IsHighVip() ? ChangeVIPUI : OnBuyVIP);
    }

    void OnChangeNameEffect()
    {
        if (IsHighVip())
            AskOnce("VIPNickname", Own.nicknameStatus == On ? "vip_nickname_change2" : "vip_nickname_change1", ChangeNameEffect);
        else
            AskOnce("VIP3_NickName", "vip_subscribe_use", OnBuyVIP);
    }

    /// <summary>Until the player doesn't want to be asked any more.</summary>
    static void AskOnce(string question, string text, Action go)
    {
        if (PlayerPrefsUtil.GetBoolWithID(question, false, "_"))
            go();
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo
            {
                TextValue = text,
                DontAskValue = "gn_dont_show",
                FuncOK = go,
                FunckNotPromp = isTicked => PlayerPrefsUtil.SetBoolWithID(question, isTicked, "_"),
            });
    }

    void ChangeVIPUI() => HallNet.Inst.SetPlayerVipCard(Own.VipCard == On ? -1 : On, answer => Take(answer));

    void ChangeNameEffect()
    {
        var wasOn = Own.nicknameStatus == On;
        HallNet.Inst.SendPlayerNickState(wasOn ? -1 : On, answer =>
        {
            if (Take(answer))
                UIManager.Inst.MakeSpecifyToast(wasOn ? "nickname_off" : "nickname_on");
        });
    }

    bool Take(PlayerInfoSetResponse? answer)
    {
        if (answer == null || IsDestroyed)
            return false;
        if (answer.Result != OperateResult.Success)
        {
            UIManager.Inst.ToastSocketError((int)answer.Code, ToastDelayType.ShortDelay);
            return false;
        }
        (Own.VipCard, Own.nicknameStatus) = (answer.Player.playerShowInfo.visitingCard, answer.Player.playerShowInfo.nicknameStatus);
        Show();
        return true;
    }
}
