namespace VornaSwagger;

public class AccountNobleCurrencyRecordModel
{
    public int type;
    public long count, beforeCount, afterCount, tradeTimeSpan;
    public List<NobleChangeTypeLanguageModel>? languageTypeList;
}

public class AccountNobleExchangeItemListModel
{
    public int nobleLevel;
    public long nobleCoin, nowTimeSpan;
    public List<AccountNobleExchangeItemModel>? items;
}

public class AccountNobleExchangeItemModel
{
    public int itemId, price, nobleLevel, itemType, itemKey, propType, roomGoodsType, linkGoodsId;
    public List<int>? tags;
    public string? itemUrl;
    public int itemCount, buyCount, limit;
    public long beginTimeSpan, endTimeSpan;
    public int sort, isUnlock;
    public List<NobleExchangeItemLanguageModel>? tipsLanguageList;
    public string? jsonConfig;
}

public class AccountNobleExchangeModel
{
    public long itemId;
    public int itemType, itemCount;
    public long itemValue;
    public string? itemUrl;
    public int price;
}

public class AccountNobleExchangeRecordModel
{
    public long itemId;
    public int itemType, itemCount;
    public string? itemUrl;
    public int price;
    public long exchangeTime;
}

public class AccountNobleLevelNoticeModel { public int level, beforeLevel; }

public class AccountNobleModel
{
    public long id;
    public int level;
    public long wealthNum;
    public string? expireTime;
    public long expireTimeSpan, nobleCurrency, updateTimeSpan;
    public List<NobleConfigModel>? configModel;

    /// <summary>The share that the player gets back of what he pays.</summary>
    public double payRatio => Math.Max(configModel?.Find(config => config.level == level)?.backRatio ?? 0, 0);
}

public class AccountNobleRecordModel : IComparable<AccountNobleRecordModel>
{
    public long id;
    public int changeType;
    public long changeNum, beforeNum, afterNum;
    public string? createTime;
    public long createTimeSpan;

    /// <summary>The newest comes first.</summary>
    public int CompareTo(AccountNobleRecordModel? other) => (other?.createTimeSpan ?? 0).CompareTo(createTimeSpan);
}

public class AccountNobleRecordResultModel
{
    public List<AccountNobleRecordModel>? recordModels;
    public List<NobleChangeTypeModel>? changeTypeModels;
}

public class NobleChangeTypeLanguageModel { public int languageId; public string? content; }

public class NobleChangeTypeModel
{
    public int changeType;
    public List<NobleChangeTypeLanguageModel>? languageModels;
}

public class NobleConfigModel
{
    public int id, level;
    public long wealthNum, relegationNum;
    public int backRatio;
}

public class NobleExchangeItemLanguageModel { public int languageId; public string? title, content; }

public class AccountNobleExchangeParamModel { public int itemId; public string? version; }

public class AccountNobleParamModel { public string? version; }
