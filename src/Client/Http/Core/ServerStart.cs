using Vorna.Engine;

namespace Vorna;

/// <summary>The client builds itself up while the server of this machine starts. What it asks meanwhile waits here.</summary>
public static class ServerStart
{
    static readonly AppStatic<Start?> start = new(static () => null);

    /// <param name="announced">Where the server will probably be.</param>
    /// <param name="ready">Ends when it can be asked, and says where it is.</param>
    public static void Await(DeploymentSettings announced, Task<DeploymentSettings> ready) => start.Value = new Start(announced, ready);

    /// <summary>Returns when the request can be sent, which then goes to where the server is.</summary>
    internal static async ValueTask Await(HttpRequestMessage request)
    {
        if (start.Value is not { Ready.IsCompleted: false } awaited)
            return;
        var place = new Uri((await awaited.Ready).AccountUrl);
        if (request.RequestUri is { } asked && asked.Authority == new Uri(awaited.Announced.AccountUrl).Authority)
            request.RequestUri = new UriBuilder(asked) { Host = place.Host, Port = place.Port }.Uri;
    }

    sealed record Start(DeploymentSettings Announced, Task<DeploymentSettings> Ready);
}
