using Vorna;
using Vorna.Engine;
using VornaSwagger;
using Web;

namespace ChatRoom;

/// <summary>The player has won the prize of the week, and chooses between vouchers and a great gift.</summary>
public sealed class UIGameVoucherWeekLottery : PopupUIBase, IOpensWith<RespLotteryWeekly>
{
    const int AsVouchers = 1, AsGift = 2;

    [Bind] readonly Button vouchers = null!;
    [Bind] readonly Button gift = null!;
    [Bind("vouchers/number")] readonly Text text_tickets = null!;
    [Bind("gift/picture")] readonly Image img_gift = null!;
    [Bind("gift/price/number")] readonly Text text_price = null!;
    [Bind] readonly Text text_content = null!;
    [Bind] readonly Button btn_claim = null!;
    [Bind] readonly Button btn_bag = null!;

    /// <summary>So far from the middle stand two things between which he chooses.</summary>
    const float Aside = 198, GlideTime = 0.25f;

    RespLotteryWeekly? model_data;
    int wish = AsVouchers;

    protected override void InitComponent()
    {
        Bind(vouchers, () => Choose(AsVouchers));
        Bind(gift, () => Choose(AsGift));
        Bind(btn_claim, Claim);
        Bind(btn_bag, static () =>
        {
            foreach (var window in (UIData[])[UIDataMgr.UIGameVoucherWeekLottery, UIDataMgr.UIGameVoucher, UIDataMgr.UIGuessedNumber])
                UIManager.Inst.DestoryUIForms(window);
            UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, null);
        });
    }

    public void Display(RespLotteryWeekly won)
    {
        model_data = won;
        text_tickets.Content = RoomIntegrateLogic.Plain(won.GameTickets);
        img_gift.LoadUrl(won.Prop?.ImgUrl);
        text_price.Content = won.Prop?.PropConf is { } conf ? RoomIntegrateLogic.Plain(conf.Price) : "";
        text_content.Key = "voucher_what";
        btn_claim.Interactable = true;
        btn_claim.Node.SetActive(true);
        btn_bag.Node.SetActive(false);
        vouchers.Node.SetActive(true);
        gift.Node.SetActive(won.Prop != null);
        (vouchers.Node.AnchoredPosition, gift.Node.AnchoredPosition) = (new(won.Prop == null ? 0 : -Aside, 0), new(Aside, 0));
        Choose(AsVouchers);
    }

    void Choose(int chosen)
    {
        if (!btn_claim.Node.ActiveSelf)
            return;
        wish = chosen;
        foreach (var (button, value) in ((Button, int)[])[(vouchers, AsVouchers), (gift, AsGift)])
        {
            button.Node.GetComponent<Image>()!.Style = value == chosen ? "row self" : "card";
            button.Node.Find("check")!.SetActive(value == chosen);
        }
    }

    void Claim()
    {
        if (model_data is not { } won)
            return;
        btn_claim.Interactable = false;
        RoomLogic.LotteryTakeAward(new ReqLotteryTakeAward { Type = LotteryType.LotteryWeekly, Id = wish }, reply =>
        {
            won.triggerReceive?.Invoke();
            if (IsDestroyed)
                return;
            btn_claim.Node.SetActive(false);
            btn_bag.Node.SetActive(reply.Id == AsGift);
            var (taken, left) = reply.Id == AsGift ? (gift, vouchers) : (vouchers, gift);
            WindowMotion.Show(left.Node, false);
            taken.Node.MoveTo(default, GlideTime);
            text_content.Key = reply.Id == AsGift ? "check_gifts_tips" : "game_ticket\u200B_explain";
            MusicManager.Inst.PlaySoundCleverly(SoundDefine.rewards);
        }, () =>
        {
            won.triggerReceive?.Invoke();
            if (!IsDestroyed)
                CloseUIForm();
        });
    }
}

/// <summary>Diamonds with which one takes part in the draws of the week, and more often than others.</summary>
public sealed class UIGameVoucherWeekGiftBag : PopupUIBase
{
    const int WithDraws = 2;

    [Bind] readonly Text text_content = null!;
    [Bind] readonly Button btn_buy = null!;
    [Bind("btn_buy/Label/Text")] readonly Text text_price = null!;

    ChatRoomGiftPackConfigModel? giftBag;

    protected override void InitComponent() => Bind(btn_buy, Buy);

    protected override void RegisterEvents() => Hear(EventEnum.UpdateVoucher, CloseUIForm);

    protected override void UpdateInfo()
    {
        // The box has its size before the answer.
        var button = btn_buy.Node.GetOrAddComponent<AlphaGroup>();
        (button.Alpha, button.Interactable) = giftBag == null ? (0, false) : (1, true);
        VornaSwaggerApi.AccountChatRoomGiftPack(new GiftPackInfoParamModel { version = GameConfigs.InsideVersion, giftPackType = WithDraws }).For(this).Then(reply =>
        {
            if (reply?.configModels is not [var first, ..])
                return;
            giftBag = first;
            (button.Alpha, button.Interactable) = (1, true);
            text_content.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("voucher_bag_line"), RoomIntegrateLogic.Plain(first.rewardCount), first.lotteryCount);
            text_price.Content = StoreLogic.Inst.GetStoreItem(first.productId)?.GetPrice() ?? "???";
        });
    }

    void Buy()
    {
        if (giftBag is not { } pack || StoreLogic.Inst.GetStoreItem(pack.productId) is not { } item)
            return;
        RoomRechargeLogic.Inst.LogicData.selectGiftBag = pack;
        IapLogic.Inst.StartPayOrder(new PreOrderAddParamModel(item.goods) { giftId = pack.id });
    }
}
