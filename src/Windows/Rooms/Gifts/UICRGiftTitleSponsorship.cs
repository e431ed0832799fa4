using Game.Hall.PlayerInfo;
using GameHall;
using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Who has given somebody the most of a gift this month: the first has the title.</summary>
public sealed class UICRGiftTitleSponsorship : MovePopup, IOpensWith<CRGiftTitleSponsorshipTransData>
{
    [Bind("Panel")] readonly StyleGroup styleGroup = null!;
    [Bind] readonly Image imgCurrentGift = null!;
    [Bind] readonly Text giftName = null!;
    [Bind] readonly Text txtUITitle = null!;
    [Bind] readonly Button btnRule = null!;
    [Bind] readonly Node goEmpty = null!;
    [Bind] readonly Node goAceInfoContainer = null!;
    [Bind] readonly HeadInfo imgAceGiftTitleHead = null!;
    [Bind] readonly EmojiText.EmojiText txtAceName = null!;
    [Bind("txtAceName")] readonly VIPNameEffect aceColours = null!;
    [Bind] readonly Text txtAceSendGiftNum = null!;
    [Bind("m_view2")] readonly List others = null!;
    [Bind] readonly Node goBottom = null!;
    [Bind] readonly Button btnBottomGoSend = null!;

    CRGiftTitleSponsorshipTransData? _data;
    CRGiftsData? crGiftsTransdata;
    List<GiftExhibitionUser> givers = [];

    static RoomData Room => RoomLogic.Inst.LogicData;

    protected override void InitComponent()
    {
        others.Rows(() => givers.Skip(1).ToArray(), static giver => giver.userId, static (RoomGiftTitleRankItem row, GiftExhibitionUser giver) => row.RefreshItem(giver));
        others.OnPull(done => RequestData(() => done(0)), null);
        Bind(btnRule, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIRule, new LocalRuleInfo { TextContent = "gifttitle_rules_tips" }));
        Bind(btnBottomGoSend, OnBottomSendBtnDown);
    }

    public void Display(CRGiftTitleSponsorshipTransData data)
    {
        (_data, crGiftsTransdata) = (data, null);
        LoadTheme(data);
        goBottom.SetActive(data.bIsFromCRGiftWall && data.lPlayerId != PlayerData.Inst.id);
        imgCurrentGift.Sprite = null;
        (giftName.Content, txtUITitle.Content) = ("", "");
        Show([]);
        goEmpty.SetActive(false);
        RequestData();
    }

    void RequestData(Action? ended = null) => RoomLogic.RequestGiftTitleSponsorship(this, _data!.lPlayerId, _data.giftId, LoadData, ended);

    /// <summary>The window wears what the page of its player wears.</summary>
    void LoadTheme(CRGiftTitleSponsorshipTransData data)
    {
        if (data.lPlayerId == PlayerData.Inst.id)
            styleGroup.LoadTheme(SkinLogic.Inst.GetWearedSkinId(SkinType.PlayerInfoTheme), false);
        else if (Room.GetOnlineUserModelByUid(data.lPlayerId) is { } user)
            styleGroup.Show(user);
        else
            styleGroup.LoadTheme(data.iThemeId, false);
    }

    void LoadData(RespGiftRecvExhibition res)
    {
        imgCurrentGift.LoadUrl(res.propIcon);
        giftName.Content = Text.Literal(res.propName ?? "");
        txtUITitle.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("gifttitle_title"), TimeHelper.RangeOfDays(res.titleBeginAt, res.titleEndAt));
        Show(res.Users);
    }

    void Show(List<GiftExhibitionUser> users)
    {
        givers = users;
        goEmpty.SetActive(users.Count == 0);
        goAceInfoContainer.SetActive(users.Count > 0);
        others.Refresh();
        if (users.Count == 0)
            return;
        imgAceGiftTitleHead.Show((int)users[0].userId, users[0].headPhoto, users[0].headStyle);
        aceColours.ShowEffect(users[0].colorfulNickname);
        txtAceName.OptimizeName(users[0].Name ?? "", 16, maxWidth: 400);
        txtAceSendGiftNum.Content = $"×{users[0].sendNum:N0}";
    }

    /// <summary>The panel of gifts opens once this window has gone.</summary>
    void OnBottomSendBtnDown()
    {
        if (RoomGiftLogic.Inst.LogicData.GetPropById(_data!.giftId) is not { } gift)
        {
            UIManager.Inst.ToastByID("gifttitle_giftinvalid");
            return;
        }
        crGiftsTransdata = new CRGiftsData(1, Room.GetOnlineUserModelByUid(_data.lPlayerId) ?? _data.wall, gift.Id) { isCommonTabDisabled = true };
        OnCloseBtnDown();
    }

    protected override void OnCloseBtnDown() => UIManager.Inst.CloseUIForms(UIDataMgr.UICRGiftTitleSponsorship, Return);

    /// <summary>Whoever came from a wall goes back to it, unless he gives something.</summary>
    void Return()
    {
        if (_data?.wall is not { } owner)
            return;
        _data = null;
        if (crGiftsTransdata != null)
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, crGiftsTransdata);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRGiftWall, owner);
    }
}

/// <summary>Somebody who has given less than the first.</summary>
public sealed class RoomGiftTitleRankItem : Component
{
    [Bind] readonly Text txtRank = null!;
    [Bind] readonly HeadInfo imgGiftTitleHead = null!;
    [Bind] readonly EmojiText.EmojiText txtName = null!;
    [Bind("txtName")] readonly VIPNameEffect colours = null!;
    [Bind] readonly Text txtNum = null!;

    public void RefreshItem(GiftExhibitionUser user)
    {
        txtRank.Content = user.Rank == 0 ? "10+" : $"{user.Rank}";
        imgGiftTitleHead.Show((int)user.userId, user.headPhoto, user.headStyle);
        colours.ShowEffect(user.colorfulNickname);
        txtName.OptimizeName(user.Name ?? "", 16, maxWidth: 500);
        txtNum.Content = $"×{user.sendNum:N0}";
    }
}
