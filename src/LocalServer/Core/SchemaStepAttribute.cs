namespace Vorna.LocalServer;

/// <summary>
/// Marks a static method <c>void Name(Database database)</c> that changes the database's form once. A feature keeps its steps beside the code
/// that uses them. Lower numbers run first, so a step has a higher number than those it builds on; where neither needs the other, two may have the same.
/// Number and name say which steps a database has had: what has run at a player's is never changed, another step mends it.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class SchemaStepAttribute(int number, string name) : Attribute
{
    public int Number => number;
    public string Name => name;
}
