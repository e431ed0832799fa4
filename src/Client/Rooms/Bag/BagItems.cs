using Web;
using Xclient;

namespace ChatRoom;

/// <summary>What can be done with a thing in the backpack.</summary>
public enum BagObjectType { Gift = 1, Expendable = 2, Piece = 3, Interactive = 5, TravelItem = 6 }

/// <summary>How the backpack tells its things apart.</summary>
public static class BagItems
{
    /// <summary>A card that lets words fly over the room.</summary>
    public const int BarrageCard = 2003;

    public const int CarPieces = 3000, HeadFramePieces = 3001, RipplePieces = 3002, RoomFramePieces = 3003;

    public const int PointCard = 95001, ActiveCard = 96001;

    /// <summary>The same thing lies there twice when one of them ends at another time.</summary>
    static long KeyOf(long goods, long expireAt) => goods + expireAt / 10_000 * 100_000;

    static BagObjectType KindOf(int goodsType) => (BagObjectType)(goodsType / 1000);

    extension(GoodsItem item)
    {
        public long id => KeyOf(item.GoodsId, item.ExpireAt);

        public BagObjectType Kind => KindOf(item.GoodsType);
    }

    extension(NoticePropAdd notice)
    {
        public long id => KeyOf(notice.PropId, notice.expireAt);
    }
}
