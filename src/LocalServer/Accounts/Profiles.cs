using GameHall;

namespace Vorna.LocalServer;

/// <summary>Players as others see them.</summary>
[Service]
public sealed class Profiles(Faces faces)
{
    private const int BoardGame = 10019;

    public PlayerShowInfo Of(Player player)
    {
        var shown = Of(player.Id, player.Name, faces.AddressOf(player.Face), player.Level);
        shown.Country = player.Country;
        shown.Viplevel = player.VipLevel;
        shown.Sex = player.Sex;
        shown.winRates.Add(new GameWinRate { gameId = BoardGame, winNum = player.Wins, totalNum = player.Games });
        return shown;
    }

    public static PlayerShowInfo Of(int id, string name, string faceAddress, int level) => new()
    {
        Idx = id,
        faceId = -1,
        nikeName = name,
        faceUrl = faceAddress,
        placeId = -1,
        Country = Countries.Default,
        Level = level,
        prettyId = id
    };
}
