using System.Globalization;
using Vorna.Engine;

namespace Vorna;

// The two balances. They may change on any thread; whoever listens hears of it in the frame loop.
public sealed partial class PlayerData
{
    const int LeastForFreeGold = 499;

    readonly Lock moneyGate = new();

    public long gold { get; private set; }
    public long diamond { get; private set; }
    public CoinMoney coinMoney { get; } = new();
    public DiamondMoney diamondMoney { get; } = new();

    public Wallet wallet => field ??= new Wallet(coinMoney, diamondMoney);

    /// <summary>Another line than the hall's has told a balance last. It can be older than what the hall has said before: the hall is asked again.</summary>
    public bool IsMoneyUnconfirmed { get; private set; }

    /// <summary>The hall tells it after every change, and has the last word.</summary>
    void TakeFromHall(long gold, long diamond)
    {
        SetMoney(gold, diamond);
        IsMoneyUnconfirmed = false;
    }

    public void SetGoldWithoutNotify(long value)
    {
        if (value > LeastForFreeGold)
            Loom.QueueOnMainThread(UIManager.Inst.RemoveFreeGoldPop);
        lock (moneyGate)
        {
            gold = value;
            IsMoneyUnconfirmed = true;
            coinMoney.Set(value);
            PlayerPrefs.SetString(PPDefine.UserCoinCache, value.ToString(CultureInfo.InvariantCulture));
        }
    }

    public void SetDiamondWithoutNotify(long value)
    {
        lock (moneyGate)
        {
            diamond = value;
            IsMoneyUnconfirmed = true;
            diamondMoney.Set(value);
            PlayerPrefs.SetString(PPDefine.UserDiamondCache, value.ToString(CultureInfo.InvariantCulture));
        }
    }

    /// <summary>Brings the last login up to what this device has heard since, for playing without a network.</summary>
    public static void Renew(GameHall.SelfPlayerInfo info)
    {
        static long Stored(string key) => long.TryParse(PlayerPrefs.GetString(key, "0"), CultureInfo.InvariantCulture, out var value) ? value : 0;
        (info.Money, info.Gold) = (Stored(PPDefine.UserCoinCache), Stored(PPDefine.UserDiamondCache));
        info.playerShowInfo.Level = PlayerPrefs.GetInt(PPDefine.UserLevelCache, 1);
    }

    public void SetGold(long value)
    {
        SetGoldWithoutNotify(value);
        TellMoney();
    }

    public void SetDiamond(long value)
    {
        SetDiamondWithoutNotify(value);
        TellMoney();
    }

    public void SetMoney(long gold, long diamond)
    {
        SetGoldWithoutNotify(gold);
        SetDiamondWithoutNotify(diamond);
        Loom.QueueOnMainThread(() => EventManager.Inst.moneyChanged.Invoke(gold, diamond));
    }

    public void SetGoldChange(long delta)
    {
        if (delta == 0)
            return;
        lock (moneyGate)
            SetGoldWithoutNotify(gold + delta);
        TellMoney();
    }

    public void SetDiamondChange(long delta)
    {
        if (delta == 0)
            return;
        lock (moneyGate)
            SetDiamondWithoutNotify(diamond + delta);
        TellMoney();
    }

    void TellMoney() => Loom.QueueOnMainThread(() => EventManager.Inst.moneyChanged.Invoke(gold, diamond));

    // Prices

    public bool IsMoneyEnough(MoneyType type, long cost) => (type == MoneyType.GOLD ? gold : diamond) >= cost;

    /// <summary>Says whether the player can pay, and shows the way to the store when not. The server does the paying.</summary>
    public bool CostMoney(MoneyType type, long cost, LackCurrencyTip lackType = LackCurrencyTip.MsgBox, Action? afterJumpToStore = null,
        ToastDelayType toastDelay = ToastDelayType.ShortDelay)
    {
        if (cost > 0 && Wiring.IsWatched && Button.AtWork is { About: null } button)
            Debuger.LogError(Wiring.FaultOfCaller($"{button.Describe()} pays and doesn't say for what: whoever taps it just when that changes pays what he hasn't read. Its About has to be set where the price is shown"));
        if (IsMoneyEnough(type, cost))
            return true;
        if (lackType == LackCurrencyTip.MsgBox)
            UIManager.Inst.AskToStore(type, afterJumpToStore);
        else if (lackType == LackCurrencyTip.Toast)
            UIManager.Inst.ToastByID(type == MoneyType.GOLD ? "ids_toast_notEnoughGold" : "ids_toast_notEnoughDia", toastDelay);
        return false;
    }

    /// <summary>The debt of a frozen account.</summary>
    public int ArrearageGold => IsFrozen ? arrearageGold : 0;

    public int ArrearageDiamond => IsFrozen ? arrearageDiamond : 0;

    bool IsFrozen => AccountStatus == GameHall.AccountStatusType.AccountFrozenStatus;
}

public enum LackCurrencyTip
{
    None = 0,
    Toast = 1,
    MsgBox = 2,
}
