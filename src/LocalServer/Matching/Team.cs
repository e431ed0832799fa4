using GameHall;

namespace Vorna.LocalServer;

/// <summary>What is asked or told about a team; the numbers are those of the messages.</summary>
public enum TeamOp
{
    Create = 0,
    Dissolve = 1,
    Join = 2,
    Invite = 3,
    Leave = 4,
    SendOut = 5,
    Search = 9,
    CancelSearch = 10,
    Quick = 11,
    CancelQuick = 12,
    QuickProgress = 13,
}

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
