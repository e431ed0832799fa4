using VornaSwagger;

namespace Vorna;

// What others ask about the player.
public sealed partial class PlayerData
{
    const int TipOfNextNumber = 10;
    const int DefaultCountry = 81;

    readonly Dictionary<int, LevelModel> levelItems = [];

    // Countries

    public List<NationalityModel> countryDatas { get; set; } = [];

    /// <summary>The countries that the picker shows first, as JSON.</summary>
    public string countryInfo { get; set; } = "";

    /// <summary>The own country; missing while no list is known.</summary>
    public NationalityModel? Country
    {
        get => GetCountryData(PPDefine.GetUserCountryID(), 1);
        set
        {
            if (value == null)
                return;
            nationalId = value.id;
            PPDefine.SetUserCountryID(value.id);
            EventManager.Inst.areaCodeChanged.Invoke(value);
        }
    }

    public NationalityModel? GetCountryData(int id, int defaultId) =>
        countryDatas.Find(country => country.id == id) ?? countryDatas.Find(country => country.id == defaultId) ?? countryDatas.FirstOrDefault();

    public NationalityModel? GetCountryByDeviceInfo() => CountryOfDevice ?? GetCountryData(DefaultCountry, DefaultCountry);

    /// <summary>Missing when the device does not say where it is.</summary>
    public NationalityModel? CountryOfDevice => countryDatas.Find(country => country.shortName == OSUtils.GetCountryCode());

    // VIP

    public VIPLevel GetUserVipLevel() => (VIPLevel)(m_playershowInfo?.GetSelfVipLevel() ?? 0);

    public bool CheckVip(VIPLevel checkVipLevel, VIPCompareType type) => type switch
    {
        VIPCompareType.Equal => GetUserVipLevel() == checkVipLevel,
        VIPCompareType.Greater => GetUserVipLevel() > checkVipLevel,
        VIPCompareType.GreaterOrEqual => GetUserVipLevel() >= checkVipLevel,
        VIPCompareType.Less => GetUserVipLevel() < checkVipLevel,
        VIPCompareType.LessOrEqual => GetUserVipLevel() <= checkVipLevel,
        _ => false,
    };

    public bool IsVip() => CheckVip(VIPLevel.VIP1, VIPCompareType.GreaterOrEqual);

    public bool IsVipShow() => VipCard == 1 && GetUserVipLevel() > VIPLevel.VIP2;

    public VIPLevel maxVIP => VIPLevel.VIP3;

    public bool IsRoyal() => GetRoyalLevel() > 0;

    public int GetRoyalLevel() => StoreLogic.Inst.RoyalInfo?.level ?? 0;

    /// <summary>VIPs from level 2 host tables, and whoever has a guest ticket. As long as the hall hasn't told of his ticket, it is asked whether he may.</summary>
    public bool MayHost => CheckVip(VIPLevel.VIP2, VIPCompareType.GreaterOrEqual) || viproomCoupon_ExpireTimeSpan == 0 || !GetViproomCouponIsExpired();

    public bool GetViproomCouponIsExpired() => viproomCoupon_ExpireTimeSpan - TimeHelper.ServerSeconds * 1000.0 < 0;

    public double GetViproomCouponLeftTime() => viproomCoupon_ExpireTimeSpan / 1000 - TimeHelper.ServerSeconds;

    // Boosts

    public bool IsDoubleExpValid => TimeHelper.ServerSeconds < DoubleExpTimeStamp;

    public long DoubleExpTimeSpan() => DoubleExpTimeStamp - TimeHelper.ServerSeconds;

    public long BingoTipLeftTime() =>
        BingoProps.Find(prop => prop.propType == TipOfNextNumber) is { } tip ? tip.propExpiresTime - TimeHelper.ServerSeconds : 0;

    public int GetBingoPropLeftCount(int id) => BingoProps.Find(prop => prop.propId == id)?.propQty ?? 0;

    public double LastPropTime() => Math.Max(0f, Math.Max(DoubleExpTimeSpan(), (float)BingoTipLeftTime()));

    // Levels

    public void RequestLevelList() => VornaSwaggerApi.GetLevelList().Then(list => ParseLevelList(list ?? []));

    public void ParseLevelList(List<LevelModel> list)
    {
        levelItems.Clear();
        foreach (var row in list)
            levelItems[row.id] = row;
    }

    /// <summary>The same from a text in the form of the reply.</summary>
    public void ParseLevelList(string text) =>
        VornaSwaggerClient.ApiRes<List<LevelModel>?>(text, HttpBody.SundryInfo + HttpFix.GetLevelList, list => ParseLevelList(list ?? []), null);

    public LevelModel? GetLevelModel(int level)
    {
        if (levelItems.Count == 0 && AssetLoader.LoadText(ResourcesFile.LevelList) is { } packaged)
            ParseLevelList(packaged);
        return levelItems.GetValueOrDefault(level);
    }

    // Account

    public bool IsTourist => !PlayerPrefsUtil.GetBool(PPDefine.UserLoginType, false);

    /// <summary>At the board or at bingo.</summary>
    public bool HasPlayed => ludoWins.count > 0 || bingoWins.count > 0;

    /// <summary>The player has played or chatted before, so the hall may show its offers.</summary>
    public bool BattleFlag => HasPlayed || HasDone(PPDefine.PLAY_GAME_FLAG) || HasDone(PPDefine.PLAY_BINGO_GAME_FLAG) || HasDone(PPDefine.PLAY_CHAT_FLAG);

    static bool HasDone(string flag) => PlayerPrefsUtil.GetBoolWithID(flag, false, "_");

    public bool IsNewGuy() => m_playershowInfo?.winRates.FirstOrDefault() is not { winNum: >= 1 };

    public bool IsOldPlayer() => m_playershowInfo?.winRates.FirstOrDefault() is { totalNum: > 0 };

    /// <summary>How often it has become 05:00 UTC, when the game's day begins, since the registration.</summary>
    public int RegisterDays => TimeHelper.Today - registerDate;

    public int GetFriendsCount() => m_playershowInfo != null ? GameData.Inst.m_friendMAxLimit : GameDefine.noVipFriendLimit;

    // After each hall login

    /// <summary>An install link would name who has invited the player.</summary>
    public void PostInstallValue() => OSUtils.GetInstallValue(invitation =>
    {
        if (invitation.Length == 0)
            return;
        var data = GameData.Inst;
        VornaSwaggerApi.RecruitNewLinkAccount(new RecruitNewLinkParamModel
        {
            version = GameConfigs.InsideVersion,
            deviceId = data.m_deviceId,
            plate = (int)data.m_downloadChaneId,
            recruitNewCode = invitation,
            shuzilmId = data.ShuzilmDeviceId,
            shuzilmOAID = data.ShuzilmOAID,
            tidefinData = data.TidefinInfo,
        });
    });

    public void RequestPostFingerId()
    {
        var data = GameData.Inst;
        if (id == 0 || string.IsNullOrEmpty(data.TidefinInfo) && string.IsNullOrEmpty(data.ShuzilmDeviceId))
            return;
        VornaSwaggerApi.FingerIdAdd(new FingerIdAddParamModel { shuzilmId = data.ShuzilmDeviceId, shuzilmOAID = data.ShuzilmOAID, tidefinData = data.TidefinInfo });
    }
}
