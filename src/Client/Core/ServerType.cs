namespace Vorna;

/// <summary>The server environment.</summary>
public enum ServerType
{
    TEST = 0,
    DEV = 1,
    RELEASE = 2,
    IP = 3,
    Pre = 4,
    Max = 5,
}
