using GameHall;

namespace Vorna;

/// <summary>What follows for a head frame from what the player owns.</summary>
public static class FrameRules
{
    const int ForSale = 1;

    extension(OrnamentsFaceItem frame)
    {
        public bool IsOwned => GameData.Inst.IsFrameOwned(frame.FId);

        /// <summary>The player may wear it now.</summary>
        public bool IsGot => GameData.Inst.IsFrameActive(frame.FId, false);

        public bool IsWear => PlayerData.Inst.faceId == frame.FId;

        public long ExpiresTime => GameData.Inst.FrameExpiredTime(frame.FId);

        public bool IsDisccount => frame.FGotWay == ForSale && !frame.IsGot && frame.salePrice >= 1
            && TimeHelper.ServerMilliseconds >= frame.saleStartTime && TimeHelper.ServerMilliseconds <= frame.saleEndTime;
    }
}
