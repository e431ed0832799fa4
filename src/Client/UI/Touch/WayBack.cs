using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>The button by which one leaves a window, or a part that lies open in it. The back key taps the one on top.</summary>
public sealed class WayBack : Component
{
    /// <summary>So near to its corners a dark sheet is free of the box that lies on it.</summary>
    const float Corner = 0.02f;

    /// <summary>Whether a tap closes the window; otherwise the button's own code says what it does.</summary>
    [Bind] readonly bool closes = true;

    BaseUI? Window => GetComponentInParent<BaseUI>();

    /// <summary>What is just leaving takes none.</summary>
    internal bool TakesTaps => Pointer.Under(At(0.5f, 0.5f)).Contains(Node);

    protected override void OnCreated()
    {
        var button = GetComponent<Button>()!;
        button.LeadsBack = true;
        if (closes)
            button.onClick.Add(() => Window?.OnCloseBtnDown());
    }

    /// <summary>What lies over all of it in its window takes the tap, but nothing that lies over the window.</summary>
    internal void TapByKey()
    {
        Vector2[] places = [At(0.5f, 0.5f), At(Corner, 1 - Corner), At(1 - Corner, 1 - Corner), At(Corner, Corner), At(1 - Corner, Corner)];
        Pointer.Tap(Node, Window!.Node, places.Where(IsFree).DefaultIfEmpty(places[0]).First());
    }

    bool IsFree(Vector2 place) =>
        Pointer.HandlerOf<IPointerClick>(Pointer.Under(place).FirstOrDefault(hit => hit.GetComponentInParent<BaseUI>() == Window)) == Node;

    Vector2 At(float x, float y) => Node.LocalToWorld(Node.Rect.Min + new Vector2(x, y) * Node.Size);
}
