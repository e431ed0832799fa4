using Vorna.Engine;

namespace Vorna;

/// <summary>Explains blocks over the first board. It can go once there was time to see it.</summary>
public sealed class UIBlockEliminationGuide : Component
{
    const float Reading = 0.8f;

    [Bind("Panel/btnClose")] readonly Button btnClose = null!;
    [Bind("Panel/Close")] readonly Button cross = null!;

    bool canClose;

    protected override void OnCreated()
    {
        btnClose.onClick.Add(Close);
        cross.onClick.Add(Close);
        After(Reading, () => canClose = true);
    }

    void Close()
    {
        if (!canClose)
            return;
        canClose = false;
        WindowMotion.Show(Node.Parent!, false);
        After(WindowMotion.LeaveTime, Node.Destroy);
    }

    protected override void OnDestroyed()
    {
        Node.Parent?.SetActive(false);
        TutorialController.Inst.FinishTutorialDirectly(TutorialEnum.BlockElimination);
    }
}
