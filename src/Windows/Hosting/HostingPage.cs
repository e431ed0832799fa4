using GameHall;
using PelmarStore;
using Vorna.Engine;

namespace Vorna;

/// <summary>Where a hosted table is opened or joined, and paid for.</summary>
public abstract class HostingPage : FixedUIBase
{
    /// <summary>An invitation has just been accepted, and its table comes first.</summary>
    const float AfterInvitation = 10;

    [Bind("Gold")] readonly RollingMoney gold = null!;
    [Bind("Gold/btn_add")] readonly Button addGold = null!;
    [Bind] protected readonly Button Creat = null!;

    bool canCreat = true;

    protected override void InitComponent()
    {
        Bind(addGold, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(MoneyType.GOLD)));
        Bind(Creat, OnCreatDown);
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.moneyChanged, (coins, _) => gold.Show(coins));
        Hear(EventManager.Inst.OnHasInviteCanNotClick, () =>
        {
            canCreat = false;
            After(AfterInvitation, LetCreate);
        });
        Hear<VipRoomResponse>(Command.VipRoom, reply =>
        {
            if (reply.Op == VipRoomOperation.Create)
                DestroyUIForm();
        });
    }

    protected override void RemoveEvents() => LetCreate();

    public override void Display()
    {
        base.Display();
        // Another invitation can have led to the window that is open already.
        LetCreate();
        gold.Show(PlayerData.Inst.gold);
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();

    void LetCreate()
    {
        CancelScheduled(nameof(LetCreate));
        canCreat = true;
    }

    protected abstract void OnCreatDown();

    protected bool CanCreate(long cost) => canCreat && PlayerData.Inst.CostMoney(MoneyType.GOLD, cost) && MatchLogic.IsHallThere();

    /// <summary>The page goes with the answer, or when there is none.</summary>
    protected void AwaitTable()
    {
        Creat.IsBusy = true;
        After(HostedTable.Patience, DestroyUIForm);
    }
}
