using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

public sealed partial class RoomLogic
{
    /// <summary>It also tells once what he has won, wherever he is by then.</summary>
    public static void Auction(Action<RespAuction> success, Action fail) =>
        Ask<ReqAuction, RespAuction>(RoomApiProtocal.auction, new ReqAuction()).Then(success).Catch(_ => fail());

    public static void AuctionDetail(Component behaviour, long id, Action<RespAuctionDetail>? success) =>
        Ask(behaviour, RoomApiProtocal.auction_detail, new ReqAuctionDetail { AuctionId = id }, success);

    /// <param name="done">Told in any case, also when the answer got lost.</param>
    public static void AuctionCall(long id, long price, Action<RespAuctionCall> success, Action done) =>
        Ask<ReqAuctionCall, RespAuctionCall>(RoomApiProtocal.auction_call, new ReqAuctionCall { AuctionId = id, Price = price }).Then(success).Finally(done);

    public static void AuctionRecord(Component behaviour, int page, Action<RespAuctionRecord> success, Action<int> done) =>
        Ask<ReqAuctionRecord, RespAuctionRecord>(RoomApiProtocal.auction_my_record, new ReqAuctionRecord { Page = page }).For(behaviour).Then(success).Finally(done);
}
