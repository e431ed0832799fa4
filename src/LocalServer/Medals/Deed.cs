namespace Vorna.LocalServer.Medals;

/// <summary>What is counted for medals and tasks. The names are stored.</summary>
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
    Closeness,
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

    // What a game holds
    Arrivals,
    Sixes,
    Doubles,
    Rockets,
    GamesOfAnyKind,
    WinsOfTwo,
    TeamGames,

    // Games and wins by their rules
    ClassicGames,
    ClassicWins,
    SpanishGames,
    SpanishWins,
    QuickGames,
    QuickWins,
    MagicGames,
    MagicWins,
    GankGames,
    GankWins,
    BingoRounds,
    BingoWins,
    Bingos,

    // What is done beside games
    Chests,
    Shares,
    Throws,
}
