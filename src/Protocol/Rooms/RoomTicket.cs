namespace Vorna;

/// <summary>Why the rooms refuse the token that the hall has given; with a new one the player comes in.</summary>
public static class RoomTicket
{
    public const int Old = 308, Unknown = 309;
}
