using System.Text.Json.Serialization;

namespace Vorna;

/// <summary>One thing that somebody saw or pressed before he was logged in.</summary>
public class ClientNoLoginStatisticAddParamModel
{
    public string DeviceId { get; set; } = "";

    public string EventId { get; set; } = "";

    public int EventType { get; set; }

    public string EventName { get; set; } = "";

    /// <summary>The server's time in milliseconds.</summary>
    public long EventTime { get; set; }

    public string AppChannel { get; set; } = "";

    public string AppVersion { get; set; } = "";

    public string DeviceBrand { get; set; } = "";

    public string DeviceModel { get; set; } = "";

    public int OS { get; set; } = 1;

    public string OSVersion { get; set; } = "";

    /// <summary>1 without a network, 2 in a local one, 3 over a phone's.</summary>
    public int NetworkType { get; set; }

    public string Carrier { get; set; } = "";

    /// <summary>The names and values that belong to the event, as the text of a JSON object; empty without any.</summary>
    public string CustomParam { get; set; } = "";
}

/// <summary>One thing that a player saw or pressed.</summary>
public sealed class ClientStatisticAddParamModel : ClientNoLoginStatisticAddParamModel
{
    [JsonPropertyOrder(-1)]
    public string PlayerId { get; set; } = "";
}

/// <summary>The body of a request that brings statistics.</summary>
public sealed class LocalTrackItems
{
    public List<ClientStatisticAddParamModel> Data { get; set; } = [];
}

/// <inheritdoc cref="LocalTrackItems"/>
public sealed class LocalNoLoginTrackItems
{
    public List<ClientNoLoginStatisticAddParamModel> Data { get; set; } = [];
}

public enum TrackEventType
{
    CLICK = 1,
    VISIT = 2,
    EXPO = 3,
}
