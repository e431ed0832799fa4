using Xclient;

namespace Vorna.LocalServer;

/// <summary>What others see of somebody in rooms, by its numbers: how he comes in, what stands beside his name, and the waves round his voice. 0 for none.</summary>
sealed record RoomThings(int Car = 0, int Badge = 0, int Ripple = 0)
{
    public IReadOnlyList<MedalInfo> Medals { get; init; } = [];

    /// <summary>How his name comes into the chat, because he was given much, or because he has given much.</summary>
    public (int Charm, int Giver) Entrance { get; init; }
}
