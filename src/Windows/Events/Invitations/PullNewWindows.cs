using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A prize, or points that have just come.</summary>
public sealed class UIPullNewUsersAward : PopupUIBase, IOpensWith<UIPullNewUsersAwardData>
{
    [Bind("plate/Title")] readonly Text title = null!;
    [Bind] readonly Button btn_confirm = null!;
    [Bind] readonly Text text_content = null!;
    [Bind] readonly Image item = null!;
    [Bind] readonly Node awards = null!;
    [Bind] readonly Node effect = null!;
    [Bind("rewardAddAmountNode")] readonly Node rewardAddAmountNode = null!;
    [Bind("rewardAddAmountNode/text")] readonly Text text_rewardAddAmount = null!;

    UIPullNewUsersAwardData awardData = new();

    protected override void InitComponent() => Bind(btn_confirm, () =>
    {
        if (awardData.onConfirmAction?.Invoke() != false)
            OnCloseBtnDown();
    });

    public void Display(UIPullNewUsersAwardData arg)
    {
        awardData = arg;
        var isGoal = arg.onConfirmAction != null;
        title.Key = arg.titleType == UIPullNewUsersAwardData.TitleType.Welcome ? "invite_welcome" : arg.rewardAddAmount > 0 ? "invite_help_came" : "invite_goal_reached";
        btn_confirm.Node.FindBelow("Text")!.GetComponent<Text>()!.Key = arg.rewardList.Count > 0 ? "result_collect" : "got_it";
        text_content.Content = arg.content;
        effect.SetActive(arg.isShowEffect);
        m_close?.Node.SetActive(!isGoal);
        rewardAddAmountNode.SetActive(arg.rewardAddAmount > 0);
        text_rewardAddAmount.Content = string.Create(CultureInfo.InvariantCulture, $"+{arg.rewardAddAmount:N0}");
        item.Node.SetActive(arg.rewardList.Count == 1);
        awards.SetActive(arg.rewardList.Count > 1);
        if (arg.rewardList is [var only])
            GoalPicture.Show(item, only.rewardImage);
        else
            awards.ShowRows(arg.rewardList, PullNewUserAwardItem.Show);
        m_panel.SetActive(arg.delayShowUI <= 0);
        if (arg.delayShowUI > 0)
            After(arg.delayShowUI, () => m_panel.SetActive(true));
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();

    protected override void BeforeClose()
    {
        base.BeforeClose();
        awardData.onCloseAction?.Invoke();
    }
}

/// <summary>One of several prizes.</summary>
static class PullNewUserAwardItem
{
    public static void Show(Node card, PullNewCommonAwardItem award)
    {
        GoalPicture.Show(card.FindBelow("icon")!.GetComponent<Image>()!, award.rewardImage);
        card.FindBelow("txtNum")!.GetComponent<Text>()!.Content = award.isPhysicalReward
            ? string.Create(CultureInfo.InvariantCulture, $"${award.priceDisplay:0.##}") : award.rewardCount.ToString("N0", CultureInfo.InvariantCulture);
    }
}

/// <summary>The goals, of which one is chosen.</summary>
public sealed class UIPullNewUsersSelect : PopupUIBase
{
    [Bind] readonly Button btn_rule = null!;
    [Bind] readonly Button btn_confirm = null!;
    [Bind] readonly Node view = null!;

    static PullNewUsersData Data => PullNewUsersLogic.Inst.LogicData;

    protected override void InitComponent()
    {
        Bind(btn_rule, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewH5Rule, new H5RuleInfo(H5RuleType.PullNewUserRule)));
        Bind(btn_confirm, Confirm);
    }

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear<List<RecruitNewRewardModel>?>(VornaSwaggerProtocal.RewardList, _ =>
        {
            Data.LoadSelectCache();
            Fill();
        });
        Hear<bool>(VornaSwaggerProtocal.ChooseTaskReward, _ => OnChosen());
    }

    protected override void UpdateInfo()
    {
        PullNewUsersLogic.Inst.RewardList();
        Fill();
    }

    void Fill()
    {
        view.ShowRows(Data.rewards ?? [], (card, goal) => card.GetComponent<PullNewUserAwardSelectItem>()!.Show(goal, Data.selectReward?.rewardKey == goal.rewardKey, Select));
        btn_confirm.GetComponent<Image>()!.Style = Data.selectReward == null ? "btn grey" : "btn saffron";
    }

    void Select(RecruitNewRewardModel goal)
    {
        Data.Select(goal);
        Fill();
    }

    static void Confirm()
    {
        if (Data.selectReward is not { } goal)
        {
            UIManager.Inst.ToastByID("pn_error3");
            return;
        }
        var installation = RecruitNewParamModel.New();
        VornaSwaggerApi.ChooseTaskReward(new()
        {
            version = installation.version,
            plate = installation.plate,
            shuzilmId = installation.shuzilmId,
            shuzilmOAID = installation.shuzilmOAID,
            deviceId = installation.deviceId,
            tidefinData = installation.tidefinData,
            rewardKey = goal.rewardKey,
        });
    }

    void OnChosen()
    {
        OnCloseBtnDown();
        if (!UIManager.Inst.ExistUI(UIDataMgr.UIPullNewUsers))
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewUsers);
            return;
        }
        PullNewUsersLogic.Inst.AccountRecruitNewInfo();
        PullNewUsersLogic.Inst.AccountTaskRecord();
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();
}

/// <summary>A goal, and how many friends it takes.</summary>
public sealed class PullNewUserAwardSelectItem : BaseBehaviour
{
    [Bind] readonly Image icon = null!;
    [Bind] readonly Node valueNode = null!;
    [Bind("valueNode/text_value")] readonly Text text_value = null!;
    [Bind] readonly Text text_name = null!;
    [Bind("tips/people")] readonly Image people = null!;
    [Bind("tips/text_tips")] readonly Text text_tips = null!;
    [Bind] readonly Node imge_select = null!;

    RecruitNewRewardModel? goal;
    Action<RecruitNewRewardModel>? select;

    protected override void OnCreated() => Bind(GetComponent<Button>(), () =>
    {
        if (goal != null)
            select?.Invoke(goal);
    });

    public void Show(RecruitNewRewardModel data, bool isSelected, Action<RecruitNewRewardModel> tapped)
    {
        (goal, select) = (data, tapped);
        GoalPicture.Show(icon, data.rewardImage);
        text_name.Content = GoalPicture.Name(data.rewardNameEs, data.rewardNameEn);
        text_tips.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("pn_condition"), data.inviteCountMin, data.inviteCountMax);
        valueNode.SetActive(data.isPhysicalReward || data.validityPeriod > 0);
        text_value.Content = data.isPhysicalReward
            ? string.Create(CultureInfo.InvariantCulture, $"${data.priceDisplay:0.##}") : TextFormat.Fill(LocalizationManager.GetLocalizationData("event_days"), data.validityPeriod);
        imge_select.SetActive(isSelected);
        GetComponent<Image>()!.Style = isSelected ? "row self" : "card";
        people.Color = text_tips.Color = StyleSheet.Colour(isSelected ? "saffron-ink" : "ink-soft");
    }
}

/// <summary>A new player's way to his welcome gift.</summary>
public sealed class UIPullNewUsersInputCode : PopupUIBase
{
    [Bind("plate/Title")] readonly Text title = null!;
    [Bind] readonly WelcomeSteps steps = null!;

    static PullNewUsersData Data => PullNewUsersLogic.Inst.LogicData;

    protected override void InitComponent()
    {
        steps.Init(PullNewUsersLogic.Inst.WriteInvitationCode, OnCloseBtnDown);
        TrackEventManager.TagExpo("3000069", "invite_new_user", "invite_new_user", "popup_name", "newplayer_rewards_b");
    }

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear<bool>(VornaSwaggerProtocal.WriteInvitationCode, _ =>
        {
            if (PlayerData.Inst.HasPlayed)
                OnCloseBtnDown();
            else
                steps.ShowSteps(false, true, "");
        });
    }

    protected override void UpdateInfo()
    {
        title.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("invite_welcome_name"), PlayerData.Inst.name);
        steps.ShowSteps(PlayerData.Inst.HasPlayed, !Data.isNewAccount, "");
        steps.ShowPrizes(Data.newRewardList ?? [], static (card, reward) =>
            PullNewUserAwardItem.Show(card.Node, new PullNewCommonAwardItem(reward.rewardImage ?? "", reward.rewardCount, reward.isPhysicalReward, reward.priceDisplay)));
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();
}

/// <summary>Says where play money goes. Nobody is ever asked for an address.</summary>
public sealed class UIPullNewUsersExchangeInfo : PopupUIBase
{
    [Bind] readonly Node InputNode = null!;
    [Bind("InputNode/to/text_email")] readonly Text text_email = null!;
    [Bind("InputNode/kind/text")] readonly Text kind = null!;
    [Bind] readonly Text text_result = null!;
    [Bind] readonly Button btn_confirm = null!;

    static EmailAndCurrencyType? Where => PullNewUsersLogic.Inst.LogicData.emailAndCurrencyType;

    protected override void InitComponent() => Bind(btn_confirm, () =>
    {
        if (InputNode.ActiveSelf)
            PullNewUsersLogic.Inst.UpdateCurrencyType(Where?.currencyType ?? 1);
        else
            OnCloseBtnDown();
    });

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear<bool>(VornaSwaggerProtocal.UpdateCurrencyType, _ => ShowResult(true));
    }

    protected override void UpdateInfo()
    {
        ShowResult(false);
        text_email.Content = Where?.email ?? PlayerData.Inst.name;
        kind.Content = Where?.currencyTypeSelectOptions?.Find(static option => option.currencyType == Where.currencyType)?.display ?? "";
        text_result.Content = LocalizationManager.GetLocalizationData("pn_tips11");
    }

    void ShowResult(bool isDone)
    {
        InputNode.SetActive(!isDone);
        text_result.Node.SetActive(isDone);
    }

    protected override void OnCloseBtnDown()
    {
        DestroyUIForm();
        PullNewUsersLogic.Inst.AccountRecruitNewInfo();
    }
}

/// <summary>The time for a goal is over.</summary>
public sealed class UIPullNewUsersFail : PopupUIBase, IOpensWith<string>
{
    const string TryAgain = "not_completed_keep_trying";

    [Bind] readonly Text text = null!;

    bool isNeedRequest;

    public void Display(string arg)
    {
        text.Content = LocalizationManager.GetLocalizationData(arg);
        isNeedRequest = arg == TryAgain;
    }

    protected override void OnCloseBtnDown()
    {
        DestroyUIForm();
        PullNewUsersLogic.Inst.CheckOK(isNeedRequest ? PullNewUsersLogic.SawMissed : PullNewUsersLogic.SawEnd, true);
    }
}

/// <summary>What friends win brings a little more.</summary>
public sealed class UIPullNewUsersMore : PopupUIBase
{
    [Bind] readonly Button btn_rule = null!;
    [Bind("own/headInfo")] readonly HeadInfo headInfo = null!;
    [Bind("own/name")] readonly Text ownName = null!;
    [Bind("own/income/text_income")] readonly Text text_income = null!;
    [Bind("own/invited/text")] readonly Text text_inivted = null!;
    [Bind("own/people/text")] readonly Text text_people_count = null!;
    [Bind] readonly List view = null!;

    List<RecruitNewMoreRewardRecordModel>? records;

    protected override void InitComponent()
    {
        Bind(btn_rule, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewH5Rule, new H5RuleInfo(H5RuleType.PUllNewUserMore)));
        view.Rows(() => records, static record => record.accountId, static (ListItem row, RecruitNewMoreRewardRecordModel record) =>
        {
            row.Node.FindBelow("HeadInfo2")!.GetComponent<HeadInfo>()!.Show((int)record.accountId, record.headUrl);
            row.Node.FindBelow("name")!.GetComponent<Text>()!.Content = record.name ?? "";
            row.Node.FindBelow("text_time")!.GetComponent<Text>()!.Content = THelper.GetSmartDateStatus(record.time);
            row.Node.FindBelow("Money")!.GetComponent<Text>()!.Content = string.Create(CultureInfo.InvariantCulture, $"+{record.allRewardCount:N0}");
        });
        TrackEventManager.TagExpo("3000067", "invite_new_user", "invite_new_user", "popup_name", "more_rewards");
    }

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear<RecruitNewMoreRewardModel?>(VornaSwaggerProtocal.RecruitNewMoreReward, Show);
        Hear(EventManager.Inst.DateChanged, view.Refresh);
    }

    protected override void UpdateInfo()
    {
        headInfo.ShowMe();
        ownName.Content = PlayerData.Inst.name;
        PullNewUsersLogic.Inst.RecruitNewMoreReward();
    }

    void Show(RecruitNewMoreRewardModel? data)
    {
        if (data == null)
            return;
        text_income.Content = data.totalCount.ToString("N0", CultureInfo.InvariantCulture);
        text_inivted.Content = data.recruitNewAccount.ToString(CultureInfo.InvariantCulture);
        text_people_count.Content = data.totalAccount.ToString(CultureInfo.InvariantCulture);
        records = data.records ?? [];
        view.Refresh(fromTop: true);
        if (data.addAmount >= 1)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewUsersAward, new UIPullNewUsersAwardData
            {
                content = TextFormat.Fill(LocalizationManager.GetLocalizationData("pn_tips7"), data.addAmount),
                rewardAddAmount = data.addAmount,
            });
        }
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();
}
