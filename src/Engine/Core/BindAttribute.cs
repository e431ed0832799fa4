namespace Vorna.Engine;

/// <summary>
/// Marks a field that a template sets. A field that refers to a node or component takes the node's name or path;
/// without a path it binds to the node of its own name. Copies of a node take over exactly these fields.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class BindAttribute(string? path = null) : Attribute
{
    public string? Path => path;
}
