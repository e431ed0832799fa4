using Vorna.Engine;

namespace Vorna;

/// <summary>Draws its node before or behind its siblings by a number: 0 is the order of the tree, higher ones lie in front.</summary>
public sealed class UIDepth : Component
{
    [Bind] int order;
    [Bind] bool isActive = true;

    bool m_isOverRiding = true;
    bool m_reset = true;
    int usual;

    protected override void OnEnabled()
    {
        if (isActive)
            Recover();
    }

    /// <summary>Back to the order of the tree, until <see cref="Recover"/> or until the node is shown again.</summary>
    public void Reset()
    {
        if (m_reset)
            return;
        m_reset = true;
        Node.SiblingIndex = usual;
    }

    public void Recover()
    {
        if (!m_reset || !m_isOverRiding || Node.Parent == null)
            return;
        m_reset = false;
        usual = Node.SiblingIndex;
        Node.SiblingIndex = Node.Parent.Children.Count(sibling => sibling != Node && DepthOf(sibling) <= order);
    }

    static int DepthOf(Node node) => node.GetComponent<UIDepth>() is { m_reset: false } depth ? depth.order : 0;

    public void SetCanvasOverride(bool isOn)
    {
        if (!isActive)
            return;
        m_isOverRiding = isOn;
        if (isOn)
            Recover();
        else
            Reset();
    }
}
