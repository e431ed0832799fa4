using Vorna.LocalServer.Bingo;
using Vorna.LocalServer.Ludo;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>For a time games bring twice the experience, also that which VIP adds.</summary>
sealed class DoubleExperience(Purse purse, Accounts accounts, Vips vips)
{
    DateTimeOffset? EndOf(int player) => purse.Find(player, GoodsKind.DoubleExperience, 0)?.Until;

    [Post(VornaSwaggerProtocal.ExperienceAdd)]
    public AccountExperienceAddModel Tell(ApiCall call) => new() { expireTimeSpan = EndOf(call.PlayerId)?.ToUnixTimeSeconds() ?? 0 };

    [Hears]
    void Add(GameEnded game) => Double(game.Player, game.Experience);

    [Hears]
    void Add(BingoEnded round) => Double(round.Player, round.Experience);

    void Double(int player, int experience)
    {
        if (EndOf(player) != null)
            accounts.AddExperience(player, experience * vips.Of(player).Experience / 100);
    }
}
