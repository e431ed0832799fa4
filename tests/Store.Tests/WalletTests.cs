using ChatRoom;

namespace Vorna.Tests;

/// <summary>What is bought in rooms with coins and diamonds.</summary>
public sealed class WalletTests : IDisposable
{
    readonly TestClient client = new();
    readonly List<int> failures = [];
    int asked;

    public WalletTests() => TestClient.LogIn();

    public void Dispose() => client.Dispose();

    static Wallet Wallet => PlayerData.Inst.wallet;

    static ISampleGoods Goods(int price, int currency = 1) =>
        new ChatBackgroundSkinGoods(new Web.RoomBackground { Id = 7, Name = "Sunset", Price = price, PriceSale = price, CurrencyType = currency });

    void Pay(ISampleGoods goods) => Wallet.Pay(goods, () => asked++, failures.Add);

    [Fact]
    public void A_price_is_asked_for_first_and_taken_once_when_the_server_has_said_yes()
    {
        var coins = PlayerData.Inst.gold;
        Pay(Goods(500));
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_no");
        Assert.Equal(0, asked);
        Assert.Equal([Wallet.Declined], failures);

        Pay(Goods(500));
        Assert.Equal("500", Hand.Text(UIDataMgr.UIYesAndNoTips2, "text_number"));
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        Assert.Equal((1, coins), (asked, PlayerData.Inst.gold));
        Wallet.SettleAccounts(7);
        Wallet.SettleAccounts(7);
        Assert.Equal(coins - 500, PlayerData.Inst.gold);
    }

    [Fact]
    public void A_balance_that_the_server_has_told_is_right_already()
    {
        Pay(Goods(500));
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        PlayerData.Inst.SetGold(1_234);
        Wallet.SettleAccounts(7);
        Assert.Equal(1_234, PlayerData.Inst.gold);
    }

    [Fact]
    public void What_is_free_needs_no_question_and_what_nobody_can_pay_none_either()
    {
        Pay(Goods(0));
        Assert.Equal(1, asked);
        Pay(Goods(500, currency: 2));
        Pay(Goods(int.MaxValue, currency: 0));
        Assert.Equal(1, asked);
        Assert.Equal([Wallet.UnknownMoney, Wallet.NotEnough], failures);
        Assert.False(Wallet.MoneyEnough(SampleCurrencyBalanceType.Unknown, 0));
    }
}
