namespace Vorna;

/// <summary>What is told to friends outside the game.</summary>
public enum ShareType
{
    None = 0,
    LevelUp = 1,
    Win = 2,
    LeagueStar = 3,
    Gobal = 4,
    Amusement = 5,
    SettingShare = 6,
    League = 7,
    H5 = 8,
    InviteCode = 9,
    All = 10,
}
