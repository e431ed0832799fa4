namespace Vorna;

public enum BattleType
{
    None = 0,
    Pelmar = 1,
    Bingo = 2,
}
