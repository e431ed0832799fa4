using System.Numerics;
using Vorna.Engine;

namespace Vorna.Tests;

public class HallTests
{
    public HallTests()
    {
        TestApp.Start();
        SceneLoader.Inst.LoadPlaza();
        TestApp.Run(0.5);
    }

    static UIManager Windows => UIManager.Inst;

    static UIMain Hall => Windows.GetUI<UIMain>()!;

    static BattleEffectCtrler2 Pager => Scene.FindComponent<BattleEffectCtrler2>()!;

    static string? ShownToast => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content;

    static string NotOpenYet => LocalizationManager.GetLocalizationToastData("not_open_yet");

    static bool IsInSight(Node node) => Math.Abs(node.Position.X) < Scene.Current.Root.Size.X / 2;

    [Fact]
    public void The_hall_opens_on_the_games_with_the_bar_below_it()
    {
        Assert.Equal(SceneStateType.MAIN, SceneLoader.Inst.GetSceneName());
        Assert.True(Hall.IsBattleActive);
        Assert.Equal(MainType.BATTLE, GameHallData.currentMainType);
        Assert.True(Windows.ExistUI(UIDataMgr.UINavBar));
        Assert.True(((UINavBar)Windows.GetUI(UIDataMgr.UINavBar)!).GetTab((int)MainType.BATTLE).IsOn);
    }

    [Fact]
    public void Money_rolls_to_its_new_sum()
    {
        var text = Hall.Node.FindBelow("Gold")!.Find("text")!.GetComponent<Text>()!;
        EventManager.Inst.moneyChanged.Invoke(1000, 5);
        TestApp.Run(1);
        Assert.Equal("1,000", text.Content);
        EventManager.Inst.moneyChanged.Invoke(128_400, 5);
        TestApp.Run(0.2);
        Assert.InRange(long.Parse(text.Content.Replace(",", "")), 1001, 128_399);
        TestApp.Run(1);
        Assert.Equal("128,400", text.Content);
        EventManager.Inst.moneyChanged.Invoke(2_500_000, 5);
        TestApp.Run(1);
        Assert.Equal("2.5M", text.Content);
    }

    /// <summary>All that a finger can reach, but for the tabs that are chosen.</summary>
    static List<Selectable> Pressable => [.. UIManager.UIRoot.GetComponentsInChildren<Selectable>()
        .Where(button => IsInSight(button.Node) && button is not Toggle { IsOn: true } && button.Node.Parent!.Name != "tabs")];

    static bool IsAnswered => ShownToast != null || Windows.HasOpenedPopup || Windows.CurrentUI != nameof(UIMain);

    [Theory]
    [InlineData(GameID.LUDO)]
    [InlineData(GameID.BINGO)]
    public void Whatever_can_be_pressed_answers(GameID page)
    {
        SceneLoader.SetPlazaName(page, false);
        int count = 0, all;
        do
        {
            SceneLoader.Inst.LoadPlaza();
            TestApp.Run(2);
            all = Pressable.Count;
            var button = Pressable[count];
            Assert.False(IsAnswered);
            Pointer.Tap(button.Node);
            TestApp.Run(0.1);
            Assert.True(IsAnswered, button.Node.Path);
        }
        while (++count < all);
        Assert.InRange(count, 20, 30);
    }

    [Fact]
    public void A_tab_that_is_not_open_yet_says_so_and_the_old_one_stays()
    {
        var bar = (UINavBar)Windows.GetUI(UIDataMgr.UINavBar)!;
        Assert.SkipWhen(UIMain.HasTab(MainType.SOCIAL), "open by now");
        Pointer.Tap(bar.GetTab((int)MainType.SOCIAL).Node);
        TestApp.Run(0.2);
        Assert.Equal(NotOpenYet, ShownToast);
        Assert.True(bar.GetTab((int)MainType.BATTLE).IsOn);
        Assert.False(bar.GetTab((int)MainType.SOCIAL).IsOn);
        Assert.True(Hall.IsBattleActive);
    }

    [Fact]
    public void Pages_turn_by_tab_and_by_finger_and_are_remembered()
    {
        var dot = Hall.Node.FindBelow("tabs")!.Find("m_bingo/dot")!;
        Assert.True(dot.ActiveSelf);
        TestApp.Run(1.5);
        Pointer.Tap(Hall.Node.FindBelow("tabs")!.Find("m_bingo")!);
        TestApp.Run(1.5);
        Assert.Equal(GameID.BINGO, SceneLoader.GetPlazaName());
        Assert.False(dot.ActiveSelf);
        Assert.True(IsInSight(Scene.FindComponent<MainUIBingoItem>()!.Node));

        var finger = Hall.Node.FindBelow("m_list")!.LocalToWorld(new Vector2(-300, -100));
        Pointer.Down(finger);
        for (var step = 0; step < 10; step++)
        {
            Pointer.Move(finger += new Vector2(60, 0));
            TestApp.Run(0.02);
        }
        Pointer.Up(finger);
        TestApp.Run(1.5);
        Assert.Equal(GameID.LUDO, SceneLoader.GetPlazaName());

        Pager.TaskJump(GameID.BINGO);
        TestApp.Run(1.5);
        SceneLoader.Inst.LoadPlaza();
        TestApp.Run(0.5);
        Assert.True(IsInSight(Scene.FindComponent<MainUIBingoItem>()!.Node));
    }
}
