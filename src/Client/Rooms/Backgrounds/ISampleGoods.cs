namespace ChatRoom;

public enum SampleCurrencyBalanceType { Coin = 0, Diamond = 1, Unknown = 2 }

/// <summary>Something that can be paid for with coins or diamonds.</summary>
public interface ISampleGoods
{
    long id { get; }
    string name { get; }
    string url { get; }
    string smallUrl { get; }
    int label { get; }

    /// <summary>It is for sale.</summary>
    bool isDeal { get; }

    /// <summary>It can be used for some time only.</summary>
    bool isTimeLimit { get; }

    /// <summary>It is offered for some time only.</summary>
    bool isBuyTimeLimit { get; }

    SampleCurrencyBalanceType balnaceType { get; }
    int price { get; }
    int discountPrice { get; }
    int payPrice { get; }
    long usableTime { get; }
    bool isFree { get; }
    long availableUtil { get; }
    bool isDiscount { get; }
}

public interface IDealAttribute
{
    bool MoneyEnough { get; }
}
