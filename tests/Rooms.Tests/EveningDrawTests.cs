using ChatRoom;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>The draws of vouchers are held while the player looks on.</summary>
public sealed class EveningDrawTests : IDisposable
{
    static readonly DateTimeOffset draws = new(2026, 6, 4, 1, 0, 0, TimeSpan.Zero);

    readonly TestClient client = new(start: draws.AddMinutes(-3));

    public void Dispose() => client.Dispose();

    [Fact]
    public void Whoever_looks_on_sees_who_has_won()
    {
        TestClient.LogIn();
        ServerTime.Follow(client);
        client.Server.Advance(draws - client.Server.Play((ServerClock clock) => clock.Now) - TimeSpan.FromSeconds(4));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameVoucher);
        Hand.See(UIDataMgr.UIGameVoucher, "text_when");
        TestApp.Until(static () => UIManager.Inst.GetUI(UIDataMgr.UIGameVoucher)!.Node.GetComponentsInChildren<VoucherLotteryItem>()
            .Any(static item => item.Node.FindBelow("other") is { ActiveInHierarchy: true } other && other.Find("name")!.GetComponent<EmojiText.EmojiText>()!.Content != "?"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Who_has_won_most_can_be_looked_at()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameVoucher);
        Hand.Tap(UIDataMgr.UIGameVoucher, "top/head");
        Hand.See(UIDataMgr.UIPlayerInfoPagePopUp, "who/name");
        Assert.Equal(Hand.Text(UIDataMgr.UIGameVoucher, "top/name"), Hand.Text(UIDataMgr.UIPlayerInfoPagePopUp, "who/name"));
    }
}
