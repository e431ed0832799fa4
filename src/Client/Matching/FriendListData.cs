using GameHall;

namespace Vorna;

/// <summary>The game that friends are to be invited to.</summary>
public readonly record struct FriendListData(
    long roomID, GameID gameID, GameType gameType, GameGroup gameGroup, InviteType inviteType, int gamePay, int degree, string exInfo, int teamType);
