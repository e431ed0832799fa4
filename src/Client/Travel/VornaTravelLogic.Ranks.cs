using VornaSwagger;

namespace Vorna;

// Rankings, and the contest of all travellers. They come by web requests.
public sealed partial class VornaTravelLogic
{
    static ChampionShipRankParamModel Version => new() { version = GameConfigs.InsideVersion };

    public void GetTravelFunRankAccountInfo() => VornaSwaggerApi.GetTravelFunRankAccountInfo().Then(own => LogicData.myRankModel.Value = own ?? LogicData.myRankModel.Value);

    public void GetTravelFunRankModels() => VornaSwaggerApi.GetTravelFunRankModels(new() { version = GameData.Inst.Version })
        .Then(charts => LogicData.rank3Model.Value = charts ?? LogicData.rank3Model.Value);

    public void GetTravelFunGlobalRank() => VornaSwaggerApi.GetTravelFunGlobalRank().Then(reply =>
    {
        if (reply?.rankData is { Length: > 0 } packed)
            LogicData.globalRankModel.Value = Utils.Decompress<List<TravelFunRankInfoModel>>(packed);
    });

    public void GetTravelFunFriendRank() => VornaSwaggerApi.GetTravelFunFriendRank().Then(list => LogicData.friendRankModel.Value = list ?? LogicData.friendRankModel.Value);

    // The contest

    /// <param name="callback">Also when the server doesn't answer.</param>
    public void RequestChampionShipEnterInfo(Action? callback = null) => VornaSwaggerApi.ChampionShipEnterInfo(Version).Then(contest =>
    {
        if (contest != null)
        {
            LogicData.ChampionShipEnterModelData.Value = contest;
            EventManager.Invoke(EventEnum.TravelActivityGroup, contest);
        }
        callback?.Invoke();
    }).Catch(_ => callback?.Invoke());

    public void RequestChampionRank() => VornaSwaggerApi.ChampionShipRank(Version).Then(LogicData.ChampionShipRankModelData.SetData);

    public void RequestChampionReward(int propCount, long groupId, Action ended) =>
        VornaSwaggerApi.ChampionShipReceiveReward(new() { groupId = groupId, propCount = propCount }).Then(rewards =>
        {
            if (rewards == null)
                return;
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData { items = UIGetObjectData.ItemsOf(rewards), time = RewardTime });
            RequestChampionRank();
            RequestChampionShipEnterInfo();
        }).Finally(ended);

    public void RequestCheckChampionShipReward(Action<ChampionShipRewardResultModel?> callback) =>
        VornaSwaggerApi.CheckChampionShipReward().Then(callback).Catch(_ => callback(null));

    /// <summary>Tells how the last contest ended for the player, once.</summary>
    public void OnCheckChampionShipReward(ChampionShipRewardResultModel? data, Action? nextAction)
    {
        var prize = data is { hasReward: true, rewardModels: { Count: > 0 } rewards }
            ? new UIGetObjectData(rewards)
            {
                content = "ids_ui_travel_activity_result_reward",
                contentFormatArgs = [data.rankNo],
                ButtonOK = IsInTravel ? nextAction : null,
            } : null;
        if (data is not { hasReward: true } || !IsInTravel)
        {
            // It is paid, so whoever has left before the answer came reads of it in the hall.
            if (prize != null)
                UIManager.Inst.AddLoginPopList(UIDataMgr.UIGetObject.With(prize), PopIndex.JoyReward);
            nextAction?.Invoke();
            return;
        }
        if (prize != null)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, prize);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
            {
                title = LocalizationManager.GetLocalizationData("congratulations"),
                content = TextFormat.Fill(LocalizationManager.GetLocalizationData("travel_activity_result_no_reward"), data.rankNo),
                yes = LocalizationManager.GetLocalizationData("ok"),
                OnYes = () =>
                {
                    nextAction?.Invoke();
                    return true;
                },
                // The X is an answer too.
                OnNo = nextAction,
            });
        RequestChampionShipEnterInfo();
    }
}
