using GameHall;
using Xclient;

namespace Vorna.LocalServer;

/// <summary>Somebody who is there has another royal level from now on.</summary>
public sealed record ChangedRoyalLevel(int Player);

/// <summary>Tells a player, his friends and the people in his room at once when his VIP or royal level is another one. VIP also learns faster.</summary>
sealed class NobleNews(Vips vips, Royals royals, Accounts accounts, PlayerCards cards, Looks looks, OnlinePlayers online, Rooms rooms, Happenings happenings, ServerClock clock)
{
    readonly Dictionary<int, int> levels = [];

    /// <summary>With a month royal levels can fall, also of those who are there.</summary>
    [Begins]
    void Watch() => clock.At(royals.Month.AddMonths(1).Start, () =>
    {
        Watch();
        foreach (var player in levels.Keys.ToArray())
            CompareRoyal(player);
    });

    [Hears]
    void Learn(CameOnline came) => levels[came.Player] = royals.LevelOf(came.Player);

    [Hears]
    void Forget(WentOffline gone) => levels.Remove(gone.Player);

    [Hears]
    void Hear(GoodsChanged change)
    {
        if (change.Amounts.Any(static amount => amount.Kind == GoodsKind.Vip))
            TellLook(change.Player);
        if (change.Amounts.Any(static amount => amount is { Kind: GoodsKind.Riches } or { Kind: GoodsKind.Diamonds, Count: < 0 }))
            CompareRoyal(change.Player);
    }

    /// <summary>His own windows take a frame over as if he had put it on himself.</summary>
    [Hears]
    void Hear(LentLookEnded change)
    {
        if (change.Kind == GoodsKind.Frames)
            online.Send(change.Player, new OrnamentsResponse { Op = Frames.Worn, Id = change.Worn });
        TellLook(change.Player);
    }

    void CompareRoyal(int player)
    {
        var level = royals.LevelOf(player);
        if (!levels.TryGetValue(player, out var before) || level == before)
            return;
        levels[player] = level;
        happenings.Tell(new ChangedRoyalLevel(player));
        TellLook(player);
        if (rooms.GuestOf(player) is { } guest)
            guest.Room.Tell(new NotifyUserPropertyChange { roomId = guest.Room.Id, userId = player, Property = NotifyUserPropertyChange.UserProperty.RoyalLevel, Value = level }, by: null);
    }

    void TellLook(int player)
    {
        if (cards.Of(player) is not { } card)
            return;
        online.Send(player, looks.Tell(player));
        online.Send(player, new PlayerInfoResponse { Player = card });
        happenings.Tell(new ChangedProfile(player));
    }

    [Hears]
    void LearnFaster(IAnyGameEnded game)
    {
        var extra = vips.Of(game.Player).Experience - 100;
        if (extra > 0)
            accounts.AddExperience(game.Player, game.Experience * extra / 100);
    }
}
