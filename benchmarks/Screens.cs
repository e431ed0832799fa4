using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna.Benchmarks;

/// <summary>What is seen all the time: the hall, lists, and the board.</summary>
static class Screens
{
    /// <summary>The finger that shows newcomers their first game has gone, and nobody has touched anything for a while.</summary>
    [Resting("the hall")]
    static void Hall(Stage stage)
    {
        stage.EnterGame("hall").Node.Destroy();
        GuideManager.Inst.WeakGuideFinish(GuideType.WEAK_GUIDE_1V1);
        stage.Wait(60);
    }

    /// <summary>It points at the first game until somebody plays it.</summary>
    [Resting("the hall with the newcomer's hand")]
    static void Hand(Stage stage)
    {
        stage.EnterGame("hall").Node.Destroy();
        stage.Wait(60);
    }

    /// <summary>He lets his turns pass, and the others play on.</summary>
    [LeftOpen("a table that nobody touches", 12)]
    static void Table(Stage stage) => stage.EnterGame("table").Node.Destroy();

    [Resting("widgets")]
    static void Widgets(Stage stage) => Stage.Show("Components");

    [Moving("a die bobs over the hall")]
    static void Die(Stage stage)
    {
        Stage.Show("Hall");
        var die = new Node("die", Stage.Root) { SizeDelta = new Vector2(160) };
        die.AddComponent<Image>().Sprite = Pictures.Load("Textures/Look/dice-5");
        die.MoveTo(new Vector2(0, 60), 0.6f).With(Eases.InOutSine).Repeat(backAndForth: true);
    }

    [Moving("figures and particles", HasNews = true)]
    static void Figures(Stage stage) => Stage.Show("Moving");

    /// <summary>A box is arranged anew in each frame, because something in it grows.</summary>
    [Moving("a box is arranged")]
    static void Boxes(Stage stage)
    {
        var row = new Node("row", Stage.Show("Components")) { SizeDelta = new Vector2(900, 200) }.AddComponent<HBox>().Node;
        var grown = new Node("grown", row) { SizeDelta = new Vector2(40) };
        new Node("pushed", row) { SizeDelta = new Vector2(100) }.AddComponent<Image>().Style = "round";
        Tweens.Value(40, 80, 1, side => grown.SizeDelta = new Vector2(side)).Repeat(backAndForth: true);
    }

    [Moving("a number runs in the hall", HasNews = true)]
    static void Number(Stage stage)
    {
        Stage.Show("Hall");
        var number = new Node("number", Stage.Root) { SizeDelta = new Vector2(300, 60), AnchoredPosition = new Vector2(0, 700) }.AddComponent<Text>();
        number.Style = "number";
        Tweens.Value(0, 1_000_000, 60, value => number.Content = ((int)value / 1000 * 1000).ToString("N0", CultureInfo.InvariantCulture));
    }

    [Moving("10,000 rows scroll", HasNews = true)]
    static void Rows(Stage stage)
    {
        var view = Stage.Show("Lists").FindBelow("rows")!.GetComponent<ScrollView>()!;
        stage.EachFrame = () => view.Velocity = new Vector2(0, 2500);
    }

    /// <summary>Those that are too long run through their rows, and pages turn above them.</summary>
    [Moving("long names run", HasNews = true)]
    static void Names(Stage stage) => Stage.Show("Lists");

    [Moving("the board in play", HasNews = true)]
    static void Board(Stage stage) => stage.EnterGame("table").Goal = "home";

    [Moving("the mask of a guide over the board in play", HasNews = true)]
    static void Guided(Stage stage)
    {
        stage.EnterGame("table").Goal = "home";
        var step = LDGameManager.LoadGuideGame().m_guides.First(static step => step.needHighLightObjectName.Length > 0);
        UIManager.Inst.ShowUIForms(UIDataMgr.UILudoGuide, new LudoGuideData(step, GuideGameMode.PELMAR));
        // The game goes on below.
        UIManager.Inst.GetUI<UILudoGuide>()!.Node.GetComponentInChildren<UIGuideMask>()!.Touchable = false;
    }
}
