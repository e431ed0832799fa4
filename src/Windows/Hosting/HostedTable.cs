using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>What the list and the own table show alike.</summary>
static class HostedTable
{
    /// <summary>The page on which one opens a table goes when that is there, or after this time: before, it would uncover the list once more.</summary>
    public const float Patience = 1;

    const int Seats = 4;

    /// <summary>A full table is about to begin.</summary>
    public static bool IsStarting(bool isBingo) => isBingo ? HallData.Inst.StartBingoVipGame : HallData.Inst.StartVipGame;

    public static void SetStarting(bool isBingo, bool isStarting)
    {
        if (isBingo)
            HallData.Inst.StartBingoVipGame = isStarting;
        else
            HallData.Inst.StartVipGame = isStarting;
    }

    public static VipRoomData? OwnOf(bool isBingo) => isBingo ? HallData.Inst.myVipBingoRoomInfo : HallData.Inst.myVipRoomInfo;

    public static UIVipRoomPlayerItem[] SeatsIn(Node row) => [.. Enumerable.Range(0, Seats).Select(seat => row.Find($"{seat}")!.GetComponent<UIVipRoomPlayerItem>()!)];

    public static bool IsForTeams(VipRoomData table) => table.isPrivate == (int)VIPRoomGameType.vipteamup;

    /// <summary>He hosts it for others, who lose their seats when he goes.</summary>
    public static bool ClosesWithoutHim(VipRoomData own) => own.createIdx == PlayerData.Inst.id && own.Players.Count > 1;

    public static bool IsAt(VipRoomData table, int player) => table.Players.Exists(seat => seat.Player?.playerShowInfo?.Idx == player);

    public static string ModeOf(VipRoomData table)
    {
        var rules = GameData.Inst.GameTypeToStr(table.gameType);
        return IsForTeams(table) ? $"{LocalizationManager.GetLocalizationData("hosted_teams")} · {rules}" : rules;
    }

    /// <summary>With a full table; with those who play when it has begun.</summary>
    public static long FirstPrizeOf(VipRoomData table)
    {
        var players = IsForTeams(table) ? 2 : table.roomStatus == RoomStatus.Running ? table.Players.Count : table.maxPlayerNum;
        return GameData.Inst.GetRankInfo(players, (long)players * table.gamePay)[0];
    }

    public static void ShowSeats(UIVipRoomPlayerItem[] seats, VipRoomData table, bool isOwn)
    {
        foreach (var (index, seat) in seats.Index())
        {
            seat.Node.SetActive(index < table.maxPlayerNum);
            var seated = IsForTeams(table) ? table.Players.Find(player => player.Stool == index + 1) : table.Players.ElementAtOrDefault(index);
            seat.SetInfo(table, seated, index + 1, isOwn);
        }
    }
}
