namespace Vorna.LocalServer;

public static class Countries
{
    /// <summary>The country of players who have chosen none.</summary>
    public const int Default = 81;
}
