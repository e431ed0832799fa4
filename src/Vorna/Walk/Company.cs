using TravelFunGame;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Travel;

namespace Vorna;

/// <summary>Who else is on the road.</summary>
static class Company
{
    /// <summary>A traveller with some stars looks who has more, in the world and among his friends.</summary>
    [Way]
    public static async Task Compare(Walker me)
    {
        await me.Go("hall");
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

    /// <summary>Somebody takes a photo where he has arrived, wins two stages of the contest and a chest, and looks for himself on the map and in his album.</summary>
    [Way]
    public static async Task Contest(Walker me)
    {
        await me.Go("hall");
        var player = PlayerData.Inst.id;
        me.Server!.Play((Purse purse) => purse.Give(player, "walk", Reason.Welcome, new Amount(GoodsKind.TravelEnergy, Count: 1000)));
        // He has been on his way for long enough.
        me.Server!.Play((Travellers travellers) => travellers.Keep(travellers.Welcome(player) with { Stop = 5, Car = 8, Since = 0 }));
        await me.Tap("Travel");
        await me.Until("the stop", static () => UITravel.Current?.Controller.travelState == TravelState.WaitingClock);
        await me.Tap("BtnCheckIn");
        await me.See(UIDataMgr.UITravelAutoCloseDetailPhoto);
        await me.Tap("btnOk");
        await me.Until("the road", static () => UITravel.Current?.Controller.travelState == TravelState.Traveling);

        await Win(5, "a stage");
        await Win(10, "another stage");
        await me.Tap("btnEnter");
        await me.See(UIDataMgr.UITravelActivity, "the ranking", static () => Chest != null);
        await me.Tap("a chest", static () => Chest?.Node);
        await Get("a chest");
        await me.Until("the open chest", static () => Chest?.IsOpen == true);
        await me.See("ranking");
        Keys.Press("Escape");

        await me.Tap("btn_menu");
        await me.Tap("btn_map");
        await me.See(UIDataMgr.UITravelMap);
        await me.Tap("btnPhotos");
        await me.See(UIDataMgr.UITravelPhotos);
        await me.Tap("a country", static () => Scene.FindComponent<NationPhotoInfoItem>()?.Node);
        await me.Until("its photos", static () => Scene.FindComponent<TravelPhotoItem>() != null);
        await me.See("photos");
        await me.Tap("a photo", static () => Scene.FindComponent<TravelPhotoItem>()?.Node);
        await me.See(UIDataMgr.UITravelDetailPhoto);

        // Each spin brings four of its pictures, times the rate.
        async Task Win(int rate, string what)
        {
            while (VornaTravelLogic.Inst.LogicData.CurrentRate != rate)
            {
                await me.Tap("btn_rate");
                await me.Pause(0.2f);
            }
            var wishes = UITravel.Current!.WantedItems;
            wishes.Clear();
            wishes.Add(SlotMachineItemType.ActivityProps);
            await me.Tap("btn_spin");
            await Get(what);
        }

        // It is put away like all news.
        async Task Get(string what)
        {
            await me.Until(what, static () => UIManager.Inst.ExistUI(UIDataMgr.UIGetObject));
            await me.Pause(0.8f);
            me.Keep(what);
            await me.Until("what goes on", static () => !UIManager.Inst.ExistUI(UIDataMgr.UIGetObject));
        }
    }

    static TravelActivityTreasure? Chest => Scene.FindComponent<TravelActivityTreasure>();
}
