using GameHallV2;
using VornaSwagger;

namespace Vorna;

/// <summary>Fetches what the banners of the hall tell of.</summary>
public sealed class TopScrollEntranceLogic : SingletonLogic<TopScrollEntranceLogic, TopScrollEntranceData>
{
    const int BannerInterval = 300;

    /// <summary>Whoever still has to go back into a game is left in peace.</summary>
    public void RequestLdActivity(bool force)
    {
        if (!LogicData.HasMatch && !LdActivityLogic.Inst.RequestActivityInfo(force, autoJoin: false))
            LdActivityLogic.Inst.RequestActivityConfig(force);
    }

    /// <summary>The race has news.</summary>
    public void OnLdActivityConfigRes() =>
        LogicData.AddEntranceData<GameRankConfigResponse>(LdActivityLogic.Inst.ActivityConfig.Value is { } race ? [race] : null);

    /// <param name="forceUpdate">Ask even when the answer is less than five minutes old.</param>
    public void RequestH5EntranceInfo(bool forceUpdate)
    {
        if (!forceUpdate && TimeHelper.IsRecent(LogicData.BannersAsked, BannerInterval))
            return;
        LogicData.BannersAsked = TimeHelper.ServerSeconds;
        VornaSwaggerApi.BannerActivityModels(new ActivityListV2ParamModel
        {
            plate = (int)GameData.Inst.m_downloadChaneId,
            languageId = LanguageManager.Inst.LangID,
            version = GameConfigs.InsideVersion,
        }).Then(banners =>
        {
            LogicData.AddEntranceData(banners?.FindAll(static banner => !string.IsNullOrEmpty(banner.activeUrl)));
            EventManager.Invoke(EventEnum.TopScrollEntranceRefresh);
        });
    }
}
