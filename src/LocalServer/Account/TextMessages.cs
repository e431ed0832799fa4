namespace Vorna.LocalServer;

/// <summary>
/// Messages to phones and mail boxes. No phone company stands behind this server: the windows of its computer show them, and its console.
/// </summary>
[Service]
public sealed class TextMessages
{
    /// <summary>A code for an address, on any thread.</summary>
    public event Action<string, string>? CodeSent;

    public void SendCode(string address, string code) => CodeSent?.Invoke(address, code);
}
