namespace Vorna.LocalServer;

/// <summary>
/// Marks a method that answers one path. Parameters, in any order, as needed: the <see cref="ApiCall"/>, and the decrypted
/// body as a typed model or a JsonNode. What it returns (also from a task) becomes the reply's data;
/// a <see cref="Refusal"/> becomes its result code, and an IResult is the whole answer. A path may end in "/*" or "/*/*".
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public abstract class EndpointAttribute(string method, string path) : Attribute
{
    public string Method => method;
    public string Path => path;

    /// <summary>Also answered to callers without a login.</summary>
    public bool BeforeLogin { get; init; }

    /// <summary>The same question may bring another present each time, like a draw of which one has several.</summary>
    public bool GivesAgain { get; init; }

    /// <summary>The body comes enciphered and signed.</summary>
    public virtual bool IsSealed => false;
}

public sealed class GetAttribute(string path) : EndpointAttribute("GET", path);

public sealed class PostAttribute(string path) : EndpointAttribute("POST", path)
{
    public override bool IsSealed => true;
}

/// <summary>Takes a form as other programs send it too. The method reads it from the call.</summary>
public sealed class FormAttribute(string path) : EndpointAttribute("POST", path);

/// <summary>Takes a file as it is, without the cipher of the other requests.</summary>
public sealed class PutAttribute(string path) : EndpointAttribute("PUT", path);
