using ChessGame;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>Things that are thrown at others cost what they cost, once, and then hang on the other's plate.</summary>
public sealed class ThrowTests : IDisposable
{
    const int Tomato = 40001, Rose = 40003;

    readonly TestClient client = new();

    public ThrowTests()
    {
        TestClient.LogIn();
        TestApp.Until(() => LDGiftManager.Inst.GiftConfigs.Count > 0);
        Person.SitDown(2, RoomType.Master);
        TestApp.Until(() => LDGameManager.Inst.GameState == GameState.Playing && Other != null);
    }

    public void Dispose() => client.Dispose();

    [Fact]
    public void An_owned_rose_costs_nothing_and_stays_on_the_plate()
    {
        var (coins, roses) = (PlayerData.Inst.gold, LDGiftManager.Inst.GetGiftInventory(Rose));
        Assert.True(roses > 0);

        Throw(Rose);

        TestApp.Until(() => LDGiftManager.Inst.GetGiftInventory(Rose) == roses - 1);
        Assert.Equal(coins, PlayerData.Inst.gold);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UILDGift));
        TestApp.Until(() => Other!.Node.Find("gift/m_giftItem")!.ActiveSelf);
    }

    [Fact]
    public void What_is_not_owned_is_paid_for_once()
    {
        var coins = PlayerData.Inst.gold;
        var owned = LDGiftManager.Inst.GetGiftInventory(Tomato);
        for (var i = 0; i <= owned; i++)
        {
            Throw(Tomato);
            TestApp.Until(() => LDGiftManager.Inst.GetGiftInventory(Tomato) == Math.Max(0, owned - 1 - i));
            TestApp.Run(1.5);
        }
        TestApp.Until(() => PlayerData.Inst.gold == coins - 20);
    }

    static LudoHead? Other => Scene.Current.Root.GetComponentsInChildren<LudoHead>().FirstOrDefault(head => head.PlayerId > 0 && head.PlayerId != PlayerData.Inst.id);

    static void Throw(int gift)
    {
        Pointer.Tap(Other!.Node.Find("gift")!);
        TestApp.Run(0.5);
        var place = LDGiftManager.Inst.GiftConfigs.FindIndex(config => config.Id == gift);
        var cell = UIManager.Inst.GetUI(UIDataMgr.UILDGift)!.Node.GetComponentsInChildren<LDGiftItem>().ElementAt(place);
        TestApp.Until(() => cell.Node.Find("m_icon")!.ActiveSelf);
        Pointer.Tap(cell.Node);
    }
}
