using TravelFunGame;

namespace Vorna.LocalServer.Travel;

/// <summary>Whoever is on the road for the first time meets one thing after the other: his first spins bring one of each. From his first stop on he knows the way.</summary>
[Service]
sealed class Newcomers(Road road, Travellers travellers, Claims claims, Accounts accounts, GatewayPlayers gateway, ServerOptions options)
{
    const int InvitationsADay = 1;

    const string FirstSpins = "first spins on the road";

    bool KnowsTheWay(Traveller traveller) => options.KnowsTheWay || traveller.Stop > 0;

    public PlayerInfoResponse Describe(Traveller traveller) => new()
    {
        registerTime = accounts.Find(traveller.Player)!.Registered.ToUnixTimeMilliseconds(),
        isCompleteBeginner = KnowsTheWay(traveller),
        popUpTimes = InvitationsADay,
    };

    /// <summary>What his next spin brings; null when that is left to chance.</summary>
    public TravelRules.SpinRule? NextSpinOf(Traveller traveller)
    {
        var seen = claims.CountOf(traveller.Player, FirstSpins);
        if (seen >= road.Rules.FirstSpins.Count || seen == 0 && KnowsTheWay(traveller))
            return null;
        claims.Add(traveller.Player, FirstSpins);
        return road.Rules.FirstSpins[seen];
    }

    [Hears]
    void Arrive(ReachedStop arrival)
    {
        if (arrival.Stop == 1 && gateway.Has(arrival.Player, GatewayGame.Travel))
            gateway.Send(arrival.Player, Describe(travellers.Find(arrival.Player)!));
    }
}
