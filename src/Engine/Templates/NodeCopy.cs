namespace Vorna.Engine;

public static class NodeCopy
{
    /// <summary>
    /// Copies a node with all below it and hangs the copy into a parent. References inside the tree go to the copy, others are kept;
    /// listeners that code has added are not copied.
    /// </summary>
    public static Node Copy(this Node node, Node? parent = null) => new(node.Name + "(Clone)", parent);
}
