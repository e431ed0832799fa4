using System.Text.Json;
using System.Text.Json.Nodes;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

// What the client asks at start and on entering the hall: countries, place, configuration, words, modes and leagues.
public sealed partial class PlazaHttpRequest
{
    const int MostConfigTries = 3;
    const float PauseBetweenConfigTries = 30;

    // Countries

    public void RequestHotCountry()
    {
        PlayerData.Inst.countryInfo = AssetLoader.LoadText("Txts/hotcountryinfo") ?? "";
        _ = DownloadHotCountry();
    }

    static async Task DownloadHotCountry()
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, HttpHead.CountryUrl);
        var answer = await HttpTransport.SendAsync(request);
        // Whatever a file host sends in place of the list must not replace the good one.
        if (answer.Error.Length > 0 || Utils.ToJsonData(answer.Text) is not JsonObject list || !list.ContainsKey("datas"))
            return;
        PlayerPrefs.SetString("hotCountryInfo", answer.Text);
        PlayerData.Inst.countryInfo = answer.Text;
    }

    public void RequestCountryInfo() => HttpRequestManager.Inst.StartHttpRequest(HttpHead.AccountUrl + HttpBody.SundryInfo + HttpFix.NationalityList, "",
        OnCountryRes, static _ => TakeCountries(PlayerData.Inst.countryDatas));

    /// <summary>The list that came with the program stays when this one is no good.</summary>
    public void OnCountryRes(string text)
    {
        var reply = Utils.ToJsonData(text) as JsonObject;
        var isGood = reply != null && CodeOf(reply) == ErrorCodeDefine.Success;
        var countries = isGood ? (reply!["data"] as JsonObject)?["result"]?.Deserialize<List<NationalityModel>>(Utils.JsonSerializerOptions) : null;
        TakeCountries(countries is { Count: > 0 } ? countries : PlayerData.Inst.countryDatas);
    }

    static void TakeCountries(List<NationalityModel> countries)
    {
        PlayerData.Inst.countryDatas = countries;
        var chosen = PPDefine.GetUserCountryID();
        if (countries.Find(country => country.id == chosen) is not { } own)
            return;
        PlayerData.Inst.Country = own;
        // Whoever types his number already has another code before it: that of his phone.
        if (!UIManager.Inst.ExistUI(UIDataMgr.UILogin) && int.TryParse(own.areaCode, out var areaCode))
            GameData.Inst.AreaCode = areaCode;
    }

    /// <summary>Where the player is, as an outside service sees it. Nobody waits for the answer.</summary>
    public void SendGetIPInfo() => _ = AskForPlace();

    static async Task AskForPlace()
    {
        if (DeploymentSettings.Current.PlaceUrl.Length == 0)
            return;
        using var request = new HttpRequestMessage(HttpMethod.Get, DeploymentSettings.Current.PlaceUrl);
        var answer = await HttpTransport.SendAsync(request);
        if (answer.Error.Length == 0 && Utils.ToJsonData(answer.Text) is JsonObject info)
            Guard.Run("place", () => GameData.Inst.IpInfo = info.Deserialize<IpInfo>(Utils.JsonSerializerOptions));
    }

    /// <summary>Whether somebody has answered what this device wrote before it was signed in.</summary>
    public void LoginFeedbackMsgHasNew() => VornaSwaggerApi.FeedbackMsgHasNewByDeviceId(new FeedbackNewParamModel { deviceId = GameData.Inst.m_deviceId })
        .Then(static hasNew =>
        {
            if (!hasNew)
                return;
            HallData.Inst.LoginFeedbackHasNew = true;
            EventManager.Inst.onLoginFeedbackMsgHasNew.Invoke();
        });

    // Configuration

    public void GetClientConfig(int tryTimes) => VornaSwaggerApi.GetClientConfig()
        .Then(res =>
        {
            if (res != null)
                GameData.Inst.UpdateClientConfig(res);
            OSUtils.InitShuzilmSDK();
            OSUtils.InitTidefinSDK();
        })
        .Catch(_ =>
        {
            if (tryTimes + 1 < MostConfigTries)
                RoutineManager.WaitForSeconds(PauseBetweenConfigTries, () => GetClientConfig(tryTimes + 1), this);
        });

    public void RequestVersionUpdate() => VornaSwaggerApi.VersionUpdateV2(new VersionConfigListV2ParamModel { version = GameConfigs.InsideVersion, plate = Plate })
        .Then(model =>
        {
            if (model == null)
                return;
            if (!string.IsNullOrEmpty(model.versionStr))
                HallManager.m_inst.ServerVersion = model.versionStr;
            EventManager.Inst.VersionUpdateInfoTip.Invoke(model);
        });

    public void RequestGameModeRecommendModels() => VornaSwaggerApi.GameModeRecommendModels().Then(list =>
    {
        // An empty list would leave the stake buttons dead; the packaged one serves.
        if (list is not { Count: > 0 })
            return;
        GameData.Inst.gamePayInfoList = list;
        Utils.WriteToCache(PersistPathFile.RecommendMode, ToText(list));
    });

    public void RequestSegmentRewardList() => VornaSwaggerApi.SegmentRewardList().Then(list => Store(PPDefine.SegmentRewardConfig, list));

    public void RequestSegmentStartConfigList() => VornaSwaggerApi.SegmentStartConfigList().Then(list => Store(PPDefine.SegmentStartConfig, list));

    static void Store<T>(string key, T? list)
    {
        if (list != null)
            PlayerPrefs.SetString(key, ToText(list));
    }

    /// <summary>What was answered last, until the program ends.</summary>
    public static T? Stored<T>(string key) where T : class => PlayerPrefs.GetString(key) is { Length: > 0 } text ? Utils.JDeserializeObject<T>(text) : null;

    static string ToText<T>(T value) => JsonSerializer.Serialize(value, Utils.JsonSerializerOptions);

    public void SendExperienceAdd() => VornaSwaggerApi.ExperienceAdd().Then(model => PlayerData.Inst.DoubleExpTimeStamp = model?.expireTimeSpan ?? 0);

    // Words that no name and no chat may hold

    public void OnGetSensitiveWordsError()
    {
        var text = Utils.ReadFileTextFromCache("Txts/sentiWords");
        if (string.IsNullOrEmpty(text))
            text = AssetLoader.LoadText(ResourcesFile.SentiWords);
        if (text.Length > 0 && Utils.JDeserializeObject<JSensitiveWordsModels>(text) is { } words)
            PraseSentiWords(words);
    }

    public void PraseSentiWords(JSensitiveWordsModels model)
    {
        var names = new List<string>();
        var chat = new List<string>();
        foreach (var word in model.data ?? [])
        {
            if (word.wordType == "1")
            {
                names.Add(word.keyWork);
            }
            else if (word.wordType == "2")
            {
                chat.Add(word.keyWork);
                chat.AddRange(SundryInfo.SentiWords);
            }
        }
        GameData.Inst.m_userSentiWords = names;
        GameData.Inst.m_chatSentiWords = chat;
    }

    // Skin mall and leagues

    public void SendSkinMallActivity() => Send(HttpHead.ActivityUrl + HttpV2.SkinMallActivityModels, new JsonObject
    {
        ["plate"] = (int)GameData.Inst.m_deviceType,
        ["languageId"] = LanguageManager.Inst.LangID,
        ["version"] = GameConfigs.InsideVersion,
    }, OnGetSkinMallActivity);

    static void OnGetSkinMallActivity(JsonObject reply)
    {
        if (CodeOf(reply) != ErrorCodeDefine.Success)
            return;
        var themes = ThemeManager.Inst;
        themes.ClearBanners();
        foreach (var item in (reply["data"] as JsonArray ?? []).OfType<JsonObject>())
        {
            var banner = new Web.Banner
            {
                Type = item["type"].ToInt32(),
                ImageUrl = item["bannerAddress"]?.ToString() ?? "",
                Sort = item["sort"].ToInt32(),
                Url = item["activeUrl"]?.ToString() ?? "",
            };
            themes.AddBanners(new ChatRoom.BannerData(banner) { startTime = item["showStartTimeSpan"].ToLong(), stopTime = item["showEndTimeSpan"].ToLong() });
        }
        EventManager.Invoke(EventEnum.UpdateSkinMallActivity, themes.GetBannersWithDateCheck());
    }

    public void GetLeagueStarList() => Send(HttpHead.ActivityUrl + HttpBody.RankChart + HttpFix.GetLegendList, null, reply =>
    {
        var code = CodeOf(reply);
        var isSuccess = code == ErrorCodeDefine.Success;
        Game.GameProtoUtilsMgr.Inst.Response(2003, isSuccess ? 1 : code, isSuccess ? reply : null);
    });
}

/// <summary>A list of words that texts of players may not hold.</summary>
public sealed class JSensitiveWordsModels
{
    public List<Word>? data;
    public int resultCode;
    public string resultMsg = "";

    public sealed class Word
    {
        public string keyWork = "";

        /// <summary>"1" for names and the like, "2" for the chat.</summary>
        public string wordType = "";
    }
}
