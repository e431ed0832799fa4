using Vorna.Engine;

namespace Vorna;

/// <summary>What the player has in coins and diamonds, with the ways to more.</summary>
public sealed class NodeAttribute : BaseBehaviour
{
    [Bind("Gold")] readonly RollingMoney txtGold = null!;
    [Bind("Diamond")] readonly RollingMoney txtDiamond = null!;
    [Bind("Gold/btn_add")] readonly Button nodeGold = null!;
    [Bind("Diamond/btn_add")] readonly Button nodeDiamond = null!;

    protected override void OnCreated()
    {
        Bind(nodeGold, static () => OnMoneyDown(MoneyType.GOLD));
        Bind(nodeDiamond, static () => OnMoneyDown(MoneyType.DIAMOND));
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.moneyChanged, SetMoney);
        SetMoney(PlayerData.Inst.gold, PlayerData.Inst.diamond);
    }

    void SetMoney(long gold, long diamond)
    {
        txtGold.Show(gold);
        txtDiamond.Show(diamond);
    }

    static void OnMoneyDown(MoneyType type)
    {
        UIManager.Inst.GoToStore(type);
        var (name, id, count) = type == MoneyType.GOLD ? ("gold_click", "100002", PlayerData.Inst.gold) : ("diamond_click", "100003", PlayerData.Inst.diamond);
        TrackEventManager.TagClickHomePage(name, id, "btn_content", $"{count}");
    }
}
