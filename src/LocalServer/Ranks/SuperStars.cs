using System.Globalization;
using System.Text.Json;
using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>
/// The ranking of those who learn most in a week. Four prizes wait along the way, each for so much experience. What somebody has reached and not taken comes by letter.
/// </summary>
[Service]
sealed class SuperStars(Winnings winnings, PlayerCards cards, Purse purse, Presents presents, Gifts gifts, RankEnds ends, RankPlans plans, Weeks weeks, OnlinePlayers online, ServerClock clock)
{
    const int PlacesShown = 100;

    RankPlan.SuperStarPlan Plan => plans.Current.SuperStars;

    public bool IsRunning => RankSeason.Of(weeks.Now, Plan.Season, Plan.Shown) != null;

    public RankSeason? Shown => RankSeason.At(weeks.Now, clock.Now, Plan.Season, Plan.Shown);

    static string KeyOf(int week, int stage) => $"super star {week} {stage}";

    int TakenBy(int player, int week) => Enumerable.Range(1, Plan.Stages.Count).LastOrDefault(stage => purse.Has(player, KeyOf(week, stage)));

    [Hears]
    void Tell(LoggedIn arrival)
    {
        if (online.Find(arrival.Player) is { } connection)
            Tell(connection);
    }

    /// <summary>A season begins or ends while people are there.</summary>
    [Hears]
    void Settle(WeekEnded ended)
    {
        if (RankSeason.Of(ended.Week, Plan.Season, Plan.Shown) != null)
            foreach (var (player, experience) in winnings.Best(Ranking.Experience, ended.Week, int.MaxValue).Where(static place => place.Player < Winnings.FirstComputer))
            {
                var left = Plan.Stages.Index().Where(stage => stage.Item.Experience <= experience && stage.Index >= TakenBy(player, ended.Week)).SelectMany(static stage => stage.Item.Gifts).ToList();
                ends.Write(player, new RankEnd(Contest.SuperStars, ended.Week, 0) { Gifts = left });
            }
        clock.After(TimeSpan.Zero, () =>
        {
            foreach (var player in online.Ids)
                Tell(online.Find(player)!);
        });
    }

    void Tell(Connection to)
    {
        if (Shown != null)
            to.Send(Stages());
        to.Send(new SupernovaRankShowResponse
        {
            supernovaRankShowType = IsRunning ? SupernovaRankShowType.Ranking : Shown != null ? SupernovaRankShowType.Settled : SupernovaRankShowType.NoRank,
            supernovaRankShowEndTime = Shown?.ShownUntil.ToUnixTimeMilliseconds() ?? 0,
            supernovaRankSettleTime = Shown?.End.ToUnixTimeMilliseconds() ?? 0,
        });
    }

    /// <param name="taken">What was in the prize that he has just taken, with the number of its stage.</param>
    SupernovaStageRewardConfigResponse Stages((int Stage, List<TreasureInfoModel> Got)? taken = null) => new()
    {
        supernovaStageConfigs = [.. Plan.Stages.Select((stage, index) => new SupernovaStageConfig
        {
            stageId = index + 1,
            needExp = stage.Experience,
            describeJson = JsonSerializer.Serialize(Languages.Codes.Select((_, language) => Describe(stage, language + 1))),
            Rewards = [.. RankEnds.InHall(taken?.Stage == index + 1 ? taken.Value.Got : gifts.Treasures(stage.Gifts)).Select(static gift => new Reward { Type = gift.Type, Num = gift.Num, Id = gift.Id })],
        })],
    };

    static readonly Dictionary<GoodsKind, string[]> words = new()
    {
        [GoodsKind.Coins] = ["coins", "عملة", "monedas", "moedas"],
        [GoodsKind.Diamonds] = ["diamonds", "ماسة", "diamantes", "diamantes"],
        [GoodsKind.Chests] = ["chest", "صندوق", "cofre", "baú"],
    };

    static object Describe(RankPlan.Stage stage, int language) => new
    {
        LanguageId = language,
        Remark = string.Join(" + ", stage.Gifts.Select(gift => $"{gift.Count.ToString("N0", CultureInfo.InvariantCulture)} {words[gift.Kind][language - 1]}")),
    };

    [HallMessage(MessageTypeV2.SupernovaRank)]
    public void TellPlaces(Connection from, SupernovaRankRequest request)
    {
        from.Send(new SupernovaRankResponse
        {
            supernovaRankItems = Shown is { } season ? [.. winnings.Best(Ranking.Experience, season.Week, PlacesShown).Select(place => Line(cards.Of(place.Player), place.Sum)).OfType<SupernovaRankItem>()] : [],
        });
    }

    static SupernovaRankItem? Line(PlayerShowInfo? card, long experience) => card == null ? null : new()
    {
        accountId = card.Idx,
        prettyId = card.prettyId,
        faceId = card.faceId,
        faceUrl = card.faceUrl,
        gifUrl = card.gifUrl,
        nikeName = card.nikeName,
        vipLevel2 = card.vipLevel2,
        totalExpValue = experience,
        nationalityID = card.Country,
        segData = card.segData,
        nicknameStatus = card.nicknameStatus,
        nobleLevel = card.nobleLevel,
        dynamicHeaderUrl = card.dynamicHeaderUrl,
        useSkinProto = card.useSkinProto,
        supernovaRobotFakeInfo = new SupernovaRobotFakeInfo { accountId = card.Idx, fakeLevel = card.Level },
    };

    [HallMessage(MessageTypeV2.SupernovaStageInfo)]
    public void TellStage(Connection from, SupernovaStageInfoRequest request)
    {
        var week = Shown?.Week ?? weeks.Now;
        var experience = winnings.SumOf(from.PlayerId, Ranking.Experience, week);
        // After the end whatever was reached has come by letter.
        var rewarded = IsRunning ? TakenBy(from.PlayerId, week) : Plan.Stages.Count(stage => stage.Experience <= experience);
        from.Send(new SupernovaStageInfoResponse { Idx = from.PlayerId, currentExp = (int)experience, rewardedStage = rewarded });
    }

    /// <summary>They are taken one after the other.</summary>
    [HallMessage(MessageTypeV2.SupernovaStageReward)]
    public void Give(Connection from, SupernovaStageRewardRequest request)
    {
        var (player, stage) = (from.PlayerId, request.stageId);
        var taken = TakenBy(player, weeks.Now);
        var fault = !IsRunning ? ErrorCode.SupernovaStageRewardNoReward
            : stage < 1 || stage > Plan.Stages.Count || winnings.SumOf(player, Ranking.Experience, weeks.Now) < Plan.Stages[stage - 1].Experience ? ErrorCode.SupernovaStageRewardTooHign
            : stage <= taken ? ErrorCode.SupernovaStageRewardRecieved
            : stage > taken + 1 ? ErrorCode.SupernovaStageRewardTooHign
            : Take();
        from.Send(new SupernovaStageRewardResponse { Result = fault == ErrorCode.NoneErroe ? OperateResult.Success : OperateResult.Failed, Code = fault, stageId = stage });

        // The client shows what its stages hold, and only now it is known what was in a chest.
        ErrorCode Take()
        {
            if (!presents.Give(player, KeyOf(weeks.Now, stage), Reason.Event, Plan.Stages[stage - 1].Gifts, out var got))
                return ErrorCode.SupernovaStageRewardRecieved;
            from.Send(Stages((stage, got)));
            return ErrorCode.NoneErroe;
        }
    }

    [PageFacts("supernovaStarRankRule.html")]
    object Facts() => new { stages = Plan.Stages.Count };
}
