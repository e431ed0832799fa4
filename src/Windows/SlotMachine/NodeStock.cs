using Vorna.Engine;

namespace SlotMachine;

/// <summary>Copies of a template on its own layer. Those that nobody needs rest there and are shown again.</summary>
/// <param name="template">Hidden; the copies stand beside it.</param>
public sealed class NodeStock(Node template)
{
    readonly List<Node> shown = [];
    readonly Stack<Node> resting = [];

    public IReadOnlyList<Node> Shown => shown;

    public Node Take()
    {
        if (!resting.TryPop(out var node))
            node = template.Copy(template.Parent!);
        node.SetActive(true);
        shown.Add(node);
        return node;
    }

    public void Return(Node node)
    {
        if (!shown.Remove(node))
            return;
        node.SetActive(false);
        resting.Push(node);
    }

    public void ReturnAll()
    {
        for (var i = shown.Count - 1; i >= 0; i--)
            Return(shown[i]);
    }
}
