using ChessGame;

namespace Vorna;

/// <summary>Offers the undo card to those who paid diamonds for undos.</summary>
public sealed class UndoCardPurchaseLogic : SingletonLogic<UndoCardPurchaseLogic, UndoCardPurchaseData>
{
    /// <summary>So many in one game begin the offers of a day.</summary>
    public const int FirstUndoPopNum = 2;

    DailyPopCountRecord Record => LogicData.DailyUndoCardPurchasePop.Value ?? new();

    static bool IsToday(DailyPopCountRecord record) => TimeHelper.IsToday(record.DailyTime);

    public void SetLudoUndoNum(int count, int playerNum, RoomType roomType, int bet, int gameMode) =>
        (LogicData.UndoNum, LogicData.RoomInfo) = (count, new LastGame(playerNum, roomType, bet, gameMode));

    public int GetAndClearUndoNum()
    {
        var count = LogicData.UndoNum;
        LogicData.UndoNum = 0;
        return count;
    }

    /// <summary>Whether the last game is a reason to ask for the card. Nothing is written down yet.</summary>
    public bool PreCheckPop() => IsReason(LogicData.UndoNum);

    bool IsReason(int undos)
    {
        var record = Record;
        if (undos < 1 || IsToday(record) && record.IsTurnOff == 1)
            return false;
        return undos >= FirstUndoPopNum || IsToday(record) && record.Count > 0;
    }

    /// <summary>The last word, which counts the offer.</summary>
    public bool CheckIsNeedPopUndoCardPurchase()
    {
        var undos = GetAndClearUndoNum();
        if (!IsReason(undos))
            return false;
        var record = Record;
        if (!IsToday(record))
            Keep(new() { DailyTime = TimeHelper.ServerSeconds, Count = 1 });
        else if (record.Count > 0)
            Keep(record with { Count = record.Count + 1 });
        return true;
    }

    public bool GetDailyPurchasePopTurnOff() => Record is { IsTurnOff: 1 } record && IsToday(record);

    /// <summary>Gives the new state.</summary>
    public bool SwitchDailyPurchasePopTurnOff()
    {
        var record = Record;
        Keep(IsToday(record) ? record with { IsTurnOff = 1 - record.IsTurnOff } : new() { DailyTime = TimeHelper.ServerSeconds, IsTurnOff = 1 });
        return Record.IsTurnOff == 1;
    }

    void Keep(DailyPopCountRecord record) => LogicData.DailyUndoCardPurchasePop.Value = record;
}

public sealed class UndoCardPurchaseData
{
    /// <summary>Undos of the last game that cost diamonds.</summary>
    public int UndoNum;

    public LastGame? RoomInfo;

    public UndoCardPurchasePopCache DailyUndoCardPurchasePop { get; } = new();
}

public sealed record LastGame(int playerNum, RoomType roomType, int bet, int gameMode);

public sealed class UndoCardPurchasePopCache() : CacheWithID<DailyPopCountRecord>(PPDefine.DAILY_UNDO_CARD_PURCHASE_POP, """{"DailyTime":0,"Count":0,"IsTurnOff":0}""");

/// <summary>How often something has shown itself on a day, and whether it may go on.</summary>
public sealed record DailyPopCountRecord
{
    public long DailyTime { get; init; }

    public int Count { get; init; }

    public int IsTurnOff { get; init; }
}
