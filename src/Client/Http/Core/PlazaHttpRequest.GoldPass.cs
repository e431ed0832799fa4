using System.Text.Json;
using System.Text.Json.Nodes;
using VornaSwagger;

namespace Vorna;

// The gold pass
public sealed partial class PlazaHttpRequest
{
    static JsonNode? NodeOf<T>(T reply) => JsonSerializer.SerializeToNode(reply, JsonText.Options);

    /// <summary>The season, and how far the player is. Whoever waits hears also of a failure.</summary>
    public void GetGoldPass() => VornaSwaggerApi.AccountGoldPassInfo().Then(static season =>
    {
        GoldPassMode.Instance.ParseData(new JsonObject { ["data"] = NodeOf(season) });
    }).Finally(static () => EventManager.Inst.GoldPassLevelState.Invoke(null));

    /// <summary>All levels with their prizes.</summary>
    public void GetAccountGoldPassDetail() => VornaSwaggerApi.AccountGoldPassDetail().Then(static all =>
    {
        GoldPassInfoModel.Instance.ParseData(NodeOf(all));
        EventManager.Inst.GoldPassDetail.Invoke();
    });

    public void GetAccountIsBuyPass(Action? success, Action? fail = null) => VornaSwaggerApi.AccountIsBuyPass().Then(bought =>
    {
        GoldPassMode.Instance.isBuyPass.ParseData(NodeOf(bought));
        success?.Invoke();
    }).Catch(_ => fail?.Invoke());

    /// <summary>The season that has followed the last one. Its number first: what comes of the other answer shows both.</summary>
    public void GetNextGoldPass() => GetAccountIsBuyPass(GetGoldPass, GetGoldPass);

    public void GetGoldPassShowRewardConfig() => VornaSwaggerApi.GoldPassShowRewardConfig().Then(static best =>
    {
        GoldPassRewardModel.Instance.ParseData(new JsonObject { ["data"] = NodeOf(best) });
        UIDataMgr.UIEventPass.Tell(EventPassOp.CHECKMAXINDEX);
    });

    /// <summary>Asks whether the next season of the pass is announced.</summary>
    public void GetGoldPassNoticeConfig() => VornaSwaggerApi.GoldPassNoticeConfig().Then(static notice =>
    {
        if (notice == null)
            return;
        GoldPassNoticeModel.Instance.ParseData(NodeOf(notice));
        EventManager.Inst.ShowEventPassNotice.Invoke(GoldPassNoticeModel.Instance.IsTime);
    });

    public void AccountGoldPassLevelUp(int seasonId) => VornaSwaggerApi.GoldPassLevelUp(new GoldPassSeasonParamModel { seasonId = seasonId }).Then(reached =>
    {
        HallNet.Inst.SendFlushCurrency();
        if (NodeOf(reached) is { } level)
            EventManager.Inst.EventPassUpLevel.Invoke(level);
        GetGoldPass();
    }).Catch(_ => UnmaskPass());

    public void GetGoldPassReceiveReward(int rewardLevel, bool isPass, int seasonId) =>
        VornaSwaggerApi.GoldPassReceiveReward(new GoldPassReceiveRewardParamModel { rewardLevel = rewardLevel, isPass = isPass, seasonId = seasonId }).Then(rewards =>
        {
            if (GoldPassInfoModel.Instance.accountGoldPass.GetAccountRewardModelsByLevel(rewardLevel) is { } row)
                (isPass ? row.passStatus : row.status).Value = 1;
            UIDataMgr.UIEventPass.Tell(EventPassOp.UPDATECOLLECTVIEW);
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGet, new UIGetData("SetEventPassReward", rewards));
            GetGoldPass();
        }).Catch(error =>
        {
            if (error.Message == $"{ErrorCodeDefine.PassHasChanged}")
                GetAccountGoldPassDetail();
        }).Finally(UnmaskPass);

    public void GoldPassReceiveGolds(int golds, int seasonId) => VornaSwaggerApi.GoldPassReceiveGolds(new GoldPassReceiveGoldsParamModel { golds = golds, seasonId = seasonId }).Then(coins =>
    {
        HallNet.Inst.SendFlushCurrency();
        GoldPassInfoModel.Instance.accountGoldPass.golds.Value = 0;
        UIDataMgr.UIEventPass.Tell(EventPassOp.UPDATAGOLDSBOUN);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGet, new UIGetData("SetDailyTask", new UIGetParas(0, coins)));
        GetGoldPass();
    }).Finally(UnmaskPass);

    static void UnmaskPass() => UIDataMgr.UIEventPass.Tell(EventPassOp.SHOWMASK, false);
}
