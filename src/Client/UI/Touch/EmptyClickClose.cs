using Vorna.Engine;

namespace Vorna;

/// <summary>Goes away when somebody presses beside it, or the back key.</summary>
public sealed class EmptyClickClose : Component
{
    double shownAt;

    public Listeners OnCloseEvent { get; } = new();

    public bool isRunning { get; set; } = true;

    protected override void OnEnabled()
    {
        shownAt = Clock.Time;
        Hear(Pointer.Pressed, OnPress);
    }

    /// <summary>The press that has opened it doesn't close it again.</summary>
    void OnPress(PointerEvent pointer)
    {
        if (Clock.Time != shownAt && !IsInside(pointer.Over))
            PutAway();
    }

    /// <summary>False when it isn't there.</summary>
    public bool PutAway()
    {
        if (!isRunning || !WindowMotion.IsShown(Node))
            return false;
        WindowMotion.Show(Node, false);
        OnCloseEvent.Invoke();
        return true;
    }

    bool IsInside(Node? touched)
    {
        while (touched != null && touched != Node)
            touched = touched.Parent;
        return touched != null;
    }
}
