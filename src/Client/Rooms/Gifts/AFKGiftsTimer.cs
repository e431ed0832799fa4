using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Free gifts grow while the player is in a room, also while he doesn't see it: each has a clock of its own.</summary>
public sealed class AFKGiftsTimer : Component
{
    readonly Dictionary<long, AFKItemGiftTimer> timers = [];

    static RoomData Room => RoomLogic.Inst.LogicData;

    /// <summary>Seconds until there is one more of a gift.</summary>
    public static int LeftUntilNext(Prop gift) => UIManager.Inst.Node.GetComponent<AFKGiftsTimer>()?.timers.GetValueOrDefault(gift.Id)?.Left ?? gift.Cooldown;

    protected override void OnCreated() => Hear(EventManager.Inst.StartPropGiftTimer, StartGiftTimer);

    void StartGiftTimer()
    {
        StopGiftTimer();
        // He may have left before they came.
        if (Room.roomId == 0)
            return;
        Follow(Room.roomLogined, OnLine);
        foreach (var gift in RoomGiftLogic.Inst.LogicData.roomGifts.Value?.GetGifts(GiftTabType.All)?.Where(static gift => gift.GiftType == 2) ?? [])
        {
            var timer = timers[gift.Id] = UIManager.Inst.Node.AddComponent<AFKItemGiftTimer>();
            timer.StartGiftTimer(gift, true);
        }
    }

    void OnLine(bool isThere)
    {
        if (Room.roomId == 0)
            StopGiftTimer();
    }

    public void StopGiftTimer()
    {
        foreach (var timer in timers.Values)
            timer.Alive()?.Destroy();
        timers.Clear();
    }
}

/// <summary>The clock of one free gift. When it has run down the room is asked for one more.</summary>
public sealed class AFKItemGiftTimer : Component
{
    Prop? prop;
    int count = -1, time;

    public int Left => count;

    bool Full => prop != null && prop.Num >= prop.Max;

    protected override void OnEnabled() => Hear(EventManager.Inst.UpdatePropGiftNum, UpdatePropGiftNum);

    protected override void OnDisabled()
    {
        CancelScheduled();
        (prop, count) = (null, -1);
    }

    public void StartGiftTimer(Prop gift, bool restart)
    {
        CancelScheduled();
        (prop, time) = (gift, gift.Cooldown);
        if (restart)
            count = time;
        if (!Full)
            Every(1, 1, CountTimer);
        Tell();
    }

    void Tell() => EventManager.Inst.AFKGiftTimer.Invoke(prop!.Id, count, prop.Num);

    void CountTimer()
    {
        if (prop == null || count < 0)
            return;
        if (Full)
            CancelScheduled();
        else if (--count <= 0)
        {
            RoomMessageLogic.RequestGetChatAFKGift(prop.Id);
            count = time;
            return;
        }
        Tell();
    }

    void UpdatePropGiftNum(long giftId, long num)
    {
        if (prop?.Id != giftId)
            return;
        prop.Num = (int)num;
        StartGiftTimer(prop, false);
    }
}
