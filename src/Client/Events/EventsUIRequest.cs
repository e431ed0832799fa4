/*
 * Loads the presents of the levels into HallData and collects them one at a time. Receive sends
 * the request and, once it succeeds, runs the caller's step, books the rewards, marks the level
 * and tells the listeners. RequestLevelReward is Receive with a step that reloads the list and
 * opens the window.
 */
using Vorna.Promise;
using VornaSwagger;

namespace Vorna;

/// <summary>The presents of the player's levels.</summary>
public sealed class EventsUIRequest : SingletonTemplate<EventsUIRequest>
{
    public void GetLevelRewardModelsNew() => VornaSwaggerApi.LevelRewardModelsNew(new LevelRewardModelsParamModel()).Then(static list =>
    {
        // A missing answer becomes an empty list, so that Receive can search it without a null
        // check.
        HallData.Inst.levelTaskList = list ?? [];
        EventManager.Inst.getLevelRewards.Invoke();
    });

    /// <summary>He collects the present of a level, and sees it.</summary>
    public Promise<bool, Exception> RequestLevelReward(LevelRewardModel task) => Receive(task, () =>
    {
        GetLevelRewardModelsNew();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGet, new UIGetData("SetLevelReward", task.Content));
    });

    /// <param name="received">Only when it is his now.</param>
    public Promise<bool, Exception> Receive(LevelRewardModel task, Action received) => VornaSwaggerApi.LevelRewardReceive(new LevelRewardGetV2ParamModel { level = task.level }).Then(_ =>
    {
        // Runs before the level is marked below, so the caller's step must not count on
        // isReceived.
        received();
        var rewards = task.rewards ?? [];
        // The two arrays go in step: the count at a place belongs to the type at the same place.
        BingoMatchLogic.Inst.LogicData.SetMyPropNumInfo([.. rewards.Select(static reward => reward.propType)], [.. rewards.Select(static reward => reward.rewardMinCount)]);
        // Looked up by level, because the list may have been replaced since the request and task
        // may no longer be in it. A level that isn't found is passed over.
        HallData.Inst.levelTaskList.Find(known => known.level == task.level)?.isReceived = true;
        EventManager.Inst.LevelTask.Invoke();
    });
}
