using System.Globalization;
using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna;

/// <summary>Two people want the same wall for their rooms: each sees what the other bids, and has his points back when he is outbid.</summary>
static class BidTogether
{
    const int Points = 20_000, Wall = 2;

    static long Own => RoomIntegrateLogic.Inst.LogicData.myTotalIntegrate.Value;

    /// <summary>People bid for ten minutes, which would be over too soon on a fast server.</summary>
    [Way(HasCompany = true, InRealTime = true)]
    public static async Task First(Walker me)
    {
        await OwnRoom.Open(me);
        // Whoever he brings along has the next number.
        var rival = PlayerData.Inst.id + 1;
        me.Bring(Rival, RoomLogic.Inst.LogicData.roomId.ToString(CultureInfo.InvariantCulture));
        await me.Until("his rival", () => RoomLogic.Inst.LogicData.GetOnlineUserModelByUid(rival) != null);
        foreach (var player in (int[])[PlayerData.Inst.id, rival])
            me.Server!.Play((Purse purse) => purse.Give(player, "walk", Reason.Welcome, new Amount(GoodsKind.RoomPoints, Count: Points)));

        await Look(me);
        await Bid(me, 4000);
        await me.See("he leads");
        await me.Until("his rival's bid", static () => Leads(5000));
        await me.See("outbid");
        await Bid(me, 6000);
        await me.See("he leads again");
        await me.Until("a last bid", static () => Leads(7000));
        await me.See("he gives up");
    }

    static async Task Rival(Walker me)
    {
        await me.Go("hall");
        UIHelper.EnterChatRoom(long.Parse(me.Words[0], CultureInfo.InvariantCulture));
        await RoomTogether.IsIn(me);
        await Look(me);
        await me.Until("the other's bid", static () => Leads(4000));
        await me.See("somebody has bid");
        await Bid(me, 5000);
        await me.See("he leads");
        await me.Until("the other's answer", static () => Leads(6000));
        await me.See("outbid");
        await Bid(me, 7000);
        await me.See("he leads for good");
    }

    static async Task Look(Walker me)
    {
        await me.Tap("tools");
        await me.See(UIDataMgr.UIRoomMiscEntra);
        await me.Tap("btnIntegrate");
        await me.See(UIDataMgr.UIRoomIntegrate, "his points", static () => Own >= Points);
        await me.Tap("btn_auction");
        await me.See(UIDataMgr.UIAuction, "what there is", static () => Things.Length > Wall);
        await me.Tap("the wall", static () => Things[Wall].Node);
        await me.See(UIDataMgr.UIAuctionGoods, "its price", static () => Scene.Current.Root.GetComponentsInChildren<AuctionBidRow>().Any());
    }

    static AuctionCell[] Things => [.. (UIManager.Inst.GetUI(UIDataMgr.UIAuction)?.Node.GetComponentsInChildren<AuctionCell>() ?? []).Where(static thing => thing.Item != null).OrderBy(static thing => thing.Item!.AuctionId)];

    static async Task Bid(Walker me, int price)
    {
        if (!UIManager.Inst.GetUI(UIDataMgr.UIAuctionGoods)!.Node.FindBelow("btn_bidMask")!.ActiveSelf)
            await me.Tap("btn_bid");
        await me.Pause(0.5f);
        Window.FindBelow("inputField_Price")!.GetComponent<InputField>()!.Content = price.ToString(CultureInfo.InvariantCulture);
        await me.Tap("btn_submit");
        await me.See(UIDataMgr.UIYesAndNoTips1);
        await me.Tap("btn_yes");
        await me.Until("his bid", () => Leads(price));
    }

    static Node Window => UIManager.Inst.GetUI(UIDataMgr.UIAuctionGoods)!.Node;

    static bool Leads(int price) => Window.FindBelow("text_low")!.GetComponent<Text>()!.Content == RoomIntegrateLogic.Plain(price + AuctionRounds.Step);
}
