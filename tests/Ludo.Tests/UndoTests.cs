using ChessGame;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

public class UndoTests
{
    [Fact]
    public void A_throw_is_taken_back_while_its_ring_runs_and_is_explained_else()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        Person.SitDown(2, RoomType.Master);
        var undo = LDGameManager.Inst.UndoInfo;
        Button? button = null;
        TestApp.Until(() => (button = Scene.Find("btnRefresh")?.GetComponent<Button>()) is { Node.ActiveInHierarchy: true });
        Pointer.Tap(button!.Node);
        Assert.True(Rules().ActiveInHierarchy);
        TestApp.Run(0.5);
        Pointer.Tap(button.Node);
        Assert.False(WindowMotion.IsShown(Rules()));

        TestApp.Until(static () => LDGameManager.Inst.TurnStatus == PlayerTurnStatus.ThrowStart && LDGameManager.Inst.FocusSitId == LDConfig.MyselfSitId);
        Assert.Equal("btn grey", button.GetComponent<Image>()!.Style);
        TestApp.Until(ThrowAndSeeTheRing);
        Assert.Equal("btn purple", button.GetComponent<Image>()!.Style);
        Assert.Equal((0, 1), (undo.currentUndoNum, undo.undoTurnRemain));
        Pointer.Tap(button.Node);
        Assert.False(WindowMotion.IsShown(Rules()));
        TestApp.Until(() => undo.currentUndoNum == 1);
        Assert.Equal(0, undo.undoTurnRemain);
        TestApp.Until(() => LDGameManager.Inst.TurnStatus is not PlayerTurnStatus.RethrowStart);

        // The second one costs something, which is told before the first payment.
        var price = Scene.FindComponent<UILudo>()!.Node.FindBelow("costHint")!.Find("node")!;
        TestApp.Until(() => price.ActiveSelf || ThrowAndSeeTheRing() && price.ActiveSelf);
        Hand.Draw("price");
        Assert.Contains("5", price.Find("txt")!.GetComponent<Text>()!.Content);
        var confirm = price.Find("confirm")!;
        TestApp.Run(0.3);
        Pointer.Tap(confirm.LocalToWorld(confirm.Rect.Centre));
        Assert.True(WindowMotion.IsShown(price));
        Pointer.Tap(confirm);
        TestApp.Until(() => undo.currentUndoNum == 2);
        Assert.False(WindowMotion.IsShown(price));

        static Node Rules() => Scene.FindComponent<UILudo>()!.Node.Find("undoTip")!;
    }

    /// <summary>The buttons of a table stay on their side.</summary>
    [Theory]
    [InlineData(GameLanguageId.English)]
    [InlineData(GameLanguageId.Arabic)]
    public void How_it_works_is_told_over_its_button(GameLanguageId language)
    {
        using var client = new TestClient();
        LanguageManager.Inst.UpdateLanguage(language);
        TestClient.LogIn();
        Person.SitDown(2, RoomType.Master);
        TestApp.Until(static () => Scene.Find("btnRefresh") is { ActiveInHierarchy: true });
        var button = Scene.Find("btnRefresh")!;
        Pointer.Tap(button);
        TestApp.Run(0.1);
        Hand.Draw($"undo-rules-{language}");
        var rules = Scene.FindComponent<UIUndoDice>()!.Node.WorldCorners();
        Assert.InRange(button.Position.X, rules.Min(static corner => corner.X), rules.Max(static corner => corner.X));
    }

    /// <summary>They lay over each other, and the first one was left when the second had gone.</summary>
    [Theory]
    [InlineData("toggleMsg")]
    [InlineData("gift")]
    public void How_it_works_gives_way_to_what_is_opened_next(string next)
    {
        using var client = new TestClient();
        TestClient.LogIn();
        Person.SitDown(2, RoomType.Master);
        TestApp.Until(static () => Scene.Find("btnRefresh") is { ActiveInHierarchy: true });
        Pointer.Tap(Scene.Find("btnRefresh")!);
        var rules = Scene.FindComponent<UIUndoDice>()!.Node;
        Assert.True(rules.ActiveInHierarchy);
        Pointer.Tap(Scene.FindComponent<UILudo>()!.Node.All().First(node => node.Name == next && node.ActiveInHierarchy));
        Assert.False(WindowMotion.IsShown(rules));
    }

    [Fact]
    public void Its_price_is_offered_no_longer_than_the_throw_can_be_taken_back()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        Person.SitDown(2, RoomType.Master);
        TestApp.Until(ThrowAndSeeTheRing);
        Pointer.Tap(Scene.Find("btnRefresh")!);
        TestApp.Until(static () => LDGameManager.Inst.UndoInfo.currentUndoNum == 1);
        var price = Scene.FindComponent<UILudo>()!.Node.FindBelow("costHint")!.Find("node")!;
        TestApp.Until(() => price.ActiveSelf || ThrowAndSeeTheRing() && price.ActiveSelf);
        TestApp.Until(static () => Scene.Find("imageRefresh") == null);
        TestApp.Run(0.1);
        Assert.False(WindowMotion.IsShown(price));
    }

    [Fact]
    public void The_first_one_is_free_also_for_whoever_has_paid_for_others()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        client.Server.Play((Accounts accounts) => accounts.AddExperience(PlayerData.Inst.id, 1_000));
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Event, new Amount(GoodsKind.FilmUndos)));
        HallNet.Inst.SendFlushCurrency();
        TestApp.Until(static () => PlayerData.Inst.level > 1);
        Person.SitDown(2, RoomType.Master);
        TestApp.Until(static () => LDGameManager.Inst.UndoInfo.adUndoNum == 1 && Scene.FindComponent<UndoMode>()?.Node.FindBelow("nodeCost") is { ActiveInHierarchy: true });
        Assert.Equal("Free", Scene.FindComponent<UndoMode>()!.Node.FindBelow("txtCost")!.GetComponent<Text>()!.Content);
    }

    [Fact]
    public void A_card_that_ends_while_the_ring_runs_still_pays_for_that_throw()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        var me = PlayerData.Inst.id;
        client.Server.Play((Purse purse) => purse.Give(me, "test", Reason.Event, new Amount(GoodsKind.UndoCards, Count: 5, For: TimeSpan.FromDays(1))));
        Person.SitDown(2, RoomType.Master);
        var undo = LDGameManager.Inst.UndoInfo;
        TestApp.Until(ThrowAndSeeTheRing);
        Pointer.Tap(Scene.Find("btnRefresh")!);
        TestApp.Until(() => undo.currentUndoNum == 1);
        TestApp.Until(static () => Scene.Find("imageRefresh") == null);
        TestApp.Until(ThrowAndSeeTheRing);
        var diamonds = Diamonds();
        client.Server.Play((Database database) => database.Execute($"DELETE FROM goods WHERE player = {me} AND kind = {GoodsKind.UndoCards}"));
        undo.undoCardInfo!.undoCardEndTime = TimeHelper.ServerMilliseconds - 1;
        Pointer.Tap(Scene.Find("btnRefresh")!);
        TestApp.Until(() => undo.currentUndoNum == 2);
        Assert.Equal(diamonds, Diamonds());

        long Diamonds() => client.Server.Play((Purse purse) => purse.BalanceOf(me).Diamonds);
    }

    [Fact]
    public void The_ring_runs_again_after_a_short_break_of_the_line()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        Person.SitDown(2, RoomType.Master);
        TestApp.Until(ThrowAndSeeTheRing);
        EventManager.Inst.lostNet.Invoke();
        // No time passes until the new line stands, or the throw counts by then.
        TestApp.Until(static () => GameNet.Inst.IsOpen() && !GameNet.Inst.IsRevertGame, TestApp.Standstill);
        TestApp.Until(static () => Scene.Find("imageRefresh") != null);
        Pointer.Tap(Scene.Find("btnRefresh")!);
        TestApp.Until(static () => LDGameManager.Inst.UndoInfo.currentUndoNum == 1);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void Nobody_is_told_of_it_at_a_table_without_it(int rule, bool isTold)
    {
        using var table = new ScriptedTable(prepare: room => room.Undo = rule);
        NewModuelLogic.Inst.LogicData.Configs = [new() { accountAnimationType = GameHall.AccountAnimationType.Undo2TimesAnimation }];
        NewModuelLogic.Inst.AccountAnimationRecordResponse(new());
        EventManager.Invoke(EventEnum.NewModuleNotice, GameHall.AccountAnimationType.Undo2TimesAnimation);
        Assert.Equal(isTold, Scene.FindComponent<UndoTip>()!.Node.Find("node")!.ActiveSelf);
    }

    /// <summary>Both lie beside its button.</summary>
    [Fact]
    public void The_hint_of_the_first_time_makes_room_for_that_of_the_third_double()
    {
        using var table = new ScriptedTable();
        NewModuelLogic.Inst.LogicData.Configs = [new() { accountAnimationType = GameHall.AccountAnimationType.Undo2TimesAnimation }];
        NewModuelLogic.Inst.AccountAnimationRecordResponse(new());
        table.Turn(ChessMapArea.Red, PlayerTurnStatus.ThrowStart);
        EventManager.Invoke(EventEnum.NewModuleNotice, GameHall.AccountAnimationType.Undo2TimesAnimation);
        LDGameManager.Inst.UndoInfo.maxTurnUndoNum = 1;
        EventManager.Inst.TripleUndoTip.Invoke(true);
        TestApp.Until(static () => Scene.Find("tripleTip") != null);
        Assert.False(WindowMotion.IsShown(Scene.FindComponent<UndoTip>()!.Node.Find("node")!));
    }

    [Fact]
    public void Whoever_is_new_is_told_of_it_at_his_first_throw()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        NewModuelLogic.Inst.AccountAnimationRecordResponse(new());
        Person.SitDown(2, RoomType.Master);
        TestApp.Until(static () => Scene.FindComponent<UILDRoomInfo>() != null);
        TestApp.Until(static () => Scene.FindComponent<UILDRoomInfo>() == null);
        var tip = Scene.FindComponent<UndoTip>()!.Node.Find("node")!;
        Assert.False(tip.ActiveSelf);
        TestApp.Until(ThrowAndSeeTheRing);
        Assert.True(tip.ActiveSelf);
    }

    static bool ThrowAndSeeTheRing()
    {
        if (Scene.Find("imageRefresh") != null)
            return true;
        Person.TapWhatIsOffered();
        return false;
    }
}
