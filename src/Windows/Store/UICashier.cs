using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>Asks whether to pay, above everything else. Each way out is an answer.</summary>
public sealed class UICashier : TopUIBase, IOpensWith<CashierQuestion>
{
    [Bind] readonly Text product = null!;
    [Bind] readonly Text price = null!;
    [Bind] readonly Node first = null!;
    [Bind("first/coins")] readonly Text firstCoins = null!;
    [Bind("first/diamonds")] readonly Text firstDiamonds = null!;
    [Bind] readonly Text left = null!;
    [Bind] readonly Button cancel = null!;
    [Bind] readonly Button buy = null!;
    [Bind] readonly Button later = null!;

    CashierQuestion? question;

    public UICashier() => IsStatic = true;

    protected override void InitComponent()
    {
        Bind(cancel, () => Answer(CashierAnswer.Cancel));
        Bind(buy, () => Answer(CashierAnswer.Buy));
        Bind(later, () => Answer(CashierAnswer.PayLater));
    }

    public void Display(CashierQuestion arg)
    {
        question = arg;
        buy.BeginWith(arg);
        later.BeginWith(arg);
        var item = StoreLogic.Inst.GetStoreItemByThirdId(arg.Product.Id);
        product.Content = Direction.Sign + item?.Title;
        price.Content = arg.Product.PriceText ?? "";
        first.SetActive(!PlayerData.Inst.IapRecharged);
        firstCoins.Content = GameDefine.firstCoinReward.ToString("N0", CultureInfo.InvariantCulture);
        firstDiamonds.Content = GameDefine.firstDiaReward.ToString("N0", CultureInfo.InvariantCulture);
        left.Content = "";
        Allow(true);
        CashierApi.Money().For(this).Then(money =>
        {
            if (money == null)
                return;
            var reason = PlayMoney.WhyNot(money, item?.goods.Price ?? 0);
            Allow(reason == null);
            left.Content = reason ?? TextFormat.Fill(LocalizationManager.GetLocalizationData("cashier_left"), PlayMoney.Write(money.left));
        });
    }

    void Allow(bool canPay)
    {
        buy.Interactable = canPay;
        later.Node.SetActive(canPay);
    }

    protected override void OnCloseBtnDown() => Answer(CashierAnswer.Cancel);

    /// <summary>A game that begins or a session that ends takes the window away, and is an answer too.</summary>
    protected override void RemoveEvents()
    {
        if (!App.IsQuitting)
            TakeQuestion()?.Answer(CashierAnswer.Cancel);
    }

    void Answer(CashierAnswer answer)
    {
        var asked = TakeQuestion();
        CloseUIForm();
        asked?.Answer(answer);
    }

    CashierQuestion? TakeQuestion()
    {
        var asked = question;
        question = null;
        return asked;
    }
}
