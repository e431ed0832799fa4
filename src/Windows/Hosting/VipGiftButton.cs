using PelmarStore;
using Vorna.Engine;

namespace Vorna;

/// <summary>Leads VIPs to what their level gives. It rocks while something waits there.</summary>
public sealed class VipGiftButton : Component
{
    [Bind] readonly Node redPoint = null!;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(OnGiftDown);

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.UpdateAccountVIPInfo, Show);
        Show();
    }

    void Show()
    {
        var isWaiting = HallData.Inst.CheckHasVipReward();
        Node.Scale = PlayerData.Inst.CheckVip(VIPLevel.VIP1, VIPCompareType.GreaterOrEqual) ? System.Numerics.Vector2.One : System.Numerics.Vector2.Zero;
        redPoint.SetActive(isWaiting);
        GetComponent<Animator>()!.Play(isWaiting ? "vipgift" : "VIPgiftInit");
    }

    static void OnGiftDown()
    {
        var player = PlayerData.Inst;
        if (HallData.Inst.StartVipGame)
            UIManager.Inst.ToastByID("ids_toast_viproom5");
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(
                player.CheckVip(VIPLevel.VIP3, VIPCompareType.GreaterOrEqual) ? VipType.Vip3 : player.CheckVip(VIPLevel.VIP2, VIPCompareType.GreaterOrEqual) ? VipType.Vip2 : VipType.Vip1));
    }
}
