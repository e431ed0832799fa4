using Vorna.LocalServer;

namespace Vorna;

/// <summary>Who else is on the road.</summary>
static class Company
{
    /// <summary>A traveller with some stars looks who has more, in the world and among his friends.</summary>
    [Way]
    public static async Task Compare(Walker me)
    {
        await me.Go("home");
        await me.Tap("Travel");
        await me.See(UIDataMgr.UITravel, "the road", static () => UITravel.Current?.Controller.slotStateMachine.GetCurrentState() is SlotIdleState);
        me.Server!.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "walk", Reason.Welcome, new Amount(GoodsKind.TravelStars, Count: 45)));
        me.Server!.Play((Friendships friendships) =>
        {
            for (var friend = 0; friend < 12; friend++)
                friendships.Join(PlayerData.Inst.id, ComputerPlayers.FirstId + friend);
        });
        await me.Tap("btn_menu");
        await me.Tap("btn_ranking");
        await me.See(UIDataMgr.UITravelRank, "the rankings", static () => VornaTravelLogic.Inst.LogicData.rank3Model.Value != null);
        foreach (var rank in (TravelRankType[])[TravelRankType.Global, TravelRankType.Friend])
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UITravelRankDetail, rank);
            await me.Pause(2);
            me.Keep($"{rank}");
            UIManager.Inst.DestoryUIForms(UIDataMgr.UITravelRankDetail);
        }
    }

    /// <summary>He finds what the contest counts, sees the ranking open, and opens a chest.</summary>
    [Way]
    public static async Task Contest(Walker me)
    {
        await me.Go("home");
        await me.Tap("Travel");
        await me.See(UIDataMgr.UITravel, "the road", static () => UITravel.Current?.Controller.slotStateMachine.GetCurrentState() is SlotIdleState);
        // It opens by itself when it is new.
        await Look("locked");
        for (var spin = 0; spin < 15; spin++)
            VornaTravelLogic.Inst.RequestTurnSlotTest(true, [TravelFunGame.SlotMachineItemType.ActivityProps], []);
        await me.Pause(3);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIGetObject);
        VornaTravelLogic.Inst.RequestChampionShipEnterInfo();
        await me.Pause(1);
        await Look("the ranking");

        async Task Look(string what)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UITravelActivity, null);
            await me.See(UIDataMgr.UITravelActivity, what, static () => VornaTravelLogic.Inst.LogicData.ChampionShipRankModelData.GetData != null);
            UIManager.Inst.DestoryUIForms(UIDataMgr.UITravelActivity);
        }
    }
}
