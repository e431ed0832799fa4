namespace Vorna.LocalServer.Medals;

/// <summary>What is counted for medals. The names are stored.</summary>
public enum Deed
{
    Games,
    Wins,
    WinsOfFour,
    TeamWins,
    SecondPlaces,
    CleanGames,
    NightGames,
    MorningGames,
    WeekendGames,
    Captures,
    CoinsWon,
    BestPrize,
    Streak,
    BestStreak,
    Friends,
    Likes,
    LikesGiven,
    Seats,
    Lines,
    Rooms,
    Gifts,
    Level,
    Days,
    Frames,
    Looks,
    WinsOfMonth,
    CapturesOfMonth,
    LikesOfMonth,
}
