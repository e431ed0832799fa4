using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The entrance at the end side that turns: films for coins, and campaigns for inviting others.</summary>
public sealed class RightCollectEntrancePageView : BasePageView<ICollectEntrance>
{
    const string TipKey = "InviteNewShowTips";

    /// <summary>The tip beside the page for inviting new players. It is no part of the page, whose list would cut it off.</summary>
    [Bind] readonly Node tips = null!;

    static CollectEntranceData Data => RightCollectEntranceLogic.Inst.LogicData;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Hear<AccountAcquisitionInfoModel>(VornaSwaggerProtocal.AccountAcquisitionInfo, _ => Refresh());
        Hear<RecruitNewAccountShowInfoModel>(VornaSwaggerProtocal.AccountRecruitNewShowInfo, _ => Refresh());
        Hear<AccountAdShopNewModel>(VornaSwaggerProtocal.AccountAdShopV2, _ => Refresh());
    }

    void Refresh() => RefreshView(GetActiveList());

    protected override List<ICollectEntrance> GetActiveList()
    {
        Data.ResetDirty();
        return [.. Data.Entrances.Where(static entrance => entrance.CheckIsActive())];
    }

    protected override bool IsSamePage(ICollectEntrance one, ICollectEntrance other) => one.GetType() == other.GetType();

    /// <summary>The same kinds in the same order: a page needs no more.</summary>
    protected override bool IsSequenceEqual(List<ICollectEntrance>? newList) => newList == null || list == null
        ? newList == list
        : list.Select(static entrance => entrance.GetHashCode()).SequenceEqual(newList.Select(static entrance => entrance.GetHashCode()));

    protected override ListItem? GetItemByIndex(List view, int index) => list![CaculateRealIndex(index)] switch
    {
        AccountAcquisitionInfoModel => Make(view, "invite", OnOpenInvite),
        AccountAdShopNewModel films => MakeAdShop(view, films),
        RecruitNewAccountShowInfoModel campaign => MakeInviteNew(view, campaign),
        _ => null,
    };

    static ListItem Make(List view, string template, Action tapped)
    {
        var item = view.NewItem(template)!;
        var button = item.Node.GetComponentInChildren<Button>(true)!;
        button.onClick.Clear();
        button.onClick.Add(tapped);
        return item;
    }

    ListItem MakeAdShop(List view, AccountAdShopNewModel films)
    {
        var item = Make(view, "adShop", OnOpenAdShop);
        item.Node.FindBelow("RedDot")!.SetActive(films.isDouble);
        if (films.isDouble)
            item.Node.FindBelow("TxtNum")!.GetComponent<Text>()!.Content = string.Create(CultureInfo.InvariantCulture, $"{films.doubleRewardMultiple * 100}%");
        return item;
    }

    ListItem MakeInviteNew(List view, RecruitNewAccountShowInfoModel campaign)
    {
        var item = Make(view, "inviteNew", OnOpenNewInvite);
        item.Node.FindBelow("PullNew")!.SetActive(campaign.isJoin);
        item.Node.FindBelow("CDK")!.SetActive(!campaign.isJoin && campaign.isNewAccount);
        item.Node.FindBelow("reddot")!.SetActive(campaign.isRedPoint);
        return item;
    }

    static void OnOpenAdShop() => UIManager.Inst.ShowUIForms(UIDataMgr.UIAdvertisingMall, (Data.AdShopData!, 2));

    static void OnOpenInvite()
    {
        if (Data.InviteData is not { } info)
            return;
        TrackEventManager.TagClick(TrackPName.BATTLE, "battle_new_invite_icon_click", "100400");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIInvitation, info);
    }

    static void OnOpenNewInvite()
    {
        if (Data.NewPullNewData is not { } campaign)
            return;
        if (campaign.isBan || campaign.isInBlackList)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
            {
                title = LocalizationManager.GetLocalizationData("note"),
                content = LocalizationManager.GetLocalizationData("pn_tips18"),
                yes = LocalizationManager.GetLocalizationData("ok"),
            });
        }
        else if (campaign.isJoin)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewUsers);
            TrackEventManager.Tag("1000024", "invite_new_user", "invite_new_user", 1, "button_name", "into_click", "btn_id", "100550");
        }
        else if (campaign.isNewAccount)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewUsersInputCode);
        }
    }

    /// <summary>Once a day the page for inviting new players explains itself, when no box lies over it, and until the next page is seen.</summary>
    protected override void OnSnapNearestChange(List view, ListItem item)
    {
        base.OnSnapNearestChange(view, item);
        var isTold = item.Template == "inviteNew" && (tips.ActiveSelf || !PlayerPrefsUtil.IsKeySameDay(TipKey, "_")
            && item.Node.FindBelow("PullNew")!.ActiveSelf && GameHallData.currentMainType == MainType.BATTLE && !UIManager.Inst.HasOpenedPopup);
        if (isTold)
            PlayerPrefsUtil.SetKeyTime(TipKey, "_");
        tips.SetActive(isTold);
    }
}
