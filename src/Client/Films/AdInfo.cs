using VornaSwagger;

namespace Vorna;

/// <summary>One film that is watched for a reward.</summary>
public sealed class AdInfo
{
    /// <summary>The server knows the film by it.</summary>
    public string uuid = "";

    public AdType adType;
    public int seconds;

    /// <summary>It has run to its end.</summary>
    public bool IsOver;

    /// <summary>Called whenever the film has closed. The server decides whether it was watched to its end.</summary>
    public Action<AdInfo>? success;

    public KeyValueParam[] extendsInfo = [];
}
