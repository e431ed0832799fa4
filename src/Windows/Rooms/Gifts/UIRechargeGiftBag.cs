using System.Globalization;
using Vorna;
using Vorna.Engine;
using VornaSwagger;

namespace ChatRoom;

/// <summary>Diamonds with something on top, for a few minutes.</summary>
public sealed class UIRechargeGiftBag : PopupUIBase, IOpensWith<AccountChatRoomGiftPackModel>
{
    [Bind] readonly CountDownTimer countDownTimer = null!;
    [Bind] readonly Node rechargeList = null!;
    [Bind] readonly Text diamonds = null!;
    [Bind] readonly Node giftArray = null!;
    [Bind] readonly Button btn_Recharge = null!;
    [Bind("btn_Recharge/Label/Text")] readonly Text price = null!;

    List<ChatRoomGiftPackConfigModel> giftBags = [];
    ChatRoomGiftPackConfigModel? selectGift;

    static RoomRechargeData Data => RoomRechargeLogic.Inst.LogicData;

    protected override void InitComponent() => Bind(btn_Recharge, Buy);

    protected override void RegisterEvents() => Hear(EventEnum.IapUpdate, ShowPacks);

    public void Display(AccountChatRoomGiftPackModel offer)
    {
        if (!offer.canBuy)
        {
            DestroyUIForm();
            return;
        }
        giftBags = offer.configModels ?? [];
        Select(giftBags.Find(static pack => pack.isDefault) ?? giftBags.FirstOrDefault());
        countDownTimer.OnTimerOverEvent = DestroyUIForm;
        countDownTimer.Play(Data.countDownTime);
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();

    void Select(ChatRoomGiftPackConfigModel? pack)
    {
        selectGift = pack;
        ShowPacks();
    }

    void ShowPacks()
    {
        rechargeList.ShowRows(giftBags, (tab, pack) =>
        {
            tab.GetComponent<Button>().AddClick(() => Select(pack), true);
            tab.GetComponent<Image>()!.Style = pack == selectGift ? "row self" : "card";
            tab.FindBelow("check")!.SetActive(pack == selectGift);
            tab.FindBelow("picture")!.GetComponent<Image>()!.Sprite = Pictures.Load($"Textures/Look/gems-{giftBags.IndexOf(pack) + 1}");
            tab.FindBelow("Money")!.GetComponent<Text>()!.Content = Number(pack.rewardCount);
        });
        diamonds.Content = Number(selectGift?.rewardCount ?? 0);
        var item = StoreLogic.Inst.GetStoreItem(selectGift?.productId);
        price.Content = item?.GetPrice() ?? "";
        btn_Recharge.Interactable = item != null;
        giftArray.ShowRows(selectGift?.rewardConfig ?? [], static (slot, gift) =>
        {
            slot.FindBelow("icon")!.GetComponent<Image>()!.LoadUrl(gift.propImageUrl);
            slot.FindBelow("count")!.GetComponent<Text>()!.Content = $"×{gift.rewardCount}";
        });
    }

    static string Number(int count) => count.ToString("N0", CultureInfo.InvariantCulture);

    void Buy()
    {
        if (selectGift is not { } pack || StoreLogic.Inst.GetStoreItem(pack.productId) is not { } item)
            return;
        Data.selectGiftBag = pack;
        IapLogic.Inst.StartPayOrder(new PreOrderAddParamModel(item.goods) { giftId = pack.id });
    }
}

/// <summary>At the side of the room, as long as the offer is there.</summary>
public sealed class RechargeEntry : BaseBehaviour
{
    [Bind] readonly Button offer = null!;
    [Bind("offer/left")] readonly Text left = null!;

    static RoomRechargeData Data => RoomRechargeLogic.Inst.LogicData;

    protected override void OnCreated() => offer.onClick.Add(static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIRechargeGiftBag, Data.packModel!));

    protected override void OnEnabled()
    {
        Refresh();
        Hear(EventEnum.TIMEPASS, Refresh);
    }

    void Refresh()
    {
        var seconds = Data.packModel == null ? 0 : Data.countDownTime;
        WindowMotion.Show(offer.Node, seconds > 0);
        if (seconds > 0)
            left.Content = $"{seconds / 60:00}:{seconds % 60:00}";
    }
}
