using System.Text.Json;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>
/// Tells clients that are older than this server: whoever plays on a friend's can have yesterday's game. From the plan's oldest version on he may still come in.
/// </summary>
sealed class Versions(ServerOptions options, HallPlans plans, DeploymentSettings settings)
{
    const string Page = "/front/Events/version.html";

    readonly Lazy<string> own = new(() =>
    {
        using var configuration = JsonDocument.Parse(File.ReadAllText(Path.Combine(options.AssetsFolder, "Resources", "GameConfigs.json")));
        return configuration.RootElement.GetProperty("insideVersion").GetString() ?? "";
    });

    /// <summary>What can't be read as a version is taken for the newest, so that nobody is kept out by it.</summary>
    static bool IsOlder(string? version, string than) => Version.TryParse(version, out var theirs) && Version.TryParse(than, out var ours) && theirs < ours;

    [Post(VornaSwaggerProtocal.VersionUpdateV2)]
    public VersionUpdateModel Tell(VersionConfigListV2ParamModel asked)
    {
        var isOld = IsOlder(asked.version, own.Value);
        return new()
        {
            plate = asked.plate,
            version = Version.TryParse(own.Value, out var number) ? number.Major * 10_000 + number.Minor * 100 + Math.Max(0, number.Build) : 0,
            versionStr = isOld ? own.Value : "",
            popUrl = isOld ? settings.PageUrl + Page : "",
            isNew = !isOld,
        };
    }

    [Post(VornaSwaggerProtocal.CheckForceVersion, BeforeLogin = true)]
    public ForceUpdateModel Check(ForceVersionParamModel asked) => new() { isForce = IsOlder(asked.version, plans.Current.OldestVersion) };
}
