using Microsoft.AspNetCore.Http;

namespace Vorna.LocalServer;

/// <summary>Gives a client on another machine the settings with which it reaches this server.</summary>
sealed class DeploymentEndpoint(DeploymentSettings settings)
{
    public const string Path = "/deployment.json";

    [Get(Path, BeforeLogin = true)]
    public IResult Settings() => Results.Text(settings.ToJson(), "application/json");
}
