using System.Globalization;
using System.Text.Json.Nodes;
using GameHall;

namespace Vorna;

// Player cards of the web services in the form that the hall uses.
public sealed partial class HallManager
{
    public static PlayerShowInfo? SetPlayerShowInfo(JsonObject? info)
    {
        if (info == null)
            return null;
        var (head, moving) = Head(info);
        return new PlayerShowInfo
        {
            Idx = Number(info, "accountId"),
            prettyId = Number(info, "prettyId"),
            nikeName = Text(info, "name"),
            Signature = Text(info, "signature"),
            Sex = Number(info, "sex"),
            Country = Number(info, "nationalityID"),
            Level = Number(info, "levelId"),
            vipLevel2 = Number(info, "vipId"),
            nobleLevel = Number(info, "nobleLevel"),
            nicknameStatus = Number(info, "nicknameStatus"),
            constellationType = (ConstellationType)Number(info, "constellationType"),
            faceId = Number(info, "avatarFrameId"),
            faceUrl = head,
            gifUrl = moving,
            dynamicHeaderUrl = Text(info, "dynamicHeader") is { Length: > 0 } atlas ? atlas : Text(info, "dynamicHeaderUrl"),
            segData = new SegData { segId = Number(info, "currentSegmentId"), Star = Number(info, "startNum") },
            useSkinProto = new Common.UseSkinProto
            {
                colorfulNickname = Number(info, "colorfulNickname"),
                Decoration = Number(info, "decoration"),
                playerInfoTheme = Number(info, "playerInfoTheme"),
                Cover = Number(info, "homeCoverId"),
            },
        };
    }

    /// <summary>A still picture, or one that moves.</summary>
    static (string Head, string Moving) Head(JsonObject info)
    {
        if (!info.ContainsKey("avatarUrl"))
            return (Text(info, "avatar"), "");
        var url = Text(info, "avatarUrl");
        return Path.GetExtension(url) == ".gif" ? ("", url) : (url, "");
    }

    static string Text(JsonObject info, string key) => info[key]?.ToString() ?? "";

    static int Number(JsonObject info, string key) => int.TryParse(Text(info, key), CultureInfo.InvariantCulture, out var number) ? number : 0;
}
