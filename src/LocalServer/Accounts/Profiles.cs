using GameHall;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>Players as others see them.</summary>
[Service]
public sealed class Profiles(Faces faces)
{
    public PlayerShowInfo Of(Player player) => Of(AtTable(player));

    public static PlayerShowInfo Of(TablePlayer player)
    {
        var shown = new PlayerShowInfo
        {
            Idx = player.Id,
            faceId = player.FaceId,
            nikeName = player.Name,
            faceUrl = player.FaceUrl,
            placeId = -1,
            Country = player.Country,
            Level = player.Level,
            Viplevel = player.VipLevel,
            Sex = player.Sex,
            prettyId = player.Id
        };
        shown.winRates.Add(new GameWinRate { gameId = RunningGames.BoardGame, winNum = player.Wins, totalNum = player.Games });
        return shown;
    }

    public TablePlayer AtTable(Player player) => new(player.Id, player.Name, faces.AddressOf(player.Face), player.Level, IsComputer: false)
    {
        Country = player.Country,
        Sex = player.Sex,
        VipLevel = player.VipLevel,
        Games = player.Games,
        Wins = player.Wins
    };
}
