using System.Numerics;
using Vorna.Engine;

namespace Vorna;

// What players throw at each other flies from head to head.
public sealed partial class LudoBoard
{
    [Bind] Node nodeLudoGift = null!;

    void AddGiftEvents()
    {
        Hear<int, int, int[]>(EventEnum.LudoSendGift, SendGift);
    }

    void CheckSetGift()
    {
        LDGiftManager.Inst.LoadCacheConfig();
        CanSendGift = !isInChatRoom && !Game.isGuide && !Game.IsWatching && LDGiftManager.Inst.GiftConfigs.Count > 0;
    }

    /// <summary>What is thrown by somebody without a seat doesn't fly.</summary>
    public void SendGift(int giftId, int sendId, int[] recieveIds)
    {
        var from = Game.GetPlayerSitId(sendId);
        foreach (var receiver in recieveIds)
        {
            var to = Game.GetPlayerSitInfo(receiver)?.SitId ?? LDConfig.InvaildSitId;
            if (from == LDConfig.InvaildSitId || sendId == receiver)
                ShowGifts(to, giftId, true);
            else if (to != LDConfig.InvaildSitId)
                GiftFlight.Throw(this, nodeLudoGift, giftId, () => WayOf(from, to), GetSeat(to)?.IsMirrored == true, () => ShowGifts(to, giftId, false));
        }
    }

    (Vector2 From, Vector2 To)? WayOf(int from, int to) => (GetHeadPos(from), GetHeadPos(to)) is var way && way == default ? null : way;

    void ClearGifts() => GiftFlight.Clear(this, nodeLudoGift);

    public void ShowGifts(int sitId, int gId, bool showSound) => GetSeat(sitId)?.PlayGift(gId, showSound);
}
