using System.Text.Json;
using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>What has an end, with prizes for the best. The names are stored, and letters have them too.</summary>
enum Contest
{
    World,
    Throws,
    Legends,
    League,
    Challenge,
    SuperStars,
    Race,
}

/// <summary>Where somebody stood at an end.</summary>
/// <param name="Before">His league until then.</param>
/// <param name="After">His league from then on.</param>
sealed record RankEnd(Contest Contest, int Number, int Place, int Before = 0, int After = 0)
{
    public List<Gift> Gifts { get; init; } = [];
}

/// <summary>
/// Keeps how contests have ended for people until they are told. Whoever missed several ends of one hears of the last; what the others brought comes by letter.
/// A week can end twice, when the machine's clock was ahead. In between it has begun anew, so each end has its prizes.
/// </summary>
[Service]
sealed class RankEnds(Database database, Presents presents, Mailbox mailbox, ServerClock clock)
{
    const int SecondsOfDay = 86_400;

    [SchemaStep(42, "ends of rankings")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE rank_ends (player INTEGER NOT NULL, contest TEXT NOT NULL, number INTEGER NOT NULL, place INTEGER NOT NULL, before INTEGER NOT NULL, after INTEGER NOT NULL,
            gifts TEXT NOT NULL, PRIMARY KEY (player, contest, number)) WITHOUT ROWID
        """);

    public void Keep(int player, RankEnd end)
    {
        while (Next(player, end.Contest) is { } missed)
        {
            Forget(player, missed);
            Write(player, missed);
        }
        database.Execute($"INSERT INTO rank_ends VALUES ({player}, {end.Contest.ToString()}, {end.Number}, {end.Place}, {end.Before}, {end.After}, {JsonSerializer.Serialize(end.Gifts)})");
    }

    /// <summary>Sends what an end has brought, for which the client has no window of its own or none any more. Legends keep their stars, and have no second letter for them.</summary>
    public void Write(int player, RankEnd end)
    {
        if (end.Gifts.Count == 0)
            return;
        var inside = presents.Open(player, end.Gifts, end.Number, Random.Shared);
        if (!mailbox.Send(player, $"{end.Contest}", end.Number, inside) && end.Contest != Contest.Legends)
            mailbox.SendRest(player, $"{end.Contest}", end.Number, inside);
    }

    /// <summary>What he has not been told yet, once. The prizes are his from then on.</summary>
    public RankEnd? Take(int player, Contest contest, out List<TreasureInfoModel> got)
    {
        got = [];
        if (Next(player, contest) is not { } end)
            return null;
        Forget(player, end);
        if (end.Gifts.Count > 0)
            _ = presents.Give(player, $"{contest} {end.Number} {clock.Milliseconds}", Reason.Event, end.Gifts, out got);
        return end;
    }

    RankEnd? Next(int player, Contest contest) => database.ReadOne(
        $"SELECT number, place, before, after, gifts FROM rank_ends WHERE player = {player} AND contest = {contest.ToString()} ORDER BY number LIMIT 1",
        row => new RankEnd(contest, row.GetInt32(0), row.GetInt32(1), row.GetInt32(2), row.GetInt32(3)) { Gifts = JsonSerializer.Deserialize<List<Gift>>(row.GetString(4))! });

    void Forget(int player, RankEnd end) => database.Execute($"DELETE FROM rank_ends WHERE player = {player} AND contest = {end.Contest.ToString()} AND number = {end.Number}");

    /// <summary>As the hall's older messages say it. They have no word for chests and for what belongs to the road. Of a frame that is lent they tell the seconds, as letters do.</summary>
    public static IEnumerable<SettleReward> InHall(IEnumerable<TreasureInfoModel> got) =>
        from gift in got
        let type = GoodsTraits.HallOf((LocalAssetType)gift.rewardType)
        where type != null
        select new SettleReward { Type = type.Value, Num = type == ItemType.Prop && gift.propType > 0 ? gift.propType * SecondsOfDay : gift.rewardCount, Id = gift.rewardId };
}
