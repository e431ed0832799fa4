using System.Text.Json;
using GameHall;

namespace Vorna.LocalServer;

/// <summary>Shows players what their coins and diamonds came from and went for.</summary>
[Service]
sealed class MoneyRecords(Purse purse, OnlinePlayers online, ServerOptions options, ServerClock clock)
{
    const int MostOfGames = 300, MostOfOthers = 100, LookedThrough = 5000;

    readonly Lazy<Plan> plan = new(() => DataFile.Read<Plan>(options, "Store/records.json") ?? new Plan([], [], []));

    /// <param name="Coins">The group's number in the list of coins; <paramref name="Diamonds"/> is that in the list of diamonds.</param>
    sealed record Group(int Coins, int Diamonds, string[] Name, Reason[] Reasons);

    sealed record Plan(Group[] Groups, string[] Other, Dictionary<Reason, string[]> Reasons);

    sealed record TaskText(int LanguageId, string Content);

    /// <summary>What a reason is called, by the numbers of the languages.</summary>
    public IEnumerable<(int Language, string Text)> TextsOf(Reason reason) =>
        (plan.Value.Reasons.GetValueOrDefault(reason) ?? plan.Value.Other).Select(static (text, place) => (place + 1, text));

    [Hears]
    void TellNames(CameOnline came)
    {
        var groups = new ConsumeRecordTypeConfigResponse();
        foreach (var money in new[] { ItemType.Coin, ItemType.Jewel })
            groups.consumeRecordTypeConfigs.AddRange(plan.Value.Groups.Select(group => ConfigOf(group, money)));
        online.Send(came.Player, groups);
        var other = ConfigOf(0, plan.Value.Other);
        var configs = plan.Value.Reasons.Select(static reason => ConfigOf((int)reason.Key, reason.Value)).ToList();
        online.Send(came.Player, new ConsumeRecordConfigResponse
        {
            defaultCurrencyRecordConfig = other,
            defaultDiamondRecordConfig = other,
            currencyRecordConfigs = [.. configs],
            diamondRecordConfigs = [.. configs],
        });
    }

    static ConsumeRecordTypeConfig ConfigOf(Group group, ItemType money) => new()
    {
        consumeRecordType = (ConsumeRecordType)(money == ItemType.Coin ? group.Coins : group.Diamonds),
        itemType = money,
        multiLanguages = [.. group.Name.Select(static (name, place) => new MultiLanguageConfig { languageId = (Common.LanguageIdPelmar)(place + 1), Content = name })],
    };

    static ConsumeRecordConfig ConfigOf(int number, string[] texts) => new()
    {
        exchangeType = number,
        exchangeJson = JsonSerializer.Serialize(texts.Select(static (text, place) => new TaskText(place + 1, text))),
    };

    [HallMessage(MessageTypeV2.ConsumeRecordV2)]
    public void TellRecords(Connection from, ConsumeRecordRequestV2 request)
    {
        var type = (int)request.consumeRecordType;
        var answer = new ConsumeRecordResponseV2 { consumeRecordType = request.consumeRecordType, lastGetRecordTime = clock.Milliseconds };
        if (plan.Value.Groups.FirstOrDefault(group => group.Coins == type || group.Diamonds == type) is { } group)
        {
            var isRest = group == plan.Value.Groups[0];
            var elsewhere = plan.Value.Groups.Skip(1).SelectMany(static other => other.Reasons).ToHashSet();
            answer.consumeRecords.AddRange(purse.RecordsOf(from.PlayerId, type == group.Coins ? GoodsKind.Coins : GoodsKind.Diamonds, LookedThrough)
                .Where(record => isRest ? !elsewhere.Contains(record.Reason) : group.Reasons.Contains(record.Reason))
                .Take(isRest ? MostOfGames : MostOfOthers)
                .Select(static record => new ConsumeRecord
                {
                    exchangeType = (int)record.Reason,
                    Timestamp = record.Time.ToUnixTimeMilliseconds(),
                    changeAmount = record.Count,
                    afterChangedAmount = record.Left,
                }));
        }
        from.Send(answer);
    }
}
