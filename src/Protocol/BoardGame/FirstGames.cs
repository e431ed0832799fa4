namespace ChessGame;

/// <summary>In his first games against computer players nobody is hurried: the table waits long, and the client shows no countdown.</summary>
public static class FirstGames
{
    const int Count = 3;

    public static bool Unhurried(int gamesBefore, bool isAmongPeople) => gamesBefore < Count && !isAmongPeople;
}
