using ChatRoom;

namespace Vorna;

/// <summary>One currency of the player.</summary>
public abstract class MoneyBase
{
    const string Question = "wallet";

    Wallet? wallet;

    public long value { get; private set; }

    public abstract SampleCurrencyBalanceType balnaceType { get; }

    public void BindWallet(Wallet owner) => wallet = owner;

    public void Set(long v)
    {
        var before = value;
        value = v;
        if (before != v)
            wallet?.MoneyChange(this, before, v);
    }

    public bool MoneyEnough(int v) => value >= v;

    /// <summary>Asks the player whether he wants to pay. What is free needs no question.</summary>
    public void PayAffirm(ISampleGoods goods, Action<bool> answer)
    {
        if (goods.payPrice == 0)
        {
            answer(true);
            return;
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
        {
            tag = Question,
            title = LocalizationManager.GetLocalizationData("note"),
            content = TextFormat.Fill(LocalizationManager.GetLocalizationData("wallet_buy"), goods.name),
            yes = LocalizationManager.GetLocalizationData("confirm"),
            no = LocalizationManager.GetLocalizationData("cancel"),
            yesStyle = "btn green",
            setActiveName = nameof(MoneyComponent),
            OnActiveObject = price => price.GetComponent<MoneyComponent>()!.Show(balnaceType, $"{goods.payPrice:N0}"),
            OnYes = () =>
            {
                answer(true);
                return true;
            },
            OnNo = () => answer(false),
        });
    }

    /// <summary>Takes the question back.</summary>
    public static void CloseQuestion() => EventManager.Inst.CloseYesAndNoUI.Invoke(Question);
}

public sealed class CoinMoney : MoneyBase
{
    public override SampleCurrencyBalanceType balnaceType => SampleCurrencyBalanceType.Coin;
}

public sealed class DiamondMoney : MoneyBase
{
    public override SampleCurrencyBalanceType balnaceType => SampleCurrencyBalanceType.Diamond;
}
