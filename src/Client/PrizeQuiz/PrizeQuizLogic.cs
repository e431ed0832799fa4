using VornaSwagger;

namespace Vorna;

/// <summary>Plays the dice of the events tab with the server. Its window keeps the time.</summary>
public sealed class PrizeQuizLogic : SingletonLogic<PrizeQuizLogic, PrizeQuizData>
{
    static EventManager Events => EventManager.Inst;

    PrizeQuizSeasonParamModel Season => new() { seasonId = LogicData.PrizeQuizModel?.id ?? 0 };

    public void RequestPrizeQuizeInfo(Action? success = null, Action<string>? fail = null) => VornaSwaggerApi.AccountPrizeQuiz().Then(model =>
    {
        LogicData.UpdateModel(model);
        Events.OnPrizeQuizUpdate.Invoke(model!);
        success?.Invoke();
    }).Catch(fault => fail?.Invoke(fault.Message));

    public static void RequestPrizePool(int? seasonId)
    {
        if (seasonId is { } season)
            VornaSwaggerApi.PrizeQuizPrizePool(new() { seasonId = season }).Then(static pool => Events.OnPrizeJackpodRefresh.Invoke(pool?.prizePool ?? 0));
    }

    public void RequestPrizeQuizWager()
    {
        if (LogicData.WagerParams.Count == 0 || LogicData.PrizeQuizModel is not { } model)
            return;
        VornaSwaggerApi.PrizeQuizWager(new()
        {
            seasonId = model.id,
            roundId = model.roundId,
            spends = LogicData.GetRatioSpend,
            wagerDetails = [.. LogicData.WagerParams.Values],
        }).Then(_ =>
        {
            model.isWager = true;
            Events.OnPrizeWager.Invoke(true);
            HallNet.Inst.SendFlushCurrency();
        }).Catch(static _ => Events.OnPrizeWager.Invoke(false));
    }

    public void ClearWager()
    {
        LogicData.ClearWager();
        Events.OnPrizeQuizUpdate.Invoke(LogicData.PrizeQuizModel!);
    }

    public void AutoSetWager()
    {
        LogicData.AutoWagerParams();
        Events.OnPrizeQuizUpdate.Invoke(LogicData.PrizeQuizModel!);
    }

    public void RequestDrawResult() => VornaSwaggerApi.PrizeQuizDrawResult(new() { seasonId = LogicData.PrizeQuizModel?.id ?? 0, roundId = LogicData.PrizeQuizModel?.roundId ?? 0 })
        .Then(static result =>
        {
            if (result == null)
                Events.OnPrizeDrawFail.Invoke();
            else
                Events.OnPrizeDraw.Invoke(result);
        }).Catch(static _ => Events.OnPrizeDrawFail.Invoke());

    public void RequestAllRankList() => VornaSwaggerApi.PrizeQuizRankList(Season).Then(static ranks => Events.OnPrizeAllListUpdate.Invoke(ranks ?? []));

    public void RequestFriendRankList() => VornaSwaggerApi.PrizeQuizFriendRankList(Season).Then(static ranks => Events.OnPrizeFriendListUpdate.Invoke(ranks ?? []));

    /// <summary>His place stands in the lists.</summary>
    public void RequestPrizeMyself() => VornaSwaggerApi.PrizeQuizRankAccountInfo(Season).Then(static own =>
    {
        if (own != null)
            Events.OnPrizeMyselfRankUpdate.Invoke(new()
            {
                accountId = own.accountId,
                prettyId = own.prettyId,
                name = own.name,
                avatarUrl = own.avatarUrl,
                avatarFrameId = own.avatarFrameId,
                prizeNum = own.prizeNum,
                rank = -1,
            });
    });
}
