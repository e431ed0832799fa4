/*
 * Builds a JSON body from the caller's banner, activity and event kind, adds what the game knows
 * of the device, and hands it to HttpRequestManager. Nothing comes back to the caller.
 */
using System.Text.Json.Nodes;

namespace Vorna;

/// <summary>The older statistics, which tell of one banner or event at a time.</summary>
public static class ClientEventStatisticData
{
    public static void SendClientEventStatisticMessage(ClientEventStatisticType type, int bannerId, int activityId)
    {
        var body = new JsonObject
        {
            ["eventId"] = (int)type,
            ["version"] = GameConfigs.InsideVersion,
            ["systemVersion"] = Device.Model,
            ["phone"] = Device.OperatingSystem,
        };
        // Until IpInfo is set the country key is left out of the body altogether, not sent as
        // null.
        if (GameData.Inst.IpInfo is { } place)
            body["countryCode"] = place.countryCode;
        body["device"] = GameData.Inst.m_deviceId;
        body["bannerId"] = bannerId;
        body["type"] = 1;
        body["activityId"] = activityId;
        body["deviceType"] = 2;
        HttpRequestManager.Inst.StartHttpRequest(HttpHead.ClogUrl + HttpV2.ClientEventStatistic, body.ToJsonString(), null, null);
    }
}
