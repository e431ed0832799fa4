using TravelFunGame;
using VornaSwagger;

namespace Vorna;

// Contests: one whose stages are filled on the way, and one in which all travellers are compared.
public sealed partial class VornaTravelData
{
    const int LastStage = -1;

    public readonly BindProperty<TravelFunActivity> travelFunActivity = new();
    public readonly BindProperty<TravelFunActivityStage> currentFunActivityStageConfig = new();

    /// <summary>What has been collected in the present stage.</summary>
    public long currentActivityStageItemNum;

    public readonly BindProperty<List<RankChartResultModel>> rank3Model = new();
    public readonly BindProperty<List<TravelFunRankInfoModel>> globalRankModel = new(), friendRankModel = new();
    public readonly BindProperty<TravelFunRankInfoModel> myRankModel = new();

    public readonly ChampionShipEnterModelData ChampionShipEnterModelData = new();
    public readonly ChampionShipRankModelData ChampionShipRankModelData = new();

    /// <summary>−1 when there is none; set to −1 it is the last one.</summary>
    public int currentActivityStage
    {
        get => currentFunActivityStageConfig.Value?.stageId ?? LastStage;
        set
        {
            if (currentFunActivityStageConfig.Value?.stageId == value || travelFunActivity.Value?.activityStages is not { Count: > 0 } stages)
                return;
            var wanted = value == LastStage ? stages[^1].stageId : value;
            currentFunActivityStageConfig.Value = stages.Find(stage => stage.stageId == wanted);
        }
    }

    public bool HasRunningActivity => travelFunActivity.Value is { } activity && activity.endTime >= TimeHelper.ServerMilliseconds;

    public TravelFunActivityStage? getNextFunActivityStageConfig(TravelFunActivityStage? stage) =>
        stage == null ? null : travelFunActivity.Value?.activityStages.Find(next => next.stageId == stage.stageId + 1);

    public void UpdateItemNum(long num)
    {
        if (travelFunActivity.Value == null || currentFunActivityStageConfig.Value is not { } stage)
            return;
        currentActivityStageItemNum = num;
        if (num >= stage.propNum)
            EventManager.Invoke(EventEnum.TravelMachinePauseByStepReward, true);
        EventManager.Invoke(EventEnum.ActivityItemNumAdd);
    }

    public void TakeProgress(TravelFunActivityResponse news)
    {
        currentFunActivityStageConfig.Value = null;
        if (news.travelFunActivity is { } ended && ended.endTime < TimeHelper.ServerMilliseconds)
        {
            travelFunActivity.Value = null;
            return;
        }
        currentActivityStageItemNum = news.curItemNum;
        travelFunActivity.Value = news.travelFunActivity;
        currentActivityStage = news.curStage;
    }
}

/// <summary>The contest that runs, for the player who asked.</summary>
public sealed class ChampionShipEnterModelData : IUserData<ChampionShipEnterModel>;

/// <summary>How the contest stands; who looks at it hears of changes.</summary>
public sealed class ChampionShipRankModelData : IUserData<BindProperty<ChampionShipRankModel>>
{
    public void SetData(ChampionShipRankModel? data) => New().Value = data;

    public ChampionShipRankModel? GetData => Value?.Value;
}
