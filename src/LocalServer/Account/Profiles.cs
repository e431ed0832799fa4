using System.Text.Json;
using GameHall;
using Vorna.LocalServer.Bingo;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>Players as others see them, and as they see themselves.</summary>
[Service]
public sealed class Profiles(Database database, Accounts accounts, Purse purse, Looks looks, Faces faces, Royals royals, Receipts receipts, BingoRecords bingo)
{
    /// <summary>The levels that bring the look of VIPs, and a face that moves. Whoever falls below keeps his choice for later.</summary>
    const int OwnLookVip = 3, MovingFaceRoyal = 4;

    [SchemaStep(1, "profiles")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE IF NOT EXISTS profiles (
            player INTEGER PRIMARY KEY, signature TEXT NOT NULL, constellation INTEGER NOT NULL, visiting_card INTEGER NOT NULL,
            nickname_status INTEGER NOT NULL, hides_broadcasts INTEGER NOT NULL, moving_face TEXT NOT NULL)
        """);

    public PlayerShowInfo Of(Player player)
    {
        var shown = Of(AtTable(player));
        var more = MoreOf(player.Id);
        shown.winRates.Add(bingo.Of(player.Id));
        shown.Signature = more.Signature;
        shown.constellationType = (ConstellationType)more.Constellation;
        if (player.VipLevel >= OwnLookVip)
            shown.visitingCard = more.VisitingCard;
        return shown;
    }

    public static PlayerShowInfo Of(TablePlayer player)
    {
        var shown = new PlayerShowInfo
        {
            Idx = player.Id,
            faceId = player.Look.Frame,
            useSkinProto = player.Look.Skins,
            nikeName = player.Name,
            faceUrl = player.FaceUrl,
            placeId = -1,
            Country = player.Country,
            Level = player.Level,
            Viplevel = player.VipLevel,
            vipLevel2 = player.VipLevel,
            dynamicHeaderUrl = player.MovingFace,
            nobleLevel = player.RoyalLevel,
            Sex = player.Sex,
            prettyId = player.Id,
            nicknameStatus = player.Look.NameStatus,
            winRates = [new GameWinRate { gameId = RunningGames.BoardGame, winNum = player.Wins, totalNum = player.Games }],
        };
        if (player.IsComputer)
            shown.winRates.Add(BingoRecords.OfComputer(player));
        return shown;
    }

    public SelfPlayerInfo SelfOf(Player player)
    {
        var balance = purse.BalanceOf(player.Id);
        return new SelfPlayerInfo
        {
            Money = balance.Coins,
            Gold = balance.Diamonds,
            playerShowInfo = Of(player),
            Vipexp = player.VipExp,
            Exp = player.Exp,
            Language = accounts.LanguageOf(player.Id),
            registerTime = player.Registered.ToUnixTimeMilliseconds(),
            isRecharged = receipts.HasBought(player.Id),
        };
    }

    public TablePlayer AtTable(Player player) => new(player.Id, player.Name, faces.AddressOf(player.Face), player.Level, IsComputer: false)
    {
        Look = looks.Of(player.Id),
        MovingFace = MovingFaceOf(player.Id),
        Exp = player.Exp,
        Country = player.Country,
        Sex = player.Sex,
        VipLevel = player.VipLevel,
        RoyalLevel = royals.LevelOf(player.Id),
        HidesBroadcasts = MoreOf(player.Id).HidesBroadcasts,
        HasDoubleExp = purse.Find(player.Id, GoodsKind.DoubleExperience, 0) != null,
        Games = player.Games,
        Wins = player.Wins,
    };

    /// <summary>Its picture lies where the server is now, which can be elsewhere than on the day when it was chosen.</summary>
    public string MovingFaceOf(int playerId)
    {
        if (royals.LevelOf(playerId) < MovingFaceRoyal || JsonText.Read<DynamicImageModel>(MoreOf(playerId).MovingFace) is not { } moving)
            return "";
        moving.ImageUrl = faces.AddressOf(faces.Find(moving.ImageUrl ?? "") ?? "");
        return moving.ImageUrl.Length > 0 ? JsonSerializer.Serialize(moving) : "";
    }

    public ProfileDetails MoreOf(int playerId) => database.ReadOne(
        $"SELECT signature, constellation, visiting_card, hides_broadcasts, moving_face FROM profiles WHERE player = {playerId}",
        row => new ProfileDetails(row.GetString(0), row.GetInt32(1), row.GetInt32(2), row.GetBoolean(3), row.GetString(4)))
        ?? new ProfileDetails();

    /// <summary>Whether a name shines follows from what its owner wears, so the column for it stays empty.</summary>
    public void Keep(int playerId, ProfileDetails more) => database.Execute($"""
        INSERT OR REPLACE INTO profiles (player, signature, constellation, visiting_card, nickname_status, hides_broadcasts, moving_face)
            VALUES ({playerId}, {more.Signature}, {more.Constellation}, {more.VisitingCard}, 0, {more.HidesBroadcasts}, {more.MovingFace})
        """);
}

/// <summary>What a player tells about himself beside name, face and country.</summary>
/// <param name="MovingFace">How an animated face is drawn, as JSON; empty for a still one.</param>
public sealed record ProfileDetails(
    string Signature = "", int Constellation = 0, int VisitingCard = 0, bool HidesBroadcasts = false, string MovingFace = "");
