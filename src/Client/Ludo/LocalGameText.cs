using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using ChessGame;

namespace Vorna;

/// <summary>Writes and reads games that run without a server.</summary>
public static class LocalGameText
{
    /// <summary>Stands in a list of seats that has none.</summary>
    const int Nobody = 200;

    public static string SerializeLDGameInfo(LDLocalInfo info) => new JsonObject
    {
        ["playerId"] = info.m_playerId,
        ["roomId"] = info.m_roomid,
        ["title"] = info.m_title,
        ["playerNum"] = info.m_playerNum,
        ["type"] = (int)info.m_type,
        ["curTurn"] = info.m_curTurn,
        ["saveTime"] = info.m_saveTime.ToString(CultureInfo.InvariantCulture),
        ["names"] = List(info.m_names),
        ["leftIds"] = Seats(info.m_leaveSitId),
        ["showLeft"] = Seats(info.m_showedLeft),
        ["winArray"] = Seats(info.m_playerWinArray),
        ["fight"] = List(info.m_isFight),
        ["colors"] = List(info.m_pColors.Select(static side => new JsonObject
        {
            ["Id"] = side.Idx,
            ["Area"] = (int)side.Color,
            ["ChessData"] = List(side.Chesses.Select(static piece => new JsonObject
            {
                ["chessId"] = piece.chessId,
                ["color"] = (int)piece.Color,
                ["area"] = (int)piece.Area,
                ["gridPos"] = piece.gridPosition,
                ["chessLinkId"] = piece.chessLinkId,
                ["isMaster"] = piece.isMaster,
                ["isWin"] = piece.isWin,
                ["chessSkin"] = piece.chessSkin,
            })),
        })),
    }.ToJsonString();

    static JsonArray List<T>(IEnumerable<T> values) => new([.. values.Select(static value => value as JsonNode ?? JsonValue.Create(value))]);

    static JsonArray Seats(List<int> seats) => List(seats.Count == 0 ? [Nobody] : seats);

    /// <summary>A text that is no game throws.</summary>
    public static LDLocalInfo DeserializeLDGameInfo(string str)
    {
        using var file = JsonDocument.Parse(str);
        var game = file.RootElement;
        var info = new LDLocalInfo
        {
            m_playerId = game.GetProperty("playerId").GetInt32(),
            m_playerNum = game.GetProperty("playerNum").GetInt32(),
            m_type = (RoomType)game.GetProperty("type").GetInt32(),
            m_curTurn = game.GetProperty("curTurn").GetInt32(),
            m_roomid = game.GetProperty("roomId").GetString()!,
            m_title = game.GetProperty("title").GetString()!,
            m_saveTime = TimeOf(game),
            m_guides = LudoGuideConfig.ReadAll(game),
            m_leaveSitId = ReadSeats(game, "leftIds"),
            m_showedLeft = ReadSeats(game, "showLeft"),
            m_playerWinArray = ReadSeats(game, "winArray"),
        };
        for (var seat = 0; seat < info.m_playerNum; seat++)
        {
            info.m_names.Add(game.GetProperty("names")[seat].GetString()!);
            // Two players sit opposite each other.
            info.m_isFight.Add(game.GetProperty("fight")[info.m_playerNum == 2 ? seat * 2 : seat].GetBoolean());
            info.m_pColors.Add(ReadSide(game.GetProperty("colors")[seat]));
        }
        return info;
    }

    static PlayerColorSelect ReadSide(JsonElement side) => new()
    {
        Idx = side.GetProperty("Id").GetInt32(),
        Color = (ChessMapArea)side.GetProperty("Area").GetInt32(),
        Chesses = [.. side.GetProperty("ChessData").EnumerateArray().Select(static piece => new ChessData
        {
            chessId = piece.GetProperty("chessId").GetInt32(),
            Color = (ChessMapArea)piece.GetProperty("color").GetInt32(),
            Area = (ChessMapArea)piece.GetProperty(piece.TryGetProperty("area", out _) ? "area" : "color").GetInt32(),
            gridPosition = piece.GetProperty("gridPos").GetInt32(),
            chessLinkId = piece.GetProperty("chessLinkId").GetInt32(),
            isMaster = piece.GetProperty("isMaster").GetInt32(),
            isWin = piece.GetProperty("isWin").GetInt32(),
            chessSkin = piece.GetProperty("chessSkin").GetInt32(),
        })],
    };

    /// <summary>Null for a text that is no game.</summary>
    public static LDSimpleLocalInfo? DeserializeSimpleLocalInfo(string str)
    {
        try
        {
            using var file = JsonDocument.Parse(str);
            var game = file.RootElement;
            return new LDSimpleLocalInfo(
                (RoomType)game.GetProperty("type").GetInt32(), game.GetProperty("playerNum").GetInt32(), [.. game.GetProperty("names").EnumerateArray().Select(static name => name.GetString()!)],
                game.GetProperty("title").GetString()!, game.GetProperty("roomId").GetString()!, TimeOf(game));
        }
        catch (Exception x) when (x is JsonException or KeyNotFoundException or InvalidOperationException or FormatException)
        {
            return null;
        }
    }

    static DateTime TimeOf(JsonElement game) => DateTime.Parse(game.GetProperty("saveTime").GetString()!, CultureInfo.InvariantCulture);

    static List<int> ReadSeats(JsonElement game, string key) => [.. game.GetProperty(key).EnumerateArray().Select(static seat => seat.GetInt32()).Where(static seat => seat != Nobody)];
}
