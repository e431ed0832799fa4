using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>Where a friend is just now: a word below his name, and the colour of the dot at his head.</summary>
static class Presence
{
    const int Away = -1, InTheHall = 0;

    public static void Show(PlayerDataShow line, Image dot, PlayerShowInfo friend)
    {
        var isAway = friend.placeId == Away;
        var isPlaying = friend.IsSpectate();
        line.Show(friend, WordFor(friend));
        line.Note.Color = StyleSheet.TextColour(isAway || isPlaying ? "ink-soft" : "leaf-deep")!.Value;
        dot.Fill = isAway ? "offline" : isPlaying ? "away" : "online";
    }

    public static string WordFor(PlayerShowInfo friend) => LocalizationManager.GetLocalizationData(friend.placeId switch
    {
        Away => "friend_away",
        InTheHall => "friend_in_hall",
        _ => friend.IsSpectate() ? "friend_playing" : "friend_in_room",
    });
}
