using ChessGame;

namespace Vorna.LocalServer.Ludo;

/// <summary>What sets one kind of room apart from another; every value that can be tuned stands here.</summary>
public sealed record GameRules
{
    static readonly Dictionary<RoomType, GameRules> ByRoom = new()
    {
        [RoomType.Normal] = new(),
        [RoomType.Master] = new() { PiecesOutAtStart = 1 },
        [RoomType.Quick] = new() { PiecesToFinish = 1, ColumnNeedsCapture = true, ThirdDoubleCostsPiece = false },
        [RoomType.Prop] = new() { PiecesToFinish = 1, ThirdDoubleCostsPiece = false, PropsOnBoard = 8 },
        [RoomType.Gank] = new()
        {
            PiecesOutAtStart = 1,
            Rounds = 20,
            PropsOnBoard = 4,
            PropKinds = [Prop.PropGankRocketChest],
            Strategies = new Dictionary<GankRoundStrategyType, int>
            {
                [GankRoundStrategyType.GankRoundStrategyEatToEnd] = 1,
                [GankRoundStrategyType.GankRoundStrategyChest] = 1,
                [GankRoundStrategyType.GankRoundStrategyNoBlock] = 2,
                [GankRoundStrategyType.GankRoundStrategyPortal] = 3,
                [GankRoundStrategyType.GankRoundStrategyAddSumNum] = 4,
                [GankRoundStrategyType.GankRoundStrategyOvertime] = 5,
            },
        },
    };

    public const int PiecesPerPlayer = 4;
    public const int MaxPlayers = 4;

    public int PiecesOutAtStart { get; init; }
    public int PiecesToFinish { get; init; } = PiecesPerPlayer;

    /// <summary>A player's pieces walk on round the ring until he has captured one.</summary>
    public bool ColumnNeedsCapture { get; init; }

    /// <summary>After so many rounds the game ends, and whoever is furthest wins; 0 when it goes on to the goal.</summary>
    public int Rounds { get; init; }

    /// <summary>The stage of the game from which on each further rule holds.</summary>
    public IReadOnlyDictionary<GankRoundStrategyType, int> Strategies { get; init; } = new Dictionary<GankRoundStrategyType, int>();

    /// <summary>How many magic things lie on the board at every throw.</summary>
    public int PropsOnBoard { get; init; }

    public IReadOnlyList<Prop> PropKinds { get; init; } = [Prop.PropDoublleDice, Prop.PropRocket, Prop.PropInvisibleCloak, Prop.PropSafeGridShield];

    /// <summary>Opposite colours win together, and never capture each other.</summary>
    public bool Teams { get; init; }

    public bool ThirdDoubleCostsPiece { get; init; } = true;
    public bool Blockades { get; init; } = true;
    public int CaptureBonus { get; init; } = 20;
    public int GoalBonus { get; init; } = 10;

    public bool Undo { get; init; } = true;
    public int UndosPerGame { get; init; } = 11;
    public int UndosPerTurn { get; init; } = 1;

    /// <summary>Diamonds for the first undo of a game, the second and so on.</summary>
    public IReadOnlyList<int> UndoPrices { get; init; } = [0, 5, 5, 10, 10, 15, 15, 20, 20, 30, 30];

    /// <summary>At magic tables one piece is enough for a player, but not for a team.</summary>
    public GameRules ForTeams => this with { Teams = true, PiecesToFinish = ColumnNeedsCapture ? PiecesToFinish : PiecesPerPlayer };

    public static IEnumerable<RoomType> Rooms => ByRoom.Keys;

    public static bool Has(RoomType type) => ByRoom.ContainsKey(type);

    public static GameRules Of(RoomType type) =>
        ByRoom.TryGetValue(type, out var rules) ? rules : throw new ArgumentOutOfRangeException(nameof(type), type, "No such room.");
}
