using Microsoft.AspNetCore.Http;

namespace Vorna.LocalServer;

/// <summary>Who asks, and how.</summary>
/// <param name="PlayerId">The player whose login the request proves, 0 when it proves none.</param>
/// <param name="Token">The login token of a POST request, empty without one.</param>
public sealed record ApiCall(HttpContext Http, int PlayerId, string Token)
{
    /// <summary>The network address from which it comes, without the port.</summary>
    public string Address => Http.Connection.RemoteIpAddress?.ToString() ?? "";
}
