namespace ChessGame;

/// <summary>So many places of a game have won it. At a hosted table the second of three has lost.</summary>
public static class Winners
{
    public static int Of(int players, bool isHosted) => players > (isHosted ? 3 : 2) ? 2 : 1;
}
