using GameHall;
using GameHallV2;
using Vorna.Engine;

namespace Vorna;

/// <summary>What events say on the ways to play: which games count for the race, and in which something can be found.</summary>
static class ModeMarks
{
    /// <param name="hasEvents">Friends who play for fun take no part.</param>
    /// <param name="isRace">Whether the race counts games that are chosen here.</param>
    public static void Show(IReadOnlyDictionary<GameType, Toggle> toggles, GameRankConfig? config, int bet, bool hasEvents, bool isRace)
    {
        var types = hasEvents && isRace ? config?.modeConfig?.gameTypes ?? [] : [];
        foreach (var (type, toggle) in toggles)
        {
            var flag = toggle.Node.Find("ActivityFlagContainer")!;
            flag.SetActive(hasEvents && ShowProp(flag, type, bet));
            var mark = flag.FindBelow("ActivityFlag")!;
            mark.SetActive(types.Contains((int)type));
            if (!mark.ActiveSelf)
                continue;
            flag.SetActive(true);
            toggle.Node.SetAsFirstSibling();
            ShowPicture(mark, config!.modeIconUrl);
        }
        if (types.Length > 0 && toggles.TryGetValue((GameType)types[0], out var first))
            first.Node.SetAsFirstSibling();
    }

    /// <summary>A thing that can be found in these games at this stake.</summary>
    static bool ShowProp(Node flag, GameType type, int bet)
    {
        var events = LdActivityLogic.Inst;
        var offer = events.GetActivityPropConfigByGameMode((int)type, bet);
        var prop = offer != null && TimeHelper.IsTimeValid(offer.startTime, offer.endTime, true) ? events.GetActivityPropConfigByPropID(offer.propId) : null;
        flag.FindBelow("Widget")!.SetActive(prop != null);
        if (prop != null)
            ShowPicture(flag.FindBelow("Icon")!, prop.Url);
        return prop != null;
    }

    public static void ShowPicture(Node node, string? url) => node.GetComponent<Image>()!.LoadInPlace(url, ResEnum.Pic);
}
