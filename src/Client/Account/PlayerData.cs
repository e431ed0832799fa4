namespace Vorna;

/// <summary>The logged-in player.</summary>
public sealed class PlayerData : SingletonTemplate<PlayerData>
{
    public int id { get; set; }
}
