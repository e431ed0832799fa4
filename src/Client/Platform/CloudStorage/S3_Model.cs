using Amazon;

namespace AWS_S3;

/// <summary>Where pictures go, and what proves that they may.</summary>
public sealed record S3_Model
{
    /// <summary>The region, a colon, and the pool's own id.</summary>
    public string IdentityPoolId { get; init; } = "";
    public string S3Region { get; init; } = "";
    public string S3Bucket { get; init; } = "";
    public string RoleArn { get; init; } = "";
    public string RoleSessionName { get; init; } = "";
    public string IdentityId { get; init; } = "";
    public string Token { get; init; } = "";

    public RegionEndpoint S3RegionEndPoint => RegionEndpoint.GetBySystemName(S3Region);
}
