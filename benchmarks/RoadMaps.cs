/*
 * Measures the travel map and the photo album of a player who is far along the road and has many
 * friends. Enter writes his progress and friendships into the local server first and opens the
 * travel page afterwards. From there Scroll keeps the map moving, while Opening times map, album
 * and one country's photos in turn.
 */
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Travel;

namespace Vorna.Benchmarks;

/// <summary>The way round the world with all its stops, and the photos from it.</summary>
static class RoadMaps
{
    /// <summary>
    /// Stops count from 0, so the last of 180 is 179, and Enter waits for more than 179 configured
    /// spots.
    /// </summary>
    const int Friends = 300, LastStop = 179;

    /// <summary>He has been nearly everywhere, and his friends stand all along the road.</summary>
    static void Enter(Stage stage)
    {
        Profiles.EnterHall(stage);
        var player = PlayerData.Inst.id;
        stage.Play((Travellers travellers) => travellers.Keep(travellers.Welcome(player) with { Stop = LastStop, Car = 10 }));
        stage.Play((Friendships friendships) =>
        {
            for (var friend = 0; friend < Friends; friend++)
                friendships.Join(player, ComputerPlayers.FirstId + friend);
            // Play takes a function with a result; nobody uses this one.
            return 0;
        });
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravel, false);
        stage.Until(static () => UITravel.Current?.Controller.slotStateMachine.GetCurrentState() is SlotIdleState && VornaTravelLogic.Inst.LogicData.SpotConfigs.Count > LastStop);
        stage.Wait(5);
        // The contest of these days tells of itself, and would lie over the map.
        UIManager.Inst.CloseUIForms(UIDataMgr.UITravelActivity);
    }

    static void Open(Stage stage)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelMap);
        stage.Wait(2);
    }

    [Moving("the map of 180 stops scrolls", HasNews = true, IsLong = true)]
    static void Scroll(Stage stage)
    {
        Enter(stage);
        Open(stage);
        var view = UIManager.Inst.GetUI(UIDataMgr.UITravelMap)!.Node.GetComponentInChildren<ScrollView>()!;
        // Six seconds one way and six back: at 27 s the rest is 3 and it goes by -2500, at 32 s it
        // is 8 and it goes by 2500.
        stage.EachFrame = () => view.Velocity = new(0, Clock.Time % 12 < 6 ? -2500 : 2500);
    }

    [Measured("map and album open", IsLong = true)]
    static IEnumerable<Figure> Opening()
    {
        using var stage = new Stage();
        Enter(stage);
        // Not through Open, whose wait would let the slowest frames pass unmeasured.
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelMap);
        yield return new Figure("slowest frame of the map", Profiles.Slowest(stage, 2), 50);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelPhotos);
        yield return new Figure("of the album", Profiles.Slowest(stage, 2), 50);
        // The country is tapped in the album, so this step needs the one before.
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UITravelPhotos)!.Node.GetComponentInChildren<NationPhotoInfoItem>()!.Node);
        yield return new Figure("of a country's photos", Profiles.Slowest(stage, 1), 50);
    }
}
