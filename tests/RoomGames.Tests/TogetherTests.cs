using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Web;
using Xclient;
using Pck = Enums.Pck;

namespace Vorna.Tests;

/// <summary>Many small gifts become a castle.</summary>
public sealed class TogetherTests : EveningInRoom
{
    const int Gift = 80033, Whole = 50;

    static void Give(long to, int count) => RoomMessageLogic.Inst.RequestSendCoinGift(false, to, Gift, count, 1, GiftTag.TagNormal, null);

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
        client.AssertNothingFailed();
    }
}
