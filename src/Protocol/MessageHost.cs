using GameHallV2;

namespace Vorna;

/// <summary>What messages need to know of the program that holds them. The client fills it at start.</summary>
public static class MessageHost
{
    /// <summary>The server's clock in milliseconds.</summary>
    public static Func<long> ServerMilliseconds { get; set; } = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds;

    public static long ServerSeconds => ServerMilliseconds() / 1000;

    public static Func<int> OwnId { get; set; } = () => 0;

    public static Func<int> OwnLevel { get; set; } = () => 0;

    public static Func<long> OwnGold { get; set; } = () => 0;

    /// <summary>The level of the own running VIP subscription, else none.</summary>
    public static Func<VIPLevel> OwnVipLevel { get; set; } = () => VIPLevel.None;

    /// <summary>A level that the developer console shows for everybody.</summary>
    public static Func<VIPLevel?> ShownVipLevel { get; set; } = () => null;

    /// <summary>The list of players in the game-rank activity, once it arrived.</summary>
    public static Func<GameRankPlayerListResponse?> GameRankPlayers { get; set; } = () => null;
}
