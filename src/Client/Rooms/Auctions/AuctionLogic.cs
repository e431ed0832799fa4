using Enums;
using Net.Message;
using Net.Message.Handle;
using Vorna;
using Xclient;

namespace ChatRoom;

/// <summary>The auction of the house. What is bid is heard under the name of the command, by the window of the thing that it is about.</summary>
public sealed class AuctionLogic : SingletonLogic<AuctionLogic, AuctionData>;

public sealed class AuctionData;

/// <summary>Takes the news of the auction.</summary>
public sealed class AuctionHandler : IBaseHandler
{
    [RoomMessageBody(Pck.ROOMNOTICERPBid)]
    static void RoomNoticerpBid(NotifyAuctionBidAction res)
    {
    }
}
