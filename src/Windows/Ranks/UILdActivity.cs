using System.Globalization;
using GameHall;
using GameHallV2;
using Vorna.Engine;

namespace Vorna;

/// <summary>What the windows of the race have in common: the boats, and what waits at the finish.</summary>
public abstract class UIBaseLdActivity : PopupUIBase
{
    /// <summary>From the middle of a medal down to its prizes.</summary>
    const float Below = 34;

    [Bind] readonly Text title = null!;
    [Bind] protected readonly Text about = null!;
    [Bind("node_time/Text")] protected readonly Text txtTime = null!;
    [Bind("Layout")] readonly Node nodePlayers = null!;
    [Bind("loading")] protected readonly Node loading = null!;
    [Bind("btn_rule")] readonly Button btnRule = null!;
    [Bind("btn_go")] protected readonly Button btnGo = null!;
    [Bind("rewards_tip")] readonly Button rewardsTip = null!;
    [Bind] readonly Node prizes = null!;
    [Bind("prizes/node")] readonly Node rewardsNode = null!;

    protected GameRankConfig? config { get; set; }

    protected override void InitComponent()
    {
        Bind(btnRule, ShowRules);
        Bind(btnGo, OnClickGo);
        Bind(rewardsTip, () => rewardsTip.Node.SetActive(false));
    }

    protected override void UpdateInfo() => rewardsTip.Node.SetActive(false);

    protected bool IsForTeams => config?.isOpenNewTeam == true;

    protected void ShowRules() =>
        UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.LDActivity) { ParamsDict = { ["isTeam"] = IsForTeams ? "1" : "0" } });

    protected void ShowTitle() => title.Key = IsForTeams ? "race_teams" : "race_title";

    protected virtual void OnClickGo() => Play(inTeam: false);

    protected void Play(bool inTeam)
    {
        var mode = config?.modeConfig;
        TrackEventManager.TagClick("Aircraft_activities_go", "Aircraft_activities_go_click", "100504");
        UIManager.Inst.ShowUIForms(UIDataMgr.UISelectLudoPublic, new SelectLudoData(true, 2, mode?.Bets?.FirstOrDefault() ?? 0, inTeam ? GameMode.PELMARI_TEAM : GameMode.PELMARI_1v1, 0, 0,
            (GameType)(mode?.gameTypes?.FirstOrDefault() ?? 1), inTeam ? SelectLudoType.NewTEAMUP : SelectLudoType.PUBLIC));
    }

    protected void ShowBoats(List<GameRankPlayerInfo> players, Action? arrived = null)
    {
        var goal = Math.Max(1, config?.maxNum ?? 1);
        nodePlayers.ShowRows(players, (row, player) =>
        {
            var lane = row.GetComponent<RaceLane>()!;
            lane.Asked = ShowPrize;
            lane.BindPlayerItem(player, players.IndexOf(player), goal, player.NewRank == 1 ? arrived : null);
        });
    }

    void ShowPrize(int place, Node medal)
    {
        if (config?.Rewards.ElementAtOrDefault(place - 1)?.Rewards is not { Count: > 0 } rewards)
            return;
        rewardsNode.ShowRows(rewards, (cell, reward) =>
        {
            cell.FindBelow("add")!.SetActive(reward != rewards[0]);
            cell.FindBelow("Icon")!.GetComponent<Image>()!.LoadRewardIcon(reward.imgUrl, (LocalAssetType)reward.imageId);
            cell.FindBelow("Text")!.GetComponent<Text>()!.Content = reward.Num.ToString("N0", System.Globalization.CultureInfo.InvariantCulture);
        });
        rewardsTip.Node.SetActive(true);
        prizes.AnchoredPosition = prizes.AnchoredPosition with { Y = medal.Position.Y - m_panel.Position.Y - m_panel.Size.Y / 2 - Below };
    }
}

/// <summary>The race that goes on.</summary>
public sealed class UILdActivity : UIBaseLdActivity
{
    long sprintTime;

    static LdActivityLogic Race => LdActivityLogic.Inst;

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear<GameRankConfigResponse>(nameof(MessageTypeV2.GameRankConfigCmd), _ => ShowConfig());
        Hear<GameRankPlayerListResponse>(nameof(MessageTypeV2.GameRankPlayerListCmd), _ => ShowPlayers());
        Hear(EventManager.Inst.languageChanged, _ => ShowConfig());
        EachSecond(UpdateTime);
    }

    protected override void UpdateInfo()
    {
        base.UpdateInfo();
        TrackEventManager.TagExpo("3000045", "Aircraft_activities_page_expo", "Aircraft_activities_page");
        loading.SetActive(true);
        ShowConfig();
        ShowPlayers();
        AskForRace();
    }

    static void AskForRace() => Race.RequestActivityInfo(true, autoJoin: true);

    void ShowConfig()
    {
        sprintTime = Math.Max(0, Race.ActivityConfig.Value?.sprintTime ?? 0);
        config = Race.ActivityConfig.Value?.gameRankConfig;
        if (config == null)
            return;
        ShowTitle();
        about.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData(IsForTeams ? "race_about_teams" : "race_about"), config.maxNum);
        UpdateTime();
        var seen = string.Format(CultureInfo.InvariantCulture, PPDefine.LD_ACTIVITY_RULE_POP, config.Id);
        if (PlayerPrefsUtil.GetBoolWithID(seen, false, "_"))
            return;
        PlayerPrefsUtil.SetBoolWithID(seen, true, "_");
        ShowRules();
    }

    protected override void OnClickGo() => Play(IsForTeams);

    void ShowPlayers()
    {
        if (Race.ActivityData.Value?.gameRankPlayerInfoes is not { Count: > 0 } players)
            return;
        loading.SetActive(false);
        ShowBoats(players);
    }

    void UpdateTime()
    {
        var left = (config?.endTime ?? 0) - TimeHelper.ServerMilliseconds;
        btnGo.Interactable = left > 0;
        if (left <= 0)
        {
            txtTime.Content = LocalizationManager.GetLocalizationData("expired");
            if (config != null)
                AskSoon(AskForRace);
            config = null;
            return;
        }
        var beforeSprint = left - sprintTime;
        txtTime.Content = beforeSprint > 0 ? Fill("race_sprint_in", beforeSprint) : Fill("ld_overtime_f", left);

        static string Fill(string key, long milliseconds) =>
            TextFormat.Fill(LocalizationManager.GetLocalizationData(key), TimeHelper.TimeBackwardOld(milliseconds / 1000, useLessOne: true, zeroText: "0"));
    }
}

/// <summary>How a race has ended, and the way into the next one.</summary>
public sealed class UILDActivitySettle : UIBaseLdActivity, IOpensWith<GameRankRewardResponse>
{
    const int Medals = 3;

    [Bind("node_time/sign")] readonly Image sign = null!;

    GameRankRewardResponse? res;
    bool isAsking;

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear<GameRankConfigResponse>(nameof(MessageTypeV2.GameRankConfigCmd), Begin);
    }

    public void Display(GameRankRewardResponse arg)
    {
        (res, isAsking) = (arg, false);
        config = arg.gameRankConfig;
        ShowTitle();
        loading.SetActive(false);
        sign.Node.SetActive(res.Rank <= Medals);
        if (res.Rank <= Medals)
            sign.Sprite = Pictures.Load($"Textures/Emoji/medal{res.Rank}");
        txtTime.Content = LocalizationManager.GetLocalizationData($"race_place_{Math.Clamp(res.Rank, 1, 4)}");
        about.Node.SetActive(CanRaceAgain);
        ShowBoats(res.gameRankPlayerInfoes, ShowResult);
    }

    /// <summary>In the last spurt nobody joins any more.</summary>
    bool CanRaceAgain => config != null && config.startTime < TimeHelper.ServerMilliseconds
        && TimeHelper.ServerMilliseconds < config.endTime - (LdActivityLogic.Inst.ActivityConfig.Value?.sprintTime ?? 0);

    void ShowResult()
    {
        if (res?.Rank == 1)
            RankMoment.Play("RaceWon", Node, ShowPrizes);
        else
            ShowPrizes();
    }

    void ShowPrizes()
    {
        if (res is not { Rewards.Count: > 0 } won)
        {
            // The page says already how it went.
            if (!CanRaceAgain)
                return;
            UIManager.Inst.ShowUIForms(UIDataMgr.UITripleMsgBox, new MsgBoxInfo
            {
                MsgBoxType = MsgBoxType.OK,
                TextTitle = "ld_activity_fail_title",
                MsgValueFrom = MsgValueFrom.Normal,
                TextValue = "ld_activity_fail",
                Params = [res?.Rank ?? 0],
                OKValueFrom = MsgValueFrom.Normal,
                TextOK = "ok",
                FuncOK = AskForNext,
                FuncClose = AskForNext,
            });
            return;
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData
        {
            items = [.. won.Rewards.Select(static reward => new GetObjectItem { assetType = (LocalAssetType)reward.imageId, id = (int)reward.itemId, num = reward.Num, url = reward.imgUrl })],
            content = "ld_activity_win",
            contentFormatArgs = [won.Rank],
            ButtonOK = AskForNext,
        });
    }

    /// <summary>While races are on, the next one begins at once.</summary>
    protected override void OnClickGo()
    {
        if (CanRaceAgain)
        {
            AskForNext();
            return;
        }
        CloseUIForm();
        base.OnClickGo();
    }

    /// <summary>The next race can have another goal and other prizes.</summary>
    void AskForNext()
    {
        if (!CanRaceAgain)
            return;
        isAsking = true;
        LdActivityLogic.Inst.ActivityData.ClearTimePick();
        LdActivityLogic.Inst.RequestActivityConfig(forceUpdate: true);
    }

    void Begin(GameRankConfigResponse next)
    {
        if (!isAsking || next.gameRankConfig == null)
            return;
        isAsking = false;
        UIManager.Inst.ShowUIForms(UIDataMgr.UILDActivity);
        CloseUIForm();
        var silent = string.Format(CultureInfo.InvariantCulture, PPDefine.LD_ACTIVITY_NOT_NOTICE, config!.Id);
        if (PlayerPrefsUtil.GetBoolWithID(silent, false, "_"))
            return;
        UIManager.Inst.ShowUIForms(UIDataMgr.UILdActivityNotice, new MsgBoxInfo
        {
            MsgBoxType = MsgBoxType.OK,
            TextTitle = "ld_notice_newgroup_title",
            MsgValueFrom = MsgValueFrom.Normal,
            TextValue = "ld_notice_newgroup_desc",
            OKValueFrom = MsgValueFrom.Normal,
            TextOK = "ok",
            DontAskValue = "rm_dont_again",
            FunckNotPromp = isSilent => PlayerPrefsUtil.SetBoolWithID(silent, isSilent, "_"),
        });
    }
}

/// <summary>Tells that a new race has begun, and how far it is.</summary>
public sealed class UILdActivityNotice : UIMsgBox
{
    [Bind] readonly RawImage icon = null!;
    [Bind] readonly Text txtNum = null!;

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear<GameRankConfigResponse>(nameof(MessageTypeV2.GameRankConfigCmd), _ => ShowRace());
    }

    protected override void InitStyle(MsgBoxInfo info)
    {
        base.InitStyle(info);
        ShowRace();
    }

    void ShowRace()
    {
        var race = LdActivityLogic.Inst.ActivityConfig.Value?.gameRankConfig;
        icon.LoadUrl(race?.tipsIconUrl ?? "", true, 180);
        txtNum.Content = race == null ? "" : $"+{race.maxNum}";
    }
}
