using GameHall;
using TravelFunGame;

namespace Vorna;

public enum AttackRewardEnum
{
    BombReward = 0,
    StealReward = 1,
}

/// <summary>What a raid has brought.</summary>
/// <param name="ShowTime">Seconds; below 0 it waits for the player.</param>
public sealed record AttackRewardResultData(AttackRewardEnum RewardEnum, bool IsPerfect, long GoldNum, float ShowTime, Action? CloseCallback);

/// <summary>The board game and bingo may bring more energy a day from now on.</summary>
public sealed record PowerMaxChangeData(int CurrentPower, int OldMax, int NewMax);

/// <summary>A photo of the album.</summary>
public sealed record UITravelDetailPhotoData(SpotConfig Config, Action? Callback = null);

/// <summary>A photo that the player has just got. It flies into the menu by itself.</summary>
/// <param name="Duration">Seconds.</param>
public sealed record UITravelAutoCloseDetailPhotoData(SpotConfig? Config, Action? Callback, float Duration);

/// <param name="Invited">By friend; who is invited meanwhile is marked here.</param>
public sealed record UITravelInviteData(List<PlayerShowInfo> Friends, Dictionary<int, bool> Invited, Action? CloseAction);
