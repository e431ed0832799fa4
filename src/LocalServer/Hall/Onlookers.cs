using GameHall;
using Vorna.LocalServer.Medals;

namespace Vorna.LocalServer;

/// <summary>Somebody has another name or face, or wears something else.</summary>
sealed record ChangedProfile(int Player);

/// <summary>Whoever has looked at a player lately is told at once what changes about him, because his page may still be open.</summary>
[Service]
sealed class Onlookers(PlayerCards cards, OnlinePlayers online, Happenings happenings)
{
    /// <summary>So many of those whom somebody has looked at are remembered, the last ones.</summary>
    const int Most = 10;

    readonly Dictionary<int, List<int>> seen = [];

    [Hears]
    void TellLook(ChangedLook changed) => TellProfile(changed.Player);

    [Hears]
    void TellLevel(ReachedLevel reached) => TellProfile(reached.Player);

    public void Look(int onlooker, int player)
    {
        if (onlooker == player)
            return;
        if (!seen.TryGetValue(onlooker, out var players))
            seen[onlooker] = players = [];
        players.Remove(player);
        players.Add(player);
        if (players.Count > Most)
            players.RemoveAt(0);
    }

    [Hears]
    void Forget(WentOffline gone) => seen.Remove(gone.Player);

    public void TellProfile(int player)
    {
        if (cards.Of(player) is { } card)
            Tell(player, new PlayerInfoResponse { Player = card });
        happenings.Tell(new ChangedProfile(player));
    }

    [Hears]
    void TellMedals(WoreMedals change) => Tell(change.Player, change.Medals);

    /// <param name="news">A hall message about him.</param>
    public void Tell(int player, object news)
    {
        foreach (var (onlooker, players) in seen)
        {
            if (players.Contains(player))
                online.Send(onlooker, news);
        }
    }
}
