using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using GameHall;
using VornaSwagger;

namespace Vorna;

/// <summary>The logged-in player: identity, profile, money, progress and ranks. It is filled by the login replies, and refreshed by the hall.</summary>
public sealed partial class PlayerData : SingletonTemplate<PlayerData>
{
    readonly Lock moneyGate = new();

    // Identity and login

    public int id { get; set; }

    public string IDStr => id.ToString(CultureInfo.InvariantCulture);

    public string token { get; set; } = "";

    /// <summary>The token before the login of a stopped account.</summary>
    public string lasttoken { get; set; } = "";

    /// <summary>Lets the chat-room socket in.</summary>
    public string roomToken { get; set; } = "";

    /// <summary>The hall has let the player in during this run.</summary>
    public bool IsLogined { get; set; }

    public int LoginType
    {
        get;
        set
        {
            field = value;
            PlayerPrefs.SetInt(PPDefine.UserLoginType, value);
        }
    }

    public int registerType { get; private set; }
    public long registerTime { get; private set; }
    public GameDay registerDate { get; private set; }

    /// <summary>The first run of the app on this device.</summary>
    public bool IsFirstPlay { get; private set; }

    public AccountStatusType AccountStatus { get; set; }
    public int arrearageGold { get; set; }
    public int arrearageDiamond { get; set; }
    public bool IsBlackDevice { get; set; }
    public string AppleToken { get; set; } = "";
    public string AppleUserID { get; set; } = "";
    public string AppleUserName { get; set; } = "";
    int m_tempID = -1;

    // Profile

    /// <summary>The own profile as others see it; missing before the first hall login.</summary>
    public PlayerShowInfo? m_playershowInfo { get; private set; }

    public string name { get; set; } = "";
    public long EditNameCd { get; private set; }
    public long NextEditNameTime { get; set; }
    public string avatarUrl { get; private set; } = "";
    public Head head { get; private set; } = new();

    /// <summary>The worn avatar frame, −1 for none.</summary>
    public int faceId { get; set; } = -1;

    public int placeId { get; private set; }
    public int fType { get; private set; }
    public int nationalId { get; private set; }
    public string nationalName { get; private set; } = "";
    public string nationalIconUrl { get; private set; } = "";

    public int GenderValue
    {
        get;
        set
        {
            field = value;
            EventManager.Inst.genderChanged.Invoke(value);
        }
    }

    ConstellationType constellationType;

    public ConstellationType ConstellationType
    {
        get => constellationType;
        set
        {
            if (constellationType == value)
                return;
            constellationType = value;
            EventManager.Inst.ConstellationChange.Invoke(value);
        }
    }

    string signature = "";

    public string Signature
    {
        get => signature;
        set
        {
            if (signature == value)
                return;
            signature = value;
            EventManager.Inst.SignatureChange.Invoke(value);
        }
    }

    /// <summary>The short id that others see.</summary>
    public long m_prettyID { get; private set; }

    public string m_inviteCodeID { get; set; } = "";
    public int nicknameStatus { get; set; }
    public int VipCard { get; set; }
    public bool isGoogleCommented { get; set; }
    public bool InRoomBroadcast { get; set; } = true;
    public string AccuntBindMail { get; set; } = "";
    public MobileInfo? NewAccuntBindMobile { get; set; }
    public List<int> RelateInfoList { get; } = [];
    public NewAccountSkinChestModel? newAccountSkinChestModel { get; set; }

    // Progress

    public bool IapRecharged { get; set; }
    public int level { get; private set; }
    public int exp { get; private set; }
    public int vipExp { get; private set; }
    public long winMoney { get; private set; }
    public int LastWinMoney { get; set; }

    /// <summary>End of the double experience, in server seconds.</summary>
    public long DoubleExpTimeStamp { get; set; }

    public Wins ludoWins { get; private set; } = new(0, 0);
    public Wins domineWins { get; private set; } = new(0, 0);
    public Wins bingoWins { get; private set; } = new(0, 0);
    public BattleCache BattleEveryDay { get; } = new();
    public List<AccountBingoPropInfo> BingoProps { get; set; } = [];

    /// <summary>End of the trial of VIP rooms, in server milliseconds.</summary>
    public double viproomCoupon_ExpireTimeSpan { get; set; }

    // Leagues and ranks

    public int seId { get; private set; }
    public int segSeasonId { get; private set; }
    public int segSeasonNo { get; private set; }
    public long segGroupId { get; private set; }
    public int segStar { get; private set; }
    public int leagueRank { get; set; }
    public int m_segSeasonState { get; private set; }
    public long newwinMoney { get; private set; }
    public long globalWinMoney { get; set; }
    public int m_globalRank { get; set; }
    public int m_globalState { get; private set; }
    public long m_propWinMoney { get; set; }
    public int m_myPropRank { get; set; }
    public int m_propSeasonState { get; private set; }
    public int m_leagueStarRank { get; set; }
    public int m_friendRank { get; set; }
    public int m_supernovaRank { get; set; }
    public int m_activityRank { get; set; }
    public long m_activityWinMoney { get; set; }

    // Others

    public LikeData LikeData { get; } = new();
    public List<Web.GiftExhibitionSnap> m_giftExhibitionSnapList { get; private set; } = [];
    public List<NationalityModel> countryDatas { get; set; } = [];

    /// <summary>The countries that the picker shows first, as JSON.</summary>
    public string countryInfo { get; set; } = "";

    /// <summary>How far the chat rooms trust the player.</summary>
    public int CreditScore { get; set; } = 100;

    public int CheckYellowInterval { get; set; } = 10;

    protected override void Init()
    {
        IsFirstPlay = !PlayerPrefsUtil.GetBool(PPDefine.APP_OPENED, false);
        PlayerPrefsUtil.SetBool(PPDefine.APP_OPENED, true);
    }

    // The account service's login reply

    /// <summary>Takes over the reply and stores it, so that the next start logs in by itself.</summary>
    public void ParseData(string text)
    {
        if (Utils.ToJsonData(text) is not JsonObject { } reply || reply["data"] is not JsonObject data)
            return;
        try
        {
            if (data["id"] != null)
                SetPlayerID(data["id"].ToInt32());
            if (data["token"] != null)
                token = data["token"]!.ToString();
            avatarUrl = data[data.ContainsKey("avatarUrl") ? "avatarUrl" : "avatar"]?.ToString() ?? avatarUrl;
            if (data["nationalId"] != null)
                nationalId = data["nationalId"].ToInt32();
            nationalName = data["nationalName"]?.ToString() ?? nationalName;
            nationalIconUrl = data["nationalIcon"]?.ToString() ?? nationalIconUrl;
            if (data["registerType"] != null)
                registerType = data["registerType"].ToInt32();
            GameData.IsFacebookLogin = registerType == (int)Vorna.LoginType.FACEBOOK;
            if (data["loginType"] != null)
                LoginType = data["loginType"].ToInt32();
            SaveUserInfo(text);
        }
        catch (Exception x)
        {
            UIDataMgr.UIStart.Tell(StartOP.SHOWTIP);
            UIDataMgr.UIStart.Tell(StartOP.SHOW_LOGIN_BTNS);
            Debuger.LogException(new InvalidOperationException("ParseData Error", x));
            CLogPost.Inst.PostLog(HttpLogLevel.Error, $"login parse data error :{Secrets.Mask(text)}", LogTag.HttpError);
        }
    }

    public static bool HasLoginInfo => GetUserInfo().Length > 0;

    /// <summary>The stored login reply, empty when there is none.</summary>
    public static string GetUserInfo() => StoredLogin.Read();

    public static void SaveUserInfo(string text) => StoredLogin.Write(text);

    public void UpdateToken(string value) => token = value;

    public void SetPlayerToken(string value)
    {
        token = value;
        ChangeStored("token", value);
    }

    public static void UpdatePlayerLoginType(int loginType) => ChangeStored("loginType", loginType);

    static void ChangeStored(string member, JsonNode value)
    {
        if (Utils.ToJsonData(GetUserInfo()) is not JsonObject reply || reply["data"] is not JsonObject data)
            return;
        data[member] = value;
        SaveUserInfo(reply.ToJsonString());
    }

    public void SetPlayerID(int value)
    {
        id = value;
        OSUtils.UpdateTidefinUserId(value);
    }

    /// <summary>Whoever asked for something has left, and somebody else plays now.</summary>
    public bool HasFollowed(int player) => player != 0 && id != 0 && player != id;

    // The hall's login reply

    public void ParseLoginRes(LoginResponse reply)
    {
        if (reply.Info is not { playerShowInfo: { } shown } info)
        {
            Debuger.LogError("LoginResponse Info is null");
            return;
        }
        try
        {
            TakeFromHall(info.Money, info.Gold);
            Take(shown);
            vipExp = info.Vipexp;
            SetExp(info.Exp, shown.Level);
            SkinScribeVIPModel.Inst.vipInfo.vipId.Value = shown.vipLevel2;
            SkinScribeVIPModel.Inst.vipInfo.expireTimeSpan.Value = reply.subscribeExpireTime;
            registerTime = info.registerTime;
            registerDate = GameDay.OfSeconds(registerTime / 1000);
            IapRecharged = info.isRecharged;
            if (shown.Idx != m_tempID)
            {
                GameData.IsGoldPassPop = false;
                DoubleExpTimeStamp = 0;
                m_tempID = shown.Idx;
            }
            GameData.Inst.RegisterMethod();
            TakeWins(shown);
        }
        catch (Exception x)
        {
            Debuger.LogException(new InvalidOperationException("parse data error", x));
            CLogPost.Inst.PostLog(HttpLogLevel.Error, $"parse data error :{Secrets.Mask(JsonSerializer.Serialize(reply))}", LogTag.HallClientError);
        }
    }

    /// <summary>
    /// Takes over how the server shows him to everybody: after a login, and whenever he has changed something about himself. What his own card, his page and his lines in
    /// rankings show comes from here alone.
    /// </summary>
    public void Take(PlayerShowInfo shown)
    {
        var isOther = shown.Idx != m_playershowInfo?.Idx;
        // These are told with his progress.
        if (!isOther)
            (shown.segData, shown.winMoney) = (m_playershowInfo!.segData, m_playershowInfo.winMoney);
        m_playershowInfo = shown;
        SetPlayerID(shown.Idx);
        m_prettyID = shown.prettyId;
        faceId = shown.faceId == 0 ? -1 : shown.faceId;
        placeId = shown.placeId;
        fType = shown.Ftype;
        nicknameStatus = shown.nicknameStatus;
        isGoogleCommented = shown.googleCommented;
        winMoney = shown.winMoney;
        GenderValue = shown.Sex;
        Signature = shown.Signature;
        ConstellationType = shown.constellationType;
        if (name != shown.nikeName)
        {
            name = shown.nikeName ?? "";
            EventManager.Inst.nameChanged.Invoke(name);
        }
        if (VipCard != shown.visitingCard)
        {
            VipCard = shown.visitingCard;
            EventManager.Inst.UpdateVipCard.Invoke();
        }
        TakeHead(shown, isOther);
        TakeCountry(shown.Country, isOther);
    }

    void TakeHead(PlayerShowInfo shown, bool isOther)
    {
        if (!isOther && avatarUrl == shown.faceUrl)
            return;
        var gif = shown.GifAtlasInfo;
        InitHead(shown.faceUrl ?? "", gif.AtlasUrl ?? "", gif.FrameCount, gif.FrameRate, gif.IsShow);
        EventManager.Inst.headChanged.Invoke(head);
    }

    void TakeCountry(int number, bool isOther)
    {
        if (!isOther && nationalId == number && Country?.id == number || GetCountryData(number, 1) is not { } country)
            return;
        Country = country;
        EventManager.Inst.countryChange.Invoke(country);
    }

    void TakeWins(PlayerShowInfo shown)
    {
        ludoWins = domineWins = bingoWins = new Wins(0, 0);
        foreach (var game in shown.winRates)
        {
            if (game.gameId == (int)GameID.LUDO)
                SetLudoWins(game.winNum, game.totalNum);
            else if (game.gameId == (int)GameID.BINGO)
                SetBINGOWins(game.winNum, game.totalNum);
        }
    }

    // Later refreshes

    /// <summary>His money, progress and places in the rankings, which the hall tells after each change.</summary>
    public void Take(FlushCurrencyResponse news)
    {
        m_playershowInfo?.vipLevel2 = news.vipLevel2;
        if (news.Level > 3 && news.needJoin)
            HallNet.Inst.RequestSegJoin();
        if (level >= news.Level)
        {
            if (exp != news.Exp)
                SetExp(news.Exp, level);
        }
        else if (SceneLoader.Inst.IsInCurrentScene(SceneStateType.MAIN) || SceneLoader.Inst.IsInCurrentScene(SceneStateType.LOGIN))
        {
            // In a game the new level waits for the next refresh in the hall.
            UIManager.Inst.WaitShowUpdate(news.Level);
            SetExp(news.Exp, news.Level);
        }
        vipExp = news.vipExp;
        TakeFromHall(news.Money, news.Gold);
        newwinMoney = news.winMoneyNew;
        globalWinMoney = news.globalWinMoney;
        if (m_playershowInfo is { } shown)
        {
            shown.Level = news.Level;
            shown.winMoney = news.globalWinMoney;
            if (shown.segData is { } league)
            {
                league.segId = news.segId;
                league.Star = news.Star;
            }
        }
        seId = news.segId;
        segStar = news.Star;
        segGroupId = news.segGroupId;
        segSeasonId = news.segSeasonId;
        segSeasonNo = news.segSeasonNo;
        leagueRank = news.myRank;
        m_segSeasonState = news.segSeasonState;
        m_globalRank = news.myGlobalRank;
        m_globalState = news.globalSeasonState;
        m_myPropRank = news.myPropRank;
        m_propWinMoney = news.propWinMoney;
        m_propSeasonState = news.propSeasonState;
        VipCard = news.visitingCard;
        isGoogleCommented = news.googleCommented;
        nicknameStatus = news.nicknameStatus;
        CheckFaceIdValid();
        EventManager.Inst.onFlushChanged.Invoke();
    }

    /// <summary>He plays in another league now, or has more stars.</summary>
    public void SetLeague(int league, int stars)
    {
        (seId, segStar) = (league, stars);
        if (m_playershowInfo is { } shown)
            shown.segData = new SegData { segId = league, Star = stars };
        EventManager.Inst.onFlushChanged.Invoke();
    }

    /// <summary>An avatar frame that the player no longer has comes off. It can be his for longer than is known here, so the hall's list decides.</summary>
    public void CheckFaceIdValid()
    {
        if (faceId > 0 && !GameData.Inst.IsFrameActive(faceId, true))
            SkinLogic.Inst.AskAfterEnd(GameData.Inst.OwnedFrames.Value?.GetValueOrDefault(faceId) ?? new OrnamentsFace { Id = faceId });
    }

    /// <summary>A reply without a profile says only when names may change.</summary>
    public void UpdateProfile(AccountInfoNewModel profile)
    {
        EditNameCd = (long)(profile.updateConfig?.updateNameCD ?? 0) * 3_600_000;
        NextEditNameTime = profile.result?.nameUpdateTime ?? 0;
        if (profile.result is not { } result)
            return;
        var gif = result.GifAtlasInfo;
        InitHead(result.avatar ?? "", gif?.AtlasUrl ?? "", gif?.FrameCount ?? 1, gif?.FrameRate ?? 10, gif?.IsShow ?? false);
        name = result.name ?? "";
    }

    public void InitHead(string headUrl, string atlasUrl, int frameCount, int frameRate, bool isShowGif)
    {
        avatarUrl = headUrl;
        head = GameData.Inst.GetHeadInfo(headUrl) ?? new Head();
        head.serverUrl = headUrl;
        head.atlasUrl = atlasUrl;
        head.frameCount = frameCount;
        head.frameRate = frameRate;
        head.IsShowGif = isShowGif;
        if (m_playershowInfo is { } shown)
            ShowHead(shown, head);
    }

    static void ShowHead(PlayerShowInfo shown, Head head)
    {
        shown.faceUrl = head.serverUrl;
        if (head.IsShowGif && head.atlasUrl.Length > 0)
        {
            shown.gifAtlasInfoCache = new GifAtlasInfo { AtlasUrl = head.atlasUrl, FrameCount = head.frameCount, FrameRate = head.frameRate, IsShow = true };
            return;
        }
        shown.dynamicHeaderUrl = "";
        shown.gifAtlasInfoCache?.IsShow = false;
    }

    public void SetExp(int exp, int level)
    {
        this.exp = exp;
        this.level = level;
        if (m_playershowInfo is { } shown)
            shown.Level = level;
        PlayerPrefs.SetInt(PPDefine.UserLevelCache, level);
        EventManager.Inst.expChanged.Invoke(exp, level);
    }

    public void SetLudoWins(int win, int count)
    {
        ludoWins = new Wins(win, count);
        EventManager.Inst.ludoWinsChanged.Invoke(ludoWins);
    }

    public void SetBINGOWins(int win, int count)
    {
        bingoWins = new Wins(win, count);
        EventManager.Inst.bingoWinsChanged.Invoke(bingoWins);
    }

    public void SetGiftExhibitionSnaps(List<Web.GiftExhibitionSnap> list)
    {
        m_giftExhibitionSnapList = list;
        EventManager.Inst.selfGiftExhibitionSnapChanged.Invoke(list);
    }

    // Likes

    public void UpdateLikeInfo(LikesInfoResponse reply) => LikeData.UpdateLikeInfoCache(reply);

    public void UpdateLikeInfoList(TodayLikesCountResponse reply) => LikeData.UpdateLikeInfoCache(reply);

    public void UpdateLikeOther(LikesUpdateResponse reply) => LikeData.UpdateLikeOther(reply.likedAccountId);

    public void UpdateLikeList(LikesListResponse reply) => LikeData.UpdateLikeList(reply);

    public void UpdateLiked(LikesListReddotResponseNew reply) => LikeData.UpdateLiked(reply);

    /// <summary>The logout: nothing that belongs to the account may greet the next one.</summary>
    public void RevertPlayerInfos()
    {
        id = 0;
        token = "";
        level = 0;
        lock (moneyGate)
        {
            gold = 0;
            diamond = 0;
        }
        ludoWins = domineWins = new Wins(0, 0);
        seId = segStar = 0;
        AccuntBindMail = "";
        NewAccuntBindMobile = null;
        RelateInfoList.Clear();
        (HallData.Inst.m_phoneNumber, HallData.Inst.m_phonePass) = ("", "");
        LoginHttpRequest.Inst.ForgetCodes();
        HallManager.m_inst?.ForgetDeletion();
    }
}
