namespace Vorna;

/// <summary>Whoever is sent out of a room can come back after a while, unless he is blocked.</summary>
public static class SentOut
{
    public const int Minutes = 10;
}
