using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>Games explain themselves to whoever comes for the first time.</summary>
public sealed class FirstVisitTests : IDisposable
{
    /// <summary>The slot machine is open on Thursdays.</summary>
    readonly TestClient client = new(isNew: true, ServerOptions.Wednesday.AddDays(1));

    public void Dispose() => client.Dispose();

    static void GoToSlots()
    {
        SceneLoader.Inst.LoadPlaza();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISlotMachine, TimeHelper.ServerSeconds + 3600);
        TestApp.Until(static () => UIManager.Inst.GetUI(UIDataMgr.UISlotMachine) is SlotMachine.UISlotMachine { Controller.State: SlotMachine.SlotMachineState.Idle });
        TestApp.Run(1);
    }

    [Fact]
    public void The_slot_machine_is_explained_once()
    {
        TestClient.LogInAfterFirstGame();
        TestApp.Until(static () => TutorialController.Inst.HaveInit);
        GoToSlots();
        Hand.Tap(UIDataMgr.UISlotMachineGuide, "btnClose");
        GoToSlots();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UISlotMachineGuide));
        client.AssertNothingFailed();
    }
}
