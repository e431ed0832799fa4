using ChatRoom;
using Vorna.Engine;

namespace Vorna;

/// <summary>What the room gives a player at the board moves over his head, one thing after the other.</summary>
public sealed class RebroadcastGiftEffect : BaseBehaviour
{
    /// <summary>Seconds from one to the next.</summary>
    const float Period = 2;

    /// <summary>As on the seats: what comes next need not wait for minutes.</summary>
    const int Most = 10;

    [Bind] readonly LudoHead head = null!;
    [Bind] readonly MicGift gift = null!;

    readonly Queue<(long Gift, double LandsAt)> micGiftQueue = [];
    double lastPlayMicGiftTime = double.MinValue;

    protected override void OnEnabled()
    {
        Hear<int, long, int>(EventEnum.RebrocastMicEffect, Enqueue);
        Hear(EventEnum.NoGameLive, Clear);
    }

    void Enqueue(int side, long giftId, int count)
    {
        if (head.PlayerId <= 0 || side != (int)head.chessColor)
            return;
        for (var i = 0; i < count && micGiftQueue.Count < Most; i++)
            micGiftQueue.Enqueue((giftId, GiftFlyToMicManager.NextLanding));
    }

    void Clear()
    {
        micGiftQueue.Clear();
        gift.Stop();
    }

    protected override void OnUpdate()
    {
        if (Clock.RealTime - lastPlayMicGiftTime <= Period || !micGiftQueue.TryPeek(out var next) || next.LandsAt > Clock.Time)
            return;
        micGiftQueue.Dequeue();
        lastPlayMicGiftTime = Clock.RealTime;
        gift.Play(next.Gift + GoodsCatalogue.OnSeat);
    }
}
