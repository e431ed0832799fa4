using ChatRoom;
using Vorna.LocalServer;
using Xclient;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>The server dies in the middle of an evening, and the next one begins on what is on the disk.</summary>
public sealed class KilledServerTests : EveningInRoom
{
    const int Gift = 80033, Whole = 50, Card = 89010, CardType = 2010;

    Visitor? later;

    void KillAndStart()
    {
        client.KillServer();
        client.StartServer();
        ServerTime.Follow(client);
        TestApp.Until(() => client.Server.Play((LocalServer.Rooms rooms) => rooms.GuestOf(PlayerData.Inst.id) is { Connection: not null }));
        TestApp.Run(1);
        later = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        Wait(() => later.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room }));
    }

    long CountOf(int player, GoodsKind kind, int id = 0) => client.Server.Play((Purse purse) => purse.CountOf(player, kind, id));

    [Fact]
    public void What_people_have_given_for_goes_on_and_a_card_that_was_not_used_up_comes_back()
    {
        client.LinkPhone();
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "much", Reason.Welcome, Amount.Coins(100_000)));
        VoteLogic.EnableVote();
        TestApp.Until(static () => VoteLogic.Inst.LogicData.model.Value?.State == RecVoteState.RecVoteEnable);
        VoteLogic.Inst.StartVote();
        TestApp.Until(static () => VoteLogic.Inst.LogicData.IsRunning);
        VoteLogic.Inst.SendVoteFreeTickets(ben.Id);
        RoomMessageLogic.Inst.RequestSendCoinGift(false, ben.Id, Gift, 20, 1, GiftTag.TagNormal, null);
        TestApp.Until(static () => CrowdFundingLogic.Inst.Find(Gift) is { Progress: 20 });
        TestApp.Until(static () => BagLogic.Inst.LogicData.Get(Card) is { Num: 3 });
        BagLogic.Inst.UseItem(Card, 1, CardType, BagLogic.Inst.LogicData.Get(Card)!.Protocol);
        Hears<NoticeLightingGame>(Pck.RoomNoticeLightingGame);
        Assert.Equal(2, CountOf(PlayerData.Inst.id, GoodsKind.RoomCards, Card));
        Hand.See(UIDataMgr.UIChatRoom, "m_controlBtn");
        TestApp.Run(10);
        var (vote, score, coins) = (VoteLogic.Inst.LogicData.model.Value!.Uuid, ScoreOfBen, CountOf(PlayerData.Inst.id, GoodsKind.Coins));
        Assert.True(score > 20);

        KillAndStart();

        Assert.Equal(3, CountOf(PlayerData.Inst.id, GoodsKind.RoomCards, Card));
        Assert.False(Hand.Shows(UIDataMgr.UIChatRoom, "m_controlBtn"));
        Assert.Equal(coins, CountOf(PlayerData.Inst.id, GoodsKind.Coins));
        TestApp.Until(() => VoteLogic.Inst.LogicData is { IsRunning: true, model.Value: { freeTickets: 4 } running } && running.Uuid == vote && ScoreOfBen >= score);
        // Guests help too.
        TestApp.Until(static () => CrowdFundingLogic.Inst.Find(Gift) is { Progress: >= 20 and < Whole });
        RoomMessageLogic.Inst.RequestSendCoinGift(false, later!.Id, Gift, Whole - CrowdFundingLogic.Inst.Find(Gift)!.Progress, 1, GiftTag.TagNormal, null);
        while (Wait(() => later.Next<NotifySendDiamondGift>(Pck.RoomNoticeDiamondGift)).Gift.Id != 80008)
        {
        }
        client.Server.Advance(TimeSpan.FromSeconds(VoteData.count_down_time));
        Assert.Equal(vote, Wait(() => later.Next<NotifyEndVote>(Pck.ROOMVoteNotifyEnd)).Uuid);

        KillAndStart();

        Assert.Equal(3, CountOf(PlayerData.Inst.id, GoodsKind.RoomCards, Card));
        TestApp.Until(static () => !VoteLogic.Inst.LogicData.IsRunning && CrowdFundingLogic.Inst.Find(Gift) == null);
    }

    [Fact]
    public void What_costs_nothing_is_over_and_can_begin_anew()
    {
        CRTurntableLogic.RequestTableNew(TurntablePlayerType.All, 20, LuckySpin.LongestTime);
        RoomNet.Inst.SendMsg(Pck.ROOMBINGOConfig, new BingoGameConfigSubmitReq { Conf = new BingoGameConfig { maxUser = 50 } });
        client.Server.Play((LocalServer.Rooms rooms) =>
        {
            foreach (var guest in rooms.Find(room)!.Guests)
                guest.TakesDares = true;
        });
        TruthOrDareLogic.SpinOpt();
        TestApp.Until(static () => Wheel != null && Dare != null && HasBingo);
        TestApp.Run(TruthOrDareLogic.Draw + 1);

        KillAndStart();

        TestApp.Until(static () => Wheel == null && Dare == null && !HasBingo);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIYesAndNoTips1));
        CRTurntableLogic.RequestTableNew(TurntablePlayerType.All, 20, LuckySpin.LongestTime);
        TestApp.Until(static () => Wheel != null);
        client.AssertNothingFailed();
    }

    static TurntableModel? Wheel => CRTurntableLogic.Inst.LogicData.Turntable;

    static TruthDareGameModel? Dare => TruthOrDareLogic.Inst.LogicData.gameModel.Value;

    static bool HasBingo => RoomBingoLogic.Inst.LogicData.isGameActive;

    int ScoreOfBen => VoteLogic.Inst.LogicData.model.Value?.Users.Find(user => user.userId == ben.Id)?.Score ?? 0;
}
