using System.Globalization;
using System.Numerics;
using Vorna;
using Vorna.Engine;
using Vorna.Promise;
using VornaSwagger;

namespace Game.Hall;

/// <summary>Inviting with a code: for whoever has friends to bring, and for whoever was brought.</summary>
public sealed class UIInvitation : PopupUIBase, IOpensWith<AccountAcquisitionInfoModel>
{
    /// <summary>Kinds of packs, and tabs.</summary>
    const int Newcomer = 1, Each = 2, Together = 3, Invite = 0, Invited = 1;

    /// <summary>What the tabs take of the panel.</summary>
    const float TabRoom = 130;

    [Bind] readonly TabGroup toggleController = null!;
    [Bind] readonly Node invitePage = null!;
    [Bind("invitePage/code/text")] readonly Text codeTxt = null!;
    [Bind("invitePage/code/copy")] readonly Button m_btn = null!;
    [Bind("invitePage/rule")] readonly Button m_btnInviteRule = null!;
    [Bind("invitePage/single")] readonly UISingleReward inviteSingleRewards = null!;
    [Bind("invitePage/together")] readonly InviteCumulationRewards inviteCumulationRewards = null!;
    [Bind] readonly UIInvitedReward invitedReward = null!;
    [Bind("invitedReward/rule")] readonly Button m_btnInvitedRule = null!;
    [Bind] readonly UIRewardDes uiRewardDes = null!;

    AccountAcquisitionInfoModel? _data;
    Vector2 panelSize;

    bool CheckInviteStatus => _data is { isShowInvite: true };

    bool CheckInvitedStatus => _data is { isShowNew: true } && TimeHelper.ServerSeconds < _data.showEndTimeSpan;

    protected override void InitComponent()
    {
        panelSize = m_panel.SizeDelta;
        toggleController.OnValueChanged.Add(tab => OnTogValueChanged(tab.Tab.index));
        Bind(m_btn, CopyCode);
        Bind(m_btnInviteRule, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.InviteNew)));
        Bind(m_btnInvitedRule, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.InvitedNew)));
        invitedReward.Steps.Init(invitedReward.SubmitCode, OnCloseBtnDown);
    }

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear<AccountAcquisitionInfoModel?>(VornaSwaggerProtocal.AccountAcquisitionInfo, info =>
        {
            if (info != null)
                Show(info);
        });
        Hear(EventManager.Inst.AcquisitionReceiveReward, AcquisitionReceiveReward);
        Hear(EventEnum.TIMEPASS, UpdateTime);
    }

    protected override void Ask() => RightCollectEntranceLogic.Inst.RequestInvite();

    public void Display(AccountAcquisitionInfoModel arg) => Show(arg);

    void Show(AccountAcquisitionInfoModel info)
    {
        _data = info;
        codeTxt.Content = info.inviteCode ?? "";
        var packs = info.giftPackModels ?? [];
        inviteSingleRewards.UpdateShow(info.id, packs.Find(static pack => pack.type == Each));
        inviteCumulationRewards.UpdateShow(info.id, info.inviteNum, packs.FindAll(static pack => pack.type == Together));
        invitedReward.UpdateShow(info.id, info.commitCode ?? "", packs.Find(static pack => pack.type == Newcomer));
        UpdateTime();
        CheckBtnStatus();
    }

    void CheckBtnStatus()
    {
        var (invite, invited) = (CheckInviteStatus, CheckInvitedStatus);
        if (!invite && !invited)
        {
            OnCloseBtnDown();
            return;
        }
        var hasTabs = invite && invited;
        toggleController.Node.SetActive(hasTabs);
        m_panel.SizeDelta = panelSize - new Vector2(0, hasTabs ? 0 : TabRoom);
        var tab = !invite ? Invited : !invited ? Invite : toggleController.index;
        toggleController.index = tab;
        ShowPage(tab);
    }

    void OnTogValueChanged(int index)
    {
        if (_data == null)
            return;
        var page = index == Invited ? "new_benefits_popup" : "new_invite_popup";
        TrackEventManager.Tag("1000015", "popup_expo", page, 3, "popup_name", page);
        uiRewardDes.Hide();
        ShowPage(index);
    }

    void ShowPage(int index)
    {
        invitePage.SetActive(index == Invite);
        invitedReward.Node.SetActive(index == Invited);
    }

    void UpdateTime()
    {
        if (_data is not { isShowNew: true } info)
            return;
        var left = info.showEndTimeSpan - TimeHelper.ServerSeconds;
        invitedReward.UpdateTimeLimit(left <= 0, info.showEndTimeSpan == uint.MaxValue ? "" : TimeHelper.TimeBackwardOld(left, useSec: true, zeroText: "0"));
        if (left <= 0)
            CheckBtnStatus();
    }

    void CopyCode()
    {
        TrackEventManager.TagClick("new_invite_popup", "new_invite_share_click", "100401");
        Clipboard.Text = codeTxt.Content;
        UIManager.Inst.ToastByID("copy_code_success");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIShareTools.With((ShareType.InviteCode, false)));
    }

    static void AcquisitionReceiveReward(List<TreasureInfoModel> rewards)
    {
        RightCollectEntranceLogic.Inst.RequestInvite();
        if (rewards.Count == 0)
            return;
        UIManager.Inst.EndToast();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData { items = UIGetObjectData.ItemsOf(rewards), btnNameOK = "result_collect", FlushCurrency = true });
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();
}

/// <summary>Presents for some friends together.</summary>
public sealed class InviteCumulationRewards : Component
{
    [Bind] readonly Node group = null!;
    [Bind] readonly Image process = null!;
    [Bind] readonly Text inviteNum = null!;

    public void UpdateShow(int configId, int num, List<AcquisitionGiftPackModel> packs)
    {
        Node.SetActive(packs.Count > 0);
        inviteNum.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("invite_friends_so_far"), num);
        group.ShowRows(packs, (cell, pack) => cell.GetComponent<UICumulationEffect>()!.Show(
            pack.nodeNum.ToString(CultureInfo.InvariantCulture), pack.status == 1, pack.status == 2, [.. (pack.rewardModels ?? []).Select(InvitePrizes.ToPrize)],
            () => PlazaHttpRequest.AcquisitionReceiveReward(configId, pack.giftPackNum, pack.nodeNum, pack.type)));
        process.FillAmount = CumulationRewards.ShareOf(num, [.. packs.Select(static pack => pack.nodeNum)], CumulationRewards.Hidden);
    }
}

/// <summary>The present for each friend.</summary>
public sealed class UISingleReward : BaseBehaviour
{
    [Bind] readonly Node rewards = null!;
    [Bind] readonly Button collect = null!;
    [Bind("collect/Label/Text")] readonly Text inviteNum = null!;

    AcquisitionGiftPackModel? _data;
    int _configId;

    protected override void OnCreated() => Bind(collect, () =>
    {
        if (_data is { status: > 0 } pack)
            PlazaHttpRequest.AcquisitionReceiveReward(_configId, pack.giftPackNum, pack.nodeNum, pack.type).Finally(collect.AwaitAnswer());
    });

    public void UpdateShow(int configId, AcquisitionGiftPackModel? pack)
    {
        if (pack == null)
            return;
        (_configId, _data) = (configId, pack);
        rewards.ShowRows(pack.rewardModels ?? [], static (card, reward) => InvitePrizes.Show(card.GetComponent<RewardWidget>()!, reward));
        collect.Node.SetActive(pack.status > 0);
        inviteNum.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("invite_collect_n"), pack.giftPackNum);
    }
}

/// <summary>The page of somebody who was invited.</summary>
public sealed class UIInvitedReward : BaseBehaviour
{
    [Bind] readonly Button m_bindBtn = null!;
    [Bind] readonly Button m_btn = null!;
    [Bind] readonly Text limitTime = null!;

    AcquisitionGiftPackModel? _data;
    bool timeline;
    int configId;

    [Bind] readonly WelcomeSteps steps = null!;

    public WelcomeSteps Steps => steps;

    protected override void OnCreated()
    {
        Bind(m_bindBtn, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIFaceBookLogin, null));
        Bind(m_btn, RewardGet);
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.InviteCodeCommit, InviteCodeCommit);
        Hear(EventManager.Inst.OnAccountBind, UpdateBind);
    }

    /// <summary>Only a guest can lose his account.</summary>
    void UpdateBind() => m_bindBtn.Node.SetActive(PlayerData.Inst.IsTourist);

    public void UpdateShow(int config, string code, AcquisitionGiftPackModel? gift)
    {
        (configId, _data) = (config, gift);
        UpdateBind();
        Steps.ShowSteps(PlayerData.Inst.HasPlayed || gift?.status > 0, code.Length > 0, code);
        Steps.ShowPrizes(gift?.rewardModels ?? [], InvitePrizes.Show);
        m_btn.GetComponent<Image>()!.Style = gift?.status == 1 ? "btn saffron" : "btn grey";
    }

    public void UpdateTimeLimit(bool end, string time)
    {
        timeline = end;
        limitTime.Content = end ? LocalizationManager.GetLocalizationData("expired") : time;
    }

    void RewardGet()
    {
        if (_data is not { status: not 2 } gift)
            return;
        if (gift.status == 1)
            PlazaHttpRequest.AcquisitionReceiveReward(configId, gift.giftPackNum, gift.nodeNum, gift.type).Finally(m_btn.AwaitAnswer());
        else
            UIManager.Inst.ToastByID(timeline ? "activity_over" : "complete_tasks_to_get");
    }

    public Promise<bool, Exception> SubmitCode(string code) => PlazaHttpRequest.InviteCodeCommit(configId, code);

    static void InviteCodeCommit(bool success)
    {
        if (!success)
            return;
        UIManager.Inst.ToastByID("commit_code_success");
        RightCollectEntranceLogic.Inst.RequestInvite();
    }
}

/// <summary>The prizes of invitations, as other prizes are shown.</summary>
static class InvitePrizes
{
    public static JsonRewardTypeModel ToPrize(AcquisitionGiftPackRewardModel reward) => new()
    {
        rewardType = reward.rewardType,
        rewardTypeValue = reward.rewardValue,
        propType = reward.propType,
        rewardImgUrl = reward.rewardUrl,
        rewardMinCount = reward.rewardCount,
        rewardMaxCount = reward.rewardCount,
    };

    public static void Show(RewardWidget card, AcquisitionGiftPackRewardModel reward) => card.Load(reward.rewardUrl, (LocalAssetType)reward.rewardType, reward.rewardValue, reward.rewardCount);
}
