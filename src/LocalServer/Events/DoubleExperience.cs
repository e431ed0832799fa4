using Vorna.LocalServer.Ludo;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>For a time games bring twice the experience.</summary>
sealed class DoubleExperience(Purse purse, Accounts accounts)
{
    DateTimeOffset? EndOf(int player) => purse.Find(player, GoodsKind.DoubleExperience, 0)?.Until;

    [Post(VornaSwaggerProtocal.ExperienceAdd)]
    public AccountExperienceAddModel Tell(ApiCall call) => new() { expireTimeSpan = EndOf(call.PlayerId)?.ToUnixTimeSeconds() ?? 0 };

    [Hears]
    void Add(GameEnded game)
    {
        if (EndOf(game.Player) != null)
            accounts.AddExperience(game.Player, game.HasWon ? Levels.ForWin : Levels.ForGame);
    }
}
