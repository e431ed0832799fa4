namespace Vorna;

/// <summary>The games that share the gateway. The number of a message says to which of them it belongs.</summary>
public enum GatewayGame
{
    /// <summary>The gateway itself.</summary>
    None = 0,
    Bingo = 2,
    Travel = 3,
    Cards = 4,
}

public static class GatewayGames
{
    const int NumbersOfAGame = 10_000;

    /// <summary>The game that a message of the gateway belongs to.</summary>
    public static GatewayGame Of(MessageTypeV2 message) => message switch
    {
        // The card table has taken over a number of the hall.
        MessageTypeV2.PlayerBanHall => GatewayGame.Cards,
        _ when Enum.IsDefined((GatewayGame)((int)message / NumbersOfAGame)) => (GatewayGame)((int)message / NumbersOfAGame),
        _ => GatewayGame.None,
    };
}
