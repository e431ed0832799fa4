using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>The gold pass: the season, the player's level in it, and each level with its two prizes.</summary>
public sealed class UIEventPass : FixedUIBase
{
    const float FillTime = 1, PulseTime = 0.5f, LongestMask = 30;

    [Bind] readonly Button _rules = null!;
    [Bind] readonly Image m_topbg = null!;
    [Bind] readonly Text m_seasonID = null!;
    [Bind] readonly Text m_seasonName = null!;
    [Bind] readonly Text m_time = null!;
    [Bind] readonly Button m_buyBtn = null!;
    [Bind("m_buyBtn/Label/Text")] readonly Text buyText = null!;
    [Bind] readonly Text m_lv = null!;
    [Bind] readonly Text m_nextLv = null!;
    [Bind("m_jindu/bar")] readonly Image m_jindu = null!;
    [Bind("m_jindu/text")] readonly Text m_des = null!;
    [Bind] readonly Node m_fullExpAnimation = null!;
    [Bind] readonly List rewardlist = null!;
    [Bind] readonly Node seasonInfo = null!;
    [Bind] readonly Node waiting = null!;
    [Bind] readonly Node m_seasonovertips = null!;
    [Bind] readonly Node m_showReward = null!;
    [Bind("m_showReward/picture")] readonly Image m_showrewardImage = null!;
    [Bind("m_showReward/loading")] readonly Node m_showloading = null!;
    [Bind("m_showReward/level")] readonly Text showLevel = null!;
    [Bind("m_showReward/name")] readonly Text m_showRewardDes = null!;
    [Bind("m_showReward/show")] readonly Button m_showrewardBtn = null!;
    [Bind] readonly UIRewardDes m_descPos = null!;
    [Bind] readonly Node m_mask = null!;
    [Bind] readonly PassMoment newSeason = null!;

    bool canBuyEventPass;
    int shownSeason, m_currentShowLevel;

    static GoldPassConfig ConfigData => GoldPassInfoModel.Instance.goldPassConfig;

    static AccountGoldPass AccountData => GoldPassInfoModel.Instance.accountGoldPass;

    static IReadOnlyList<AccountRewardModels> Levels => AccountData.accountRewardModels.GetList();

    /// <summary>The season's experience that was shown last; it grows from there.</summary>
    static string LastTotal => $"{PlayerData.Inst.id}int_lastEventPassTotalExp{ConfigData.id.Value}";

    protected override void InitComponent()
    {
        Bind(m_buyBtn, OnBuyDown);
        Bind(m_showrewardBtn, () => rewardlist.SnapTo(m_currentShowLevel));
        Bind(_rules, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.EventPass)));
        // Behind the last level comes what there is for going on.
        rewardlist.Rows<ListItem, AccountRewardModels?>(static () => Levels.Count == 0 ? [] : [.. Levels, null], static level => level?.level, static (row, level) =>
        {
            if (level == null)
                row.GetComponent<PassBonus>()!.Show(ConfigData, AccountData);
            else
                row.GetComponent<UIPassRewardItem>()!.SetBasicInfo(level, AccountData, ConfigData);
        }, static level => level == null ? "bonus" : "row");
        rewardlist.View.onMoved.Add(_ =>
        {
            m_descPos.Hide();
            ShowBottomReward();
        });
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.GoldPassDetail, Fill);
        Hear(EventManager.Inst.languageChanged, _ => Fill());
        // With the new day's tasks comes what those of the last one had still to give.
        Hear(EventManager.Inst.dailyTaskEvent, static _ => AskForSeason());
        Hear(EventEnum.TIMEPASS, FollowSeason);
        Hear(EventPassOp.UPDATAGOLDSBOUN, rewardlist.Refresh);
        Hear(EventPassOp.UPDATECOLLECTVIEW, rewardlist.Refresh);
        Hear(EventPassOp.UPDATELEVELUP, rewardlist.Refresh);
        Hear(EventPassOp.UPDATEBUYEVENTPASS, Fill);
        Hear(EventPassOp.SETDESCPOS, (at, text) => UIRewardDes.Show(at, text, 5));
        Hear(EventPassOp.CLOSEDESC, m_descPos.Hide);
        Hear(EventPassOp.CHECKMAXINDEX, ShowOtherRewards);
        Hear(EventPassOp.SHOWMASK, SetMask);
    }

    protected override void Ask() => PlazaHttpRequest.Inst.GetAccountGoldPassDetail();

    protected override void UpdateInfo()
    {
        shownSeason = 0;
        SetMask(false);
        PlazaHttpRequest.Inst.GetGoldPassShowRewardConfig();
        Fill();
    }

    /// <summary>In the shop he may have bought the pass, or levels.</summary>
    protected override void RedisplayOnce()
    {
        SetMask(false);
        Fill();
    }

    protected override void OnCloseBtnDown()
    {
        DestroyUIForm();
        PlazaHttpRequest.Inst.GetGoldPass();
        PlazaHttpRequest.Inst.GetAccountGoldPassDetail();
    }

    /// <summary>Nothing can be tapped while an answer is on its way, or for so long that it must be lost.</summary>
    void SetMask(bool show)
    {
        CancelScheduled(nameof(SetMask));
        m_mask.SetActive(show);
        if (show)
            After(LongestMask, () => SetMask(false), nameof(SetMask));
    }

    // The season

    void Fill()
    {
        var (config, account) = (ConfigData, AccountData);
        canBuyEventPass = config.endTimeSpan.Value > TimeHelper.ServerSeconds;
        WindowMotion.Show(seasonInfo, config.IsKnown);
        waiting.SetActive(!config.IsKnown);
        WindowMotion.Show(rewardlist.Node, canBuyEventPass && Levels.Count > 0);
        m_seasonID.Content = config.seasonNo.Value == 0 ? "" : TextFormat.Fill(LocalizationManager.GetLocalizationData("eventpass_season"), config.seasonNo.Value);
        m_seasonName.Content = config.SeasonName;
        WindowMotion.Show(m_seasonovertips, config.endTimeSpan.Value > 0 && !canBuyEventPass);
        if (config.themeUrl.Value.Length > 0)
            m_topbg.LoadInPlace(config.themeUrl.Value, ResEnum.Pic);
        else if (config.IsKnown)
            m_topbg.Sprite = Pictures.Load("Textures/Look/board");
        buyText.Key = account.isBuy.Value ? "event_pass_yours" : "goldpass_buy";
        m_buyBtn.GetComponent<Image>()!.Style = account.isBuy.Value ? "btn grey" : "btn green";
        TimeGoOn();
        ShowExperience();
        rewardlist.Refresh();
        if (shownSeason != config.id.Value && Levels.Count > 0)
        {
            if (shownSeason > 0)
                PlazaHttpRequest.Inst.GetGoldPassShowRewardConfig();
            shownSeason = config.id.Value;
            GreetSeason(config);
            rewardlist.MoveTo(Math.Max(0, FindCurrentCollectIndex() - 1));
        }
        ShowOtherRewards();
    }

    /// <summary>Once for each season that follows on one he knows.</summary>
    void GreetSeason(GoldPassConfig config)
    {
        var key = $"{PlayerData.Inst.id}int_lastEventPassSeason";
        var before = PlayerPrefs.GetInt(key);
        PlayerPrefs.SetInt(key, config.seasonNo.Value);
        if (before > 0 && before != config.seasonNo.Value)
            newSeason.Play(config.seasonNo.Value.ToString(CultureInfo.InvariantCulture), config.SeasonName, null);
    }

    /// <summary>The lowest prize that waits, or where he is.</summary>
    static int FindCurrentCollectIndex() =>
        new[] { AccountData.FindFreeCollectIndex(), AccountData.FindEventCollectIndex() }.Where(static level => level >= 0).DefaultIfEmpty(AccountData.level.Value).Min();

    void FollowSeason()
    {
        if (canBuyEventPass)
            TimeGoOn();
        else
            AskSoon(AskForSeason);
    }

    static void AskForSeason() => PlazaHttpRequest.Inst.GetAccountGoldPassDetail();

    /// <summary>At the end of the season the page says so, until the next one is there.</summary>
    void TimeGoOn()
    {
        var left = ConfigData.endTimeSpan.Value - TimeHelper.ServerSeconds;
        m_time.Content = TimeHelper.TimeBackwardOld(Math.Max(0, left), useLessOne: true, useSec: true, zeroText: "0");
        if (left > 0 || !canBuyEventPass)
            return;
        canBuyEventPass = false;
        WindowMotion.Show(m_seasonovertips, true);
        WindowMotion.Show(rewardlist.Node, false);
        WindowMotion.Show(m_showReward, false);
    }

    // The level

    void ShowExperience()
    {
        var account = AccountData;
        var whole = Math.Max(1, account.levelExp.Value);
        var total = account.totalExperience.Value >= 0 ? account.totalExperience.Value : account.level.Value * whole + account.experience.Value;
        var before = PlayerPrefs.GetInt(LastTotal, total);
        PlayerPrefs.SetInt(LastTotal, total);
        Tweens.Kill(this);
        if (before >= total)
        {
            ShowLevel(total, whole);
            return;
        }
        Tweens.Value(before, total, FillTime, now => ShowLevel((int)now, whole)).On(Node).Named(this).Then(() =>
        {
            ShowLevel(total, whole);
            if (total / whole > before / whole)
                PlayFullExpAnimation();
        });
    }

    void ShowLevel(int total, int whole)
    {
        var most = Math.Max(1, ConfigData.maxLevel.Value);
        var level = Math.Min(most, total / whole);
        m_lv.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("event_level"), level);
        m_nextLv.Content = level < most ? $"{level + 1}" : "";
        m_jindu.FillAmount = (float)(total % whole) / whole;
        m_des.Content = string.Create(CultureInfo.InvariantCulture, $"{total % whole:N0} / {whole:N0}");
    }

    void PlayFullExpAnimation()
    {
        m_fullExpAnimation.ScaleTo(1.4f, PulseTime / 2).Repeat(2, backAndForth: true);
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.levelup);
    }

    // The rows

    /// <summary>In another season, or another language, a level has another prize.</summary>
    void ShowOtherRewards()
    {
        m_currentShowLevel = 0;
        ShowBottomReward();
    }

    /// <summary>The next great prize beyond what is seen.</summary>
    void ShowBottomReward()
    {
        var seen = rewardlist.Shown.Where(row => row.Index < Levels.Count && IsSeen(row)).Select(static row => row.Index).DefaultIfEmpty(0).Max();
        var next = canBuyEventPass ? GoldPassRewardModel.Instance.After(seen) : null;
        WindowMotion.Show(m_showReward, next != null);
        if (next == null || next.level.Value == m_currentShowLevel)
            return;
        m_currentShowLevel = next.level.Value;
        showLevel.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("event_level"), next.level.Value);
        m_showRewardDes.Content = next.Name;
        m_showloading.SetActive(true);
        m_showrewardImage.Hide();
        m_showrewardImage.LoadUrl(next.rewardUrl.Value, onFinish: _ => m_showloading.SetActive(false));
    }

    bool IsSeen(ListItem row)
    {
        var view = rewardlist.View.Viewport;
        var top = view.WorldToLocal(row.Node.LocalToWorld(new Vector2(0, row.Node.Rect.Max.Y))).Y;
        return top - row.Length < view.Rect.Max.Y && top > view.Rect.Y;
    }

    void OnBuyDown()
    {
        if (ConfigData.endTimeSpan.Value == -1)
            UIManager.Inst.ToastByID("ids_toast_buypass_failed");
        else if (canBuyEventPass)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIBuyGoldPass);
        else
            UIManager.Inst.ToastByID("ids_toast_goldpassexpired");
    }
}

/// <summary>Below the last level: coins for all that comes after it.</summary>
public sealed class PassBonus : BaseBehaviour
{
    [Bind] readonly Text m_bounsdec = null!;
    [Bind] readonly Text m_goldnum = null!;
    [Bind] readonly Button m_colloctBtn = null!;

    protected override void OnCreated() => Bind(m_colloctBtn, static () =>
    {
        var pass = GoldPassInfoModel.Instance;
        UIDataMgr.UIEventPass.Tell(EventPassOp.SHOWMASK, true);
        PlazaHttpRequest.Inst.GoldPassReceiveGolds(pass.accountGoldPass.golds.Value, pass.goldPassConfig.id.Value);
    });

    public void Show(GoldPassConfig config, AccountGoldPass account)
    {
        var isThere = account.level.Value >= config.maxLevel.Value;
        m_colloctBtn.Node.SetActive(isThere);
        m_colloctBtn.Interactable = account.golds.Value > 0;
        m_goldnum.Node.SetActive(isThere);
        m_goldnum.Content = KestroHelper.OptimizeMoney(account.golds.Value);
        m_bounsdec.Content = isThere
            ? TextFormat.Fill(LocalizationManager.GetLocalizationData("goldpass_27"), config.levelExp.Value, config.golds.Value)
            : TextFormat.Fill(LocalizationManager.GetLocalizationData("goldpass_26"), config.maxLevel.Value, config.levelExp.Value, config.golds.Value);
    }
}
