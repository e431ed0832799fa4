using Game.Proto;
using Vorna;

namespace Game.Hall;

/// <summary>The rankings, by the server's numbers.</summary>
public enum RankBoard
{
    Global = 1,
    Friend = 2,
    LeagueStar = 3,
    JoyMaker = 5,
    SuperStar = 6,
    Activity = 7,
}

/// <summary>How a ranking is shown, and where its list comes from.</summary>
/// <param name="panelTitle">Its name.</param>
/// <param name="pkTitle">What it counts.</param>
/// <param name="sign">The picture before each number.</param>
/// <param name="ruleId">The page that explains it.</param>
public sealed record RankUIMode(RankBoard rankType, UIData<RankPage> window, string panelTitle, string pkTitle, string sign, H5RuleType ruleId, GameProto.Entry command)
{
    public Dictionary<string, string> ruleParams { get; init; } = [];
}

/// <summary>What a ranking's window shows.</summary>
/// <param name="Data">Null while the list is on its way, and when it doesn't come.</param>
public sealed record RankPage(RankUIMode Mode, object? Data, bool IsWaiting);
