namespace Vorna;

public enum GameLanguageId
{
    English = 1,
    Arabic = 2,
    Spanish = 3,
    Portuguese = 4,
    Count = 5,
}
