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
