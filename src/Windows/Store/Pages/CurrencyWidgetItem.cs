using System.Globalization;
using GameHall;
using Vorna;
using Vorna.Engine;
using VornaSwagger;

namespace PelmarStore;

/// <summary>So many coins or diamonds, and what they cost.</summary>
public sealed class CurrencyWidgetItem : BaseBehaviour
{
    const int CentsOfDollar = 100;

    static readonly string[] coins = ["coins-1", "coins-2", "coins-3", "coins-4", "chest-gold-open", "chest-royal-open"];
    static readonly string[] gems = ["gems-1", "gems-2", "gems-3", "gems-4", "chest-gold-gems", "chest-royal-gems"];

    [Bind] readonly Image icon = null!;
    [Bind] readonly Text amount = null!;
    [Bind] readonly Text extra = null!;
    [Bind] readonly Text price = null!;
    [Bind] readonly Node more = null!;
    [Bind] readonly Text moreText = null!;
    [Bind] readonly ItemTagWidget tag = null!;

    StoreItem? goods;

    protected override void OnCreated()
    {
        Bind(GetComponent<Button>(), () => IapLogic.Inst.StartPayOrder(goods?.goods));
        Hear(EventEnum.IapUpdate, UpdatePrice);
        Hear<AccountNobleModel?>(VornaSwaggerProtocal.AccountNoble, _ => ShowRoyalBonus());
    }

    /// <param name="smallest">What the amount is compared with.</param>
    public void UpdateInfo(StoreItem item, int index, StoreItem smallest)
    {
        goods = item;
        icon.Sprite = Pictures.Load($"Textures/Look/{PictureOf(item.goods.Type == GoodsType.Jewel ? gems : coins, index)}");
        amount.Content = item.goods.Num.ToString("N0", CultureInfo.InvariantCulture);
        ShowMore(PerDollar(item.goods) / PerDollar(smallest.goods) - 1);
        ShowRoyalBonus();
        UpdatePrice();
        tag.UpdateTag(item.goodsTag?.Type);
    }

    static string PictureOf(string[] pictures, int index) => pictures[Math.Min(index, pictures.Length - 1)];

    static double PerDollar(Goods goods) => goods.Num / Math.Max(1, Math.Ceiling(goods.Price / (double)CentsOfDollar));

    void ShowMore(double share)
    {
        var percent = (int)Math.Round(share * 100);
        more.SetActive(percent > 0);
        moreText.Content = $"+{percent}%";
    }

    void ShowRoyalBonus()
    {
        var share = PlayerData.Inst.AccountStatus == AccountStatusType.AccountFrozenStatus ? 0 : StoreLogic.Inst.RoyalInfo?.payRatio ?? 0;
        extra.Content = share < 1 || goods == null ? ""
            : TextFormat.Fill(LocalizationManager.GetLocalizationData("extra_f"), KestroHelper.ShortSum((long)Math.Floor(goods.goods.Num * share * 0.01)));
    }

    void UpdatePrice() => price.Content = goods?.GetPrice() ?? "";
}
