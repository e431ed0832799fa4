namespace Vorna;

/// <summary>The shelves of the skin shop.</summary>
public enum ThemeType
{
    BINGO = 0,
    PELMAR = 1,
    EntryEffect = 2,
    PlayerInfo = 3,

    /// <summary>What is seen when pieces capture and arrive.</summary>
    PieceEffects = 4,
}

/// <summary>The tabs of the shelves.</summary>
public enum SubTheme
{
    DICE = 0,
    TOKEN = 1,
    BUBBLE = 2,
    THEME = 3,
    BingoBG = 4,
    BingoClick = 5,
    EntryEffect = 6,
    PlayerInfoTheme = 7,
    PlayerInfoAdornment = 8,
    PlayerInfoCover = 9,
    Captures = 10,
    Arrivals = 11,
}

/// <summary>The kinds of skins as events name them.</summary>
public enum ThemeEventType
{
    NONE = 0,
    DICE = 1,
    TOKENS = 2,
    BUBBLE = 3,
    THEME = 4,
    BINGOBG = 5,
    BINGOCLICK = 6,
    ENTRYEFFECT = 7,
    PlayerInfoTheme = 8,
    PlayerInfoCover = 9,
    PlayerInfoAdornment = 10,
}
