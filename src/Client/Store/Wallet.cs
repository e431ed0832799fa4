using ChatRoom;

namespace Vorna;

/// <summary>What the player pays with for goods of rooms. The server takes the money; here its price is taken off at once when it has.</summary>
public sealed class Wallet
{
    /// <summary>Why a payment came to nothing.</summary>
    public const int NotEnough = 0, Declined = -1, UnknownMoney = -2;

    readonly Dictionary<SampleCurrencyBalanceType, MoneyBase> dictMoney;

    /// <summary>What has been asked for at the price that the player saw, and his balance then, by the number of the goods.</summary>
    readonly Dictionary<long, (ISampleGoods Goods, long Balance)> dictDelayPay = [];

    public Wallet(params MoneyBase[] moneyArray)
    {
        dictMoney = moneyArray.ToDictionary(static money => money.balnaceType);
        foreach (var money in moneyArray)
            money.BindWallet(this);
    }

    /// <summary>An amount changes, on any thread; gives the old and the new one.</summary>
    public event Action<MoneyBase, long, long>? OnMoneyChange;

    /// <summary>Money has come in, which whoever shows a balance lets fly to it.</summary>
    public EventManager.CustomAction<SampleCurrencyBalanceType, long> OnMoneyAdd = new();

    internal void MoneyChange(MoneyBase money, long fromValue, long toValue) => OnMoneyChange?.Invoke(money, fromValue, toValue);

    public bool MoneyEnough(ISampleGoods goods) => MoneyEnough(goods.balnaceType, goods.payPrice);

    public bool MoneyEnough(SampleCurrencyBalanceType type, int price) => dictMoney.GetValueOrDefault(type)?.MoneyEnough(price) == true;

    /// <param name="payLogic">Sends the request. Its answer goes to <see cref="SettleAccounts"/> or to <see cref="Forget"/>.</param>
    public void Pay(ISampleGoods goods, Action payLogic, Action<int>? fail)
    {
        if (!dictMoney.TryGetValue(goods.balnaceType, out var money))
        {
            fail?.Invoke(UnknownMoney);
            return;
        }
        if (!PlayerData.Inst.CostMoney((MoneyType)goods.balnaceType, goods.payPrice))
        {
            fail?.Invoke(NotEnough);
            return;
        }
        money.PayAffirm(goods, wants =>
        {
            if (!wants)
            {
                fail?.Invoke(Declined);
                return;
            }
            dictDelayPay[goods.id] = (goods, money.value);
            payLogic();
        });
    }

    /// <summary>The server has taken the price. If it has told the new balance already, that one holds.</summary>
    public void SettleAccounts(long id)
    {
        if (!dictDelayPay.Remove(id, out var paid) || dictMoney[paid.Goods.balnaceType].value != paid.Balance)
            return;
        if (paid.Goods.balnaceType == SampleCurrencyBalanceType.Coin)
            PlayerData.Inst.SetGoldChange(-paid.Goods.payPrice);
        else
            PlayerData.Inst.SetDiamondChange(-paid.Goods.payPrice);
    }

    /// <summary>The server has refused.</summary>
    public void Forget(long id) => dictDelayPay.Remove(id);
}
