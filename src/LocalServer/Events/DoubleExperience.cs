using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>For a time games bring twice the experience, also that which VIP adds.</summary>
[Service]
sealed class DoubleExperience(Purse purse, Accounts accounts, Vips vips)
{
    DateTimeOffset? EndOf(int player) => purse.Find(player, GoodsKind.DoubleExperience, 0)?.Until;

    /// <summary>In per cent of what everybody gets for a game.</summary>
    public int Of(int player) => vips.Of(player).Experience * (EndOf(player) == null ? 1 : 2);

    [Post(VornaSwaggerProtocal.ExperienceAdd)]
    public AccountExperienceAddModel Tell(ApiCall call) => new() { expireTimeSpan = EndOf(call.PlayerId)?.ToUnixTimeSeconds() ?? 0 };

    [Hears]
    void Double(IAnyGameEnded game)
    {
        if (EndOf(game.Player) != null)
            accounts.AddExperience(game.Player, game.Experience * vips.Of(game.Player).Experience / 100);
    }
}
