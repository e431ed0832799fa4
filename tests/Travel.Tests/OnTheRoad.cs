using Vorna.Engine;
using Vorna.LocalServer.Travel;

namespace Vorna.Tests;

/// <summary>Somebody on the journey, with the real server.</summary>
/// <param name="isNew">He is shown what there is, as in life.</param>
public abstract class OnTheRoad(bool isNew = false) : IDisposable
{
    protected readonly TestClient client = new(isNew);

    public void Dispose()
    {
        client.Dispose();
        GC.SuppressFinalize(this);
    }

    protected static VornaTravelData Data => VornaTravelLogic.Inst.LogicData;

    protected static UITravel Road => UITravel.Current!;

    /// <param name="stop">He has come so far before.</param>
    protected void SetOut(int stop = 0, int car = 0)
    {
        TestClient.LogIn();
        if (stop > 0)
            Place(stop, car);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravel, false);
        TestApp.Until(static () => UITravel.Current?.Controller.slotStateMachine.GetCurrentState() is SlotIdleState && Data.SpotConfigs.Count > 0);
        TestClient.Settle();
        CloseOffers();
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UINavBar));
    }

    protected void Place(int stop, int car) => client.Server.Play((Travellers travellers) => travellers.Keep(travellers.Welcome(PlayerData.Inst.id) with { Stop = stop, Car = car }));

    /// <summary>Some seconds in which answers may be held back.</summary>
    protected static void Pass(double seconds)
    {
        var end = Clock.RealTime + seconds;
        TestApp.Until(() => Clock.RealTime > end);
    }

    /// <summary>Packs open by themselves.</summary>
    protected static void CloseOffers()
    {
        TestApp.Run(1);
        for (var left = 10; left > 0 && UIManager.Inst.HasOpenedPopup; left--)
        {
            Keys.Press("Escape");
            TestApp.Run(1);
        }
        Assert.False(UIManager.Inst.HasOpenedPopup);
    }
}
