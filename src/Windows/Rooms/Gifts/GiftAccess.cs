using Vorna;
using Vorna.Engine;
using Web;
using Xclient;

namespace ChatRoom;

/// <summary>Some gifts are for members of the club, or for royals, only. Says whether the chosen one can go, and shows the way to whoever may not give it.</summary>
public sealed class GiftAccess : BaseBehaviour
{
    [Bind] readonly ActiveSceneNodeByIndex notSendTipsNodeActive = null!;
    [Bind] readonly Button btn_send = null!;
    [Bind] readonly Image imgSend = null!;
    [Bind("notSendTipsNodeActive/box")] readonly Button insideBox = null!;
    [Bind] readonly Button joinClubNode = null!;
    [Bind] readonly Button whyJoinClubNode = null!;
    [Bind("notSendTipsNodeActive/clubMemberNode")] readonly Button clubMemberNode = null!;
    [Bind("clubMemberNode/memberInfo")] readonly Text memberInfo = null!;
    [Bind] readonly Button btnBecomeRoyal = null!;
    [Bind] readonly Button myRoyal = null!;

    Prop? gift;
    bool isAllowed;

    /// <summary>The last one is still on its way, and no other goes until its answer has come.</summary>
    public bool IsWaiting
    {
        get;
        set
        {
            field = value;
            ShowButton();
        }
    }

    static int ClubLevel => RoomLogic.Inst.LogicData.userModel.Value?.memberLevel ?? 0;

    protected override void OnCreated()
    {
        Bind(insideBox, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIBlindboxRule, gift));
        Bind(btnBecomeRoyal, () => OpenRoyalPage(gift?.NobleLevel ?? 1));
        Bind(myRoyal, () => OpenRoyalPage(PlayerData.Inst.GetRoyalLevel()));
        Bind(joinClubNode, () =>
        {
            MicOperateHelper.Join();
            TrackEventManager.TagClick("gift_shop", "into_club_click", "100581");
        });
        Bind(clubMemberNode, () =>
        {
            UIManager.Inst.CloseUIForms(UIDataMgr.UICRGifts);
            UIManager.Inst.ShowUIForms(UIDataMgr.UIMemberTeam, null);
        });
        Bind(whyJoinClubNode, () =>
        {
            UIFullScreenWebView.url = RuleDefine.MemberClubRule;
            UIManager.Inst.ShowUIForms(UIDataMgr.UIFullScreenWebView);
        });
    }

    public void Show(Prop? chosen)
    {
        gift = chosen;
        ShowWhole();
        ShowSending();
    }

    /// <summary>Whoever belongs to nobody yet finds the way there in place of everything else.</summary>
    void ShowWhole()
    {
        const int Controls = 0, JoinClub = 1, BecomeRoyal = 2;
        GetComponent<ActiveSceneNodeByIndex>()!.Show(gift?.GetPropTag() switch
        {
            GiftTag.TagMember when ClubLevel < 1 => JoinClub,
            GiftTag.TagRoyal when !PlayerData.Inst.IsRoyal() => BecomeRoyal,
            _ => Controls,
        });
    }

    void ShowSending()
    {
        const int Nothing = 0, ClubTooLow = 1, Box = 2, RoyalTooLow = 3, Member = 4;
        var isClubTooLow = gift is { IsMg: 1 } && gift.MgLevel > ClubLevel;
        var isRoyalTooLow = gift is { IsNoble: 1 } && gift.NobleLevel > PlayerData.Inst.GetRoyalLevel();
        isAllowed = gift != null && !isClubTooLow && !isRoyalTooLow;
        notSendTipsNodeActive.Show(gift is { boxId: > 0 } ? Box : isClubTooLow && ClubLevel > 0 ? ClubTooLow : isRoyalTooLow ? RoyalTooLow : gift?.GetPropTag() == GiftTag.TagMember && ClubLevel > 0 ? Member : Nothing);
        memberInfo.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("club_level"), ClubLevel);
        ShowButton();
    }

    void ShowButton()
    {
        btn_send.Interactable = isAllowed && !IsWaiting;
        imgSend.Style = btn_send.Interactable ? "btn saffron" : "btn grey";
    }

    void OpenRoyalPage(int jumpRoyalLevel)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam(PelmarStore.PrivilegeTab.Royal, jumpRoyalLevel)
        {
            CloseAction = GetComponentInParent<UICRGifts>()!.ComeBack(),
        });
        TrackEventManager.TagClick("chat_room_gift", "chat_room_gift_click", "100519");
    }
}
