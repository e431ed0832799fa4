using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Sells energy and crystals, and above them the packs of the day.</summary>
public sealed class UITravelStore : PopupUIBase, IOpensWith<TravelStoreType>
{
    [Bind] readonly Toggle Energy = null!;
    [Bind] readonly Toggle Crystal = null!;
    [Bind] readonly Node goods = null!;

    TravelStoreType tab = TravelStoreType.Energy;

    protected override void InitComponent()
    {
        Bind(Energy, isOn => Turn(isOn, TravelStoreType.Energy));
        Bind(Crystal, isOn => Turn(isOn, TravelStoreType.Crystal));
    }

    void Turn(bool isOn, TravelStoreType page)
    {
        if (!isOn || tab == page)
            return;
        tab = page;
        UpdateList();
    }

    protected override void RegisterEvents()
    {
        Hear(EventEnum.IapUpdate, UpdateList);
        Hear<List<TravelFunShopModel>?>(VornaSwaggerProtocal.TravelFunShopModels, _ => UpdateList());
    }

    protected override void Ask()
    {
        TravelPayLogic.Inst.RequestGoodsList(false);
        TravelPayLogic.Inst.RequestBannerPacks();
    }

    public void Display(TravelStoreType page)
    {
        tab = page;
        (page == TravelStoreType.Crystal ? Crystal : Energy).IsOn = true;
        UpdateList();
    }

    /// <summary>While something brings more for the first purchase, nothing else is praised.</summary>
    void UpdateList()
    {
        var list = TravelPayLogic.Inst.GetGoodsList(tab) ?? [];
        var firsts = list.FindAll(static item => item.isFirst);
        goods.ShowRows(list, (card, item) => card.GetComponent<TravelStoreItem>()!.UpdateInfo(item, firsts.Count == 0, firsts.IndexOf(item)));
    }

    protected override void OnCloseBtnDown()
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.UIUnpackInfo);
        CloseUIForm();
    }
}

/// <summary>So much energy, or so many crystals, for a price.</summary>
public sealed class TravelStoreItem : BaseBehaviour
{
    const float Pause = 0.3f, PopTime = 0.35f;
    const int Pictures = 6;

    [Bind] readonly Button btnPurchase = null!;
    [Bind] readonly Text txtName = null!;
    [Bind] readonly Text txtPrice = null!;
    [Bind] readonly Node icon = null!;
    [Bind] readonly Node extra = null!;
    [Bind] readonly Text txtExtra = null!;
    [Bind] readonly ItemTagWidget itemTag = null!;

    TravelFunShopModel model = new();

    StoreItem? StoreItem => StoreLogic.Inst.GetStoreItem(model.productID);

    protected override void OnCreated() => Bind(btnPurchase, () => TravelPayLogic.Inst.StartPayOrder(StoreItem, model.id, 0));

    /// <param name="index">Of those that bring more for the first purchase; their signs appear one after the other.</param>
    public void UpdateInfo(TravelFunShopModel item, bool tagEnable, int index)
    {
        model = item;
        txtName.Content = RewardPicture.Short(item.count);
        txtPrice.Content = StoreItem?.GetPrice() ?? "";
        itemTag.UpdateTag(tagEnable ? StoreItem?.goodsTag?.Type : null);
        ShowHeap((item.id - 1) % Pictures, item.type == (int)TravelStoreType.Energy ? "energy" : "crystal");
        extra.SetActive(item.isFirst);
        if (!item.isFirst)
            return;
        txtExtra.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("travel_extra"), RewardPicture.Short(item.firstCount));
        extra.Scale = System.Numerics.Vector2.Zero;
        extra.ScaleTo(1, PopTime).With(Eases.OutBack).After(Math.Max(0, index) * Pause);
    }

    /// <summary>The more there is, the larger the heap: it has a node for each size.</summary>
    void ShowHeap(int size, string picture)
    {
        foreach (var (index, heap) in icon.Children.Index())
        {
            heap.SetActive(index == size);
            if (index == size)
            {
                foreach (var piece in heap.Children)
                    piece.GetComponent<Image>()!.Sprite = Engine.Pictures.Load($"Textures/Look/{picture}");
            }
        }
    }
}
