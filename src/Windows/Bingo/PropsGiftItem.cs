using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A pack of helpers. It is free, costs coins, diamonds or money, or a film is watched for it.</summary>
public sealed class PropsGiftItem : BaseBehaviour
{
    const int Free = 0, Coins = 1, Diamonds = 2, Film = 3, Money = 9, Hints = 10, UnknownError = 204;

    [Bind] readonly Image plate = null!;
    [Bind("plate/picture")] readonly Image picture = null!;
    [Bind] readonly Text title = null!;
    [Bind] readonly Node rewards = null!;
    [Bind] readonly Button buy = null!;
    [Bind("buy/coin")] readonly Image coin = null!;
    [Bind("buy/film")] readonly Node film = null!;
    [Bind("buy/price")] readonly Text price = null!;

    GiftPackInfoModel pack = new();
    bool isAdEvent;
    int m_pressNum;

    protected override void OnCreated() => buy.onClick.Add(OnBuyDown);

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.BtnPressNum, number => m_pressNum = number);
        Hear(EventEnum.IapUpdate, UpdatePrice);
    }

    public void SetItemInfo(GiftPackInfoModel item, bool withFilms)
    {
        (pack, isAdEvent) = (item, withFilms);
        var name = pack.imageUrl ?? "";
        picture.Sprite = Pictures.Load(name.StartsWith("chest", StringComparison.Ordinal) ? $"Textures/Look/{name}" : $"Textures/Emoji/{name}");
        plate.Fill = pack.spentType switch { Coins => "quality-2", Diamonds => "quality-3", Money => "quality-4", _ => "quality-1" };
        title.Content = BingoMatchData.GetTitle(pack.title);
        buy.About = pack.id;
        rewards.ShowRows(pack.detailConfig ?? [], ShowReward);
        UpdatePrice();
        ChangeBtnStatus();
    }

    static void ShowReward(Node place, GiftPackDetailConfigModel gift)
    {
        place.Find<Image>("icon")!.Sprite = OfflineIconLoader.LoadIcon(OfflineIconType.BingoProp, gift.propType);
        place.Find<Text>("count")!.Content = gift.propType == Hints
            ? TextFormat.Fill(LocalizationManager.GetLocalizationData("bingo_hours"), gift.rewardValue)
            : string.Create(CultureInfo.InvariantCulture, $"+{gift.rewardValue}");
    }

    StoreItem? StoreItem => StoreLogic.Inst.GetStoreItem(pack.productId);

    void UpdatePrice()
    {
        coin.Node.SetActive(pack.spentType is Coins or Diamonds);
        coin.Sprite = Pictures.Load(pack.spentType == Diamonds ? "Textures/Look/gem" : "Textures/Look/coin");
        film.SetActive(pack.spentType == Film);
        price.Content = pack.spentType switch
        {
            Free => LocalizationManager.GetLocalizationData("ids_ui_bingo_prop_free"),
            Coins or Diamonds => pack.spentAmount.ToString("N0", CultureInfo.InvariantCulture),
            Film => string.Create(CultureInfo.InvariantCulture, $"{pack.receiveNum}/{pack.limitNum}"),
            Money => StoreItem?.GetPrice() ?? "",
            _ => price.Content,
        };
    }

    void ChangeBtnStatus()
    {
        buy.Interactable = pack.canBuy;
        buy.GetComponent<Image>()!.Style = !pack.canBuy ? "btn grey" : pack.spentType switch { Free => "btn saffron", Film => "btn lagoon", Money => "btn green", _ => "btn white" };
    }

    void OnBuyDown()
    {
        if (pack.spentType == Film && !isAdEvent)
        {
            UIManager.Inst.ToastByID("ad_bingo_cannot_see");
            return;
        }
        if (m_pressNum > 0)
            return;
        switch (pack.spentType)
        {
            case Free:
                Ask("");
                break;
            case Coins or Diamonds:
                AskToPay();
                break;
            case Film:
                AdRewardLogic.Inst.PlayAdvert(AdType.BingoGift, OnFilmSeen);
                break;
            case Money when StoreItem is { } item:
                IapLogic.Inst.StartPayOrder(item.goods, new SimpleOrder { giftPackId = pack.id });
                break;
        }
    }

    void AskToPay()
    {
        var isForCoins = pack.spentType == Coins;
        var lack = UIManager.Inst.ExistUI(UIDataMgr.UIBingoMatchWait) ? LackCurrencyTip.Toast : LackCurrencyTip.MsgBox;
        if (!PlayerData.Inst.CostMoney(isForCoins ? MoneyType.GOLD : MoneyType.DIAMOND, (long)pack.spentAmount, lack))
            return;
        UIManager.Inst.ShowMsgBox(new MsgBoxInfo
        {
            TextValue = isForCoins ? "ids_ui_twobuystore_gold" : "ids_ui_twobuystore_dia",
            Params = [((long)pack.spentAmount).ToString("N0", CultureInfo.InvariantCulture), title.Content],
            FuncOK = () => Ask(""),
        });
    }

    void OnFilmSeen(AdInfo seen)
    {
        if (string.IsNullOrEmpty(seen.uuid))
            UIManager.Inst.ToastErrorByID(UnknownError);
        else
            Ask(seen.uuid);
    }

    void Ask(string uuid)
    {
        UIDataMgr.UIGameProps.Tell(GamePropsOP.SHOW_LOADING);
        BingoMatchLogic.Inst.SendGetGiftPack(pack.id, uuid);
    }
}
