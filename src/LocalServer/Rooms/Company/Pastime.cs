namespace Vorna.LocalServer;

/// <summary>What the server's own players do in a room besides talking.</summary>
enum Pastime
{
    Rest,
    ShowFace,
    Give,
    ChangeSeat,
    Come,
    Go,
    RollDice,
    DrawNumber,
}
