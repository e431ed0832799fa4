namespace Vorna.LocalServer;

/// <summary>Two friends who want to play together; the first has made the team.</summary>
sealed class Team(string code, TableWish wish, int leader)
{
    public const int Size = 2;

    public string Code => code;
    public TableWish Wish => wish;
    public List<int> Members { get; } = [leader];
    public int Leader => leader;
    public bool IsFull => Members.Count == Size;
    public bool IsSearching { get; set; }
}
