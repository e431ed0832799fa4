using Common;
using TravelFunGame;
using Vorna.LocalServer.Bingo;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer.Travel;

/// <summary>Whoever plays at the board or bingo drives on with the energy that it brings, so much a day.</summary>
[Service]
sealed class GameEnergy(Road road, Travellers travellers, Purse purse, Claims claims, ServerClock clock)
{
    /// <summary>What the journey has not shown him yet.</summary>
    const string New = "travel energy of games";

    string OfToday => $"{New} {clock.Today}";

    /// <summary>What games have brought him today.</summary>
    public int Today(int player) => claims.CountOf(player, OfToday);

    [Hears]
    void Reward(GameEnded game) => game.Energy = Reward(game.Player, road.Rules.Energy.BoardGame);

    [Hears]
    void Reward(BingoEnded game) => game.Energy = Reward(game.Player, road.Rules.Energy.Bingo);

    /// <summary>Whoever has never travelled is only shown the way.</summary>
    GameTFPower Reward(int player, int energy)
    {
        if (travellers.Find(player) is not { } traveller)
            return new() { maxPower = 0 };
        var (most, today) = (road.Rules.GameEnergyAt(traveller.Stop), Today(player));
        var gain = Math.Clamp(most - today, 0, energy);
        if (gain > 0)
        {
            travellers.Rest(traveller);
            _ = purse.Trade(player, Reason.Journey, [], Travellers.Energy(gain));
            claims.Add(player, OfToday, gain);
            claims.Add(player, New, gain);
        }
        return new() { maxPower = most, curPower = today + gain, addPower = gain };
    }

    /// <summary>What has come since his last visit; null when nothing has.</summary>
    public OtherGamePowerTipsResponse? Tell(int player)
    {
        var gain = claims.CountOf(player, New);
        claims.Forget(player, New);
        return gain > 0 ? new() { addPower = gain } : null;
    }
}
