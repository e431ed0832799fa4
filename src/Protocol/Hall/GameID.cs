/*
 * Names the games by number; NONE is 0, the value of an unset field.
 */
namespace Vorna;

public enum GameID
{
    NONE = 0,
    LUDO = 10019,
    BINGO = 20000,
}
