/*
 * Plain data for the answer to a lookup of a network address: the base class holds three text
 * fields, and IpInfo adds the details. Text starts empty rather than null, so a value that the
 * answer leaves out reads as "".
 */
using System.Text.Json.Serialization;

namespace Vorna;

public class LogIpInfo
{
    public string status = "";
    public string country = "";
    public string query = "";
}

/// <summary>Where the player is on the net, as an outside service sees it.</summary>
public sealed class IpInfo : LogIpInfo
{
    public string continent = "";
    public string continentCode = "";
    public string countryCode = "";
    public string region = "";
    public string regionName = "";
    public string city = "";
    public string district = "";
    public string zip = "";
    public float lat;
    public float lon;
    public string timezone = "";

    /// <summary>Seconds.</summary>
    public int offset;

    public string currency = "";
    public string isp = "";
    public string org = "";

    /// <summary>
    /// The word as is a C# keyword, so the field is As and the attribute ties it to the key "as".
    /// </summary>
    [JsonPropertyName("as")]
    public string As = "";

    public string asname = "";
    public string reverse = "";
    public bool mobile;
    public bool proxy;
    public bool hosting;
}
