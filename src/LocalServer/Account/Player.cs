namespace Vorna.LocalServer;

/// <summary>What the server knows about one account.</summary>
/// <param name="Face">The name of the face's picture; <see cref="Faces"/> makes its address.</param>
public sealed record Player(
    int Id,
    string Name,
    string Face,
    int Country,
    int Sex,
    int Exp,
    int Level,
    int VipExp,
    int VipLevel,
    int Games,
    int Wins,
    DateTimeOffset Registered);
