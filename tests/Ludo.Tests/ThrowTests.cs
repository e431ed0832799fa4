using ChessGame;
using Vorna.Engine;
using Vorna.LocalServer;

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
        Person.SitDown(4, RoomType.Master);
        TestApp.Until(() => LDGameManager.Inst.GameState == GameState.Playing && Other != null);
    }

    public void Dispose() => client.Dispose();

    [Fact]
    public void An_owned_rose_costs_nothing_and_stays_on_the_plate()
    {
        var (coins, roses) = (PlayerData.Inst.gold, LDGiftManager.Inst.GetGiftInventory(Rose));
        Assert.True(roses > 0);
        // Whoever still makes his entrance has no plate yet, and can be the first one afterwards.
        var plate = Other!.Node.Find("gift")!;

        Throw(Rose);

        TestApp.Until(() => LDGiftManager.Inst.GetGiftInventory(Rose) == roses - 1);
        Assert.Equal(coins, PlayerData.Inst.gold);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UILDGift));
        TestApp.Until(() => plate.Find("m_giftItem")!.ActiveSelf);
    }

    [Fact]
    public void What_he_owned_before_a_throw_is_not_what_he_owns_however_late_the_hall_says_it()
    {
        TestClient.Settle();
        var roses = LDGiftManager.Inst.GetGiftInventory(Rose);
        client.Server.Play(static (LateAnswers late) => late.Hold($"{SocketKind.Hall}"));
        Throw(Rose);
        TestApp.Until(() => LDGiftManager.Inst.GetGiftInventory(Rose) == roses - 1);
        client.Server.Play(static (LateAnswers late) => late.Release($"{SocketKind.Hall}"));
        TestClient.Settle();
        Assert.Equal(roses - 1, LDGiftManager.Inst.GetGiftInventory(Rose));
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

    /// <summary>Or whoever throws the next one at once would read that he has it, and pay.</summary>
    [Fact]
    public void What_he_has_thrown_is_no_longer_his_before_the_answer_has_come()
    {
        TestClient.Settle();
        var roses = LDGiftManager.Inst.GetGiftInventory(Rose);
        client.Server.Play(static (LateAnswers late) => late.Hold($"{SocketKind.Game}"));
        Throw(Rose);
        Assert.Equal(roses - 1, LDGiftManager.Inst.GetGiftInventory(Rose));
        client.Server.Play(static (LateAnswers late) => late.Release($"{SocketKind.Game}"));
        TestClient.Settle();
        Assert.Equal(roses - 1, LDGiftManager.Inst.GetGiftInventory(Rose));
    }

    [Fact]
    public void What_he_has_thrown_at_somebody_who_has_gone_is_still_his()
    {
        TestClient.Settle();
        var roses = LDGiftManager.Inst.GetGiftInventory(Rose);
        Assert.True(GameNet.Inst.SendUserToGifts(LDGiftManager.Inst.GiftConfigs.Find(static gift => gift.Id == Rose)!, [PlayerData.Inst.id + 1]));
        Assert.Equal(roses - 1, LDGiftManager.Inst.GetGiftInventory(Rose));
        TestApp.Until(() => LDGiftManager.Inst.GetGiftInventory(Rose) == roses);
    }

    [Fact]
    public void A_throw_at_everybody_of_which_he_owns_too_few_costs_what_the_thing_says()
    {
        const int Owned = 1;
        var toBuy = LDGameManager.Inst.AvailableToSendGamePlayers.Count - Owned;
        Assert.True(toBuy > 0);
        client.Server.Play((Purse purse) => purse.Take(PlayerData.Inst.id, Reason.Thrown, new Amount(GoodsKind.Throws, Tomato, LDGiftManager.Inst.GetGiftInventory(Tomato) - Owned)));
        var coins = PlayerData.Inst.gold;

        Pointer.Tap(Other!.Node.Find("gift")!);
        TestApp.Until(() => LDGiftManager.Inst.GetGiftInventory(Tomato) == Owned);
        Hand.See(UIDataMgr.UILDGift, "toggleAll");
        var cell = CellOf(Tomato);
        Assert.Equal((false, true), (Shows("nodeCost"), Shows("txtLeft")));
        Hand.Tap(UIDataMgr.UILDGift, "toggleAll");
        Hand.Draw("for everybody");
        Assert.Equal((true, false), (Shows("nodeCost"), Shows("txtLeft")));
        Assert.Equal($"{20 * toBuy}", cell.Find("nodeCost/txtCost")!.GetComponent<Text>()!.Content);
        TestApp.Until(() => cell.Find("m_icon")!.ActiveSelf);
        Pointer.Tap(cell);
        TestApp.Until(() => PlayerData.Inst.gold == coins - 20 * toBuy);

        bool Shows(string part) => cell.Find(part)!.ActiveSelf;
    }

    [Fact]
    public void The_arrow_of_the_things_stands_at_their_edge_and_not_beyond_its_corner()
    {
        Pointer.Tap(Other!.Node.Find("gift")!);
        Hand.See(UIDataMgr.UILDGift, "arrow");
        var arrow = Hand.Part(UIDataMgr.UILDGift, "arrow")!;
        Assert.InRange(Math.Abs(arrow.Position.X), 0, arrow.Parent!.Size.X / 2 - 80);
    }

    [Fact]
    public void What_flies_for_the_first_time_is_heard_too()
    {
        Scene.FindComponent<LudoBoard>()!.SendGift(Rose, Other!.PlayerId, [PlayerData.Inst.id]);
        TestApp.Until(() => KestroHelper.HasSavedAudio($"{Rose}", out _));
        TestClient.Settle();
        KestroHelper.HasSavedAudio($"{Rose}", out var sound);
        // Whoever talks at the table hears it beside the voices; else it is a sound like others, and at hand once it was heard.
        var wasHeard = StringIdsManager.TryGetStringId(sound, out _);
        AssetLoader.LoadAudioClipByPath(sound, _ => wasHeard = true);
        Assert.True(wasHeard);
    }

    static LudoHead? Other => Scene.Current.Root.GetComponentsInChildren<LudoHead>().FirstOrDefault(head => head.PlayerId > 0 && head.PlayerId != PlayerData.Inst.id);

    static void Throw(int gift)
    {
        Pointer.Tap(Other!.Node.Find("gift")!);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UILDGift));
        var cell = CellOf(gift);
        TestApp.Until(() => cell.Find("m_icon")!.ActiveSelf && Pointer.Reaches(cell));
        Pointer.Tap(cell);
    }

    static Node CellOf(int gift)
    {
        var place = LDGiftManager.Inst.GiftConfigs.FindIndex(config => config.Id == gift);
        return UIManager.Inst.GetUI(UIDataMgr.UILDGift)!.Node.GetComponentsInChildren<LDGiftItem>().ElementAt(place).Node;
    }
}
