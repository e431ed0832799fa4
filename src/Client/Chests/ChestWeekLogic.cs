using VornaSwagger;

namespace Vorna;

public sealed class ChestWeekData
{
    /// <summary>Null as long as nothing is known of the week.</summary>
    public SkinChestWeeklyNewModel? SkinChestWeeklyModel { get; set; }
}

/// <summary>What the chests of a week bring on top.</summary>
public sealed class ChestWeekLogic : SingletonLogic<ChestWeekLogic, ChestWeekData>
{
    public void RequestChestWeek() => VornaSwaggerApi.SkinChestWeeklyV2().Then(reply =>
    {
        reply?.rewardModels?.Sort(static (one, other) => one.num.CompareTo(other.num));
        LogicData.SkinChestWeeklyModel = reply;
    });

    /// <param name="done">Also when it was refused.</param>
    public static void RequestChestWeekReceive(long record, int level, Action done) =>
        VornaSwaggerApi.SkinChestWeeklyRewardReceivedV2(new SkinChestWeeklyRewardReceivedParamModel { recordId = record, level = level }).Finally(done);

    /// <summary>A reward can be taken.</summary>
    public bool HasChestCanOpen() => LogicData.SkinChestWeeklyModel?.rewardModels?.Exists(static reward => reward is { canReceive: true, isReceived: false }) == true;
}
