namespace Vorna;

/// <summary>How long the phases of a room's bingo take, in seconds. Client and server both count them.</summary>
public static class RoomBingoTimes
{
    public const int SignUp = 120, Countdown = 3;

    /// <summary>To choose the numbers of one card, and of two.</summary>
    public const int Fill = 60, FillForTwo = 90;

    /// <summary>So long a card rests whose bingo was none.</summary>
    public const int Penalty = 10;

    /// <summary>From ball to ball at speeds 1, 2 and 4.</summary>
    public static int PauseOf(Xclient.BingoGameRate rate) => 5 - (int)rate;

    public static int FillOf(Xclient.BingoGameConfig rules) => rules.cardMode == 1 ? FillForTwo : Fill;
}
