using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;

namespace ChatRoom;

/// <summary>The auction of the house. What is bid is heard under the name of the command, by the window of the thing that it is about; whoever is outbid or wins is told wherever he looks.</summary>
public sealed class AuctionLogic : SingletonLogic<AuctionLogic, AuctionData>;

public sealed class AuctionData
{
    /// <summary>Whose bid holds, and for what.</summary>
    public HashSet<(int Player, string Lot)> Standing { get; } = [];
}

/// <summary>Takes the news of the auction.</summary>
public sealed class AuctionHandler : IBaseHandler
{
    /// <summary>How a bid stands, as the server numbers it.</summary>
    const int Returned = 0, Won = 2;

    [RoomMessageBody(Pck.ROOMNOTICERPBid)]
    static void RoomNoticerpBid(NotifyAuctionBidAction res)
    {
        if (res.Records.Find(static record => record.UserId == PlayerData.Inst.id) is not { } own)
            return;
        var (standing, bid) = (AuctionLogic.Inst.LogicData.Standing, (PlayerData.Inst.id, res.Uuid));
        if (own.Status is not (Returned or Won))
            standing.Add(bid);
        else if (standing.Remove(bid))
            TellEnd(own);
    }

    /// <summary>A letter about what he has won comes at the same time.</summary>
    static void TellEnd(AuctionCallInfo bid)
    {
        var key = bid.Status == Won ? "auction_won" : "auction_outbid";
        UIHelper.ToastStr(TextFormat.Fill(LocalizationManager.GetLocalizationToastData(key), RoomIntegrateLogic.Plain(bid.CallScore)));
        if (bid.Status == Won)
            MailLogic.Inst.RequestMailList(true);
    }
}
