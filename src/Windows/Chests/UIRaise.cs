using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>Asks whether somebody wants ten times the coins for diamonds.</summary>
public sealed class UIRaise : PopupUIBase, IOpensWith<int>
{
    [Bind("gold/number")] readonly Text number = null!;
    [Bind("never/Toggle")] readonly Toggle never = null!;
    [Bind("raise")] readonly Button raise = null!;
    [Bind("raise/price/number")] readonly Text price = null!;

    int gold;

    protected override void InitComponent()
    {
        Bind(never, static isOn => PlayerPrefsUtil.SetBoolWithID(PPDefine.RaiseTips, isOn, ""));
        Bind(raise, OnRaise);
    }

    /// <param name="arg">The coins that lay in the chest.</param>
    public void Display(int arg)
    {
        gold = arg;
        number.Content = (gold * GameDefine.RaiseTimes).ToString("N0", CultureInfo.InvariantCulture);
        raise.About = GameDefine.RaiseGold;
        price.Content = GameDefine.RaiseGold.ToString(CultureInfo.InvariantCulture);
        never.SetWithoutEvent(PlayerPrefsUtil.GetBoolWithID(PPDefine.RaiseTips, false, ""));
    }

    void OnRaise()
    {
        if (!PlayerData.Inst.CostMoney(MoneyType.DIAMOND, GameDefine.RaiseGold, LackCurrencyTip.Toast))
            return;
        UIDataMgr.UIChest.Tell(UIChest.ChestOP.REWARD_RAISE);
        PlazaHttpRequest.DayRewardRaise(gold);
        CloseUIForm();
    }
}
