using System.Globalization;
using System.Numerics;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The prize that somebody has chosen, how near he is to it, and which friends have helped him.</summary>
public sealed class UIPullNewUsers : FixedUIBase
{
    const float ExpandTime = 0.2f, FillTime = 1.5f, FlyTime = 0.6f;

    /// <summary>Distance of the records from the top of the page: below the way to enter a code, without it, and when they fill the page.</summary>
    const float BelowCode = 1334, Small = 1162, Large = 172;

    [Bind] readonly Button btn_rule = null!;
    [Bind] readonly Button btn_input_code = null!;
    [Bind] readonly Node LoadingNode = null!;
    [Bind] readonly Node EmptyNode = null!;
    [Bind] readonly Button btn_select = null!;
    [Bind] readonly Node AwardNode = null!;
    [Bind("AwardNode/tagsNode")] readonly Node tagsNode = null!;
    [Bind("btn_more_award/redPoint")] readonly Node redPoint = null!;
    [Bind] readonly Node time = null!;
    [Bind("time/text_time")] readonly Text text_time = null!;
    [Bind("AwardNode/text_pull_new_tips")] readonly Text text_pull_new_tips = null!;
    [Bind("AwardNode/left/text_count_down")] readonly Text text_count_down = null!;
    [Bind("AwardNode/icon/awardIcon")] readonly Image awardIcon = null!;
    [Bind("AwardNode/text_award_name")] readonly Text text_award_name = null!;
    [Bind("AwardNode/slider/bar")] readonly Image slider = null!;
    [Bind("AwardNode/slider/text")] readonly Text text_receive_tips = null!;
    [Bind] readonly Button btn_invite = null!;
    [Bind] readonly Button btn_more_award = null!;
    [Bind] readonly Node records = null!;
    [Bind("records/view")] readonly List helpers = null!;
    [Bind("records/btn_more")] readonly Button btn_more = null!;
    [Bind("records/btn_more/icon")] readonly Node moreIcon = null!;
    [Bind("records/recordEmpty")] readonly Node recordEmpty = null!;
    [Bind] readonly NewUserLotteryView lotteryView = null!;
    [Bind] readonly Node effect_fly_start = null!;

    List<RecruitNewTaskRecordModel> recordList = [];
    RecruitNewAccountInfoModel? info;
    Action<int>? actionCallback;
    bool isMore;
    double shown;

    /// <summary>They open by themselves only once, for he may have put them aside.</summary>
    bool hasSeenGoals;

    static PullNewUsersLogic Logic => PullNewUsersLogic.Inst;

    static PullNewUsersData Data => Logic.LogicData;

    protected override void InitComponent()
    {
        Bind(btn_rule, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewH5Rule, new H5RuleInfo(H5RuleType.PullNewUserRule)));
        Bind(btn_input_code, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewUsersInputCode));
        Bind(btn_select, ChooseGoal);
        Bind(btn_invite, Invite);
        Bind(btn_more_award, () =>
        {
            redPoint.SetActive(false);
            info?.isRedPoint = false;
            UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewUsersMore);
        });
        Bind(btn_more, () => Expand(!isMore));
        helpers.Rows(() => recordList, static record => (record.accountId, record.type, record.time), static (ListItem row, RecruitNewTaskRecordModel record) =>
        {
            row.Node.FindBelow("icon")!.GetComponent<HeadInfo>()!.Show((int)record.accountId, record.headImg);
            row.Node.FindBelow("name")!.GetComponent<Text>()!.Content = record.name ?? "";
            row.Node.FindBelow("text_help_info")!.GetComponent<Text>()!.Content = LocalizationManager.GetLocalizationData($"invite_deed_{record.type}");
            row.Node.FindBelow("text_time")!.GetComponent<Text>()!.Content = THelper.GetSmartDateStatus(record.time);
            row.Node.FindBelow("text_add")!.GetComponent<Text>()!.Content = string.Create(CultureInfo.InvariantCulture, $"+{record.amount:0}");
        });
        helpers.OnPull(done =>
        {
            actionCallback = done;
            Logic.AccountTaskRecord();
        }, null);
        TrackEventManager.TagExpo("3000060", "invite_new_user", "invite_new_user", "popup_name", "main_interface");
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();

    protected override void RegisterEvents()
    {
        Hear<RecruitNewAccountInfoModel?>(VornaSwaggerProtocal.AccountRecruitNewInfo, OnAccountRecruitNewInfo);
        Hear<List<RecruitNewMarqueeModel>?>(VornaSwaggerProtocal.GetAwardInformations, OnGetAwardInformations);
        Hear<List<RecruitNewTaskRecordModel>?>(VornaSwaggerProtocal.AccountTaskRecord, OnAccountTaskRecord);
        Hear<bool>(VornaSwaggerProtocal.WriteInvitationCode, _ => ShowCode(false));
        Hear(EventManager.Inst.DateChanged, helpers.Refresh);
        Hear(EventEnum.TIMEPASS, TimeGoesOn);
    }

    protected override void Ask()
    {
        Logic.AccountRecruitNewInfo();
        Logic.GetAwardInformations();
        Logic.AccountTaskRecord();
        Logic.GetEmailAndCurrencyType();
    }

    protected override void UpdateInfo()
    {
        LoadingNode.SetActive(info == null);
        btn_select.Node.SetActive(info != null);
        btn_invite.Node.SetActive(info != null);
        effect_fly_start.SetActive(false);
        hasSeenGoals = false;
        ShowCode(Data.isNewAccount);
    }

    protected override void RedisplayOnce()
    {
        hasSeenGoals = false;
        ShowCode(Data.isNewAccount);
    }

    void ShowCode(bool canEnter)
    {
        btn_input_code.Node.SetActive(canEnter);
        if (!isMore)
            records.OffsetMax = new Vector2(records.OffsetMax.X, -TopOfRecords);
    }

    float TopOfRecords => isMore ? Large : btn_input_code.Node.ActiveSelf ? BelowCode : Small;

    // The goal

    bool IsRunning => info != null && TimeHelper.ServerSeconds < info.endTimeSpan;

    void ChooseGoal()
    {
        if (IsRunning)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewUsersSelect);
    }

    void Invite()
    {
        if (info is not { isHaveReward: true })
        {
            ChooseGoal();
            return;
        }
        var words = TextFormat.Fill(LocalizationManager.GetLocalizationData("pn_share2"), info.inviteCode ?? "");
        UIManager.Inst.ShowUIForms(UIDataMgr.UISharePullNew, new ShareInfo { fbTitle = LocalizationManager.GetLocalizationData("pn_share1"), fbText = words, fbLink = ShareDefine.DefaultShareLink, shareText = $"{words} {ShareDefine.DefaultShareLink}" });
    }

    void OnAccountRecruitNewInfo(RecruitNewAccountInfoModel? data)
    {
        if (data == null)
            return;
        info = data;
        LoadingNode.SetActive(false);
        WindowMotion.Show(btn_invite.Node, true);
        if (data.isFailure)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewUsersFail, "not_completed_keep_trying");
            return;
        }
        WindowMotion.Show(btn_select.Node, true);
        WindowMotion.Show(AwardNode, data.isHaveReward);
        WindowMotion.Show(EmptyNode, !data.isHaveReward);
        btn_more_award.Node.SetActive(data.isShowMoreReward);
        redPoint.SetActive(data.isRedPoint);
        TimeGoesOn();
        if (data.isHaveReward)
            ShowGoal(data);
        else if (!hasSeenGoals)
            ChooseGoal();
        hasSeenGoals = !data.isHaveReward;
    }

    /// <summary>When the time for his goal ends, the server says how it went.</summary>
    void TimeGoesOn()
    {
        if (info is not { isFailure: false })
            return;
        var now = TimeHelper.ServerSeconds;
        time.SetActive(true);
        text_time.Content = TimeHelper.GetShortDurationString(Math.Max(0, info.endTimeSpan - now));
        text_count_down.Content = TimeHelper.GetShortDurationString(Math.Max(0, info.rewardEndTimeSpan - now));
        if (info is { isHaveReward: true, isComplete: false } && now >= info.rewardEndTimeSpan)
            AskSoon(Logic.AccountRecruitNewInfo);
    }

    void ShowGoal(RecruitNewAccountInfoModel data)
    {
        GoalPicture.Show(awardIcon, data.rewardImage);
        text_award_name.Content = GoalPicture.Name(data.rewardNameEs, data.rewardNameEn);
        if (data.isComplete || data.rewardAddAmount <= 0 || text_pull_new_tips.Content.Length == 0)
            ShowHint(data);
        tagsNode.ShowRows((LanguageManager.Inst.Language == GameLanguageId.Spanish ? data.tipsEs : data.tipsEn) ?? [], static (tag, words) => tag.FindBelow("Text")!.GetComponent<Text>()!.Content = words);
        if (data.isComplete)
        {
            MoveTo(data.rewardDemandAmount);
            ShowComplete(data);
        }
        else if (data.rewardAddAmount > 0)
        {
            ShowProgress(data.rewardAmount - data.rewardAddAmount);
            After(0.5f, () => ShowAdded(data));
        }
        else
            MoveTo(data.rewardAmount);
    }

    void ShowHint(RecruitNewAccountInfoModel data) => text_pull_new_tips.Content = data.isComplete ? "" : HintOf(data.nowInviteCount, data.minInviteCount, data.maxInviteCount);

    static string HintOf(int now, int min, int max) => now == 0
        ? TextFormat.Fill(LocalizationManager.GetLocalizationData("pn_tips2"), min, max)
        : max - now == 1 ? LocalizationManager.GetLocalizationData("pn_tips5")
        : TextFormat.Fill(LocalizationManager.GetLocalizationData("pn_tips4"), now, Math.Max(min - now, 1), Math.Max(max - now, 1));

    void MoveTo(double amount) => Tweens.Value((float)shown, (float)amount, FillTime, now => ShowProgress(now)).On(Node).Named(this).With(Eases.OutCubic);

    void ShowProgress(double amount)
    {
        shown = amount;
        slider.FillAmount = (float)(amount / Math.Max(1, info!.rewardDemandAmount));
        text_receive_tips.Content = string.Create(CultureInfo.InvariantCulture, $"{amount:0} / {info.rewardDemandAmount:0}");
    }

    void ShowComplete(RecruitNewAccountInfoModel data) => UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewUsersAward,
        new UIPullNewUsersAwardData(data.rewardImage, data.rewardQuantity, data.isPhysicalReward, data.rewardDemandAmount)
        {
            content = GoalPicture.Name(data.rewardNameEs, data.rewardNameEn),
            onConfirmAction = () =>
            {
                if (data.isPhysicalReward)
                    UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewUsersExchangeInfo);
                else
                    Logic.CheckOK(PullNewUsersLogic.SawReached, true);
                return true;
            },
        });

    void ShowAdded(RecruitNewAccountInfoModel data) => UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewUsersAward, new UIPullNewUsersAwardData
    {
        content = LocalizationManager.GetLocalizationData("pn_tips15"),
        rewardAddAmount = data.rewardAddAmount,
        onCloseAction = () =>
        {
            if (this.Alive() != null)
                FlyIn(data);
        },
    });

    /// <summary>A star from where the box was goes into the bar, which fills then.</summary>
    void FlyIn(RecruitNewAccountInfoModel data)
    {
        effect_fly_start.SetActive(true);
        effect_fly_start.AnchoredPosition = Vector2.Zero;
        effect_fly_start.MoveWorldTo(slider.Node.LocalToWorld(slider.Node.Rect.Centre), FlyTime).With(Eases.InCubic).Then(() =>
        {
            effect_fly_start.SetActive(false);
            ShowHint(data);
            MoveTo(data.rewardAmount);
        });
    }

    void OnGetAwardInformations(List<RecruitNewMarqueeModel>? list) =>
        lotteryView.RefreshView(list?.Find(static news => news.region == LanguageManager.Inst.LangID)?.awardInformations ?? []);

    // Who has helped

    void OnAccountTaskRecord(List<RecruitNewTaskRecordModel>? data)
    {
        var hadNone = recordList.Count == 0;
        recordList = data ?? [];
        WindowMotion.Show(recordEmpty, recordList.Count == 0);
        WindowMotion.Show(btn_more.Node, recordList.Count > 1);
        if (hadNone && recordList.Count > 0)
            WindowMotion.Fade(helpers.Node.GetOrAddComponent<AlphaGroup>(), 0, 1, WindowMotion.DimTime);
        var done = actionCallback;
        actionCallback = null;
        done?.Invoke(0);
        helpers.Refresh();
    }

    void Expand(bool more)
    {
        isMore = more;
        moreIcon.Scale = new Vector2(1, more ? -1 : 1);
        records.KillTweens();
        Tweens.Value(-records.OffsetMax.Y, TopOfRecords, ExpandTime, top => records.OffsetMax = new Vector2(records.OffsetMax.X, -top)).On(records).Then(() =>
        {
            if (!more)
                Logic.AccountTaskRecord();
        });
    }
}

/// <summary>Who has just won something by inviting.</summary>
public sealed class NewUserLotteryView : BasePageView<RecruitNewMarqueeConfigModel>
{
    protected override List<RecruitNewMarqueeConfigModel>? GetActiveList() => list;

    protected override ListItem? GetItemByIndex(List view, int index)
    {
        var (item, news) = (view.NewItem("item")!, list![CaculateRealIndex(index)]);
        item.Node.FindBelow("text_name")!.GetComponent<Text>()!.Content = news.contentPre + news.contentLast;
        item.Node.FindBelow("head")!.GetComponent<HeadInfo>()!.Show(0, news.imageUrl);
        return item;
    }
}
