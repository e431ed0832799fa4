using VornaSwagger;

namespace Vorna;

/// <summary>When the coin chest was opened for the last time, as the server last said it.</summary>
public sealed class CoinChestCache() : CacheWithID<RewardReceivedInfoModel>(PPDefine.DayRewardLastTime, "{}")
{
    /// <summary>Seconds until it is full again; none when it can be opened.</summary>
    public long Remaining => Value is { lastReceivedTimeSpan: > 0, isAutoReceived: false } last ? Math.Max(0, last.lastReceivedTimeSpan + GameDefine.ChestTime - TimeHelper.ServerSeconds) : 0;
}

// The coin chest

public sealed partial class PlazaHttpRequest
{
    public CoinChestCache CoinChest { get; } = new();

    public void GetDayRewardReceiveTime() => VornaSwaggerApi.DayRewardReceivedLastTime().Then(last =>
    {
        if (last == null)
            return;
        CoinChest.Value = last;
        EventManager.Inst.magicInfoChanged.Invoke(last);
    });

    public static void GetDayReward() => VornaSwaggerApi.DayRewardAdd().Then(static coins =>
    {
        HallNet.Inst.SendFlushCurrency();
        // Whoever has turned away meanwhile may have been answered before it was opened.
        Inst.GetDayRewardReceiveTime();
        EventManager.Inst.GetReward.Invoke(coins);
    }).Catch(static error =>
    {
        EventManager.Inst.GetRewardFail.Invoke();
        TellNoNet(error);
    });

    /// <param name="gold">What lay in the chest.</param>
    public static void DayRewardRaise(int gold) => VornaSwaggerApi.DayRewardRaise().Then(_ =>
    {
        HallNet.Inst.SendFlushCurrency();
        EventManager.Inst.GetRaiseReward.Invoke(gold * GameDefine.RaiseTimes);
    }).Catch(static error =>
    {
        EventManager.Inst.GetRaiseRewardFail.Invoke();
        TellNoNet(error);
    });
}
