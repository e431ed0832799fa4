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
    const int LikeLimit = 99;
    const float TipTime = 3;

    [Bind("Close")] readonly Button close = null!;
    [Bind] readonly Image back = null!;
    [Bind] readonly Button btnUI2VIP = null!;
    [Bind("btnUI2VIP/Text")] readonly Text lookText = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Button btnHead = null!;
    [Bind] readonly Node goDiscountTip = null!;
    [Bind] readonly PlayerName who = null!;
    [Bind] readonly Button btnName = null!;
    [Bind] readonly Button btn_vipName = null!;
    [Bind] readonly Button sex = null!;
    [Bind("sex/label")] readonly Text txtSex = null!;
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

    static PlayerData Own => PlayerData.Inst;

    protected override void InitComponent()
    {
        Bind(close, OnCloseBtnDown);
        Bind(btnUI2VIP, ChangeVIPUI);
        Bind(btnHead, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIHead));
        Bind(btnName, UIEditPlayerInfo.OnNameDown);
        Bind(btn_vipName, ChangeNameEffect);
        Bind(sex, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UISexEdit));
        Bind(constellation, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIConstellationEdit));
        Bind(nation, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UICountryEdit));
        Bind(player_id, UIEditPlayerInfo.CopyId);
        Bind(signature, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UISignatureEdit));
        Bind(record, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIRecordInfo));
        Bind(node_like, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UILike));
    }

    protected override void RegisterEvents()
    {
        var events = EventManager.Inst;
        events.nameChanged += OnWords;
        events.SignatureChange += OnWords;
        events.genderChanged += OnNumber;
        events.ConstellationChange += OnSign;
        events.areaCodeChanged += OnCountry;
        events.moneyChanged += SetMoney;
        events.expChanged += OnExperience;
        events.OrnamentsResponse += OnExperience;
        events.LikeInfoUpdate += OnLikes;
        events.LikedUpdate += SetLikeInfo;
        events.UpdateAccountVIPInfo += Show;
        AddEvent<AccountInfoNewModel?>(VornaSwaggerProtocal.AccountProfileInfo, _ => Show());
    }

    protected override void RemoveEvents()
    {
        var events = EventManager.Inst;
        events.nameChanged -= OnWords;
        events.SignatureChange -= OnWords;
        events.genderChanged -= OnNumber;
        events.ConstellationChange -= OnSign;
        events.areaCodeChanged -= OnCountry;
        events.moneyChanged -= SetMoney;
        events.expChanged -= OnExperience;
        events.OrnamentsResponse -= OnExperience;
        events.LikeInfoUpdate -= OnLikes;
        events.LikedUpdate -= SetLikeInfo;
        events.UpdateAccountVIPInfo -= Show;
    }

    protected override void UpdateInfo()
    {
        LoginHttpRequest.Inst.RequestProfileInfo();
        HallNet.Inst.SendLikesListReddotReq();
        HallNet.Inst.RequestLikeInfo(Own.id);
        HallNet.Inst.SendWinRateList(Own.id);
        MedalLogic.Inst.GetWearedMedals(Own.id, autoRequest: true);
        playerLevelInfoModule.OnDisplay();
        playerRoomInfoModule.Load(Own.id);
        CheckShowDiscountTip();
        Show();
    }

    protected override void RedisplayOnce()
    {
        MedalLogic.Inst.GetWearedMedals(Own.id, autoRequest: true, forceRequest: true);
        Show();
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();

    void Show()
    {
        head.ShowMe();
        if (Own.m_playershowInfo is { } player)
            who.Show(player);
        txtSex.Key = Own.GenderValue switch
        {
            1 => "gender_male",
            2 => "gender_female",
            _ => "gender_unknown",
        };
        sexIcon.Sprite = Pictures.Load(Own.GenderValue switch
        {
            1 => "Textures/Icons/gender-male-bold",
            2 => "Textures/Icons/gender-female-bold",
            _ => "Textures/Icons/question-fill",
        });
        if (StarSigns.Find(Own.ConstellationType) is { } sign)
            txtConstellation.Key = sign.Name;
        imgConstellation.Sprite = StarSigns.PictureOf(Own.ConstellationType);
        txtNation.Content = Own.Country?.LocalizeName ?? "";
        AssetLoader.GetCountryPic(Own.Country?.flagUrl, imgNation);
        txt_player_id.Content = $"ID {Own.m_prettyID}";
        txt_signature.Content = Own.Signature.Length > 0 ? SentiChecker.Inst.ReplaceChatSenti(Own.Signature) : LocalizationManager.GetLocalizationData("edit_signature_empty");
        if (Own.GetLevelModel(Own.level) is { } level)
            playerLevelInfoModule.Load(Own.exp, level.maxExperience, Own.level);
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

    /// <summary>Tells of a cheaper frame once.</summary>
    void CheckShowDiscountTip()
    {
        var frame = GameData.Inst.GetFrameList()?.Find(static frame => frame.IsDisccount)?.FId ?? 0;
        var seen = new CurrentDiscountShowCache();
        goDiscountTip.SetActive(frame != 0 && frame != seen.Value);
        if (!goDiscountTip.ActiveSelf)
            return;
        seen.Value = frame;
        RoutineManager.WaitForSeconds(TipTime, () => goDiscountTip.SetActive(false), this);
    }

    // What a VIP can do

    void UpdateVIPUI()
    {
        var isVipLook = Own.IsVipShow();
        back.Fill = isVipLook ? "hero-plum" : "sky-room";
        lookText.Key = isVipLook ? "card_usual_look" : "card_vip_look";
    }

    static bool IsHighVip() => Own.CheckVip(VIPLevel.VIP3, VIPCompareType.GreaterOrEqual);

    static void OnBuyVIP() => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(VipType.Vip3));

    void ChangeVIPUI()
    {
        if (IsHighVip())
            HallNet.Inst.SetPlayerVipCard(Own.VipCard == 1 ? -1 : 1, Take);
        else
            OnBuyVIP();
    }

    void ChangeNameEffect()
    {
        if (IsHighVip())
            HallNet.Inst.SendPlayerNickState(Own.nicknameStatus == 1 ? -1 : 1, Take);
        else
            OnBuyVIP();
    }

    void Take(PlayerInfoSetResponse? answer)
    {
        if (answer == null || IsDestroyed)
            return;
        if (answer.Result != OperateResult.Success)
        {
            UIManager.Inst.ToastSocketError((int)answer.Code, ToastDelayType.ShortDelay);
            return;
        }
        (Own.VipCard, Own.nicknameStatus) = (answer.Player.playerShowInfo.visitingCard, answer.Player.playerShowInfo.nicknameStatus);
        Show();
    }
}
