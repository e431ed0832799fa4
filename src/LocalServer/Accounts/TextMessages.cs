namespace Vorna.LocalServer;

/// <summary>
/// Messages to phones and mail boxes. No phone company stands behind this server: whoever runs it reads them out.
/// </summary>
[Service]
public sealed class TextMessages
{
    /// <summary>A code for an address, on any thread.</summary>
    public event Action<string, string>? CodeSent;

    internal void SendCode(string address, string code) => CodeSent?.Invoke(address, code);
}
