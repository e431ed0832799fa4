using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna;

/// <summary>Brings a page the running client and this machine's server.</summary>
public sealed class LocalAccount : Component
{
    Task<ServerLink>? server;

    protected override void OnStarted() => Connect();

    async void Connect()
    {
        try
        {
            server = Task.Run(() => ServerLink.OpenAsync(new ServerOptions()));
            DeploymentSettings.Current = (await server).Settings;
            if (!IsDestroyed && Scene.Find("GameMain") == null)
                FirstScene.Open();
        }
        catch (Exception x)
        {
            Log.Exception(x, "local server");
        }
    }

    protected override void OnDestroyed()
    {
        if (server is { IsCompletedSuccessfully: true })
            Task.Run(async () => await server.Result.DisposeAsync());
    }
}
