using System.Globalization;
using Vorna;

namespace VornaSwagger;

public partial class SkinChestModel
{
    public long startTimeSpanValue => startTimeSpan ?? 0;
    public long endTimeSpanValue => endTimeSpan ?? 0;
    public long queueStartTimeSpanValue => queueStartTimeSpan ?? 0;
    public long queueEndTimeSpanValue => queueEndTimeSpan ?? 0;
    public double speedNumValue => speedNum ?? 0;

    public long startTimeSpanLong => isQueue ? queueStartTimeSpanValue : startTimeSpanValue;
    public long endTimeSpanLong => isQueue ? queueEndTimeSpanValue : endTimeSpanValue;
    public bool startTimeBool => startTimeSpanLong != 0;
    public bool endTimeBool => endTimeSpanLong != 0;

    public int TimeSeconds => duration > 0 ? duration * TimeHelper.OneMinute * 60 : durationSeconds;
    public float TimeHours => TimeSeconds / 3600f;

    public bool CanOpen => startTimeSpan != null;

    public long GetLeftTime() => endTimeSpanLong - TimeHelper.ServerSeconds;

    /// <summary>Negative while the start lies ahead.</summary>
    public long GetStartTime() => TimeHelper.ServerSeconds - startTimeSpanLong;

    public BoxItemStatus GetState()
    {
        var box = SkinBoxLogic.Inst.LogicData;
        if (!box.IsBuyPass && !startTimeBool && !endTimeBool)
            return BoxItemStatus.EMPTY;
        if (isQueue && GetQueueState() is { } state)
            return state;
        if (box.Chests.Exists(chest => chest.isQueue && chest.startTimeBool && chest.GetStartTime() < 0))
            return BoxItemStatus.HIDECANQUEUE;
        return box.Chests.Exists(chest => chest.startTimeBool && chest.endTimeBool && chest.GetStartTime() >= 0)
            ? BoxItemStatus.CANQUEUE
            : BoxItemStatus.EMPTY;
    }

    BoxItemStatus? GetQueueState()
    {
        if (endTimeBool && GetLeftTime() < 0)
            return BoxItemStatus.COMPLETED;
        if (startTimeBool && GetStartTime() < 0)
            return BoxItemStatus.QUEUEDD;
        if (!startTimeBool || !endTimeBool)
            return null;
        return GetLeftTime() > 0 ? BoxItemStatus.COUNTINGDOWN
            : GetStartTime() >= 1 ? BoxItemStatus.COMPLETED
            : null;
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"id{id} isQueue{isQueue} type{type} duration{TimeHours} unitSpends{unitSpends} startTimeSpan{startTimeSpanValue} endTimeSpan{endTimeSpanValue} index{index} queueStartTimeSpan{queueStartTimeSpanValue} queueEndTimeSpan{queueEndTimeSpanValue} startTime{startTime}endTime{endTime}");
}
