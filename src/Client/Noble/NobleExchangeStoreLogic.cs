using ChatRoom;
using VornaSwagger;

namespace Vorna;

/// <summary>The things that royal players get for royal coins. Windows hear each answer as the event of its path.</summary>
public sealed class NobleExchangeStoreLogic : PlayerTemplate<NobleExchangeStoreLogic>
{
    public int nobleLevel { get; private set; }
    public long nobleCoin { get; private set; }

    /// <summary>What there is for royal coins.</summary>
    public List<AccountNobleExchangeItemModel> Items { get; private set; } = [];

    public List<AccountNobleExchangeRecordModel>? nobleExchangeRecordList { get; private set; }
    public List<AccountNobleCurrencyRecordModel>? nobleCurrencyRecordList { get; private set; }

    static AccountNobleParamModel Request => new() { version = GameConfigs.InsideVersion };

    public void GetNobleExchange() => VornaSwaggerApi.GetNobleExchangeItem(Request).Then(reply =>
    {
        if (reply == null)
            return;
        (nobleLevel, nobleCoin, Items) = (reply.nobleLevel, reply.nobleCoin, reply.items ?? []);
        StoreLogic.Inst.RoyalInfo?.nobleCurrency = reply.nobleCoin;
    });

    public void NobleExchange(int id) =>
        VornaSwaggerApi.NobleExchange(new AccountNobleExchangeParamModel { itemId = id, version = GameConfigs.InsideVersion }).Then(things =>
        {
            GetNobleExchange();
            foreach (var thing in (things ?? []).Where(static thing => thing.itemType == (int)ExchangeItemPreviewType.RoomItem))
                RoomLogic.Inst.TryOut(thing.itemValue);
        });

    public void NobleExchangeRecord() => VornaSwaggerApi.NobleExchangeRecord(Request).Then(reply => nobleExchangeRecordList = reply);

    public void NobleCurrencyRecord() => VornaSwaggerApi.NobleCurrencyRecord(Request).Then(reply => nobleCurrencyRecordList = reply);
}
