namespace Vorna.LocalServer.MiniGames;

/// <summary>Somebody's game of blocks or fruits, also while it is saved or over.</summary>
/// <param name="Room">Names this sitting. Whoever goes on with the game gets a new one, and the window before him can save no more.</param>
/// <param name="Sign">Goes into the signature of the score.</param>
/// <param name="Played">Until the last time that it was saved.</param>
/// <param name="Since">When the sitting began.</param>
/// <param name="Revives">How often he has gone on after the end.</param>
/// <param name="Shares">How many of these for telling a friend.</param>
/// <param name="MayShare">Whether telling a friend was on offer when the sitting began.</param>
/// <param name="Grown">How many fruits a helper has made bigger.</param>
/// <param name="Saved">As the client has packed it; null before the first time.</param>
/// <param name="Score">What counted at its end.</param>
sealed record RunningPuzzle(
    int Player, int Game, long Room, string Sign, TimeSpan Played, DateTimeOffset Since, int Revives, int Shares, bool MayShare, int Grown, byte[]? Saved, long? Score)
{
    /// <summary>Telling a friend opens a second chance.</summary>
    public int MostRevives => MayShare ? 2 : 1;

    /// <summary>A film or diamonds help once, and once more only after a friend was told.</summary>
    public bool MayPay => !IsOver && Revives < (Shares > 0 ? MostRevives : 1);

    public bool IsOver => Score != null;
}
