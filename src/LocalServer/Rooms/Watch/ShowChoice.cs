using ChessGame;
using Vorna.LocalServer.Ludo;
using Web;

namespace Vorna.LocalServer;

/// <summary>Which board games a room wants to see.</summary>
sealed record ShowChoice(IReadOnlyList<GameLiveType> Types, IReadOnlyList<GameLiveMode> Modes, IReadOnlyList<GameLivePay> Pays)
{
    static readonly Dictionary<GameLiveType, RoomType> rules = new()
    {
        [GameLiveType.Classic] = RoomType.Normal,
        [GameLiveType.Spanish] = RoomType.Master,
        [GameLiveType.Quick] = RoomType.Quick,
        [GameLiveType.Magic] = RoomType.Prop,
        [GameLiveType.Gank] = RoomType.Gank,
    };

    /// <summary>A table belongs to the highest of these that it reaches.</summary>
    public static readonly IReadOnlyList<(GameLivePay Pay, int Coins)> Stakes =
        [(GameLivePay.Gold500, 500), (GameLivePay.Gold2k, 2_000), (GameLivePay.Gold10k, 10_000), (GameLivePay.Gold50k, 50_000), (GameLivePay.Gold150k, 150_000)];

    /// <summary>All that there is.</summary>
    public static readonly ShowChoice All = new([.. rules.Keys], [GameLiveMode.Normal, GameLiveMode.FourPlayers, GameLiveMode.Team], [.. Stakes.Select(static stake => stake.Pay)]);

    public static GameLiveType TypeOf(LudoTable table) => rules.First(rule => rule.Value == table.Request.Type).Key;

    static GameLiveMode ModeOf(LudoTable table) =>
        table.Request.IsForTeams ? GameLiveMode.Team : table.Request.Players.Count > 2 ? GameLiveMode.FourPlayers : GameLiveMode.Normal;

    static GameLivePay PayOf(LudoTable table) => Stakes.LastOrDefault(stake => stake.Coins <= table.Request.Stake, Stakes[0]).Pay;

    public bool Fits(LudoTable table) => Types.Contains(TypeOf(table)) && Modes.Contains(ModeOf(table)) && Pays.Contains(PayOf(table));

    /// <summary>One of the tables that would suit, for so many players.</summary>
    public (RoomType Type, TableMode Mode, int Players, int Stake) Draw()
    {
        var mode = One(Modes);
        var pay = One(Pays);
        return (rules[One(Types)], mode == GameLiveMode.Team ? TableMode.Team : TableMode.Public, mode == GameLiveMode.Normal ? 2 : GameRules.MaxPlayers,
            Stakes.First(stake => stake.Pay == pay).Coins);
    }

    static T One<T>(IReadOnlyList<T> choices) => choices[Random.Shared.Next(choices.Count)];

    /// <summary>Only what there is, each once; what would leave nothing stays as it was.</summary>
    public ShowChoice With(IEnumerable<GameLiveType> types, IEnumerable<GameLiveMode> modes, IEnumerable<GameLivePay> pays) =>
        new(Known(types, All.Types, Types), Known(modes, All.Modes, Modes), Known(pays, All.Pays, Pays));

    static IReadOnlyList<T> Known<T>(IEnumerable<T> wanted, IReadOnlyList<T> offered, IReadOnlyList<T> before) => offered.Intersect(wanted).ToArray() is { Length: > 0 } known ? known : before;

    // As it is kept

    public string Write() => string.Join(';', string.Join(',', Types.Cast<int>()), string.Join(',', Modes.Cast<int>()), string.Join(',', Pays.Cast<int>()));

    public static ShowChoice Read(string text)
    {
        var lists = text.Split(';').Select(static list => list.Split(',').Select(int.Parse).ToArray()).ToArray();
        return new([.. lists[0].Cast<GameLiveType>()], [.. lists[1].Cast<GameLiveMode>()], [.. lists[2].Cast<GameLivePay>()]);
    }
}
