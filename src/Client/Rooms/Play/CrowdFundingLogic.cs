using Vorna;
using Xclient;

namespace ChatRoom;

/// <summary>Gifts that many pay for together.</summary>
public sealed class CrowdFundingLogic : SingletonTemplate<CrowdFundingLogic>
{
    const long NoRoom = -1;

    /// <summary>The one that ends last comes first.</summary>
    public List<CrowdFundGiftBall> Balls { get; private set; } = [];

    public long LoadedRoom { get; private set; } = NoRoom;

    /// <summary>Those that somebody has begun and that can still become whole.</summary>
    public IEnumerable<CrowdFundGiftBall> Shown => Balls.Where(IsInShow);

    public static bool IsInShow(CrowdFundGiftBall ball) => TimeHelper.ServerSeconds < ball.expiredAt && ball.Progress > 0;

    /// <summary>Null when nobody has begun.</summary>
    public CrowdFundGiftBall? Find(long gift) => Shown.FirstOrDefault(ball => ball.giftId == gift);

    public void ClearData()
    {
        (Balls, LoadedRoom) = ([], NoRoom);
        EventManager.Invoke(EventEnum.CrowdFundingWidgetRefreshView, NoRoom);
    }

    public void LoadAllItem(IEnumerable<CrowdFundGiftBall> balls, long roomId)
    {
        (Balls, LoadedRoom) = ([.. balls.Order()], roomId);
        EventManager.Invoke(EventEnum.CrowdFundingWidgetRefreshView, roomId);
    }

    /// <summary>Somebody has paid for one of them, or it is new.</summary>
    public void UpdateItem(CrowdFundGiftBall data)
    {
        if (LoadedRoom != RoomLogic.Inst.LogicData.roomId)
            return;
        Balls = [.. Balls.Where(ball => ball.giftId != data.giftId).Append(data).Order()];
        EventManager.Invoke(EventEnum.CrowdFundingWidgetRefreshView, data.giftId);
    }
}
