using System.Numerics;
using PelmarStore;
using Vorna.Engine;

namespace Vorna.Benchmarks;

static class Shop
{
    [Measured("the shop opens")]
    static IEnumerable<Figure> Opens()
    {
        using var stage = new Stage();
        Enter(stage);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(DiscountTab.Event));
        var slowest = 0.0;
        for (var end = Clock.Time + 3; Clock.Time < end; Thread.Sleep(1))
            slowest = Math.Max(slowest, stage.Frame().Milliseconds);
        return [new Figure("slowest frame", Math.Round(slowest, 1), 50)];
    }

    [Moving("the shop scrolls", HasNews = true)]
    static void Scrolls(Stage stage)
    {
        Enter(stage);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(DiscountTab.Card));
        stage.Wait(3);
        var view = Scene.Find("nodeCards")!.GetComponentInChildren<ScrollView>()!;
        stage.EachFrame = () => view.Velocity = new Vector2(0, 900 * MathF.Sign(MathF.Sin((float)Clock.Time * 4)));
    }

    /// <summary>Nobody has touched anything for a while, and there is nothing that runs out.</summary>
    [Resting("the shop", IsLong = true)]
    static void Rests(Stage stage)
    {
        Enter(stage);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null);
        stage.Wait(28);
    }

    static void Enter(Stage stage)
    {
        stage.EnterGame("hall").Node.Destroy();
        GuideManager.Inst.WeakGuideFinish(GuideType.WEAK_GUIDE_1V1);
        stage.Wait(10);
    }
}
