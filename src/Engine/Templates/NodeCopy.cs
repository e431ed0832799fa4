using System.Collections;

namespace Vorna.Engine;

public static class NodeCopy
{
    /// <summary>
    /// Copies a node with all below it and hangs the copy into a parent. References inside the tree go to the copy, others are kept;
    /// listeners that code has added are not copied.
    /// </summary>
    public static Node Copy(this Node node, Node? parent = null)
    {
        var copy = CopySleeping(node, []);
        copy.Name = node.Name + "(Clone)";
        if (parent != null)
            copy.SetParent(parent);
        return copy;
    }

    /// <summary>A copy that hangs nowhere yet; the map leads from every original node and component to its copy.</summary>
    internal static Node CopySleeping(Node node, Dictionary<EngineObject, EngineObject> copies)
    {
        var copy = CopyTree(node, null, copies);
        foreach (var (original, copied) in copies)
        {
            if (original is not Component)
                continue;
            foreach (var field in BoundFields.Of(original.GetType()))
                field.Set(copied, CopyValue(field, field.Get(original), copies));
        }
        return copy;
    }

    static Node CopyTree(Node node, Node? parent, Dictionary<EngineObject, EngineObject> copies)
    {
        var copy = new Node(node.Name, parent);
        copy.TakeOver(node);
        copies.Add(node, copy);
        foreach (var component in node.Components)
        {
            var twin = copy.AddComponent(component.GetType());
            twin.Enabled = component.Enabled;
            copies.Add(component, twin);
        }
        foreach (var child in node.Children)
            CopyTree(child, copy, copies);
        return copy;
    }

    static object? CopyValue(BoundField field, object? value, Dictionary<EngineObject, EngineObject> copies)
    {
        if (value == null)
            return null;
        if (field.ElementType != null)
            return field.Collect([.. ((IEnumerable)value).Cast<object?>().Select(entry => CopyEntry(field, entry, copies))]);
        return CopyEntry(field, value, copies);
    }

    static object? CopyEntry(BoundField field, object? value, Dictionary<EngineObject, EngineObject> copies)
    {
        if (value == null)
            return null;
        if (field.IsReference)
            return copies.GetValueOrDefault((EngineObject)value) ?? value;
        if (!field.IsRecord)
            return value;

        var record = Activator.CreateInstance(value.GetType())!;
        foreach (var member in BoundFields.Of(value.GetType()))
            member.Set(record, CopyValue(member, member.Get(value), copies));
        return record;
    }
}
