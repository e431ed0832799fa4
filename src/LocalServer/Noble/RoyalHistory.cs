using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Tells players of a new royal level, once, and how their riches and royal coins came about.</summary>
sealed class RoyalHistory(RoyalPlan plan, Royals royals, Products products, MoneyRecords reasons, Purse purse, Claims claims, Database database)
{
    const string Told = "royal level";
    const int MostRecords = 200;

    /// <summary>How the records are told apart: these, each product from here on, and below it the reasons of the purse.</summary>
    const int NewMonth = 0, FirstProduct = 1000;

    /// <summary>What somebody was told last; by the time he has seen it the level may be another one.</summary>
    readonly Dictionary<int, int> shown = [];

    [Post(VornaSwaggerProtocal.AccountNobleLevelNotice)]
    public AccountNobleLevelNoticeModel? Notice(ApiCall call)
    {
        var (level, before) = (royals.LevelOf(call.PlayerId), claims.CountOf(call.PlayerId, Told));
        shown[call.PlayerId] = level;
        return level == before ? null : new() { level = level, beforeLevel = before };
    }

    [Post(VornaSwaggerProtocal.SetAccountNobleLevelNoticeSuccess)]
    public bool Remember(ApiCall call)
    {
        claims.Forget(call.PlayerId, Told);
        claims.Add(call.PlayerId, Told, shown.GetValueOrDefault(call.PlayerId, royals.LevelOf(call.PlayerId)));
        return true;
    }

    [Post(VornaSwaggerProtocal.AccountNobleRecord)]
    public AccountNobleRecordResultModel Riches(ApiCall call)
    {
        var records = new List<AccountNobleRecordModel>();
        var riches = 0L;
        foreach (var month in royals.ChangesOf(call.PlayerId).GroupBy(static change => Royals.MonthOf(change.Time)).OrderBy(static month => month.Key))
        {
            if (riches > 0)
                Add(NewMonth, -riches, month.Key.Start);
            foreach (var change in month)
                Add(TypeOf(change), change.Count, change.Time);
        }
        if (riches > 0 && royals.RichesOf(call.PlayerId) == 0)
            Add(NewMonth, -riches, royals.Month.Start);
        records = [.. records.TakeLast(MostRecords)];
        return new()
        {
            recordModels = records,
            changeTypeModels = [.. records.Select(static record => record.changeType).Distinct().Select(type => new NobleChangeTypeModel { changeType = type, languageModels = NameOf(type) })],
        };

        void Add(int type, long count, DateTimeOffset time)
        {
            records.Add(new() { id = records.Count + 1, changeType = type, changeNum = count, beforeNum = riches, afterNum = riches + count, createTimeSpan = time.ToUnixTimeSeconds() });
            riches += count;
        }
    }

    int TypeOf(RichesChange change) =>
        change.Key.StartsWith("receipt ", StringComparison.Ordinal)
        && database.Number($"SELECT coalesce(max(product), 0) FROM receipts WHERE token = {change.Key["receipt ".Length..]}") is > 0 and var product
            ? FirstProduct + (int)product : (int)change.Reason;

    List<NobleChangeTypeLanguageModel> NameOf(int type) => type == NewMonth ? ToModels(plan.NewMonth.All)
        : type > FirstProduct && products.Find(type - FirstProduct) is { } product ? ToModels(plan.NameOf(product).All)
        : ToModels(reasons.TextsOf((Reason)type));

    static List<NobleChangeTypeLanguageModel> ToModels(IEnumerable<(int Language, string Text)> texts) =>
        [.. texts.Select(static text => new NobleChangeTypeLanguageModel { languageId = text.Language, content = text.Text })];

    [Post(VornaSwaggerProtocal.NobleCurrencyRecord)]
    public List<AccountNobleCurrencyRecordModel> Coins(ApiCall call) =>
    [
        .. purse.RecordsOf(call.PlayerId, GoodsKind.RoyalCoins, MostRecords).Select(record => new AccountNobleCurrencyRecordModel
        {
            type = (int)record.Reason,
            count = record.Count,
            beforeCount = record.Left - record.Count,
            afterCount = record.Left,
            tradeTimeSpan = record.Time.ToUnixTimeSeconds(),
            languageTypeList = ToModels(reasons.TextsOf(record.Reason)),
        }),
    ];
}
