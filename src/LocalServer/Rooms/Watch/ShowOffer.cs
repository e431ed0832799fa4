using System.Text.Json;
using Web;

namespace Vorna.LocalServer;

/// <summary>What a room can choose from, in the words of whoever chooses.</summary>
sealed class ShowOffer(Accounts accounts, ServerOptions options)
{
    readonly Lazy<Dictionary<string, Words>> names = new(() => DataFile.Read<Dictionary<string, Words>>(options, "Rooms/watch.json")!);

    [RoomApi(RoomApiProtocal.game_live_conf)]
    public RespGameLiveConf Offer(int player, ReqGameLiveConf request)
    {
        var language = accounts.LanguageOf(player);
        return new RespGameLiveConf
        {
            ShowConf = JsonSerializer.Serialize(new
            {
                GameTypes = ShowChoice.All.Types.Select(type => Label(type, language)),
                GameModes = ShowChoice.All.Modes.Select(mode => Label(mode, language)),
                Pays = ShowChoice.Stakes.Select(static stake => stake.Coins),
            }),
            Types = [.. ShowChoice.All.Types],
            Modes = [.. ShowChoice.All.Modes],
            Pays = [.. ShowChoice.All.Pays],
        };
    }

    /// <summary>The clients read the second in Spanish and the first in any other language.</summary>
    object Label(Enum choice, int language)
    {
        const int Spanish = 3;
        var name = names.Value[choice.ToString()];
        return new { Eng = name.In(language), Spn = name.In(Spanish) };
    }
}
