using Game.Hall.PlayerInfo;
using GameHall;
using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>What somebody in the room was given, and what he still misses. Opened with him.</summary>
public sealed class UICRGiftWall : MovePopup, IOpensWith<ClientUserModel>
{
    [Bind("Panel")] readonly StyleGroup styleGroup = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Text note = null!;
    [Bind] readonly Button btnRule = null!;
    [Bind] readonly List loopList = null!;

    ClientUserModel? owner;
    const int InRow = 4;

    List<GiftExhibitionSnap> gifts = [];

    /// <summary>He has gone on to one of the gifts, and can come back.</summary>
    bool looksOn;

    protected override void InitComponent()
    {
        loopList.Tiles(InRow, () => gifts, static gift => gift.PropId, (GiftWallItem cell, GiftExhibitionSnap gift) => cell.Load(gift, OpenTitle));
        Bind(btnRule, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIRule, new LocalRuleInfo { TextContent = "gifttitle_rules_tips" }));
    }

    protected override void Ask()
    {
        if (owner is { } user)
            RoomLogic.RequestGiftWall(this, user.GetUserId(), wall => Show(wall.GiftExhibitions));
    }

    public void Display(ClientUserModel user)
    {
        var isBack = looksOn && user == owner;
        (owner, looksOn) = (user, false);
        head.Show(user);
        styleGroup.Show(user);
        if (!isBack)
            Show([]);
    }

    void Show(List<GiftExhibitionSnap> wall)
    {
        gifts = wall;
        note.Content = wall.Count == 0 ? ""
            : TextFormat.Fill(LocalizationManager.GetLocalizationData("gift_wall_count"), owner?.GetName() ?? "", wall.Count(gift => !gift.Miss), wall.Count);
        loopList.Refresh();
    }

    /// <summary>Who has given the most of it.</summary>
    void OpenTitle(GiftExhibitionSnap gift)
    {
        var title = new CRGiftTitleSponsorshipTransData(gift.PropId, owner!.GetUserId(), PageLook.Of(owner, SkinType.PlayerInfoTheme), owner);
        looksOn = true;
        CloseUIForm();
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGiftTitleSponsorship, title);
    }
}

/// <summary>A gift, how many there were, and the head of whoever gave the most.</summary>
public sealed class GiftWallItem : Component
{
    /// <summary>The tag of gifts that have come lately.</summary>
    const int NewGift = 3;

    [Bind] readonly Image imgGift = null!;
    [Bind] readonly Text txtNum = null!;
    [Bind] readonly Node imageItemMask = null!;
    [Bind] readonly HeadInfo giver = null!;
    [Bind] readonly Node imgNew = null!;
    [Bind] readonly StoreTags storeTags = null!;

    GiftExhibitionSnap? shown;
    Action<GiftExhibitionSnap>? onChoose;

    protected override void OnCreated() => GetComponent<Button>()?.onClick.Add(() =>
    {
        if (shown is { Miss: false })
            onChoose?.Invoke(shown);
    });

    public void Load(GiftExhibitionSnap gift, Action<GiftExhibitionSnap> choose)
    {
        onChoose = choose;
        GetComponent<Image>()!.Fill = gift.Miss ? "#F6E3BE" : gift.Grade switch
        {
            GiftExhibitionCls.GoldGrade => "#FFF0B8 #FFD368",
            GiftExhibitionCls.RoyalGrade => "#F4EAFF #D5BBFF",
            GiftExhibitionCls.SilverGrade => "#E6F4FF #ABDDFF",
            _ => "#FFFFFF #E4F5F2",
        };
        imageItemMask.SetActive(gift.Miss);
        var isNew = gift.tagResources?.Contains(NewGift) == true;
        imgNew.SetActive(isNew);
        storeTags.Show(isNew ? [] : gift.tagResources ?? []);
        imgGift.Node.GetOrAddComponent<AlphaGroup>().Alpha = gift.Miss ? 0.35f : 1;
        txtNum.Content = gift.Miss ? "" : $"×{gift.Num:N0}";
        shown = gift;
        imgGift.LoadGift(gift.PropId);
        giver.Node.SetActive(gift.titleUserId != 0);
        if (gift.titleUserId != 0)
            giver.Show((int)gift.titleUserId, gift.titleUserHead);
    }
}
