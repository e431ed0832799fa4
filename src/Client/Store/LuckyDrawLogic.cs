using GameHall;
using VornaSwagger;

namespace Vorna;

/// <summary>A wheel of gifts. Draws are bought, and the server says where it stops.</summary>
public sealed class LuckyDrawLogic : SingletonLogic<LuckyDrawLogic, LuckyDrawData>
{
    bool isTurning;

    /// <summary>The light runs to a prize that nobody has seen yet: the balance behind it keeps its secret, as long as the window is there.</summary>
    public bool IsTurning => isTurning && UIManager.Inst.ExistUI(UIDataMgr.UILuckyDraw);

    public void BeginTurn() => isTurning = true;

    public void EndTurn()
    {
        if (isTurning)
            HallNet.Inst.SendFlushCurrency();
        isTurning = false;
    }

    protected override void Init()
    {
        base.Init();
        IapLogic.Inst.RegisterSuccess(GoodsType.LuckyDraw, OnPurchaseSuccess);
    }

    /// <summary>Nothing until somebody has opened the wheel, who is told all of it then.</summary>
    AccountLuckydrawActivityModel? Activity => LogicData.Value?.AccountLuckydrawActivity;

    public void RequestLuckyDrawInfo() => VornaSwaggerApi.AccountLuckydrawActivity().Then(reply => LogicData.New().AccountLuckydrawActivity = reply);

    public void RequestDraw(int activityId) => VornaSwaggerApi.LuckydrawActivityDraw(new() { activityId = activityId }).Then(reply =>
    {
        if (reply != null)
            Activity?.drawNum = reply.drawNum;
    });

    void OnPurchaseSuccess(Goods goods, string result, bool isFirstRecharge) => VornaSwaggerClient.ApiRes<LuckydrawActivityResultModel?>(result, "", reply =>
    {
        if (reply == null)
        {
            Debuger.LogError("Purchase lucky draw error, res is null!");
            return;
        }
        Activity?.buyNum = reply.BuyNum;
        Activity?.drawNum = reply.DrawNum;
        EventManager.Invoke(EventEnum.LuckyDrawPayRes, reply);
        UIManager.Inst.ToastByID("ids_toast_lucky_draw_pay_success", ToastDelayType.ShortDelay);
    }, null);
}

public sealed class LuckyDrawData : IUserData<LuckyDrawData>
{
    public AccountLuckydrawActivityModel? AccountLuckydrawActivity;
}

public sealed class LuckydrawActivityResultModel
{
    public bool CanBuy;
    public int BuyNum, DrawNum;
}
