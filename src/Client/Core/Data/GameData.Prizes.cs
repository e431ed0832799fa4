using VornaSwagger;

namespace Vorna;

// Stakes and prizes of the board game, as the servers or else the packaged texts say.
public sealed partial class GameData
{
    const double NotReceived = -1999;

    public double LudoRolathy = NotReceived;
    public readonly Dictionary<int, long> LudoPercent = [];
    public List<long> m_ranks = [];
    public List<GameModelRecommendListModel>? gamePayInfoList;

    /// <summary>The ways to play and their stakes.</summary>
    public List<GameModelRecommendListModel> GamePayInfoList
    {
        get => gamePayInfoList ??= Utils.JDeserializeObject<List<GameModelRecommendListModel>>(Utils.ReadFileTextFromCache(PersistPathFile.RecommendMode))
            ?? AssetLoader.LoadNative<List<GameModelRecommendListModel>>(ResourcesFile.RecommendMode)
            ?? [];
        set => gamePayInfoList = value;
    }

    /// <summary>The player's group in the league, as it was told last.</summary>
    public GameHall.SegRankResponse? SegRankResponse { get; set; }

    public void UpdateRolathy(List<GameInfoModel>? res)
    {
        if (res?.Find(game => game.id == (int)GameID.LUDO) is { } game)
            LudoRolathy = game.royalty;
    }

    public void UpdateLudoPercent(List<SettlementPercentModel>? res)
    {
        foreach (var place in res ?? [])
            LudoPercent[place.rankNum] = place.rankPercent;
    }

    /// <summary>The prizes in finishing order: one for two or three players, otherwise four. The rake comes off the first.</summary>
    public List<long> GetRankInfo(int playerNum, long total)
    {
        if (LudoPercent.Count == 0)
            UpdateLudoPercent(AssetLoader.LoadNative<List<SettlementPercentModel>>(ResourcesFile.Ludo4pPercent));
        if (LudoRolathy == NotReceived)
            UpdateRolathy(AssetLoader.LoadNative<List<GameInfoModel>>(ResourcesFile.Roalthy));

        var rake = LudoRolathy / 100 * total;
        if (playerNum is 2 or 3)
            return [(long)(total - rake)];
        return [(long)(Share(1) - rake), (long)Share(2), (long)Share(3), (long)Share(4)];

        double Share(int place) => LudoPercent.GetValueOrDefault(place) / 100.0 * total;
    }

    public List<long> SetRankInfo(int playerNum, long total) => m_ranks = GetRankInfo(playerNum, total);
}
