using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Draws its node, effects included, before or behind everything else of its window: the higher the order the nearer. Orders below 0 lie behind its neighbours.
/// </summary>
public sealed class UIDepth : Component
{
    [Bind] readonly int order;
    [Bind] readonly bool isActive = true;
    [Bind] readonly bool m_isAddRayCaster = true;

    Canvas? canvas;

    protected override void OnEnabled()
    {
        if (isActive)
            Recover();
    }

    /// <summary>Back to the order of the tree, until <see cref="Recover"/> or until the node is shown again.</summary>
    public void Reset() => canvas?.OverridesSorting = false;

    public void Recover()
    {
        if (order < 0)
            Node.SetAsFirstSibling();
        canvas ??= Node.GetOrAddComponent<Canvas>();
        (canvas.Within, canvas.SortingOrder, canvas.Touchable, canvas.OverridesSorting) = (GetComponentInParent<BaseUI>()?.Node, order, m_isAddRayCaster, true);
    }

    public void SetCanvasOverride(bool isOn)
    {
        if (!isActive)
            return;
        if (isOn)
            Recover();
        else
            Reset();
    }
}
