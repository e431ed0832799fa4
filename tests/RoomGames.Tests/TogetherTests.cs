using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;
using Pck = Enums.Pck;

namespace Vorna.Tests;

/// <summary>Many small gifts become a castle.</summary>
public sealed class TogetherTests : EveningInRoom
{
    const int Gift = 80033, Whole = 50;

    static void Give(long to, int count) => RoomMessageLogic.Inst.RequestSendCoinGift(false, to, Gift, count, 1, GiftTag.TagNormal, null);

    /// <summary>Whoever pulls the list down asks once more, and sees that until the answer is there.</summary>
    static void PullDown(UIData window, string path)
    {
        var list = Hand.Part(window, path)!;
        var start = list.LocalToWorld(list.Rect.Centre);
        Pointer.Down(start);
        for (var step = 1; step <= 10; step++)
        {
            Pointer.Move(start + new System.Numerics.Vector2(0, -40 * step));
            TestApp.Run(0.02);
        }
        var tip = list.GetComponent<List>()!.RefreshTip;
        Assert.Equal(TipState.WaitRelease, tip.State);
        Pointer.Up(Pointer.Position);
        TestApp.Run(0, 0.01);
        TestApp.Until(() => tip.State is TipState.None);
        Hand.See(window, "item");
    }

    [Fact]
    public void Everybody_sees_it_grow_and_what_is_too_much_begins_the_next()
    {
        client.LinkPhone();
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "much", Reason.Welcome, Amount.Coins(100_000)));
        Give(ben.Id, 20);
        var ball = Hears<NotifyCrowdFundGiftPopupWind>(Pck.ROOMNOTICECrowdGiftPopup).Ball;
        Assert.Equal((20, Whole), (ball.Progress, ball.Total));
        Hand.See(UIDataMgr.UIChatRoom, "txtTime");
        Hand.Draw("ball");
        Hand.Tap(UIDataMgr.UIChatRoom, "btnGiftDetail");
        Hand.See(UIDataMgr.UICRGifts, "together");
        Hand.Draw("progress");
        Hand.Tap(UIDataMgr.UICRGifts, "together");
        Hand.See(UIDataMgr.UICrowdFundingList, "item");
        Hand.Draw("helpers");
        PullDown(UIDataMgr.UICrowdFundingList, "mLoopListView");
        UIManager.Inst.CloseUIForms(UIDataMgr.UICrowdFundingList);
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRGifts);

        // Three at once: the second makes it whole.
        foreach (var count in (ReadOnlySpan<int>)[10, 25, 5])
            Give(ben.Id, count);
        while (Hears<NotifySendDiamondGift>(Pck.RoomNoticeDiamondGift).Gift.Id != 80008)
        {
        }
        client.Server.Advance(TimeSpan.FromSeconds(9));
        TestApp.Until(static () => CrowdFundingLogic.Inst.Find(Gift) is { Progress: >= 10 and < Whole });

        // Guests may begin another one meanwhile.
        var end = CrowdFundingLogic.Inst.Find(Gift)!.expiredAt;
        client.Server.Advance(TimeSpan.FromMinutes(16));
        TestApp.Until(() => CrowdFundingLogic.Inst.Find(Gift)?.expiredAt != end && Hand.Shows(UIDataMgr.UIChatRoom, "txtTime") == CrowdFundingLogic.Inst.Shown.Any());
        client.AssertNothingFailed();
    }

    [Fact]
    public void What_is_given_while_he_comes_in_counts_for_him_too()
    {
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.crowd_gift));
        RoomLogic.RequestRoomCrowdFundingGift(UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!, room);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) == 1);
        var isHeard = false;
        EventManager.AddEvent<NotifyCrowdFundGiftPopupWind>(nameof(Pck.ROOMNOTICECrowdGiftPopup), this, _ => isHeard = true);
        var (giver, receiver) = client.Server.Play((LocalServer.Rooms rooms) => (rooms.GuestOf(ben.Id)!, rooms.GuestOf(PlayerData.Inst.id)!));
        var gift = client.Server.Play(static (GoodsCatalogue goods) => goods.Find(GoodsKind.RoomGifts, Gift)!);
        client.Server.Play((RoomGifts gifts) => gifts.Give(giver, receiver, gift, 20));
        TestApp.Until(() => isHeard);
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.crowd_gift));
        TestClient.Settle();
        Assert.Equal(20, CrowdFundingLogic.Inst.Find(Gift)?.Progress);
    }

    [Fact]
    public void Whoever_reads_who_has_helped_still_does_when_it_is_whole()
    {
        client.LinkPhone();
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "much", Reason.Welcome, Amount.Coins(100_000)));
        Give(ben.Id, Whole - 1);
        Hand.Tap(UIDataMgr.UIChatRoom, "btnGiftDetail");
        Hand.Tap(UIDataMgr.UICRGifts, "together");
        Hand.See(UIDataMgr.UICrowdFundingList, "item");
        Give(ben.Id, 1);
        TestApp.Until(static () => CrowdFundingLogic.Inst.Find(Gift) is { Progress: Whole });
        TestClient.Settle();
        Assert.Equal($"×{Whole}", Hand.Text(UIDataMgr.UICrowdFundingList, "txtNum"));
    }
}
