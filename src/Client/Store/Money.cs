namespace Vorna;

/// <summary>One currency of the player.</summary>
public abstract class MoneyBase
{
    public long value { get; private set; }

    public void Set(long v) => value = v;
}

public sealed class CoinMoney : MoneyBase;

public sealed class DiamondMoney : MoneyBase;

/// <summary>What the player can pay with.</summary>
public sealed class Wallet(params MoneyBase[] moneyArray)
{
    public IReadOnlyList<MoneyBase> Moneys => moneyArray;

    /// <summary>Money has come in, which whoever shows a balance lets fly to it.</summary>
    public Action<ChatRoom.SampleCurrencyBalanceType, long>? OnMoneyAdd;
}
