using Amazon;
using Amazon.Runtime;
using Vorna;

namespace AWS_S3;

static class StorageAddress
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(30);

    /// <summary>The storage of these settings, or else the one of the region. It refuses requests from another time, so they carry the server's.</summary>
    public static TConfig Set<TConfig>(TConfig config, S3_Model model) where TConfig : ClientConfig
    {
        // It is added to the system's own clock.
        AWSConfigs.ManualClockCorrection = DateTimeOffset.FromUnixTimeSeconds(TimeHelper.ServerSeconds) - TimeProvider.System.GetUtcNow();
        config.Timeout = Patience;
        config.MaxErrorRetry = 1;
        config.RegionEndpoint = model.S3RegionEndPoint;
        if (DeploymentSettings.Current.StorageUrl is { Length: > 0 } address)
        {
            config.ServiceURL = address;
            config.AuthenticationRegion = model.S3Region;
        }
        return config;
    }
}
