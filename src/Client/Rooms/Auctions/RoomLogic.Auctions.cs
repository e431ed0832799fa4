using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

public sealed partial class RoomLogic
{
    public static void Auction(Component behaviour, Action<RespAuction>? success, Action? fail) =>
        Ask(behaviour, RoomApiProtocal.auction, new ReqAuction(), success, fail);

    public static void AuctionDetail(Component behaviour, long id, Action<RespAuctionDetail>? success) =>
        Ask(behaviour, RoomApiProtocal.auction_detail, new ReqAuctionDetail { AuctionId = id }, success);

    public static void AuctionCall(Component behaviour, long id, long price, Action<RespAuctionCall>? success) =>
        Ask(behaviour, RoomApiProtocal.auction_call, new ReqAuctionCall { AuctionId = id, Price = price }, success);

    public static void AuctionRecord(Component behaviour, int page, Action<RespAuctionRecord>? success) =>
        Ask(behaviour, RoomApiProtocal.auction_my_record, new ReqAuctionRecord { Page = page }, success);
}
